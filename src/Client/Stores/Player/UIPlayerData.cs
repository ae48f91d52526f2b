using Google.Protobuf.Collections;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

/// <summary>
/// Everything that the lobby tells of the player who is logged in. Ask for a part anew each time, since a login replaces them all.
/// </summary>
public static partial class UIPlayerData
{
    public static UIPlayerBaseData BaseData { get; private set; } = new();
    public static UIPlayerBagData BagData { get; private set; } = new();
    public static UIPlayerPuppetsData PuppetData { get; private set; } = new();
    public static UIPlayerAnimsData AnimsData { get; private set; } = new();
    public static UIPlayerMailData MailData { get; private set; } = new();
    public static UIPlayerFriendData FriendData { get; private set; } = new();
    public static UIPlayerEmoticonData EmoticonData { get; private set; } = new();
    public static UIPlayRoleSkinsData RoleSkinData { get; private set; } = new();
    public static UIPlayerActivitiesData ActivitiesData { get; private set; } = new();
    public static UIPlayerChestData ChestData { get; private set; } = new();
    public static UIPlayerAchievementData AchieveData { get; private set; } = new();
    public static UIPlayerShareAndInviteData ShareAndInviteData { get; private set; } = new();
    public static UIPlayerBadgeData BadgeData { get; private set; } = new();
    public static UIPlayerPropData PropData { get; private set; } = new();
    public static UIPlayerBattlePassData BattlePassData { get; private set; } = new();
    public static UIPlayerNewbieTaskData NewbieTaskData { get; private set; } = new();

    /// <summary>Puppets that have moved in and wait to be introduced.</summary>
    public static Queue<int> NewRoleQueue { get; private set; } = [];

    /// <summary>What the latest change has brought.</summary>
    public static RewardSummary LatestGain { get; private set; } = [];

    /// <summary>The player looks at the wardrobe: what comes in now isn't marked as new.</summary>
    public static bool IsWardrobeOpen { get; set; }

    public static UIPlayerPuppet? GetUIPlayerPuppetByRoleID(int roleID) => PuppetData.GetPuppet(roleID);

    /// <summary>Nothing of one player reaches the next.</summary>
    public static void ResetData()
    {
        (BaseData, BagData, PuppetData, AnimsData) = (new(), new(), new(), new());
        (MailData, FriendData, EmoticonData, RoleSkinData) = (new(), new(), new(), new());
        (ActivitiesData, ChestData, AchieveData, ShareAndInviteData) = (new(), new(), new(), new());
        (BadgeData, PropData, BattlePassData, NewbieTaskData) = (new(), new(), new(), new());
        (NewRoleQueue, IsWardrobeOpen, BaseData.UID) = ([], false, "");
    }

    /// <summary>Takes over what the lobby tells at a login; whoever lacks a part still comes in. The account has to be known by then, since marks are kept for each.</summary>
    public static void SetPlayerBaseData(RoleInitView data)
    {
        Loop.GuardEach(
            () => BaseData.SetData(data),
            () => PuppetData.Init(data.Puppets),
            () => AnimsData.Init(data.Actions),
            () => BagData.Init(data.Items),
            () => EmoticonData.Init(data.Emoticons),
            () => RoleSkinData.Init(data.PuppetSkins),
            () => ActivitiesData.Init(data.ActivityMap),
            () => AchieveData.Init(data.AchievementMap),
            () => BadgeData.Init(data.BadgePageMap),
            () => PropData.Init(data.PropMap.Values),
            () => NewbieTaskData.Init(data.NewbieTaskMap));
    }

