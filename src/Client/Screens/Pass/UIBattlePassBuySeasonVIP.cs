/*
 * Offers the pass in two versions side by side and keeps the time left in the season up to date. A
 * click on either item opens the buying dialog for its goods; only a completed purchase comes back
 * through AfterBuyAction, which closes this dialog and tells whoever opened it.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Two ways to get the pass: as it is, or with a flying start.</summary>
public sealed class UIBattlePassBuySeasonVIP : UIMessageBox
{
    const int Pass = 10027, PassWithStars = 10028;

    public UIText _leftTime = null!;
    public UIBattlePassBuySeasonVIPItem _leftItem = null!;
    public UIBattlePassBuySeasonVIPItem _rightItem = null!;

    Action<bool>? onFinishBuy;

    static UIPlayerBattlePassSeason? Season => UIPlayerData.BattlePassData.season;

    public static UIBattlePassBuySeasonVIP? Show(Action<bool>? onFinishBuy)
    {
        var box = Show<UIBattlePassBuySeasonVIP>(null, null, null, null, MessageBoxButtons.None);
        // Set only once the box exists, which is why the items are given AfterBuyAction and not
        // this callback: it is read at the time of purchase.
        if (box is not null) box.onFinishBuy = onFinishBuy;
        return box;
    }

    public override void SetData(object? data)
    {
        _leftItem.Open(Pass, AfterBuyAction);
        // Open switches an item on whenever its goods exist, so hiding the right one has to come
        // afterwards. If the goods or the season are missing, the comparison with null is false
        // and the item stays as Open left it.
        _rightItem.Open(PassWithStars, AfterBuyAction);
        // Near the last level most of its stars would be paid for nothing.
        if (ShopStaticData.GetShop(PassWithStars)?.itemNum > Season?.starsToTop) _rightItem.Owner.Active = false;
    }

    protected override void OnUpdate()
    {
        if (Season?.SeasonInfo is { } info) _leftTime.Text = BattlePassManager.GetLeftTime(BattlePassManager.Until(info.finishTime));
    }

    void AfterBuyAction()
    {
        CloseSelf();
        onFinishBuy?.Invoke(true);
    }
}

/// <summary>One of them.</summary>
public sealed class UIBattlePassBuySeasonVIPItem : Component
{
    public UIText _name = null!;
    public UIText _info = null!;
    public UIItemPrice _price = null!;

    Shop? _shop;
    Action? _afterBuyAction;

    public void Open(int shopID, Action afterBuyAction)
    {
        (_shop, _afterBuyAction) = (ShopStaticData.GetShop(shopID), afterBuyAction);
        // An item whose goods aren't in the shop table disappears, and the other can still be
        // bought.
        Owner.Active = _shop is not null;
        if (_shop is null) return;
        (_name.Text, _info.Text) = (UITexts.Say(_shop.goodsName), UIShopData.GetShopText(_shop));
        _price.SetPrice(_shop.priceType, _shop.price, ShopStaticData.GetRealPrice(_shop));
    }

    void OnClickThis()
    {
        // A purchase that is broken off reports false and leaves the choice between the two open.
        if (_shop is not null) UIBattlePassBuyClassLevel.Show(false, _shop, isBought => { if (isBought) _afterBuyAction?.Invoke(); });
    }
}
