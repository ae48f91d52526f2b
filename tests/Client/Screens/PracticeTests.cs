/*
 * Plays on the practice ground by posted key, pad and pointer events, and checks the puppet, the
 * pocket, the main button, the picker for puppets and props, and the camera. Input takes effect
 * only when time moves on, so a step is followed by Loop.Run for a fixed time or by Play.Until for
 * a condition. Me finds the player's present body on each use; tests in which it dies keep the old
 * one in a local to tell the two apart. Props come either from PickUpTargetProp or from the
 * pocket, and the O key uses what is in the pocket.
 */
using System.Numerics;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Tests.Screens;

/// <summary>The practice ground as ./play --scene practice opens it, worked by keys alone.</summary>
public sealed class PracticeTests : PracticeGame
{
    const int Hammer = 30100, Peels = 20100, JetPack = 30500, GloveGun = 30200, ArcGun = 31000, Tricycle = 11100;

    [Fact]
    public void Keys_choose_another_puppet_and_then_steer_it()
    {
        // Escape hands the keys over to the bar and enter presses its first button, the one for
        // puppets.
        Tap(Key.Escape, Key.Enter);
        Assert.True(UIViewManager.Instance.IsViewOpen(UINames.UIMessageBoxLocalPractice));
        SceneTree.FindAny<UIMessageBoxLocalPractice>()!.Owner.GetAllInChildren<UIMessageBoxLocalPracticeItem>()[5].Owner.GetInChildren<UIButton>()!.Click();
        Tap(Key.Down, Key.Enter);
        Loop.Run(0.5);
        Assert.Equal(UISinglePlayerData.localPracticePlayerCharacterID, Me!.GetCharacterID());
        Assert.NotEqual(10002, Me.GetCharacterID());
        var chosen = PlayerConstSettings.GetRole(Me.GetCharacterID());
        // Body and full energy are compared with the tables, so that a puppet with the new ID but
        // the old one's shape or skill is found out.
        Assert.Equal((chosen.roleBody, SkillStaticData.S_GetSkillData(chosen.skillID)!.cEnergy), (Me.GetRoleBodyID(), Me._humanActor._maxEnergy));

        Devices.Post(new KeyEvent(Key.D, true));
        Loop.Run(0.1);
        // Read while D is still down, because releasing it sets the index back before the check.
        byte steered = Me.Inputindex;
        Devices.Post(new KeyEvent(Key.D, false));
        Loop.Run(0.1);
        Assert.NotEqual(0, steered);
    }

    /// <summary>Whichever dance they had chosen in the wardrobe, their puppet waved.</summary>
    [Fact]
    public void Another_puppet_dances_its_own_dance()
    {
        const int Bow = 10003, Rusk = 10001;
        UIFightData.Players = [new() { Account = HumanData.currentPlayerUID, ActionId = Bow }];
        // The puppet becomes 10001 while the player's entry asks for dance 10003. The entry has to
        // be there before the event, as the new puppet takes its dance from it.
        GameEvents.OnLocalPracticePlayerCharacterIDChanged!.Invoke(Rusk);
        Play.Until(() => Me?._humanActor._actionID == Bow, 5, "the bow");
    }

    /// <summary>The woken dummy threw them off while they read what props do.</summary>
    [Fact]
    public void Nobody_is_struck_while_they_choose()
    {
        Tap(Key.Escape, Key.Enter);
        Loop.Run(0.5);
        double before = Clock.Time;
        Loop.Run(2);
        // The clock must stand still, to the digit, while the picker is open. After it closes, two
        // seconds of running have to move it by at least one, so the game has really gone on.
        Assert.Equal(before, Clock.Time);
        SceneTree.FindAny<UIMessageBoxLocalPractice>()!.CloseSelf();
        Loop.Run(2);
        Assert.InRange(Clock.Time, before + 1, before + 2.1);
    }

