/*
 * Shows one row of the price list and hands clicks to the callback that Open was given. Open fills
 * in what belongs to the goods themselves, the name and picture, and then calls ShowOffer for the
 * price, the corner tip and the limit. ShowOffer runs again whenever the purchase data change
 * while the component is enabled, and looks the row up anew by its ID each time. Many of the parts
 * may be null, so one class serves templates that show more or less.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>One thing on a shelf of the shop.</summary>
public sealed class UIShopItem : Component
{
    public enum UsedFor { Recomme_Selling, Recomme_Newest, Role, Mall }

    public UISpecialIcon icon = null!;
    public UIGraphic? iconBackImage;
    public UIText itemNameText = null!;
    public UIItemPrice? priceItem;
    public SceneObject? ownGo;
    public SceneObject? conerTipGo;
    public UIText? conerTipText;
    public UIText? buyLimitText;
    public UIImage? highlightImage;

    /// <summary>Stands where others have a price.</summary>
    public UIText? goodsText;

    /// <summary>How many gems are in it.</summary>
    public UIText? countText;

    /// <summary>
    /// Matters only for puppets: with Role their price stays hidden, with any other value it is
    /// shown.
    /// </summary>
    public UsedFor usedFor = UsedFor.Role;

    /// <summary>
    /// The row as Open got it. ShowOffer takes only its ID from here and reads the rest from the
    /// current list.
    /// </summary>
    Shop? cachedGoods;
    Action? onSelectThis;

    public void Open(Shop goods, Action? mOnSelectThis)
    {
        (cachedGoods, onSelectThis, Owner.Active) = (goods, mOnSelectThis, true);
        // Open can be called again on the same item, so a highlight left by earlier goods has to
        // go.
        Highlight(false);
        // The row's own name comes first, then that of the item with this ID, then an empty text.
        itemNameText.Text = UITexts.Say(goods.goodsName != "" ? goods.goodsName : ItemStaticData.GetItem(goods.itemID)?.itemName ?? "");
        icon.SetSkinIcon(UIShopData.GetShopQuality(goods), UIShopData.GetShopIcon(goods), UIShopData.CheckIsPiece(goods));
        if (iconBackImage is not null) iconBackImage["tone"] = UITemplates.Last(RoleStaticData.GetRoleByID(goods.itemID)?.roleBackground ?? "");
        ShowOffer();
    }

    public void Close()
    {
        // Without the callback, a click that comes after closing does nothing.
        onSelectThis = null;
        Highlight(false);
        Owner.Active = false;
    }

    public void Highlight(bool isOn)
    {
        if (highlightImage is not null) highlightImage.Enabled = isOn;
    }

    public void OnClick() => onSelectThis?.Invoke();

    /// <summary>
    /// False as long as nothing has been opened, since null equals no number.
    /// </summary>
    public bool IsSame(int goodsID) => cachedGoods?.ID == goodsID;

    /// <summary>
    /// Must stay paired with OnDisable and name the same method, or a disabled item would go on
    /// being redrawn.
    /// </summary>
    protected override void OnEnable() => HubExtensions.Hook(ref UIEvents.OnBuyDataListChanged, ShowOffer, true);

    protected override void OnDisable() => HubExtensions.Hook(ref UIEvents.OnBuyDataListChanged, ShowOffer, false);

    /// <summary>What a purchase changes, or the next day, which has rows of its own.</summary>
    void ShowOffer()
    {
        // If the list no longer has a row with this ID, the item keeps what it showed last.
        if (cachedGoods is null || ShopStaticData.GetShop(cachedGoods.ID) is not { } goods) return;
        ShowPrice(goods);
        ShowTip(goods);
        ShowLimit(goods);
    }

    /// <summary>Puppets have two prices, which their own page shows.</summary>
    void ShowPrice(Shop goods)
    {
        var kind = UIShopData.GoodsTypeFromDataTypeToUIType(goods.goodsType);
        // Three things bring up the mark: a puppet that can be used now, goods that count as
        // owned, and a limit with no room for one more.
        if (ownGo is not null) ownGo.Active = PuppetOf(goods) is { CanUse: true } || UIShopData.IsOwned(goods) || IsSoldOut(goods);
        if (goodsText is not null)
        {
            goodsText.Owner.Active = kind == GoodsTypes.iap;
            goodsText.Text = UITexts.Say(goods.goodsText);
        }
        if (countText is not null) countText.Text = $"+{goods.itemNum}"; // not a price
        if (priceItem is null) return;
        // Goods of kind iap show their text instead. A puppet under Recomme_Newest has its price
        // here, under Role it doesn't; other kinds show theirs in both.
        priceItem.Owner.Active = kind != GoodsTypes.iap && (kind != GoodsTypes.role || usedFor != UsedFor.Role);
        priceItem.SetPrice(goods.priceType, goods.price, ShopStaticData.GetRealPrice(goods));
    }

    static bool IsSoldOut(Shop goods) => UIPlayerData.BaseData.CheckBuyLimit(goods.ID, goods.limitNumber, goods.limitType, 1);

    static UIPlayerPuppet? PuppetOf(Shop goods) =>
        UIShopData.GoodsTypeFromDataTypeToUIType(goods.goodsType) == GoodsTypes.role ? UIPlayerData.PuppetData.GetPuppet(goods.itemID) : null;

    /// <summary>Whoever only visits is still for sale.</summary>
    void ShowTip(Shop goods)
    {
        if (conerTipGo is null || conerTipText is null) return;
        // The first case that fits wins, so goods that are both new and discounted never say
        // "new". With 5 days left the tip says 4, with 1 day it still says 1. A discount of 0
        // counts as one; only a negative number means there is none.
        int days = ShopStaticData.GetDisconuntDays(goods);
        var tip = PuppetOf(goods) is { IsFreeCardPuppet: true, CanUse: true } ? UITexts.Say("Wardrobe_Trial")
            : days >= 1 ? UIUtilities.Say("Code_DiscountDays", Math.Max(days - 1, 1)) // without today, as the season counts that ends with it
            : goods.discount >= 0 ? UIUtilities.Say("Code_ItemDiscount", goods.discount)
            : goods.newGoods ? UITexts.Say("UI_New")
            : goods.sellingGoods ? UITexts.Say("UI_Hot") : "";
        (conerTipGo.Active, conerTipText.Text) = (tip != "", tip);
    }

    void ShowLimit(Shop goods)
    {
        if (buyLimitText is null) return;
        var limit = goods.limitType switch { "weeky" => "Code_WeekyLimit", "daily" => "Code_DailyLimit", _ => "Code_BuyLimit" };
        // A negative number means no limit and leaves the text empty; 0 is a limit and is shown.
        buyLimitText.Text = goods.limitNumber < 0 ? "" : UIUtilities.Say(limit, UIPlayerData.BaseData.GetBuyTimes(goods.ID), goods.limitNumber);
    }
}
