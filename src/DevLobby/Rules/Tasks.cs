/*
 * Counts what players do towards six sets of goals and gives the gifts of those that are reached.
 * Each Goals field ties rows of a table to the player's record of them and to the map of changes
 * for the client. Deeds come in through Player.Progress and the Counter that Begin sets; Count
 * first renews season and day, then passes them to each set. The handlers for rewards ask the set
 * to take the goal before they give anything. RenewDay does its work once a day and sends by
 * letter what was reached but not taken.
 */
using System.Globalization;
using System.Text.Json.Serialization;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    public Dictionary<int, RoleTaskView> DayTasks { get; init; } = [];
    public Dictionary<int, RoleTaskView> WeekTasks { get; init; } = [];
    /// <summary>
    /// The keys also decide which series are open: the pass goals are looked up from them, so an
    /// empty map means no pass goals at all.
    /// </summary>
    public Dictionary<int, RoleTaskView> PassTasks { get; init; } = [];

    /// <summary>The day that <see cref="DayTasks"/> belong to.</summary>
    public string TaskDay { get; set; } = "";

    /// <summary>Counts deeds for every goal that asks for them; set by <see cref="Tasks"/>.</summary>
    [JsonIgnore]
    public Action<IReadOnlyCollection<Deed>> Counter { get; set; } = _ => { };

    /// <summary>
    /// Has no effect until Begin has set Counter, since the default does nothing.
    /// </summary>
    public void Progress(string deed, int count = 1, string parameter = "") => Counter([new(deed, count, parameter)]);

    /// <summary>Told when the player owns more than before, or has more fans; set by <see cref="Tasks"/>.</summary>
    [JsonIgnore]
    public Action OnOwned { get; set; } = () => { };
}

/// <summary>Challenges of the day, the week and the pass, first steps, trophies and events: they all count deeds.</summary>
sealed class Tasks
{
    const int EventTask = 2, EventPoster = 4, EventLogin = 5;

    /// <summary>
    /// The rows are looked up anew at each call, so the goals follow the clock's weekday without
    /// being rebuilt.
    /// </summary>
    readonly Goals<RoleTaskView> day = new(
        _ => DailyChallengeStaticData.GetDailyChallengeByDayOfWeek(Clock.Now.DayOfWeek).Select(row => new Goal(row.ID, row.taskType, row.taskParameter, row.taskTarget)),
        player => player.DayTasks, changes => changes.DayTaskMap);

    /// <summary>
    /// Only the start is tested, so the challenges of earlier weeks stay open beside those of the
    /// running one.
    /// </summary>
    readonly Goals<RoleTaskView> week = new(
        _ => WeeklyChallengeStaticData.Instance.Data.Where(row => row.startTime <= TableDays.Number(Clock.Now))
            .Select(row => new Goal(row.ID, row.taskType, row.taskParameter, row.taskTarget)),
        player => player.WeekTasks, changes => changes.WeekTaskMap);

    /// <summary>
    /// Each key brings its own challenge and the series under it. A challenge may thus turn up
    /// twice, which DistinctBy undoes, and OfType drops a key without a row. ToList ends the walk
    /// over the keys before counting begins, because adding to PassTasks during the walk would
    /// throw.
    /// </summary>
    readonly Goals<RoleTaskView> pass = new(
        player => player.PassTasks.Keys.SelectMany(head => VIPChallengeStaticData.GetSeriesVIPChallenges(head).Prepend(VIPChallengeStaticData.GetVIPChallenge(head))).OfType<VIPChallenge>()
            .DistinctBy(row => row.ID).ToList().Select(row => new Goal(row.ID, row.taskType, row.taskParameter, row.taskTarget)),
        player => player.PassTasks, changes => changes.VipTaskMap);

    readonly Goals<RoleTaskView> steps = new(
        _ => NewbieTaskStaticData.Instance.Data.Select(row => new Goal(row.ID, row.taskType, row.taskParameter, row.taskTarget)),
        player => player.Role.NewbieTaskMap, changes => changes.NewbieTaskMap);

    readonly Goals<RoleAchievement> trophies = new(
        _ => AchieveEventStaticData.Instance.Data.Select(row => new Goal(row.ID, row.eventType, row.eventParameter, row.eventTarget)),
        player => player.Role.AchievementMap, changes => changes.Achievements);

