using Knockabout.Engine.Assets;

namespace Knockabout.Toybox.Sounds;

/// <summary>
/// Reads recipes from content/Sounds. "# " starts a comment. The first line is the head ("sound group hits variants 3"),
/// "layer" and "mix" start a chain, every other line is a block. A word defined in presets.txt stands for its text.
/// </summary>
static class RecipeReader
{
    static readonly Kept<Dictionary<string, string>> presets = new(() => Pairs("presets"));

    /// <summary>A file of lines "name = text", with those that packs add.</summary>
    public static Dictionary<string, string> Pairs(string file)
    {
        var found = new Dictionary<string, string>();
        foreach (var line in Assets.Texts("Sounds/" + file).SelectMany(layer => Lines(layer.Text)))
            if (line.Split('=', 2, StringSplitOptions.TrimEntries) is [var name, var text]) found[name] = text;
        return found;
    }

    /// <summary>One recipe a file; a line "each Rusk Mochi" makes one for each word, put in place of EACH and behind the file's name.</summary>
    public static Recipe? Find(string folder, string name)
    {
        if (Assets.Exists($"Sounds/{folder}/{name}")) return Parse(name, Assets.Text($"Sounds/{folder}/{name}")!);
        int end = name.LastIndexOf('_');
        if (end < 0 || !Assets.Exists($"Sounds/{folder}/{name[..end]}")) return null;

        string text = Assets.Text($"Sounds/{folder}/{name[..end]}")!, word = name[(end + 1)..];
        return Words(text).Contains(word) ? Parse(name, text.Replace("EACH", word)) : null;
    }

    /// <summary>The names of all recipes in a folder.</summary>
    public static IEnumerable<string> Names(string folder) => Assets.Below("Sounds/" + folder).SelectMany(path =>
        Words(Assets.Text(path)!) is { Length: > 0 } words ? words.Select(word => $"{Path.GetFileName(path)}_{word}") : [Path.GetFileName(path)]);

    public static IEnumerable<string> Lines(string text) =>
        text.Split('\n').Select(line => line.Split("# ")[0].Trim()).Where(line => line != "" && line != "#");

    /// <summary>Of letters only: they become part of a file's name, and packs could write anywhere.</summary>
    static string[] Words(string text) =>
        Lines(text).FirstOrDefault(line => line.StartsWith("each "))?.Split(' ')[1..].Where(word => word.All(char.IsAsciiLetter)).ToArray() ?? [];

    static Recipe Parse(string name, string text)
    {
        var lines = Lines(text).Where(line => !line.StartsWith("each ")).Select(line => new Line(Expand(line))).ToList();
        var recipe = new Recipe(name, lines[0], [], []);
        var chain = recipe.Mix;
        foreach (var line in lines.Skip(1))
        {
            if (line.Name == "mix") chain = recipe.Mix;
            else if (line.Name == "layer") recipe.Layers.Add(new Layer(line, chain = []));
            else chain.Add(line);
        }
        return recipe;
    }

    static string Expand(string line)
    {
        string first = line.Split(' ')[0];
        return presets.Value.TryGetValue(first, out string? text) ? text + line[first.Length..] : line;
    }
}
