// Writes StaticData/Language.json from the files in Texts and the texts.tsv of each folder of screens (key, English, Chinese).
//   dotnet run make/Language.cs

using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

var quoting = JavaScriptEncoder.UnsafeRelaxedJsonEscaping;
var rows = new Dictionary<string, (string English, string Chinese, string File)>();
var faults = 0;

foreach (var file in Directory.GetFiles("Texts", "*.tsv").Order(StringComparer.Ordinal)) Read(file);
foreach (var file in Directory.GetFiles("Screens", "texts.tsv", SearchOption.AllDirectories).Order(StringComparer.Ordinal)) Read(file);
if (faults > 0) return 1;

var json = new StringBuilder("[\n");
var id = 0;
foreach (var (key, text) in rows)
    json.Append(id++ > 0 ? ",\n" : "").Append($$"""{"ID":{{id}},"Code":{{Quoted(key)}},"ChineseSimplified":{{Quoted(text.Chinese)}},"English":{{Quoted(text.English)}}}""");
File.WriteAllText("StaticData/Language.json", json.Append("\n]\n").ToString());
Console.WriteLine($"{id} texts");
return 0;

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
