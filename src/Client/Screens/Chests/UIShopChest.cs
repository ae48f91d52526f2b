/*
 * Draws the shop's chest page from UIPlayerData and sends the exchange and purchase requests. Open
 * shows the stored data at once and asks the lobby for a new list where that is needed;
 * OnGetChestList then runs Display again while the page is enabled. Choosing a chest or getting an
 * answer leads to UIShopChestDetail and closes the shop. The place set by ReturnTo is static, so
 * it outlasts the page until the next Open uses it.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>The shelf with the player's chests, and below it the super chest and the lucky one.</summary>
public sealed class UIShopChest : UIShopBase
{
    const int LuckyNeeded = 100, UsualTarget = 10;

    public UIShopChestItem originalItem = null!;
    public UIScroll scrollRect = null!;

    /// <summary>What an empty shelf has to say, and a full one.</summary>
    public UIText tipGo = null!;

    public UISlider luckyChestSlider = null!;
    public UIText luckyValueText = null!;
    public UIText luckyChestTip = null!;
    public UIButton exchangeBtn = null!;
    public UIText superChestTitle = null!;
    public UIText freeText = null!;
    public UISlider superChestSlider = null!;
    public UIText mysteryChestValue = null!;
    public UIImage superChestIcon = null!;
    public UIButton buyButton = null!;
    public UIText buyButtonText = null!;
    public UIItemPrice itemPrice = null!;
    public UIGraphic skinPieceObj = null!;
    public UIText skinPieceTitle = null!;
    public UIText skinPieceRewardText = null!;
    public UIGift rewardItem = null!;

    /// <summary>Where the chest stood from which one comes back.</summary>
    static int? left;

    UIRows<UIShopChestItem>? chestItems;
    UIRows<UIGift>? elseList;
    bool flag;

    static UIPlayerChestData Chests => UIPlayerData.ChestData;

    /// <summary>Those just won or bought, too, of which the lobby hasn't told yet how they stand on the shelf.</summary>
    static int Owned => UIPlayerData.BagData.GetBagChests().Count;

    public void Open(bool flag)
    {
        (Owner.Active, this.flag) = (true, flag);
        ShowView();
        Display();
        // Owned counts the bag, ChestList what the lobby has listed: 4 against 3 means that the
        // list is behind.
        if (Chests.config is null || Owned != Chests.ChestList.Count) ChestManager.Instance.OnChestListRequest();
        // Comes before GoOnAt, so that a remembered place wins over the flag. The place is then
        // cleared and serves one opening only.
        scrollRect.NormalizedPosition = new(0, flag ? 1 : 0);
        if (left is { } place) GoOnAt(place);
        left = null;
    }

    /// <summary>When the page opens next it shows that place, where the next chest stands if this one was opened.</summary>
    internal static void ReturnTo(int place) => left = place;

    protected override void OnEnable() => HubExtensions.Hook(ref UIEvents.OnGetChestList, Display, true);

    /// <summary>
    /// Has to name the same method as OnEnable, or Display would stay hooked to a disabled page.
    /// </summary>
    protected override void OnDisable() => HubExtensions.Hook(ref UIEvents.OnGetChestList, Display, false);

    void Display()
    {
        ShowShelf();
        ShowLuckyChest();
        ShowSuperChest();
        NewbieGuideManager.Instance.CheckAndStart(NewbieGuideStep.OpenChest);
    }

    void GoOnAt(int place)
    {
        // Needs the rows that ShowShelf makes. If the chest at place 2 was the last and is gone,
        // the nearest filled slot before it is taken, here 1. With none filled, scroll and focus
        // stay as they are.
        if (chestItems!.Shown.Take(place + 1).LastOrDefault(slot => slot.chest is not null) is not { } next) return;
        scrollRect.Reveal(next.Get<RectTransform>()!);
        UIFocus.GoOnTo(next.Get<UIControl>()!);
    }

    /// <summary>A shelf has five places; what was bought or won beyond that stands below.</summary>
    void ShowShelf()
    {
        // Null stands for an empty place: 3 chests and 5 places give two of them. With 7 chests
        // Max yields 0, as Repeat throws on a negative count.
        UIPlayerChest?[] slots = [.. Chests.ChestList, .. Enumerable.Repeat<UIPlayerChest?>(null, Math.Max(0, Chests.Places - Chests.ChestList.Count))];
        (chestItems ??= new(originalItem)).Fill(slots, (slot, chest) => slot.Display(chest, OnClickChest));
        tipGo.Text = Owned == 0 ? UITexts.Say("Chests_None") : Chests.IsShelfFull ? UIUtilities.Say("Chests_ShelfFull", Chests.TooMany, Chests.Places) : "";
        tipGo.Owner.Active = tipGo.Text != "";
    }

    void OnClickChest(long id)
    {
        // The row holds only an ID, so the chest is looked up again at the click. If it is gone or
        // the detail view doesn't open, the shop stays.
        if (Chests.GetChestByID(id) is not { } chest || UIViewManager.Instance.OpenUI(UINames.UIShopChestDetail) is not UIShopChestDetail detail) return;
        detail.Open(chest);
        UIViewManager.Instance.DestroyUI(UINames.UIShop);
    }

    void ShowLuckyChest()
    {
        int lucky = UIPlayerData.BagData.LuckyValue;
        luckyValueText.Text = $"{lucky}/{LuckyNeeded}";
        // The cast keeps 40 of 100 at 0.4, where whole numbers would give 0. At 130 the bar stops
        // at 1, while the text still reads 130/100.
        luckyChestSlider.SetSilently(Math.Min(1, (float)lucky / LuckyNeeded));
        luckyChestTip.Text = UIUtilities.Say("Chests_LuckyTip", LuckyNeeded);
        luckyChestTip.Owner.Active = lucky < LuckyNeeded;
        exchangeBtn.Interactable = lucky >= LuckyNeeded;
    }

    void ShowSuperChest()
    {
        if (ItemStaticData.GetItem(ItemStaticData.SuperChestID) is not { } item) return;
        (superChestTitle.Text, superChestIcon.Sprite) = (UITexts.Say(item.itemName), item.itemIcon);
        buyButtonText.Text = UITexts.Say(Chests.AvailableToExchangeChest ? "Code_SuperChestTip1" : "Code_SuperChestTip2");
        // Hidden while the chest can be had without paying, and until the config has brought a
        // price.
        itemPrice.Owner.Active = !Chests.AvailableToExchangeChest && Chests.config is not null;
        if (Chests.config is { } config) itemPrice.SetPrice(config.SuperChestPrice, config.SuperChestPriceType);

        int target = Chests.config?.FreeChestTarget ?? UsualTarget;
        freeText.Text = UIUtilities.Say("Chests_Free", target);
        // Capped like the bar: a progress of 12 with a target of 10 reads 10/10.
        mysteryChestValue.Text = $"{Math.Min(Chests.mysteryChestProcess, target)}/{target}";
        superChestSlider.SetSilently(Math.Min(1, (float)Chests.mysteryChestProcess / target));

        var inside = ChestContents.Of(item);
        inside.ShowPatches(skinPieceObj, skinPieceTitle, skinPieceRewardText);
        (elseList ??= new(rewardItem)).Fill(inside.Gifts, (cell, gift) => cell.Open(gift.itemType, gift.itemID, ChestContents.Range(gift), null));
    }

    /// <summary>
    /// No patches are passed on here. ChestItemData.All still adds what LatestGain holds beyond the
    /// listed items: 5 gained with 3 listed adds 2.
    /// </summary>
    void OnClickExchangeButton() => Lobby.Ask<ExchangeLuckyChestResponse>(this, new ExchangeLuckyChestRequest(), answer =>
        Reveal(answer.TemplateId, ChestItemData.All([], answer.Items)), rewards: Told.ByScreen);

    void OnClickBuyChestButton()
    {
        if (Chests.config is not { } config) return; // there is no price yet
        // The price type is also the item ID under which the bag counts that currency. Owning
        // exactly the price is enough; 90 against 100 ends in a toast, with no request sent.
        if (!Chests.AvailableToExchangeChest && UIPlayerData.BagData.GetItemCount(config.SuperChestPriceType) < config.SuperChestPrice)
        {
            UIMessageBoxToast.Show("Shop_003");
            return;
        }
        // The new progress is taken from the answer itself, without another request for the chest
        // list.
        Lobby.Ask<BuyChestResponse>(this, new BuyChestRequest(), answer => Reveal(ItemStaticData.SuperChestID, ChestItemData.All(answer.SkinPiece, answer.Items)),
            rewards: Told.ByScreen, learn: answer => Chests.mysteryChestProcess = answer.FreeChestProgress);
    }

    /// <summary>
    /// The gifts are known by now, so the detail view gets them directly instead of a chest still
    /// to be opened.
    /// </summary>
    static void Reveal(int chestID, List<ChestItemData> gifts)
    {
        if (UIViewManager.Instance.OpenUI(UINames.UIShopChestDetail) is UIShopChestDetail detail) detail.Open(chestID, gifts);
        UIViewManager.Instance.DestroyUI(UINames.UIShop);
    }
}
