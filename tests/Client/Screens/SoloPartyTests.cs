/*
 * Plays solo parties through the real screens, from the choice of a puppet over the fight to the
 * results and back, and checks levels, unlocks, places and posters. `Choose` has to come before
 * `Fight`, which needs the play button of that screen. The tests then decide the fight themselves
 * by calling `OnCharacterDead` on puppets from `Everybody`. Progress is read from
 * `UISinglePlayerData` and `Preferences`, and the small properties at the end look up their screen
 * or puppets anew at each use.
 */
using System.Globalization;
using Knockabout.Client.Screens;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Tests.Screens;

/// <summary>An evening with eleven robots.</summary>
public sealed class SoloPartyTests : FlowGame
{
    /// <summary>
    /// A whole evening in one go: a locked puppet can't be played, a win raises the level from 100
    /// to 150, and the way back leads over the results to the next choice. By then `Map611` has
    /// taken the place of `Map605`, and both stored numbers have gone up to 1.
    /// </summary>
    [Fact]
    public void A_winner_gains_levels_a_map_and_a_puppet_and_comes_back_to_the_modes()
    {
        Choose();
        Assert.Equal((100, "Map605", 0), (UISinglePlayerData.Level, PartyMap, Preferences.GetInt("UnlockNum")));
        Press("nextPuppet");
        Assert.True(Screen.UILocked.Active);
        Press("playButton");
        Assert.True(Screen.UIChoose.Active); // nobody else is sent without a word
        Press("lastPuppet");
        Fight();
        // The array is taken before the first death, so the loop doesn't depend on what a death
        // does to the group.
        foreach (var robot in Everybody.Where(puppet => !puppet.IsLocalPlayer).ToArray()) robot.OnCharacterDead();
        Play.Until(() => UIFightData.GameState == GameManager.GameState.Result, what: "the end");
        Loop.Run(0.5);
        Assert.Null(Find("settingsButton")); // it stood there and did nothing
        Hand.Tap(Key.Enter, Key.Enter); // they were still the puppet's, which had nothing left to do, and Continue took none for five seconds
        Play.Until(() => IsOpen(UINames.UIBalance), 2, "the results");
        Assert.Equal(150, UISinglePlayerData.Level);
        Loop.Run(3);
        var before = Levels;
        UIViewManager.Instance.DestroyUI(UINames.UIBalance);
        UIViewManager.Instance.OpenUI(UINames.UIBalance);
        Loop.Tick();
        // The first row is left out and only the rivals are compared. One level of difference is
        // allowed, as with 120 before and 121 after.
        Assert.All(Levels.Skip(1).Zip(before.Skip(1)), rival => Assert.InRange(rival.First, rival.Second - 1, rival.Second + 1)); // each match invented others

        Press("continueButton");
        Loop.Run(5);
        // Five seconds give a poster the time to turn up, so its absence means something.
        Assert.False(IsOpen("UIMessageBoxPoster")); // it fell over the puppet that wants to come along
        Await(UINames.UIBalance, "Button1");
        Press("Button1");
        Await("UIMessageBoxEntrance", "leaveButton");
        Press("leaveButton");
        Choose(isThere: true);
        Assert.Equal(("Map611", 1, 1), (PartyMap, Preferences.GetInt("UnlockNum"), Preferences.GetInt("PlayerIndex")));

        Press("backButton");
        Await(UINames.UIFightChoose, "soloButton");
        Assert.Equal(EGameType.Lobby, Stage);
    }

    /// <summary>
    /// Going out first costs 20 levels, but never leads below zero: 100 becomes 80, and 10 becomes
    /// 0. The score in the fight and the stored level have to agree, however long the player
    /// watches before leaving.
    /// </summary>
    [Theory]
    [InlineData(100, 80, 2.5)]
    [InlineData(10, 0, 2.5)]    // the fight counted down to -10, and the results from 20
    [InlineData(100, 80, 4)]    // who had watched for a moment was warned of a fall from the stage
    public void Whoever_is_out_first_can_leave_without_a_question_and_pays_for_it(int level, int left, double secondsToWatch)
    {
        UISinglePlayerData.Level = level;
        Choose();
        Fight();
        LocalMe.OnCharacterDead();
        Loop.Run(secondsToWatch);
        Assert.Equal($"{left}", SceneTree.FindAny<UIFight>()!._finalScore.Text);
        Press("leaveButton");
        Await("UIMessageBoxPoster", "anywhere");
        Press("anywhere");
        Choose(isThere: true);
        Assert.Equal((level, left), (UISinglePlayerData.LevelBefore, UISinglePlayerData.Level));
    }

    /// <summary>It earned the winner's points.</summary>
    [Fact]
    public void Whoever_leaves_in_the_count_down_hasn_t_played()
    {
        // A match left before the combat counts neither as a win, which would give 150, nor as a
        // defeat, which would give 80.
        Choose();
        Press("playButton");
        Play.Until(() => UIFightData.GameState == GameManager.GameState.CountDown, what: "the count-down");
        Hand.Tap(Key.Escape);
        Loop.Run(0.2);
        Press("leaveButton");
        Press("rightButton");
        Assert.Equal((100, 100), (UISinglePlayerData.LevelBefore, UISinglePlayerData.Level));
    }

