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
using Knockabout.Match.Net;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Match.Tools;
using Knockabout.Toybox.Icons;

namespace Knockabout.Client.Tests.Screens;

/// <summary>The practice ground as ./play --scene practice opens it, worked by keys alone.</summary>
public sealed class PracticeTests : PracticeGame
{
    const int Hammer = 30100, Peels = 20100, JetPack = 30500, GloveGun = 30200, ArcGun = 31000, Tricycle = 11100;

    [Fact]
    public void Keys_choose_another_puppet_and_then_steer_it()
    {
        Tap(Key.Escape, Key.Enter);
        Assert.True(UIViewManager.Instance.IsViewOpen(UINames.UIMessageBoxLocalPractice));
        SceneTree.FindAny<UIMessageBoxLocalPractice>()!.Owner.GetAllInChildren<UIMessageBoxLocalPracticeItem>()[5].Owner.GetInChildren<UIButton>()!.Click();
        Tap(Key.Down, Key.Enter);
        Loop.Run(0.5);
        Assert.Equal(UISinglePlayerData.localPracticePlayerCharacterID, Me!.GetCharacterID());
        Assert.NotEqual(10002, Me.GetCharacterID());
        var chosen = PlayerConstSettings.GetRole(Me.GetCharacterID());
        Assert.Equal((chosen.roleBody, SkillStaticData.S_GetSkillData(chosen.skillID)!.cEnergy), (Me.GetRoleBodyID(), Me._humanActor._maxEnergy));

        Devices.Post(new KeyEvent(Key.D, true));
        Loop.Run(0.1);
        byte steered = Me.Inputindex;
        Devices.Post(new KeyEvent(Key.D, false));
        Loop.Run(0.1);
        Assert.NotEqual(0, steered);
    }

    [Fact]
    public void Who_leaves_by_keys_goes_on_by_keys()
    {
        Tap(Key.Escape);
        UIViewManager.Instance.ClearUI();
        UIMessageBox.Show("What next?", null, null, null, MessageBoxButtons.Confirm);
        Loop.Run(0.2);
        Assert.NotNull(UIFocus.Current);
    }

    [Fact]
    public void The_chosen_prop_is_in_the_pocket_at_once()
    {
        Tap(Key.Escape, Key.Right, Key.Enter);
        var picker = SceneTree.FindAny<UIMessageBoxLocalPractice>()!;
        picker.leftToggles[4].Click();
        var hammer = picker.Owner.GetAllInChildren<UIMessageBoxLocalPracticeItem>().First(item => item.Value == Hammer);
        hammer.Owner.GetInChildren<UIButton>()!.Click();
        string told = picker.chosenText.Text;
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
        Assert.Equal(2, PackagePropData.Heard(Peels, Me.PropSlot(1).GetPrefabPropUID()).restTimes);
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
        var shots = main._ammunitionText.Text;
        button.Pressed!(new PointerData(0));
        bool hasCross = main._totalMask._cancelButton.Owner.IsActive;
        Loop.Run(1);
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
        Hand.Move(isCalledOff ? Hand.PlaceOf(skill._totalMask._cancelButton.Owner) : button + new Vector2(0, 30));
        Hand.Up(isCalledOff ? Hand.PlaceOf(skill._totalMask._cancelButton.Owner) : button);
        Loop.Run(0.5);
        Assert.Equal(isCalledOff, Me!.EnergyIsFull());
        Assert.False(skill._totalMask.Owner.Active);
    }

