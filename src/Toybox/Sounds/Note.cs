namespace Knockabout.Toybox.Sounds;

/// <summary>Note names ("c4", "f#5", "bb3") as numbers: middle C is 60, a semitone is 1.</summary>
static class Note
{
    public const int MiddleC = 60;

    public static int Parse(string name)
    {
        int end = 1;
        int tone = Tone(name, ref end);
        if (!int.TryParse(name[end..], out int octave)) throw new FormatException($"'{name}' is neither a number nor a note");
        return 12 * (octave + 1) + tone;
    }

    /// <summary>The tone within the octave (c = 0) that the name begins with; end moves behind its sharp or flat.</summary>
    public static int Tone(string name, ref int end)
    {
        int letter = "c.d.ef.g.a.b".IndexOf(char.ToLowerInvariant(name[0]));
        if (letter < 0 || name[0] == '.') throw new FormatException($"'{name}' is neither a number nor a note");
        if (name.Length <= end) return letter;
        int shift = name[end] switch { '#' => 1, 'b' => -1, _ => 0 };
        if (shift != 0) end++;
        return letter + shift;
    }

    public static float Hertz(float note) => 440 * MathF.Pow(2, (note - 69) / 12);
}
