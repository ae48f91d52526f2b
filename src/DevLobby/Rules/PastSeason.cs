using Knockabout.Data.Tables;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>The latest ones, in the order in which they began for the player.</summary>
    public List<PastSeason> PastSeasons { get; init; } = [];
}

/// <summary>A season as the player has left it. Perhaps only a wrong clock has ended it: then it goes on when its number comes back.</summary>
sealed record PastSeason(RoleSeasonView Season, Dictionary<int, RoleTaskView> WeekTasks, Dictionary<int, RoleTaskView> PassTasks)
{
    const int MostKept = 4;

    /// <summary>What was reached and not taken yet comes by letter. Stars lift the pass of the season in which they were won: the next one begins at its beginning.</summary>
    public static void Leave(Player player)
    {
        var challenges = TakeChallenges(player).ToLookup(gift => gift.Id == ItemStaticData.StarID);
        player.GainStars(challenges[true].Sum(gift => gift.Count));
        player.Changes.SeasonMap.Clear();
        Mails.Forward(player, [.. Seasons.TakeLevels(player.Season), .. challenges[false]], "Letter_CloakroomSeason");
        var left = new PastSeason(player.Season, new(player.WeekTasks), new(player.PassTasks));
        if (Place(player, player.Season.TemplateId) is >= 0 and var place) player.PastSeasons[place] = left;
        else player.PastSeasons.Add(left);
        if (player.PastSeasons.Count > MostKept) player.PastSeasons.RemoveAt(0);
    }

    /// <returns>Whether the player has been in that season before.</returns>
    public static bool TryReturn(Player player, int season)
    {
        int place = Place(player, season);
        if (place < 0) return false;
        var known = player.PastSeasons[place];
        // What has begun later was the clock's mistake. Whoever bought the pass there meant this season.
        known.Season.IsVip |= player.Season.IsVip && Place(player, player.Season.TemplateId) > place;
        player.Season = known.Season;
        foreach (var (id, task) in known.WeekTasks) player.WeekTasks[id] = task;
        foreach (var (id, task) in known.PassTasks) player.PassTasks[id] = task;
        return true;
    }

    static int Place(Player player, int season) => player.PastSeasons.FindIndex(past => past.Season.TemplateId == season);

    /// <summary>The weeks have the new season's dates by now, so only the player's records tell what was reached.</summary>
    static IEnumerable<Gift> TakeChallenges(Player player)
    {
        bool hasPass = player.Season.IsVip;
        var weeks = WeeklyChallengeStaticData.Instance.Data.Where(row => hasPass || !row.ifVIP).GroupBy(row => row.startTime)
            .SelectMany(week => Take(player.WeekTasks, week.Select(row => new Step(row.ID, row.taskTarget, row.ifFatherTask, row))));
        var series = VIPChallengeStaticData.GetFatherVIPChallenges().Where(_ => hasPass)
            .SelectMany(head => Take(player.PassTasks, VIPChallengeStaticData.GetSeriesVIPChallenges(head.ID).Append(head).Select(row => new Step(row.ID, row.taskTarget, row.ifFatherTask, row))));
        return weeks.Concat(series);
    }

    /// <summary>All that is reached counts as taken from now on; the head asks for so many of the others.</summary>
    static IEnumerable<Gift> Take(Dictionary<int, RoleTaskView> tasks, IEnumerable<Step> steps)
    {
        int taken = 0;
        foreach (var step in steps.OrderBy(step => step.IsHead))
        {
            if (step.IsHead && taken > 0) tasks.TryAdd(step.Id, new() { TemplateId = step.Id });
            if (tasks.GetValueOrDefault(step.Id) is not { } task) continue;
            if (step.IsHead) task.Progress = $"{Math.Min(taken, step.Target)}";
            if (Numbers.One(task.Progress) < step.Target) continue;
            taken++;
            if (!task.RewardsFlag) yield return new(step.Row.giftType1, step.Row.giftID1, step.Row.giftNum1);
            task.RewardsFlag = true;
        }
    }

    readonly record struct Step(int Id, int Target, bool IsHead, GiftRow Row);
}
