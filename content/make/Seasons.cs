// Writes what hangs on dates: the six seasons of a year (SeasonInfo), the weeks of the longest (WeeklyChallenge), and each
// season's first greeting and last call in Activity and Notice. The game moves them to the year in which it is played.
//   dotnet run make/Seasons.cs

using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

const int Year = 2026, StarItem = 10026;
// Rows with these ids or higher are dropped and made anew in each run, so one added by hand has to
// stay below.
const int FirstGreeting = 2100000, FirstNotice = 1000; // rows from here on are ours, all before are written by hand
// One for each season, in their order.
string[] pictures = ["arena-snow", "arena-bath", "arena-kitchen", "arena-yard", "arena-yard", "arena-train"];

// Lets a task name a prop by the file name of its icon, without the folder. Where several props in
// the game share an icon, the first row gives the ID.
var props = JsonNode.Parse(File.ReadAllText("StaticData/Prop.json"))!.AsArray()
    .Where(row => row!["AvailableInGame"] != null)
    .GroupBy(row => Path.GetFileName((string)row!["propIcon"]!)).ToDictionary(prop => prop.Key, prop => (int)prop.First()!["ID"]!);

// Six seasons a year, each from the first Monday of an odd month to the next such Monday.
var seasons = Enumerable.Range(0, 6).Select(number => new Season(number + 1, Monday(number), Monday(number + 1))).ToList();
// Seasons last eight or nine weeks; among equally long ones the first is taken.
var season = seasons.MaxBy(season => season.End - season.Start)!;

// A week: four tasks for everybody, then two for owners of the pass. "Kill 20", "PropHit cake 5".
string[][] weeks =
[
    ["Match 10", "Kill 20", "TakeProp 30", "Win 3", "FirstKill 2", "Win 8"],
    ["PropHit cake 5", "Kill 25", "TeamMatch 5", "Win 5", "PropHit frying-pan 5", "PropHit cake 12"],
    ["Fall 5", "Jump 200", "Kill 25", "Win 5", "DoubleKill 3", "Sprint 600"],
    ["HeadHit 50", "Match 12", "HeadKill 3", "Win 5", "HeadKill 6", "Star 2"],
    ["TeamMatch 8", "Assist 15", "Like 5", "TeamWin 4", "TeamWin 8", "Assist 30"],
    ["UseProp 30", "PropHit bomb 6", "Kill 25", "Win 5", "TakeProp 80", "PropHit bomb 15"],
    ["Party 5", "Emoticon 20", "Dance 60", "Win 5", "Party 10", "TripleKill 1"],
    ["SkillKill 10", "Kill 30", "Match 12", "Win 6", "SkillKill 20", "DoubleKill 5"],
    ["Match 15", "Kill 40", "OpenChest 5", "Win 8", "Star 3", "Win 15"],
];
// The prize for a whole week, at the same place as its tasks: an item and how many, one if no
// number follows. "item 10401 15" is fifteen of 10401.
string[] prizes = ["item 10014", "item 10015", "item 10401 15", "item 10016", "item 10402 5", "item 10015", "item 10005 5", "item 10016", "item 10018"];
// Exact, as seasons start and end on Mondays: 63 days are 9 weeks.
var length = (season.End - season.Start).Days / 7;
if (length > Math.Min(weeks.Length, prizes.Length))
{
    Console.Error.WriteLine($"Season {season.Id} lasts {length} weeks, but only {weeks.Length} weeks and {prizes.Length} prizes stand here. Nothing was written.");
    return 1;
}

// Checked before the first Write, so that a typing error leaves all four tables as they were.
foreach (var text in weeks.SelectMany(week => week))
{
    // The middle may be empty: "Kill 20" has no prop and passes, while "PropHit cake 5" needs cake
    // among props. Task relies on this when it looks up the ID.
    if (text.Split(' ') is [_, .. var prop, var number] && int.TryParse(number, out _) && prop.All(props.ContainsKey)) continue;
    Console.Error.WriteLine($"\"{text}\" should be what is counted, perhaps a prop by its propIcon, and how many. Nothing was written.");
    return 1;
}

// make/Sale.cs takes the seasons by their place in this table, so they must stay in order.
Write("SeasonInfo", seasons.Select(season => new JsonObject { ["ID"] = season.Id, ["Name"] = $"Season_{season.Id}", ["startTime"] = Day(season.Start), ["finishTime"] = Day(season.End) }));
Write("WeeklyChallenge", Enumerable.Range(0, length).SelectMany(place =>
{
    // Each week has a thousand to itself: the first is 11000 with tasks 11001 to 11006, the ninth
    // starts at 19000.
    var first = (11 + place) * 1000;
    var start = Day(season.Start.AddDays(7 * place));
    var prize = prizes[place].Split(' ');
    // The head of the week carries the prize, while each task below gives six of StarItem.
    var head = Task(first, place, start, "Week", "", 4, int.Parse(prize[1]), prize.Length > 2 ? int.Parse(prize[2]) : 1);
    return weeks[place].Select((text, number) =>
    {
        var words = text.Split(' ');
        // Only three words name a prop; the last is always the target. Places 4 and 5 are the two
        // tasks for the pass.
        return Task(first + number + 1, place, start, words[0], words.Length > 2 ? words[1] : "", int.Parse(words[^1]), StarItem, 6, forPass: number >= 4);
    }).Prepend(head);
}));

