/*
 * Checks the tools that developers use beside the game: a settings file, a generated crowd, a
 * count of memory and a recorded walk. They work on static state such as GameSettings, Log.Written
 * and PlayModeTest.Wanted, so each test detaches its listener or clears its wish, and Dispose
 * restores the figures.
 */
using Knockabout.Client.Tests.Views;
using Knockabout.Client.Tools;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Engine;
using Knockabout.Match.Actor;
using Knockabout.Match.Lessons;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Match.Tools;

namespace Knockabout.Client.Tests.Tools;

public sealed class BenchTests : ScreenTest
{
    readonly string file = Path.GetTempFileName();

    public override void Dispose()
    {
        // The settings file wrote into static fields, which other matches in this process read.
        GameSettings.InitParam();
        File.Delete(file);
        base.Dispose();
    }

    [Fact]
    public void A_settings_file_replaces_figures_and_names_what_it_cant_read()
    {
        var faults = new List<string>();
        void Note(string line, bool isError) => faults.Add(line);
        var settings = SceneTree.Create("settings").Add<ConfigManager>();
        settings.UpdFields();
        settings.CreateConfigFiles(file);
        var text = File.ReadAllText(file);
        Assert.Contains("[Knockabout.Match.Setup.GameSettings]\n", text);

        // Covers a comment, an unreadable number, an unknown name, spaces around the equals sign
        // and a decimal comma. Of these, only the third and seventh lines are reported; the
        // unknown name passes silently, and COUNT_DOWN_TIMER keeps its 3.
        File.WriteAllText(file, "[Knockabout.Match.Setup.GameSettings]\n; shorter\nCOUNT_DOWN_TIMER=soon\nUNKNOWN=1\nGAME_TIME_FOR_TEAMLIFE=60\nWIN_CHECK_TIMER = 1.5\nRESULT_DISPLAYING_TIME=1,5\n");
        Log.Written += Note;
        settings.LoadFromConfig(file);
        Log.Written -= Note;
        Assert.Equal((3u, 60u, 1.5f), (GameSettings.COUNT_DOWN_TIMER, GameSettings.GAME_TIME_FOR_TEAMLIFE, GameSettings.WIN_CHECK_TIMER));
        Assert.Equal([$"{file}:3: Knockabout.Match.Setup.GameSettings.COUNT_DOWN_TIMER can't be soon", $"{file}:7: Knockabout.Match.Setup.GameSettings.RESULT_DISPLAYING_TIME can't be 1,5"], faults);

        // The file as first created has to bring back the old figures, so what is written can also
        // be read.
        File.WriteAllText(file, text);
        settings.LoadFromConfig(file);
        Assert.Equal(3f, GameSettings.WIN_CHECK_TIMER);
    }

    /// <summary>Two counted for themselves, and whoever came later took the place of another one.</summary>
    [Fact]
    public void Whoever_joins_a_crowd_has_a_name_of_their_own()
    {
        const int crowd = 3;
        SceneTree.Create("crowd").Add<PhysicsTest>(test => test.generateNum = crowd);
        // Newcomers arrive by another way than the generated crowd, yet must draw names from the
        // same count.
        for (int i = 0; i < crowd; i++) SceneTree.Create("newcomer").Add<NetworkOfflinePlayer>(player => (player.characterID, player.enableInput) = (10001, false));
        Loop.Tick();
        // A name used twice would replace a player in the group, and fewer than 6 would be left.
        Assert.Equal(2 * crowd, HumanData.GetPlayers(UISinglePlayerData.Group).Count);
    }

    /// <summary>Two who know each other, and a list of both: each counts once.</summary>
    [Fact]
    public void A_walk_through_memory_ends_and_counts_everything_once()
    {
        var (one, two) = (new Friend { Name = "Rusk" }, new Friend { Name = "Plop", Age = 3 });
        (one.Other, two.Other) = (two, one);
        // Adds a second way to both friends and names one twice, besides the circle through Other.
        one.All.AddRange([one, two, two]);
        // Four each for the four-letter name, Age and Luck make 12, and two friends make 24.
        // References and the list itself add nothing.
        Assert.Equal(2 * (4 + 4 + 4), new TestMemoryUsageLog().GetObjectSize("one", one));
        Assert.Equal(0, new TestMemoryUsageLog().GetObjectSize("nobody", null));
    }

    /// <summary>What waits to be sent isn't the match's own.</summary>
    [Fact]
    public void A_walk_through_memory_leaves_the_line_alone()
    {
        var lines = new List<string>();
        void Note(string line, bool isError) => lines.Add(line);
        Log.Written += Note;
        long size = new TestMemoryUsageLog().GetObjectSize("host", new Host());
        Log.Written -= Note;
        // Only Port counts, an int of 4 bytes; the writer is passed over and logged once.
        Assert.Equal(4, size);
        Assert.Single(lines, line => line.Contains("Ignore:"));
    }

    [Fact]
    public void A_walk_is_recorded_under_a_new_name_and_played_under_a_known_one()
    {
        // A fresh Guid makes sure that no walk of this name exists, so the first run has to
        // record.
        PlayModeTest.Wanted = $"walk-{Guid.NewGuid()}";
        var first = SceneTree.Create("first").Add<PlayModeTest>();
        Assert.True(first.IsRecording);
        first.ClientPuppet.AddInputFrame(new(new(0.5f, 0, -1), 1));
        // Ends the first run before the second starts, which must find the walk under the same
        // name.
        SceneTree.Quit();
        first.Owner.Destroy();
        Loop.Tick();

        var second = SceneTree.Create("second").Add<PlayModeTest>();
        // Cleared before the assertions, so that a failure can't leave the name to other tests.
        PlayModeTest.Wanted = null;
        Assert.False(second.IsRecording);
        Assert.Equal(new(0.5f, 0, -1), second.ClientPuppet.GetInputFrame(0, 1, 1).dir);
        Assert.Equal(new(1, 0, 1), second.ClientPuppet.GetInputFrame(1, 1, 1).dir);
    }

    sealed class Host
    {
        public int Port = 7;
        public NetworkWriter Line = new();
    }

    /// <summary>
    /// One field of each sort that the walk has to handle. Another value field would change the
    /// total expected above.
    /// </summary>
    sealed class Friend
    {
        public string Name = "";
        public int Age;
        public int? Luck = 7;
        public Friend? Other;
        public List<Friend> All = [];
    }
}
