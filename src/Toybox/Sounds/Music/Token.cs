namespace Knockabout.Toybox.Sounds;

/// <summary>What a player reads in a bar: "c5" a note, "135" members of the chord, "D" and "U" strums, "&gt;" a step to the next bass, "x" a beat.</summary>
static class Token
{
    public static int[] Notes(string token, Chord chord, Chord next, int low, bool minor) => token switch
    {
        "x" => [Note.MiddleC],
        "D" => chord.Grip(),
        "U" => chord.Grip().Reverse().Take(3).ToArray(),
        ">" => [Approach(chord.Member('b', low), next.Member('b', low))],
        _ when token.Length > 1 && char.IsLetter(token[0]) => [minor ? Darken(Note.Parse(token), chord) : Note.Parse(token)],
        _ => token.Select(number => chord.Member(number, low)).ToArray(),
    };

    /// <summary>The step before the next bass note: down the scale to it, or up a semitone.</summary>
    static int Approach(int from, int to) => from <= to ? to - 1 : to % 12 is 4 or 7 or 11 ? to + 1 : to + 2;

    /// <summary>Moves a tune in C major to C minor. What the chord holds stays, above all the leading b of G.</summary>
    static int Darken(int note, Chord chord) => note % 12 is 4 or 9 or 11 && !chord.Has(note) ? note - 1 : note;
}
