/*
 * Sells strength for shop coins or for watching a poster, both as the same article of the shop.
 * Show hands the caller's callback over as the box's data, and SetData takes it back out and fills
 * in amount and price. Either button asks the lobby, and both answers end in OnBought, which calls
 * back and closes.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>No breath left for another match: some can be bought.</summary>
public sealed class UIMessageBoxGetStrength : UIMessageBox
{
    const int Goods = 10012, Snacks = 5;

    public UIText buyText = null!;
    public UIText posterText = null!;
    public UIItemPrice itemPrice = null!;

    /// <summary>
    /// Null when the caller wants no word of it; then the requests let the box tell what was gained
    /// (Told.ByBox), otherwise they pass Told.Not.
    /// </summary>
    Action? onBuySuccessCallBack;

    public static UIMessageBoxGetStrength? Show(string message, Action? onBuySuccess, Action<DialogResult>? callBack) =>
        Show<UIMessageBoxGetStrength>(message, null, onBuySuccess, callBack, MessageBoxButtons.ConfirmCancelClose);

    public override void SetData(object? data)
    {
        onBuySuccessCallBack = data as Action;
        posterText.Text = UIUtilities.Say("Strength_Poster", Snacks);
        // Without the article in the shop table the poster's text is set, but amount and price
        // stay untouched.
        if (ShopStaticData.GetShop(Goods) is not { } goods) return;
        buyText.Text = UIUtilities.Say("Strength_Buy", goods.itemNum);
        itemPrice.SetPrice(goods.priceType, goods.price, ShopStaticData.GetRealPrice(goods));
    }

    void OnClickBuyStrength()
    {
        if (ShopStaticData.GetShop(Goods) is not { } goods) return;
        // Having exactly the price is enough. The same real price goes along in the request.
        if (UIPlayerData.BagData.ShopCoin >= ShopStaticData.GetRealPrice(goods))
        {
            Lobby.Ask<BuyGoodsResponse>(this, new BuyGoodsRequest { GoodsMap = { [Goods] = 1 }, PriceMap = { [Goods] = ShopStaticData.GetRealPrice(goods) } }, OnBought, rewards: onBuySuccessCallBack is null ? Told.ByBox : Told.Not);
            // The box stays open until the answer comes; only too few coins close it at once.
            return;
        }
        UIMessageBoxToast.Show("Shop_003");
        CloseSelf();
    }

    /// <summary>A poster brings as much, to those who have none left.</summary>
    void OnClickWatchAD() => AdsManager.ShowInterstitials(this, () =>
        Lobby.Ask<BuyGoodsResponse>(this, new BuyGoodsRequest { GoodsMap = { [Goods] = Snacks }, IsLookAD = true }, OnBought, rewards: onBuySuccessCallBack is null ? Told.ByBox : Told.Not));

    void OnBought(BuyGoodsResponse answer)
    {
        onBuySuccessCallBack?.Invoke();
        CloseSelf();
    }
}
