using Knockabout.Engine.Input;
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

public static partial class UISocialInfo
{
    static readonly Dictionary<SocialType, int> totals = [];
    static readonly Dictionary<SocialType, IReadOnlyList<SocialUserInfo>> shown = [];

    /// <summary>Rows on a page: the squarer the window, the more.</summary>
    public static int PageSize => (Devices.ScreenSize.Y / Devices.ScreenSize.X) switch { > 0.7f => 6, > 0.6f => 5, _ => 4 };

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

    public static int GetMaxPage(SocialType type) => PagesFor(GetSum(type));

    /// <summary>An empty list has a page, too.</summary>
    public static int PagesFor(int people) => Math.Max(1, (people + PageSize - 1) / PageSize);

    /// <summary>Keeps the page that was seen last of each list.</summary>
    public static void SetSocialInfo(SocialType type, IReadOnlyList<SocialUserInfo> cards) => shown[type] = cards;

    public static IReadOnlyList<SocialUserInfo> GetSocialInfo(SocialType type) => shown.GetValueOrDefault(type) ?? [];

    /// <summary>Those who wait already keep their place, but have played since.</summary>
    public static void SetSocialFollowApplyInfoList(IEnumerable<SocialUserInfo> cards)
    {
        foreach (var card in cards)
        {
            int place = SocialFollowApplyInfoList.FindIndex(kept => kept.Account == card.Account);
            if (place < 0) SocialFollowApplyInfoList.Add(card);
            else SocialFollowApplyInfoList[place] = card;
        }
        UIEvents.OnGetEachFollowRequest.RaiseAll(SocialFollowApplyInfoList.Count);
    }

    public static void RemoveSocialFollowApplyInfoList(string account)
    {
        SocialFollowApplyInfoList.RemoveAll(card => card.Account == account);
        UIEvents.OnGetEachFollowRequest.RaiseAll(SocialFollowApplyInfoList.Count);
    }

    /// <summary>Nothing of it concerns the next player who logs in.</summary>
    public static void ResetData()
    {
        totals.Clear();
        shown.Clear();
        SocialFollowApplyInfoList.Clear();
    }
}
