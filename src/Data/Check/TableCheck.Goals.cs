/*
 * Checks the tables of goals and rewards against what is counted and what can be earned.
 * CheckGoals runs it all: the four challenge tables go row by row through CheckTask, which shares
 * CheckDeed with events and trophies, and the later methods compare whole tables, such as the
 * stars a season gives with those its pass costs. What breaks a rule goes to Fault with its table,
 * row and column.
 */
using Knockabout.Data.Tables;

namespace Knockabout.Data.Check;

/// <summary>Challenges, events and trophies can be done, and give what the season needs.</summary>
public sealed partial class TableCheck
{
    /// <summary>
    /// CheckSeason multiplies the daily gifts by it, so a longer or shorter season changes how many
    /// stars the pass may ask for.
    /// </summary>
    const int WeeksOfSeason = 8;

    /// <summary>What the lobby counts. It passes over any other word, so that such a goal would never be reached.</summary>
    static readonly string[] deeds =
    [
        "Match", "TeamMatch", "TeamWin", "Kill", "HeadKill", "SkillKill", "FirstKill", "DoubleKill", "TripleKill", "Assist", "Star", "Fall",
        "TakeProp", "UseProp", "HeadHit", "Jump", "Emoticon", "Dance", "Sprint", "Login", "Checkin", "OpenChest", "Swap", "Share", "Wear",
        "Follow", "Like", "Liked", "Follows", "Fans", "Roles", "Skins", "Rank", "Challenge",
    ];

    /// <summary>The same, where a parameter may ask for one prop, puppet or way alone.</summary>
    static readonly string[] deedsOfKinds = ["Win", "Party", "PropHit", "KillRole", "Week", "VIPChallenge", "Secret"];

    void CheckGoals()
    {
        foreach (var task in DailyChallengeStaticData.Instance.Data) CheckTask("DailyChallenge", task.ID, task.jumpUI, task.preTask, task.taskTarget, task.taskType, task.taskParameter);
        foreach (var task in WeeklyChallengeStaticData.Instance.Data) CheckTask("WeeklyChallenge", task.ID, task.jumpUI, task.preTask, task.taskTarget, task.taskType, task.taskParameter);
        foreach (var task in VIPChallengeStaticData.Instance.Data) CheckTask("VIPChallenge", task.ID, task.jumpUI, task.preTask, task.taskTarget, task.taskType, task.taskParameter);
        foreach (var task in NewbieTaskStaticData.Instance.Data) CheckTask("NewbieTask", task.ID, task.jumpUI, task.preTask, task.taskTarget, task.taskType, task.taskParameter);

        foreach (var day in Enum.GetValues<DayOfWeek>())
            if (DailyChallengeStaticData.GetDailyChallengeByDayOfWeek(day).Count == 0) Fault("DailyChallenge", null, "ID", $"nothing to do on {day}");
        // The head lists its series in taskParameter, separated by commas: with three ids there,
        // three rows must come back. An empty cell still splits into one part, so it counts as
        // one.
        foreach (var head in VIPChallengeStaticData.GetFatherVIPChallenges())
            if (VIPChallengeStaticData.GetSeriesVIPChallenges(head.ID).Count != head.taskParameter.Split(',').Length) Fault("VIPChallenge", head.ID, "taskParameter", "names a challenge that doesn't exist");
        CheckEvents();
        CheckTrophies();
        CheckDaysOfSeasons();
        CheckSeason();
    }

    /// <summary>
    /// Shared by the four challenge tables, whose rows have no common type here, hence the single
    /// values.
    /// </summary>
    void CheckTask(string table, int id, int jumpUI, int preTask, int target, string deed, string parameter)
    {
        CheckDeed(table, id, "taskType", deed, parameter);
        if (jumpUI == 0 || preTask == 0) Fault(table, id, "jumpUI preTask", "write -1 for none");
        // As each task may only wait for a smaller id, no chain can run in a circle. For task 12,
        // 11 passes and 12 or 13 doesn't; -1 for none passes as well.
        if (preTask >= id) Fault(table, id, "preTask", "must stand before it, or the two wait for each other");
        if (target < 1) Fault(table, id, "taskTarget", "is done from the start");
    }

    /// <summary>
    /// A word from deedsOfKinds may carry a parameter, one from deeds must not: Win with a
    /// parameter passes, Kill with one is a fault. A new word that the lobby counts has to be added
    /// to one of the two lists, or its rows are reported.
    /// </summary>
    void CheckDeed(string table, int id, string column, string deed, string parameter)
    {
        // Must come before the return below, since PropHit is itself one of deedsOfKinds and would
        // leave unchecked.
        if (deed == "PropHit" && !CountsHits(parameter)) Fault(table, id, column, $"nobody counts hits with {parameter}: a HitInfo among the tasks of its skill would");
        if (deedsOfKinds.Contains(deed)) return;
        if (!deeds.Contains(deed)) Fault(table, id, column, $"nobody counts {deed}: make/ids.md lists what is counted");
        else if (parameter != "") Fault(table, id, column, $"{deed} is counted without a parameter, so never for {parameter}");
    }

    /// <summary>Without a parameter any prop will do.</summary>
    static bool CountsHits(string prop) =>
        prop == "" || SkillTaskStaticData.Instance.Data.Any(task => task.taskType == "HitInfo" && task.taskParam.StartsWith($"prop,{prop},", StringComparison.Ordinal));

