/*
 * Shows a task's text, progress and gifts with one of three endings: a button that leads to the
 * task, one that collects, or a mark that it is over. Both buttons rely on the task that Open
 * stored.
 */
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A task with its gifts: one goes and does it, collects, or has done so.</summary>
public sealed class UIActivityTaskItem : Component
{
    public UIText _title = null!;
    public UIGift[] _gifts = [];
    public UIButton _unfinish = null!;
    public UIButton _finish = null!;
    public SceneObject _finished = null!;

    ActivityTask? task;
    Action<int>? take;

    internal void Open(ActivityTask task, Action<int> take)
    {
        (this.task, this.take) = (task, take);
        var progress = task.Progress;
        bool isDone = progress is { isDone: true }, isTaken = progress is { isGetRewards: true };
        // Progress is added only while the task is open: 3 of 10 reads 3/10, and a task without
        // progress begins at 0.
        _title.Text = UIUtilities.Say(task.Text, task.Target) + (isDone ? "" : $"  <color=#FD7E1CFF>{progress?.progress ?? "0"}</color>/{task.Target}");
        UIGift.Fill(_gifts, task.Gifts);
        (_unfinish.Owner.Active, _finish.Owner.Active, _finished.Active) = (!isDone, isDone && !isTaken, isDone && isTaken);
    }

    void OnClickGoToFinish()
    {
        // TaskJump closes the UINotice screen before it leads on.
        if (task is not null) TaskJump.Go(task.JumpUI, UINames.UINotice);
    }

    void OnClickGetReward()
    {
        if (task is not null) take?.Invoke(task.ID);
    }
}
