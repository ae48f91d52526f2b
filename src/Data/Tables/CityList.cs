using System.Globalization;
using Knockabout.Engine.Assets;

namespace Knockabout.Data.Tables;

/// <summary>Where cities lie, in degrees: one for each province, by its code, and one for each time zone, by its name.</summary>
public static class CityList
{
    /// <summary>Of somebody whom no province is near.</summary>
    public const int Elsewhere = 990000;

    const float FarthestCapital = 12;

    static readonly Lazy<Dictionary<string, (float Lat, float Lng)>> cities = new(Read);

    public static (float Lat, float Lng)? Find(string id) => cities.Value.TryGetValue(id, out var place) ? place : null;

    /// <summary>The codes of all provinces.</summary>
    public static IReadOnlyList<int> Provinces { get; } =
        [.. cities.Value.Keys.Where(id => char.IsAsciiDigit(id[0])).Select(id => int.Parse(id, CultureInfo.InvariantCulture))];

    /// <summary>The province whose capital is the nearest.</summary>
    public static int ProvinceAt(float lat, float lng)
    {
        var (province, degrees) = Provinces.Select(province => (province, Degrees(cities.Value[$"{province}"], lat, lng))).MinBy(capital => capital.Item2);
        return degrees < FarthestCapital ? province : Elsewhere;
    }

    /// <summary>What the nearest city is called: a province's as a key of the texts.</summary>
    public static string NameAt(float lat, float lng) => ProvinceAt(lat, lng) is not Elsewhere and var province ? $"Province_{province}"
        : cities.Value.Where(city => !char.IsAsciiDigit(city.Key[0])).MinBy(city => Degrees(city.Value, lat, lng)).Key.Split('/')[^1].Replace('_', ' ');

    static double Degrees((float Lat, float Lng) city, float lat, float lng) =>
        Math.Sqrt(Math.Pow(city.Lat - lat, 2) + Math.Pow((city.Lng - lng) * Math.Cos(lat * Math.PI / 180), 2));

    static Dictionary<string, (float, float)> Read() => (Assets.Text("StaticData/Cities", ".tsv") ?? "")
        .Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split('\t'))
        .ToDictionary(cells => cells[0], cells => (Number(cells[1]), Number(cells[2])));

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