    void CheckEvents()
    {
        foreach (var row in ActivityStaticData.ActivityList)
        {
            CheckDeed("Activity", row.ID, "taskType", row.taskType, row.taskParameter);
            // A swap is limited by exchangeTimes, any other event by taskTarget, so only the one
            // that applies is tested, and neither for an unlimited row.
            if ((row.IsSwap ? row.exchangeTimes : row.taskTarget) < 1 && !row.IsUnlimited) Fault("Activity", row.ID, row.IsSwap ? "exchangeTimes" : "taskTarget", "is done from the start");
            if (row.IsSwap && row.Price.Count() != row.exchangeReq.Split(';').Length) Fault("Activity", row.ID, "exchangeReq", "needs a thing and how many for each part of the price");
            // Empty parts are dropped, so a row that asks for nothing passes. The first number of
            // each part is the item, which must be a row of Item.
            foreach (var need in row.exchangeReq.Split(';', StringSplitOptions.RemoveEmptyEntries)) CheckRow("Activity", row, "exchangeReq", "Item", Numbers(need).First());
            // For example 2000001 is task 01 of event 20000.
            if ($"{row.ID}".Length != 7) Fault("Activity", row.ID, "ID", "needs five digits for the event and two for the task");
        }
    }

    /// <summary>The next step of a trophy is the next id, so that two trophies need a gap between them.</summary>
    void CheckTrophies()
    {
        foreach (var row in AchieveEventStaticData.AchieveEventList) CheckDeed("AchieveEvent", row.ID, "eventType", row.eventType, row.eventParameter);
        // Rows with the same type, eventType and eventParameter are the steps of one trophy, put
        // in order of their ids, wherever they stand in the table.
        foreach (var steps in AchieveEventStaticData.AchieveEventList.GroupBy(row => (row.type, row.eventType, row.eventParameter)).Select(trophy => trophy.OrderBy(row => row.ID).ToArray()))
        {
            // Each step is paired with its successor: 101 with target 5 and 102 with target 10
            // fit, while 103 after 101, or a target of 5 again, is a fault. A trophy of one step
            // has no pairs.
            foreach (var (step, next) in steps.Zip(steps.Skip(1)))
                if (next.ID != step.ID + 1 || next.eventTarget <= step.eventTarget) Fault("AchieveEvent", next.ID, "ID eventTarget", "doesn't follow the step before");
            // If a trophy ends at 102, no row may be 103, whatever it counts, because it would be
            // taken for the next step.
            if (Has("AchieveEvent", steps[^1].ID + 1)) Fault("AchieveEvent", steps[^1].ID, "ID", "needs a gap before the next trophy");
        }
        // The levels may cost at most what all trophies give together; otherwise the last of them
        // stays out of reach.
        int all = AchieveEventStaticData.AchieveEventList.Sum(row => row.eventExp);
        if (AchieveExpStaticData.AchieveExpList.Sum(row => row.exp) > all) Fault("AchieveExp", null, "exp", $"all trophies together give only {all}");
    }

    /// <summary>There is no day without a season, and the season's weeks are the calendar's.</summary>
    void CheckDaysOfSeasons()
    {
        // Rows are compared in the order of the table, so the seasons must stand there by date.
        // The last one has no successor, and its finishTime isn't compared.
        var seasons = SeasonInfoStaticData.Instance.Data;
        if (seasons[0].startTime != TableDays.ThisYear(TableDays.FirstDay)) Fault("SeasonInfo", seasons[0].ID, "startTime", $"the first season runs from {TableDays.FirstDay}, whatever stands here");
        foreach (var season in seasons.Where(season => TableDays.Date(season.startTime).DayOfWeek != DayOfWeek.Monday)) Fault("SeasonInfo", season.ID, "startTime", "must be a Monday, as its weeks begin there");
        foreach (var (season, next) in seasons.Zip(seasons.Skip(1)))
            if (season.finishTime != next.startTime) Fault("SeasonInfo", season.ID, "finishTime", "must be the day on which the next one starts");
    }

    /// <summary>The pass can be finished without buying stars.</summary>
    void CheckSeason()
    {
        // Daily rows count once for each week, weekly rows once, and those for VIPs not at all.
        // Daily gifts of 100 stars and weekly ones of 400 make 8 * 100 + 400 = 1200. Only the
        // first gift of a row is looked at, so stars in another place don't count.
        int stars = WeeksOfSeason * DailyChallengeStaticData.Instance.Data.Where(task => task.giftID1 == ItemStaticData.StarID).Sum(task => task.giftNum1)
            + WeeklyChallengeStaticData.HowManyWeeks().SelectMany(WeeklyChallengeStaticData.GetWeeklyChallengeByWeekNum).Where(task => task.giftID1 == ItemStaticData.StarID && !task.ifVIP).Sum(task => task.giftNum1);
        if (BattlePassExpStaticData.Instance.Data.Sum(row => row.star) > stars) Fault("BattlePassExp", null, "star", $"a season gives only {stars}");
        // Exactly one: a week without a head is as wrong as a week with two.
        foreach (int week in WeeklyChallengeStaticData.HowManyWeeks())
            if (WeeklyChallengeStaticData.GetWeeklyChallengeByWeekNum(week).Count(row => row.ifFatherTask) != 1) Fault("WeeklyChallenge", null, "ifFatherTask", $"the week of {week} needs one head");
    }
}
