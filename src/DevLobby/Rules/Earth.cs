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

    public static double Metres(Player one, Player other)
    {
        double north = Radians(one.Latitude - other.Latitude);
        double east = Radians(one.Longitude - other.Longitude) * Math.Cos(Radians(one.Latitude + other.Latitude) / 2);
        return Radius * Math.Sqrt(north * north + east * east);
    }

    static double Radians(double degrees) => degrees * Math.PI / 180;
}
