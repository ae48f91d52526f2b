using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>The latest ones, in the order in which the player has left them.</summary>
    public List<PastWeek> PastWeeks { get; init; } = [];
}

/// <summary>The challenges of a week's days, and its events, as the player has left them. Perhaps only a wrong clock has ended it: then it goes on when it comes back.</summary>
sealed record PastWeek(DateTime LastDay, Dictionary<int, RoleTaskView> DayTasks, Dictionary<int, RoleActivity> Events)
{
    const int MostKept = 3;

    /// <summary>Before anything of it begins anew.</summary>
    public static void Leave(Player player, DateTime lastDay)
    {
        var events = player.Role.ActivityMap.Where(task => ActivityStaticData.GetActivityByID(task.Key)?.HasBegunAnew(lastDay, Clock.Now) == true);
        player.PastWeeks.Add(new(lastDay, new(player.DayTasks), events.ToDictionary()));
        if (player.PastWeeks.Count > MostKept) player.PastWeeks.RemoveAt(0);
    }

    public static void TryReturn(Player player)
    {
        if (player.PastWeeks.Find(week => Util.IsSameWeek(week.LastDay, Clock.Now)) is not { } known) return;
        player.PastWeeks.Remove(known);
        foreach (var (id, task) in known.DayTasks) player.DayTasks[id] = task;
        foreach (var (id, task) in known.Events) player.Role.ActivityMap[id] = player.Changes.Activities[id] = task;
    }
}
