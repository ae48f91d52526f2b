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
        var (province, degrees) = Provinces.Select(province => (province, Far(cities.Value[$"{province}"]))).MinBy(capital => capital.Item2);
        return degrees < FarthestCapital ? province : Elsewhere;

        double Far((float Lat, float Lng) city) => Math.Sqrt(Math.Pow(city.Lat - lat, 2) + Math.Pow((city.Lng - lng) * Math.Cos(lat * Math.PI / 180), 2));
    }

    static Dictionary<string, (float, float)> Read() => (Assets.Text("StaticData/Cities", ".tsv") ?? "")
        .Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split('\t'))
        .ToDictionary(cells => cells[0], cells => (Number(cells[1]), Number(cells[2])));

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
