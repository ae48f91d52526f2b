/*
 * Tests the ranking lists in two ways: through the screen, with answers of the lobby that come
 * late or get lost, and by handing lists straight to UIRankingData.SetList. Its lists and the
 * current ranking ID are static, so a test that skips the screen sets the ID first and reads back
 * CurrentRankingListData and CurrentMineRankingData. SetList orders the entries, puts the player's
 * own among them and gives it its rank.
 */
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

public sealed class RankingTests : FlowGame
{
    /// <summary>An answer doesn't say which list it brings.</summary>
    [Fact]
    public void Every_tab_shows_its_own_kind_however_fast_one_clicks()
    {
        Server.Knobs.AnswerDelay = 0.2;
        UIViewManager.Instance.OpenUI(UINames.UIRanking);
        string[] tabs = ["leftToggles1", "leftToggles2", "leftToggles3", "leftToggles4"];
        RankValue.RankValueOneofCase[] kinds = [RankValue.RankValueOneofCase.Grading, RankValue.RankValueOneofCase.Follower, RankValue.RankValueOneofCase.Commend, RankValue.RankValueOneofCase.Entertainment];
        // All four tabs are pressed within the delay of 0.2 seconds, so several requests are under
        // way when the first answer comes.
        foreach (var tab in tabs) Press(tab);
        foreach (var (tab, kind) in tabs.Zip(kinds))
        {
            Press(tab);
            Play.Until(() => UIRankingData.CurrentRankingListData.Count > 0, what: $"{kind}");
            // Each entry has to carry the kind of value that belongs to the tab. An answer put
            // down to the wrong request would fill, say, the followers' tab with gradings.
            Assert.All(UIRankingData.CurrentRankingListData, place => Assert.Equal(kind, place.rankItemView.Value.RankValueCase));
            Assert.Equal(Me, UIRankingData.CurrentMineRankingData!.rankItemView.Account);
        }
        Assert.Equal(0, UIRankingData.CurrentMineRankingData!.rank); // the party games' own window has no place for somebody without points either
    }

    /// <summary>It stayed empty until one went to another tab and back.</summary>
    [Fact]
    public void A_list_whose_answer_was_lost_comes_once_the_line_is_back()
    {
        LoseAnswerTo(() => UIViewManager.Instance.OpenUI(UINames.UIRanking));
        Play.Until(() => UIRankingData.CurrentRankingListData.Count > 0, 5, "the list");
    }

    /// <summary>It still said that there is none when they came back from their profile.</summary>
    [Fact]
    public void Whoever_goes_to_say_where_they_live_comes_back_to_their_province()
    {
        var screen = (UIRanking)UIViewManager.Instance.OpenUI(UINames.UIRanking)!;
        Press("rankToggles2");
        Play.Until(() => screen.provinceText.Text == UITexts.Say("Province_990000"), what: "that there is none");
        // The player had no province when the list was opened. The whereabouts are set and
        // reported while the screen stays open, and it has to renew its text without a change of
        // tab.
        PlayerPrefsManager.Whereabouts = "30.27 120.15";
        LocationServiceManager.SyncSyncLocation();
        Play.Until(() => screen.provinceText.Text == UITexts.Say("Province_330000"), 5, "the player's own province");
    }

    /// <summary>"Nobody here yet", it said meanwhile.</summary>
    [Fact]
    public void A_list_that_is_on_its_way_isnt_called_empty()
    {
        Server.Knobs.AnswerDelay = 2;
        var screen = (UIRanking)UIViewManager.Instance.OpenUI(UINames.UIRanking)!;
        Play.For(1);
        // One second into a delay of two: the sign for waiting is on and the tip for an empty list
        // is off.
        Assert.Equal((false, true), (screen.tipGo.Active, screen.waitingGo.Active));
        Play.Until(() => !screen.waitingGo.Active, 5, "the list");
        Assert.False(screen.tipGo.Active);
    }

    [Fact]
    public void The_own_place_is_the_one_in_the_list_and_equals_stand_in_a_fixed_order()
    {
        RankItemView Fan(string account, int fans) => new() { Account = account, Value = new() { Follower = new() { Total = fans } } };
        UIRankingData.currentRankingID = 38;
        // The list has the player with 1 fan and the separate own entry with 7. The own entry
        // wins: C 9, Me 7, then A and B with 5 each by account, which makes the player second.
        UIRankingData.SetList(38, [Fan("B", 5), Fan("A", 5), Fan("Me", 1), Fan("C", 9)], Fan("Me", 7), belongs: false);
        Assert.Equal(["C", "Me", "A", "B"], UIRankingData.CurrentRankingListData.Select(place => place.rankItemView.Account));
        Assert.Equal(2, UIRankingData.CurrentMineRankingData!.rank);
    }

    [Fact]
    public void Todays_list_is_led_by_whoever_has_won_most_today()
    {
        RankItemView Fan(string account, int today, int all) => new() { Account = account, Value = new() { Follower = new() { Day = today, Total = all } } };
        UIRankingData.currentRankingID = 36;
        // The player isn't in the list but belongs there, so they are added, first with 6 today. A
        // and B both won 1 today, and the total decides: 11 before 9.
        UIRankingData.SetList(36, [Fan("A", 1, 9), Fan("B", 1, 11)], Fan("Me", 6, 6), belongs: true);
        Assert.Equal(["Me", "B", "A"], UIRankingData.CurrentRankingListData.Select(place => place.rankItemView.Account));
    }

    /// <summary>Until somebody won a fan on the new day, yesterday's stood there, and then for the rest of it.</summary>
    [Fact]
    public void Todays_list_is_empty_after_midnight()
    {
        RankItemView Fan(string account) => new() { Account = account, Value = new() { Follower = new() { Day = 1, Total = 9 } } };
        UIRankingData.currentRankingID = 36;
        UIRankingData.SetList(36, [Fan("A")], Fan("Me"), belongs: false);
        // An empty answer on the same day doesn't wipe what is there, so A remains.
        UIRankingData.SetList(36, [], Fan("Me"), belongs: false);
        Assert.Single(UIRankingData.CurrentRankingListData);
        // With the day over, the same empty answer has to clear the list, as A's entry counts for
        // the day before.
        Clock.Skip(TimeSpan.FromDays(1).TotalSeconds);
        UIRankingData.SetList(36, [], Fan("Me"), belongs: false);
        Assert.Empty(UIRankingData.CurrentRankingListData);
    }
}
