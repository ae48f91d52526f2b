/*
 * Feeds made-up match results to the pages that follow a match and checks what they show.
 * UIResultData.SetResult comes first, since a page reads the result when it is opened; the
 * player's UID, team, room or bag has to be set before that as well, because they decide which
 * record is the own one and which texts appear. Then the page is opened, given time if something
 * on it moves or waits, and its texts and objects are read. This data is static and outlives a
 * page, so Dispose clears the screens and the UID after each test.
 */
using System.Numerics;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.Views;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>What players read when a match is over: prizes, the table and the last match once more.</summary>
public sealed class ResultScreenTests : ScreenTest
{
    /// <summary>
    /// The order counts: the screens go first, while the player they were opened for is still set,
    /// and the base class cleans up last.
    /// </summary>
    public override void Dispose()
    {
        UIViewManager.Instance.ClearUI();
        UIPlayerData.BaseData.UID = ""; // what is kept of a match belongs to somebody
        base.Dispose();
    }

    [Fact]
    public void The_last_match_looks_as_it_did_at_its_end_also_after_a_new_login()
    {
        var best = new RoleBattleRecord { Account = "Ann", RoleName = "Ann", PupetId = 10001, Camp = Camp.Blue, Kill = 2, Mvp = true };
        UIResultData.SetResult(new() { Type = WarType.Football, Report = new() { WinCamp = Camp.Blue, RecordsMap = { ["Ann"] = best } } });
        // Stands for the new login: the data in memory is dropped, so the page opened next can
        // show only what was kept of the match.
        UIDataManager.ResetData();
        // The report has one record, so exactly one row may be active; spare rows are skipped.
        var row = UIViewManager.Instance.OpenUI(UINames.UIFightResult)!.Owner.GetAllInChildren<UIFightResultItem>().Single(item => item.Owner.Active);
        Assert.True(row._football.Active && row._mvpGameObject.Active);
        Assert.Equal("2", row._goalNumber.Text);
    }

    /// <summary>Of two friends who lost together one reads -8 and the other -4, or nothing at all.</summary>
    [Theory]
    [InlineData(-8, 12, Camp.Red, "-8 party points")]
    [InlineData(-4, 0, Camp.Red, "-4 party points. You are at 0.")]
    [InlineData(0, 0, Camp.Red, "Only a win brings party points.")]
    [InlineData(0, 0, Camp.None, "+0 party points")]
    public void Who_loses_fewer_party_points_for_having_no_more_reads_why(int change, int left, Camp winner, string told)
    {
        UIPlayerData.BaseData.UID = "Ann";
        UIEntertainmentData.SetData(new() { Score = left });
        var own = new RoleBattleRecord { Account = "Ann", RoleName = "Ann", PupetId = 10001, Camp = Camp.Blue };
        // The change comes with the reward and the points left were set above. A loss of 4 that
        // ends at 0 gets the explanation, one of 8 that leaves 12 doesn't. No change means "only a
        // win" when the other side won, and "+0" when no side did.
        UIResultData.SetResult(new() { Type = WarType.Bomb, Reward = new() { EntertainmentScore = change }, Report = new() { WinCamp = winner, RecordsMap = { ["Ann"] = own } } });
        UIViewManager.Instance.OpenUI(UINames.UIFightRankResult);
        Assert.Equal(told, Find("_rewardScore").Get<UIText>()!.Text);
    }

    /// <summary>Their K.O.s made 9, the result said 2.</summary>
    [Theory]
    [InlineData(WarType.Bounty, true)]
    [InlineData(WarType.Football, false)]
    public void After_a_hunt_for_stars_the_table_says_whose_falls_count(WarType type, bool isTold)
    {
        // Only the type differs between the two cases, so the note about the stars must depend on
        // it alone.
        UIResultData.SetResult(new() { Type = type, Report = new() { RecordsMap = { ["Ann"] = new() { Account = "Ann", RoleName = "Ann", PupetId = 10001 } } } });
        var screen = (UIFightRankResult)UIViewManager.Instance.OpenUI(UINames.UIFightRankResult)!;
        Assert.Equal(isTold, screen.starsText.Owner.IsActive);
    }