    /// <summary>"Boo!: Grows and howls".</summary>
    [Fact]
    public void A_skill_that_is_a_cry_needs_no_colon()
    {
        Tap(Key.Escape, Key.Enter);
        var picker = SceneTree.FindAny<UIMessageBoxLocalPractice>()!;
        List<string> told = [];
        foreach (var puppet in picker.Owner.GetAllInChildren<UIMessageBoxLocalPracticeItem>())
        {
            puppet.Owner.GetInChildren<UIButton>()!.Click();
            told.Add(picker.chosenText.Text);
        }
        // Makes sure that a cry was among the skills at all; without one the next check would hold
        // for nothing.
        Assert.Contains(told, text => text.Contains("Boo!</color> Grows"));
        Assert.DoesNotContain(told, text => text.Contains("!</color>:"));
    }

    [Fact]
    public void Who_leaves_by_keys_goes_on_by_keys()
    {
        Tap(Key.Escape);
        // The focus was on the bar, which is now gone. The box that opens next has to take it
        // over, or the keys would have nothing to act on.
        UIViewManager.Instance.ClearUI();
        UIMessageBox.Show("What next?", null, null, null, MessageBoxButtons.Confirm);
        Loop.Run(0.2);
        Assert.NotNull(UIFocus.Current);
    }

    [Fact]
    public void The_chosen_prop_is_in_the_pocket_at_once()
    {
        // Right moves from the button for puppets to the one for props before enter opens the
        // picker.
        Tap(Key.Escape, Key.Right, Key.Enter);
        var picker = SceneTree.FindAny<UIMessageBoxLocalPractice>()!;
        picker.leftToggles[4].Click();
        var hammer = picker.Owner.GetAllInChildren<UIMessageBoxLocalPracticeItem>().First(item => item.Value == Hammer);
        hammer.Owner.GetInChildren<UIButton>()!.Click();
        string told = picker.chosenText.Text;
        // Goes to another page and back again; the text about the hammer must come through both
        // changes.
        foreach (int kind in (int[])[1, 4]) picker.leftToggles[kind].Click(); // among its own kind it is still chosen
        Assert.Equal(told, picker.chosenText.Text);
        Tap(Key.Down, Key.Enter);
        Assert.Equal(Hammer, Me!.PropSlot(1).propID);
    }

    /// <summary>It used to be the one of another page, which nobody saw any more.</summary>
    [Fact]
    public void The_prop_that_is_taken_is_ticked_on_the_page()
    {
        Tap(Key.Escape, Key.Right, Key.Enter);
        var picker = SceneTree.FindAny<UIMessageBoxLocalPractice>()!;
        picker.leftToggles[2].Click();
        // Only rows on the visible page count, and exactly one of them may be ticked. It was
        // ticked by the change of page, without a click on a prop.
        var ticked = Assert.Single(picker.Owner.GetAllInChildren<UIMessageBoxLocalPracticeItem>(), item => item.Owner.IsActive && item.selectBorder.Active);
        Tap(Key.Down, Key.Enter);
        Assert.Equal(ticked.Value, Me!.PropSlot(1).propID);
    }

    [Fact]
    public void The_ground_shows_a_flier_the_way_until_the_pack_is_switched_off()
    {
        Me!.PickUpTargetProp(JetPack, "pack", 1);
        Tap(Key.O);
        Loop.Run(1);
        // The elements are evaluated from left to right, so the two jumps happen in this order: no
        // way before the first, the way after it, and none after the second, which switches the
        // pack off.
        bool[] shown = [Me.IsWayShown, AfterJump(), AfterJump()];
        Assert.Equal([false, true, false], shown);

        bool AfterJump()
        {
            Tap(Key.J);
            Loop.Run(0.3);
            return Me!.IsWayShown;
        }
    }

    [Fact]
    public void A_pocket_tells_how_many_peels_are_left_also_on_a_distant_device()
    {
        var pocket = SceneTree.FindAny<UIPropButton>()!;
        Me!.PickUpTargetProp(Peels, "peel", 3);
        Assert.Equal("3", pocket.usesText.Text);
        Tap(Key.O);
        Assert.Equal("2", pocket.usesText.Text);
        // The number left travels inside the prop's UID, so another device learns from the UID
        // alone that 2 of the 3 remain.
        Assert.Equal(2, PackagePropData.Heard(Peels, Me.PropSlot(1).GetPrefabPropUID()).restTimes);
        // A UID without such a number still has to give a usable prop, which counts as one use.
        Assert.Equal(1, PackagePropData.Heard(Hammer, "17").restTimes); // from an older host
    }

