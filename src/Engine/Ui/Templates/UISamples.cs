using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Engine.Ui;

/// <summary>Tables of made-up players, things and messages, to see screens filled without a lobby.</summary>
static class UISamples
{
    /// <summary>"players", "players 3", "players 3 from 2", or a mere number of empty rows. The template's own area goes first.</summary>
    public static List<Dictionary<string, string>> Rows(string request, string template)
    {
        var words = request.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length == 0) return [[]];
        if (int.TryParse(words[0], out int times)) return [.. Enumerable.Repeat(new Dictionary<string, string>(), times)];
        var table = AssetFiles.Below("Screens").Where(path => path.EndsWith($"/samples/{words[0]}", StringComparison.Ordinal))
            .OrderBy(path => path.Split('/')[1] != template.Split('/')[1]).FirstOrDefault();
        if (table is null || AssetFiles.Text(table, ".tsv") is not { } text) return [[]];
        var lines = text.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.TrimEnd('\r').Split('\t')).ToArray();
        int count = words.Length > 1 ? int.Parse(words[1]) : lines.Length - 1;
        int from = words.Length > 3 ? int.Parse(words[3]) : 0;
        return [.. Enumerable.Range(from, count).Select(i => lines[0].Zip(lines[1 + i % (lines.Length - 1)]).ToDictionary(cell => cell.First, cell => cell.Second))];
    }
}
