/*
 * Reads the game's tables and checks them as they are, with one cell spoiled, and as small texts
 * parsed under the name Test. Rows are shared and changed in place, so Dispose reads the tables
 * again after each case; xUnit makes a new instance for every one. Complaints made while parsing
 * come out of TableCheck.Run, where ComplaintAboutTest expects exactly one that begins with Test.
 * The remaining tests set the Clock first, because seasons, weeks, sales and news depend on its
 * day.
 */
using System.Globalization;
using Knockabout.Data.Check;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Arenas;
using Knockabout.Match.Props;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Tests.Data;

public class TableTests : FreshGame
{
    /// <summary>Who makes no pictures and sounds misses none.</summary>
    public TableTests()
    {
        Toybox.Toys.Register();
        ScenePictures.Register();
    }

    public override void Dispose()
    {
        base.Dispose();
        // Tests write into rows that the next test would otherwise see, so the tables are read
        // afresh last.
        ReloadAll();
    }

    [Fact]
    public void All_tables_load_without_a_complaint_and_lead_to_each_other()
    {
        // Starts from fresh rows, so that what is checked is what stands in the files.
        ReloadAll();
        Assert.All(ITable.All.Values, table => Assert.NotEmpty(table.Rows));
        Assert.Empty(TableCheck.Run());
    }