    /// <summary>The arc gun shoots at once: its cross saved no shot.</summary>
    [Theory]
    [InlineData(GloveGun, true)]
    [InlineData(ArcGun, false)]
    public void Only_a_shot_that_waits_for_the_finger_can_be_called_off(int gun, bool waits)
    {
        Me!.PickUpTargetProp(gun, "gun");
        Tap(Key.O);
        Loop.Run(1);
        var main = SceneTree.FindAny<UIMainButton>()!;
        var button = main.Owner.GetInChildren<HoldButton>()!;
        // Read after the gun is in the hands and before the press, so that a shot in between shows
        // as a different number.
        var shots = main._ammunitionText.Text;
        button.Pressed!(new PointerData(0));
        bool hasCross = main._totalMask._cancelButton.Owner.IsActive;
        Loop.Run(1);
        // The press is lost and not released, which must not fire a gun that waits. The glove gun
        // shows its cross and keeps its shots; the arc gun has no cross and has already spent one.
        button.Lost!();
        Loop.Run(1);
        Assert.Equal((waits, waits), (hasCross, main._ammunitionText.Text == shots));
    }

    /// <summary>Skills that take no aim had no cross: whoever had pressed by mistake lost the whole charge.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_great_skill_that_reaches_all_around_can_be_called_off_too(bool isCalledOff)
    {
        var skill = SceneTree.FindAny<UISkillButton>()!;
        var button = Hand.PlaceOf(skill._icon.Owner);
        Hand.Down(button);
        // The finger goes either to the cross or just 30 away from the button, so both cases
        // contain a real drag and differ only in where it ends.
        Hand.Move(isCalledOff ? Hand.PlaceOf(skill._totalMask._cancelButton.Owner) : button + new Vector2(0, 30));
        Hand.Up(isCalledOff ? Hand.PlaceOf(skill._totalMask._cancelButton.Owner) : button);
        Loop.Run(0.5);
        // Energy is full at the start. It stays so when the skill is called off and is spent when
        // it is cast; the mask has to vanish either way.
        Assert.Equal(isCalledOff, Me!.EnergyIsFull());
        Assert.False(skill._totalMask.Owner.Active);
    }

    [Fact]
    public void A_dummy_that_is_told_to_calm_down_lets_go()
    {
        var dummy = HumanData.GetHumanController(HumanData.currentPlayerGroupID, UISinglePlayerData.LOCAL_PRACTICE_NPC_UID)!;
        // The mark sits inside the button that wakes the dummy. It gets up to 60 seconds to grab
        // somebody, as nothing here forces it to.
        SceneTree.FindObject("runNPCAIMark")!.GetInParents<UIButton>()!.Click();
        Play.Until(dummy.IsGrabbing, 60, "its grip");
        SceneTree.FindObject("puseNPCAIMark")!.GetInParents<UIButton>()!.Click();
        Loop.Run(0.1);
        // Switching off its AI isn't enough, since a grip that nobody steers any more would hold
        // on for ever.
        Assert.Equal((false, false), (dummy.IsGrabbing(), dummy.IsAIEnabled()));
    }

    [Fact]
    public void A_bomb_counts_its_seconds_for_all_to_see_until_it_goes_off()
    {
        Tap(Key.O);
        var seconds = SceneTree.FindAny<UIBombPropHud>();
        Assert.Equal("3", seconds?.countdownText.Text);
        // Runs a little longer than the 3 seconds shown, so that the bomb has gone off and its
        // countdown must be gone with it.
        Loop.Run(3.2);
        Assert.False(seconds.Exists());
    }

    [Fact]
    public void A_hammer_shows_on_the_main_button_until_it_is_dropped()
    {
        var main = SceneTree.FindObject("_mainAction")!.Get<UIGraphic>()!;
        Me!.PickUpTargetProp(Hammer, "hammer_");
        Tap(Key.O);
        Loop.Run(0.5);
        // Both the picture and the lit state have to change with the weapon in the hands, and both
        // go back when K drops it.
        Assert.Equal(("props/swing-hammer", true), (main.Picture, main.On));
        Tap(Key.K);
        Loop.Run(0.5);
        Assert.Equal(("Fist", false), (main.Picture, main.On));
    }

