using System.Globalization;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Stores;

/// <summary>What the last match brought.</summary>
public static class UIResultData
{
    /// <summary>The lobby's report, for the screens that follow a fight. Null as soon as they are left.</summary>
    public static GameOverNotify? GameResult { get; private set; }

    /// <summary>Friends were together when the match ended, whatever they have done since.</summary>
    public static bool WasPlayedInTeam { get; private set; }

    /// <summary>Stays after the player has moved on.</summary>
    public static GameOverNotify? LastMatch { get; internal set; }

    /// <summary>The one of an earlier visit, until the player has finished another.</summary>
    public static GameOverNotify? LastMatchEver => LastMatch ?? KeptMessage.Read<GameOverNotify>(PlayerPrefsManager.LastMatch);

    /// <summary>The accounts of those whom the player has thanked for it.</summary>
    public static HashSet<string> Thanked { get; } = [];

    /// <summary>What the player got, by the id of its row: puppets here, then things and clothes.</summary>
    public static Dictionary<int, (Role Role, int Count)> GameResultGetRole { get; } = [];
    public static Dictionary<int, (Item Item, int Count)> GameResultGetItem { get; } = [];
    public static Dictionary<int, (RoleSkin Skin, int Count)> GameResultGetRoleSkin { get; } = [];

    /// <summary>By item: what there is only so much of in a while.</summary>
    public static Dictionary<int, LimitedRewardView> GameResultLimitedReward { get; } = [];

    /// <summary>They came while the player was still on the way to the page that shows them.</summary>
    public static List<GoodJobNotify> EarlyHearts { get; } = [];

    public static float GameResultSeasonExpBuff { get; private set; }

    /// <summary>Seconds since the start of the program.</summary>
    public static float ResultStartTime { get; private set; }

    /// <summary>Takes the end of a match over: first into the player's stores, then for the result screens.</summary>
    public static void SetResult(GameOverNotify result)
    {
        UIPlayerData.ChangePlayerData(result.ChangedData, showReward: false, useEventShowRewards: false, showBattleStar: true);
        ResetData();
        (GameResult, ResultStartTime) = (result, (float)Clock.RealTime);
        WasPlayedInTeam = UIFightPrepareData.TeamInformation is { Members.Count: > 1 };
        Remember(result);
        foreach (var account in result.Report?.RecordsMap.Keys ?? []) UIPlayerData.FriendData.GetFriend(account)?.Intimacy += 1; // as the lobby counts
        var buff = result.ChangedData?.SeasonMap.GetValueOrDefault((int)RoleSeasonProperty.SeasonPropertyExpBuff);
        GameResultSeasonExpBuff = float.TryParse(buff, CultureInfo.InvariantCulture, out float bonus) ? bonus : 0;
        if (result.Reward is not { } reward) return;

        foreach (var (id, count) in reward.Items)
            if (RewardListStaticData.GetRewardByID(id) is { } gift) AddGift(gift, count);
        foreach (var limited in reward.LimitedItems)
            if (RestrictCurrencyStaticData.GetRestrictCurrency(limited.LimitId) is { } limit) GameResultLimitedReward[limit.restrictItem] = limited;
    }

    /// <summary>For whoever wants to look at it again.</summary>
    public static void Remember(GameOverNotify result)
    {
        LastMatch = result;
        Thanked.Clear();
        PlayerPrefsManager.LastMatch = KeptMessage.Write(new GameOverNotify { Type = result.Type, Report = result.Report, Reward = result.Reward });
    }

    static void AddGift(RewardList gift, int count)
    {
        switch (Kinds.GetGiftType(gift.itemType))
        {
            case GiftTypes.Item when ItemStaticData.GetItem(gift.itemID) is { } item: Add(GameResultGetItem, item, count); break;
            case GiftTypes.Role when RoleStaticData.GetRoleByID(gift.itemID) is { } role: Add(GameResultGetRole, role, count); break;
            case GiftTypes.RoleSkin when RoleSkinStaticData.GetRoleSkinByID(gift.itemID) is { } skin: Add(GameResultGetRoleSkin, skin, count); break;
        }
    }

    static void Add<T>(Dictionary<int, (T Row, int Count)> gifts, T row, int count) where T : IRow =>
        gifts[row.ID] = (row, gifts.GetValueOrDefault(row.ID).Count + count);

    public static void ResetData()
    {
        GameResult = null;
        GameResultGetRole.Clear();
        GameResultGetItem.Clear();
        GameResultGetRoleSkin.Clear();
        GameResultLimitedReward.Clear();
        EarlyHearts.Clear();
    }
}
