using Knockabout.Data.Tables;

namespace Knockabout.Client.Stores;

/// <summary>The ranking lists as the lobby told them last. Each is good for the rest of its day.</summary>
public static class UIRankingData
{
    /// <summary>Of the party games, whose ranking comes by a message of its own.</summary>
    public const int Party = 42;

    static readonly Dictionary<int, List<RankingData>> rankDic = [];
    static readonly Dictionary<int, RankingData> myRankDic = [];
    static readonly Dictionary<int, DateTime> rankDicTime = [];

    /// <summary>The one that is on the screen.</summary>
    public static int currentRankingID { get; set; }

    public static IReadOnlyList<RankingData> CurrentRankingListData => rankDic.GetValueOrDefault(currentRankingID, []);

    public static RankingData? CurrentMineRankingData => myRankDic.GetValueOrDefault(currentRankingID);

    public static int CapacityOf(int id) => RankingStaticData.GetRankingByID(id)?.rankingCapacity ?? 0;

    public static bool IsFresh(int id) =>
        rankDic.GetValueOrDefault(id) is { Count: > 0 } && rankDicTime[id].Date == UICommonData.GetCurrentDateTime.Date;

    /// <param name="others">Nobody, if the lobby was asked for the player's own place only: the list before stays then, but not yesterday's.</param>
    /// <param name="own">The player, who gets the place that they have now.</param>
    /// <param name="belongs">The player takes part even if the lobby's list has no room for them.</param>
    public static void SetList(int id, IReadOnlyCollection<RankItemView> others, RankItemView own, bool belongs)
    {
        var known = others.Count > 0 || !IsFresh(id) ? others : [.. rankDic[id].Select(place => place.rankItemView)];
        belongs |= known.Any(view => view.Account == own.Account);
        var mine = new RankingData(own, id);
        int? period = RankingStaticData.GetRankingByID(id)?.rankingSubtype;
        var places = known.Where(view => view.Account != own.Account).Select(view => new RankingData(view, id)).Concat(belongs ? [mine] : [])
            .OrderByDescending(place => place.rankItemView.Value?.NewIn(period)).ThenByDescending(place => place.rankItemView.Value?.Weight ?? 0).ThenBy(place => place.rankItemView.Account, StringComparer.Ordinal)
            .Take(CapacityOf(id)).ToList();
        for (int i = 0; i < places.Count; i++) places[i].rank = i + 1;
        (rankDic[id], myRankDic[id], rankDicTime[id]) = (places, mine, UICommonData.GetCurrentDateTime);
    }

    /// <summary>The next player may live elsewhere, and has another place.</summary>
    public static void ResetData()
    {
        rankDic.Clear();
        myRankDic.Clear();
        rankDicTime.Clear();
    }
}

/// <summary>A place in a ranking list.</summary>
public sealed class RankingData(RankItemView view, int id)
{
    /// <summary>0 for somebody who isn't on the list.</summary>
    public int rank { get; internal set; }

    public RankItemView rankItemView => view;

    public int rankID => id;

    public bool isTopThree => rank is 1 or 2 or 3;
}
