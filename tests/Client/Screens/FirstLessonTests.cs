/*
 * Plays the lesson that a newcomer is put into, and checks what the screens and the lobby make of
 * it. The lesson is a row of numbered steps in TutorialManager, and a Beginner plays it by itself
 * until a given condition holds. Most tests let the Beginner get to the step they are about and
 * then take over, posting raw key events, placing the figures with Stand or jumping between steps
 * with ExecuteTutorial. A key that is posted as down stays down until its release is posted, which
 * is how taps and holds are told apart.
 */
using System.Numerics;
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Lessons;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>A player who has never been here before.</summary>
public sealed class FirstLessonTests : FlowGame
{
    /// <summary>
    /// The tests below count on this: they expect the lesson to be running without starting it
    /// themselves.
    /// </summary>
    protected override bool TeachesNewcomers => true;

    [Theory]
    [InlineData(Has.Keys)]
    [InlineData(Has.Pad)]
    [InlineData(Has.Mouse)]
    public void A_newcomer_learns_to_walk_jump_punch_and_throw_before_the_lobby_opens(Has device)
    {
        Assert.True(UICommonData.IsFirstTutorial);
        var beginner = new Beginner(device);
        beginner.PlayUntil(() => IsOpen(UINames.UIGetNewRole), seconds: 120);
        // The first seven steps and the last one are fixed. What comes between them is left open,
        // so the way from 10310 to 10313 may differ from device to device.
        Assert.Equal([10001, 10002, 10003, 10004, 10005, 10006, 10310], beginner.Steps.Take(7));
        Assert.Equal(10313, beginner.Steps[^1]);
        // The whole lesson is booked under the number of its first step, not step by step.
        Assert.Equal([10001], UINewbieGuideData.FinishedNewbieGuideList);

        Loop.Run(1.5);
        SceneTree.FindAny<UIGetNewRole>()!._bg.Click();
        Assert.False(TutorialManager.Exists);

        Await(UINames.UIMessageBoxRename, "confirmBtn");
        Press("confirmBtn");
        Await(UINames.UIMain, "quickStartObject");
        Play.Until(() => SceneTree.FindAny<UINewbieGuide>() is { maskTransform.Active: true }, what: "a lit PLAY");
        Loop.Run(0.2);
        Hand.Tap(Key.Escape); // nobody is shut in
        Assert.True(IsOpen(UINames.UIMessageBoxSetting));
        Hand.Tap(Key.Escape);
        Play.Until(() => SceneTree.FindAny<UINewbieGuide>() is { maskTransform.Active: true }, what: "the light again");
        // While the light is on, the focus can get to the lit button and not to its neighbour, so
        // keys and pads are guided as the mouse is.
        Assert.True(UIFocus.CanReach(Button("quickStartObject")));
        Assert.False(UIFocus.CanReach(Button("roleSkinButtonObject")));

        Press("quickStartObject");
        Play.Until(() => IsOpen(UINames.UIMatchCountdown), what: "the search");
        Loop.Run(0.1);
        // The guide itself must still exist here, and only its mask has to be off. A mask left on
        // would lie over the search.
        Assert.False(SceneTree.FindAny<UINewbieGuide>()!.maskTransform.Active);
    }

    /// <summary>They thought that all they had was lost, and friends waited until they had learnt to walk once more.</summary>
    [Fact]
    public void Whoever_has_learnt_it_in_another_lobby_goes_on_at_once()
    {
        // Stored before the line is closed, so that it is there when the Account scene logs the
        // player in again.
        PlayerPrefsManager.HasLearnt = true;
        NetworkManager.Instance.IsLogin = false;
        NetworkManager.Instance.CloseNet();
        SceneTree.Load("Account");
        Await(UINames.UIMessageBox, "rightButton");
        Assert.False(TutorialManager.Exists);
        Press("rightButton");
        Await(UINames.UIGetNewRole, "_bg");
        // The list is the same as after a lesson that was played, though no step was played here.
        Assert.Equal([10001], UINewbieGuideData.FinishedNewbieGuideList);
    }