    /// <summary>They used to lie over what the match had brought.</summary>
    [Fact]
    public void Hearts_wait_for_the_page_that_shows_them()
    {
        UIResultData.SetResult(new() { Report = new() { RecordsMap = { ["Ann"] = new() { Account = "Ann", RoleName = "Ann", PupetId = 10001 } } } });
        // The heart is there before any page is open, so it has to be kept until the page with the
        // bubbles can show it.
        UIResultData.EarlyHearts.Add(new() { FromAccount = "Ann", ToAccount = UIPlayerData.BaseData.UID });
        UIViewManager.Instance.OpenUI(UINames.UIFightRankResult);
        Loop.Run(1.5);
        // Exactly one heart may be visible: none would mean it was lost, two that it was shown
        // twice.
        Assert.Contains("Ann", Assert.Single(SceneTree.FindAll<UIFightResultLikeItem>(), heart => heart.Owner.IsActive)._text.Text);
    }

    /// <summary>It lay over the rows, and then over the way back.</summary>
    [Fact]
    public void A_note_hides_neither_the_rows_nor_the_buttons()
    {
        UIResultData.SetResult(new() { Report = new() { RecordsMap = { ["Ann"] = new() { Account = "Ann", RoleName = "Ann", PupetId = 10001 } } } });
        UIViewManager.Instance.OpenUI(UINames.UIFightRankResult);
        var note = UIMessageBoxToast.Show("Lab_LobbyCloses")!.thisAnim;
        Loop.Run(0.5);
        // Corner 2 is the upper right one and corner 0 the lower left. So the note's top lies
        // below the rows, and its right edge ends before the button begins.
        Assert.True(Corner(note.Owner, 2).Y < Corner(Find("_team"), 0).Y && Corner(note.Owner, 2).X < Corner(Find("_returnButton"), 0).X);

        static Vector3 Corner(SceneObject of, int which) => of.Get<RectTransform>()!.WorldCorners()[which];
    }

    /// <summary>Over his head stood another name than in the results.</summary>
    [Fact]
    public void Rivals_of_a_party_are_called_the_same_before_and_after()
    {
        var row = ((UIBalance)UIViewManager.Instance.OpenUI(UINames.UIBalance)!).BalanceItems[0];
        UITexts.IsChinese = true;
        // The same name is shown twice in the same row, first as a rival's and then as the
        // player's own. The first must equal what NameOf makes of it in Chinese, the second must
        // stay as it was typed.
        row.Show(0, "Noodle", "", before: 100, isMe: false);
        string rival = row.Name.Text;
        row.Show(0, "Noodle", "", before: 100, isMe: true);
        string own = row.Name.Text, seen = UIUtilities.NameOf("Noodle");
        // Set back before the comparison, because the language is static and a failed assert would
        // leave it to the tests that follow.
        UITexts.IsChinese = false;
        Assert.Equal((seen, "Noodle"), (rival, own)); // the own one was typed
    }

    /// <summary>Whoever thanked three others in a row never saw who thanked them.</summary>
    [Fact]
    public void Thanks_wait_for_a_free_bubble()
    {
        UIResultData.SetResult(new() { Report = new() { RecordsMap = { ["Ann"] = new() { Account = "Ann", RoleName = "Ann", PupetId = 10001 } } } });
        UIResultData.EarlyHearts.Add(new() { FromAccount = "Ann", ToAccount = UIPlayerData.BaseData.UID });
        var screen = (UIFightRankResult)UIViewManager.Instance.OpenUI(UINames.UIFightRankResult)!;
        // Occupies all bubbles, the inactive ones too, so Ann's heart finds none free and has to
        // wait.
        foreach (var bubble in screen._likePool.GetAllInChildren<UIFightResultLikeItem>(includeInactive: true)) bubble.Explain("Bob has your heart.", "Heart");
        Loop.Tick();
        // Finds the lowest edge of the bubbles, the centre's height less half the size. A centre
        // at 40 with a size of 60 ends at 10 and is visible; with a size of 100 it ends at -10,
        // which the message reports as 10 below the screen.
        float end = SceneTree.FindAll<UIFightResultLikeItem>().Min(bubble => UIScreen.ToPixels(bubble.Get<RectTransform>()!.WorldCentre).Y - bubble.Get<RectTransform>()!.Size.Y / 2);
        Assert.True(end > 0, $"the last one ends {-end} below the screen");
        // Bob's hearts have to be over by then and Ann's must have taken a bubble that became
        // free. Only hers may be left.
        Loop.Run(5);
        Assert.Contains("Ann", Assert.Single(SceneTree.FindAll<UIFightResultLikeItem>(), heart => heart.Owner.IsActive)._text.Text);
    }