    /// <summary>
    /// Pairs a part of the expected complaint with the change that causes it. The rows are looked
    /// up only when the action runs, so it hits the ones in use at that time. The complaint can
    /// name another row than the spoiled one: a new gift number in Activity 2000205 shows up at the
    /// price of Shop 16106, and sending Tutorial 10001 on to 10003 makes 10002 unreachable. A new
    /// rule in the check deserves a line here.
    /// </summary>
    public static TheoryData<string, Action> Mistakes => new()
    {
        { "Shop 11004 price: 999999: nobody can earn that", () => ShopStaticData.GetShop(11004)!.price = 999999 },
        { "Shop 16204 price: who sells or swaps it", () => ShopStaticData.GetShop(16204)!.price = 10 },
        { "Shop 16106 price: who sells or swaps it", () => ActivityStaticData.GetActivityByID(2000205)!.giftNum1 = 500 },
        { "Prop 10100 skillID: no Skill 7", () => PropStaticData.GetProp(10100)!.skillID = 7 },
        { "Prop 10100 propPrefab: no entity Bom", () => PropStaticData.GetProp(10100)!.propPrefab = "Bom" },
        { "Prop 10100 propIcon: no picture props/bom", () => PropStaticData.GetProp(10100)!.propIcon = "bom" },
        { "Prop 30100 Duration: hands hold it for 9 s", () => PropStaticData.GetProp(30100)!.Duration = 12 },
        { "Skill 10600 oTime: its conditions last only 9 s", () => SkillStaticData.S_GetSkillData(10600)!.oTime = 11 },
        { "Item 10003 itemIcon: no picture Gme", () => ItemStaticData.GetItem(10003)!.itemIcon = "Gme" },
        { "Scene 501 mapImage: no picture arena-sy", () => SceneStaticData.GetSceneByID(501)!.mapImage = "arena-sy" },
        { "Scene 501 mapID: no file Navmesh/Map51/NavmeshSurface.xml", () => SceneStaticData.GetSceneByID(501)!.mapID = "Map51" },
        { "LevelPropSetting 2 ForbidProp: differs", () => LevelPropSettingStaticData.GetLevelPropSetting("Map501", 1)!.ForbidProp = "" },
        { "MapPool 50001 robotRole: has no robots", () => MapPoolStaticData.GetMapPoolByID(50001)!.robotRole = "" },
        { "Role 10001 roleModel: no puppet Puppets/Rsuk", () => RoleStaticData.GetRoleByID(10001)!.roleModel = "Puppets/Rsuk" },
        { "SkillTask 9 taskParam: no sound Play_Thro", () => SkillTaskStaticData.GetSkillTaskData(9)!.taskParam = "Play_Thro" },
        { "SkillTask 9 taskType: no task PlaySoun", () => SkillTaskStaticData.GetSkillTaskData(9)!.taskType = "PlaySoun" },
        { "SkillTask 11801 actorStatusTypeParam: no picture props/fsh", () => SkillTaskStaticData.GetSkillTaskData(11801)!.actorStatusTypeParam = "1,fsh,11801:2:6_60_2,11805,1" },
        { "Skill 809 skillPre: 2 80 draws nothing", () => SkillStaticData.S_GetSkillData(809)!.skillPre = "2,80" },
        { "SkillTask 10504 taskParam: counts hits with nothing", () => SkillTaskStaticData.GetSkillTaskData(10504)!.taskParam = "prop,10501,0;10501" },
        { "AchieveEvent 2021 eventType: nobody counts hits with 10500", () => SkillTaskStaticData.GetSkillTaskData(10504)!.taskParam = "prop,10100,0;10100" },
        { "Prop 10100 UIPropType: 1 to 5", () => PropStaticData.GetProp(10100)!.UIPropType = 0 },
        { "Prop 210100 ID: neither a PropGroup", () => PropStaticData.GetProp(210100)!.AvailableInGame = true },
        { "its text is gone", () => LanguageStaticData.Instance.Data[0].Code = "Gone" },
        { "Item 10003 itemName: no text Gmes", () => ItemStaticData.GetItem(10003)!.itemName = "Gmes" },
        { "Role 10004 unlockParameter: Shop 11005: isn't sold there", () => RoleStaticData.GetRoleByID(10004)!.unlockParameter = "11005" },
        { "add up to 1", () => RewardListStaticData.AllRewardList.First(row => row.randomType == 2).probability += 0.1f },
        { "add up to 100", () => ChestRankStaticData.Instance.Data[0].prob++ },
        { "Item 10402 gainMethods: Way_Party: nobody gives it there", () => ItemStaticData.GetItem(10402)!.gainMethods = "Way_Party" },
        { "RewardList 161 itemQuantity: Item_BombBagText doesn't tell 5", () => RewardListStaticData.GetRewardByID(161)!.itemQuantity = "3,5" },
        { "Tutorial 10003 Event: Tutorial_10003 doesn't tell 4", () => TutorialStaticData.GetTutorial(10003)!.Event = "CreateCounter,Jump,4" },
        { "isn't translated", () => LanguageStaticData.Instance.Data[0].ChineseSimplified = "" },
        { "SkillTask 10205 taskParam: no Skill", () => SkillTaskStaticData.GetSkillTaskData(10205)!.taskParam = "x" },
        { "DailyChallenge 1001 taskTarget: Daily_Match_3 doesn't tell 4", () => DailyChallengeStaticData.GetDailyChallenge(1001)!.taskTarget = 4 },
        { "DailyChallenge 1001 taskType: nobody counts Matches", () => DailyChallengeStaticData.GetDailyChallenge(1001)!.taskType = "Matches" },
        { "DailyChallenge 1002 taskType: Kill is counted without a parameter", () => DailyChallengeStaticData.GetDailyChallenge(1002)!.taskParameter = "10003" },
        { "Activity 2000002 taskTarget: Curtain_2 doesn't tell 1", () => ActivityStaticData.ActivityList.First(task => task.taskTxt == "Curtain_2").taskTarget = 1 },
        { "no SkillTask 999999", () => SkillStaticData.S_GetSkillData(10101)!.skillConditionTaskString += ";1:999999" },
        { "type: another game has it", () => EntertainmentStaticData.Instance.Data[0].type = EntertainmentStaticData.Instance.Data[1].type },
        { "type: no WarType", () => EntertainmentStaticData.Instance.Data[0].type = 99 },
        { "Tutorial 10003 Event: nobody can Hop", () => TutorialStaticData.GetTutorial(10003)!.Event = "CreateCounter,Jump,3;Hop,2" },
        { "Tutorial 10001 Event: AutoTime,soon should be AutoTime number", () => TutorialStaticData.GetTutorial(10001)!.Event = "AutoTime,soon" },
        { "Tutorial 10002 ID: can't be reached", () => TutorialStaticData.GetTutorial(10001)!.nextID = 10003 },
        { "Tutorial 10001 HighLightButtonInfo: no text 2", () => TutorialStaticData.GetTutorial(10001)!.HighLightButtonInfo = "2" },
    };

    [Theory]
    [MemberData(nameof(Mistakes))]
    public void The_check_names_what_is_wrong(string expected, Action spoil)
    {
        spoil();
        // Contains leaves room for further complaints, since one spoiled cell can break several
        // rules at once.
        Assert.Contains(TableCheck.Run(), fault => fault.Contains(expected, StringComparison.Ordinal));
    }

