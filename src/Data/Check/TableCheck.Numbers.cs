/*
 * Compares numbers in the tables with the texts that tell them to players, so that a changed row
 * and its old wording can't drift apart unnoticed. CheckNumbers runs three groups: goals, things
 * and fights. Each group picks a row, works out the number a player should read and hands it with
 * a text key to CheckNumber. That one asks the public Tells whether both languages tell the
 * number, and writes a Fault if they don't. Nothing is changed in the tables or texts.
 */
using System.Text.RegularExpressions;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Ui;

namespace Knockabout.Data.Check;

/// <summary>A text that tells a rule in its own words tells the number of its row, so that who changes the one is reminded of the other.</summary>
public sealed partial class TableCheck
{
    /// <summary>How fast a jet pack drinks.</summary>
    const int FuelPerSecond = 30;

    /// <summary>
    /// The index is the number and the entry a regex alternation, so entry 2 finds "two" or
    /// "twice". Both arrays must keep the same order and end at 13; a number from 14 up has to
    /// stand in the text as digits.
    /// </summary>
    static readonly string[] english = ["", "one|once|an?", "two|twice", "three", "four", "five", "six", "seven|seventh", "eight", "nine", "ten|tenth", "eleven", "twelve", "thirteen"];
    static readonly string[] chinese = ["", "一", "二|两", "三", "四", "五", "六", "七", "八", "九", "十", "十一", "十二", "十三"];

    /// <summary>Whether a text tells a number, in both languages, as digits or as a word. One goes without saying, but not with "1 matches".</summary>
    public static bool Tells(string key, int number)
    {
        // A key without a row in the language table tells nothing, so the answer is false.
        if (LanguageStaticData.Instance.GetLanguageByCode(key) is not { } text) return false;
        // A text with {0} gets its number when it is shown, so it can't be out of date. Only the
        // plural can be wrong: filled with 1, "{0} matches" becomes "1 matches" and fails, while
        // 11 passes, because no word boundary stands before its second 1.
        if (text.English.Contains("{0}")) return !Regex.IsMatch(UITexts.Fill(text.English, 0, $"{number}"), @"\b1 [a-z]+s\b");
        // English words need \b, or "one" would be found in "stone". Chinese characters follow
        // each other without spaces and all count as word characters, so \b would miss most of
        // them and the edge stays empty.
        return Tells(text.English, number, english, @"\b") && Tells(text.ChineseSimplified, number, chinese, "");
    }

    static bool Tells(string text, int number, string[] words, string edge)
    {
        // Digits go first, and one matching run is enough: "3 of 10" tells both 3 and 10. The
        // number 1 also passes when the text has no digits at all.
        var digits = Regex.Matches(text, @"\d+").Select(found => int.Parse(found.Value)).ToArray();
        return digits.Contains(number) || number == 1 && digits.Length == 0
            || number > 1 && number < words.Length && Regex.IsMatch(text, $"{edge}({words[number]}){edge}", RegexOptions.IgnoreCase);
    }

    void CheckNumbers()
    {
        CheckGoalNumbers();
        CheckThingNumbers();
        CheckFightNumbers();
    }

    void CheckGoalNumbers()
    {
        // Each goal is compared with the text of its own row, so two rows that share a text
        // without {0} must share the target too.
        foreach (var task in DailyChallengeStaticData.Instance.Data) CheckNumber("DailyChallenge", task.ID, "taskTarget", task.taskTxt, task.taskTarget);
        foreach (var task in WeeklyChallengeStaticData.Instance.Data) CheckNumber("WeeklyChallenge", task.ID, "taskTarget", task.taskTxt, task.taskTarget);
        foreach (var task in VIPChallengeStaticData.Instance.Data) CheckNumber("VIPChallenge", task.ID, "taskTarget", task.taskTxt, task.taskTarget);
        foreach (var task in NewbieTaskStaticData.Instance.Data) CheckNumber("NewbieTask", task.ID, "taskTarget", task.taskTxt, task.taskTarget);
        foreach (var trophy in AchieveEventStaticData.AchieveEventList) CheckNumber("AchieveEvent", trophy.ID, "eventTarget", trophy.eventTxt, trophy.eventTarget);
        foreach (var task in ActivityStaticData.ActivityList.Where(row => !row.IsSwap)) CheckNumber("Activity", task.ID, "taskTarget", task.taskTxt, task.taskTarget);
        // These four texts speak for all levels at once. If levels differ in their stars, a text
        // with a fixed number fails for some of them.
        foreach (var level in BattlePassExpStaticData.Instance.Data.Where(level => level.star > 0))
            foreach (var key in new[] { "Item_StarText", "UI_BattlePassIntro", "NewbieGuide_011", "Pass_StarsNote" }) CheckNumber("BattlePassExp", level.level, "star", key, level.star);
        foreach (var row in RookieLevelSeqMapStaticData.Instance.Data)
        {
            // The start level counts only in a row whose unlock list holds the number of that
            // mode.
            if (Numbers(row.unlock).Contains((int)LimitedFunctions.RankPvp)) CheckNumber("RookieLevelSeqMap", row.ID, "startLevel", "Choose_LockedRank", row.startLevel);
            if (Numbers(row.unlock).Contains((int)LimitedFunctions.FunnyMode)) CheckNumber("RookieLevelSeqMap", row.ID, "startLevel", "Choose_LockedParty", row.startLevel);
        }
        // The number of days isn't a column; it is the count of rows in check-in list 1.
        foreach (var key in new[] { "Checkin_Welcome", "Activity_Welcome", "Activity_WelcomeIntro" }) CheckNumber("Checkin", 1, "days", key, CheckinStaticData.GetCheckinListByID(1).Count);
        // Only the last login row in table order gives the number, and both its title and its
        // intro must tell it.
        foreach (var days in ActivityStaticData.ActivityList.Where(row => row.title == "Activity_Login").TakeLast(1))
            foreach (var key in new[] { days.title, days.taskIntro }) CheckNumber("Activity", days.ID, "taskTarget", key, days.taskTarget);
        // Only a CreateCounter order with exactly two arguments is looked at, and the second is
        // the number that the lesson's text must tell.
        foreach (var step in TutorialStaticData.Instance.Data)
            foreach (var order in LessonCommand.Read(step.Event))
                if (order is { Word: "CreateCounter", Arguments: [_, var times] }) CheckNumber("Tutorial", step.ID, "Event", step.TextInfo, Number(times));
    }

