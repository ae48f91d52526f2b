using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Views;

/// <summary>What the player can spend, and on screens with a bar at the top the way back.</summary>
public sealed class UIRoleTop : Component
{
    public UIText? gameCoinText;
    public UIText? shopCoinText;
    public UIButton? backBtn;

    Action? _onClickBackBtn;

    public void Open(Action? onClickBackBtn)
    {
        _onClickBackBtn = onClickBackBtn;
        Show();
    }

    protected override void OnEnable()
    {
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

    void OnClickBackBtn() => _onClickBackBtn?.Invoke();
}
