/*
 * Takes the player into a fight and out of it again, by giving up, by falling out or by playing to
 * the end, and checks which page, stage and selected button they find afterwards. Enter goes from
 * the quick start to the fight and Die ends the player's part in it; between the two, the tests
 * wait until the player's puppet allows input. Key, pad and mouse events are then run through the
 * client loop in small steps of time, because several rules depend on how soon a press follows
 * what has just appeared.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

public sealed class LeaveFightTests : FlowGame
{
    [Fact]
    public void Whoever_is_out_may_leave_for_the_lobby_and_play_again()
    {
        Enter();
        // The fight page is there before the count-down is over. AllowInput on the player's own
        // controller marks the moment from which they can really act.
        Play.Until(() => HumanData.GetHumanController(UISinglePlayerData.Group, Me) is { AllowInput: true }, what: "the fight's start");
        Die();
        Loop.Run(0.2);
        SceneTree.FindObject("_preResultObject")!.GetInChildren<UIButton>()!.Click();
        Loop.Tick();
        Press("rightButton");
        AwaitLobby();
        // Enter waits for each of its steps, so a second run through it proves that nothing of the
        // first match blocks the way.
        Enter();
    }

    /// <summary>They stood in the lobby, where the next press was for a ranked match.</summary>
    [Fact]
    public void Whoever_gives_up_a_party_game_is_back_at_its_page()
    {
        UIFightPrepareData.FightType = WarType.Point;
        Lobby.Send(new MatchRoomRequest { Type = WarType.Point });
        // The party game goes straight to the choice of puppets, without the window for agreeing
        // to rivals that Enter has to press.
        TakePuppet();
        AwaitFight();
        Hand.Tap(Key.Escape);
        Loop.Run(0.2);
        Press("leaveButton");
        Press("rightButton");
        Await(UINames.UIEntertainment, "_battleButton");
        // The stage is the lobby in both cases, so the main page has to be ruled out as well: the
        // player belongs on the party page.
        Assert.Equal((EGameType.Lobby, false), (Stage, IsOpen(UINames.UIMain)));
    }

    /// <summary>A friend may have missed the bell, and a search goes on to robots by itself.</summary>
    [Fact]
    public void A_match_against_robots_can_be_called_off_until_a_puppet_is_taken()
    {
        UIFightPrepareData.FightType = WarType.Point;
        Lobby.Send(new MatchRoomRequest { Type = WarType.Point });
        Await(UINames.UISelectRole, "okButton");
        // Waits before the Escape and again before the confirmation, so that neither counts as a
        // hasty press on something that has just opened.
        Loop.Run(1.1);
        Hand.Tap(Key.Escape);
        Loop.Run(1.1);
        Press("rightButton");
        Await(UINames.UIEntertainment, "_battleButton");
        Assert.Equal((EGameType.Lobby, false), (Stage, IsOpen(UINames.UISelectRole)));
    }

    /// <summary>A late yes would cost the match that has begun.</summary>
    [Fact]
    public void Who_thinks_too_long_about_calling_a_match_off_plays_it()
    {
        Press("quickStartObject");
        Await(UINames.UISelectRole, "okButton");
        Loop.Run(1.1);
        Hand.Tap(Key.Escape);
        Loop.Run(0.3);
        Assert.True(IsOpen(UINames.UIMessageBox));
        // The box is left unanswered while the match goes on to begin. It must be closed by then,
        // as its yes would now mean something else.
        AwaitFight();
        Assert.False(IsOpen(UINames.UIMessageBox));
    }

    [Fact]
    public void Who_is_out_reads_whom_they_watch()
    {
        Enter();
        Play.Until(() => HumanData.GetHumanController(UISinglePlayerData.Group, Me) is { AllowInput: true }, what: "the fight's start");
        Die();
        Loop.Run(0.6);
        var screen = (UIFight)UIViewManager.Instance.GetUIView(UINames.UIFight)!;
        string first = screen.watchedText.Text;
        // Space was the key to wake up with, so right after the fall it must not already switch to
        // the next player.
        Hand.Hammer(Key.Space); // to wake up, as they haven't seen it yet
        Assert.Equal(first, screen.watchedText.Text);
        Hand.Tap(Key.Enter);
        // Those who can be watched are the living of the player's own group. The name has to be
        // one of them before and after the switch, and a different one each time.
        string[] others = [.. HumanData.GetPlayers(UISinglePlayerData.Group).Where(p => !p.GetIsDead()).Select(p => p._userName)];
        Assert.Contains(first, others);
        Assert.Contains(screen.watchedText.Text, others);
        Assert.NotEqual(first, screen.watchedText.Text);
        Loop.Run(0.1);
        var marked = Assert.Single(SceneTree.FindAll<UIPlayerHud>(), hud => hud.arrow.IsActive); // among several, a name alone tells nobody where to look
        Assert.Equal(screen.watchedText.Text, marked._userName.Text);
        // Without a handler for the change of camera the next press finds nobody else to show, and
        // the notice has to say so.
        UIEvents.OnChangeCameraTarget = null; // there is no other view
        Hand.Tap(Key.Enter);
        Assert.Equal(UITexts.Say("Fight_OnlyOne"), screen._notice.Text);
    }

    [Fact]
    public void Nothing_lies_over_the_winner_but_the_score_and_how_it_went()
    {
        Enter();
        // Something without a CanvasGroup counts as fully visible, so the zeros expected below can
        // only come from a group that was really faded.
        float Seen(SceneObject thing) => thing.Get<CanvasGroup>()?.Alpha ?? 1;
        SceneObject[] over = [UIViewManager.Instance.HudRoot, SceneTree.FindObject("duringFight")!];
        Assert.All(over, thing => Assert.Equal(1, Seen(thing)));
        // Raises the change of state directly instead of playing the match out. What is checked is
        // how the views answer to PreResult.
        Client.Stores.UIEvents.OnChangeFightState?.Invoke(GameManager.GameState.PreResult, UIFightData.RecentGameType);
        Assert.All(over, thing => Assert.Equal(0, Seen(thing)));
        Assert.Equal(1, Seen(UIViewManager.Instance.GetUIView(UINames.UIFightScore)!.Owner));
        Assert.NotNull(SceneTree.FindObject("outcomeObject"));
    }

    /// <summary>The banner of the first fall came when its reader woke, just as somebody else fell.</summary>
    [Fact]
    public void What_happened_while_one_slept_is_no_news()
    {
        Enter();
        Play.Until(() => HumanData.GetHumanController(UISinglePlayerData.Group, Me) is { AllowInput: true }, what: "the fight's start");
        var feed = (UIFightKillEvent)UIViewManager.Instance.GetUIView(UINames.UIFightKillEvent)!;
        var player = HumanData.GetHumanController(UISinglePlayerData.Group, Me)!._humanActor;
        player.KnockOut();
        Tell();
        // The player lies unconscious for longer than the event took, so that a banner merely put
        // off would show after the recovery.
        Loop.Run(2);
        player.RecoverLife();
        Loop.Run(0.1);
        Assert.False(feed._specialKillEventObject.Active);
        // The same event once more, now awake. It proves that the silence before came from the
        // sleep and not from an event that shows nothing.
        Tell();
        Assert.True(feed._specialKillEventObject.Active);

        static void Tell()
        {
            Client.Stores.UIEvents.OnAddSpecialKillEvent?.Invoke(new(UISinglePlayerData.Group, 5, [new(Me, 1, "HIT")], Me, 0));
            Loop.Run(0.1);
        }
    }

    [Fact]
    public void Whoever_dies_hammering_on_the_keys_stays_in_the_match()
    {
        Enter();
        Play.Until(() => HumanData.GetHumanController(UISinglePlayerData.Group, Me) is { AllowInput: true }, what: "the fight's start");
        Die();
        // Press and release 24 times, 0.2 seconds apart: almost five seconds of hammering, in
        // which no press may lead out of the fight.
        for (int i = 0; i < 24; i++)
        {
            Devices.Post(new KeyEvent(Key.Space, true));
            Devices.Post(new KeyEvent(Key.Space, false));
            Loop.Run(0.2);
        }
        Assert.True(IsOpen(UINames.UIFight));
    }

    [Fact]
    public void Who_thought_of_leaving_looks_on_with_the_next_press_also_in_the_next_match()
    {
        Enter();
        // GoOut ends with a press of its own. The ring is on the watch button afterwards, and Left
        // moves it to the leave button beside it.
        GoOut();
        Press(PadButton.Left);
        Press(PadButton.South);
        Assert.True(IsOpen(UINames.UIMessageBox));
        Press(PadButton.East);
        // Having said no, the player is put back on watching and not on the button that opened the
        // question.
        Assert.Equal("watchButton", UIFocus.Current?.Owner.Name);
        // The ring is left on the leave button on purpose when the match ends, so the check in the
        // second match would notice if it were carried over.
        Press(PadButton.Left);
        Assert.Equal("leaveButton", UIFocus.Current?.Owner.Name);
        EndFight();
        LeaveResults();
        AwaitLobby();

        Enter();
        GoOut();
        Assert.Equal("watchButton", UIFocus.Current?.Owner.Name);

        static void GoOut()
        {
            Play.Until(() => HumanData.GetHumanController(UISinglePlayerData.Group, Me) is { AllowInput: true }, what: "the fight's start");
            Die();
            Press(PadButton.South);
        }

        // Hides the inherited Press, which takes a button's name, within this test. The second
        // before each press keeps it from counting as a hasty one.
        static void Press(PadButton button)
        {
            Loop.Run(1);
            Tap(new PadButtonEvent(0, button, true), new PadButtonEvent(0, button, false));
        }
    }

    /// <summary>Wildly, as in the brawl: the stick, too, which used to lead to the way out.</summary>
    [Fact]
    public void Whoever_fights_on_while_they_are_out_isnt_asked_whether_they_leave()
    {
        Enter();
        Play.Until(() => HumanData.GetHumanController(UISinglePlayerData.Group, Me) is { AllowInput: true }, what: "the fight's start");
        Tap(new PadButtonEvent(0, PadButton.South, true), new PadButtonEvent(0, PadButton.South, false));
        Die();
        for (int i = 0; i < 40; i++)
        {
            // The stick goes left in rounds 9, 19, 29 and 39 and back to the middle in the others.
            // After the last round it stays at the left, which is the direction of the leave
            // button.
            Devices.Post(new PadAxisEvent(0, PadAxis.LeftX, i % 10 == 9 ? -1 : 0));
            Tap(new PadButtonEvent(0, PadButton.South, true), new PadButtonEvent(0, PadButton.South, false));
        }
        // After this pause a press counts as meant. If the stick had moved the ring to the leave
        // button, the next one would open the question.
        Loop.Run(1.2);
        Tap(new PadButtonEvent(0, PadButton.South, true), new PadButtonEvent(0, PadButton.South, false));
        Assert.False(IsOpen(UINames.UIMessageBox));
    }

    /// <summary>There is little to choose while the stage is loaded. The ring went back there, and the next press told of milliseconds.</summary>
    [Fact]
    public void Whoever_is_out_looks_on_with_the_next_press_wherever_the_ring_was_before_the_fight()
    {
        // Moves the ring with the pad before the match, so that there is an earlier place it could
        // return to. The selection of the score button after Enter is a second one.
        Tap(new PadButtonEvent(0, PadButton.Down, true), new PadButtonEvent(0, PadButton.Down, false));
        Enter();
        UIFocus.Select(Find("_scoreButton"));
        Play.Until(() => HumanData.GetHumanController(UISinglePlayerData.Group, Me) is { AllowInput: true }, what: "the fight's start");
        Die();
        Loop.Run(0.2);
        Assert.Equal("watchButton", UIFocus.Current?.Owner.Name);
    }

    [Fact]
    public void Escape_or_Start_open_the_settings_over_the_fight_and_nobody_runs_on_meanwhile()
    {
        Enter();
        Tap(new KeyEvent(Key.Escape, true), new KeyEvent(Key.Escape, false)); // in the count-down
        Assert.True(IsOpen(UINames.UIMessageBoxSetting));
        Loop.Run(0.3);
        Tap(new KeyEvent(Key.Escape, true), new KeyEvent(Key.Escape, false));
        Assert.False(IsOpen(UINames.UIMessageBoxSetting));

        Play.Until(() => HumanData.GetHumanController(UISinglePlayerData.Group, Me) is { AllowInput: true }, what: "the fight's start");
        var puppet = HumanData.GetHumanController(UISinglePlayerData.Group, Me)!;
        // Only the press is sent, so D stays held down while the settings open. The puppet must
        // stop all the same.
        Tap(new KeyEvent(Key.D, true));
        Assert.NotEqual(0, puppet.Inputindex);
        Tap(new PadButtonEvent(0, PadButton.Start, true), new PadButtonEvent(0, PadButton.Start, false));
        Assert.True(IsOpen(UINames.UIMessageBoxSetting));
        Assert.Equal(0, puppet.Inputindex);
        // The release falls into the time when the settings are open, so the key is up again when
        // the fight takes the input back.
        Tap(new KeyEvent(Key.D, false));
        Loop.Run(0.3);
        Tap(new PadButtonEvent(0, PadButton.East, true), new PadButtonEvent(0, PadButton.East, false));
        Assert.False(IsOpen(UINames.UIMessageBoxSetting));
        Assert.True(puppet.canHeadButt); // what closes the settings is no head-butt
        Tap(new PadButtonEvent(0, PadButton.Start, true), new PadButtonEvent(0, PadButton.Start, false));
        Press("leaveButton");
        Press("rightButton");
        AwaitLobby();
    }

    [Fact]
    public void A_mouse_alone_leads_out_of_a_fight()
    {
        Enter();
        Play.Until(() => HumanData.GetHumanController(UISinglePlayerData.Group, Me) is { AllowInput: true }, what: "the fight's start");
        // Each button appears only through the one before it: the settings, the leave button in
        // them, then the yes in the question.
        foreach (var button in (string[])["settingsButton", "leaveButton", "rightButton"])
        {
            Hand.Press(button);
            Loop.Run(0.5);
        }
        AwaitLobby();
    }

    [Fact]
    public void Friends_may_invite_whoever_has_left_a_fight_against_robots()
    {
        Enter();
        Play.Until(() => HumanData.GetHumanController(UISinglePlayerData.Group, Me) is { AllowInput: true }, what: "the fight's start");
        // The friend logs in during the fight and sees the player through the lobby. The status
        // therefore changes only if the lobby has been told that the player left.
        using var friend = LogIn();
        Assert.Equal(GameStatus.Pvping, Seen());
        Tap(new KeyEvent(Key.Escape, true), new KeyEvent(Key.Escape, false));
        Press("leaveButton");
        Press("rightButton");
        AwaitLobby();
        Assert.Equal(GameStatus.Online, Seen());

        GameStatus Seen() => Assert.Single(friend.Ask<FindFriendsResponse>(new FindFriendsRequest { Account = Me }).SocialUserList).Status;
    }

    [Fact]
    public void Whoever_leaves_a_ranked_fight_finds_the_rank_that_is_left_to_them_in_the_lobby()
    {
        int rank = UIPlayerData.BaseData.Grading;
        Enter();
        Play.Until(() => HumanData.GetHumanController(UISinglePlayerData.Group, Me) is { AllowInput: true }, what: "the fight's start");
        // Puts the client one rank above the remembered one during the fight. With rank 5 it would
        // hold 6, and only the lobby's word after leaving can bring back the 5.
        UIPlayerData.BaseData.ChangeRank(rank + 1, 1);
        Tap(new KeyEvent(Key.Escape, true), new KeyEvent(Key.Escape, false));
        Press("leaveButton");
        Press("rightButton");
        AwaitLobby();
        Play.Until(() => Toast == UIUtilities.Say("Grading_Left", UITexts.Say(GradingStaticData.GetGradingByID(rank)!.gradingName)), what: "the word that it cost a star");
        Assert.Equal(rank, UIPlayerData.BaseData.Grading);
    }

    [Fact]
    public void Who_thinks_about_leaving_until_the_end_has_played_the_match()
    {
        Enter();
        Play.Until(() => HumanData.GetHumanController(UISinglePlayerData.Group, Me) is { AllowInput: true }, what: "the fight's start");
        Tap(new KeyEvent(Key.Escape, true), new KeyEvent(Key.Escape, false));
        Press("leaveButton");
        Assert.True(IsOpen(UINames.UIMessageBox));
        // The match ends under the open question. The box has to go and the results come as usual,
        // since nobody has said yes.
        EndFight();
        Assert.False(IsOpen(UINames.UIMessageBox));
        LeaveResults();
        AwaitLobby();
    }

    [Fact]
    public void Practice_begins_in_the_lobby_and_ends_there()
    {
        var puppet = UIPlayerData.GetUIPlayerPuppetByRoleID(10002)!;
        // Put on the player's own puppet before practice starts. The check below finds it again in
        // the fight's data, so practice takes over the outfit.
        puppet.skins[SkinSubTypes.Decorate_Face] = 100603;
        ((UIFightChoose)UIViewManager.Instance.OpenUI(UINames.UIFightChoose)!).OnClickExercise();
        Play.Until(() => IsOpen(UINames.UIFightLocalPractice), what: "the practice");
        Assert.False(IsOpen(UINames.UIFightScore));
        Assert.Equal(100603, UIFightData.GetRoleBattleSkinView(Me)?.Decoration2);
        Loop.Run(0.2);
        SceneTree.FindAny<UIFightLocalPractice>()!.Owner.GetInChildren<UIButton>()!.Click();
        Loop.Tick();
        Press("rightButton");
        AwaitLobby();
        Assert.Equal(EGameType.Lobby, Stage);
    }

    /// <summary>
    /// Posts the events together and then runs the loop once for 0.2 seconds. A press without its
    /// release leaves the key held for the calls that follow.
    /// </summary>
    static void Tap(params InputEvent[] events)
    {
        foreach (var next in events) Devices.Post(next);
        Loop.Run(0.2);
    }

    /// <summary>
    /// Goes from the lobby into a fight, waiting for each page before pressing on it. The fight may
    /// still be in its count-down when this returns, so callers wait for AllowInput before they
    /// act.
    /// </summary>
    static void Enter()
    {
        Press("quickStartObject");
        Await(UINames.UIMatchConfirm, "_okButton");
        Press("_okButton");
        TakePuppet();
        AwaitFight();
    }

    /// <summary>For good, as by the last fall.</summary>
    static void Die()
    {
        // Set before the death is reported, so that this fall already uses up the last life and
        // nobody gets up again. The player's controller must exist by then.
        GameSettings.LIVES_FOR_TEAMLIFE = 1;
        HumanData.GetHumanController(UISinglePlayerData.Group, Me)!.OnCharacterDead();
    }
}
