using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Views;

/// <summary>What the player can spend, and on screens with a bar at the top the way back.</summary>
public sealed class UIRoleTop : Component
{
    public UIText? gameCoinText;
    public UIText? shopCoinText;
    public ButtonToolTip? gameCoinToolTip;
    public ButtonToolTip? shopCoinToolTip;
    public UIButton? backBtn;

    Action? _onClickBackBtn;

    public void Open(Action? onClickBackBtn)
    {
        _onClickBackBtn = onClickBackBtn;
        Show();
    }

    /// <summary>A bar slides in with its screen; what lies in the lobby's corner is always there.</summary>
    protected override void OnCreate()
    {
        if (backBtn is not null) Owner.Add<UIFullScreenWindowAnimation>();
    }

    protected override void OnEnable()
    {
        Explain(gameCoinToolTip, ItemStaticData.GameCoinID);
        Explain(shopCoinToolTip, ItemStaticData.ShopCoinID);
        Listen(true);
        Show();
    }

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        HubExtensions.Hook(ref UIEvents.OnGameCoinChanged, Show, isOn);
        HubExtensions.Hook(ref UIEvents.OnShopCoinChanged, Show, isOn);
        if (backBtn is null) return;
        backBtn.Clicked -= OnClickBackBtn;
        if (isOn) backBtn.Clicked += OnClickBackBtn;
    }

    void Show()
    {
        if (gameCoinText is not null) gameCoinText.Text = $"{UIPlayerData.BagData.GameCoin}";
        if (shopCoinText is not null) shopCoinText.Text = $"{UIPlayerData.BagData.ShopCoin}";
    }

    /// <summary>How many there are stands beside it.</summary>
    static void Explain(ButtonToolTip? coin, int id) => coin?.Init(Gift.Of("item", id) with { Owned = "" }, "item");

    void OnClickBackBtn() => _onClickBackBtn?.Invoke();
}
