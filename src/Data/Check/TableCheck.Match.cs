/*
 * Checks what a match is built from: the odds of props and boxes, the props themselves, maps with
 * their files, and the lessons. CheckMatch leads through these and ends with the groups and props
 * that nothing names. CheckKnownRows isn't part of that path; it looks for the ids that the game's
 * code relies on. Breaches of a rule are handed to Fault, with the row where there is one.
 */
using System.Text.Json;
using Knockabout.Data.Tables;
using Knockabout.Engine.Assets;

namespace Knockabout.Data.Check;

/// <summary>Boxes hold something, maps have places to stand, and each lesson leads on.</summary>
public sealed partial class TableCheck
{
    void CheckMatch()
    {
        foreach (var group in PropGroupStaticData.Instance.Data) CheckOdds("PropGroup", group, group.PropList, group.GenProb);
        foreach (var lot in PropLotStaticData.Instance.Data) CheckOdds("PropLot", lot, lot.PropList, lot.GenProb);
        foreach (var row in LevelPropSettingStaticData.Instance.Data) CheckBoxes(row);
        foreach (var pool in MapPoolStaticData.Instance.Data)
            if (pool.robotRole == "") Fault("MapPool", pool.ID, "robotRole", "has no robots, or is none of the pools in make/ids.md");
        foreach (var prop in PropStaticData.PropList) CheckProp(prop);
        CheckMaps();
        CheckSkills();
        CheckLessons();
        // Both last loops read the set of named rows, so whatever fills it must have run before,
        // or rows that are in use are reported as unused.
        foreach (var group in PropGroupStaticData.Instance.Data)
            if (!named.Contains(("PropGroup", group.ID))) Fault("PropGroup", group.ID, "ID", "no PropLot draws it, so its props fall nowhere");
        foreach (var prop in PropStaticData.PropList)
            if (prop.AvailableInGame && !named.Contains(("Prop", prop.ID))) Fault("Prop", prop.ID, "ID", "neither a PropGroup nor the shop has it, so that nobody ever gets it");
    }

    /// <summary>
    /// Entries and odds belong together by position. Three entries with 50, 30 and 20 pass; with
    /// only two odds, or with a 0 among them, they don't.
    /// </summary>
    void CheckOdds(string table, IRow row, string list, string odds)
    {
        if (Numbers(list).Count() != Numbers(odds).Count() || Numbers(odds).Any(chance => chance <= 0)) Fault(table, row.ID, "GenProb", "needs a whole number for each entry");
    }

    void CheckBoxes(LevelPropSetting row)
    {
        // The groups of the rare lot and the three normal ones in a single list; a lot that
        // doesn't exist adds nothing. Lots with groups 1,2 and 2,3 give four entries but three
        // different ones, which is a fault.
        string[] groups = [.. new[] { row.RareProp, row.NormalPropLot1, row.NormalPropLot2, row.NormalPropLot3 }.SelectMany(lot => PropLotStaticData.GetPropLot(lot)?.PropList.Split(',') ?? [])];
        if (groups.Distinct().Count() != groups.Length) Fault("LevelPropSetting", row.ID, "NormalPropLot", "its lots share a group, so that one may be drawn twice");

        // The small tolerance lets fractions such as 33.3, 33.3 and 33.4 pass in spite of
        // rounding. The rare lot isn't part of this sum.
        if (Math.Abs(row.NormalGenProb1 + row.NormalGenProb2 + row.NormalGenProb3 - 100) > 0.001) Fault("LevelPropSetting", row.ID, "NormalGenProb", "the odds don't add up to 100");

        // MinGenCD has one entry fewer than the others: three in MaxTime need three in MaxPoint
        // and two in MinGenCD.
        int times = Numbers(row.MaxTime).Count();
        if (Numbers(row.MaxPoint).Count() != times || Numbers(row.MinGenCD).Count() != times - 1) Fault("LevelPropSetting", row.ID, "MaxPoint MaxTime MinGenCD", "differ in length");
    }

