using Knockabout.Data.Packs;
using Knockabout.Data.Tables;

namespace Knockabout.DevLobby.Rules;

/// <summary>Whoever has declined an update lacks its maps, and so does whoever has a higher number from another lobby at this address. A match there would never begin for them.</summary>
static class PackMaps
{
    /// <summary>Those of the maps that everybody in the match has.</summary>
    public static int[] Shared(LobbyRules lobby, Match match, IEnumerable<int> maps)
    {
        bool haveAll = match.Seats.TrueForAll(seat => seat.Player.IsInvented || seat.Player.PacksVersion == lobby.PacksVersion);
        return [.. maps.Where(map => haveAll || !SceneStaticData.Instance.IsAdded(map))];
    }
}

partial class Player
{
    /// <summary>The last part of the version that the client tells at its login. Whoever finds back into a lobby that was started anew doesn't tell it again.</summary>
    public int PacksVersion { get; set; }

    public void Has(string clientVersion) => PacksVersion = AssetBundleInfoManager.ToVersion(clientVersion.Split('.')[^1]);
}
