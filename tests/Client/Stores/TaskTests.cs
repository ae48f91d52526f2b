/*
 * Checks when tasks, trophies, events, swaps and party games count as done, open or worth a red
 * dot. Progress arrives as text and is compared with the target in the data tables, so most tests
 * pick a fitting row, report progress through Apply and ask the store again. Some also listen to
 * UIEvents or ActivitiesManager to see that the stores are up to date when a screen is told.
 */
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Stores;

public class TaskTests : StoreTest
{
    [Fact]
    public void A_task_is_done_by_its_table_and_gives_its_gift_once()
    {
        // Daily tasks belong to the weekday that their ID starts with, and the test clock stands
        // on a Wednesday. A target above 1 leaves room for progress that falls short.
        var daily = Row(DailyChallengeStaticData.Instance.Data, row => $"{row.ID}"[0] == '3' && row.taskTarget > 1);      // Wednesday
        var pass = UIPlayerData.BattlePassData;
        void Report(string progress, bool taken = false) =>
            Apply(new RoleChangedData { DayTaskMap = { [daily.ID] = new RoleTaskView { Progress = progress, RewardsFlag = taken } } });

        // Just short of the target: for a target of 5 this is "4.9", which must not be rounded up
        // to done.
        Report($"{daily.taskTarget - 1}.9");
        Assert.False(pass.CanRequestTaskRewards());
        // An unfinished task answers with the screen to jump to. A row without one holds -1, which
        // comes back as -2.
        Assert.Equal(daily.jumpUI == -1 ? -2 : daily.jumpUI, pass.GetPlayerDayTask(daily.ID)!.CheckTask);

        Report($"{daily.taskTarget}");
        Assert.True(pass.CanRequestTodayDailyTaskRewards());
        // Zero means done with the gift still waiting.
        Assert.Equal(0, pass.GetPlayerDayTask(daily.ID)!.CheckTask);

        Report($"{daily.taskTarget}", taken: true);
        Assert.False(pass.CanRequestTaskRewards());
        // Three reports of one task update a single entry.
        Assert.Single(pass.dayTasks);
    }

    [Fact]
    public void What_only_the_pass_pays_lights_no_red_dot_without_it()
    {
        var task = Row(WeeklyChallengeStaticData.Instance.Data, row => row.ifVIP);
        var pass = UIPlayerData.BattlePassData;
        pass.Init(new GetSeasonInfoResponse { Season = new RoleSeasonView(), WeekTaskMap = { [task.ID] = new RoleTaskView { Progress = $"{task.taskTarget}" } } });
        // The task itself is finished, but its reward belongs to the pass, which this player
        // lacks.
        Assert.False(pass.CanRequestTaskRewards());
        // Only the pass changes here; the task isn't reported again, so the answer must follow
        // from the pass as it is now.
        Apply(new RoleChangedData { SeasonMap = { [(int)RoleSeasonProperty.SeasonPropertyIsVip] = "true" } });
        Assert.True(pass.CanRequestTaskRewards());
    }

    [Fact]
    public void Trophies_events_and_first_steps_light_their_red_dots()
    {
        var trophy = AchieveEventStaticData.AchieveEventList[0];
        var activity = Row(UIPlayerData.ActivitiesData.ActiveActivityList, row => row.type == 2);
        var first = NewbieTaskStaticData.GetNewbieTaskList()[0];
        Apply(new RoleChangedData
        {
            Achievements = { [trophy.ID] = new RoleAchievement { Progress = $"{trophy.eventTarget}" }, [99] = new RoleAchievement { Progress = "1" } },
            Activities = { [activity.ID] = new RoleActivity { Progress = $"{activity.taskTarget}" } },
            NewbieTaskMap = { [first.ID] = new RoleTaskView { Progress = $"{first.taskTarget}" } },
        });
        Assert.Equal(1, UIPlayerData.AchieveData.GetDoneAchieve());           // nobody knows trophy 99
        Assert.Equal(1, UIPlayerData.AchieveData.GetDoneAchieveByType(trophy.type));
        Assert.True(UIPlayerData.ActivitiesData.AvailableToGetActivityReward);
        Assert.True(UIPlayerData.NewbieTaskData.AvailableToGetNewbieTaskReward);
        // One first step is done, the others haven't been reported.
        Assert.False(UIPlayerData.NewbieTaskData.IsAllNewbieTaskFinished);
    }

    [Fact]
    public void The_gift_of_the_day_lights_the_red_dots_until_it_is_taken()
    {
        var stall = UIPlayerData.ActivitiesData;
        int today = UIPlayerData.BaseData.TodayCheckinID = CheckinStaticData.Instance.Data[0].ID;
        // Both start from the same number, so a listener that is never called fails the last
        // assertion.
        int offers = stall.ActiveActivities, shown = offers;
        Assert.True(stall.AvailableToGetActivityReward);
        // Counts during the event, so the check-in has to be stored before the event is raised.
        UIEvents.OnUserActivityChanged += () => shown = stall.ActiveActivities;
        Apply(new RoleChangedData { CheckinData = new RoleCheckin { TemplateId = today, CheckinTime = Before(0) } });
        Assert.Equal((false, offers - 1), (stall.AvailableToGetActivityReward, shown));
    }

