/*
 * Follows the name of a sound event to its cue and recording, and checks that the recipes behind
 * them can be made. CueBook has to be registered before Assets can load a Cue, which the
 * constructor sees to. Tests about packs lay a temporary folder over the game's assets for as long
 * as a Pack lives. Faults in a pack's text show up as lines in the log, so those tests listen to
 * Log.Written around the call.
 */
using Knockabout.Engine.Sound;
using Knockabout.Toybox.Sounds;

namespace Knockabout.Engine.Tests.Sound;

public class CueTests : FreshGame
{
    public CueTests() => CueBook.Register();

    /// <summary>
    /// The ending 1P or 3P picks the player's fader and is cut from the name, twice if it is there
    /// twice. Stop in front leads to the recording of the matching Play event, in capitals too. The
    /// null case is a name that leads nowhere and gives no cue.
    /// </summary>
    [Theory]
    [InlineData("Play_Punch_1P", "Play_Punch", "PLAYER1", false)]
    [InlineData("Play_Punch_3P", "Play_Punch", "PLAYER3", false)]
    [InlineData("Stop_HammerUse_1P", "Play_HammerUse", "PLAYER1", true)]
    [InlineData("STOP_BOMBUSE_1P_1P", "Play_Fuse", "PLAYER1", true)]
    [InlineData("Play_UI_Click_Return", "Play_UI_Click_Close", "PLAYER1", false)]
    [InlineData("Stop_UI_Main", "Play_UI_Main", "BGM_001_VOL", true)]
    [InlineData("Play_Voice_Effort_Rusk", null, "", false)]
    [InlineData("Voice_Effort_Rusk", "Voice_Effort_Rusk", "PLAYER1", false)]
    public void Names_of_events_lead_to_recordings(string name, string? recording, string fader, bool stops)
    {
        var cue = Assets.Assets.Load<Cue>("Sounds/" + name);
        Assert.Equal(recording, cue?.Recording.Name);
        if (cue is not null) Assert.Equal((fader, stops), (cue.Fader, cue.Stops));
    }

    /// <summary>A pack's list once took the place of the game's, and most buttons fell silent.</summary>
    [Fact]
    public void A_pack_adds_events_to_those_of_the_game()
    {
        using var pack = new Pack("events", "Play_Test = Play_Punch");
        Assert.Equal("Play_Punch", Assets.Assets.Load<Cue>("Sounds/Play_Test")?.Recording.Name);
        // This event is not in the pack's list, so it shows that the game's own list still counts.
        Assert.Equal("Play_UI_Click_Close", Assets.Assets.Load<Cue>("Sounds/Play_UI_Click_Return")?.Recording.Name);
    }

    /// <summary>
    /// A valid beginning of a piece; each case adds the line or the words that spoil it.
    /// </summary>
    const string Tune = "song tempo 120\npart marimba\norder A\nsection A";

    /// <summary>Each of them ended the game, kept it standing or took gigabytes.</summary>
    [Theory]
    [InlineData("effects", "sound group hits\nlayer at -20000 length 20001\nnoise pink", "a layer begins before its sound")]
    [InlineData("effects", "sound group hits\nlayer\npluck pitch .00005", "no string swings that slowly")]
    [InlineData("effects", "sound group hits length 60\nlayer times 500\nnoise pink", "it takes too long to make")]
    [InlineData("effects", "sound group hits variants 900000000\nlayer\nnoise pink", "a sound has 1 to 12 variants")]
    [InlineData("music", $"{Tune}\nchords chords\nmarimba | c5 |", "'chords' is the name of itself")]
    [InlineData("music", $"{Tune} from Play_Test.A\nchords | C |", "Play_Test borrows from itself")]
    [InlineData("music", $"{Tune}\nchords | C |\nmarimba | c5 |\norder ", "a piece has 1000 bars at most", "A ", 2000)]
    [InlineData("music", $"{Tune}\nchords | C |\nmarimba |", "a piece has 20000 notes at most", " c5", 21_000)]
    public async Task A_sound_of_a_pack_spoils_only_itself(string folder, string text, string fault, string more = "", int times = 0)
    {
        // A queue for several threads, because a sound may be made, and its fault logged, on
        // another one.
        var lines = new System.Collections.Concurrent.ConcurrentQueue<string>();
        void Keep(string line, bool isError) => lines.Enqueue(line);
        // Long texts are made by repetition: 2000 times one more bar in the order is over the
        // limit of 1000, and 21,000 notes are over that of 20,000.
        using var pack = new Pack($"{folder}/Play_Test", text + string.Concat(Enumerable.Repeat(more, times)));
        Log.Written += Keep;
        // Some faults may show when the cue is loaded and others only when its samples are made,
        // so both happen before the log is read.
        if (Assets.Assets.Load<Cue>("Sounds/Play_Test") is { } cue) await cue.Recording.Next();
        Log.Written -= Keep;
        Assert.Contains(lines, line => line.Contains(fault, StringComparison.Ordinal));
    }

