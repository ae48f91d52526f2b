using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Badges side by side: the player's own to sell, or all of them to buy.</summary>
public sealed class UIBadgeList : Component
{
    public UIBadgeCell item = null!;

    /// <summary>The market always has something.</summary>
    public SceneObject? empty;

    /// <summary>The market.</summary>
    public bool sells;

    UIRows<UIBadgeCell>? cells;

    public void Open()
    {
        var badges = sells ? BadgeStaticData.BadgeList : BadgeManager.Owned();
        (cells ??= new(item)).Fill(badges, (cell, badge) => cell.Open(badge, sells));
        if (empty is not null) empty.Active = badges.Count == 0;
    }
}
