/*
 * Leads the guide's finger through a running lobby. A test first writes which steps are learnt and
 * what the player owns, then starts the guide or opens the screen that sets it off, presses what
 * the finger points at, and checks the finger, the ring or the record of finished steps. Guide,
 * player data and views are reached through static state, so the learnt steps have to be written
 * before the guide is asked. The helpers at the end fill the chest shelf, tap the gamepad and find
 * out where the finger is.
 */
using System.Numerics;
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>The finger leads over several screens.</summary>
public sealed class GuideTourTests : FlowGame
{
    const int Cake = 15005;

    protected override int Purse => 1000;

    /// <summary>"Nice to meet you!" was said in the dark.</summary>
    [Fact]
    public void The_guide_darkens_no_notice()
    {
        // The notice is shown first and the guide opened after it, yet the guide must come earlier
        // among the siblings. The range includes both ends, hence the minus one.
        var notice = UIMessageBoxToast.Show("Hi")!;
        var guide = UIViewManager.Instance.OpenUI(UINames.UINewbieGuide)!;
        Assert.InRange(guide.Owner.SiblingIndex, 0, notice.Owner.SiblingIndex - 1);
    }

    [Fact]
    public void New_clothes_are_shown_in_the_wardrobe_once()
    {
        // Steps in this list count as learnt, so they can't start in place of the wardrobe's.
        UINewbieGuideData.TutorialStep = "[10001,10002,10006,10008,10009,10010]";
        RoleSkin[] hats = [.. RoleSkinStaticData.RoleSkinList.Where(skin => skin.SubType == SkinSubTypes.Decorate_Head && !RoleSkinStaticData.CheckIsDefaultSkin(skin)).Take(2)];
        var hat = hats[0];
        UIPlayerData.RoleSkinData.ChangeData([.. hats.Select(skin => new RolePuppetSkinView { TemplateId = skin.ID })]); // whoever wears one knows where the other is
        var puppet = UIPlayerData.PuppetData.PuppetList[0];
        puppet.skins[SkinSubTypes.Decorate_Head] = hat.ID;
        // With one of the two hats on, nothing may start. Taking it off is the only change before
        // the next call, so the hat alone decides.
        Assert.False(NewbieGuideManager.Instance.CheckAndStartOnUIMain());
        puppet.skins.Remove(SkinSubTypes.Decorate_Head);
        Assert.True(NewbieGuideManager.Instance.CheckAndStartOnUIMain());

        // This waits only until the finger is shown. The check that follows runs no further
        // frames, so a finger still on its way to the button would fail it.
        AwaitFinger();
        Assert.True(PointsAt("roleSkinButtonObject"), "it flies in from a corner");
        // The words lie beside the doors, and not over the next one.
        Assert.True(SceneTree.FindObject("tipArea")!.Get<RectTransform>()!.WorldCorners()[0].X > Find("noticeButtonObject")!.Get<RectTransform>()!.WorldCorners()[2].X);
        Press("roleSkinButtonObject");
        Play.Until(() => IsOpen(UINames.UIRoleMain), what: "the wardrobe");
        AwaitFinger();
        Press("skinButtonObject");
        // The step is recorded only some time after the last press, so the record is awaited
        // first, and the guide then gets a moment to close.
        Play.Until(() => UINewbieGuideData.FinishedNewbieGuideList.Contains((int)NewbieGuideStep.ToRoleSkinScene), seconds: 5, "the record");
        Loop.Run(0.1);
        Assert.False(IsOpen(UINames.UINewbieGuide));
    }

    /// <summary>It used to point there the whole evening: something to collect lies there after nearly every match.</summary>
    [Fact]
    public void Whoever_has_been_where_gifts_wait_is_not_led_there_again()
    {
        UINewbieGuideData.TutorialStep = "[10001,10002,10007,10009,10010]";
        UIPlayerData.ActivitiesData.GetUIPlayerActivityByID(2000001)!.ChangeData("999999", rewardsFlag: false);
        Assert.True(NewbieGuideManager.Instance.CheckAndStartOnUIMain());
        Play.Until(() => PointsAt("noticeButtonObject"), seconds: 10, "the finger");
        Press("noticeButtonObject");
        Loop.Run(0.1);
        UIViewManager.Instance.DestroyUI(UINames.UINotice);
        // Nothing but the visit lies between the start that succeeded and this one, so having been
        // there is what must hold the step back.
        Assert.False(NewbieGuideManager.Instance.CheckAndStart(NewbieGuideStep.ToActivityScene));
        Assert.False(PointsAt("noticeButtonObject"));
    }

