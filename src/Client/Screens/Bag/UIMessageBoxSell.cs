/*
 * Lets the player choose how many of a stack to sell, asks the server and then tells the caller
 * the number sold. SetData keeps the item and starts the count at one; all four counting buttons
 * write sellCount, whose setter keeps number, price and sell button in step. While the box is
 * enabled, the reward queue uses the sound of a sale.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Screens;

/// <summary>Asks how many of a stack to sell.</summary>
public sealed class UIMessageBoxSell : UIMessageBox
{
    public UISpecialIcon icon = null!;
    public UIText itemName = null!;
    public UIText ownerCount = null!;
    public UIText useCount = null!;
    public UIText priceText = null!;

    /// <summary>What a badge does: its name alone doesn't tell.</summary>
    public UIText effect = null!;

    public UIButton sellButton = null!;
    public SceneObject counter = null!;

    UIPlayerItem? chipCached;
    Action<int>? onFinishSell;
    int count;

    /// <summary>
    /// Worn badges can't be sold: of 5 held with 2 worn, 3 are left. Without an item it is 0.
    /// </summary>
    int Most => chipCached is { } item ? item.Count - BadgeManager.WornCount(item.ID) : 0;

    int sellCount
    {
        get => count;
        set
        {
            // Clamping here lets the buttons add or subtract blindly. When everything is worn the
            // count becomes 0, which also turns the sell button off.
            count = Math.Clamp(value, 0, Most);
            useCount.Text = $"{count}";
            priceText.Text = $"{count * (chipCached?.itemData?.packagePrice ?? 0)}";
            sellButton.Interactable = count > 0;
        }
    }

    /// <param name="mOnFinishSell">Hears how many were sold.</param>
    public static UIMessageBoxSell? Show(UIPlayerItem item, Action<int>? mOnFinishSell)
    {
        var box = Show<UIMessageBoxSell>(null, null, item, null, MessageBoxButtons.None);
        if (box is not null) box.onFinishSell = mOnFinishSell;
        return box;
    }

    public override void SetData(object? data)
    {
        // Must come before sellCount is set, since the setter reads the limit and the price from
        // this item.
        chipCached = data as UIPlayerItem;
        sellCount = 1;
        counter.Active = Most > 1;
        if (Most == 1) UIFocus.Suggest(sellButton); // there is nothing to add
        if (chipCached?.itemData is not { } row) return;
        icon.SetIcon(row.quality, row.itemIcon, chipCached.GetPieceType != PieceTypes.NotPiece);
        (itemName.Text, ownerCount.Text) = (UITexts.Say(row.itemName), $"{chipCached.Count}");
        // Only badges go on from here to have their effect shown.
        if (BadgeStaticData.GetBadgeByID(row.ID) is not { } badge) return;
        (effect.Owner.Active, effect.Text) = (true, UIBadgePageDetail.Tell(badge));
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        RewardQueue.Sound = SoundEvents.UISoundTypeEx.Play_UI_item_sold;
    }

    protected override void OnDisable()
    {
        // Puts back the usual award sound, which OnEnable replaced for as long as the box is up.
        RewardQueue.Sound = SoundEvents.UISoundTypeEx.Play_UI_GetAward;
        base.OnDisable();
    }

    void OnClickMinusButton() => sellCount--;

    void OnClickAddButton() => sellCount++;

    void OnClickMinusMaxButton() => sellCount = 0;

    void OnClickAddMaxButton() => sellCount = Most;

    void OnClickSellBtn()
    {
        if (chipCached is not { } item || sellCount == 0) return;
        // Kept apart because the count can still change while the answer is awaited; the caller
        // has to hear the number that was sent.
        int sold = sellCount;
        // Badges are sold by item ID in a map, other things by the DynamicID of their stack.
        if (item.itemData?.itemType == "badge") Lobby.Ask<SellBadgeResponse>(this, new SellBadgeRequest { BadgeMap = { [item.ID] = sold } }, _ => Finish());
        else Lobby.Ask<SellItemResponse>(this, new SellItemRequest { Id = (int)item.DynamicID, Count = sold }, _ => Finish());

        void Finish()
        {
            CloseSelf();
            onFinishSell?.Invoke(sold);
        }
    }
}
