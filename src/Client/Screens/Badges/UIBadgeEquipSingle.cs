using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The badge on the chosen seat.</summary>
public sealed class UIBadgeEquipSingle : Component
{
    public UIImage icon = null!;
    public UIText badgeName = null!;
    public UIText badgeText = null!;

    UIBadgeEquip Jacket => Owner.GetInParents<UIBadgeEquip>()!;

    public void Open(Badge badge)
    {
        var item = ItemStaticData.GetItem(badge.ID);
        (icon.Sprite, badgeName.Text, badgeText.Text) = (item?.itemIcon ?? "", UITexts.Say(badge.badgeName), UITexts.Say(item?.itemText ?? "") + "\n\n" + UIBadgePageDetail.Tell(badge));
    }

    void OnClickExchange() => Jacket.Choose(BadgeManager.currentSeatID, isSwapping: true);

    void OnClickUnequip() => BadgeManager.Unequip(this, BadgeManager.currentSeatID);

    void OnClickBack() => Jacket.Choose(0);
}
