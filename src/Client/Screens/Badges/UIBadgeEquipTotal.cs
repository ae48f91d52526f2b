using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The sums beside the jacket.</summary>
public sealed class UIBadgeEquipTotal : UIBadgePageDetail
{
    public UIText totalLevel = null!;
    public SceneObject empty = null!;
    public UIButton clearButton = null!;

    public override void Open(UIPlayerBadgePage pageData)
    {
        base.Open(pageData);
        int level = BadgeManager.LevelOf(pageData);
        totalLevel.Text = $"{level}";
        (empty.Active, clearButton.Interactable) = (level == 0, level > 0);
    }

    void OnClickUnequipAll() => UIMessageBox.Warn("Badge_ClearAsk", "Badge_Clear", () => BadgeManager.UnequipAll(this));
}