    /// <summary>
    /// The numbers come from the constants that the game plays by, so changing a constant without
    /// its text fails here.
    /// </summary>
    [Theory]
    [InlineData("Tutorial_20011", PropPowerBox.Blows)]
    [InlineData("Solo_Note", NetworkConstSettings.MAX_NUMBER_PLAYERS - 1)]
    [InlineData("Solo_Wait", NetworkConstSettings.MAX_NUMBER_PLAYERS - 1)]
    public void A_text_tells_the_number_of_its_rule(string key, int number) => Assert.True(TableCheck.Tells(key, number));

    [Theory]
    [InlineData("""{"ID":2,"price":"five"}""", "Test: row 2, column price")]
    [InlineData("""{"ID":2,"price":2.5}""", "Test: row 2, column price")]
    [InlineData("""{"ID":2,"newGoods":null}""", "Test: row 2, column newGoods")]
    [InlineData("""{"ID":2,"startTime":"soon"}""", "Test: row 2, column startTime")]
    [InlineData("""{"ID":2,"goodsName:"Hat"}""", "Test:3: column 21")]
    public void A_bad_cell_is_named_and_costs_its_row_alone(string bad, string expected)
    {
        Assert.NotEmpty(ShopStaticData.Instance.Data); // its first reading would forget the complaint
        // The good rows around the bad one show that reading goes on after it. The first has two
        // oddities that are no faults: an unknown column is skipped, and a null text is read as an
        // empty one, while null in newGoods is a fault.
        var rows = ShopStaticData.Instance.Parse("Test", $$"""
            [
            {"ID":1,"price":5,"unknown":[1],"goodsName":null},
            {{bad}},
            {"ID":3}
            ]
            """);
        Assert.Equal([1, 3], rows.Select(row => row.ID));
        Assert.Equal((5, ""), (rows[0].price, rows[0].goodsName));
        // This also proves that nothing else in the three rows was complained about, since a
        // second line beginning with Test would fail the helper.
        Assert.StartsWith(expected, ComplaintAboutTest(), StringComparison.Ordinal);
    }

