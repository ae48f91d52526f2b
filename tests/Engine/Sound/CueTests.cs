using Knockabout.Engine.Sound;
using Knockabout.Toybox.Sounds;

namespace Knockabout.Engine.Tests.Sound;

public class CueTests : FreshGame
{
    public CueTests() => CueBook.Register();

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
        var pack = Directory.CreateTempSubdirectory("pack").FullName;
        Directory.CreateDirectory($"{pack}/Sounds");
        File.WriteAllText($"{pack}/Sounds/events.txt", "Play_Test = Play_Punch");
        Assets.Assets.Lay(new Assets.FolderLayer([pack]));
        try
        {
            Assert.Equal("Play_Punch", Assets.Assets.Load<Cue>("Sounds/Play_Test")?.Recording.Name);
            Assert.Equal("Play_UI_Click_Close", Assets.Assets.Load<Cue>("Sounds/Play_UI_Click_Return")?.Recording.Name);
        }
        finally
        {
            Assets.Assets.Lay(null);
            Directory.Delete(pack, recursive: true);
        }
    }

    [Fact]
    public void A_tap_is_much_quieter_than_the_blow_of_ones_life()
    {
        float Level(string name) => Assets.Assets.Load<Cue>("Sounds/" + name)!.Level;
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
            string[] silent = samples.Data.Max() > 300 ? [] : ["silence"];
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
        Assert.Contains("Play_Moo", Assert.Single(lines));
    }
}
