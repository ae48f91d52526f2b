using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Badges side by side: the player's own to sell, or all of them to buy.</summary>
public sealed class UIBadgeList : Component
{
    public UIBadgeCell item = null!;

    /// <summary>The market.</summary>
    public bool sells;

    UIRows<UIBadgeCell>? cells;

    public void Open() => (cells ??= new(item)).Fill(sells ? BadgeStaticData.BadgeList : BadgeManager.Owned(), (cell, badge) => cell.Open(badge, sells));
}