    /// <summary>Their captain had ended the team, and the press that always led back to it looked for rivals alone.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_came_with_friends_isnt_offered_another_match_alone(bool hasCome)
    {
        UIFightPrepareData.TeamInformation = hasCome ? new() { Members = { new TeamMemberView { Account = "Ann" }, new TeamMemberView { Account = "Bob" } } } : null;
        UIResultData.SetResult(new() { Report = new() { RecordsMap = { ["Bob"] = new() { Account = "Bob", RoleName = "Bob", PupetId = 10001 } } } });
        // The team is gone before the page opens, so whether the player came with friends has to
        // be remembered when the result is set.
        UIFightPrepareData.TeamInformation = null;
        var page = (UIFightRankResult)UIViewManager.Instance.OpenUI(UINames.UIFightRankResult)!;
        Assert.Equal(!hasCome, page._againButton.Owner.Active);
    }

    /// <summary>It was gone before anybody had read the table.</summary>
    [Theory]
    [InlineData(false, true, true)]
    [InlineData(true, true, true)]
    [InlineData(false, false, false)] // both still read
    [InlineData(true, false, false)]
    public void Whoever_still_reads_the_results_sees_all_the_time_that_the_leader_waits(bool isRoom, bool isLeaderBack, bool isTold)
    {
        UIPlayerData.BaseData.UID = "Bob";
        // Room and team say the same in different words: a room names its master and marks a
        // member as Ok, a team marks the leader and who is Ready. Only one of them is set, and the
        // player is Bob, who isn't the leader.
        UIFightPrepareData.RoomInformation = !isRoom ? null : new() { MasterAccount = "Ann", Members = { new CustomRoomMemberView { Account = "Ann", Name = "Ann", Ok = isLeaderBack }, new CustomRoomMemberView { Account = "Bob" } } };
        UIFightPrepareData.TeamInformation = isRoom ? null : new() { Members = { new TeamMemberView { Account = "Ann", RoleName = "Ann", Leader = true, Ready = isLeaderBack }, new TeamMemberView { Account = "Bob" } } };
        UIResultData.SetResult(new() { Report = new() { RecordsMap = { ["Bob"] = new() { Account = "Bob", RoleName = "Bob", PupetId = 10001 } } } });
        UIViewManager.Instance.OpenUI(UINames.UIFightRankResult);
        // Five seconds later the text must still be there; a message that merely flashes up would
        // be gone.
        Loop.Run(5);
        // The text may be missing altogether. Then the left side is null, which isn't true and
        // counts as not told.
        Assert.Equal(isTold, SceneTree.FindObject("waitsText")?.Get<UIText>()!.Text.Contains("Ann", StringComparison.Ordinal) == true);
    }

    /// <summary>It was the first side's, however little they had done.</summary>
    [Fact]
    public void After_a_draw_the_better_of_both_sides_best_stands_on_the_stage()
    {
        // Each side brings its own best player and no winner is named. Ann is listed first with 1
        // point and Bob second with 9, so taking the first one would show Ann.
        RoleBattleRecord[] best = [new() { Account = "Ann", RoleName = "Ann", Camp = Camp.Blue, Score = 1, Mvp = true }, new() { Account = "Bob", RoleName = "Bob", Camp = Camp.Red, Score = 9, Mvp = true }];
        UIResultData.SetResult(new() { Type = WarType.Rank, Report = new() { RecordsMap = { best.ToDictionary(record => record.Account) } } });
        UIViewManager.Instance.OpenUI(UINames.UIFightRankResult);
        Assert.Contains("Bob", Find("_mvpNameText").Get<UIText>()!.Text);
        // Fails as well if both rows wear the crown, since it asks for a single one.
        var crowned = SceneTree.FindAll<UIFightResultItem>().Single(row => row._mvpGameObject.Active);
        Assert.Contains("Bob", crowned._playerName.Text); // and wears the crown that stands beside the name there
    }

