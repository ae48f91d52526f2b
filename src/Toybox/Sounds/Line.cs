namespace Knockabout.Toybox.Sounds;

/// <summary>One line of a recipe: a block's name, perhaps a kind, then pairs of setting and value.</summary>
sealed class Line
{
    sealed record Setting(string Text) { public bool Read; }

    readonly Dictionary<string, Setting> settings = [];

    public string Text { get; }
    public string Name { get; }
    public string Kind { get; } = "";

    public Line(string text)
    {
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        Text = text;
        Name = words[0];
        int first = 1;
        if (words.Length % 2 == 0) Kind = words[first++];
        for (int i = first; i < words.Length; i += 2) settings[words[i]] = new Setting(words[i + 1]);
    }

    public string? Value(string name)
    {
        if (!settings.TryGetValue(name, out Setting? setting)) return null;
        setting.Read = true;
        return setting.Text;
    }

    /// <summary>Settings that no block asked for so far: after a rendering, these are slips of the pen.</summary>
    public IEnumerable<string> Unread => settings.Where(pair => !pair.Value.Read).Select(pair => $"{Name} {pair.Key}");
}