    /// <summary>The finger pointed at the wardrobe from then on, as what is in the pocket can't be put there.</summary>
    [Fact]
    public void Whoever_has_filled_their_pocket_already_isnt_shown_how()
    {
        const int pocket = (int)NewbieGuideStep.EquipPropInRoleScene;
        UINewbieGuideData.TutorialStep = "[10001,10002,10006,10007,10008,10009]";
        UIPlayerData.BaseData.BattleTimesDic[(int)WarType.Rank] = new() { WinTimes = 7 };
        Lobby.Request<BuyGoodsResponse>(new BuyGoodsRequest { GoodsMap = { [Cake] = 1 } }, answer => Lobby.Apply(answer, Told.Not));
        Play.Until(() => UIPlayerData.PropData.isOwn, seconds: 5, "a cake");
        // The step is due while the cake is owned but not yet in the pocket. This shows that the
        // refusal below comes from PropID and not from the wins or the learnt steps.
        Assert.True(NewbieGuideManager.CheckIfCanStartNewbieGuide(NewbieGuideStep.EquipPropInRoleScene));
        UIPlayerData.BaseData.PropID = Cake;
        Assert.False(NewbieGuideManager.Instance.CheckAndStart(NewbieGuideStep.EquipPropInRoleScene));
        // The refused start also writes the step down as finished, so emptying the pocket later
        // doesn't bring the lesson back.
        Assert.Contains(pocket, UINewbieGuideData.FinishedNewbieGuideList);
    }

    [Fact]
    public void The_first_chest_is_opened_at_the_finger_and_never_taught_again()
    {
        // A whole match is played before the shop is opened, from the quick start to the results
        // and back to the lobby.
        UINewbieGuideData.TutorialStep = "[10001,10009]";
        Press("quickStartObject");
        Await(UINames.UIMatchConfirm, "_okButton");
        Press("_okButton");
        TakePuppet();
        EndFight();
        LeaveResults();
        AwaitLobby();

        SceneTree.FindAny<UIMain>()!.OnClickShopBtn();
        Play.Until(() => IsOpen(UINames.UIShop), what: "the shop");
        SceneTree.FindAny<UIShop>()!.OpenShopView(UIShop.ViewNames.Treasure, null, true);
        // The order counts: each press must bring the finger to the next control, and the step is
        // recorded after the third.
        foreach (var control in new[] { "guideChest", "openBtnTransform", "leftBtnTransform" })
        {
            Play.Until(() => PointsAt(control), seconds: 10, $"the finger at {control}");
            Press(control);
        }
        Play.Until(() => UINewbieGuideData.FinishedNewbieGuideList.Contains((int)NewbieGuideStep.OpenChest), seconds: 5, "the record");
    }

    /// <summary>It pointed at whatever came to lie there, and beyond the list at nothing.</summary>
    [Fact]
    public void The_finger_goes_with_a_chest_that_scrolls_away()
    {
        ShowChests();
        var list = SceneTree.FindObject("guideChest")!.GetInParents<UIScroll>()!;
        // Away comes first, so the second round proves that the finger returns with the chest.
        // PointsAt is also false for a finger that is shown elsewhere, so its being hidden is
        // checked separately.
        foreach (bool isAway in new[] { true, false })
        {
            list.Offset = isAway ? new(0, 1000) : default;
            Loop.Run(0.1);
            Assert.Equal(!isAway, PointsAt("guideChest"));
            Assert.Equal(!isAway, SceneTree.FindAny<UINewbieGuide>()!.fingerAndTip.Owner.Active);
        }
    }

    /// <summary>The words lay over the chest below, and whoever had a gamepad didn't see that they were there.</summary>
    [Fact]
    public void Words_of_the_finger_hide_no_ring_of_a_gamepad()
    {
        ShowChests();
        // A press on the pad comes first, so that the lobby is being played by gamepad when the
        // ring is moved.
        Devices.Post(new PadButtonEvent(0, PadButton.Down, true));
        Loop.Tick();
        var first = Find("guideChest")!;
        var below = UIReach.Next(first, -Vector2.UnitY);
        // The words vanish while the ring is on the chest beneath them and return when it goes
        // back to the first. Selecting the lower chest first makes the second round a real change.
        foreach (var (chest, alpha) in new[] { (below, 0f), (first, 1) })
        {
            UIFocus.Select(chest);
            Loop.Run(0.1);
            Assert.Equal(alpha, SceneTree.FindObject("tipArea")!.Get<CanvasGroup>()!.Alpha);
        }
    }

