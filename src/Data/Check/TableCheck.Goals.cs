using Knockabout.Data.Tables;

namespace Knockabout.Data.Check;

/// <summary>Challenges, events and trophies can be done, and give what the season needs.</summary>
public sealed partial class TableCheck
{
    const int WeeksOfSeason = 8;

    void CheckGoals()
    {
        foreach (var task in DailyChallengeStaticData.Instance.Data) CheckTask("DailyChallenge", task.ID, task.jumpUI, task.preTask, task.taskTarget);
        foreach (var task in WeeklyChallengeStaticData.Instance.Data) CheckTask("WeeklyChallenge", task.ID, task.jumpUI, task.preTask, task.taskTarget);
        foreach (var task in VIPChallengeStaticData.Instance.Data) CheckTask("VIPChallenge", task.ID, task.jumpUI, task.preTask, task.taskTarget);
        foreach (var task in NewbieTaskStaticData.Instance.Data) CheckTask("NewbieTask", task.ID, task.jumpUI, task.preTask, task.taskTarget);

        foreach (var day in Enum.GetValues<DayOfWeek>())
            if (DailyChallengeStaticData.GetDailyChallengeByDayOfWeek(day).Count == 0) Fault("DailyChallenge", null, "ID", $"nothing to do on {day}");
        foreach (var head in VIPChallengeStaticData.GetFatherVIPChallenges())
            if (VIPChallengeStaticData.GetSeriesVIPChallenges(head.ID).Count != head.taskParameter.Split(',').Length) Fault("VIPChallenge", head.ID, "taskParameter", "names a challenge that doesn't exist");
        CheckEvents();
        CheckTrophies();
        CheckSeason();
    }

    void CheckTask(string table, int id, int jumpUI, int preTask, int target)
    {
        if (jumpUI == 0 || preTask == 0) Fault(table, id, "jumpUI preTask", "write -1 for none");
        if (preTask >= id) Fault(table, id, "preTask", "must stand before it, or the two wait for each other");
        if (target < 1) Fault(table, id, "taskTarget", "is done from the start");
    }

    void CheckEvents()
    {
        foreach (var row in ActivityStaticData.ActivityList)
        {
            if ((row.IsSwap ? row.exchangeTimes : row.taskTarget) < 1 && !row.IsUnlimited) Fault("Activity", row.ID, row.IsSwap ? "exchangeTimes" : "taskTarget", "is done from the start");
            if (row.IsSwap && row.Price.Count() != row.exchangeReq.Split(';').Length) Fault("Activity", row.ID, "exchangeReq", "needs a thing and how many for each part of the price");
            foreach (var need in row.exchangeReq.Split(';', StringSplitOptions.RemoveEmptyEntries)) CheckRow("Activity", row, "exchangeReq", "Item", Numbers(need).First());
            if ($"{row.ID}".Length != 7) Fault("Activity", row.ID, "ID", "needs five digits for the event and two for the task");
        }
    }

    /// <summary>The next step of a trophy is the next id, so that two trophies need a gap between them.</summary>
    void CheckTrophies()
    {
        foreach (var steps in AchieveEventStaticData.AchieveEventList.GroupBy(row => (row.type, row.eventType, row.eventParameter)).Select(trophy => trophy.OrderBy(row => row.ID).ToArray()))
        {
            foreach (var (step, next) in steps.Zip(steps.Skip(1)))
                if (next.ID != step.ID + 1 || next.eventTarget <= step.eventTarget) Fault("AchieveEvent", next.ID, "ID eventTarget", "doesn't follow the step before");
            if (Has("AchieveEvent", steps[^1].ID + 1)) Fault("AchieveEvent", steps[^1].ID, "ID", "needs a gap before the next trophy");
        }
        int all = AchieveEventStaticData.AchieveEventList.Sum(row => row.eventExp);
        if (AchieveExpStaticData.AchieveExpList.Sum(row => row.exp) > all) Fault("AchieveExp", null, "exp", $"all trophies together give only {all}");
    }

    /// <summary>The pass can be finished without buying stars.</summary>
    void CheckSeason()
    {
        int stars = WeeksOfSeason * DailyChallengeStaticData.Instance.Data.Where(task => task.giftID1 == ItemStaticData.StarID).Sum(task => task.giftNum1)
            + WeeklyChallengeStaticData.HowManyWeeks().SelectMany(WeeklyChallengeStaticData.GetWeeklyChallengeByWeekNum).Where(task => task.giftID1 == ItemStaticData.StarID && !task.ifVIP).Sum(task => task.giftNum1);
        if (BattlePassExpStaticData.Instance.Data.Sum(row => row.star) > stars) Fault("BattlePassExp", null, "star", $"a season gives only {stars}");
        foreach (int week in WeeklyChallengeStaticData.HowManyWeeks())
            if (WeeklyChallengeStaticData.GetWeeklyChallengeByWeekNum(week).Count(row => row.ifFatherTask) != 1) Fault("WeeklyChallenge", null, "ifFatherTask", $"the week of {week} needs one head");
    }
}
