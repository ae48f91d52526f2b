/*
 * Shows one place on the shelf, empty or holding a chest, and passes a press on with the chest's
 * id. Display takes the chest and the handler, sets the icons and calls Show for the rest. While a
 * chest is there, OnUpdate calls Show again, so the countdown runs without any event.
 */
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A place on the shelf: a chest, and how long it still takes.</summary>
public sealed class UIShopChestItem : Component
{
    public UIImage statusIcon = null!;
    public UIImage chestIcon = null!;
    public UIText tipText = null!;
    public UIText stateText = null!;
    public SceneObject timeImageGo = null!;

    /// <summary>For a locked chest, an open one, and one that opens.</summary>
    public UIImage[] statusSprite = [];

    Action<long>? clickAction;

    public UIPlayerChest? chest { get; private set; }

    public void Display(UIPlayerChest? chest, Action<long>? clickAction)
    {
        (this.chest, this.clickAction) = (chest, clickAction);
        (chestIcon.Sprite, chestIcon.Enabled) = (chest?.item?.itemData?.itemIcon ?? "", chest is not null);
        statusIcon.Enabled = Get<UIButton>()!.Interactable = chest is not null;
        Show();
    }

    public void OnClickChest()
    {
        if (chest is not null) clickAction?.Invoke(chest.id);
    }

    protected override void OnUpdate()
    {
        if (chest is not null) Show();
    }

    void Show()
    {
        // The clock may run out while status still says Unlocking. The new status is written into
        // the chest object itself, so whoever else holds that object sees it too, and the cases
        // below take it as open right away.
        if (chest is { status: ChestStatus.Unlocking, IsUnlocked: true }) chest.status = ChestStatus.Unlocked;
        bool isCounting = chest?.status == ChestStatus.Unlocking;
        timeImageGo.Active = isCounting;
        (string state, string tip, int sign) = chest?.status switch
        {
            null => (UITexts.Say("Code_ChestStatus4"), "", 0),
            ChestStatus.Unlocked => (UITexts.Say("Code_ChestStatus2"), "", 1),
            _ when chest.reward is { HasNoLock: true } => (UITexts.Say("Code_ChestStatus2"), "", 1),
            ChestStatus.Unlocking => (chest.GetRemaindTimeStr, "Code_ChestTip2", 2),
            _ => ($"{chest.reward?.unlockTime}{UITexts.Say("Code_ChestStatus5")}", UIPlayerData.ChestData.IsUnlocking ? "" : "Code_ChestTip1", 0),
        };
        (stateText.Text, tipText.Text) = (state, UITexts.Say(tip));
        // Sign 0 is also that of an empty place, whose icon Display has switched off. With signs 0
        // to 2, statusSprite needs three entries.
        statusIcon.Sprite = statusSprite[sign].Sprite;
    }
}
