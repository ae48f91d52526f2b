/*
 * Holds the tasks in one list, which Init empties and refills and ChangeData updates, both through
 * Change; of the two, ChangeData alone raises OnUserNewbieTaskChanged here.
 */
using Knockabout.Data.Tables;
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

/// <summary>How far a new player is with the first things to do.</summary>
public sealed class UIPlayerNewbieTaskData
{
    public List<UIPlayerNewbieTask> NewbieTaskList { get; } = [];

    public bool AvailableToGetNewbieTaskReward => NewbieTaskList.Exists(task => task.CanGetRewards);

    /// <summary>
    /// Goes by the table's rows and not by the list, so a row for which no task has come counts as
    /// unfinished.
    /// </summary>
    public bool IsAllNewbieTaskFinished =>
        NewbieTaskStaticData.GetNewbieTaskList().All(row => GetUIPlayerNewbieTask(row.ID) is { isDone: true, isGetRewards: true });

    public void Init(IEnumerable<KeyValuePair<int, RoleTaskView>> tasks)
    {
        NewbieTaskList.Clear();
        Change(tasks);
    }

    public void ChangeData(IEnumerable<KeyValuePair<int, RoleTaskView>> tasks)
    {
        Change(tasks);
        UIEvents.OnUserNewbieTaskChanged.RaiseAll();
    }

    public UIPlayerNewbieTask? GetUIPlayerNewbieTask(int id) => NewbieTaskList.Find(task => task.ID == id);

    /// <summary>
    /// The last argument makes a task from its id; its constructor looks up the table row.
    /// </summary>
    void Change(IEnumerable<KeyValuePair<int, RoleTaskView>> tasks) => PlayerTask.Change(NewbieTaskList, tasks, id => new UIPlayerNewbieTask(id));
}

public sealed class UIPlayerNewbieTask(int id) : PlayerTask<NewbieTask>(id, NewbieTaskStaticData.GetNewbieTaskByID(id), row => row.taskTarget);