    void CheckProp(Prop prop)
    {
        // SecondsToFall is how far a held prop's Duration may lie from the oTime of its skill, in
        // either direction.
        const int Used = 3, Held = 4, SecondsToFall = 1;
        if (prop.propTimes is < 1 or > 9) Fault("Prop", prop.ID, "propTimes", "1 to 9 uses");
        if (prop.propType is < 1 or > Held) Fault("Prop", prop.ID, "propType", "1 thrown, 2 laid, 3 used, 4 held");
        if (prop.AIPropType is < 1 or > 6) Fault("Prop", prop.ID, "AIPropType", "1 to 6, or robots never use it");
        if (prop.UIPropType is < 1 or > 5) Fault("Prop", prop.ID, "UIPropType", "1 to 5, or no shelf has it");
        // A prop of type 3 needs no entity, so its propPrefab isn't looked at.
        if (prop.propType != Used && !Assets.Exists("Entities/" + prop.propPrefab)) Fault("Prop", prop.ID, "propPrefab", $"no entity {prop.propPrefab}");
        // What follows compares a held prop with its skill, so it ends here for other types and
        // where no skill is found.
        if (prop.propType != Held || SkillStaticData.S_GetSkillData(prop.skillID) is not { } skill) return;
        if (prop.CheckStatus != skill.oSkillStatus) Fault("Prop", prop.ID, "CheckStatus", "must be the state of its skill, or it is taken and not held");
        // With an oTime of 10, a Duration from 9 to 11 passes.
        if (Math.Abs(prop.Duration - skill.oTime) > SecondsToFall) Fault("Prop", prop.ID, "Duration", $"hands hold it for {skill.oTime} s, which is the oTime of Skill {skill.ID}");
    }

    void CheckMaps()
    {
        // The names of all maps with spawn points, gathered from every file of the list, so that
        // each scene below is a plain lookup.
        var places = Assets.Texts("SpawnPointsList")
            .SelectMany(file => JsonElement.Parse(file.Text).GetProperty("spawnPointsData").EnumerateArray())
            .Select(map => map.GetProperty("mapName").GetString()).ToHashSet();
        foreach (var scene in SceneStaticData.Instance.Data)
        {
            if (!places.Contains(scene.mapID)) Fault("Scene", scene.ID, "mapID", "nobody can stand there: run make/SpawnPoints.cs");
            if (LevelPropSettingStaticData.GetLevelPropSetting(scene.mapID, 0) is null) Fault("Scene", scene.ID, "mapID", "has no LevelPropSetting");
            // DistinctBy keeps the first row for each ForbidProp and Skip drops the map's first
            // row. Rows with A, B, B and C give two faults, at the first B and at C.
            foreach (var row in LevelPropSettingStaticData.Instance.Data.Where(row => row.mapID == scene.mapID).DistinctBy(row => row.ForbidProp).Skip(1))
                Fault("LevelPropSetting", row.ID, "ForbidProp", "differs from the map's first row, by which the lobby takes props out of pockets");
            // The overtime sound is only looked for when it differs from nervousMusic.
            if (scene.overtimeMusic != scene.nervousMusic) CheckSound("Scene", scene, "overtimeMusic", $"Play_GameBattleOvertime_{scene.overtimeMusic}");
            foreach (var file in new[] { $"Scenes/{scene.mapID}", $"Navmesh/{scene.mapID}/NavmeshSurface" })
                if (!Assets.Exists(file, ".xml")) Fault("Scene", scene.ID, "mapID", $"no file {file}.xml");
        }
    }