    /// <summary>Its words become part of the name under which the finished sound is kept.</summary>
    [Fact]
    public void A_sound_of_a_pack_is_kept_nowhere_else()
    {
        // Each word after "each" makes a recipe of its own, named after the file and the word. The
        // one with slashes must not be found, while its neighbour Rusk still is.
        using var pack = new Pack("effects/Play_Test", "each /../../../evil Rusk\nsound group hits\nlayer\nnoise pink");
        Assert.Null(RecipeReader.Find("effects", "Play_Test_/../../../evil"));
        Assert.NotNull(RecipeReader.Find("effects", "Play_Test_Rusk"));
    }

    [Fact]
    public void A_tap_is_much_quieter_than_the_blow_of_ones_life()
    {
        float Level(string name) => Assets.Assets.Load<Cue>("Sounds/" + name)!.Level;
        // Compares levels and not samples, separately for 1P and 3P, since each has cues of its
        // own.
        Assert.True(Level("Play_PunchHit_Hard_1P") > 2.5f * Level("Play_PunchHit_Soft_1P"));
        Assert.True(Level("Play_PunchHit_Hard_3P") > 2.5f * Level("Play_PunchHit_Soft_3P"));
    }

    [Fact]
    public void Every_recipe_can_be_heard_and_every_word_of_it_counts()
    {
        var faults = RecipeReader.Names("effects").AsParallel().SelectMany(name =>
        {
            var recipe = RecipeReader.Find("effects", name)!;
            var samples = EffectMaker.Make(recipe, 0);
            // Samples are 16-bit, so a peak of 300 is about one percent of full scale; whatever
            // stays below counts as silence.
            string[] silent = samples.Data.Max() > 300 ? [] : ["silence"];
            // Unread is asked for after Make, as making the effect is what uses up the words. The
            // three exceptions may stay unread at this point.
            return recipe.Unread.Except(["sound variants", "sound duck", "sound follows"]).Concat(silent).Select(fault => $"{name}: {fault}");
        });
        Assert.Empty(faults);
    }

    [Fact]
    public void An_unknown_event_is_named_once()
    {
        Audio.Open();
        var lines = new List<string>();
        void Keep(string line, bool isError) => lines.Add(line);
        Log.Written += Keep;
        Audio.Post("Play_Moo");
        Audio.Post("Play_Moo");
        Log.Written -= Keep;
        // Single fails for no line as well as for two, so the second Post must add nothing.
        Assert.Contains("Play_Moo", Assert.Single(lines));
    }

    /// <summary>A pack with a single file of sounds.</summary>
    sealed class Pack : IDisposable
    {
        readonly string folder = Directory.CreateTempSubdirectory("pack").FullName;

        public Pack(string name, string text)
        {
            var file = $"{folder}/Sounds/{name}.txt";
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, text);
            // The file has to be there before the layer is laid, so that its sounds can be found
            // from the start.
            Assets.Assets.Lay(new Assets.FolderLayer([folder]));
        }

        public void Dispose()
        {
            // The layer goes before its folder does, so no later lookup reaches for deleted files.
            Assets.Assets.Lay(null);
            Directory.Delete(folder, recursive: true);
        }
    }
}
