using System.Text.Json.Serialization;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>Both are 0 for somebody who doesn't want to be found. Those who only live here count them from whoever looks.</summary>
    public float Longitude { get; set; }
    public float Latitude { get; set; }

    [JsonIgnore]
    public bool IsOnTheMap => Longitude != 0 || Latitude != 0;
}

/// <summary>Where players are, as others may know it.</summary>
static class Earth
{
    const double Radius = 6_371_000;

    /// <summary>To about a kilometre; 0, 0 if it isn't known, or not the reader's business.</summary>
    public static (float Latitude, float Longitude) PlaceOf(Player player, Player reader)
    {
        if (player != reader && player.KeepsApartFrom(reader)) return (0, 0);
        if (!player.IsInvented) return (Rounded(player.Latitude), Rounded(player.Longitude));
        return reader.IsOnTheMap ? (Rounded(reader.Latitude + player.Latitude), Rounded(reader.Longitude + player.Longitude)) : (0, 0);
    }

    /// <summary>From the reader to the player.</summary>
    public static double Metres(Player player, Player reader)
    {
        var (latitude, longitude) = PlaceOf(player, reader);
        double north = Radians(latitude - reader.Latitude);
        double east = Radians(longitude - reader.Longitude) * Math.Cos(Radians(latitude + reader.Latitude) / 2);
        return Radius * Math.Sqrt(north * north + east * east);
    }

    static float Rounded(float degrees) => MathF.Round(degrees, 2);

    static double Radians(double degrees) => degrees * Math.PI / 180;
}
