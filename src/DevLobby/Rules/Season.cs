/*
 * Lifts a player's season pass and hands out the gifts of its levels. Stars raise the class level
 * and experience raises a separate bonus level; both write the new values into Season and note
 * them in Changes for the client. Seasons.Renew starts the running season for a player who is
 * still in an older one or in none, so it has to run before Season is read or a pass is sold. The
 * gifts of class levels wait until TakeLevels collects them, and two marks in Season say up to
 * which level the free and the paid ones were taken.
 */
using Knockabout.Data.Tables;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>Ends with the season; see <see cref="Seasons"/>.</summary>
    public RoleSeasonView Season { get; set; } = new();

    /// <summary>How many stars are missing to the last level.</summary>
    public int StarsToTop => BattlePassExpStaticData.GetCurrentBattlePassExp(BattlePassExpStaticData.maxSeasonClassLevel)
        - BattlePassExpStaticData.GetCurrentBattlePassExp(Season.ClassLevel) - Season.StarNum;

    /// <summary>Stars lift the pass.</summary>
    public void GainStars(int count)
    {
        // StarNum holds only the stars beyond the current level, since each step up pays for
        // itself. With 3 stars, 10 more and next levels that cost 5 and 6, 13 becomes 8 and then
        // 2, two levels higher.
        Season.StarNum += count;
        // When there is no row for the next level the loop ends, and the stars left over stay in
        // StarNum.
        while (BattlePassExpStaticData.Instance.ById(Season.ClassLevel + 1) is { } next && Season.StarNum >= next.star)
        {
            Season.StarNum -= next.star;
            Season.ClassLevel++;
        }
        Season.HighestClassLevel = Math.Max(Season.HighestClassLevel, Season.ClassLevel);
        Set(RoleSeasonProperty.SeasonPropertyClassLevel, Season.ClassLevel);
        Set(RoleSeasonProperty.SeasonPropertyStarNum, Season.StarNum);
        Set(RoleSeasonProperty.SeasonPropertyHighestClassLevel, Season.HighestClassLevel);
    }

    /// <summary>Each bonus level brings its gift at once.</summary>
    public void GainSeasonExperience(int count)
    {
        Season.Exp += count;
        // The gift comes from the row of the level just reached, so a gain that spans three levels
        // gives three gifts.
        while (SeasonLevelExpStaticData.Instance.ById(Season.Level + 1) is { } next && Season.Exp >= next.exp)
        {
            Season.Exp -= next.exp;
            Season.Level++;
            Give(next.giftType1, next.giftID1, next.giftNum1);
        }
        Set(RoleSeasonProperty.SeasonPropertyLevel, Season.Level);
        Set(RoleSeasonProperty.SeasonPropertyExp, Season.Exp);
    }

    public void BuyPass()
    {
        // The marks of taken gifts stay as they are, so the paid gifts of levels reached before
        // the purchase are waiting from now on.
        Season.IsVip = true;
        Changes.SeasonMap[(int)RoleSeasonProperty.SeasonPropertyIsVip] = "true";
    }

    /// <summary>The challenges of a series count from now on.</summary>
    void OpenSeries(int head)
    {
        if (PassTasks.ContainsKey(head)) return;
        // The same object goes into both maps, so progress made before the changes are sent shows
        // in them too.
        Changes.VipTaskMap[head] = PassTasks[head] = new() { TemplateId = head, Progress = "0" };
    }

    /// <summary>
    /// A property that is set twice before sending keeps only its last value.
    /// </summary>
    public void Set(RoleSeasonProperty property, int value) => Changes.SeasonMap[(int)property] = $"{value}";
}

/// <summary>The season pass: its levels' gifts, and a fresh start with each season.</summary>
sealed class Seasons
{
    public Seasons(LobbyRules lobby, Tasks tasks)
    {
        lobby.Answer<GetSeasonInfoRequest, GetSeasonInfoResponse>((player, _) =>
        {
            tasks.Renew(player);
            player.Role.NewRankSeason = false; // who sees the next season begin needn't be told at the next login
            return new()
            {
                Season = player.Season,
                DayTaskMap = { player.DayTasks },
                WeekTaskMap = { player.WeekTasks },
                VipTaskMap = { player.PassTasks },
            };
        });
        lobby.Answer<GetClassLevelRewardsRequest, GetClassLevelRewardsResponse>(TakeLevels);
    }

    public static void Renew(Player player)
    {
        int running = SeasonInfoStaticData.Current.ID;
        // An empty JoinTime marks a player who has not been in a season yet: there is nothing to
        // leave behind and no new season to announce.
        bool isFirst = player.Season.JoinTime == "";
        if (!isFirst && player.Season.TemplateId == running) return;
        // Has to come before the clearing, while the old season and its tasks are still with the
        // player.
        if (!isFirst) PastSeason.Leave(player);
        player.WeekTasks.Clear();
        player.PassTasks.Clear();
        player.Changes.VipTaskMap.Clear(); // a series that was opened in the last moment
        if (PastSeason.TryReturn(player, running)) return;
        player.Season = new() { TemplateId = running, JoinTime = Stamp.Now, ClassLevel = 1, HighestClassLevel = 1 };
        player.Role.NewRankSeason = !isFirst;
    }

    /// <summary>The gifts that wait at the levels reached so far. They count as taken from now on.</summary>
    public static List<Gift> TakeLevels(RoleSeasonView season)
    {
        // WaitingGifts is lazy and reads the marks that the next lines raise. Without ToList it
        // would run after them and find nothing.
        var gifts = WaitingGifts(season).ToList();
        season.FreeRewardsClassLevel = Math.Max(season.FreeRewardsClassLevel, season.ClassLevel);
        // Without a pass this mark stays behind. At class level 5 with all free gifts taken and a
        // paid mark of 0, buying the pass makes the paid gifts of levels 1 to 5 wait, and no free
        // one again.
        if (season.IsVip) season.VipRewardsClassLevel = season.ClassLevel;
        return gifts;
    }

    static GetClassLevelRewardsResponse TakeLevels(Player player, GetClassLevelRewardsRequest _)
    {
        // The list and the marks are settled before the first gift is given, so a level gained
        // through one of these gifts waits for the next request.
        foreach (var gift in TakeLevels(player.Season)) player.Give(gift.Kind, gift.Id, gift.Count);
        player.Set(RoleSeasonProperty.SeasonPropertyFreeRewardsClassLevel, player.Season.FreeRewardsClassLevel);
        player.Set(RoleSeasonProperty.SeasonPropertyVipRewardsClassLevel, player.Season.VipRewardsClassLevel);
        return new() { ChangedData = player.TakeChanges() };
    }

    static IEnumerable<Gift> WaitingGifts(RoleSeasonView season)
    {
        foreach (var row in BattlePassExpStaticData.Instance.Data.Where(row => row.level <= season.ClassLevel))
        {
            if (row.level > season.FreeRewardsClassLevel) yield return new(row.freeGiftType1, row.freeGiftID1, row.freeGiftNum1);
            if (!season.IsVip || row.level <= season.VipRewardsClassLevel) continue;
            yield return new(row.payGiftType1, row.payGiftID1, row.payGiftNum1);
            yield return new(row.payGiftType2, row.payGiftID2, row.payGiftNum2);
            yield return new(row.payGiftType3, row.payGiftID3, row.payGiftNum3);
            yield return new(row.payGiftType4, row.payGiftID4, row.payGiftNum4);
        }
    }
}
