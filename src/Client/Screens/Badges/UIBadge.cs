using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>Badges: the jacket on which they are worn, the tin with all of them, and the market.</summary>
public sealed class UIBadge : UIView
{
    public UIRoleTop topView = null!;
    public ButtonToggle equipButtonToggle = null!;
    public ButtonToggle bagButtonToggle = null!;
    public ButtonToggle shopButtonToggle = null!;
    public UIBadgeEquip uiBadgeEquip = null!;
    public UIBadgeList uiBadgeBag = null!;
    public UIBadgeList uiBadgeShop = null!;

    public override void OnShow()
    {
        topView.Open(() => FlowScreens.Switch(UINames.UIBadge, UINames.UIMain));
        BadgeManager.currentSeatID = 0;
        equipButtonToggle.isOn = true;
        RefreshView();
    }

    /// <summary>From a seat for which there is no badge yet.</summary>
    public void GoToShop() => shopButtonToggle.isOn = true;

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        HubExtensions.Hook(ref UIEvents.OnBadgePageChanged, OnPageChanged, isOn);
        HubExtensions.Hook(ref UIEvents.OnUserItemsChanged, RefreshView, isOn);
    }

    void OnPageChanged(int page) => RefreshView();

    void OnClickEquip(bool isOn) => Turn(isOn);

    void OnClickBag(bool isOn) => Turn(isOn);

    void OnClickShop(bool isOn) => Turn(isOn);

    void Turn(bool isOn)
    {
        if (isOn) RefreshView();
    }

    void RefreshView()
    {
        (uiBadgeEquip.Owner.Active, uiBadgeBag.Owner.Active, uiBadgeShop.Owner.Active) = (equipButtonToggle.isOn, bagButtonToggle.isOn, shopButtonToggle.isOn);
        if (equipButtonToggle.isOn) uiBadgeEquip.Open();
        if (bagButtonToggle.isOn) uiBadgeBag.Open();
        if (shopButtonToggle.isOn) uiBadgeShop.Open();
    }
}
