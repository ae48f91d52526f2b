/*
 * Tests that a recorded fight, replayed from its file, goes the same way again. A test records
 * with FightTape, plays a scene, ejects the tape, loads an empty scene and then replays the file
 * while the same scene runs. HasDrifted tells whether the replay left the recorded path. The tape
 * in use is static, so it has to be ejected before the next recording and at the end of a test.
 * Other tests hand over broken files or an impossible path and read the message of the
 * FormatException.
 */
using Knockabout.Client.Tests.Views;
using Knockabout.Client.Views;
using Knockabout.Engine;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;
using Knockabout.Match.Skills;
using Knockabout.Match.Tools;

namespace Knockabout.Client.Tests.Tools;

public sealed class TapeTests : ScreenTest
{
    /// <summary>
    /// The Guid gives each test a file of its own, so tests can't overwrite each other's
    /// recordings.
    /// </summary>
    readonly string file = Path.Combine(Path.GetTempPath(), $"knockabout-{Guid.NewGuid()}.rec");

    public override void Dispose()
    {
        // The tape goes first, so that nothing still uses the file when it is deleted.
        FightTape.Eject();
        File.Delete(file);
        UIViewManager.Instance.ClearUI();
        base.Dispose();
    }

    /// <summary>Whatever the player presses during the replay.</summary>
    [Fact]
    public void A_recorded_fight_is_played_again_to_the_last_bit()
    {
        FightTape.Record(file);
        Fight(Key.D, Key.Space, Key.J);
        FightTape.Eject();

        SceneTree.Load("Empty");
        // The pause lets the replay begin at another moment than the recording did, so agreement
        // can't come from equal clocks.
        Loop.Run(0.5);
        FightTape.Replay(file);
        // Other keys than the recorded D, Space and J are pressed. If they reached the puppets,
        // the fight would drift.
        Fight(Key.A, Key.K);
        Assert.False(FightTape.Current!.HasDrifted);
        FightTape.Eject();

        // Had they stood elsewhere, it would say so, and where it is cut off, too.
        File.WriteAllLines(file, File.ReadAllLines(file).TakeWhile(line => !line.StartsWith("250 early Places")).Append("250 early Places 1 2 3"));
        // The file now ends with places that are false, and all lines before them are as recorded.
        // The fight runs on beyond that line, so the drift and the end of the tape must both be
        // noticed, and the end told just once.
        var said = new List<string>();
        Log.Written += Note;
        SceneTree.Load("Empty");
        FightTape.Replay(file);
        Fight();
        Log.Written -= Note;
        Assert.True(FightTape.Current!.HasDrifted);
        Assert.Single(said, line => line.StartsWith($"{file} ends here"));

        void Note(string line, bool isError) => said.Add(line);
    }

    /// <summary>The screen then forgets where the last thing was aimed. In the replay whoever set out in that tick did so a tick later, and the fight went another way.</summary>
    [Fact]
    public void Steps_come_in_the_same_tick_of_a_replay_while_something_comes_into_the_hands()
    {
        FightTape.Record(file);
        // The callback lives only as long as the recorded fight, since the using disposes of it.
        // The replay has neither the callback nor the key, so the steps must come from the tape at
        // the right tick.
        using (Loop.Add(Phase.BeforeUpdate, () => FightEvents.OnShowItemAnalogStick?.Invoke(true, true, ""))) Fight(Key.D);
        FightTape.Eject();
        SceneTree.Load("Empty");
        Loop.Run(0.5);
        FightTape.Replay(file);
        Fight();
        Assert.False(FightTape.Current!.HasDrifted);
    }

    /// <summary>Each puppet dances its own, and a replay knows nobody's wardrobe: it waved instead, and the fight went another way.</summary>
    [Fact]
    public void A_replay_of_practice_dances_as_the_player_did()
    {
        const int Rusk = 10001, Bow = 10003;
        FightTape.Record(file);
        SceneTree.Load("practice");
        Loop.Run(3);
        // The player's data names one puppet and the event then switches to another, so the dance
        // depends on state that the replay half does not set up again. It raises no event and
        // presses no key either.
        UIFightData.Players = [new() { Account = HumanData.currentPlayerUID, ActionId = Bow }];
        GameEvents.OnLocalPracticePlayerCharacterIDChanged!.Invoke(Rusk);
        Loop.Run(3);
        Hand.Tap(Key.I);
        Loop.Run(7);
        FightTape.Eject();
        UIViewManager.Instance.ClearUI();

        SceneTree.Load("Empty");
        FightTape.Replay(file);
        SceneTree.Load("practice");
        // As long as the three runs of the recording together: 3 + 3 + 7 seconds.
        Loop.Run(13);
        Assert.False(FightTape.Current!.HasDrifted);
    }

