using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A page of the shop: lists goods, and knows what a click on each kind of them does.</summary>
public abstract class UIShopBase : UISubView
{
    public virtual void Close()
    {
        HideView();
        Owner.Active = false;
    }

    public void OnClickShopItem(Shop listed)
    {
        var shopItem = ShopStaticData.GetShop(listed.ID) ?? listed; // the list may be from yesterday
        switch (UIShopData.GoodsTypeFromDataTypeToUIType(shopItem.goodsType))
        {
            case GoodsTypes.role: OnClickRoleItem(shopItem); break;
            case GoodsTypes.roleSkin: OnClickRoleSkin(shopItem); break;
            case GoodsTypes.prop: OnClickPropItem(shopItem); break;
            case GoodsTypes.none or GoodsTypes.iap: break;
            default: OnClickMallItem(shopItem); break;
        }
    }

    protected virtual void OnClickMallItem(Shop shopItem) => UIMessageBoxBuy.Show(shopItem, null);

    protected virtual void OnClickRoleItem(Shop shopItem) { }

    protected virtual void OnClickPropItem(Shop shopItem) => UIMessageBoxBuy.Show(shopItem, null);

    protected virtual void OnClickRoleSkin(Shop shopItem) { }

    /// <param name="defaultShopItem">Is clicked at once; if there is none and one has to be, the first.</param>
    protected void ShowGoodsList(IReadOnlyList<Shop> datas, UIRows<UIShopItem> itemList, UIScroll mScrollRect, bool defaultSelect, Shop? defaultShopItem)
    {
        mScrollRect.NormalizedPosition = System.Numerics.Vector2.UnitY;
        itemList.Fill(datas, (item, goods) => item.Open(goods, () => OnClickShopItem(goods)));
        var chosen = itemList.Shown.FirstOrDefault(item => defaultShopItem is not null && item.IsSame(defaultShopItem.ID));
        if (chosen?.Get<UIControl>() is { } control) UIFocus.GoInto(control);
        (chosen ?? (defaultSelect ? itemList.Shown.FirstOrDefault() : null))?.OnClick();
    }
}
