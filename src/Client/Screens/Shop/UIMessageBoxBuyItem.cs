/*
 * Keeps one line of a buying dialog: the Shop row, its count and its limits. The dialog calls Open
 * with a callback, and OpenShopItem fills the labels, sets the limits and starts the count at 1.
 * The buyCount setter clamps each change, then ShowPrice renews the price and calls back, so that
 * the dialog adds up its sums again.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>One thing in a dialog that sells, and how many of it.</summary>
public class UIMessageBoxBuyItem : UISubView
{
    const int NoLimit = -1, Handful = 5;

    public UISpecialIcon? iconImage;
    public UIText? nameText;
    public UIText? itemDescriptionText;
    public UIText? buyCountText;
    public UIItemPrice? itemPrice;
    public UIControl? buyBtn;

    Action? onValueChanged;
    int _quantityLimit = NoLimit, _buyCount = 1;
    bool _onlyOne;

    public Shop? cachedShopData { get; private set; }

    /// <summary>At least one, and never more than the player may own.</summary>
    public virtual int buyCount
    {
        get => _buyCount;
        set
        {
            int count = _onlyOne ? 1 : Math.Max(1, value);
            // With a limit of 3, asking for 8 gives 3. A limit of 0 wins over the minimum of one,
            // and CanBuy then refuses the line.
            _buyCount = _quantityLimit >= 0 ? Math.Min(count, _quantityLimit) : count;
            if (buyCountText is not null) buyCountText.Text = $"{_buyCount}";
            ShowPrice();
        }
    }

    /// <param name="obj">A row of the price list, or a skin.</param>
    public virtual void Open(object obj, Action? mOnValueChanged)
    {
        if (obj is RoleSkin skin) OpenRoleSkin(skin, mOnValueChanged);
        else if (obj is Shop goods) OpenShopItem(goods, mOnValueChanged);
    }

    /// <summary>
    /// Without a Shop row CanBuy says no, so a skin's line never enters the sums.
    /// </summary>
    public virtual void OpenRoleSkin(RoleSkin skin, Action? mOnValueChanged) => (Owner.Active, onValueChanged, cachedShopData) = (true, mOnValueChanged, null);

    public virtual void OpenShopItem(Shop goods, Action? mOnValueChanged)
    {
        Take(goods, mOnValueChanged);
        iconImage?.SetIcon(UIShopData.GetShopQuality(goods), UIShopData.GetShopIcon(goods), UIShopData.CheckIsPiece(goods));
        if (nameText is not null) nameText.Text = UITexts.Say(goods.goodsName);
        if (itemDescriptionText is not null) itemDescriptionText.Text = UITexts.Join(UITexts.Join(UIShopData.GetShopText(goods), UIShopData.GetCondition(goods)), UIShopData.GetTickets(goods));

        _onlyOne = UIShopData.GoodsTypeFromDataTypeToUIType(goods.goodsType) is not (GoodsTypes.item or GoodsTypes.prop);
        // This and _onlyOne must be set before buyCount, whose setter clamps by them.
        _quantityLimit = Room(goods);
        buyCount = 1;
        bool isSoldOut = UIPlayerData.BaseData.CheckBuyLimit(goods.ID, goods.limitNumber, goods.limitType, buyCount);
        if (isSoldOut) UIMessageBoxToast.Show("Shop_001");
        if (buyBtn is not null) buyBtn.Interactable = _quantityLimit != 0 && !isSoldOut;
    }

    public virtual bool CanBuy()
    {
        if (!Owner.Active || cachedShopData is not { } goods) return false;
        // For a puppet only owning it counts, not the number.
        if (goods.goodsType == "role") return !UIPlayerData.PuppetData.LivesHere(goods.itemID);
        return buyCount > 0 && (_quantityLimit < 0 || buyCount <= _quantityLimit);
    }

    /// <summary>That of today.</summary>
    public virtual void ShowPrice()
    {
        if (itemPrice is not null && cachedShopData is { } goods)
        {
            itemPrice.Owner.Active = true;
            itemPrice.SetPrice(goods.priceType, goods.price * buyCount, ShopStaticData.GetRealPrice(goods) * buyCount);
        }
        // Runs even without a price to show, since the dialog's total still depends on the count.
        ExecuteValueChanged();
    }

    public virtual void ExecuteValueChanged() => onValueChanged?.Invoke();

    public void OnClickMinusButton() => buyCount--;

    public void OnClickAddButton() => buyCount++;

    /// <summary>
    /// Takes off a flat five, unlike its counterpart: 7 goes down to 2 but up to 10. From 3 the
    /// setter stops at 1.
    /// </summary>
    public void OnClickMinusButton5() => buyCount -= Handful;

    /// <summary>Up to the next round number.</summary>
    public void OnClickAddButton5() => buyCount += Handful - buyCount % Handful;

    protected void Take(Shop goods, Action? mOnValueChanged) => (Owner.Active, onValueChanged, cachedShopData) = (true, mOnValueChanged, goods);

    /// <summary>How many more the player may own, and the shop may sell to them in this while.</summary>
    static int Room(Shop goods)
    {
        // An item limited to 10, of which the player has 8, leaves room for 2.
        int room = goods.goodsType == "item" && ItemStaticData.GetItem(goods.itemID) is { quantityLimit: >= 0 } item
            ? Math.Max(0, item.quantityLimit - UIPlayerData.BagData.GetItemCount(item.ID)) : NoLimit;
        if (goods.limitNumber < 0) return room;
        // Stays at 1 even when the purchases are used up; OpenShopItem finds that out through
        // CheckBuyLimit.
        int left = Math.Max(1, goods.limitNumber - UIPlayerData.BaseData.GetBuyTimes(goods.ID));
        // NoLimit is -1 and would win in Math.Min, lifting the shop's limit, so it is sorted out
        // first.
        return room < 0 ? left : Math.Min(room, left);
    }
}
