/*
 * Lets the player pick a number of cards between 1 and what is held, then reports it. SetData
 * reads the stock and starts at 1, the plus and minus buttons go through Set, and confirming
 * passes the count to the caller's action.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Asks how many cards to use, of a kind that makes matches bring more for a while.</summary>
public sealed class UIMessageBoxGainCard : UIMessageBox
{
    const int Most = 99;

    public UIImage icon = null!;
    public UIText itemName = null!;
    public UIText ownerCount = null!;
    public UIText useCount = null!;
    public SceneObject counter = null!;

    Action<int>? onConfirmUse;
    int maxItemCount, count;

    public static UIMessageBoxGainCard? Show(Item item, Action<int> mOnConfirmUse, Action<DialogResult>? mCallBack)
    {
        var box = Show<UIMessageBoxGainCard>(null, null, item, mCallBack, MessageBoxButtons.ConfirmClose);
        if (box is not null) box.onConfirmUse = mOnConfirmUse;
        return box;
    }

    public override void SetData(object? data)
    {
        if (data is not Item row) return;
        maxItemCount = UIPlayerData.BagData.GetItemCount(row.ID);
        (icon.Sprite, itemName.Text, ownerCount.Text) = (row.itemIcon, UITexts.Say(row.itemName), $"{maxItemCount}");
        Set(1);
        // With a single card there is nothing to choose.
        counter.Active = maxItemCount > 1;
    }

    void OnClickMinusButton() => Set(count - 1);

    void OnClickAddButton() => Set(count + 1);

    void OnClickConfirm() => onConfirmUse?.Invoke(count);

    void Set(int value)
    {
        // The inner clamp keeps the upper bound between 1 and 99: holding 150 allows 99, holding 0
        // still gives 1, where a bound of 0 would make Math.Clamp throw.
        count = Math.Clamp(value, 1, Math.Clamp(maxItemCount, 1, Most));
        useCount.Text = $"{count}";
    }
}
