using System.Globalization;

namespace Knockabout.Client.Stores;

/// <summary>Something to do for a gift: how far the player is, and whether the gift was taken.</summary>
/// <param name="target">Missing for what a newer lobby knows and we don't; that is never done.</param>
public abstract class PlayerTask(int id, int? target)
{
    public int ID => id;

    /// <summary>A number, as the lobby writes it.</summary>
    public string progress { get; private set; } = "0";

    public bool isGetRewards { get; private set; }

    public virtual bool isDone => double.TryParse(progress, CultureInfo.InvariantCulture, out double number) && number >= target;

    /// <summary>The gift waits.</summary>
    public bool CanGetRewards => isDone && !isGetRewards;

    public void ChangeData(string newProgress, bool rewardsFlag) => (progress, isGetRewards) = (newProgress == "" ? "0" : newProgress, rewardsFlag);

    /// <summary>Changes the tasks that a list has and adds those that it lacks.</summary>
    internal static void Change<TTask>(List<TTask> tasks, IEnumerable<KeyValuePair<int, RoleTaskView>> changes, Func<int, TTask> make) where TTask : PlayerTask
    {
        foreach (var (id, view) in changes)
        {
            var task = tasks.Find(kept => kept.ID == id);
            if (task is null) tasks.Add(task = make(id));
            task.ChangeData(view.Progress, view.RewardsFlag);
        }
    }
}

/// <typeparam name="TRow">The row of its design table.</typeparam>
public abstract class PlayerTask<TRow>(int id, TRow? row, Func<TRow, int> target) : PlayerTask(id, row is null ? null : target(row)) where TRow : class
{
    public TRow? staticData { get; } = row;
}
