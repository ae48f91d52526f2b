using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Stores;

public class TaskTests : StoreTest
{
    [Fact]
    public void A_task_is_done_by_its_table_and_gives_its_gift_once()
    {
        var daily = Row(DailyChallengeStaticData.Instance.Data, row => $"{row.ID}"[0] == '3' && row.taskTarget > 1);      // Wednesday
        var pass = UIPlayerData.BattlePassData;
        void Report(string progress, bool taken = false) =>
            Apply(new RoleChangedData { DayTaskMap = { [daily.ID] = new RoleTaskView { Progress = progress, RewardsFlag = taken } } });

        Report($"{daily.taskTarget - 1}.9");
        Assert.False(pass.CanRequestTaskRewards());
        Assert.Equal(daily.jumpUI == -1 ? -2 : daily.jumpUI, pass.GetPlayerDayTask(daily.ID)!.CheckTask);

        Report($"{daily.taskTarget}");
        Assert.True(pass.CanRequestTodayDailyTaskRewards());
        Assert.Equal(0, pass.GetPlayerDayTask(daily.ID)!.CheckTask);

        Report($"{daily.taskTarget}", taken: true);
        Assert.False(pass.CanRequestTaskRewards());
        Assert.Single(pass.dayTasks);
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
        Assert.False(UIPlayerData.NewbieTaskData.IsAllNewbieTaskFinished);
    }

    [Theory]
    [InlineData("3", "11:00", "13:00", true)]                  // Wednesday at noon
    [InlineData("1,2", "11:00", "13:00", false)]
    [InlineData("3", "12:30,8:00", "13:00,12:00", true)]       // the second window ends now
    [InlineData("3", "12:30", "13:00", false)]
    [InlineData("3", "noon", "13:00", false)]
    public void A_party_game_is_open_in_its_windows(string days, string from, string until, bool isOpen)
    {
        UIEntertainmentData.SetData(new EntertainmentViewResponse { SubViews = { new SubEntertainmentView { Id = 1, ValidWeekDays = days, BeginTimes = from, EndTimes = until } } });
        Assert.Equal(isOpen ? 1 : 0, UIEntertainmentData.OpenedView.Count);
        Assert.Equal(isOpen ? 0 : 1, UIEntertainmentData.LockedView.Count);
    }
}
