// Writes StaticData/Language.json from the files in Texts and the texts.tsv of each folder of screens (key, English, Chinese).
//   dotnet run make/Language.cs
// A text keeps its number for good, so that a new one changes one line. Only lines are read for that, so it also mends a table with merge conflicts.

using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.RegularExpressions;

var quoting = JavaScriptEncoder.UnsafeRelaxedJsonEscaping;
var rows = new Dictionary<string, (string English, string Chinese, string File)>();
var faults = 0;

foreach (var file in Directory.GetFiles("Texts", "*.tsv").Order(StringComparer.Ordinal)) Read(file);
foreach (var file in Directory.GetFiles("Screens", "texts.tsv", SearchOption.AllDirectories).Order(StringComparer.Ordinal)) Read(file);
if (faults > 0) return 1;

const string Table = "StaticData/Language.json";
var numbers = NumbersSoFar();
var last = numbers.Count > 0 ? numbers.Values.Max() : 0;
var lines = rows.Select(row => $$"""{"ID":{{NumberOf(row.Key)}},"Code":{{Quoted(row.Key)}},"ChineseSimplified":{{Quoted(row.Value.Chinese)}},"English":{{Quoted(row.Value.English)}}}""");
File.WriteAllText(Table, $"[\n{string.Join(",\n", lines)}\n]\n");
Console.WriteLine($"{rows.Count} texts");
return 0;

// Two people who each add a text give both the same number: the second one gets another.
Dictionary<string, int> NumbersSoFar()
{
    var found = new Dictionary<string, int>();
    var taken = new HashSet<int>();
    foreach (var line in File.Exists(Table) ? File.ReadLines(Table) : [])
    {
        var row = Regex.Match(line, """^\{"ID":(\d+),"Code":"([^"]+)",""");
        if (row.Success && !found.ContainsKey(row.Groups[2].Value) && taken.Add(int.Parse(row.Groups[1].Value)))
            found[row.Groups[2].Value] = int.Parse(row.Groups[1].Value);
    }
    return found;
}

int NumberOf(string key) => numbers.TryGetValue(key, out var number) ? number : ++last;

void Read(string file)
{
    var number = 0;
    foreach (var line in File.ReadLines(file))
    {
        number++;
        if (line.Length == 0) continue;
        var cells = line.Split('\t');
        if (cells.Length != 3 || cells.Any(cell => cell.Length == 0)) Fault($"{file}:{number}: needs a key, English and Chinese");
        else if (!rows.TryAdd(cells[0], (Broken(cells[1]), Broken(cells[2]), file))) Fault($"{file}:{number}: {cells[0]} stands in {rows[cells[0]].File} too");
    }
}

void Fault(string text)
{
    faults++;
    Console.Error.WriteLine(text);
}

// Line breaks are written as \n.
static string Broken(string cell) => cell.Replace("\\n", "\n");

string Quoted(string text) => '"' + JsonEncodedText.Encode(text, quoting).ToString() + '"';