    /// <summary>Whoever was struck with a hammer can be struck again after a moment. A replay sets the clock, and there it never came.</summary>
    [Fact]
    public void What_skills_remember_of_somebody_is_forgotten_in_the_same_tick_of_a_replay()
    {
        FightTape.Record(file);
        int then = TicksOfATag();
        FightTape.Eject();
        SceneTree.Load("Empty");
        // An odd stretch of time, so the clock stands elsewhere when the replay begins. A tag
        // whose end was reckoned by the wrong clock would then last for another number of ticks.
        Loop.Run(5.03);
        FightTape.Replay(file);
        Assert.Equal(then, TicksOfATag());
    }

    static int TicksOfATag()
    {
        SceneTree.Load("match");
        Loop.Run(1);
        TagEvents.AddTag("batted", SceneTree.Create("struck"), 0.5f, "hammer");
        int ticks = 0;
        // The limit of 100 ticks keeps a tag that never goes from hanging the test; the count then
        // differs from one where it went.
        for (; TagEvents.GetGameObjectsWithTag("batted").Count > 0 && ticks < 100; ticks++) Loop.Tick();
        return ticks;
    }

    /// <summary>The match would wait for it behind the curtain.</summary>
    [Fact]
    public void A_place_where_nothing_can_be_written_is_refused_at_once()
    {
        // An ordinary file stands where the path needs a folder, so nothing can be created beneath
        // it.
        File.WriteAllText(file, "");
        Assert.Contains(file, Assert.Throws<FormatException>(() => FightTape.Record(Path.Combine(file, "fight.rec"))).Message);
    }

    [Theory]
    [InlineData("", "", 3, "Fly")]
    [InlineData("Map501", "Map999", 1, "Map999")]
    [InlineData("\"Kind\":2", "\"Kind\":99", 1, "99")]
    [InlineData("\"Kind\":2", "\"Kind\":2,\"RealTime\":1e300", 1, "clock")]
    [InlineData("\"Me\":\"a\"", "\"Me\":\"b\"", 1, "player")]
    [InlineData("10002", "7", 1, "puppet 7")]
    [InlineData("\"Looks\":[]", "\"Looks\":[\"AAAA\"]", 1, "looks")]
    [InlineData("[{", "[null,{", 1, "account")]
    [InlineData("Walk 1", "Walk NaN", 2, "NaN")]
    [InlineData("5 late Walk", "2000000000 late Curtain", 2, "begins")]
    public void A_recording_that_makes_no_sense_says_where(string right, string wrong, int line, string what)
    {
        var text = """
            {"Map":"Map501","Kind":2,"Me":"a","Players":[{"UID":"a","teamID":1,"characterID":10002}],"Looks":[]}
            5 late Walk 1 0 0
            6 late Fly 1 0 0

            """;
        // Replace throws on an empty search string, so the row that changes nothing has to go
        // round it.
        File.WriteAllText(file, right == "" ? text : text.Replace(right, wrong));
        var fault = Assert.Throws<FormatException>(() => FightTape.Replay(file));
        Assert.StartsWith($"{file}:{line}: ", fault.Message);
        Assert.Contains(what, fault.Message);
    }

    /// <summary>
    /// Loads the match, waits six seconds, then puts the keys down half a second apart and holds
    /// them until all are released together. It runs for 12 seconds plus half a second for each
    /// key, so a replay with fewer keys than its recording ends before the tape does.
    /// </summary>
    static void Fight(params Key[] keys)
    {
        SceneTree.Load("match");
        Loop.Run(6);
        foreach (var key in keys)
        {
            Devices.Post(new KeyEvent(key, true));
            Loop.Run(0.5);
        }
        foreach (var key in keys) Devices.Post(new KeyEvent(key, false));
        Loop.Run(6);
    }
}
