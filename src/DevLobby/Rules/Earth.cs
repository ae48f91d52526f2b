namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    public float Longitude { get; set; }
    public float Latitude { get; set; }
}

/// <summary>Distances between players.</summary>
static class Earth
{
    const double Radius = 6_371_000;

    public static double Metres(Player one, Player other) => Metres(one.Latitude, one.Longitude, other.Latitude, other.Longitude);

    public static double Metres(float latitude, float longitude, float otherLatitude, float otherLongitude)
    {
        double north = Radians(latitude - otherLatitude);
        double east = Radians(longitude - otherLongitude) * Math.Cos(Radians(latitude + otherLatitude) / 2);
        return Radius * Math.Sqrt(north * north + east * east);
    }

    static double Radians(double degrees) => degrees * Math.PI / 180;
}