    /// <summary>They looked for their prop, and for the glowing button.</summary>
    [Theory]
    [InlineData(Peels, 100, "Fight_LostBoth")]
    [InlineData(Peels, 10, "Fight_LostProp")]
    [InlineData(-1, 100, "Fight_LostCharge")]
    [InlineData(-1, 10, null)]
    [InlineData(-1, 100, "Fight_SkillBroken", true)] // which they read already
    public void Who_falls_reads_what_it_has_cost(int prop, float charge, string? text, bool isSkillBroken = false)
    {
        var fight = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        Me!.EmptyPockets();
        if (prop > 0) Me.PickUpTargetProp(prop, "peel", 3);
        UIEvents.OnSkillEnergyChanged?.Invoke(charge);
        UIEvents.OnSetWakeUpWarningVisibility?.Invoke(true);
        if (isSkillBroken) UIEvents.ChangeFightButtonState?.Invoke(BaseStatus.ssCastSkill1, ButtonState.Disable, 1);
        UIEvents.OnSkillEnergyChanged?.Invoke(70); // of the way to waking
        UIEvents.OnChangeFightState?.Invoke(GameManager.GameState.CombatSpectator, GameManager.GameType.TeamLife);
        Assert.Equal(text is null ? null : UITexts.Say(text), fight.noticeObject.Active ? fight._notice.Text : null);
    }

    /// <summary>The button glowed, and the press was met with silence.</summary>
    [Fact]
    public void Whoever_wants_a_great_skill_on_a_tricycle_reads_why_it_waits()
    {
        var fight = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        Me!.EmptyPockets();
        Me.PickUpTargetProp(Tricycle, "bike", 1);
        Tap(Key.O);
        Loop.Run(1.5);
        Me._humanActor._energy = Me._humanActor._maxEnergy;
        Tap(Key.X);
        Loop.Run(1.5);
        Assert.True(Me.EnergyIsFull());
        Assert.Equal(UITexts.Say("Fight_SkillWaits"), fight._notice.Text);
    }

    /// <summary>On a gamepad nothing but a moment's twitch of the bar answered.</summary>
    [Fact]
    public void Whoever_wants_a_great_skill_too_early_reads_once_what_fills_it()
    {
        var fight = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        Me!._humanActor._energy = 0;
        Loop.Run(0.5);
        Tap(Key.X);
        Assert.True(fight.noticeObject.Active);
        Assert.Equal(UITexts.Say("Fight_SkillCharges"), fight._notice.Text);
        UIEvents.OnSkillEnergyChanged?.Invoke(100);
        Assert.False(fight.noticeObject.Active);
        Me._humanActor._energy = 0;
        Loop.Run(4);
        Tap(Key.X);
        Assert.False(fight.noticeObject.Active);
    }

    /// <summary>The blow that floors somebody may fill it, which they heard only in their sleep.</summary>
    [Fact]
    public void Whoever_wakes_with_a_full_great_skill_isnt_told_to_fill_it()
    {
        var fight = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        var actor = Me!._humanActor;
        actor._energy = actor._maxEnergy / 2;
        Loop.Run(0.5);
        actor.KnockOut();
        actor._energy = actor._maxEnergy;
        Loop.Run(0.5);
        actor.RecoverLife();
        Loop.Run(3);
        Tap(Key.X);
        Assert.NotEqual(UITexts.Say("Fight_SkillCharges"), fight._notice.Text);
    }

    [Fact]
    public void Whoever_hammers_on_while_their_great_skill_strikes_isnt_told_to_fill_it()
    {
        var fight = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        Me!._humanActor._energy = Me._humanActor._maxEnergy;
        Loop.Run(0.5);
        for (int press = 0; press < 8; press++)
        {
            Tap(Key.X);
            Loop.Run(0.2);
            Assert.False(fight.noticeObject.Active);
        }
    }

    /// <summary>Their next body begins anew, and what they read then is how long that takes.</summary>
    [Fact]
    public void Whoever_is_out_isnt_told_to_fill_their_great_skill()
    {
        var fight = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        Me!._humanActor._energy = 0;
        Me._puppet.Stand(new(0, -30, 60), 0);
        Play.Until(() => Me?.ContainStatus(BaseStatus.bsDead) == true);
        fight.noticeObject.Active = false;
        Tap(Key.X);
        Assert.False(fight.noticeObject.Active);
    }

