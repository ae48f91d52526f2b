namespace Knockabout.Toybox.Sounds;

/// <summary>Plays a score from the page: turns its bars into notes, with swing, accents and the small lateness of people.</summary>
sealed class Conductor(Score score)
{
    const int Beats = 4;

    /// <summary>The game's own pieces have up to 50 and 2,000. A few lines from a pack could ask for millions.</summary>
    const int MostBars = 1000, MostNotes = 20_000;

    readonly Random random = new(7);
    readonly Step head = new(score.Head, new Take(new Random(0)), 0);
    readonly string[][] chords = ChordsOf(score);
    readonly List<PlayedNote> played = [];

    /// <summary>Seconds of a bar.</summary>
    public float Bar => Beats * 60 / head.Number("tempo", 120);

    public float Length => chords.Length * Bar;

    public List<PlayedNote> Play()
    {
        int bar = 0;
        foreach (Section section in score.Order.Select(name => score.Sections[name]))
        {
            foreach (Line part in score.Parts)
                if (section.Voices.ContainsKey(part.Kind)) Play(section, part, bar);
            bar += section.Bars("chords").Length;
        }
        return played;
    }

    /// <summary>A voice shorter than its section starts over until the section ends.</summary>
    void Play(Section section, Line part, int firstBar)
    {
        string[][] bars = section.Bars(part.Kind);
        int count = section.Bars("chords").Length, low = Note.Parse(part.Value("low") ?? "c4"), before = 0;
        var sectionHead = new Step(section.Head, head.Take, count);
        Curve level = sectionHead.Curve("level", "0");
        float up = head.Number("key", 0) + sectionHead.Number("key", 0) + new Step(part, head.Take, 0).Number("up", 0);
        for (int bar = 0; bar < count; bar++)
        {
            string[] tokens = bars[bar % bars.Length];
            for (int i = 0; i < tokens.Length; i++)
            {
                if (tokens[i] is "." or "-") continue;
                int end = i + 1;
                while (end < tokens.Length && tokens[end] == "-") end++;
                float place = (float)i / tokens.Length, start = Time(firstBar + bar, place);
                float force = Accent(tokens[i], place) * Mixer.Decibel(level.At(bar + place));
                string token = tokens[i].TrimEnd('!', '?');
                Chord chord = ChordAt(firstBar + bar, place), next = ChordAt(firstBar + bar + 1, 0);
                int[] notes = Token.Notes(token, chord, next, low, sectionHead.Line.Value("mode") == "minor");
                force *= 1 + Math.Clamp(.02f * (notes[0] - before), -.1f, .1f); // a tune swells as it climbs
                before = notes[0];
                if (token != "x") notes = Array.ConvertAll(notes, note => note + (int)up);
                Sound(part, notes, start, Time(firstBar + bar, (float)end / tokens.Length) - start, force, strum: token is "D" or "U");
            }
        }
    }

    /// <summary>Nobody is exact: each note is up to 12 ms late, and a strum takes its time from string to string.</summary>
    void Sound(Line part, int[] notes, float start, float length, float force, bool strum)
    {
        if (played.Count > MostNotes) throw new FormatException($"a piece has {MostNotes} notes at most");
        for (int i = 0; i < notes.Length; i++)
        {
            float late = random.NextSingle() * .012f + (strum ? i * .011f : 0);
            float own = force * (.92f + .16f * random.NextSingle());
            played.Add(new PlayedNote(part, start + late, length, notes[i], MathF.Min(1, own)));
        }
    }

    static string[][] ChordsOf(Score score)
    {
        var all = new List<string[]>();
        foreach (string name in score.Order)
        {
            all.AddRange(score.Sections[name].Bars("chords"));
            if (all.Count > MostBars) throw new FormatException($"a piece has {MostBars} bars at most");
        }
        return [.. all];
    }

    Chord ChordAt(int bar, float place)
    {
        string[] names = chords[bar % chords.Length];
        return Chord.Parse(names[(int)(place * names.Length)]);
    }

    /// <summary>Swing makes the first half of each beat longer than the second.</summary>
    float Time(int bar, float place)
    {
        float beat = place * Beats, whole = MathF.Floor(beat + .001f), part = MathF.Max(0, beat - whole);
        float swing = head.Number("swing", .5f);
        part = part < .5f ? part * 2 * swing : swing + (part - .5f) * 2 * (1 - swing);
        return (bar + (whole + part) / Beats) * Bar;
    }

    /// <summary>One leads, three follows, the rest is lighter; "!" and "?" after a note push it up and down.</summary>
    static float Accent(string token, float place)
    {
        float beat = place * Beats;
        float force = beat == 0 ? .85f : beat == 2 ? .8f : beat == MathF.Floor(beat) ? .74f : .64f;
        return token[^1] switch { '!' => force * 1.25f, '?' => force * .6f, 'U' => force * .75f, _ => force };
    }
}
