using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Badges that are free to go on the chosen seat.</summary>
public sealed class UIBadgeChoice : Component
{
    public UIBadgeChoiceItem item = null!;
    public SceneObject empty = null!;

    UIRows<UIBadgeChoiceItem>? rows;

    public UIControl? First => rows?.Shown.FirstOrDefault()?.Owner.GetInChildren<UIButton>();

    /// <param name="badge">The one that sits there already; 0 for none.</param>
    public void Open(int badge)
    {
        var free = BadgeManager.Owned().FindAll(owned => owned.ID != badge && BadgeManager.FreeCount(owned.ID) > 0);
        (rows ??= new(item)).Fill(free, (row, owned) => row.Open(owned));
        empty.Active = free.Count == 0;
    }

    void OnClickBack() => Owner.GetInParents<UIBadgeEquip>()!.Choose(0);

    void OnClickShop() => Owner.GetInParents<UIBadge>()!.GoToShop();
}

/// <summary>One of them.</summary>
public sealed class UIBadgeChoiceItem : Component
{
    public UIImage icon = null!;
    public UIText badgeName = null!;
    public UIText badgeText = null!;

    Badge? badge;

    public void Open(Badge badge)
    {
        this.badge = badge;
        var item = ItemStaticData.GetItem(badge.ID);
        (icon.Sprite, badgeName.Text, badgeText.Text) = (item?.itemIcon ?? "", $"{UITexts.Say(badge.badgeName)}  ×{BadgeManager.FreeCount(badge.ID)}", UIBadgePageDetail.Tell(badge));
    }

    void OnClickSew()
    {
        if (badge is not null) BadgeManager.Equip(this, badge.ID);
    }
}
