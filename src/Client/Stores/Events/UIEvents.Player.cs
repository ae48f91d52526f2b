namespace Knockabout.Client.Stores;

public abstract partial class UIEvents
{
    // Coins and things
    public static Action? OnGameCoinChanged;
    public static Action? OnShopCoinChanged;
    public static Action<int>? OnItemCountChanged;                          // item
    public static Action? OnUserItemsChanged;

    // The player card
    public static Action<string>? OnNicknameChanged;
    public static Action<string>? OnUserIconChanged;
    public static Action<string>? OnUserFrameChanged;
    public static Action? OnGradingChanged;
    public static Action<int>? OnUserExpChanged;                            // new minus old
    public static Action<int>? OnUserLevelChanged;                          // new minus old
    public static Action? OnPcodeChanged;
    public static Action? OnBuffMapDicChanged;
    public static Action? OnBattleTimesDicChanged;
    public static Action? OnBuyDataListChanged;
    public static Action? OnUsedEmoticonsChanged;

    // Trophies
    public static Action<int>? OnAchievementLevelChanged;
    public static Action<int>? OnAchievementExpChanged;
    public static Action<int>? OnLatAchievementLevelChanged;                // the last level whose gift was taken
    public static Action<int>? OnAchievementChanged;                        // trophy

    // Puppets and what they wear and do
    public static Action<int>? OnPuppetStatusChanged;                       // role
    public static Action? OnUserPuppetChanged;
    public static Action? OnUserRoleSkinChanged;
    public static Action? OnEmoticonChanged;

    // Lists
    public static Action? OnUserMailChanged;
    public static Action? OnRefreshMailList;
    public static Action? OnGetChestList;
    public static Action? OnUserChestChanged;
    public static Action<int>? OnBadgePageChanged;                          // page
    public static Action? OnUserActivityChanged;
    public static Action? OnUserNewbieTaskChanged;
    public static Action? OnUserShareDataChanged;
    public static Action? OnUserInviteDataChanged;

    // Gifts
    public static Action? OnGetRoleChangeData;
    public static Action<RewardSummary>? OnGetRewards;                      // for the screen that asked for them
    public static Action<RewardSummary>? OnShowRewards;                     // for the box that opens by itself
    public static Action? OnShowNewPuppets;                                 // those in UIPlayerData.NewRoleQueue

    // Party games
    public static Action<int>? OnEntertainmentTypeChanged;
    public static Action? OnEntertainmentChanged;
    public static Action? OnEntertainmentRankAwardGet;
}