// The second season's greeting gets 2100201 and runs for its first 14 days.
Write("Activity", Kept("Activity", FirstGreeting).Concat(seasons.Select(season => new JsonObject
{
    ["ID"] = FirstGreeting + season.Id * 100 + 1, ["type"] = 4, ["title"] = $"Season_{season.Id}_Open", ["autoDisplaySeq"] = 1,
    ["startTime"] = Day(season.Start), ["endTime"] = Day(season.Start.AddDays(14)), ["img"] = pictures[season.Id - 1], ["taskIntro"] = $"Season_{season.Id}_Text",
    ["jumpUI"] = 5, ["taskType"] = "Login", ["taskTarget"] = 1, ["taskTxt"] = "Season_Greeting", ["giftType1"] = "item", ["giftID1"] = 10003, ["giftNum1"] = 10, ["seq"] = 1, ["refresh"] = 300,
})));
// Ids are ten apart, so the second season has 1020 to 1022. The last two notices meet a day before
// the end and don't overlap.
Write("Notice", Kept("Notice", FirstNotice).Concat(seasons.SelectMany(season => new[]
{
    Notice(season.Id * 10 + FirstNotice, season.Start, season.Start.AddDays(28), $"Season_{season.Id}_Open", $"Season_{season.Id}_Text", pictures[season.Id - 1], 0),
    Notice(season.Id * 10 + FirstNotice + 1, season.End.AddDays(-4), season.End.AddDays(-1), "Season_Last", "Season_LastText", "match-scene", 1),
    Notice(season.Id * 10 + FirstNotice + 2, season.End.AddDays(-1), season.End, "Season_LastDay", "Season_LastDayText", "match-scene", 1),
})));
return 0;

// Null stands for a column that the row doesn't have, as Write leaves it out. A head has its start
// date as taskParameter, a prop task the prop's ID, both as strings. "PropHit cake" gets the
// taskTxt Task_PropHit_cake, whatever its target.
JsonObject Task(int id, int week, int start, string type, string prop, int target, int gift, int count, bool forPass = false) => new()
{
    ["ID"] = id, ["title"] = $"Week_{week + 1}", ["startTime"] = start, ["jumpUI"] = type switch { "Week" => -1, "Party" => 7, "OpenChest" => 8, "Like" => 11, _ => 4 },
    ["ifFatherTask"] = type == "Week" ? true : null, ["ifVIP"] = forPass ? true : null, ["preTask"] = -1,
    ["taskType"] = type, ["taskParameter"] = type == "Week" ? $"{start}" : prop == "" ? null : $"{props[prop]}", ["taskTarget"] = target,
    ["taskTxt"] = $"Task_{type}{(prop == "" ? "" : "_" + prop)}", ["giftType1"] = "item", ["giftID1"] = gift, ["giftNum1"] = count,
};

JsonObject Notice(int id, DateTime start, DateTime end, string title, string text, string picture, int place) => new()
{
    ["ID"] = id, ["startTime"] = Day(start), ["endTime"] = Day(end), ["type"] = 1, ["title"] = title, ["content"] = 3, ["img"] = picture, ["text"] = text, ["url"] = "Notice_NoLinks", ["autoDisplaySeq"] = place,
};

// Season 6 lands in January of the next year and so ends the last season. Adding 7 keeps the
// remainder from being negative: if the month begins on a Thursday, (1 - 4 + 7) % 7 = 4 days lead
// to the 5th.
DateTime Monday(int season)
{
    var first = new DateTime(Year, 1, 1).AddMonths(2 * season);
    return first.AddDays(((int)DayOfWeek.Monday - (int)first.DayOfWeek + 7) % 7);
}

// Reads as yyyyMMdd, the form that make/Sale.cs parses. Days must be added to the date before
// this, not to the number.
int Day(DateTime date) => date.Year * 10000 + date.Month * 100 + date.Day;

IEnumerable<JsonObject> Kept(string table, int limit) =>
    JsonNode.Parse(File.ReadAllText($"StaticData/{table}.json"))!.AsArray().Select(row => row!.AsObject()).Where(row => (int)row["ID"]! < limit).ToList();

void Write(string table, IEnumerable<JsonObject> rows)
{
    var relaxed = new JsonSerializerOptions { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    // Cells that are null or the number 0 are left out, also in rows kept from before; false and
    // -1 stay. The list is complete before the file is touched, so an error in a row leaves the
    // old table.
    var lines = rows.Select(row => "{" + string.Join(",", row.Where(cell => cell.Value != null && cell.Value.ToJsonString() != "0").Select(cell => $"\"{cell.Key}\":{cell.Value!.ToJsonString(relaxed)}")) + "}").ToList();
    File.WriteAllText($"StaticData/{table}.json", "[\n" + string.Join(",\n", lines) + "\n]\n");
    Console.WriteLine($"{table}: {lines.Count}");
}

/// <summary>
/// End is the Start of the next season, so there is no gap between them.
/// </summary>
record Season(int Id, DateTime Start, DateTime End);
