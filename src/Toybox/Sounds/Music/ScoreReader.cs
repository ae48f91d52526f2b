using Knockabout.Engine.Assets;

namespace Knockabout.Toybox.Sounds;

/// <summary>
/// Reads scores. "song" sets the tempo, "part" an instrument, "section" begins a section, "order" plays them.
/// "section A from theme.A" begins with the voices of section A in theme.txt: so one tune serves all pieces.
/// </summary>
static class ScoreReader
{
    /// <summary>Files that a piece may borrow from, each of which may borrow in turn.</summary>
    const int MostBorrowed = 20;

    public static Score Read(string name) => Read(name, []);

    /// <param name="known">What was read on the way, null for what isn't finished.</param>
    static Score Read(string name, Dictionary<string, Score?> known)
    {
        if (known.TryGetValue(name, out var kept)) return kept ?? throw new FormatException($"{name} borrows from itself");
        if (known.Count > MostBorrowed) throw new FormatException("it borrows from too many others");
        known[name] = null;
        var score = new Score(new Line("song"), [], [], []);
        Section? section = null;
        foreach (string line in RecipeReader.Lines(Assets.Text("Sounds/music/" + name) ?? ""))
        {
            string[] words = line.Split(' ', 2, StringSplitOptions.TrimEntries);
            switch (words[0])
            {
                case "song": score = score with { Head = new Line(line) }; break;
                case "part": score.Parts.Add(new Line(line)); break;
                case "order": score.Order.AddRange(words[1].Split(' ', StringSplitOptions.RemoveEmptyEntries)); break;
                case "section":
                    var head = new Line(line);
                    section = new Section(head, Inherit(head.Value("from"), score, known));
                    score.Sections[head.Kind] = section;
                    break;
                default: section!.Voices[words[0]] = words[1]; break;
            }
        }
        return known[name] = score;
    }

    /// <summary>The voices of "theme.A" in another file, or of "A" in this one.</summary>
    static Dictionary<string, string> Inherit(string? from, Score score, Dictionary<string, Score?> known)
    {
        if (from == null) return [];
        string[] path = from.Split('.');
        Section source = path.Length == 1 ? score.Sections[from] : Read(path[0], known).Sections[path[1]];
        return new Dictionary<string, string>(source.Voices);
    }
}
