using System.Globalization;
using System.Numerics;
using Knockabout.Engine.Assets;

namespace Knockabout.Data.Tables;

/// <summary>Where cities lie, in degrees: one for each province, by its code, and one for each time zone, by its name.</summary>
public static class CityList
{
    /// <summary>Of somebody who lives in no province.</summary>
    public const int Elsewhere = 990000;

    /// <summary>Degrees from a city to whoever still lives near it.</summary>
    const float Farthest = 12;

    static readonly Lazy<Dictionary<string, (float Lat, float Lng)>> cities =
        new(() => Rows("Cities").ToDictionary(cells => cells[0], cells => (Number(cells[1]), Number(cells[2]))));

    /// <summary>What Windows, and machines that were set up long ago, call the time zones.</summary>
    static readonly Lazy<Dictionary<string, string>> clocks = new(() => Rows("Clocks").ToDictionary(cells => cells[0], cells => cells[1]));

    /// <param name="id">A province's code, or a time zone as the machine calls it.</param>
    public static (float Lat, float Lng)? Find(string id) => cities.Value.TryGetValue(clocks.Value.GetValueOrDefault(id, id), out var place) ? place : null;

    /// <summary>The province whose capital is the nearest city.</summary>
    public static int ProvinceAt(float lat, float lng) => int.TryParse(Nearest(lat, lng), CultureInfo.InvariantCulture, out int province) ? province : Elsewhere;

    /// <summary>What the nearest city is called, a province's as a key of the texts; nothing far from all of them.</summary>
    public static string NameAt(float lat, float lng) => Nearest(lat, lng) switch
    {
        null => "",
        var zone when zone.Contains('/') => zone.Split('/')[^1].Replace('_', ' '),
        var province => $"Province_{province}",
    };

    /// <summary>Capitals stand first in the file: where a time zone has the same city, the province counts.</summary>
    static string? Nearest(float lat, float lng)
    {
        float shrink = MathF.Cos(lat * MathF.PI / 180); // of a degree from east to west
        var (city, degrees) = cities.Value.Select(city => (city.Key, new Vector2(city.Value.Lat - lat, (city.Value.Lng - lng) * shrink).Length())).MinBy(city => city.Item2);
        return degrees < Farthest ? city : null;
    }

    static IEnumerable<string[]> Rows(string file) =>
        (Assets.Text($"StaticData/{file}", ".tsv") ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split('\t'));

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