    /// <summary>Whoever hung on the edge lost the words that tell how to get up in the same way.</summary>
    [Theory]
    [InlineData("ice", "Fight_Stiff")]
    [InlineData("bubble", "Fight_Bubble")]
    public void Whoever_wants_a_great_skill_in_vain_goes_on_reading_what_holds_them(string plight, string text)
    {
        var fight = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        StateParade.States[plight](Me!, 5);
        Loop.Run(0.5);
        Tap(Key.X);
        Loop.Run(1.5);
        Assert.Equal(UITexts.Say(text), fight._notice.Text);
    }

    [Fact]
    public void A_dummy_that_is_told_to_calm_down_lets_go()
    {
        var dummy = HumanData.GetHumanController(HumanData.currentPlayerGroupID, UISinglePlayerData.LOCAL_PRACTICE_NPC_UID)!;
        SceneTree.FindObject("runNPCAIMark")!.GetInParents<UIButton>()!.Click();
        Play.Until(dummy.IsGrabbing, 60, "its grip");
        SceneTree.FindObject("puseNPCAIMark")!.GetInParents<UIButton>()!.Click();
        Loop.Run(0.1);
        Assert.Equal((false, false), (dummy.IsGrabbing(), dummy.IsAIEnabled()));
    }

    [Fact]
    public void A_bomb_counts_its_seconds_for_all_to_see_until_it_goes_off()
    {
        Tap(Key.O);
        var seconds = SceneTree.FindAny<UIBombPropHud>();
        Assert.Equal("3", seconds?.countdownText.Text);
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
        UIEvents.OnResetButtons!();
        main.Get<HoldButton>()!.OnPointerDown(new PointerData(0));
        Assert.Equal((FightButton.Main, "Fist", false), (Me.Get<HumanInputHandler>()!.Held, main.Get<UIGraphic>()!.Picture, SceneTree.FindAny<UIMainButton>()!._ammunitionText.Owner.Active));
    }

    [Fact]
    public void Keys_pressed_in_the_bar_are_not_the_puppets_when_they_come_up()
    {
        Tap(Key.Escape, Key.O);
        Assert.Null(SceneTree.FindAny<UIBombPropHud>());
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
        Assert.Equal(FightButton.ItemStick, hands.Held);
        Loop.Run(3.2);
        main.OnPointerUp(new PointerData(0));
        Assert.Null(hands.Held);
    }

    [Fact]
    public void Each_sticker_has_pictures_and_moves_over_the_puppet()
    {
        var nothing = IconBook.Find("emoji/nothing");
        Assert.All(EmoticonStaticData.EmoticonList.SelectMany(sticker => sticker.Film), picture => Assert.NotEqual(nothing, IconBook.Find(picture)));

        Me!.ShowSticker(EmoticonStaticData.EmoticonList[0].ID);
        var film = ((UIPlayerHud)Me.theUIPlayerHUD!).sticker.Get<UIFightEmoticon>()!.umovie;
        var seen = new List<string>();
        for (int i = 0; i < 50; i++, Loop.Tick()) seen.Add(film.Get<UIImage>()!.Sprite);
        Assert.Equal(EmoticonStaticData.EmoticonList[0].Film, seen.Distinct());
        Loop.Run(2);
        Assert.False(film.Owner.IsActive);
    }

    /// <summary>Whoever pressed in the moment of their return crawled about until they pressed once more.</summary>
    [Fact]
    public void A_button_that_went_down_for_the_body_before_comes_up_for_the_new_one()
    {
        Devices.Post(new KeyEvent(Key.L, true));
        Loop.Run(0.1);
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
        before._humanActor._energy = before._humanActor._maxEnergy;
        before.OnCharacterDead();
        Play.Until(() => !before.Exists());
        Devices.Post(new KeyEvent(Key.X, false));
        Play.Until(() => Me is { } me && me != before && me.Get<HumanInputHandler>() is not null);
        bool hasCast = false;
        for (int tick = 0; tick < 25; tick++, Loop.Tick()) hasCast |= Me!.IsCastingSkill();
        Assert.Equal((true, false), (Me!.IsBoosting, hasCast));
        foreach (var key in (Key[])[Key.D, Key.J]) Devices.Post(new KeyEvent(key, false));
        Loop.Run(1);
        Assert.False(Me.IsBoosting);
    }

