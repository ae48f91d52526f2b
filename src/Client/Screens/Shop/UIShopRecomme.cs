/*
 * Fills a slideshow and two lists from the table of recommendations, each row joined to its goods
 * in the price list. Clicks on all three go through OnClickShopItem of the base class: puppets
 * lead to their own page through onSwitchShop, the rest open a purchase box. When a purchase makes
 * goods owned, ShowLists builds everything again without them.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The shop's window: pictures, what is new, and what others buy. What the player has already stays out.</summary>
public sealed class UIShopRecomme : UIShopBase
{
    public Slideshow? advertView;
    public UIShopItem newOriginalItem = null!;
    public UIScroll newListParent = null!;
    public UIShopItem sellingOriginalItem = null!;
    public UIScroll sellingListParent = null!;

    UIRows<UIShopItem>? newGoodsList, sellingGoodsList;
    Action<UIShop.ViewNames, Shop?, bool>? onSwitchShop;

    /// <summary>
    /// Whatever is neither advert nor newest counts as selling, here and in the way back.
    /// </summary>
    public static string FromUITypeToDataType(RecommeTypes type) => type switch { RecommeTypes.advert => "advert", RecommeTypes.newest => "new", _ => "selling" };

    public static RecommeTypes FromDataTypeToUIType(string? type) => type switch { "advert" => RecommeTypes.advert, "new" => RecommeTypes.newest, _ => RecommeTypes.selling };

    public void Open(Action<UIShop.ViewNames, Shop?, bool>? mOnSwitchShop)
    {
        (Owner.Active, onSwitchShop) = (true, mOnSwitchShop);
        ShowLists();
        ShowView();
    }

    protected override void OnClickRoleItem(Shop shopItem) => onSwitchShop?.Invoke(UIShop.ViewNames.Role, shopItem, true);

    protected override void OnClickRoleSkin(Shop shopItem) => Buy(shopItem);

    protected override void OnClickMallItem(Shop shopItem) => Buy(shopItem);

    /// <summary>The lists begin anew only when something leaves them.</summary>
    void Buy(Shop goods) => UIMessageBoxBuy.Show(goods, isBought =>
    {
        // Goods that can be bought again are never owned, so the lists stay as they are. Filling
        // them would scroll both back to the start.
        if (isBought && UIShopData.IsOwned(goods)) ShowLists();
    });

    void ShowLists()
    {
        // A row without a picture can't be a slide. The goods travel along as the slide's data,
        // from which the click takes them back.
        var slides = Offers(RecommeTypes.advert).Where(offer => offer.Row.icon != "").Select(offer => new Slideshow.ChildData(UITexts.Say(offer.Goods.goodsName), offer.Row.icon, offer.Goods));
        advertView?.Init([.. slides], slide => OnClickShopItem((Shop)slide.data!));
        // Nothing is selected at the start, in either list, because a click here may open a
        // purchase box or leave the page.
        ShowGoodsList(Wanted(RecommeTypes.newest), newGoodsList ??= new(newOriginalItem), newListParent, false, null);
        ShowGoodsList(Wanted(RecommeTypes.selling), sellingGoodsList ??= new(sellingOriginalItem), sellingListParent, false, null);
    }

    static List<Shop> Wanted(RecommeTypes type) => [.. Offers(type).Select(offer => offer.Goods)];

    /// <summary>
    /// Rows whose goods the price list doesn't have are dropped. The query runs only when it is
    /// read, so ownership is judged at that moment.
    /// </summary>
    static IEnumerable<(Selling Row, Shop Goods)> Offers(RecommeTypes type) =>
        from row in SellStaticData.GetSellingList(FromUITypeToDataType(type))
        let goods = ShopStaticData.GetShop(row.goodsID)
        where goods is not null && !UIShopData.IsOwned(goods)
        select (row, goods);
}
