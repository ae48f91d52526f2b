using System.Text.RegularExpressions;
using Knockabout.Engine.Assets;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Engine.Ui;

/// <summary>What players read: the files in Texts and the texts.tsv beside each folder of screens, with a key, English and Chinese on a line.</summary>
public static class UITexts
{
    const string ChineseLetter = @"[\u4E00-\u9FFF]";

    static readonly Kept<Dictionary<string, (string English, string Chinese)>> added = new(() => Read(isAdded: true)), lines = new(() => Read(isAdded: false));

    /// <summary>Texts that came later, or that changed since the game was built.</summary>
    public static IReadOnlyDictionary<string, (string English, string Chinese)> Added => added.Value;

    /// <summary>Those with which the game was built.</summary>
    public static IReadOnlyDictionary<string, (string English, string Chinese)> Own => lines.Value;

    public static bool IsChinese { get; set; }

    public static bool Has(string key) => Find(key) is not null;

    /// <summary>Whether somebody who says this, in whichever language, says what the key does.</summary>
    public static bool Means(string key, string text) => Find(key) is { } entry && (text == entry.English || text == entry.Chinese);

    /// <summary>The text of a key, with what follows after bars for its {0} and {1}: UI_Days|12. Anything else stays as it is.</summary>
    public static string Say(string key)
    {
        var parts = key.Split('|');
        if (Find(parts[0]) is not { } entry) return key;
        var text = IsChinese ? entry.Chinese : entry.English;
        for (int i = 1; i < parts.Length; i++) text = Fill(text, i - 1, parts[i]);
        return Broken(text);
    }

    /// <summary>Two sentences in a row. Chinese ones bring their own space.</summary>
    public static string Join(string first, string second) => first + (IsChinese || first == "" || second == "" ? "" : " ") + second;

    /// <summary>Puts a part in its place. {0|match|matches} stands for the word that goes with the number.</summary>
    public static string Fill(string text, int place, string part)
    {
        if (text.Contains($"{{{place}|"))
            text = Regex.Replace(text, $@"\{{{place}\|([^|}}]*)\|([^|}}]*)\}}", part == "1" ? "$1" : "$2");
        return Close(text, place, part).Replace($"{{{place}}}", part);
    }

    /// <summary>Chinese keeps a distance to numbers and Latin names, but none to its own.</summary>
    static string Close(string text, int place, string part)
    {
        if (part == "" || !text.Contains($"{{{place}}}")) return text;
        if (IsChineseLetter(part[0])) text = Regex.Replace(text, $@"(?<={ChineseLetter}) \{{{place}\}}", $"{{{place}}}");
        return IsChineseLetter(part[^1]) ? Regex.Replace(text, $@"\{{{place}\}} (?={ChineseLetter})", $"{{{place}}}") : text;
    }

    static bool IsChineseLetter(char letter) => letter is >= '\u4E00' and <= '\u9FFF';

    static string Broken(string text) => text.Replace("\\n", "\n");

    static (string English, string Chinese)? Find(string key) =>
        added.Value.TryGetValue(key, out var entry) || lines.Value.TryGetValue(key, out entry) ? entry : null;

    static Dictionary<string, (string, string)> Read(bool isAdded)
    {
        var found = new Dictionary<string, (string, string)>();
        var besideScreens = AssetFiles.Below("Screens").Where(path => path.EndsWith("/texts", StringComparison.Ordinal));
        foreach (var path in AssetFiles.Below("Texts").Concat(besideScreens))
            foreach (var file in AssetFiles.Texts(path, ".tsv").Where(file => file.IsAdded == isAdded))
                foreach (var (number, line) in file.Text.Split('\n').Index())
                {
                    var cells = line.TrimEnd('\r').Split('\t');
                    if (line == "") continue;
                    if (cells.Length != 3) Log.Fault(path + ".tsv", number + 1, "needs a key, English and Chinese");
                    else if (isAdded) found[cells[0]] = (cells[1], cells[2]); // of two packs' the later one's
                    else if (!found.TryAdd(cells[0], (cells[1], cells[2]))) Log.Fault(path + ".tsv", number + 1, $"{cells[0]} stands elsewhere, too");
                }
        return found;
    }
}
