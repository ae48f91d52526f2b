namespace Knockabout.Client.Stores;

public static partial class UISocialInfo
{
    static readonly Dictionary<SocialType, int> totals = [];

    /// <summary>Who asks the player to follow them back, in the order in which they asked.</summary>
    public static List<SocialUserInfo> SocialFollowApplyInfoList { get; } = [];

    public static void SetSocialUserNum(GetSocialUserNumResponse numbers)
    {
        totals[SocialType.Socialfollow] = numbers.FollowSumNum;
        totals[SocialType.Socialfun] = numbers.FunSumNum;
        totals[SocialType.Socialrecent] = numbers.RecentSumNum;
        totals[SocialType.Socialblacklist] = numbers.BlacklistSumNum;
    }

    /// <summary>How many accounts are on the lobby's list.</summary>
    public static int GetSum(SocialType type) => totals.GetValueOrDefault(type);

    /// <summary>An empty list has a page, too.</summary>
    public static int GetMaxPage(SocialType type, int pageSize) => Math.Max(1, (GetSum(type) + pageSize - 1) / pageSize);

    public static void SetSocialFollowApplyInfoList(IEnumerable<SocialUserInfo> cards)
    {
        foreach (var card in cards)
            if (!SocialFollowApplyInfoList.Exists(kept => kept.Account == card.Account)) SocialFollowApplyInfoList.Add(card);
        UIEvents.OnGetEachFollowRequest?.Invoke(SocialFollowApplyInfoList.Count);
    }

    public static void RemoveSocialFollowApplyInfoList(string account)
    {
        SocialFollowApplyInfoList.RemoveAll(card => card.Account == account);
        UIEvents.OnGetEachFollowRequest?.Invoke(SocialFollowApplyInfoList.Count);
    }

    /// <summary>Nothing of it concerns the next player who logs in.</summary>
    public static void ResetData()
    {
        totals.Clear();
        SocialFollowApplyInfoList.Clear();
    }
}