    /// <summary>They looked for their own side.</summary>
    [Fact]
    public void Whoever_has_eleven_rivals_reads_so()
    {
        Choose();
        Press("playButton");
        Play.Until(() => UIFightData.GameState == GameManager.GameState.CountDown, what: "the count-down");
        Assert.Equal(UITexts.Say("Fight_AimAlone|1"), SceneTree.FindAny<UIFight>()!._notice.Text);
    }

    /// <summary>
    /// Game time stands still behind the settings and the question about leaving, and goes on once
    /// the player stays. After that, the place shown has to follow the order of the deaths.
    /// </summary>
    [Fact]
    public void The_party_waits_behind_the_settings_and_the_third_of_twelve_is_not_defeated()
    {
        Choose();
        Fight();
        Hand.Tap(Key.Escape);
        Loop.Run(0.2);
        double before = Clock.Time;
        Loop.Run(1);
        Hand.Press("leaveButton");
        Loop.Run(1);
        // Two seconds have been run by now, one behind the settings and one behind the question,
        // yet the clock may have moved by 0.05 at most.
        Assert.Equal(before, Clock.Time, 0.05);
        Hand.Press("leftButton"); // who stays after all was beaten off the stage meanwhile
        Loop.Run(1);
        Assert.True(Clock.Time > before + 0.5);

        var robots = Everybody.Where(puppet => !puppet.IsLocalPlayer).ToArray();
        // The order makes the place: nine of eleven robots fall, then the player while two still
        // stand, which is place 3. The next death leaves a single robot, and that ends the match.
        foreach (var robot in robots[2..]) robot.OnCharacterDead();
        LocalMe.OnCharacterDead();
        robots[0].OnCharacterDead();
        Play.Until(() => UIFightData.GameState == GameManager.GameState.PreResult, what: "the winner");
        Loop.Run(0.1);
        Assert.Equal("Place 3", SceneTree.FindAny<UIFight>()!.outcomeText.Text);
    }

    /// <summary>Square windows cut off the second.</summary>
    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(1024, 768)]
    [InlineData(900, 1000)]
    public void The_first_three_stand_left_of_the_list_in_every_window(int width, int height)
    {
        Devices.ScreenSize = new(width, height);
        SceneTree.Load("BattleBalance");
        Loop.Run(3);
        // The position on screen is divided by the width, so the same bounds serve each window: at
        // 900 wide, a winner has to stand between 72 and 450.
        Assert.All(SceneTree.FindAny<BattleBalance>()!.winners, winner => Assert.InRange(Knockabout.Engine.Drawing.Stage.OnScreen(winner.Position)!.Value.X / width, 0.08f, 0.5f));
    }

    /// <summary>
    /// Of 60 typed letters 14 stay. W is a wide letter, so this is a hard case for the width of a
    /// row.
    /// </summary>
    [Fact]
    public void A_name_fits_into_the_results()
    {
        Choose();
        Screen.PlayerNameInput.Activate();
        Hand.Type(new string('W', 60));
        Hand.Tap(Key.Enter);
        Assert.Equal(new string('W', 14), Screen.PlayerNameInput.Text);
    }

    /// <summary>The same ones came after every party.</summary>
    [Fact]
    public void Each_poster_comes_once_unless_it_is_asked_for()
    {
        var seen = new List<string>();
        // Ends when no new poster is left. The limit of 50 keeps the test from running forever if
        // they repeat.
        while (AdsManager.ShowInterstitials(onlyNew: true) is UIMessageBoxPoster poster && seen.Count < 50)
        {
            seen.Add(poster.posterTitle.Text);
            poster.CloseSelf();
        }
        Assert.Equal(seen.Distinct(), seen);
        Assert.NotNull(AdsManager.ShowInterstitials());
        // A year later, posters that have been seen count as new again.
        Clock.Skip(365 * 86400);
        Assert.NotNull(AdsManager.ShowInterstitials(onlyNew: true));
    }

    static UIMainChoose Screen => SceneTree.FindAny<UIMainChoose>()!;

    /// <summary>
    /// Falls back to `Map605` while no map has been stored.
    /// </summary>
    static string PartyMap => Preferences.GetText("MapName", "Map605");

    static List<HumanController> Everybody => HumanData.GetAllHumanControllerInGroupID(UISinglePlayerData.Group);

    static HumanController LocalMe => Everybody.Find(puppet => puppet.IsLocalPlayer)!;

    static int[] Levels => [.. SceneTree.FindAny<UIBalance>()!.BalanceItems.Select(row => int.Parse(row.Level.Text, CultureInfo.InvariantCulture))];

    /// <summary>
    /// With `isThere` the game has to come back to the choice by itself, and this only waits for
    /// it; otherwise it goes in through the solo button.
    /// </summary>
    static void Choose(bool isThere = false)
    {
        if (!isThere)
        {
            UIViewManager.Instance.OpenUI(UINames.UIFightChoose);
            Loop.Tick();
            Press("soloButton");
        }
        Play.Until(() => IsOpen(UINames.UIMainChoose) && Screen.UIChoose.Active, what: "the choice of puppets");
    }

    static void Fight()
    {
        Press("playButton");
        // Waits for all twelve, the player and eleven robots, because the tests count on the full
        // group when they let puppets fall.
        Play.Until(() => UIFightData.GameState == GameManager.GameState.Combat && Everybody.Count == 12, what: "the fight");
    }
}