    /// <summary>
    /// Walks from the starting lessons along nextID and the steps in their orders, then goes
    /// through the whole table for rows that the walk has missed.
    /// </summary>
    void CheckLessons()
    {
        HashSet<int> reached = [];
        // A lesson that nothing else leads to must be added here, or it is reported as out of
        // reach.
        Stack<int> next = new([10001, 20000, 30000, 30305]);
        while (next.TryPop(out int id))
        {
            // Lessons may lead back to earlier ones; without this the walk would never end. It
            // also keeps a missing id from being reported twice.
            if (!reached.Add(id)) continue;
            if (TutorialStaticData.GetTutorial(id) is not { } lesson)
            {
                Fault("Tutorial", null, "nextID", $"no lesson {id}");
                continue;
            }
            // Pushed without a test, so each lesson reached needs a nextID that exists, the last
            // one too. A path can therefore only close on a lesson already visited.
            next.Push(lesson.nextID);
            foreach (int step in LessonCommand.Read($"{lesson.Event};{lesson.EventForFirstTutorial}").SelectMany(order => order.Steps)) next.Push(step);
        }
        foreach (var lesson in TutorialStaticData.Instance.Data)
        {
            if (!reached.Contains(lesson.ID)) Fault("Tutorial", lesson.ID, "ID", "can't be reached");
            // Orders and bubbles are checked in lessons out of reach as well.
            foreach (var order in LessonCommand.Read($"{lesson.Event};{lesson.EventForFirstTutorial}"))
                if (order.Fault is { } fault) Fault("Tutorial", lesson.ID, "Event", fault);
            // The part before the first colon is free, and at least one text code must follow:
            // a:b:c looks up b and c, while a alone is a fault.
            foreach (var bubble in lesson.HighLightButtonInfo.Split(',', StringSplitOptions.RemoveEmptyEntries))
                if (bubble.Split(':') is not [_, .. { Length: > 0 } codes] || !codes.All(HasText)) Fault("Tutorial", lesson.ID, "HighLightButtonInfo", $"no text {bubble}");
        }
    }

    /// <summary>What the game asks for by number.</summary>
    void CheckKnownRows()
    {
        // The second number of Range is a count: Range(10026, 4) means 10026 to 10029. An id that
        // code newly asks for belongs in this list, or its absence goes unnoticed here.
        foreach (var (table, ids) in new (string, IEnumerable<int>)[]
        {
            ("Item", [10001, 10003, 10004, 10005, 10009, 10010, 10013, 10014, 10015, 10016, 10017, 10018, 10023, 10025, 10026]),
            ("Shop", [10011, 10012, .. Enumerable.Range(10026, 4)]),
            ("Emoticon", [10001, 10002, 10003]),
            ("Role", [.. Enumerable.Range(10001, 12), 10020]),
            ("Activity", [1000001, 1000002, .. Enumerable.Range(2000001, 5)]),
            ("Ranking", [1, .. Enumerable.Range(36, 6)]),
            ("MapPool", [50001, 50002, 50003, 50005, 50006]),
            ("RobotFightData", [1]),
            ("RestrictCurrency", [1, 2]),
            ("RewardList", [141, 142, 201, 202]),
            ("HotUpdateParam", [.. Enumerable.Range(10101, 5), .. Enumerable.Range(10201, 5), .. Enumerable.Range(10301, 8)]),
            ("Grading", [0]),
            ("BigGrading", [0]),
        })
            foreach (int id in ids.Where(id => !Has(table, id))) Fault(table, null, "ID", $"{id} is missing");

        // Looked up by area code and not by row id, so the list above can't cover it.
        if (RankingStaticData.GetRankingByAreaCode(110000) is null) Fault("Ranking", null, "rankingSubtype", "110000 is missing");
        // Each function must stand by its number in the unlock cell of at least one row, so a new
        // member of LimitedFunctions needs an entry there.
        foreach (var function in Enum.GetValues<LimitedFunctions>())
            if (!RookieLevelSeqMapStaticData.Instance.Data.Any(row => Numbers(row.unlock).Contains((int)function))) Fault("RookieLevelSeqMap", null, "unlock", $"{function} never opens");
    }
}
