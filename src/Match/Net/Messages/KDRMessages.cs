/*
 * Introduces players and their clothes with plain writer calls instead of MessageFields.
 * KDRMessageBase handles the head and then calls CustomSerialize or CustomDeserialize, so writing
 * and reading are two separate lists here that must be kept in the same order by hand. A client
 * names itself in C2SClientConnected and reports its map with C2SOnSceneLoaded; S2CConnectedPlayer
 * describes the whole company. SkinFields gives the first and the last of these the same layout
 * for clothes.
 */
using Knockabout.Engine.Multiplayer;

namespace Knockabout.Match.Net;

/// <summary>A login that brings the clothes along.</summary>
public sealed class C2SClientConnected : KDRMessageBase
{
    public string uniqueID = "", username = "";
    public int characterID;
    public uint teamID;
    public PuppetSkinView puppetSkinView = new();

    public override short msgType => MessageType.C2SClientConnected;

    protected override void CustomSerialize(NetworkWriter writer)
    {
        writer.Write(uniqueID);
        writer.Write(characterID);
        writer.Write(username);
        writer.Write(teamID);
        SkinFields.Write(writer, puppetSkinView);
    }

    /// <summary>
    /// C# evaluates the right side of a tuple assignment from left to right, so the reads follow
    /// the order of the writes above. Reordering the tuple changes the format.
    /// </summary>
    protected override void CustomDeserialize(NetworkReader reader)
    {
        (uniqueID, characterID, username, teamID) = (reader.ReadString(), reader.ReadInt32(), reader.ReadString(), reader.ReadUInt32());
        puppetSkinView = SkinFields.Read(reader);
    }
}

/// <summary>The map stands.</summary>
public sealed class C2SOnSceneLoaded : KDRMessageBase
{
    public string uniqueID = "";

    public override short msgType => MessageType.C2SOnSceneLoaded;

    protected override void CustomSerialize(NetworkWriter writer) => writer.Write(uniqueID);

    protected override void CustomDeserialize(NetworkReader reader) => uniqueID = reader.ReadString();
}

/// <summary>Who takes part, and in what clothes, for players who haven't heard it from a lobby.</summary>
public sealed class S2CConnectedPlayer : KDRMessageBase
{
    public sealed record ConnectedPlayer(string UID, uint teamID, int characterID, string username, bool isReady);

    public ConnectedPlayer[] players = [];
    /// <summary>
    /// Runs parallel to players: skins[i] are the clothes of players[i].
    /// </summary>
    public PuppetSkinView[] skins = [];
    public int gameType, maxPlayers;
    public bool isAudience;
    public uint teamID;
    public string mapName = "", UID = "";

    public override short msgType => MessageType.S2CConnectedPlayer;

    protected override void CustomSerialize(NetworkWriter writer)
    {
        // The only count in the message; it stands for the skins as well. Both arrays must have
        // the same length when written: with three players and two skins, the reader would take
        // the third skin from the fields that follow.
        writer.Write(players.Length);
        foreach (var player in players)
        {
            writer.Write(player.UID);
            writer.Write(player.teamID);
            writer.Write(player.characterID);
            writer.Write(player.username);
            writer.Write(player.isReady);
        }
        foreach (var skin in skins) SkinFields.Write(writer, skin);
        writer.Write(gameType);
        writer.Write(isAudience);
        writer.Write(teamID);
        writer.Write(mapName);
        writer.Write(UID);
        writer.Write(maxPlayers);
    }

    protected override void CustomDeserialize(NetworkReader reader)
    {
        int count = reader.ReadInt32();
        // Checked before the arrays are allocated, so that a false count can't ask for huge ones.
        // A player takes up more than one unit of the data, so with 10 left a count of 11 can't be
        // true.
        if (count < 0 || count > reader.Left) throw new InvalidDataException($"{count} players");
        players = new ConnectedPlayer[count];
        skins = new PuppetSkinView[count];
        for (int i = 0; i < count; i++)
            players[i] = new(reader.ReadString(), reader.ReadUInt32(), reader.ReadInt32(), reader.ReadString(), reader.ReadBool());
        // The skins come after the last player, not between the players, hence a second loop.
        for (int i = 0; i < count; i++) skins[i] = SkinFields.Read(reader);
        (gameType, isAudience, teamID) = (reader.ReadInt32(), reader.ReadBool(), reader.ReadUInt32());
        (mapName, UID, maxPlayers) = (reader.ReadString(), reader.ReadString(), reader.ReadInt32());
    }
}

/// <summary>
/// Lays out clothes as eight integers without a count. A new part has to be added to both methods
/// at the same place, or everything behind the skin shifts.
/// </summary>
static class SkinFields
{
    public static void Write(NetworkWriter writer, PuppetSkinView skin)
    {
        foreach (int part in new[] { skin.Body1, skin.Body2, skin.Costume1, skin.Costume2, skin.Decoration1, skin.Decoration2, skin.Decoration3, skin.Tail })
            writer.Write(part);
    }

    /// <summary>
    /// Members of an object initializer are assigned in the order of the text, which makes this the
    /// mirror of the array in Write.
    /// </summary>
    public static PuppetSkinView Read(NetworkReader reader) => new()
    {
        Body1 = reader.ReadInt32(), Body2 = reader.ReadInt32(), Costume1 = reader.ReadInt32(), Costume2 = reader.ReadInt32(),
        Decoration1 = reader.ReadInt32(), Decoration2 = reader.ReadInt32(), Decoration3 = reader.ReadInt32(), Tail = reader.ReadInt32(),
    };
}