    /// <summary>
    /// The "or" belongs to the pattern, so the date is tested for all three types. Swaps are
    /// counted in Swap and not by deeds.
    /// </summary>
    readonly Goals<RoleActivity> events = new(
        _ => ActivityStaticData.Instance.Data.Where(row => row.type is EventTask or EventPoster or EventLogin && ActivityStaticData.IsActivityInDate(row.ID))
            .Select(row => new Goal(row.ID, row.taskType, row.taskParameter, row.taskTarget)),
        player => player.Role.ActivityMap, changes => changes.Activities);

    public Tasks(LobbyRules lobby)
    {
        lobby.Entered += Begin;
        lobby.Answer<GetDayTaskRewardsRequest, GetDayTaskRewardsResponse>(TakeOfDay);
        lobby.Answer<GetWeekTaskRewardsRequest, GetWeekTaskRewardsResponse>(TakeOfWeek);
        lobby.Answer<GetVipTaskRewardsRequest, GetVipTaskRewardsResponse>(TakeOfPass);
        lobby.Answer<GetNewbieTaskRewardsRequest, GetNewbieTaskRewardsResponse>(TakeFirstStep);
        lobby.Answer<GetAchievementRewardsRequest, GetAchievementRewardsResponse>(TakeTrophy);
        lobby.Answer<GetAchievementLevelRewardsRequest, GetAchievementLevelRewardsResponse>(TakeTrophyLevel);
        lobby.Answer<GetActivityProgressRequest, GetActivityProgressResponse>(ListEvents);
        lobby.Answer<GetActivityRewardsRequest, GetActivityRewardsResponse>(TakeEvent);
    }

    void Begin(Player player)
    {
        // Both happen in the middle of paying, opening and giving, which have to end whatever is wrong with a goal.
        player.Counter = deeds => Loop.Guard(() => Count(player, deeds));
        player.OnOwned = () => Loop.Guard(() => Measure(player));
        // Comes after Counter is set, because a new day reports "Login" and "Challenge" through
        // it; with the empty default those deeds would be lost.
        Renew(player);
        Measure(player);
    }

    /// <summary>Gives a new day its challenges, and a new season its pass.</summary>
    public void Renew(Player player)
    {
        // The season goes first: it clears the tasks of week and pass, and the login of the new
        // day should count for the new ones.
        Seasons.Renew(player);
        RenewDay(player);
    }

    /// <summary>
    /// False for a task without a record and for one whose reward was taken. Progress is kept as
    /// text and has to be read as a number first.
    /// </summary>
    static bool IsWaiting(Dictionary<int, RoleTaskView> tasks, int id, int target) =>
        tasks.GetValueOrDefault(id) is { RewardsFlag: false } task && Numbers.One(task.Progress) >= target;

    /// <summary>
    /// These trophies follow from what the player has now, not from deeds, so each call works out
    /// the whole value again.
    /// </summary>
    void Measure(Player player)
    {
        // Puppets with a time at which they expire are left out.
        trophies.Measure(player, "Roles", player.Role.Puppets.Count(puppet => puppet.ExpireTime == ""));
        // An outfit counts by its pieces.
        trophies.Measure(player, "Skins", player.Role.PuppetSkins.Count(skin => RoleSkinStaticData.GetRoleSkinByID(skin.TemplateId)?.SubType != SkinSubTypes.Suit));
        trophies.Measure(player, "Rank", player.Role.PvpLevel);
        trophies.Measure(player, "Fans", player.Fans.Count);
        trophies.Measure(player, "Follows", player.Follows.Count);
        trophies.Measure(player, "Liked", player.Likes.Values.Sum(like => like.Total)); // nobody counts those that come before the player does
    }

    /// <summary>What is done after midnight counts for the new day and the new season, also while the player's line is down.</summary>
    void Count(Player player, IReadOnlyCollection<Deed> deeds)
    {
        Renew(player);
        foreach (IGoals goals in new IGoals[] { day, week, pass, steps, trophies, events }) goals.Count(player, deeds);
    }

