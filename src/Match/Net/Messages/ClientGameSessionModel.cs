using System.Text.Json;

namespace Knockabout.Match.Net;

/// <summary>Which player the short numbers of the messages mean, as the match has told.</summary>
public static class ClientGameSessionModel
{
    public sealed record CIDToUID(string UID, byte CID);

    static List<CIDToUID> idMappingList = [];

    public static void ClientSetDataFromJson(string jsonData) =>
        idMappingList = JsonSerializer.Deserialize<List<CIDToUID>>(jsonData) ?? throw new InvalidDataException("A mapping without players");

    public static string WriteJson(IEnumerable<CIDToUID> players) => JsonSerializer.Serialize(players);

    /// <summary>Empty for a number that nobody has.</summary>
    public static string ClientGetUIDFromMapping(byte cid) => idMappingList.Find(row => row.CID == cid)?.UID ?? "";

    public static byte ClientGetCIDFromUID(string uid) => idMappingList.Find(row => row.UID == uid)?.CID ?? 0;
}
