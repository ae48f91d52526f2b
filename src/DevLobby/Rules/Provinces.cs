using Knockabout.Data.Tables;

namespace Knockabout.DevLobby.Rules;

/// <summary>In which province somebody lives, for the rankings.</summary>
static class Provinces
{
    /// <summary>The one with the nearest capital. Who doesn't tell where they are lives elsewhere.</summary>
    public static int Of(Player player) => player.IsOnTheMap ? CityList.ProvinceAt(player.Latitude, player.Longitude) : CityList.Elsewhere;

    /// <summary>Whoever keeps it to themselves stands in no province's list but their own. Those who only live here do so around whoever looks.</summary>
    public static int Of(Player player, Player reader)
    {
        if (player.IsInvented) return Of(reader);
        return player == reader || player.ShowsPlace ? Of(player) : CityList.Elsewhere;
    }
}
