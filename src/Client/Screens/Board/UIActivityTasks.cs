using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>An event that is a list of tasks. What can be collected stands first.</summary>
public sealed class UIActivityTasks : Component
{
    public UIImage guide = null!;
    public UIImage picture = null!;
    public UIText titleText = null!;
    public UIText introText = null!;
    public UIActivityTaskItem _tempItem = null!;

    UIRows<UIActivityTaskItem>? rows;

    bool HasGift => rows!.Shown.Any(row => row._finish.Owner.Active);

    /// <param name="icon">The event's own picture; null for the first steps, which Melba leads.</param>
    internal void Open(string title, string intro, string? icon, IEnumerable<ActivityTask> tasks, Action<int> take)
    {
        (guide.Owner.Active, picture.Owner.Active, picture.Sprite) = (icon is null, icon is not null, icon ?? "");
        if (titleText.Text != UITexts.Say(title)) _tempItem.Owner.Parent!.GetInParents<UIScroll>()!.Offset = default; // another event's list begins at its first task
        (titleText.Text, introText.Text) = (UITexts.Say(title), UITexts.Say(intro));
        (rows ??= new(_tempItem)).Fill([.. tasks.OrderBy(task => task.Progress is { CanGetRewards: true } ? 0 : task.Progress is { isGetRewards: true } ? 2 : 1)], (row, task) => row.Open(task, take));
    }

    /// <summary>Whoever has taken the last gift goes on from there.</summary>
    internal void LeaveTo(UIControl entry)
    {
        if (HasGift) return;
        foreach (var row in rows!.Shown) UIFocus.Replace(row._finish, entry);
    }
}