    /// <summary>On a day with many victories the chest stayed away without a word, and in Smash also when the shelf was full.</summary>
    [Theory]
    [InlineData(WarType.Rank, 0, 0, "Chests_Tomorrow")]
    [InlineData(WarType.Rank, 0, 5, "Chests_Full", 1)]
    [InlineData(WarType.Rank, 0, 7, "Chests_Full", 3)] // some were bought
    [InlineData(WarType.Rank, 1, 5, null)]
    [InlineData(WarType.Point, 2, 5, "Chests_Full", 1)]
    [InlineData(WarType.Point, 3, 5, null)]
    public void Whoever_wins_no_chest_reads_why(WarType type, int place, int chests, string? why, int toOpen = 0)
    {
        const int smallChest = 10014;
        UIPlayerData.BaseData.UID = "Ann";
        // Fills the bag with as many small chests as the case asks for, under the numbers from 1
        // on; for 0 the bag stays empty.
        UIPlayerData.SetPlayerBaseData(new() { Items = { Enumerable.Range(1, chests).Select(id => new ItemView { Id = id, TemplateId = smallChest, Count = 1 }) } });
        var report = new GameReport { WinCamp = Camp.Blue };
        // Ann gets the place under test and the others are called by their number. Even places are
        // blue and win, so in Rank place 1 has lost and is told nothing. In Point the place
        // decides instead: 2 still reads a reason, 3 doesn't.
        for (int i = 0; i < 6; i++) report.RecordsMap[i == place ? "Ann" : $"{i}"] = new() { PupetId = 10001, Camp = i % 2 == 0 ? Camp.Blue : Camp.Red, Rank = i };
        UIResultData.SetResult(new() { Type = type, Reward = new(), Report = report });
        UIViewManager.Instance.OpenUI(UINames.UIFightResultAward);
        var text = SceneTree.FindAny<UIFightResultAward>()!.noChestText;
        // A hidden text counts as null. The number in "Chests_Full" is how many must be opened to
        // get down to four: 1 of 5, 3 of 7.
        Assert.Equal(why is null ? null : UIUtilities.Say(why, toOpen), text.Owner.Active ? text.Text : null);
    }

    /// <summary>It came as a surprise on the next page.</summary>
    [Theory]
    [InlineData(false, false)] // stands where the prize would be
    [InlineData(true, true)]
    public void A_party_games_first_win_shows_the_chest_beside_its_prize(bool isFirstWin, bool hasOwnRow)
    {
        UIPlayerData.BaseData.UID = "Ann";
        // Both cases win the same chest. With the first win there is a prize that needs the large
        // place, so the chest moves to a row of its own; otherwise it takes that place itself.
        UIResultData.SetResult(new() { Type = WarType.Football, Report = new(), Reward = new() { ChestItemId = 10014, FirstWinEntertainment = isFirstWin } });
        var page = (UIFightResultAward)UIViewManager.Instance.OpenUI(UINames.UIFightResultAward)!;
        Assert.Equal(hasOwnRow, page.chestRow.Active);
        Assert.Equal(ItemStaticData.GetItem(10014)!.itemIcon, (hasOwnRow ? page.chestIcon : page._entertainmentExceptIcon).Sprite);
    }

