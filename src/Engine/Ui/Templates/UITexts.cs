using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Engine.Ui;

/// <summary>What players read: the files in Texts and the texts.tsv beside each folder of screens, with a key, English and Chinese on a line.</summary>
public static class UITexts
{
    static readonly Lazy<Dictionary<string, (string English, string Chinese)>> lines = new(Read);

    public static bool IsChinese { get; set; }

    public static bool Has(string key) => lines.Value.ContainsKey(key);

    /// <summary>The text of a key, with what follows after bars for its {0} and {1}: UI_Days|12. Anything else stays as it is.</summary>
    public static string Say(string key)
    {
        var parts = key.Split('|');
        if (!lines.Value.TryGetValue(parts[0], out var entry)) return Broken(key);
        var text = IsChinese ? entry.Chinese : entry.English;
        for (int i = 1; i < parts.Length; i++) text = text.Replace($"{{{i - 1}}}", parts[i]);
        return Broken(text);
    }

    static string Broken(string text) => text.Replace("\\n", "\n");

    static Dictionary<string, (string, string)> Read()
    {
        var found = new Dictionary<string, (string, string)>();
        var besideScreens = AssetFiles.Below("Screens").Where(path => path.EndsWith("/texts", StringComparison.Ordinal));
        foreach (var path in AssetFiles.Below("Texts").Where(path => AssetFiles.File(path, ".tsv") is not null).Concat(besideScreens))
        {
            int number = 0;
            foreach (var line in (AssetFiles.Text(path, ".tsv") ?? "").Split('\n'))
            {
                number++;
                var cells = line.TrimEnd('\r').Split('\t');
                if (line == "") continue;
                if (cells.Length != 3) Log.Fault(path + ".tsv", number, "needs a key, English and Chinese");
                else if (!found.TryAdd(cells[0], (cells[1], cells[2]))) Log.Fault(path + ".tsv", number, $"{cells[0]} stands elsewhere, too");
            }
        }
        return found;
    }
}