    /// <summary>Pete hung over the fence, and the button still said "Tap to throw".</summary>
    [Fact]
    public void The_hands_are_told_to_lift_again_once_they_are_empty()
    {
        new Beginner().PlayUntil(() => TutorialManager.Instance.Step == 10310, seconds: 120); // far from the edge
        var words = SceneTree.FindAny<UIFightHandlesForTutorial>()!._grabActionBtnHighLightInfoText;
        Loop.Run(0.6);
        Assert.Equal("Tap to throw", words.Text);
        // Down for only 0.05 seconds, which makes it a tap and so a throw.
        Devices.Post(new KeyEvent(Key.K, true));
        Loop.Run(0.05);
        Devices.Post(new KeyEvent(Key.K, false));
        // With the check of the area gone, it can't judge where Pete comes down, and the words
        // have to change because the hands are empty.
        SceneTree.FindAny<TutorialCheckSafeArea>()!.Owner.Destroy();
        Loop.Run(0.5);
        HumanData.GetHumanController(1, TutorialManager.NPCUID)!._puppet.Stand(default, 0); // as good as the fence
        Play.Until(() => words.Text != "Tap to throw", what: "another word");
        Assert.Equal("Hold to lift", words.Text);
    }

    [Fact]
    public void Whoever_walks_by_keys_isnt_shown_how_any_more()
    {
        Play.Until(() => TutorialManager.Exists && TutorialManager.Instance.Step == 10002, what: "the first steps");
        var finger = SceneTree.FindAny<UIFightHandlesForTutorial>()!.fingerGOMoveAroundRoot;
        Loop.Run(0.1);
        Assert.True(finger.Active);
        // What counts is whether the key is down now, not whether the player has ever walked: the
        // finger goes while D is held and comes back after the release.
        Devices.Post(new KeyEvent(Key.D, true));
        Loop.Run(0.1);
        Assert.False(finger.Active);
        Devices.Post(new KeyEvent(Key.D, false));
        Loop.Run(0.1);
        Assert.True(finger.Active);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // the line was dead already, and nobody knew yet
    public void A_lesson_goes_on_without_the_lobby_and_is_reported_afterwards(bool isLost)
    {
        var beginner = new Beginner();
        beginner.PlayUntil(() => TutorialManager.Instance.Step == 10006, seconds: 60);
        bool isTold = false;
        // Listens before the lesson can end, so that the answer can't slip by unheard.
        Lobby.Listen<SetGuideStepResponse>(_ => isTold = true);
        // In one case the line is cut in the middle of the lesson, and the end is reached without
        // it. In the other the line seems fine, but the next report is swallowed, and the cut
        // follows once the lesson is over. Both times the answer can only come if the client
        // reports after it has reconnected.
        if (isLost) Server.Knobs.LoseNext(nameof(SetGuideStepRequest));
        else Server.Cut(Me);
        beginner.PlayUntil(() => IsOpen(UINames.UIGetNewRole), seconds: 120);
        if (isLost) Server.Cut(Me);
        Play.Until(() => isTold, what: "the lobby's thanks");
    }

    [Fact]
    public void Pausing_the_first_lesson_only_leads_back_to_its_beginning()
    {
        new Beginner().PlayUntil(() => TutorialManager.Instance.Step == 10003, seconds: 30);
        Tap(Key.Escape);
        Play.Until(() => IsOpen(UINames.UIMessageBox), seconds: 2, "the question");
        Loop.Run(0.5);
        // The focus starts on the button that changes nothing.
        Assert.Equal("leftButton", UIFocus.Current?.Owner.Name); // whoever plays by keys answers by keys, and one press too many costs nothing
        // A second Escape closes the question and leaves the lesson running, which is why a third
        // is needed to ask again.
        Tap(Key.Escape);
        Loop.Run(0.1);
        Assert.False(IsOpen(UINames.UIMessageBox));
        Tap(Key.Escape);
        Play.Until(() => IsOpen(UINames.UIMessageBox), seconds: 2, "the question again");
        Press("rightButton");
        Play.Until(() => TutorialManager.Exists && TutorialManager.Instance.Step == 10001, what: "the first step");
        // Playing to the end shows that the lesson started over is a complete one.
        new Beginner().PlayUntil(() => IsOpen(UINames.UIGetNewRole), seconds: 120);
    }

    /// <summary>Nobody can be punched three times who lies below the lawn.</summary>
    [Fact]
    public void Pete_comes_back_when_he_is_pushed_off_before_he_stands()
    {
        // Step 10004 has only just begun when Pete is declared dead, as if he had fallen. Getting
        // past 10005 takes a Pete who is back within reach.
        new Beginner().PlayUntil(() => TutorialManager.Instance.Step == 10004, seconds: 60);
        Loop.Run(0.1);
        HumanData.GetHumanController(1, TutorialManager.NPCUID)!.OnCharacterDead();
        new Beginner().PlayUntil(() => TutorialManager.Instance.Step > 10005, seconds: 30);
    }

    /// <summary>Ten in a row did nothing, and nobody said why.</summary>
    [Theory]
    [InlineData(0.1, "Tutorial_TurnToHim")]
    [InlineData(0.6, "Tutorial_TapHead")]
    public void Whoever_butts_in_vain_reads_why(double seconds, string why)
    {
        // The same key gives two moves by how long it is held, and each has its own advice: 0.1
        // seconds is a tap and 0.6 a hold.
        new Beginner().PlayUntil(() => TutorialManager.Instance.Step == 10005, seconds: 60);
        HumanData.GetHumanController(1, TutorialManager.PLAYER_UID)!._puppet.Stand(new(3, 0.7f, 2), yaw: 90);
        Loop.Run(1);
        string? said = null;
        // Heard only around the press, so that earlier words of the lesson don't count. The last
        // text wins. The event is static, so the handler has to be taken off again or it would go
        // on hearing later lessons.
        TutorialEvents.OnSetTextInfo += Hear;
        Devices.Post(new KeyEvent(Key.L, true));
        Loop.Run(seconds);
        Devices.Post(new KeyEvent(Key.L, false));
        Loop.Run(1.5);
        TutorialEvents.OnSetTextInfo -= Hear;
        Assert.Equal(UITexts.Say(why), said);

        void Hear(string text) => said = text;
    }

    /// <summary>Otherwise nothing happens for as long as they hold on, and they don't know why.</summary>
    [Fact]
    public void Whoever_presses_too_early_and_holds_on_doesnt_have_to_press_again()
    {
        new Beginner().PlayUntil(() => TutorialManager.Instance.Step == 10005, seconds: 60);
        Devices.Post(new KeyEvent(Key.K, true));
        // K stays down while a second Beginner plays the rest of step 10005. No new press follows,
        // so the lift has to come from the key that is already held.
        new Beginner().PlayUntil(() => TutorialManager.Instance.Step == 10006, seconds: 30);
        Play.Until(() => TutorialManager.Instance.Step == 10310, seconds: 8, "the lift");
        Devices.Post(new KeyEvent(Key.K, false));
        // One tick lets the release arrive before the test ends.
        Loop.Tick();
    }

    /// <summary>Those who lie there with their feet to the player used to be out of reach.</summary>
    [Fact]
    public void Pete_can_be_lifted_from_wherever_one_reaches_for_him()
    {
        new Beginner().PlayUntil(() => TutorialManager.Instance.Step == 10005, seconds: 60);
        // A fixed seed gives the same fifteen placements in each run, so "lift 7" in a failure can
        // be looked at again.
        var dice = new Random(2);
        for (int i = 0; i < 15; i++)
        {
            // Goes by way of 10312 so that 10006 is entered afresh each time. The wait below needs
            // the step to be 10006 at the start of the round.
            TutorialManager.Instance.ExecuteTutorial(10312);
            Loop.Run(0.5);
            TutorialManager.Instance.ExecuteTutorial(10006);
            var place = new Vector3(-3 + dice.NextSingle(), 0.6f, -3 + dice.NextSingle());
            var (sin, cos) = MathF.SinCos(dice.NextSingle() * MathF.Tau);
            HumanData.GetHumanController(1, TutorialManager.NPCUID)!._puppet.Stand(place, yaw: dice.NextSingle() * 360);
            // Somewhere on a ring around Pete, from 0.8 to just under 1.4 away. With an angle of 0
            // and a throw of 0.5 the factor is 1.1 and the player stands at (1.1, 0.11, 0) from
            // him. The yaw stays 0, so they seldom face him.
            HumanData.GetHumanController(1, TutorialManager.PLAYER_UID)!._puppet.Stand(place + new Vector3(cos, 0.1f, sin) * (0.8f + 0.6f * dice.NextSingle()), yaw: 0);
            Loop.Run(1);
            Devices.Post(new KeyEvent(Key.K, true));
            Play.Until(() => TutorialManager.Instance.Step != 10006, seconds: 3, $"lift {i}");
            // Released before the next round, or the press there wouldn't be a new one.
            Devices.Post(new KeyEvent(Key.K, false));
            Loop.Tick();
        }
    }

    /// <summary>He was taken out of their hands and fell from the sky, as if they had thrown him off.</summary>
    [Fact]
    public void Whoever_takes_their_time_and_then_reaches_for_Pete_gets_him()
    {
        new Beginner().PlayUntil(() => TutorialManager.Instance.Step == 10005, seconds: 60);
        TutorialManager.Instance.ExecuteTutorial(10006);
        var place = new Vector3(-2.5f, 0.6f, -2.5f);
        HumanData.GetHumanController(1, TutorialManager.NPCUID)!._puppet.Stand(place, yaw: 30);
        HumanData.GetHumanController(1, TutorialManager.PLAYER_UID)!._puppet.Stand(place + new Vector3(0.9f, 0.1f, 0), yaw: 0);
        // Lets most of the time pass idly, so that the reach comes late in the step.
        Loop.Run(24.5);
        Devices.Post(new KeyEvent(Key.K, true));
        Play.Until(() => TutorialManager.Instance.Step != 10006, seconds: 3, "the lift");
        // Leaving 10006 isn't enough here, because the step also changes when Pete is taken away.
        // Only 10310 means that he is in their hands.
        Assert.Equal(10310, TutorialManager.Instance.Step);
    }

    /// <summary>Most of those who leant there used to stand still for as long as they held on.</summary>
    [Fact]
    public void Whoever_leans_on_the_ropes_gets_to_Pete_too()
    {
        new Beginner().PlayUntil(() => TutorialManager.Instance.Step == 10005, seconds: 60);
        for (int i = 0; i < 8; i++)
        {
            TutorialManager.Instance.ExecuteTutorial(10312);
            Loop.Run(0.5);
            TutorialManager.Instance.ExecuteTutorial(10006);
            var me = HumanData.GetHumanController(1, TutorialManager.PLAYER_UID)!;
            // Each round starts 0.1 further along the ropes, from x = -1 to -0.3, and then W is
            // held for 1.5 seconds to press the player against them.
            me._puppet.Stand(new(-1 + 0.1f * i, 0.7f, 4), yaw: 0);
            Devices.Post(new KeyEvent(Key.W, true));
            Loop.Run(1.5);
            // Placed from where the hips have come to, not from where the player started, as the
            // ropes give way. Pete lies 1.1 back from them, moves from 0.4 on one side to 0.3 on
            // the other and turns by 45 degrees a round: in round 4 he is straight behind, at 180
            // degrees.
            HumanData.GetHumanController(1, TutorialManager.NPCUID)!._puppet.Stand(me._interactionSystem.hips.Position + new Vector3(0.1f * i - 0.4f, 0, -1.1f), yaw: 45 * i);
            Loop.Run(0.6);
            // The player lets go of W before reaching, so it is K alone that has to bring them
            // away from the ropes.
            Devices.Post(new KeyEvent(Key.W, false));
            Devices.Post(new KeyEvent(Key.K, true));
            Play.Until(() => TutorialManager.Instance.Step != 10006, seconds: 5, $"lift {i}");
            Devices.Post(new KeyEvent(Key.K, false));
            Loop.Tick();
        }
    }

    /// <summary>
    /// Press and release are posted before the same tick, so the key is never held from one tick to
    /// the next.
    /// </summary>
    static void Tap(Key key)
    {
        Devices.Post(new KeyEvent(key, true));
        Devices.Post(new KeyEvent(key, false));
        Loop.Tick();
    }

    /// <summary>
    /// The object has to be in the scene already, or this ends in a NullReferenceException. Wait
    /// for the screen first.
    /// </summary>
    static UIButton Button(string name) => SceneTree.FindObject(name)!.Get<UIButton>()!;

    /// <summary>They used to wait for an answer that never came.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Friends_who_invite_somebody_in_a_lesson_hear_that_they_are_busy(bool isToRoom)
    {
        // The friend needs a room or a team of their own before they can invite anybody to it.
        using var friend = LogIn();
        if (isToRoom) friend.Ask<CreateRoomResponse>(new CreateRoomRequest());
        else friend.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        friend.Send(isToRoom ? new InvitePlayerForRoomRequest { Account = Me } : new InvitePlayerRequest { Account = Me });
        // Nobody presses anything on the player's side: the refusal has to come by itself and bear
        // the player's name. The lesson must still be running afterwards.
        Assert.Equal(UIPlayerData.BaseData.UserName, friend.Hear<RefuseInviteNotify>().RoleName);
        Assert.True(TutorialManager.Exists);
    }
}