    [Fact]
    public void A_swap_is_on_offer_while_the_bag_can_pay_and_it_is_not_used_up()
    {
        var stall = UIPlayerData.ActivitiesData;
        // Needs at least two kinds in its price, because Fill takes the missing one from the
        // second.
        var limited = Row(stall.ActiveActivityList, row => row.IsSwap && !row.IsUnlimited && row.Price.Count() > 1);
        var unlimited = Row(stall.ActiveActivityList, row => row.IsUnlimited);
        void SetDone(Activity row, int times) => Apply(new RoleChangedData { Activities = { [row.ID] = new RoleActivity { Progress = $"{times}" } } });
        bool CanSwap(Activity row) => stall.GetUIPlayerActivityByID(row.ID)!.CanSwap;
        // Puts exactly the price into the bag, each kind in its own stack. With missing at 1, the
        // second kind is one short while the first is still paid in full.
        void Fill(Activity row, int missing) => UIPlayerData.BagData.Init(row.Price.Select((need, i) => Item(i + 1, need.ItemID, need.Count - (i == 1 ? missing : 0))));

        Fill(limited, missing: 1);
        Assert.False(CanSwap(limited));
        Fill(limited, missing: 0);
        int offers = stall.ActiveActivities;
        Assert.True(CanSwap(limited));
        // As many swaps as the row allows: the bag could still pay, but the offer is gone and the
        // count drops by one.
        SetDone(limited, limited.exchangeTimes);
        Assert.Equal((false, offers - 1), (CanSwap(limited), stall.ActiveActivities));
        Assert.False(stall.AvailableToGetActivityReward);      // or its red dot would never go out again

        Fill(unlimited, missing: 0);
        // Progress far beyond anything usual doesn't close a swap without a limit.
        SetDone(unlimited, 1000);
        Assert.True(CanSwap(unlimited));
    }

    [Fact]
    public void An_event_is_finished_when_its_last_gift_was_taken()
    {
        var stall = UIPlayerData.ActivitiesData;
        var tasks = stall.GetActiveTasksByStartWords(Row(stall.ActiveActivityList, row => row.type == 2).ID);
        foreach (var task in tasks)
        {
            // Asked before each task is reported, so even one that is still open keeps the event
            // unfinished.
            Assert.False(stall.CheckSubTypeTaskAllFinished(task.type, task.ID));
            Apply(new RoleChangedData { Activities = { [task.ID] = new RoleActivity { Progress = $"{task.taskTarget}", RewardsFlag = true } } });
        }
        Assert.True(stall.CheckSubTypeTaskAllFinished(tasks[0].type, tasks[0].ID));
    }

    [Fact]
    public void A_view_of_the_events_hears_of_each_task_and_then_of_the_red_dots()
    {
        List<string> heard = [];
        var manager = ActivitiesManager.Instance;
        manager.Init();
        // A second Init must not subscribe again, or each ID would be heard twice below.
        manager.Init(); // with each login
        manager.luaCallBack_RefreshView += id => heard.Add($"{id}");
        manager.luaCallBack_ShowActivitiesRedDot += () => heard.Add("dots");
        Apply(new RoleChangedData { Activities = { [2000101] = new RoleActivity { Progress = "1" }, [2000102] = new RoleActivity { Progress = "1" } } });
        // One call for each task in the message, but a single one for the red dots, after all of
        // them.
        Assert.Equal(["2000101", "2000102", "dots"], heard);
        manager.Owner.Destroy();
    }

    /// <summary>
    /// Begin and end times pair up by position: "12:30,8:00" with "13:00,12:00" means 12:30 to
    /// 13:00 and 8:00 to 12:00. The end belongs to the window, so noon is still open. A time that
    /// can't be read leaves the game locked.
    /// </summary>
    [Theory]
    [InlineData("3", "11:00", "13:00", true)]                  // Wednesday at noon
    [InlineData("1,2", "11:00", "13:00", false)]
    [InlineData("3", "12:30,8:00", "13:00,12:00", true)]       // the second window ends now
    [InlineData("3", "12:30", "13:00", false)]
    [InlineData("3", "noon", "13:00", false)]
    public void A_party_game_is_open_in_its_windows(string days, string from, string until, bool isOpen)
    {
        UIEntertainmentData.SetData(new EntertainmentViewResponse { SubViews = { new SubEntertainmentView { Id = 1, ValidWeekDays = days, BeginTimes = from, EndTimes = until } } });
        // A game stands in exactly one of the two lists, so both are checked.
        Assert.Equal(isOpen ? 1 : 0, UIEntertainmentData.OpenedView.Count);
        Assert.Equal(isOpen ? 0 : 1, UIEntertainmentData.LockedView.Count);
    }
}
