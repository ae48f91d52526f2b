using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>The finger leads over several screens.</summary>
public sealed class GuideTourTests : FlowGame
{
    [Fact]
    public void New_clothes_are_shown_in_the_wardrobe_once()
    {
        UINewbieGuideData.TutorialStep = "[10001,10002,10006,10008,10009,10010]";
        var suit = RoleSkinStaticData.RoleSkinList.First(skin => skin.skinType != "roleskin_special" && !RoleSkinStaticData.CheckIsDefaultSkin(skin));
        UIPlayerData.RoleSkinData.ChangeData([new RolePuppetSkinView { TemplateId = suit.ID }]);
        Assert.True(NewbieGuideManager.Instance.CheckAndStartOnUIMain());

        AwaitFinger();
        Press("roleSkinButtonObject");
        Play.Until(() => IsOpen(UINames.UIRoleMain), what: "the wardrobe");
        AwaitFinger();
        Press("skinButtonObject");
        Play.Until(() => UINewbieGuideData.FinishedNewbieGuideList.Contains((int)NewbieGuideStep.ToRoleSkinScene), seconds: 5, "the record");
        Loop.Run(0.1);
        Assert.False(IsOpen(UINames.UINewbieGuide));
    }

    [Fact]
    public void The_first_chest_is_opened_at_the_finger_and_never_taught_again()
    {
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
        foreach (var control in new[] { "guideChest", "openBtnTransform", "leftBtnTransform" })
        {
            Play.Until(() => PointsAt(control), seconds: 10, $"the finger at {control}");
            Press(control);
        }
        Play.Until(() => UINewbieGuideData.FinishedNewbieGuideList.Contains((int)NewbieGuideStep.OpenChest), seconds: 5, "the record");
    }

    [Fact]
    public void The_pass_is_explained_at_the_first_look()
    {
        UINewbieGuideData.TutorialStep = "[10001]";
        UIViewManager.Instance.OpenUI(UINames.UIBattlePass);
        Play.Until(() => SceneTree.FindAny<UINewbieGuide>() is { tipObj.Active: true }, seconds: 5, "the tip");
        SceneTree.FindAny<UINewbieGuide>()!.tipObj.GetInChildren<UIButton>()!.Click();
        Loop.Run(0.1);
        Assert.Contains((int)NewbieGuideStep.BattlePass, UINewbieGuideData.FinishedNewbieGuideList);
        Assert.False(SceneTree.FindAny<UINewbieGuide>() is { tipObj.Active: true });
    }

    static bool PointsAt(string control) => SceneTree.FindAny<UINewbieGuide>() is { fingerAndTip.Owner.Active: true } guide
        && SceneTree.FindObject(control)?.Get<RectTransform>()?.WorldCorners() is [var low, _, var high, _]
        && guide.fingerAndTip.Owner.Position is var tip && tip.X > low.X && tip.X < high.X && tip.Y > low.Y && tip.Y < high.Y;

    static void AwaitFinger() => Play.Until(() => SceneTree.FindAny<UINewbieGuide>() is { fingerAndTip.Owner.Active: true }, seconds: 10, "the finger");
}
