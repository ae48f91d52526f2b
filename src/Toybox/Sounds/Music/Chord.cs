namespace Knockabout.Toybox.Sounds;

/// <summary>A chord by its usual name: "C", "Am", "G7", "F/A". Tones are counted from c = 0.</summary>
sealed record Chord(int Root, int[] Members, int Bass)
{
    static readonly int[] Ukulele = [67, 60, 64, 69];

    public static Chord Parse(string name)
    {
        string[] sides = name.Split('/');
        int end = 1, bassEnd = 1;
        int root = Note.Tone(sides[0], ref end);
        int[] members = sides[0][end..] switch
        {
            "" => [0, 4, 7],
            "m" => [0, 3, 7],
            "6" => [0, 4, 7, 9],
            "7" => [0, 4, 7, 10],
            "m7" => [0, 3, 7, 10],
            "maj7" => [0, 4, 7, 11],
            "dim" => [0, 3, 6],
            "sus" => [0, 5, 7],
            _ => throw new FormatException($"there is no chord '{name}'"),
        };
        return new Chord(root, members, sides.Length > 1 ? Note.Tone(sides[1], ref bassEnd) : root);
    }

    public bool Has(int note) => Members.Any(member => (Root + member - note) % 12 == 0);

    /// <summary>The member "1", "3", "5", "7", the root an octave up "8", or the bass "b", at or above the lowest note.</summary>
    public int Member(char number, int low) => number switch
    {
        'b' => Above(Bass, low),
        '1' => Above(Root, low),
        '3' => Above(Root + Members[1], low),
        '5' => Above(Root + Members[2], low),
        '7' => Above(Root + Members[^1], low),
        '8' => Above(Root, low) + 12,
        _ => throw new FormatException($"a chord has no member '{number}'"),
    };

    /// <summary>A ukulele player's grip: on each string the lowest fret that belongs to the chord.</summary>
    public int[] Grip() => Array.ConvertAll(Ukulele, open => Enumerable.Range(open, 12).First(Has));

    static int Above(int tone, int low) => low + ((tone - low) % 12 + 12) % 12;
}
