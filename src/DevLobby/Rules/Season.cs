using Knockabout.Data.Tables;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>Ends with the season; see <see cref="Seasons"/>.</summary>
    public RoleSeasonView Season { get; set; } = new();

    /// <summary>Stars lift the pass.</summary>
    public void GainStars(int count)
    {
        Season.StarNum += count;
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
        Season.IsVip = true;
        Changes.SeasonMap[(int)RoleSeasonProperty.SeasonPropertyIsVip] = "true";
    }

    public void Set(RoleSeasonProperty property, int value) => Changes.SeasonMap[(int)property] = $"{value}";
}

/// <summary>The season pass: its levels' gifts, and a fresh start with each season.</summary>
sealed class Seasons
{
    public Seasons(LobbyRules lobby)
    {
        lobby.Entered += Renew;
        lobby.Answer<GetSeasonInfoRequest, GetSeasonInfoResponse>((player, _) =>
        {
            Renew(player);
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

    static void Renew(Player player)
    {
        int running = SeasonInfoStaticData.Current.ID;
        if (player.Season.TemplateId == running) return;
        player.Season = new() { TemplateId = running, JoinTime = Stamp.Now, ClassLevel = 1, HighestClassLevel = 1 };
        player.WeekTasks.Clear();
        player.PassTasks.Clear();
        player.IsChanged = true;
    }

    static GetClassLevelRewardsResponse TakeLevels(Player player, GetClassLevelRewardsRequest _)
    {
        var season = player.Season;
        foreach (var row in BattlePassExpStaticData.Instance.Data)
        {
            if (row.level > season.ClassLevel) break;
            if (row.level > season.FreeRewardsClassLevel) player.Give(row.freeGiftType1, row.freeGiftID1, row.freeGiftNum1);
            if (!season.IsVip || row.level <= season.VipRewardsClassLevel) continue;
            player.Give(row.payGiftType1, row.payGiftID1, row.payGiftNum1);
            player.Give(row.payGiftType2, row.payGiftID2, row.payGiftNum2);
            player.Give(row.payGiftType3, row.payGiftID3, row.payGiftNum3);
            player.Give(row.payGiftType4, row.payGiftID4, row.payGiftNum4);
        }
        // A gift may have lifted the level again: only what was given counts as taken.
        season.FreeRewardsClassLevel = Math.Max(season.FreeRewardsClassLevel, season.ClassLevel);
        player.Set(RoleSeasonProperty.SeasonPropertyFreeRewardsClassLevel, season.FreeRewardsClassLevel);
        if (season.IsVip)
        {
            season.VipRewardsClassLevel = season.ClassLevel;
            player.Set(RoleSeasonProperty.SeasonPropertyVipRewardsClassLevel, season.VipRewardsClassLevel);
        }
        return new() { ChangedData = player.TakeChanges() };
    }
}
