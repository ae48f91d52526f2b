using Knockabout.Client.Stores;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The sums beside the jacket.</summary>
public sealed class UIBadgeEquipTotal : UIBadgePageDetail
{
    public UIText totalLevel = null!;

    public override void Open(UIPlayerBadgePage pageData)
    {
        base.Open(pageData);
        totalLevel.Text = $"{BadgeManager.LevelOf(pageData)}";
    }

    void OnClickUnequipAll() => BadgeManager.UnequipAll(this);
}
