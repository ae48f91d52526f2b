namespace Knockabout.DevLobby.Rules;

/// <summary>In which province somebody lives, for the rankings.</summary>
static class Provinces
{
    const int Elsewhere = 990000;

    /// <summary>Nobody in the country is farther from a capital.</summary>
    const double Farthest = 1_500_000;

    /// <summary>Capitals: code, latitude, longitude.</summary>
    static readonly (int Code, float Latitude, float Longitude)[] capitals =
    [
        (110000, 39.9f, 116.4f), (120000, 39.1f, 117.2f), (130000, 38.0f, 114.5f), (140000, 37.9f, 112.5f), (150000, 40.8f, 111.7f),
        (210000, 41.8f, 123.4f), (220000, 43.9f, 125.3f), (230000, 45.8f, 126.5f), (310000, 31.2f, 121.5f), (320000, 32.1f, 118.8f),
        (330000, 30.3f, 120.2f), (340000, 31.8f, 117.2f), (350000, 26.1f, 119.3f), (360000, 28.7f, 115.9f), (370000, 36.7f, 117.0f),
        (410000, 34.8f, 113.6f), (420000, 30.6f, 114.3f), (430000, 28.2f, 112.9f), (440000, 23.1f, 113.3f), (450000, 22.8f, 108.4f),
        (460000, 20.0f, 110.3f), (500000, 29.6f, 106.6f), (510000, 30.7f, 104.1f), (520000, 26.6f, 106.7f), (530000, 25.0f, 102.7f),
        (540000, 29.7f, 91.1f), (610000, 34.3f, 108.9f), (620000, 36.1f, 103.8f), (630000, 36.6f, 101.8f), (640000, 38.5f, 106.3f), (650000, 43.8f, 87.6f),
    ];

    /// <summary>The one with the nearest capital. Who doesn't tell where they are lives elsewhere.</summary>
    public static int Of(Player player)
    {
        var (code, metres) = capitals.Select(capital => (capital.Code, Metres: Earth.Metres(player.Latitude, player.Longitude, capital.Latitude, capital.Longitude))).MinBy(capital => capital.Metres);
        return metres < Farthest ? code : Elsewhere;
    }

    /// <summary>A third of those who only live here are always from the reader's own province, or its list would be empty.</summary>
    public static int Of(Player player, Player reader)
    {
        if (!player.IsInvented) return Of(player);
        int number = (int)Numbers.One(player.Account[2..]);
        return number % 3 == 0 ? Of(reader) : capitals[number * 7 % capitals.Length].Code;
    }
}
