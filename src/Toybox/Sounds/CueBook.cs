using Knockabout.Engine.Assets;
using Knockabout.Engine.Sound;

namespace Knockabout.Toybox.Sounds;

/// <summary>
/// Knows what the events' names stand for. "Play_X" plays the recipe or the score of its own name, or what events.txt says;
/// "Stop_X" ends it. "_1P" behind a name is what the player does, "_3P" what others do; before that "_Soft" and "_Hard" tell how much of it.
/// </summary>
public static class CueBook
{
    /// <summary>The game's own have up to 8, and each is kept on the disk.</summary>
    const int MostVariants = 12;

    const float Others = .6f, Soft = .4f, Hard = 1.4f;

    static readonly Kept<Dictionary<string, string>> borrowed = new(() => RecipeReader.Pairs("events"));

    public static void Register()
    {
        Assets.Register("Sounds/", path => Find(path["Sounds/".Length..]));
        Assets.Register("Sounds/", path => Record(path["Sounds/".Length..]));
    }

    static Cue? Find(string name)
    {
        string bare = name;
        while (bare.EndsWith("_1P") || bare.EndsWith("_3P")) bare = bare[..^3];
        float strength = bare.EndsWith("_Soft") ? Soft : bare.EndsWith("_Hard") ? Hard : 1;
        if (strength != 1) bare = bare[..bare.LastIndexOf('_')];
        bool isOwn = name.EndsWith("_1P"), isOthers = name.EndsWith("_3P"), stops = bare.StartsWith("Stop_", StringComparison.OrdinalIgnoreCase);
        string plays = stops ? "Play_" + bare["Stop_".Length..] : bare;
        var line = new Line("sound " + borrowed.Value.GetValueOrDefault(plays, plays));
        if (!Exists(line.Kind)) return null;

        var recording = Assets.Load<Recording>("Sounds/" + line.Kind)!;
        return new Cue(recording)
        {
            Stops = stops,
            Fader = recording.IsMusic ? "BGM_001_VOL" : isOthers ? "PLAYER3" : "PLAYER1",
            Level = strength * (isOthers ? Others : 1),
            Pitch = Curve.Number(line.Value("pitch") ?? "1"),
            HasPlace = !recording.IsMusic && !isOwn && !plays.StartsWith("Play_UI"),
        };
    }

    static bool Exists(string name) => Assets.Exists("Sounds/music/" + name) || RecipeReader.Find("effects", name) is not null;

    static Recording? Record(string name)
    {
        if (Assets.Exists("Sounds/music/" + name)) return RecordMusic(name);
        if (RecipeReader.Find("effects", name) is not { } recipe) return null;

        var kind = recipe.Head.Value("loop") is null ? RecordingKind.Effect : RecordingKind.Loop;
        int variants = int.Parse(recipe.Head.Value("variants") ?? "1");
        if (variants is < 1 or > MostVariants) throw new FormatException($"a sound has 1 to {MostVariants} variants, not {variants}");
        string weight = recipe.Head.Value("duck") ?? (recipe.Head.Value("group") == "big" ? "1" : "0");
        return new Recording(name, kind, variants, variant => SoundCache.Get($"{name}_{variant + 1}", () => EffectMaker.Make(recipe, variant)))
        {
            Weight = Curve.Number(weight), Follows = recipe.Head.Value("follows") ?? "",
        };
    }

    static Recording RecordMusic(string name)
    {
        var score = ScoreReader.Read(name);
        var kind = score.Head.Value("loop") == "yes" ? RecordingKind.Music : RecordingKind.Jingle;
        return new Recording(name, kind, 1, _ => SoundCache.Get(name, () => new Band().Play(score))) { Bar = new Conductor(score).Bar };
    }
}