    [Fact]
    public void A_reward_fills_the_bar_to_what_the_puppet_can_take()
    {
        var mark = (UIPlayerHud)Me!.theUIPlayerHUD!;
        Me._humanActor.DecreaseHp(50);
        Me._humanActor.IncreaseHp(20);
        mark.PopUpDamage(-20, true);
        Assert.Equal(50f / 120, mark._slider.Value, 0.01f);
        Loop.Run(1.1);
        Assert.Equal(70f / 120, mark._slider.Value, 0.01f);
    }

    [Fact]
    public void A_potion_right_after_a_crash_leaves_no_full_bar_over_the_head()
    {
        var mark = (UIPlayerHud)Me!.theUIPlayerHUD!;
        Me._humanActor.DecreaseHp(30);
        Loop.Run(0.3);
        Assert.True(mark._slider.Owner.Active);
        Me._humanActor.IncreaseMaxHP(1.5f);
        Loop.Run(2);
        Assert.False(mark._slider.Owner.Active);
    }

    /// <summary>Their name came back with their colours.</summary>
    [Fact]
    public void No_name_is_over_whoever_dies_unseen()
    {
        var rival = HumanData.GetAllHumanControllerInGroupID(HumanData.currentPlayerGroupID).First(human => human != Me);
        var mark = (UIPlayerHud)rival.theUIPlayerHUD!;
        rival._puppet.Stand(Me!.Position - new Vector3(1, 0.5f, 0), 0);
        Loop.Run(0.5);
        Assert.True(mark._userName.Owner.Active);
        StateParade.States["invisible"](rival, 5);
        Loop.Run(1);
        rival.OnCharacterDead();
        Loop.Run(1);
        Assert.False(mark._userName.Owner.Active);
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
        Assert.True(way.Value > 0.05f);
        for (int i = 0; i < 100 && mark.wakeUp.Active; i++) Tap(Key.Space);
        Assert.False(mark.wakeUp.Active);
    }