    [Fact]
    public void The_shots_that_are_left_stand_on_the_main_button()
    {
        const int GloveGun = 30200;
        var main = SceneTree.FindAny<UIMainButton>()!;
        Me!.PickUpTargetProp(GloveGun, "gun_");
        Tap(Key.O);
        Loop.Run(0.5);
        Assert.Equal(("4", true), (main._ammunitionText.Text, main._ammunitionText.Owner.Active));
        Tap(Key.Space);
        Loop.Run(0.5);
        Assert.Equal("3", main._ammunitionText.Text);
        Tap(Key.K);
        Loop.Run(0.5);
        Assert.False(main._ammunitionText.Owner.Active);

        // The gun is lost by death this time, not by K. Seven seconds are enough to be back, and
        // Me then means the living body, whose button must show no shots.
        Me.PickUpTargetProp(GloveGun, "lost_");
        Tap(Key.O);
        Loop.Run(0.5);
        Me.OnCharacterDead();
        Loop.Run(7);
        Assert.Equal((false, false), (Me._humanActor.GetIsDead(), main._ammunitionText.Owner.Active));
    }

    /// <summary>Their old body died armed while the line was gone, and the main button aimed for ever.</summary>
    [Fact]
    public void Whoever_comes_back_in_another_body_has_its_buttons()
    {
        const int GloveGun = 30200;
        var main = SceneTree.FindObject("_mainAction")!;
        Me!.PickUpTargetProp(GloveGun, "gun_");
        Tap(Key.O);
        Loop.Run(0.5);
        // Raised by itself while the gun is still in the hands, so the buttons must forget it on
        // this event alone. The press that follows then counts as the plain main button and not as
        // an aim.
        UIEvents.OnResetButtons!();
        main.Get<HoldButton>()!.OnPointerDown(new PointerData(0));
        Assert.Equal((FightButton.Main, "Fist", false), (Me.Get<HumanInputHandler>()!.Held, main.Get<UIGraphic>()!.Picture, SceneTree.FindAny<UIMainButton>()!._ammunitionText.Owner.Active));
    }

    [Fact]
    public void Keys_pressed_in_the_bar_are_not_the_puppets_when_they_come_up()
    {
        Tap(Key.Escape, Key.O);
        Assert.Null(SceneTree.FindAny<UIBombPropHud>());
        // O goes down while the bar has the keys and comes up after escape has given them back.
        // The puppet never got the press, so the release alone must not use the bomb.
        Devices.Post(new KeyEvent(Key.O, true));
        Loop.Run(0.1);
        Tap(Key.Escape);
        Devices.Post(new KeyEvent(Key.O, false));
        Loop.Run(0.1);
        Assert.Null(SceneTree.FindAny<UIBombPropHud>());
    }

    [Fact]
    public void A_bomb_that_bursts_in_the_hands_leaves_no_aim_behind()
    {
        Tap(Key.O);
        var main = SceneTree.FindObject("_mainAction")!.Get<HoldButton>()!;
        main.OnPointerDown(new PointerData(0));
        var hands = Me!.Get<HumanInputHandler>()!;
        // With a bomb in the hands, the main button aims the throw.
        Assert.Equal(FightButton.ItemStick, hands.Held);
        // The bomb bursts while the finger is still down, so the release finds empty hands. It has
        // to end the aim all the same, or Held would keep the stick.
        Loop.Run(3.2);
        main.OnPointerUp(new PointerData(0));
        Assert.Null(hands.Held);
    }

    /// <summary>Whoever pressed in the moment of their return crawled about until they pressed once more.</summary>
    [Fact]
    public void A_button_that_went_down_for_the_body_before_comes_up_for_the_new_one()
    {
        Devices.Post(new KeyEvent(Key.L, true));
        Loop.Run(0.1);
        // Only the input handler is exchanged and the puppet stays as it is, ducking. The tick
        // completes the removal before the new one is added, which never heard L go down but must
        // act when it comes up.
        Me!.Get<HumanInputHandler>()!.Destroy();
        Loop.Tick();
        Me.Owner.Add<HumanInputHandler>().InitializeInput(Me);
        Devices.Post(new KeyEvent(Key.L, false));
        Loop.Run(2);
        Assert.False(Me.ContainStatus(BaseStatus.bsDuck));
    }

