using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Gems by the cup and the chest. They aren't for sale, and the page says so.</summary>
public sealed class UIShopRecharge : UIShopBase
{
    public UIShopItem defaultItem = null!;

    UIRows<UIShopItem>? _itemList;

    public void Open()
    {
        Owner.Active = true;
        (_itemList ??= new(defaultItem)).Fill(ShopStaticData.GetShopList("iap", "gems"), (item, goods) => item.Open(goods, () => OnClickItem(goods)));
        ShowView();
    }

    public void OnClickItem(Shop shopData) => UIMessageBoxToast.Show("UI_UnableToPurchase");
}