    /// <summary>The edge of the trampoline, as high as a thumb, held one of ten, and they walked on the spot until they went back.</summary>
    [Fact]
    public void Whoever_begins_to_run_right_before_a_low_step_gets_over_it()
    {
        const float BeforeTrampoline = -6;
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
            mark.Owner.Position -= part.WorldCentre;
            Assert.True(UIFocus.MayPlay(), part.Owner.Name);
        }
    }

    /// <summary>They pressed everything, and no button told that none would help.</summary>
    [Theory]
    [InlineData("ice", false, "Fight_Stiff")]
    [InlineData("stone", false, "Fight_Stiff")]
    [InlineData("stone", true, "Fight_Stiff")]
    [InlineData("blind", false, "Fight_Blind")]
    [InlineData("blind", true, "Fight_Blind")]
    public void Whoever_can_do_nothing_reads_that_it_wears_off(string state, bool isGuest, string notice)
    {
        var fight = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        StateParade.States[state](Me!, 5);
        if (isGuest) StatusMirror.Show(Me!, StatusMirror.Of(Me!)); // they know no more than this
        Loop.Run(0.5);
        Assert.Equal((true, UITexts.Say(notice)), (fight.noticeObject.Active, fight._notice.Text));
    }

    /// <summary>They jumped again and again until their hands were tired.</summary>
    [Theory]
    [InlineData(-1, 0, true)]
    [InlineData(0.2f, 0, false)] // holds on to somebody on the stage
    [InlineData(-1, -4, false)] // falls with somebody
    public void Whoever_hangs_below_the_edge_reads_how_to_get_up(float height, float speed, bool isTold)
    {
        var fight = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        Me!._puppet.Stand(new(0, height, 20), yaw: 0);
        foreach (var muscle in Me._puppet.muscles) muscle.body.Velocity = new(0, speed, 0);
        Me.Mirror([], holdsLeft: true, holdsRight: false, isGrounded: false);
        Loop.Tick();
        Assert.Equal(isTold, fight._notice.Text == UITexts.Say("Fight_Hangs"));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(-3, false)]
    public void Nobody_is_cheered_while_they_fall(float height, bool isCheered)
    {
        var fight = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        Me!._puppet.Stand(new(0, height, height < 0 ? 20 : 0), yaw: 0);
        Loop.Tick();
        UIEvents.OnCauseDamage?.Invoke();
        Assert.Equal(isCheered, fight._information.Owner.Active);
    }

    /// <summary>The ring of the great skill emptied, and told how far they were from waking, as the bar does.</summary>
    [Fact]
    public void A_sleepers_great_skill_stays_as_full_as_it_was()
    {
        var skill = SceneTree.FindAny<UISkillButton>()!;
        Me!._humanActor.KnockOut();
        for (int i = 0; i < 100 && Me.ContainStatus(BaseStatus.bsUnconcious); i++)
        {
            Tap(Key.Space);
            Assert.Equal(1, skill._energy.FillAmount);
        }
        Assert.True(skill._readyObject.Active);
    }

    /// <summary>Who had woken up while their line was gone read on that they were waking, and no cheer came any more.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Whoever_comes_back_into_a_match_reads_what_the_bar_tells_by_now(bool isAsleep)
    {
        var fight = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        if (isAsleep) Me!._humanActor.KnockOut();
        UIEvents.OnSetWakeUpWarningVisibility?.Invoke(!isAsleep); // the last that they heard
        UIEvents.OnResetButtons?.Invoke();
        Assert.Equal(UITexts.Say(isAsleep ? "Fight_Waking" : "Setting_Skill"), fight.energyName.Text);
    }

    /// <summary>Where hammering helps nobody, it wasn't worth reading.</summary>
    [Fact]
    public void Sleepers_who_fall_to_their_end_arent_told_to_wake()
    {
        Me!._humanActor.KnockOut();
        Loop.Run(0.2);
        var mark = (UIPlayerHud)Me.theUIPlayerHUD!;
        Assert.True(mark.wakeUp.Active);
        Me._puppet.Stand(new(0, -3, -30), 0);
        Loop.Run(0.05);
        Assert.False(mark.wakeUp.Active);
    }

    [Fact]
    public void Signs_follow_the_device_in_use()
    {
        Tap(Key.D);
        Assert.Equal(DeviceKind.Keys, Devices.InUse);
        Devices.Post(new PadAxisEvent(0, PadAxis.LeftX, 0.1f)); // a stick that rests
        Loop.Run(0.1);
        Assert.Equal(DeviceKind.Keys, Devices.InUse);
        Devices.Post(new PadButtonEvent(0, PadButton.South, true));
        Devices.Post(new PadButtonEvent(0, PadButton.South, false));
        Loop.Run(0.5);
        Assert.Equal(DeviceKind.Pad, Devices.InUse);
        float small = SceneTree.FindObject("_controls")!.LocalScale.X;
        Devices.Post(new PointerEvent(1, PointerMove.Pressed, new(300, 600)));
        Devices.Post(new PointerEvent(1, PointerMove.Released, new(300, 600)));
        Loop.Run(0.5);
        Assert.Equal(DeviceKind.Touch, Devices.InUse);
        Assert.Equal(1, SceneTree.FindObject("_controls")!.LocalScale.X, 0.01f);
        Assert.True(small < 0.7f);
    }

    [Theory]
    [InlineData(160, 0)]
    [InlineData(400, 1)]
    public void Nobody_s_name_shines_through_the_list_of_points(float across, float alpha)
    {
        UIFightData.RecentGameType = GameManager.GameType.Point;
        UIViewManager.Instance.OpenUI(UINames.UIFightScore);
        UIEvents.OnUpdateScores?.Invoke([new("Ann")]);
        var decoy = SceneTree.Create("decoy");
        var mark = SceneTree.FindAny<UIHudManager>()!.AddHud<UIPlayerHud>("UIPlayerHud", decoy);
        mark.SetInformation(Me!, decoy);
        var places = from x in Enumerable.Range(-50, 100) from y in Enumerable.Range(-10, 40) select new Vector3(x, y, 0) / 4;
        PutTo(places.MinBy(place => Vector2.Distance(PutTo(place), new(across, 115))));
        Assert.Equal(alpha, mark.Get<CanvasGroup>()!.Alpha);

        Vector2 PutTo(Vector3 place)
        {
            decoy.Position = place;
            mark.FindPlace();
            return mark.Place ?? default;
        }
    }

    /// <summary>At the back of the stage, below the score, whoever sent one saw nothing of it.</summary>
    [Fact]
    public void Ones_own_sticker_is_seen_everywhere_below_the_score()
    {
        UIFightData.RecentGameType = GameManager.GameType.TeamLife;
        var score = ((UIFightScore)UIViewManager.Instance.OpenUI(UINames.UIFightScore)!)._team.Get<RectTransform>()!;
        Me!.ShowSticker(EmoticonStaticData.EmoticonList[0].ID);
        Loop.Run(0.5);
        var mark = (UIPlayerHud)Me.theUIPlayerHUD!;
        var bubble = mark.sticker.Get<UIFightEmoticon>()!.bubble.Get<RectTransform>()!;
        var place = SceneTree.Create("place");
        for (float height = -3; height < 5; height += 0.1f)
        {
            (place.Position, mark.Target) = (new(0, height, 0), place);
            mark.FindPlace();
            mark.SyncPosition();
            float gap = score.WorldCentre.Y - score.Size.Y / 2 - (bubble.WorldCentre.Y + bubble.Size.Y / 2);
            Assert.True(gap > -1 && mark.sticker.Get<CanvasGroup>()!.Alpha == 1, $"{gap} at {height}");
            float tail = bubble.WorldCentre.Y - bubble.Size.Y / 2, name = mark._userName.Rect.WorldCentre.Y;
            Assert.True(name < tail || mark._userName.Get<CanvasGroup>()!.Alpha == 0, $"the name lies over it at {height}");
        }
    }

    /// <summary>Over whoever was thrown up, half of them was above the screen.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Stickers_and_crowns_are_whole_wherever_their_puppet_is_in_the_picture(bool wearsCrown)
    {
        var rival = HumanData.GetAllHumanControllerInGroupID(HumanData.currentPlayerGroupID).First(human => human != Me);
        rival.ShowSticker(EmoticonStaticData.EmoticonList[0].ID);
        Loop.Run(0.5);
        var mark = (UIPlayerHud)rival.theUIPlayerHUD!;
        mark.ResetCrown(wearsCrown ? 0 : 1);
        Loop.Run(0.1);
        var bubble = mark.sticker.Get<UIFightEmoticon>()!.bubble.Get<RectTransform>()!;
        var crown = mark.Crown.Get<RectTransform>()!;
        var place = SceneTree.Create("place");
        int seen = 0;
        foreach (float across in (float[])[-8, -4, 0, 4, 8])
            for (float height = -3; height < 8; height += 0.25f)
            {
                (place.Position, mark.Target) = (new(across, height, 0), place);
                mark.FindPlace();
                mark.SyncPosition();
                var (head, middle) = (Stage.OnScreen(place.Position + new Vector3(0, 1.82f, 0))!.Value, UIScreen.ToPixels(bubble.WorldCentre));
                if (head != Vector2.Clamp(head, default, Devices.ScreenSize)) continue;
                seen++;
                var room = Vector2.Min(middle, Devices.ScreenSize - middle) - bubble.Size / 2 * UIScreen.Scale;
                Assert.True(room.X > -1 && room.Y > -1, $"{room} at {head}");
                if (wearsCrown) Assert.InRange(UIScreen.ToPixels(crown.WorldCentre).Y, 0, Devices.ScreenSize.Y - crown.Size.Y / 2 * UIScreen.Scale + 1);
            }
        Assert.True(seen > 50);
    }

    [Fact]
    public void Names_in_a_scuffle_climb_above_each_other()
    {
        var names = SceneTree.FindAny<UIHudManager>()!;
        UIPlayerHud[] scuffle = [.. Enumerable.Range(0, 3).Select(_ => names.AddHud<UIPlayerHud>("UIPlayerHud", Me!.Owner))];
        foreach (var name in scuffle) name.SetInformation(Me!);
        Loop.Run(1);
        float[] heights = [.. scuffle.Select(name => name.Get<RectTransform>()!.WorldCentre.Y).Order()];
        Assert.All(heights.Skip(1).Zip(heights), pair => Assert.True(pair.First - pair.Second > 25));
    }

    /// <summary>Half of it shone through, or was cut off.</summary>
    [Theory]
    [InlineData(0)]     // those below the score climbed behind it
    [InlineData(6)]
    public void No_name_of_a_scuffle_is_behind_the_score_or_the_news(float across)
    {
        UIFightData.RecentGameType = GameManager.GameType.TeamLife;
        var score = (UIFightScore)UIViewManager.Instance.OpenUI(UINames.UIFightScore)!;
        var news = (UIFightKillEvent)UIViewManager.Instance.OpenUI(UINames.UIFightKillEvent)!;
        var rival = HumanData.GetAllHumanControllerInGroupID(HumanData.currentPlayerGroupID).First(human => human != Me);
        var (place, names, seen) = (SceneTree.Create("place"), SceneTree.FindAny<UIHudManager>()!, new HashSet<float>());
        UIPlayerHud[] scuffle = [.. Enumerable.Range(0, 5).Select(_ => names.AddHud<UIPlayerHud>("UIPlayerHud", place))];
        foreach (var name in scuffle) name.SetInformation(rival, place);
        for (float height = -1; height < 4; height += 0.5f)
        {
            place.Position = new(across, height, 0);
            ActorEvents.OnActorStaminaChanged!.Invoke(rival.GetActorGroupID(), rival.GetActorUID(), new(50, 5, false)); // else nobody names a rival
            UIEvents.OnAddSpecialKillEvent!.Invoke(new(HumanData.currentPlayerGroupID, -1, [new(rival.GetActorUID(), 1, "HIT")], rival.GetActorUID(), 0));
            Loop.Run(0.5);
            RectTransform[] covers = [score._team.Get<RectTransform>()!, .. news.Owner.GetAllInChildren<UIFightNormalKillEventInfo>().Where(row => row.Owner.IsActive).Select(row => row.Get<RectTransform>()!)];
            foreach (var name in scuffle)
            {
                float alpha = name.Get<CanvasGroup>()!.Alpha;
                seen.Add(alpha);
                var box = UIBox.Of(name._userName.Owner.Get<RectTransform>()!);
                if (alpha > 0) Assert.DoesNotContain(covers, cover => box.IsInRowOf(UIBox.Of(cover)) && box.IsInColumnOf(UIBox.Of(cover)));
            }
        }
        Assert.Equal(2, seen.Count);
    }

    static void Tap(params Key[] keys)
    {
        foreach (var key in keys)
        {
            Devices.Post(new KeyEvent(key, true));
            Devices.Post(new KeyEvent(key, false));
            Loop.Run(0.1);
        }
    }
}
