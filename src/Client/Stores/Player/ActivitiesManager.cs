using Knockabout.Client.Link;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

/// <summary>Stands between the events' tasks and the view that shows them: fetches gifts, and tells the view what has changed.</summary>
public sealed class ActivitiesManager : ComponentSingleton<ActivitiesManager>
{
    /// <summary>Hears of each task that has changed.</summary>
    public Action<int>? luaCallBack_RefreshView;

    /// <summary>Hears when red dots may have come or gone.</summary>
    public Action? luaCallBack_ShowActivitiesRedDot;

    /// <summary>After each login.</summary>
    public void Init()
    {
        Owner.KeepAcrossScenes();
        HubExtensions.Hook(ref UIEvents.OnUserActivityChanged, ShowRedDot, false);
        HubExtensions.Hook(ref UIEvents.OnUserActivityChanged, ShowRedDot, true);
        Lobby.Keep<GetActivityProgressResponse>(OnProgress);
    }

    public void GetActivityRewardsRequest(int ID)
    {
        if (UIPlayerData.ActivitiesData.GetUIPlayerActivityByID(ID) is { isGetRewards: true }) Log.Info($"已经领取{ID}的奖励了");
        else Lobby.Ask<GetActivityRewardsResponse>(this, new GetActivityRewardsRequest { ActivityId = ID });
    }

    public static void RefreshView(int ID) => Instance.luaCallBack_RefreshView?.Invoke(ID);

    static void OnProgress(GetActivityProgressResponse answer) => UIPlayerData.ActivitiesData.ChangeData(answer.Activities);

    void ShowRedDot() => luaCallBack_ShowActivitiesRedDot?.Invoke();
}
