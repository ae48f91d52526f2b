using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Net;
using Knockabout.Match.Rules;
using Knockabout.Match.Tools;

namespace Knockabout.Client.Tests.Screens;

/// <summary>What a fight tells whoever wants something in vain, is held by something or has lost something.</summary>
public sealed class FightNoticeTests : PracticeGame
{
    const int Peels = 20100, Bomb = 10100, Tricycle = 11100;

    /// <summary>They looked for their prop, and for the glowing button.</summary>
    [Theory]
    [InlineData(Peels, 100, "Fight_LostBoth")]
    [InlineData(Peels, 10, "Fight_LostProp")]
    [InlineData(Bomb, 10, "Fight_LostProp")] // only in a bomb match the next one comes by itself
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

    /// <summary>"Why did my own friend get a K.O.?"</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_is_thrown_off_by_their_own_side_reads_that_blows_meet_friends(bool isMate)
    {
        var fight = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        HumanActor me = Me!._humanActor, other = new(me._groupID, "Ann", "Ann", 10001, me.GetTeamID() + (isMate ? 0u : 1u), 0);
        HumanData.AddPlayerData(other, me._groupID);
        Me.EmptyPockets();
        UIEvents.OnSkillEnergyChanged?.Invoke(100);
        UIEvents.OnAddSpecialKillEvent?.Invoke(new GameEvents.SpecialKillEventInfo(me._groupID, -1, [new("Ann", 1, "HIT")], me.GetUID(), 0));
        UIEvents.OnChangeFightState?.Invoke(GameManager.GameState.CombatSpectator, GameManager.GameType.TeamLife);
        Loop.Run(2);
        Assert.Equal(UITexts.Say("Fight_LostCharge"), fight._notice.Text); // it took that away before anybody had read it
        Loop.Run(1.5);
        Assert.Equal(isMate, fight._notice.Text == UIUtilities.Say("Fight_ByMate", "Ann"));
    }

    /// <summary>"Charges anew", they read, and a second later it was full.</summary>
    [Fact]
    public void Who_falls_behind_a_goal_isnt_told_of_a_charge_that_the_kick_off_gives_back()
    {
        var fight = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        Me!.EmptyPockets();
        foreach (bool isBehindGoal in (bool[])[true, false])
        {
            if (isBehindGoal) UIEvents.OnAddSpecialKillEvent?.Invoke(new GameEvents.SpecialKillEventInfo(1, 8, [], "", 0));
            else UIEvents.OnStartKickBall?.Invoke();
            fight.noticeObject.Active = false;
            UIEvents.OnSkillEnergyChanged?.Invoke(100);
            UIEvents.OnChangeFightState?.Invoke(GameManager.GameState.Combat, GameManager.GameType.TeamFootBallMatch);
            UIEvents.OnChangeFightState?.Invoke(GameManager.GameState.CombatSpectator, GameManager.GameType.TeamFootBallMatch);
            Assert.Equal(!isBehindGoal, fight.noticeObject.Active);
        }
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

    /// <summary>A giant pressed for the duck in vain, and so did who still held another gun.</summary>
    [Theory]
    [InlineData(false, false, false)]
    [InlineData(true, false, true)]
    [InlineData(true, true, false)] // it would lie over the winners
    public void Whoever_wants_a_prop_with_hands_too_big_reads_why_it_waits(bool isGiant, bool isOver, bool isTold)
    {
        const int Duck = 30800;
        var fight = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        Me!.EmptyPockets();
        Me.PickUpTargetProp(Duck, "duck", 1);
        if (isGiant) Me.AddStatus(BaseStatus.ssEnlarge);
        Tap(Key.O);
        Me.AllowInput = !isOver;
        Loop.Run(1.5);
        Assert.Equal(isTold, fight.noticeObject.Active && fight._notice.Text == UITexts.Say("Fight_PropWaits"));
    }

    /// <summary>Each press began the wait for an answer anew. Later the words began anew each second, and kept all other news waiting.</summary>
    [Fact]
    public void Whoever_hammers_for_a_prop_on_a_tricycle_reads_once_why_it_waits()
    {
        int told = 0;
        var fight = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        UIEvents.ChangeFightButtonState += (button, _, _) => told += button == BaseStatus.bsInstantProp ? 1 : 0;
        Me!.EmptyPockets();
        Me.PickUpTargetProp(Tricycle, "bike", 1);
        for (int press = 0; press < 6; press++)
        {
            Tap(Key.O);
            Loop.Run(0.5);
        }
        Assert.Equal((true, 1), (fight.noticeObject.Active, told));
        Assert.Equal(UITexts.Say("Fight_PropWaits"), fight._notice.Text);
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

    /// <summary>"LAST FALL!" was gone before anybody could read what it means.</summary>
    [Fact]
    public void News_of_the_fight_dont_wait_for_advice()
    {
        var fight = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        Me!._humanActor._energy = 0;
        Loop.Run(0.5);
        Tap(Key.X);
        UIEvents.OnOvertime!.Invoke(60);
        Assert.Equal(UITexts.Say("Fight_SuddenNote"), fight._notice.Text);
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
    [InlineData("ice", Key.X, "Fight_Stiff")]
    [InlineData("bubble", Key.X, "Fight_Bubble")]
    [InlineData("stone", Key.O, "Fight_Stiff")]
    public void Whoever_wants_a_skill_or_prop_in_vain_goes_on_reading_what_holds_them(string plight, Key wanted, string text)
    {
        var fight = (UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!;
        StateParade.States[plight](Me!, 5);
        Loop.Run(0.5);
        Tap(wanted);
        Loop.Run(1.5);
        Assert.Equal(UITexts.Say(text), fight._notice.Text);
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

    /// <summary>Only the score changed, and nobody knew why everybody stood at the kick-off again. An ordinary deed would lie over how to wake.</summary>
    [Theory]
    [InlineData(7, false)]
    [InlineData(8, true)]
    [InlineData(9, true)]
    public void Sleepers_hear_of_goals_at_the_side(int news, bool isTold)
    {
        var feed = (UIFightKillEvent)UIViewManager.Instance.OpenUI(UINames.UIFightKillEvent)!;
        Me!._humanActor.KnockOut();
        Loop.Run(0.2);
        UIEvents.OnAddSpecialKillEvent?.Invoke(new GameEvents.SpecialKillEventInfo(Me._humanActor.GetGroupID(), news, [new(Me._humanActor.GetUID(), 1, "HIT")], "", 0));
        Loop.Run(0.4);
        Assert.Equal(isTold, feed._specialKillEventObject.Active);
        Assert.Equal(isTold, feed._specialKillEventObject.Get<RectTransform>()!.AnchoredPosition.X > 200);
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
}
