using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

public enum BadgeEquipItemStatus { Empty, Full, Buy, Level, Locked }

/// <summary>A seat for a badge. The first closed one is for sale, unless the player's level is too low; the next tells its level until it is reached.</summary>
public sealed class UIBadgeEquipItem : Component
{
    public UIImage light = null!;
    public UIImage icon = null!;
    public SceneObject free = null!;
    public UIImage buy = null!;
    public SceneObject levelObj = null!;
    public SceneObject locked = null!;
    public UIText level = null!;

    BadgeEquipItemStatus status;
    int index, opensAt;

    /// <param name="badge">0 for an empty seat, below 0 for a closed one.</param>
    /// <returns>What the next seat has to know.</returns>
    public BadgeEquipItemStatus Open(int badge, int index, BadgeEquipItemStatus before)
    {
        this.index = index;
        var terms = BadgeUnlockStaticData.GetBadgeUnlockByID(index);
        opensAt = terms?.unlockLevel ?? 0;
        status = badge > 0 ? BadgeEquipItemStatus.Full : badge == 0 ? BadgeEquipItemStatus.Empty : before switch
        {
            BadgeEquipItemStatus.Empty or BadgeEquipItemStatus.Full when UIPlayerData.BaseData.Level >= opensAt => BadgeEquipItemStatus.Buy,
            BadgeEquipItemStatus.Empty or BadgeEquipItemStatus.Full or BadgeEquipItemStatus.Buy when UIPlayerData.BaseData.Level < opensAt => BadgeEquipItemStatus.Level,
            _ => BadgeEquipItemStatus.Locked,
        };
        level.Text = $"{opensAt}";
        icon.Sprite = ItemStaticData.GetItem(badge)?.itemIcon ?? "";
        icon.Owner.Active = status == BadgeEquipItemStatus.Full;
        buy.Sprite = terms is { num: > 0 } ? "Coin" : "Gift";
        free.Active = status == BadgeEquipItemStatus.Empty;
        (buy.Owner.Active, levelObj.Active, locked.Active) = (status == BadgeEquipItemStatus.Buy, status == BadgeEquipItemStatus.Level, status == BadgeEquipItemStatus.Locked);
        light.Enabled = BadgeManager.currentSeatID == index;
        return status;
    }

    void OnClickItem()
    {
        var jacket = Owner.GetInParents<UIBadgeEquip>()!;
        if (status == BadgeEquipItemStatus.Level) UIMessageBoxToast.Show($"Badge_SeatLater|{level.Text}|{UIPlayerData.BaseData.Level}");
        else if (status == BadgeEquipItemStatus.Locked) UIMessageBoxToast.Show(UIPlayerData.BaseData.Level < opensAt ? $"Badge_SeatLocked|{level.Text}" : "Badge_SeatNext");
        else if (status == BadgeEquipItemStatus.Buy) BadgeManager.BuyOne(this, index, () => jacket.Choose(index));
        else jacket.Choose(BadgeManager.currentSeatID == index ? 0 : index);
    }
}