    void CheckThingNumbers()
    {
        foreach (var goods in ShopStaticData.Instance.Data.Where(goods => goods is { itemNum: > 1, goodsType: not "iap" }))
            CheckNumber("Shop", goods.ID, "itemNum", goods.goodsType == "pass" ? goods.goodsText : goods.goodsName, goods.itemNum);
        // A pass must tell a second number as well: the levels it brings. That is the class level
        // reached with itemNum less the one at 0, so levels 11 and 1 would make 10.
        foreach (var pass in ShopStaticData.Instance.Data.Where(goods => goods is { itemNum: > 1, goodsType: "pass" }))
            CheckNumber("Shop", pass.ID, "itemNum", pass.goodsText, BattlePassExpStaticData.GetClassLevel(pass.itemNum, out _) - BattlePassExpStaticData.GetClassLevel(0, out _));
        foreach (var role in RoleStaticData.RoleList.Where(role => role.unlockType == "Item"))
            if (Numbers(role.unlockParameter).ToArray() is [var patch, var count]) CheckNumber("Role", role.ID, "unlockParameter", ItemStaticData.GetItem(patch)?.itemText ?? "", count);
        // The number of cells decides too: "role" needs three and "buff" four. Buff minutes are
        // told in hours by whole division, so 1440 gives 24 and 90 gives 1.
        foreach (var item in ItemStaticData.Instance.Data)
            if (item.typeParameter.Split(',') is ["role", _, var days]) CheckNumber("Item", item.ID, "typeParameter", item.itemText, Number(days));
            else if (item.typeParameter.Split(',') is ["buff", _, _, var minutes]) CheckNumber("Item", item.ID, "typeParameter", item.itemText, Number(minutes) / 60);
        CheckNumber("Role", null, "ID", "Notice_Welcome_Text", RoleStaticData.GetTotalRoleCount);
        foreach (var bombs in RewardListStaticData.GetRewardListByName("BombBag").Take(1))
            foreach (int count in Numbers(bombs.itemQuantity)) CheckNumber("RewardList", bombs.ID, "itemQuantity", "Item_BombBagText", count);
    }

    void CheckFightNumbers()
    {
        const int bomb = 10100, honey = 90701, fuel = 11602, rocket = 11905, rockets = 711905;
        // A missing row gives 0, which a text without {0} and without the digit 0 can't tell, so a
        // lost prop shows up as a fault too.
        int fuse = PropStaticData.GetProp(bomb)?.Duration ?? 0;
        CheckNumber("Prop", bomb, "Duration", "Prop_BombText", fuse);
        CheckNumber("Prop", bomb, "Duration", "LoadingTips_001", fuse);
        CheckNumber("SkillTask", honey, "duration", "Skill_WhoTouchedTheHoneyText", (int)(SkillTaskStaticData.GetSkillTaskData(honey)?.duration ?? 0));
        // The parameter is an amount of fuel, the text tells seconds: 300 at 30 a second makes 10,
        // and a remainder is dropped.
        CheckNumber("SkillTask", fuel, "taskParam", "Prop_JetPackText", FirstParameter(fuel) / FuelPerSecond);
        CheckNumber("SkillTask", rocket, "taskParam", "Prop_RocketLauncherText", FirstParameter(rocket));
        CheckNumber("SkillTask", rockets, "taskParam", "Prop_BigRocketLauncherText", FirstParameter(rockets));
    }

    static int FirstParameter(int task) => Numbers(SkillTaskStaticData.GetSkillTaskData((uint)task)?.taskParam ?? "").FirstOrDefault();

    void CheckNumber(string table, int? id, string column, string key, int number)
    {
        // HasText comes first, so that a key without a text isn't reported as one with a wrong
        // number.
        if (HasText(key) && !Tells(key, number)) Fault(table, id, column, $"{key} doesn't tell {number}");
    }
}