    /// <summary>Runners only walked on, also after each kick-off, and a great skill aimed for as they fell went off by itself when they came back.</summary>
    [Fact]
    public void The_next_life_goes_on_with_what_is_held_by_then_and_nothing_else()
    {
        var before = Me!;
        foreach (var key in (Key[])[Key.D, Key.J, Key.X]) Devices.Post(new KeyEvent(key, true));
        Loop.Run(0.5);
        // With full energy the skill could be cast at any moment, so a cast that fails to come is
        // due to the forgotten key and not to a lack of charge.
        before._humanActor._energy = before._humanActor._maxEnergy;
        before.OnCharacterDead();
        Play.Until(() => !before.Exists());
        // X comes up while there is no body to hear it, whereas D and J stay down. The new body
        // therefore has to ask what is held now instead of taking over what was.
        Devices.Post(new KeyEvent(Key.X, false));
        Play.Until(() => Me is { } me && me != before && me.Get<HumanInputHandler>() is not null);
        bool hasCast = false;
        // Looks at 25 ticks in a row, because a cast by itself could begin and end between two
        // single looks.
        for (int tick = 0; tick < 25; tick++, Loop.Tick()) hasCast |= Me!.IsCastingSkill();
        Assert.Equal((true, false), (Me!.IsBoosting, hasCast));
        foreach (var key in (Key[])[Key.D, Key.J]) Devices.Post(new KeyEvent(key, false));
        Loop.Run(1);
        // Keys that went down in the life before have to end the run when they come up in this
        // one.
        Assert.False(Me.IsBoosting);
    }

    /// <summary>With a gamepad nothing answered that press.</summary>
    [Fact]
    public void Whoever_presses_the_ticked_prop_can_take_it_with_the_next_press()
    {
        UIMessageBoxLocalPractice.ShowChangeProp(UISinglePlayerData.localPracticePropID, (_, _) => { });
        Loop.Run(1);
        var picker = SceneTree.FindAny<UIMessageBoxLocalPractice>()!;
        var ticked = picker.Owner.GetAllInChildren<UIMessageBoxLocalPracticeItem>().First(item => item.Owner.IsActive && item.selectBorder.Active);
        UIFocus.Select(ticked.iconBtn.Get<UIButton>());
        Hand.Tap(Key.Enter);
        // The prop is ticked already, so the press changes no choice. It must still move the focus
        // on to the button that takes it, where the next press counts.
        Assert.Same(picker.takeButton, UIFocus.Current);
    }

    /// <summary>They had to shoot the old one empty first, and nothing said so.</summary>
    [Fact]
    public void Whoever_chooses_another_prop_has_free_hands_for_it()
    {
        const int Duck = 30800, Bike = 11100;
        Me!.PickUpTargetProp(Duck, "duck", 1);
        Tap(Key.O);
        Play.Until(() => Me.HoldsWeapon, 5, "the duck in the hand");
        // The assignment is evaluated before the listeners are called, so they find the same prop
        // in the store as in their argument.
        GameEvents.OnLocalPracticePropIDChanged?.Invoke(UISinglePlayerData.localPracticePropID = Bike);
        Loop.Run(0.2);
        Assert.False(Me.HoldsWeapon);
        Tap(Key.O);
        // The tricycle can be used only with free hands, so its part on the puppet proves that the
        // duck is truly gone and not merely hidden.
        Play.Until(() => Me.Owner.FindDeep("Bike") is not null, 5, "the tricycle");
    }

    /// <summary>The camera knew the dummy and the player's first body, and stayed with the dummy when there was another one.</summary>
    [Fact]
    public void Whoever_is_back_in_another_body_stays_in_the_picture()
    {
        var before = Me!;
        before.OnCharacterDead();
        Play.Until(() => Me is { } me && me != before);
        // Dummy and player are put 12 metres apart. A camera that follows the dummy alone would
        // lose the player, who has to stay at least 50 from either side of the picture.
        HumanData.GetHumanController(Me!._humanActor.GetGroupID(), UISinglePlayerData.LOCAL_PRACTICE_NPC_UID)!._puppet.Stand(new(6, 0.1f, -3), 0);
        Me._puppet.Stand(new(-6, 0.1f, -3), 0);
        Loop.Run(4);
        Assert.InRange(Stage.OnScreen(Me.Position)!.Value.X, 50, Devices.ScreenSize.X - 50);
    }