    /// <summary>Beside a chest the limit stood alone in a second line. A magnet has a line of its own, or the one on the coins would break anywhere.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_a_long_day_has_brought_stands_on_one_line(bool hasMagnet)
    {
        // The magnet is an entry under the coins' number with the time at which it ends, here an
        // hour ahead, so it is still working when the page opens.
        if (hasMagnet) UIPlayerData.SetPlayerBaseData(new() { BuffMap = { [$"{ItemStaticData.GameCoinID}"] = $"{UICommonData.GetCurrentDateTime.AddHours(1):yyyy-MM-dd HH:mm:ss}" } });
        const int coins = 1, smallChest = 10014, total = 1000;
        // Rewards are listed by the number of their row in the table and not by the item's, so the
        // row that gives coins is looked up first.
        int gift = RewardListStaticData.GetRewardListByName("Match").Find(row => row.itemID == ItemStaticData.GameCoinID)!.ID;
        UIResultData.SetResult(new() { Report = new(), Reward = new() { ChestItemId = smallChest, Items = { [gift] = 40 }, LimitedItems = { new LimitedRewardView { LimitId = coins, ChangeNum = 40, TotalNum = total } } } });
        var info = ((UIFightResultAward)UIViewManager.Instance.OpenUI(UINames.UIFightResultAward)!)._normalItemAddInfo;
        Loop.Run(3);
        Assert.Contains($"{total}", info.Text);
        // The text's box is as wide as the text wants to be on one line, to one decimal. A
        // narrower box would break it.
        Assert.Equal(info.PreferredWidth, info.Rect.Size.X, 1);
    }

    /// <summary>Below the last level stood "150/999999".</summary>
    [Theory]
    [InlineData(39, "150/1080", "150 / 1080")]
    [InlineData(40, "", "150")]
    public void Whoever_has_reached_a_seasons_last_level_is_shown_no_further_goal(int level, string expected, string inThePass)
    {
        // Level 39 still has a goal, 150 of 1080. Level 40 is the last: the result page then shows
        // nothing and the pass shows the bare 150.
        UIPlayerData.BattlePassData.Init(new() { Season = new() { TemplateId = 1, Level = level, Exp = 150 } });
        UIResultData.SetResult(new() { Reward = new(), Report = new() });
        UIViewManager.Instance.OpenUI(UINames.UIFightResultAward);
        Assert.Equal(expected, SceneTree.FindAny<UIFightResultAward>()!._playerExpText.Text);
        UIViewManager.Instance.OpenUI(UINames.UIBattlePass);
        Assert.Equal(inThePass, SceneTree.FindAny<UIBattlePassMedal>()!.seasonExp.Text);
    }

    /// <summary>
    /// Six players stand in six camps, one in each, and their places run from 0 to 5. Both pages
    /// must give the same badge for a place, though they draw it in objects of different names.
    /// </summary>
    [Fact]
    public void Where_everybody_fights_alone_each_place_has_its_badge()
    {
        string[] names = ["Ann", "Bob", "Cat", "Dan", "Eve", "Fay"];
        var report = new GameReport { WinCamp = (Camp)1 };
        // Camps are counted from 1 and places from 0, so Ann has camp 1 and place 0, which makes
        // her the winner named above.
        foreach (var (place, name) in names.Index()) report.RecordsMap[name] = new() { Account = name, PupetId = 10001, Camp = (Camp)(place + 1), Rank = place };
        UIResultData.SetResult(new() { Type = WarType.Point, Report = report });
        string[] icons = ["First", "Second", "Third", "Fourth", "Fifth", "Sixth"];
        Assert.Equal(icons, names.Select(name => Badge(UINames.UIFightResultAward, "_rank", name)));
        Assert.Equal(icons, names.Select(name => Badge(UINames.UIFightRankResult, "_pointRank", name)));

        // The result is set once and looked at by six players in turn. The UID must change before
        // the page opens, and the old page must be cleared first, or the badge of the player
        // before could be found.
        static string Badge(string screen, string badge, string player)
        {
            UIPlayerData.BaseData.UID = player;
            UIViewManager.Instance.ClearUI();
            UIViewManager.Instance.OpenUI(screen);
            return Find(badge).Get<UIImage>()!.Sprite;
        }
    }

    /// <summary>
    /// For objects that must exist: a wrong name gives null and fails at the next use. Where an
    /// object may be missing, FindObject is asked directly.
    /// </summary>
    static SceneObject Find(string name) => SceneTree.FindObject(name)!;
}
