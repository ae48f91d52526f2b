using Knockabout.Client.Stores;
using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>A challenge of the day, the week or a series, as its row shows it.</summary>
/// <param name="Claim">Asks the lobby for its gift.</param>
/// <param name="IsLocked">Only for who has the pass, and of a series only once it has opened.</param>
sealed record PassTask(int ID, string Text, int Target, GiftRow Gift, PlayerTask? Progress, int JumpUI, Action<int> Claim, bool IsLocked = false)
{
    const int None = -1;

    static UIPlayerBattlePassData Data => UIPlayerData.BattlePassData;

    /// <summary>Stars among its gifts.</summary>
    public int Stars => Gift.giftType1 == "item" && Gift.giftID1 == ItemStaticData.StarID ? Gift.giftNum1 : 0;

    public bool HasGift => this is { IsLocked: false, Progress.CanGetRewards: true };

    public bool IsTaken => Progress is { isDone: true, isGetRewards: true };

    /// <summary>Some come only after another, which then makes room for them. A challenge's "father" is the one that follows it.</summary>
    public bool IsDue => Gift switch
    {
        DailyChallenge row => IsBetween(row.preTask, Data.CheckPlayerDayTaskDonwAndGetReward, DailyChallengeStaticData.GetFatherDailyChallenge(ID)),
        WeeklyChallenge row => IsBetween(row.preTask, Data.CheckPlayerWeekTaskDoneAndGetReward, WeeklyChallengeStaticData.GetFatherWeeklyChallenge(ID)),
        VIPChallenge row => IsBetween(row.preTask, Data.CheckPlayerVipTaskDoneAndGetReward, VIPChallengeStaticData.GetFatherVIPChallenge(ID)),
        _ => true,
    };

    public static List<PassTask> Of(DayOfWeek day) =>
        [.. DailyChallengeStaticData.GetDailyChallengeByDayOfWeek(day).Select(row => new PassTask(row.ID, row.taskTxt, row.taskTarget, row, Data.GetPlayerDayTask(row.ID), row.jumpUI, BattlePassManager.Instance.GetDayTaskRewardsRequest))];

    /// <summary>The head comes first.</summary>
    public static List<PassTask> Of(int week) =>
        [.. WeeklyChallengeStaticData.GetWeeklyChallengeByWeekNum(week)
            .OrderBy(row => !row.ifFatherTask).ThenBy(row => row.ifVIP)
            .Select(row => new PassTask(row.ID, row.taskTxt, row.taskTarget, row, Data.GetPlayerWeekTask(row.ID), row.jumpUI, BattlePassManager.Instance.GetWeekTaskRewardsRequest, row.ifVIP && !Data.IsVip()))];

    public static List<PassTask> Of(VIPChallenge head) =>
        [.. VIPChallengeStaticData.GetSeriesVIPChallenges(head.ID).Prepend(head)
            .Select(row => new PassTask(row.ID, row.taskTxt, row.taskTarget, row, Data.GetPlayerVipTask(row.ID), row.jumpUI, BattlePassManager.Instance.GetVipTaskRewardsRequest, Data.GetPlayerVipTask(head.ID) is null))];

    bool IsBetween(int before, Func<int, bool> isTaken, GiftRow? next) => (before == None || isTaken(before)) && !(IsTaken && next is not null);
}
