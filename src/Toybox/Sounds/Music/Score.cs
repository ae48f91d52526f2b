namespace Knockabout.Toybox.Sounds;

/// <summary>A piece as written: its parts, its sections, and the order in which they are played.</summary>
sealed record Score(Line Head, List<Line> Parts, Dictionary<string, Section> Sections, List<string> Order);

/// <summary>Voices by name. A voice is bars of tokens between strokes: "| c5 - g4 . | a4 . . . |", or another voice's name.</summary>
sealed record Section(Line Head, Dictionary<string, string> Voices)
{
    public string[][] Bars(string voice)
    {
        string text = Voices[voice];
        for (int steps = 0; !text.StartsWith('|'); steps++)
            text = steps < Voices.Count ? Voices[text] : throw new FormatException($"'{voice}' is the name of itself");
        return text.Trim('|', ' ').Split('|').Select(bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ToArray();
    }
}
