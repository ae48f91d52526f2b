using Knockabout.Data.Tables;
using Knockabout.Engine;

namespace Knockabout.Client.Stores;

/// <summary>The player's season: its levels, the season pass, and the challenges of each day, each week and the pass.</summary>
public sealed partial class UIPlayerBattlePassData
{
    /// <summary>Missing until the lobby has told of it.</summary>
    public UIPlayerBattlePassSeason? season { get; private set; }

    /// <summary>What the bag shows as season experience.</summary>
    public int TotalSeasonExp => PlayerSeasonExp() + SeasonLevelExpStaticData.GetCurrentSeasonLevelExp(PlayerSeasonLevel());

    public bool IsVip() => season is { isVip: true };

    public int PlayerSeasonLevel() => season?.level ?? 0;

    public int PlayerSeasonExp() => season?.exp ?? 0;

    public int PlayerSeasonClassLevel() => season?.classLevel ?? 0;

    public void Init(GetSeasonInfoResponse info)
    {
        if (info.Season is null)
        {
            Log.Error("赛季信息为空");
            return;
        }
        season = new UIPlayerBattlePassSeason(info.Season);
        dayTasks.Clear();
        weekTasks.Clear();
        vipTasks.Clear();
        ChangeDataDailyTask(info.DayTaskMap);
        ChangeDataWeeklyTask(info.WeekTaskMap);
        ChangeDataVipTask(info.VipTaskMap);
    }

    /// <summary>What comes before the first report is in that report, too.</summary>
    public void ChangeDataSeason(IDictionary<int, string> changes) => season?.ChangeData(changes);

    /// <summary>A gift for a level of the pass waits. The first level's comes without a dot, as soon as somebody looks at the pass.</summary>
    public bool CanRequestClassLevelRewards() =>
        season is { classLevel: > 1 } && (season.classLevel > season.freeRewardsLevel || season.isVip && season.classLevel > season.vipRewardsLevel);
}
