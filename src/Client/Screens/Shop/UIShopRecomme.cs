using Knockabout.Client.Stores;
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

    public static string FromUITypeToDataType(RecommeTypes type) => type switch { RecommeTypes.advert => "advert", RecommeTypes.newest => "new", _ => "selling" };

    public static RecommeTypes FromDataTypeToUIType(string? type) => type switch { "advert" => RecommeTypes.advert, "new" => RecommeTypes.newest, _ => RecommeTypes.selling };

    public void Open(Action<UIShop.ViewNames, Shop?, bool>? mOnSwitchShop)
    {
        (Owner.Active, onSwitchShop) = (true, mOnSwitchShop);
        var slides = SellStaticData.GetSellingList(FromUITypeToDataType(RecommeTypes.advert)).Where(row => row.icon != "" && ShopStaticData.GetShop(row.goodsID) is not null)
            .Select(row => (row, Goods: ShopStaticData.GetShop(row.goodsID)!));
        advertView?.Init([.. slides.Select(slide => new Slideshow.ChildData(UITexts.Say(slide.Goods.goodsName), slide.row.icon, slide.Goods))], slide => OnClickShopItem((Shop)slide.data!));
        ShowLists();
        ShowView();
    }

    protected override void OnClickRoleItem(Shop shopItem) => onSwitchShop?.Invoke(UIShop.ViewNames.Role, shopItem, true);

    protected override void OnClickRoleSkin(Shop shopItem) => Buy(shopItem);

    protected override void OnClickMallItem(Shop shopItem) => Buy(shopItem);

    void Buy(Shop goods) => UIMessageBoxBuy.Show(goods, isBought =>
    {
        if (isBought) ShowLists();
    });

    void ShowLists()
    {
        ShowGoodsList(Wanted(RecommeTypes.newest), newGoodsList ??= new(newOriginalItem), newListParent, false, null);
        ShowGoodsList(Wanted(RecommeTypes.selling), sellingGoodsList ??= new(sellingOriginalItem), sellingListParent, false, null);
    }

    static List<Shop> Wanted(RecommeTypes type) =>
        [.. SellStaticData.GetSellingList(FromUITypeToDataType(type)).Select(row => ShopStaticData.GetShop(row.goodsID)).OfType<Shop>().Where(goods => !IsOwned(goods))];

    static bool IsOwned(Shop goods) => UIShopData.GoodsTypeFromDataTypeToUIType(goods.goodsType) switch
    {
        GoodsTypes.role => UIPlayerData.PuppetData.GetPuppet(goods.itemID) is { IsFreeCardPuppet: false },
        GoodsTypes.roleSkin => UIPlayerData.RoleSkinData.GetRoleSkinBySkinID(goods.itemID) is not null,
        GoodsTypes.emoticon => UIPlayerData.EmoticonData.GetEmoticonByID(goods.itemID) is not null,
        GoodsTypes.personalAnimation => UIPlayerData.AnimsData.GetPlyerAnimByAnimID(goods.itemID) is not null,
        _ => false,
    };
}
