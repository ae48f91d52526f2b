/*
 * Holds the state from which a match starts, as the first line of a recording. When recording,
 * OfThisMatch collects it from the static game data and Write makes it one line of JSON. For a
 * replay, Read parses that line and refuses it with a reason if Fault finds one, and Apply later
 * puts the values back into the same static data. FightTape seeds its chance from the head in both
 * cases, after Apply in a replay.
 */
using System.Text.Json;
using Google.Protobuf;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Tools;

/// <summary>What a match begins with: its place, its kind, its people, and the seed of its luck.</summary>
sealed record TapeHead(int Seed, string Map, int Kind, bool IsPractice, bool IsForBeginner, string Me, uint MyTeam, int MyPuppet,
    double Time, double RealTime, long Frame, GameMultiSesssionModel.VerifyPlayer[] Players, string[] Looks)
{
    /// <summary>Seconds since the game was started: ten years. Beyond, a tick would no longer move the clock.</summary>
    const double LatestStart = 3e8;

    /// <summary>
    /// The spreads copy both lists, so later changes to the game's lists don't reach the head.
    /// Looks are protobuf messages, kept as base64 to fit into JSON.
    /// </summary>
    public static TapeHead OfThisMatch() => new(Random.Shared.Next(), UISinglePlayerData.mapID, UISinglePlayerData.gameType, UIFightData.Kind == MatchKind.Practice,
        UISinglePlayerData.IsForBeginner, HumanData.currentPlayerUID, HumanData.currentPlayerTeamID, HumanData.currentCharactorID,
        Clock.Time, Clock.RealTime, Clock.Frame, [.. UISinglePlayerData.verifyPlayers], [.. UIFightData.Players.Select(player => player.ToByteString().ToBase64())]);

    /// <exception cref="FormatException">No match begins like this, for the reason that it says.</exception>
    public static TapeHead Read(string line)
    {
        // A property missing from the JSON arrives as null or 0 whatever its declared type, which
        // is why Fault tests for null.
        var head = JsonSerializer.Deserialize<TapeHead>(line);
        return head is null ? throw new FormatException("says nothing of the match") : head.Fault() is { } fault ? throw new FormatException(fault) : head;
    }

    public string Write() => JsonSerializer.Serialize(this);

    /// <summary>Makes the match that is about to start this one.</summary>
    public void Apply()
    {
        (UISinglePlayerData.mapID, UISinglePlayerData.gameType, UISinglePlayerData.IsForBeginner) = (Map, Kind, IsForBeginner);
        UIFightData.GameType = IsPractice ? EGameType.LocalPractice : EGameType.LocalGame;
        // Refills the existing list instead of replacing it.
        UISinglePlayerData.verifyPlayers.Clear();
        UISinglePlayerData.verifyPlayers.AddRange(Players);
        UIFightData.Players = [.. Looks.Select(ReadLook)];
        HumanData.SetCurrentPlayerGroupIDAndUID(UISinglePlayerData.Group, Me, MyTeam);
        HumanData.currentCharactorID = MyPuppet;
        // Must be done before FightTape.Begin copies Clock.RealTime, from which the replay counts
        // its own time.
        Clock.Set(Time, RealTime, Frame);
    }

    /// <summary>
    /// The order matters: null or nameless players are refused before the later checks read their
    /// UID.
    /// </summary>
    string? Fault()
    {
        if (Map is null || LevelDataRuntTime.GetMap(Map) is null) return $"there is no arena {Map}";
        if (Time is not (>= 0 and < LatestStart) || RealTime is not (>= 0 and < LatestStart)) return "no clock shows that time";
        if (!Enum.IsDefined((GameManager.GameType)Kind)) return $"there is no match of the kind {Kind}";
        if (Players is not { Length: > 0 and <= NetworkConstSettings.MAX_NUMBER_PLAYERS }) return $"a match has 1 to {NetworkConstSettings.MAX_NUMBER_PLAYERS} players";
        if (Array.Exists(Players, player => player?.UID is null or "")) return "a player has no account";
        if (Players.DistinctBy(player => player.UID).Count() < Players.Length) return "two players have the same account";
        if (!Array.Exists(Players, player => player.UID == Me)) return "the player isn't in the match";
        if (Array.Find(Players, player => RoleStaticData.GetRoleByID(player.characterID) is null) is { } unknown) return $"there is no puppet {unknown.characterID}";
        if (Looks is null) return "nobody has clothes";
        // Read only for the exception: damaged looks fail here, when the file is loaded, and not
        // in Apply.
        foreach (var look in Looks) ReadLook(look);
        return null;
    }

    static RoleBattleInitView ReadLook(string look)
    {
        try
        {
            return RoleBattleInitView.Parser.ParseFrom(ByteString.FromBase64(look));
        }
        catch (InvalidProtocolBufferException e)
        {
            throw new FormatException($"the looks can't be read: {e.Message}");
        }
    }
}