    [Fact]
    public void A_sleeper_sees_how_to_wake_and_hammering_does_it()
    {
        var mark = (UIPlayerHud)Me!.theUIPlayerHUD!;
        Me._humanActor.KnockOut();
        Loop.Run(0.2);
        Assert.True(mark.wakeUp.Active);
        var way = mark.wakeUp.Get<WakeUpHint>()!.wakefulness;
        for (int i = 0; i < 8; i++) Tap(Key.Space);
        // Eight presses have to count for something before she wakes, so that the bar is seen to
        // move.
        Assert.True(way.Value > 0.05f);
        // Ends as soon as the hint is gone; the limit of 100 makes a sleeper who never wakes fail
        // the test instead of hanging it.
        for (int i = 0; i < 100 && mark.wakeUp.Active; i++) Tap(Key.Space);
        Assert.False(mark.wakeUp.Active);
    }

    /// <summary>The edge of the trampoline, as high as a thumb, held one of ten, and they walked on the spot until they went back.</summary>
    [Fact]
    public void Whoever_begins_to_run_right_before_a_low_step_gets_over_it()
    {
        const float BeforeTrampoline = -6;
        // Starts at places 0.1 metres apart along the edge, since only some of them used to be
        // held. At each one the puppet settles for 0.6 seconds, runs for 1.5 and has to get beyond
        // x = -5.2.
        for (float z = -0.3f; z < 2.3f; z += 0.1f)
        {
            Me!._puppet.Stand(new(BeforeTrampoline, 0.6f, z), yaw: 180);
            Loop.Run(0.6);
            Devices.Post(new KeyEvent(Key.D, true));
            Loop.Run(1.5);
            Devices.Post(new KeyEvent(Key.D, false));
            Assert.True(Me.Position.X > BeforeTrampoline + 0.8f, $"Beside the yard's trampoline, from {z} m, they came to {Me.Position}");
        }
    }

    /// <summary>Whenever a bar lay there, keys and gamepads did nothing, and sleepers hammered in vain.</summary>
    [Fact]
    public void Names_and_bars_in_the_middle_of_the_picture_take_no_key_from_who_plays()
    {
        var mark = (UIPlayerHud)Me!.theUIPlayerHUD!;
        Me._humanActor.KnockOut();
        Loop.Run(0.2);
        foreach (var part in mark.Owner.GetAllInChildren<RectTransform>())
        {
            // Shifts the whole mark so that this part's centre comes to lie at the origin. The
            // centre is read anew each time, so the shifts before don't add up.
            mark.Owner.Position -= part.WorldCentre;
            Assert.True(UIFocus.MayPlay(), part.Owner.Name);
        }
    }

    [Fact]
    public void Signs_follow_the_device_in_use()
    {
        Tap(Key.D);
        Assert.Equal(DeviceKind.Keys, Devices.InUse);
        // A value of 0.1 is too small to count as use, or a pad lying on the table would take the
        // signs away from the keys.
        Devices.Post(new PadAxisEvent(0, PadAxis.LeftX, 0.1f)); // a stick that rests
        Loop.Run(0.1);
        Assert.Equal(DeviceKind.Keys, Devices.InUse);
        Devices.Post(new PadButtonEvent(0, PadButton.South, true));
        Devices.Post(new PadButtonEvent(0, PadButton.South, false));
        Loop.Run(0.5);
        Assert.Equal(DeviceKind.Pad, Devices.InUse);
        // Remembered from the pad, with which the controls on the screen are only signs and are
        // drawn below 0.7 of their size. A touch has to bring them back to full size, as fingers
        // must hit them.
        float small = SceneTree.FindObject("_controls")!.LocalScale.X;
        Devices.Post(new PointerEvent(1, PointerMove.Pressed, new(300, 600)));
        Devices.Post(new PointerEvent(1, PointerMove.Released, new(300, 600)));
        Loop.Run(0.5);
        Assert.Equal(DeviceKind.Touch, Devices.InUse);
        Assert.Equal(1, SceneTree.FindObject("_controls")!.LocalScale.X, 0.01f);
        Assert.True(small < 0.7f);
    }
}
