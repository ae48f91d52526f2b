using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The shop: a column of tabs, and the page of one of them.</summary>
public sealed class UIShop : UIView
{
    public enum ViewNames { None, Recomme, Mall, Role, Treasure, Recharge, Exchange }

    public UIRoleTop topView = null!;

    /// <summary>By <see cref="ViewNames"/>; the first is missing.</summary>
    public ButtonToggle?[] leftToggles = [];

    public SceneObject shopTreasureNode = null!;
    public SceneObject subViewParent = null!;

    /// <summary>Hides the stage from all pages but that of the puppets.</summary>
    public SceneObject curtain = null!;

    readonly Dictionary<ViewNames, UIShopBase> pages = [];

    ViewNames _currentView;
    Shop? defaultShopItem;
    bool _flag = true;

    public override string UIName => "ShopView";

    /// <summary>For the guide, which points at the chests.</summary>
    public UIShopTreasure shopTreasure => (UIShopTreasure)Page(ViewNames.Treasure);

    /// <summary>A new page opens in the next tick, when the old one has gone.</summary>
    public ViewNames currentView
    {
        get => _currentView;
        set
        {
            StopAllRoutines();
            if (value == _currentView) return;
            if (_currentView != ViewNames.None) Page(_currentView).Close();
            _currentView = value;
            if (value != ViewNames.None) CallAfter(0, () => Open(value));
        }
    }

    public override void BeforeOpen()
    {
        StagePlaces.Show(StagePlaces.Away);
        topView.Open(OnClickBackBtn);
        OpenShopView(ViewNames.Recomme, null, true);
    }

    /// <summary>Also for other screens, which lead to one of the pages.</summary>
    /// <param name="flag">The chests' page begins at its top.</param>
    public void OpenShopView(ViewNames targetView, Shop? mDefaultShopItem, bool flag)
    {
        if (leftToggles[(int)_currentView] is { } old) old.isOn = false;
        currentView = ViewNames.None;
        (defaultShopItem, _flag) = (mDefaultShopItem, flag);
        if (leftToggles[(int)targetView] is not { } tab) return;
        tab.isOn = false;
        tab.isOn = true;
    }

    public void SwitchCurrentView(ViewNames viewName) => currentView = viewName;

    public void RefreshNode() => shopTreasureNode.Active = UIPlayerData.ChestData.HasNews;

    /// <summary>A chest may get ready while the shop is open.</summary>
    protected override void OnUpdate() => RefreshNode();

    void OnRecommeToggleChanged(bool isOn) => Turn(isOn, ViewNames.Recomme);

    void OnMallToggleChanged(bool isOn) => Turn(isOn, ViewNames.Mall);

    void OnRoleToggleChanged(bool isOn) => Turn(isOn, ViewNames.Role);

    void OnTreasureToggleChanged(bool isOn)
    {
        if (isOn) currentView = ViewNames.Treasure;
    }

    void OnRecharegeToggleChanged(bool isOn) => Turn(isOn, ViewNames.Recharge);

    void OnExchangeToggleChanged(bool isOn) => Turn(isOn, ViewNames.Exchange);

    void Turn(bool isOn, ViewNames page)
    {
        if (!isOn) return;
        _flag = true;
        currentView = page;
    }

    void OnClickBackBtn() => FlowScreens.Switch(UINames.UIShop, FlowScreens.Home);

    void Open(ViewNames view)
    {
        curtain.Active = view != ViewNames.Role;
        switch (Page(view))
        {
            case UIShopRecomme page: page.Open(OpenShopView); break;
            case UIShopMall page: page.Open(); break;
            case UIShopRole page: page.Open(defaultShopItem); break;
            case UIShopTreasure page: page.Open(_flag); break;
            case UIShopRecharge page: page.Open(); break;
            case UIShopExchange page: page.Open(); break;
        }
    }

    /// <summary>Made when it is first needed; each has the template of its name.</summary>
    UIShopBase Page(ViewNames view) =>
        pages.TryGetValue(view, out var page) ? page : pages[view] = UITemplates.Create($"{view}", subViewParent)!.Get<UIShopBase>()!;
}