    /// <summary>The same after a gap in the connection: screens are open and have to hear of it.</summary>
    public static void Renew(RoleInitView data)
    {
        SetPlayerBaseData(data);
        UIEvents.OnUserItemsChanged.RaiseAll();
        UIEvents.OnGameCoinChanged.RaiseAll();
        UIEvents.OnShopCoinChanged.RaiseAll();
        UIEvents.OnUserPuppetChanged.RaiseAll();
        UIEvents.OnUserRoleSkinChanged.RaiseAll();
        UIEvents.OnEmoticonChanged.RaiseAll();
        UIEvents.OnUserNewbieTaskChanged.RaiseAll();
        UIEvents.OnNicknameChanged.RaiseAll(BaseData.UserName);
        UIEvents.OnUserIconChanged.RaiseAll(BaseData.UserIcon);
        UIEvents.OnGradingChanged.RaiseAll();
    }

    /// <summary>Takes over what a message of the lobby has changed. Most of them carry such a record.</summary>
    /// <param name="showReward">Tell the player what came in.</param>
    /// <param name="useEventShowRewards">The screen that asked shows it, not the reward box.</param>
    /// <param name="showBattleStar">Stars of the season pass count, too.</param>
    public static void ChangePlayerData(RoleChangedData? change, bool showReward, bool useEventShowRewards, bool showBattleStar)
    {
        if (change is null) return;

        var rewards = LatestGain = [];
        Loop.Guard(() => rewards = LatestGain = GetRewardsData(change, showBattleStar)); // what can't be told of is the player's all the same
        foreach (var puppet in change.Puppets.Values)
            if (MovesIn(puppet)) NewRoleQueue.Enqueue(puppet.TemplateId);

        Apply(change);
        // Whoever asks how many they have now means those as well.
        if (showReward && rewards.Count > 0) (useEventShowRewards ? UIEvents.OnGetRewards : UIEvents.OnShowRewards).RaiseAll(rewards);
        if (change.Puppets.Count > 0 && NewRoleQueue.Count > 0 && rewards.Count == 0) UIEvents.OnShowNewPuppets.RaiseAll();
    }

    /// <summary>Also one that has only visited so far, and now stays.</summary>
    static bool MovesIn(PuppetView puppet) =>
        PuppetData.GetPuppet(puppet.TemplateId) is not { } known || known.IsFreeCardPuppet && !Expiry.IsLimited(puppet.ExpireTime);

    /// <summary>In this order: screens that show what the player has look at it when all of it is there. A part that fails doesn't keep the others from the player.</summary>
    static void Apply(RoleChangedData change)
    {
        Apply(change.BaseInfo, BaseData.ChangeData);
        Apply(change.BattleTimesMap, BaseData.ChangeBattleTimesDic);
        Apply(change.Items, items => BagData.ChangeData(items.Values));
        Apply(change.Puppets, puppets => PuppetData.ChangeData(puppets.Values));
        Apply(change.Emoticons, emoticons => EmoticonData.ChangeData(emoticons.Values));
        Apply(change.PuppetSkins, skins => RoleSkinData.ChangeData(skins.Values));
        Apply(change.Activities, ActivitiesData.ChangeData);
        BaseData.ChangeCheckinData(change.CheckinData);
        if (change.CheckinData is not null) UIEvents.OnUserActivityChanged.RaiseAll();
        Apply(change.Achievements, AchieveData.ChangeData);
        Apply(change.BadgePageMap, BadgeData.ChangeData);
        Apply(change.PropMap, props => PropData.ChangeData(props.Values));
        Apply(change.SeasonMap, BattlePassData.ChangeDataSeason);
        Apply(change.DayTaskMap, BattlePassData.ChangeDataDailyTask);
        Apply(change.WeekTaskMap, BattlePassData.ChangeDataWeeklyTask);
        Apply(change.VipTaskMap, BattlePassData.ChangeDataVipTask);
        Apply(change.NewbieTaskMap, NewbieTaskData.ChangeData);
        Apply(change.ActionMap, moves => AnimsData.ChangeData(moves.Values));
        if (change.Items.Count + change.PuppetSkins.Count + change.ActionMap.Count > 0) UIEvents.OnUserItemsChanged.RaiseAll();
    }

    static void Apply<TKey, TValue>(MapField<TKey, TValue> part, Action<MapField<TKey, TValue>> store)
    {
        if (part.Count > 0) Loop.Guard(() => store(part));
    }
}