    [Fact]
    public void A_missing_comma_is_named_and_costs_no_row()
    {
        Assert.NotEmpty(ShopStaticData.Instance.Data);
        Assert.Equal(2, ShopStaticData.Instance.Parse("Test", "[\n{\"ID\":1}\n{\"ID\":2}\n]").Count);
        Assert.StartsWith("Test:3: column 1", ComplaintAboutTest(), StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("")]
    [InlineData("[]")]
    public void An_empty_table_is_named(string text)
    {
        Assert.NotEmpty(ShopStaticData.Instance.Data);
        // No text at all and a list without rows come to the same: an empty result and a
        // complaint, not an exception.
        Assert.Empty(ShopStaticData.Instance.Parse("Test", text));
        Assert.StartsWith("Test: there are no rows", ComplaintAboutTest(), StringComparison.Ordinal);
    }

    /// <summary>Whoever asked what runs today stumbled over it, and found nothing of all the rest.</summary>
    [Fact]
    public void News_without_a_last_day_are_left_out()
    {
        Assert.NotEmpty(NoticeStaticData.NoticeList);
        // The row has a first day but no last one. It is dropped as a whole, so that code
        // comparing days never meets it.
        Assert.Empty(NoticeStaticData.Instance.Parse("Test", """[{"ID":2,"startTime":20260101}]"""));
        Assert.StartsWith("Test: row 2, column endTime", ComplaintAboutTest(), StringComparison.Ordinal);
    }

    [Fact]
    public void What_lasts_for_ever_lasts_into_the_next_year()
    {
        // The clock is set before parsing, because the days are moved to the current year while
        // the row is read. The start goes from 5 January 2026 to 4 January 2027, which is 364 days
        // or 52 whole weeks, so it stays a Monday. The end is the last day that DateTime can hold
        // and has to stay where it is.
        Clock.Reset(new DateTime(2027, 1, 4));
        var row = Assert.Single(NoticeStaticData.Instance.Parse("Test", """[{"ID":2,"startTime":20260105,"endTime":99991231}]"""));
        Assert.Equal((20270104, 99991231), (row.startTime, row.endTime));
    }

    /// <summary>The others are told by their own test.</summary>
    static string ComplaintAboutTest() => Assert.Single(TableCheck.Run(), fault => fault.StartsWith("Test", StringComparison.Ordinal));

    [Fact]
    public void Who_plays_into_the_new_season_finds_its_challenges_and_events()
    {
        // One minute before midnight on the last day of the old season. Skipping 120 then crosses
        // into 4 January, and no table is reloaded by hand in between: the weeks have to follow
        // the clock on their own.
        Clock.Reset(new DateTime(2027, 1, 3, 23, 59, 0));
        Assert.NotEqual(20270104, WeeklyChallengeStaticData.HowManyWeeks()[0]);
        Clock.Skip(120);
        Assert.Equal(20270104, WeeklyChallengeStaticData.HowManyWeeks()[0]);
        Assert.NotNull(WeeklyChallengeStaticData.GetWeeklyChallenge(19000)); // this season is shorter, but the old one's last gifts may wait
        Clock.Reset(new DateTime(2026, 6, 1));
        // One day in the middle of the year stands for the time between the seasons' ends: some
        // activity has to be running then.
        Assert.Contains(ActivityStaticData.ActivityList, row => ActivityStaticData.IsActivityInDate(row.ID));
    }

    [Fact]
    public void A_key_that_stands_twice_has_the_first_text()
    {
        var texts = LanguageStaticData.Instance;
        texts.ReloadData();
        // Now two rows answer to one key. Same compares references, so it must be the very first
        // row and not merely one with an equal code.
        texts.Data[1].Code = texts.Data[0].Code;
        Assert.Same(texts.Data[0], texts.GetLanguageByCode(texts.Data[0].Code));
    }

    /// <summary>
    /// The days lie before, in, at the edges of and long after the tables' own year, with a leap
    /// day among them, because moving the days by whole years goes wrong at such places first.
    /// </summary>
    [Theory]
    [InlineData("2025-07-01")]    // a machine whose clock is slow
    [InlineData("2026-12-23")]
    [InlineData("2027-01-03")]    // the last day of the tables' year
    [InlineData("2027-01-04")]    // the first of the next
    [InlineData("2031-07-15")]
    [InlineData("2064-02-29")]
    public void Whenever_the_game_is_started_a_season_runs_with_its_weeks_and_its_sale(string day)
    {
        // The invariant culture reads the day alike on every machine.
        var today = DateTime.Parse(day, CultureInfo.InvariantCulture);
        Clock.Reset(today);

        var season = SeasonInfoStaticData.Current;
        // A season's finish is the first day that no longer belongs to it. InRange includes both
        // bounds, so one tick is taken off: a season that finishes on 20270104 ends just before
        // that midnight.
        Assert.InRange(today, TableDays.Date(season.startTime), TableDays.Date(season.finishTime).AddTicks(-1));
        Assert.Equal(season.startTime, SeasonInfoStaticData.GetSeasonInfo(season.ID)!.startTime);
        // The next season starts on the day this one finishes, so there is neither a gap nor an
        // overlap between them.
        Assert.Equal(season.finishTime, SeasonInfoStaticData.GetSeasonInfo(season.ID + 1)!.startTime);

        var weeks = WeeklyChallengeStaticData.HowManyWeeks();
        // The weeks fill the season exactly: one of 91 days would need 13.
        Assert.Equal((TableDays.Date(season.finishTime) - TableDays.Date(season.startTime)).Days / 7, weeks.Count);
        // Each week includes its first day and excludes the same weekday after it, so on a Monday
        // only the new week counts and not the one before as well.
        Assert.Single(weeks, week => TableDays.Date(week) <= today && today < TableDays.Date(week).AddDays(7));
        Assert.All(weeks, week => Assert.Equal(DayOfWeek.Monday, TableDays.Date(week).DayOfWeek));

        // Exactly four goods have to cost less than their listed price on the chosen day, however
        // far it lies from the tables' year.
        Assert.Equal(4, ShopStaticData.Instance.Data.Count(goods => ShopStaticData.GetRealPrice(goods) < goods.price));
        Assert.Contains(NoticeStaticData.ActiveNoticeList, notice => notice.title == "Notice_Welcome");
    }

    /// <summary>Half a level was rounded away: whoever sewed on their first one fought as before.</summary>
    [Fact]
    public void Even_the_cheapest_badge_counts_alone() =>
        Assert.All(BadgeStaticData.BadgeList, badge => Assert.Contains(BadgeStaticData.Levels([badge.ID]).Split('_'), level => level != "0"));

    /// <summary>
    /// Reading a table again replaces its rows, and with them whatever a test has written into
    /// them.
    /// </summary>
    static void ReloadAll()
    {
        foreach (var table in ITable.All.Values) table.ReloadData();
    }
}
