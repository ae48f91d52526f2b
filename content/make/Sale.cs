// Puts the sales into StaticData/Shop.json: in each season four goods cost a quarter less.
//   dotnet run make/Sale.cs     after make/Seasons.cs

using System.Text.Json;
using System.Text.RegularExpressions;

int[][] sales =
[
    [12018, 12004, 12013, 16002], // Snow Globe: pyjamas, peppermint
    [12017, 12001, 12002, 16001], // Puddle Parade: raincoat, mallard, blue lagoon
    [12008, 12010, 12003, 16005], // Garden Party: flower pot, straw hat, strawberry milk
    [12007, 12015, 14004, 16003], // Summer Fair: pirate hat, balloon
    [12016, 12006, 12014, 16004], // Harvest Hop: chef
    [12012, 12011, 12005, 14007]  // Lantern Lane: wizard's hat, lampshade
];

var seasons = JsonDocument.Parse(File.ReadAllText("StaticData/SeasonInfo.json")).RootElement.EnumerateArray().ToArray();
File.WriteAllLines("StaticData/Shop.json", File.ReadAllLines("StaticData/Shop.json").Select(Price));

string Price(string line)
{
    if (!line.StartsWith('{')) return line;
    int season = Array.FindIndex(sales, sale => sale.Contains(Number(line, "ID")));
    line = Regex.Replace(line, "\"startTime\":\"[^\"]*\",", "");
    line = Regex.Replace(line, "\"discountPrice\":-?\\d+", $"\"discountPrice\":{(season < 0 ? -1 : Number(line, "price") * 3 / 4)}");
    return Regex.Replace(line, "\"discountTime\":-?\\d+", season < 0 ? "\"discountTime\":-1" : When(seasons[season]));
}

string When(JsonElement season)
{
    var (start, end) = (Day(season, "startTime"), Day(season, "finishTime"));
    return $"\"startTime\":\"{start:yyyy-MM-dd}\",\"discountTime\":{(end - start).Days}";
}

static DateTime Day(JsonElement season, string column) => DateTime.ParseExact($"{season.GetProperty(column)}", "yyyyMMdd", null);

static int Number(string line, string column) => int.Parse(Regex.Match(line, $"\"{column}\":(-?\\d+)").Groups[1].Value);