    [Fact]
    public void The_pass_is_explained_at_the_first_look()
    {
        UINewbieGuideData.TutorialStep = "[10001]";
        UIViewManager.Instance.OpenUI(UINames.UIBattlePass);
        // Opening the page is enough to bring the tip; no start is called here. The last check
        // holds both when the guide is gone and when it stays with its tip hidden.
        Play.Until(() => SceneTree.FindAny<UINewbieGuide>() is { tipObj.Active: true }, seconds: 5, "the tip");
        SceneTree.FindAny<UINewbieGuide>()!.tipObj.GetInChildren<UIButton>()!.Click();
        Loop.Run(0.1);
        Assert.Contains((int)NewbieGuideStep.BattlePass, UINewbieGuideData.FinishedNewbieGuideList);
        Assert.False(SceneTree.FindAny<UINewbieGuide>() is { tipObj.Active: true });
    }

    /// <summary>They pressed up and A, and stood among the modes: the tip in the pass had taken the ring from the lobby, and the finger took it to PLAY.</summary>
    [Fact]
    public void Whoever_comes_back_from_the_first_look_at_the_pass_goes_on_where_they_were()
    {
        UINewbieGuideData.TutorialStep = "[10001,10002,10009]";
        UIPlayerData.BaseData.BattleTimesDic[(int)WarType.Rank] = new() { WinTimes = 3 };
        UICommonData.IsPopUp = true; // no calendar over it
        Tap(PadButton.Left);
        // The ring is put on the season's button, which the next tap presses. The same button must
        // hold it at the end.
        UIFocus.Select(SceneTree.FindAny<UIMain>()!._seasonText.Owner.GetInParents<UIButton>());
        Tap(PadButton.South);
        Play.Until(() => UIViewManager.Instance.HasDialog, seconds: 5, "the first gift");
        while (UIFocus.Current?.Owner.Name != "rewardToggle") Tap(PadButton.South); // and the tip
        Tap(PadButton.East);
        // The finger has to be out before the ring is checked, since its coming is what could draw
        // the ring away.
        AwaitFinger();
        Assert.Equal(SceneTree.FindAny<UIMain>()!._seasonText.Owner.GetInParents<UIButton>(), UIFocus.Current);
    }

    /// <summary>A shelf of several rows, with the finger at its first chest.</summary>
    static void ShowChests()
    {
        const int smallChest = 10014;
        UINewbieGuideData.TutorialStep = "[10001,10009]";
        // Item 1 is the first parcel and items 2 to 7 are small chests. The chest data below uses
        // the same seven ids.
        UIPlayerData.BagData.Init([.. Enumerable.Range(1, 7).Select(id => new ItemView { Id = id, TemplateId = id == 1 ? ItemStaticData.FirstParcelID : smallChest, Count = 1 })]);
        SceneTree.FindAny<UIMain>()!.OnClickShopBtn();
        Play.Until(() => IsOpen(UINames.UIShop), what: "the shop");
        SceneTree.FindAny<UIShop>()!.OpenShopView(UIShop.ViewNames.Treasure, null, true);
        Loop.Run(0.5);
        UIPlayerData.ChestData.Init(new() { Chests = { Enumerable.Range(1, 7).Select(id => new ChestItemView { Id = id }) } });
        Play.Until(() => PointsAt("guideChest"), seconds: 10, "the finger");
    }

    /// <summary>
    /// The tick between press and release gives the game a frame in which the button is down. The
    /// half second after it lets screens open or close before the next step.
    /// </summary>
    static void Tap(PadButton button)
    {
        Devices.Post(new PadButtonEvent(0, button, true));
        Loop.Tick();
        Devices.Post(new PadButtonEvent(0, button, false));
        Loop.Run(0.5);
    }

    /// <summary>
    /// True only if the finger is shown and its position lies strictly between the control's first
    /// and third corners, which are opposite each other. With corners (100, 50) and (300, 120), a
    /// tip at (200, 80) counts and one at (300, 80) doesn't. A missing guide, a hidden finger or a
    /// missing control gives false.
    /// </summary>
    static bool PointsAt(string control) => SceneTree.FindAny<UINewbieGuide>() is { fingerAndTip.Owner.Active: true } guide
        && SceneTree.FindObject(control)?.Get<RectTransform>()?.WorldCorners() is [var low, _, var high, _]
        && guide.fingerAndTip.Owner.Position is var tip && tip.X > low.X && tip.X < high.X && tip.Y > low.Y && tip.Y < high.Y;

    /// <summary>
    /// Says only that a finger is shown, not where; callers that care ask PointsAt as well.
    /// </summary>
    static void AwaitFinger() => Play.Until(() => SceneTree.FindAny<UINewbieGuide>() is { fingerAndTip.Owner.Active: true }, seconds: 10, "the finger");
}
