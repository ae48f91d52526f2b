using Knockabout.Data.Tables;

namespace Knockabout.DevLobby.Rules;

/// <summary>In which province somebody lives, for the rankings.</summary>
static class Provinces
{
    /// <summary>The one with the nearest capital. Who doesn't tell where they are lives elsewhere.</summary>
    public static int Of(Player player) => player.IsOnTheMap ? CityList.ProvinceAt(player.Latitude, player.Longitude) : CityList.Elsewhere;

    /// <summary>Whoever keeps it to themselves stands in no province's list but their own. A third of those who only live here are always from the reader's own province, or its list would be empty.</summary>
    public static int Of(Player player, Player reader)
    {
        if (!player.IsInvented) return player == reader || player.ShowsPlace ? Of(player) : CityList.Elsewhere;
        int number = (int)Numbers.One(player.Account[2..]);
        return number % 3 == 0 ? Of(reader) : CityList.Provinces[number * 7 % CityList.Provinces.Count];
    }
}
