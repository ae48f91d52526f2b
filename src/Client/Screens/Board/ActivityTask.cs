using Knockabout.Client.Stores;
using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>Something to do for a gift, be it an event's or one of the first steps.</summary>
sealed record ActivityTask(PlayerTask? Progress, ThreeGiftsRow Gifts, int ID, string Text, int Target, int JumpUI)
{
    public static List<ActivityTask> Of(Activity row) =>
        [.. UIPlayerData.ActivitiesData.GetActiveTasksByStartWords(row.ID).Select(task => new ActivityTask(UIPlayerData.ActivitiesData.GetUIPlayerActivityByID(task.ID), task, task.ID, task.taskTxt, task.taskTarget, task.jumpUI))];

    public static List<ActivityTask> FirstSteps() =>
        [.. NewbieTaskStaticData.GetNewbieTaskList().Select(task => new ActivityTask(UIPlayerData.NewbieTaskData.GetUIPlayerNewbieTask(task.ID), task, task.ID, task.taskTxt, task.taskTarget, task.jumpUI))];
}
