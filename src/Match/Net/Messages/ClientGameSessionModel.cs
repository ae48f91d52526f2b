using System.Text.Json;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Net;

/// <summary>Which player the short numbers of the messages mean, as the match has told.</summary>
public static class ClientGameSessionModel
{
    public sealed record CIDToUID(string UID, byte CID);

    public static void ClientSetDataFromJson(string jsonData) =>
        Bout.Current.Numbers = JsonSerializer.Deserialize<List<CIDToUID>>(jsonData) ?? throw new InvalidDataException("A mapping without players");

    public static string WriteJson(IEnumerable<CIDToUID> players) => JsonSerializer.Serialize(players);

    /// <summary>Empty for a number that nobody has.</summary>
    public static string ClientGetUIDFromMapping(byte cid) => Bout.Current.Numbers.Find(row => row.CID == cid)?.UID ?? "";

    public static byte ClientGetCIDFromUID(string uid) => Bout.Current.Numbers.Find(row => row.UID == uid)?.CID ?? 0;
}
