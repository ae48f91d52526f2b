/*
 * Keeps one task object per trophy step, found by its id, and answers whether gifts wait. Init
 * empties the dictionary and goes through ChangeData, which writes progress and reward flags into
 * each step and then raises OnAchievementChanged with its id. Steps are made on first request, so
 * even a lookup can add one.
 */
using Knockabout.Data.Tables;
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

/// <summary>How far the player is with each step of each trophy.</summary>
public sealed class UIPlayerAchievementData
{
    public Dictionary<int, UIPlayerAchievement> achievementDic { get; } = [];

    /// <summary>A gift of the trophy cabinet waits.</summary>
    public bool IsSatisfiedToGetAchieveLevelReward
    {
        get
        {
            // Starts from the last level whose gift was taken. If the row found has level 5, a
            // player at level 4 gets false and one at 5 true; no row means no gift.
            var gift = AchieveExpStaticData.GetAchieveExpWhichContainGift(UIPlayerData.BaseData.LatestAchievementLevel);
            return gift is not null && UIPlayerData.BaseData.AchevementLevel >= gift.level;
        }
    }

    public void Init(IEnumerable<KeyValuePair<int, RoleAchievement>> achievements)
    {
        // Drops the old step objects, so whoever still holds one must ask again by id.
        achievementDic.Clear();
        ChangeData(achievements);
    }

    public void ChangeData(IEnumerable<KeyValuePair<int, RoleAchievement>> achievements)
    {
        foreach (var (id, view) in achievements)
        {
            GetUIPlayerAchievementByID(id).ChangeData(view.Progress, view.RewardsFlag);
            UIEvents.OnAchievementChanged.RaiseAll(id);
        }
    }

    /// <summary>Also for a step that the player hasn't begun.</summary>
    public UIPlayerAchievement GetUIPlayerAchievementByID(int id) =>
        achievementDic.TryGetValue(id, out var kept) ? kept : achievementDic[id] = new UIPlayerAchievement(id);

    /// <summary>How many gifts wait.</summary>
    public int GetDoneAchieve() => achievementDic.Values.Count(step => step.CanGetRewards);

    public int GetDoneAchieveByType(int type) => achievementDic.Values.Count(step => step.CanGetRewards && step.staticData!.type == type);
}

public sealed class UIPlayerAchievement(int id) : PlayerTask<AchieveEvent>(id, AchieveEventStaticData.GetAchieveEventByID(id), row => row.eventTarget);
