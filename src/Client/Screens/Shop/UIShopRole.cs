/*
 * Lists the puppets that don't live with the player yet and sells the chosen one at any of its
 * prices. Open fills the list, which clicks one item at once. The click arrives in
 * OnClickRoleItem, which remembers the choice, calls the puppet onto the stage and sets up a
 * button for each price. The buttons rely on that choice, and both Close and a new list clear it.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Puppets that the player lacks. Whoever is clicked steps onto the stage, with a price in each currency.</summary>
public sealed class UIShopRole : UIShopBase
{
    public UIShopItem originalItem = null!;
    public UIScroll listParent = null!;
    public SceneObject buttonArea = null!;
    public SceneObject[] buyButtons = [];
    /// <summary>
    /// Runs parallel to buyButtons: the same index is the same price.
    /// </summary>
    public UIItemPrice[] itemPrices = [];
    public SceneObject? staticTipText;

    UIRows<UIShopItem>? goodsList;
    List<Shop> cachedShopList = [];
    Shop? cachedShop;
    Role? cachedRole;

    public void Open(Shop? defaultItem)
    {
        // Comes before the list, whose first click already calls a puppet onto the stage.
        StagePlaces.Show(StagePlaces.ShopPuppet);
        Owner.Active = true;
        ShowMallList(defaultItem);
        ShowView();
    }

    public override void Close()
    {
        base.Close();
        (cachedShop, cachedRole) = (null, null);
        StagePlaces.Show(StagePlaces.Away);
    }

    protected override void OnClickRoleItem(Shop shopItem)
    {
        // A second click on the chosen puppet ends here, so its entrance isn't played again.
        if (shopItem == cachedShop || RoleStaticData.GetRoleByID(shopItem.itemID) is not { } role) return;
        foreach (var item in goodsList!.Shown) item.Highlight(item.IsSame(shopItem.ID));
        (cachedShop, cachedRole) = (shopItem, role);

        StagePlaces.Call(role, null, "born");
        // Searches the full list, since the visible one has only one row for each puppet. With two
        // rows for this puppet, buttons 0 and 1 appear and the others are hidden.
        var prices = cachedShopList.FindAll(goods => goods.itemID == role.ID);
        for (int i = 0; i < buyButtons.Length; i++)
        {
            buyButtons[i].Active = i < prices.Count;
            if (i < prices.Count) itemPrices[i].SetPrice(prices[i].priceType, prices[i].price, ShopStaticData.GetRealPrice(prices[i]));
        }
    }

    /// <summary>Each puppet once, whatever it can be paid with.</summary>
    void ShowMallList(Shop? defaultItem)
    {
        (cachedShop, cachedRole) = (null, null);
        cachedShopList = ShopStaticData.GetShopList("role", UIShopData.RoleTypeFromUITypeToDataType(RoleTypes.role));
        var missing = cachedShopList.Where(goods => !UIPlayerData.PuppetData.LivesHere(goods.itemID)).DistinctBy(goods => goods.itemID).ToList();
        // Clicks the default item or else the first. That works on reopening only because the
        // choice was cleared above.
        ShowGoodsList(missing, goodsList ??= new(originalItem), listParent, true, defaultItem);
        buttonArea.Active = listParent.Owner.Active = missing.Count > 0;
        if (staticTipText is not null) staticTipText.Active = missing.Count == 0;
        // With nobody left to sell, the stage that Open set up is put away again.
        if (missing.Count == 0) StagePlaces.Show(StagePlaces.Away);
    }

    /// <summary>
    /// The number is the price's place among the puppet's prices, not a currency.
    /// </summary>
    void OnClickBuyBtn(int priceType)
    {
        if (cachedRole is { } role) UIMessageBoxBuyPuppet.Show(role, priceType, OnBought);
    }

    /// <summary>The puppet leaves the list when it has introduced itself.</summary>
    void OnBought(bool isBought)
    {
        // Opening anew drops the puppet from the list and selects the first that remains.
        if (isBought) UIGetNewRole.After(() => Open(null));
    }
}
