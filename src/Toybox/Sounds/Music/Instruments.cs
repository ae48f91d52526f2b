namespace Knockabout.Toybox.Sounds;

/// <summary>Makes notes from the recipes in "instruments" and keeps them: music repeats itself.</summary>
sealed class Instruments
{
    const float Loud = -20; // LUFS of every note, so that a part's gain means the same on all instruments

    readonly Dictionary<string, Recipe> recipes = [];
    readonly Dictionary<(string, int, int, int, int), float[]> notes = [];

    /// <summary>One note for each height, force and length, in two versions that take turns.</summary>
    public float[] Note(PlayedNote played, int turn)
    {
        string name = played.Part.Value("play") ?? played.Part.Kind;
        if (!recipes.TryGetValue(name, out Recipe? recipe))
            recipes[name] = recipe = RecipeReader.Find("instruments", name) ?? throw new FormatException($"there is no instrument '{name}'");
        float held = recipe.Head.Value("held") is { } release ? played.Length + Curve.Number(release) : 0;
        int force = (int)(played.Force * 2.99f); // soft, middle, hard
        var key = (name, played.Note, force, (int)(held * 50), turn % 2);
        if (notes.TryGetValue(key, out float[]? note)) return note;

        float pitch = MathF.Pow(2, (played.Note - Sounds.Note.MiddleC) / 12f);
        note = Mixer.Mix(recipe, new Take(new Random(played.Note * 2 + turn % 2), pitch, (force + 1) / 3f, held));
        Mixer.Scale(Mixer.Decibel(Loud - Loudness.Loudest(note)), note);
        return notes[key] = note;
    }

    /// <summary>Frees the notes: they are the bulk of the memory.</summary>
    public void Rest() => notes.Clear();
}
