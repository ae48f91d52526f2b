using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>Fetches the season and its challenges from the lobby, and claims their gifts.</summary>
public sealed partial class BattlePassManager : ComponentSingleton<BattlePassManager>
{
    /// <summary>Seconds. The lobby tells its time without fractions, and asked a moment before its own midnight it would answer with yesterday's.</summary>
    const int Patience = 5;

    DateTime lastHour, today;
    double nextQuestion;

    // Told when the stores have changed; the tasks' with their ids.
    public Action? RefreshSeasonInfoDelegate { get; set; }
    public Action<int>? RefreshDailyTaskDelegate { get; set; }
    public Action<int>? RefreshWeeklyTaskDelegate { get; set; }
    public Action<int>? RefreshVipTaskDelegate { get; set; }

    static DateTime Patiently => UICommonData.GetCurrentDateTime.AddSeconds(-Patience);

    static DateTime Hour => Patiently.Date.AddHours(Patiently.Hour);

    public DayOfWeek todayOfWeek => UICommonData.GetCurrentDateTime.DayOfWeek;

    /// <summary>After each login, and after a gap in the connection, in which a day may have begun.</summary>
    public void Init()
    {
        Owner.KeepAcrossScenes();
        Lobby.Keep<GetSeasonInfoResponse>(OnSeason);
        Lobby.Keep<GetTodayCheckinResponse>(OnCheckin);
        if (today == Patiently.Date) GetSeasonInfoRequest();
        else BeginDay();
    }

    public void GetSeasonInfoRequest() => Lobby.Send(new GetSeasonInfoRequest());

    /// <summary>One request claims all levels; without any to claim none is sent.</summary>
    public void GetClassLevelRewardsRequest()
    {
        if (UIPlayerData.BattlePassData.season is not { } season) return;
        if (season.freeRewardsLevel >= season.classLevel && !(season.isVip && season.vipRewardsLevel < season.classLevel)) return;
        Lobby.Ask<GetClassLevelRewardsResponse>(this, new GetClassLevelRewardsRequest(), _ => RefreshSeasonInfoDelegate?.Invoke());
    }

    public void GetDayTaskRewardsRequest(int taskID) =>
        Lobby.Ask<GetDayTaskRewardsResponse>(this, new GetDayTaskRewardsRequest { TaskId = taskID }, answer => RefreshDailyTaskDelegate?.Invoke(answer.TaskId));

    public void GetWeekTaskRewardsRequest(int taskID) =>
        Lobby.Ask<GetWeekTaskRewardsResponse>(this, new GetWeekTaskRewardsRequest { TaskId = taskID }, answer => RefreshWeeklyTaskDelegate?.Invoke(answer.TaskId));

    public void GetVipTaskRewardsRequest(int taskID) =>
        Lobby.Ask<GetVipTaskRewardsResponse>(this, new GetVipTaskRewardsRequest { TaskId = taskID }, answer => RefreshVipTaskDelegate?.Invoke(answer.TaskId));

    /// <summary>
    /// Clocks drift apart in a long evening, and a friend's summer time may begin on another day: each hour ours is set by the lobby's.
    /// That may lead back to before the hour, or the answer may be lost; then it is asked once more.
    /// </summary>
    protected override void OnUpdate()
    {
        if (!NetworkManager.Instance.IsLogin || lastHour == Hour || Clock.RealTime < nextQuestion) return;
        nextQuestion = Clock.RealTime + Patience;
        Lobby.Request<SyncTimeResponse>(new SyncTimeRequest(), _ => BeginHour());
    }

    void BeginHour()
    {
        lastHour = Hour;
        BeginDay();
    }

    /// <summary>A new day has its own challenges, its own gift and offers, some events and what friends bring begin anew, and with a new week the party games.</summary>
    void BeginDay()
    {
        if (today == Patiently.Date) return;
        today = Patiently.Date;
        GetSeasonInfoRequest();
        Lobby.Send(new GetTodayCheckinRequest());
        Lobby.Send(new GetActivityProgressRequest());
        ShareAndInviteManager.AskForCounts();
        UIEvents.OnBuyDataListChanged.RaiseAll();
        if (UIEntertainmentData.Awards.Count == 0) return; // they are still locked
        Lobby.Send(new EntertainmentViewRequest());
        Lobby.Send(new ReceiveEntertainmentRankRewardRequest());
    }

    void OnSeason(GetSeasonInfoResponse answer)
    {
        int? before = UIPlayerData.BattlePassData.season?.ID;
        UIPlayerData.BattlePassData.Init(answer);
        if (before is not null && before != answer.Season?.TemplateId) UICommonData.IsNewSeason = true;
        RefreshSeasonInfoDelegate?.Invoke();
    }

    static void OnCheckin(GetTodayCheckinResponse answer)
    {
        UIPlayerData.BaseData.TodayCheckinID = answer.CheckinId;
        UIEvents.OnUserActivityChanged.RaiseAll();
    }
}
