using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Asks before anything is bought: how many, and what all of it costs. Other dialogs that sell derive from it.</summary>
public class UIMessageBoxBuy : UIMessageBox
{
    public SceneObject contentParent = null!;
    public UIMessageBoxBuyItem originalItem = null!;
    public SceneObject? priceContentParent;
    public UIItemPrice? priceOriginalItem;

    /// <summary>Pays for all lines, where there can be several.</summary>
    public UIButton? payButton;

    /// <summary>What only outfits say.</summary>
    public SceneObject[]? notUsefulWhenBuyCloth;

    /// <summary>The buttons for the number.</summary>
    public SceneObject? buyInfo;

    readonly Dictionary<Shop, int> _wantToBuyDic = [];

    /// <summary>The sums that the player has seen.</summary>
    List<(int Currency, int Listed, int Real)> shown = [];

    UIRows<UIMessageBoxBuyItem>? itemList;
    UIRows<UIItemPrice>? priceItemList;
    Action<bool>? onFinishBuy;

    /// <summary>What the player has chosen, with how many of each.</summary>
    public Dictionary<Shop, int> GetWantToBuyDic
    {
        get
        {
            _wantToBuyDic.Clear();
            foreach (var line in itemList?.Shown ?? [])
                if (line.CanBuy()) _wantToBuyDic[line.cachedShopData!] = line.buyCount;
            return _wantToBuyDic;
        }
    }

    /// <param name="mOnFinishBuy">Hears whether the lobby agreed; nothing if the player changed their mind.</param>
    public static UIMessageBoxBuy? Show(Shop mShopData, Action<bool>? mOnFinishBuy) => Open<UIMessageBoxBuy>(mShopData, mOnFinishBuy);

    public override void SetData(object? data)
    {
        if (data is not Shop goods)
        {
            CloseSelf();
            return;
        }
        if (UIShopData.IsOwned(goods))
        {
            UIMessageBoxToast.Show("Error_Code_504");
            CloseSelf();
            return;
        }
        if (UIPlayerData.BaseData.CheckBuyLimit(goods.ID, goods.limitNumber, goods.limitType, 1))
        {
            UIMessageBoxToast.Show(goods.limitType switch { "weeky" => "Shop_Limit002", "daily" => "Shop_Limit003", _ => "Shop_Limit001" });
            CloseSelf();
            return;
        }
        var kind = UIShopData.GoodsTypeFromDataTypeToUIType(goods.goodsType);
        bool isTheLast = UIPlayerData.BaseData.CheckBuyLimit(goods.ID, goods.limitNumber, goods.limitType, 2);
        if (buyInfo is not null) buyInfo.Active = !isTheLast && kind is not (GoodsTypes.roleSkin or GoodsTypes.personalAnimation or GoodsTypes.emoticon);
        foreach (var note in notUsefulWhenBuyCloth ?? []) note.Active = goods.goodsSubtype == "roleskin_suit";
        ShowList([goods]);
    }

    /// <summary>A line for each thing.</summary>
    public virtual void ShowList(IReadOnlyList<object> datas)
    {
        (itemList ??= new(originalItem)).Fill(datas, (line, thing) => line.Open(thing, CalculaterTotalPrice));
        CalculaterTotalPrice();
    }

    /// <summary>One sum for each currency.</summary>
    public virtual void CalculaterTotalPrice()
    {
        shown = Sums();
        if (payButton is not null) payButton.Interactable = shown.Count > 0;
        if (priceOriginalItem is not null) (priceItemList ??= new(priceOriginalItem)).Fill(shown, (price, sum) => price.SetPrice(sum.Currency, sum.Listed, sum.Real));
    }

    public void OnClickBuyBtn()
    {
        if (GetWantToBuyDic.Count == 0) return;
        if (!Sums().SequenceEqual(shown))
        {
            // An offer has ended while the player was thinking.
            foreach (var line in itemList!.Shown) line.ShowPrice();
            UIMessageBoxToast.Show("Shop_NewPrice");
            return;
        }
        foreach (var (currency, _, sum) in shown)
        {
            if (UIPlayerData.BagData.GetItemCount(currency) >= sum) continue;
            UIUtilities.ShowTooFew((currency, sum));
            return;
        }
        var order = new BuyGoodsRequest();
        foreach (var (goods, count) in GetWantToBuyDic) (order.GoodsMap[goods.ID], order.PriceMap[goods.ID]) = (count, ShopStaticData.GetRealPrice(goods));
        bool isBought = false;
        Lobby.Ask<BuyGoodsResponse>(this, order, _ => isBought = true, () =>
        {
            Loop.Guard(() => onFinishBuy?.Invoke(isBought)); // or the next press would pay once more
            if (isBought) CloseSelf();
        });
    }

    protected static T? Open<T>(object? data, Action<bool>? onFinish) where T : UIMessageBoxBuy
    {
        if (Show<T>(null, null, data, null, MessageBoxButtons.None) is not { } box) return null;
        box.onFinishBuy = onFinish;
        return box;
    }

    List<(int Currency, int Listed, int Real)> Sums() =>
        [.. GetWantToBuyDic.GroupBy(line => line.Key.priceType).Select(same => (same.Key, same.Sum(line => line.Key.price * line.Value), same.Sum(line => ShopStaticData.GetRealPrice(line.Key) * line.Value)))];
}
