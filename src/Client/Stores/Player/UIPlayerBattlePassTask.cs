using Knockabout.Data.Tables;

namespace Knockabout.Client.Stores;

/// <summary>A challenge of the season.</summary>
public abstract class UIPlayerBattlePassTask<TRow>(int id, TRow? row, Func<TRow, int> target, Func<TRow, int> jump) : PlayerTask<TRow>(id, row, target)
    where TRow : class
{
    public const int Claimable = 0, Claimed = -1, Open = -2;

    const int Nowhere = -1;

    readonly int jumpUI = row is null ? Nowhere : jump(row);

    /// <summary>What its button does: give the gift, nothing any more, nothing yet, or lead to the screen of this number.</summary>
    public int CheckTask
    {
        get
        {
            if (isDone) return isGetRewards ? Claimed : Claimable;
            return jumpUI == Nowhere ? Open : jumpUI;
        }
    }
}

public sealed class UIPlayerBattlePassTaskDaily(int id)
    : UIPlayerBattlePassTask<DailyChallenge>(id, DailyChallengeStaticData.GetDailyChallenge(id), row => row.taskTarget, row => row.jumpUI)
{
    /// <summary>The first digit of its id, in which Sunday is 7.</summary>
    public DayOfWeek dayOfWeek { get; } = (DayOfWeek)(($"{id}"[0] - '0') % 7);
}

public sealed class UIPlayerBattlePassTaskWeekly(int id)
    : UIPlayerBattlePassTask<WeeklyChallenge>(id, WeeklyChallengeStaticData.GetWeeklyChallenge(id), row => row.taskTarget, row => row.jumpUI)
{
    public int weekNum => staticData?.startTime ?? 0;

    /// <summary>Some challenges count only after another.</summary>
    public override bool isDone =>
        base.isDone && (staticData!.preTask == -1 || UIPlayerData.BattlePassData.GetPlayerWeekTask(staticData.preTask) is { isDone: true });
}

public sealed class UIPlayerBattlePassTaskVIP(int id)
    : UIPlayerBattlePassTask<VIPChallenge>(id, VIPChallengeStaticData.GetVIPChallenge(id), row => row.taskTarget, row => row.jumpUI);