    /// <summary>What was done yesterday and not taken yet comes by letter. Players see the whole week, so its days keep what they have given.</summary>
    void RenewDay(Player player)
    {
        var today = $"{Clock.Now:yyyyMMdd}";
        // Makes repeated calls harmless, which matters because nearly every path comes through
        // here, deeds included.
        if (player.TaskDay == today) return;
        // A new player's TaskDay is empty and cannot be parsed. There is then no past week and no
        // last day to settle.
        bool isFirst = !DateTime.TryParseExact(player.TaskDay, "yyyyMMdd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var last);
        bool isNewWeek = !isFirst && !Util.IsSameWeek(last, Clock.Now);
        if (isNewWeek) PastWeek.Leave(player, last);
        if (!isFirst) RenewEvents(player, last);
        // Must be set before the first Progress below. That call leads through Count and Renew
        // back into this method, which then stops at the comparison above instead of starting the
        // day again.
        player.TaskDay = today;
        // Looks through the rows of all days, not just yesterday's, because DayTasks keeps the
        // days of a week together.
        var forgotten = DailyChallengeStaticData.Instance.Data.Where(row => IsWaiting(player.DayTasks, row.ID, row.taskTarget)).ToList();
        Mails.Forward(player, [.. forgotten.SelectMany(row => new Gift[] { new(row.giftType1, row.giftID1, row.giftNum1), new(row.giftType2, row.giftID2, row.giftNum2) })], "Letter_CloakroomDay");
        // The records stay until the week ends, so without the flag the same gifts would be sent
        // again the next day. It also has to happen before the map is cleared below.
        foreach (var row in forgotten) player.DayTasks[row.ID].RewardsFlag = true;
        // A challenge whose gifts went out by letter counts like one taken by hand, where
        // TakeOfDay reports one.
        player.Progress("Challenge", forgotten.Count);
        if (isNewWeek)
        {
            player.DayTasks.Clear();
            PastWeek.TryReturn(player);
        }
        // Only after the clearing, or the new day's entries would be lost with the old week.
        day.List(player);
        player.Progress("Login");
        player.IsChanged = true;
    }

    /// <summary>Swaps can be made again, and tasks done. What was reached and not taken comes by letter, too, also when the event is over.</summary>
    static void RenewEvents(Player player, DateTime last)
    {
        var known = ActivityStaticData.ActivityList.Where(row => player.Role.ActivityMap.ContainsKey(row.ID)).ToList();
        var anew = known.Where(row => row.HasBegunAnew(last, Clock.Now)).ToList();
        // Covers events that are over and those that began again; Union keeps a row that is both
        // from being paid twice. Swaps are left out because their progress is the number of swaps
        // made, not a goal reached.
        var waiting = known.Where(row => !ActivityStaticData.IsActivityInDate(row.ID)).Union(anew)
            .Where(row => !row.IsSwap && player.Role.ActivityMap[row.ID] is { RewardsFlag: false } task && Numbers.One(task.Progress) >= row.taskTarget).ToList();
        Mails.Forward(player, [.. waiting.SelectMany(row => row.Gifts).Select(gift => new Gift(gift.Kind, gift.ID, gift.Count))], "Letter_CloakroomEvent");
        // Records of events that are over stay in the map, and the flag keeps them from being sent
        // again each day.
        foreach (var row in waiting) player.Role.ActivityMap[row.ID].RewardsFlag = true;
        // Comes last, since the fresh records wipe out the progress by which the waiting gifts
        // were found.
        foreach (var row in anew) player.Role.ActivityMap[row.ID] = player.Changes.Activities[row.ID] = new() { TemplateId = row.ID, Progress = "0" };
    }

    GetDayTaskRewardsResponse TakeOfDay(Player player, GetDayTaskRewardsRequest request)
    {
        // Stands before the gifts so that a refusal here gives nothing.
        day.Take(player, request.TaskId);
        var row = DailyChallengeStaticData.GetDailyChallenge(request.TaskId)!;
        player.Give(row.giftType1, row.giftID1, row.giftNum1);
        player.Give(row.giftType2, row.giftID2, row.giftNum2);
        player.Progress("Challenge");
        return new() { TaskId = request.TaskId, ChangedData = player.TakeChanges() };
    }

    GetWeekTaskRewardsResponse TakeOfWeek(Player player, GetWeekTaskRewardsRequest request)
    {
        var row = WeeklyChallengeStaticData.GetWeeklyChallenge(request.TaskId) ?? throw new Refusal(Codes.EventOver);
        // Checked before week.Take, so that a challenge is not marked as taken for somebody
        // without the pass.
        if (row.ifVIP && !player.Season.IsVip) throw new Refusal(Codes.NeedsPass);
        week.Take(player, request.TaskId);
        player.Give(row.giftType1, row.giftID1, row.giftNum1);
        // Goes to the weekly goals alone, not through Progress. The start of the row's week is the
        // parameter, so that a goal can ask for challenges of that very week.
        week.Count(player, new Deed("Week", 1, $"{row.startTime}"));
        return new() { TaskId = request.TaskId, ChangedData = player.TakeChanges() };
    }

    GetVipTaskRewardsResponse TakeOfPass(Player player, GetVipTaskRewardsRequest request)
    {
        if (!player.Season.IsVip) throw new Refusal(Codes.NeedsPass);
        pass.Take(player, request.TaskId);
        var row = VIPChallengeStaticData.GetVIPChallenge(request.TaskId)!;
        player.Give(row.giftType1, row.giftID1, row.giftNum1);
        // Taking a challenge is itself a deed for the head of each series it belongs to, and it
        // counts in the pass only.
        foreach (var head in VIPChallengeStaticData.GetFatherVIPChallenges())
            if (VIPChallengeStaticData.GetSeriesVIPChallenges(head.ID).Contains(row)) pass.Count(player, new Deed(head.taskType, 1, head.taskParameter));
        return new() { TaskId = request.TaskId, ChangedData = player.TakeChanges() };
    }

    GetNewbieTaskRewardsResponse TakeFirstStep(Player player, GetNewbieTaskRewardsRequest request)
    {
        steps.Take(player, request.TaskId);
        player.Give(NewbieTaskStaticData.GetNewbieTaskByID(request.TaskId)!);
        return new() { TaskId = request.TaskId, ChangedData = player.TakeChanges() };
    }

    GetAchievementRewardsResponse TakeTrophy(Player player, GetAchievementRewardsRequest request)
    {
        trophies.Take(player, request.AchievementId);
        var row = AchieveEventStaticData.GetAchieveEventByID(request.AchievementId)!;
        player.Give(row);
        player.Role.AchievementExp += row.eventExp;
        player.Set(RoleProperty.AchievementExp, $"{player.Role.AchievementExp}");
        return new() { ChangedData = player.TakeChanges() };
    }

    static GetAchievementLevelRewardsResponse TakeTrophyLevel(Player player, GetAchievementLevelRewardsRequest _)
    {
        var row = AchieveExpStaticData.GetAchieveExpWhichContainGift(player.Role.LatestAchievementLevel) ?? throw new Refusal(Codes.TakenAlready);
        // The experience is never spent, so a level costs the sum of all up to it. If levels 1 to
        // 3 ask for 10, 20 and 30, a gift at level 3 needs 60.
        int cost = AchieveExpStaticData.AchieveExpList.Where(level => level.level <= row.level).Sum(level => level.exp);
        if (player.Role.AchievementExp < cost) throw new Refusal(Codes.NotDone);
        player.Give(row);
        player.Role.LatestAchievementLevel = row.level;
        player.Set(RoleProperty.LatestAchievementLevel, $"{row.level}");
        return new() { ChangedData = player.TakeChanges() };
    }

    GetActivityProgressResponse ListEvents(Player player, GetActivityProgressRequest _)
    {
        RenewDay(player);
        return new() { Activities = { player.Role.ActivityMap } };
    }

    GetActivityRewardsResponse TakeEvent(Player player, GetActivityRewardsRequest request)
    {
        // Goes first because a new day may replace the event's record or send its gifts by letter,
        // and the request has to be judged by what is left after that.
        RenewDay(player);
        var row = ActivityStaticData.GetActivityByID(request.ActivityId);
        if (row is null || !ActivityStaticData.IsActivityInDate(row.ID)) throw new Refusal(Codes.EventOver);
        if (row.IsSwap) Swap(player, row);
        else events.Take(player, row.ID);
        player.Give(row);
        return new() { ChangedData = player.TakeChanges() };
    }

    static void Swap(Player player, Activity row)
    {
        int done = (int)Numbers.One(player.Role.ActivityMap.GetValueOrDefault(row.ID)?.Progress ?? "");
        // With exchangeTimes of 3, done runs from 0 to 2 for the swaps that are allowed and is 3
        // when the next is refused.
        if (!row.IsUnlimited && done >= row.exchangeTimes) throw new Refusal(Codes.NoSwapsLeft);
        // The whole price is tested before the first item is spent, so a refusal costs nothing.
        if (!row.CanSwap(done, player.Count)) throw new Refusal(Codes.TooFewToSwap);
        foreach (var (item, count) in row.Price) player.Spend(item, count);
        var record = new RoleActivity { TemplateId = row.ID, Progress = $"{done + 1}", UpdateTime = Stamp.Now };
        player.Role.ActivityMap[row.ID] = player.Changes.Activities[row.ID] = record;
        player.Progress("Swap");
    }
}
