/*
 * Follows each skill to its conditions and tasks and faults whatever the game couldn't carry out.
 * CheckSkills reads the skills first, and CheckSkill collects the IDs of conditions and tasks they
 * use; only then can the rows of both tables be checked for being used at all. The words and
 * parameter shapes that are allowed come from the list in parts, read through Words and CheckPart,
 * while states come from the BaseStatus enum. Roles, casts and the ActorStatus table follow at the
 * end. CheckCasts reads the shared set named, so whatever fills that must have run before.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;
using Knockabout.Data.Tables;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Drawing;

namespace Knockabout.Data.Check;

/// <summary>A skill's text leads to conditions and tasks; content/make/skillparts.txt says what these want to know.</summary>
public sealed partial class TableCheck
{
    const string Listed = ": make/skillparts.txt lists them all";

    /// <summary>The code itself casts these, while somebody holds a hammer or a gun, or flies.</summary>
    static readonly int[] worn = [10603, 11402, 11601, 11903, 111601];

    /// <summary>
    /// One array for each line: first the kind, then its words. For a condition or a task the
    /// second word is its name and the rest are the shapes of its parameters. If the list can't be
    /// read this is empty, and every word looked up in it is reported as unknown.
    /// </summary>
    static readonly string[][] parts =
        [.. (Assets.Text("make/skillparts") ?? "").Split('\n').Where(line => line.Length > 0 && line[0] != '#').Select(line => line.Split(' '))];

    /// <summary>
    /// Gathers the words of all lines of one kind, so a long list may be spread over several lines.
    /// </summary>
    static HashSet<string> Words(string kind) => [.. parts.Where(part => part[0] == kind).SelectMany(part => part[1..])];

    void CheckSkills()
    {
        // CheckSkill fills both sets. The loops below need them complete, or they would report
        // rows that a later skill uses.
        HashSet<int> conditions = [], tasks = [];
        foreach (var skill in SkillStaticData.Instance.Data) CheckSkill(skill, conditions, tasks);

        foreach (var row in SkillConditionStaticData.Instance.Data)
        {
            if (!conditions.Contains(row.ID)) Fault("SkillCondition", row.ID, "ID", "no skill uses it");
            CheckPart("SkillCondition", row.ID, "condition", row.detectType, row.detectParams);
            CheckWords("SkillCondition", row.ID, "modifier", row.detectParamModifier, row.durationModification);
            if (row.EntityPrefabName != "" && !Assets.Exists("Entities/" + row.EntityPrefabName)) Fault("SkillCondition", row.ID, "EntityPrefabName", $"no entity {row.EntityPrefabName}");
            CheckEffects("SkillCondition", row.ID, row.particlePrefabName);
        }
        foreach (var row in SkillTaskStaticData.Instance.Data)
        {
            if (!tasks.Contains(row.ID)) Fault("SkillTask", row.ID, "ID", "no skill uses it");
            CheckPart("SkillTask", row.ID, "task", row.taskType, row.taskParam);
            CheckWords("SkillTask", row.ID, "modifier", row.taskParamModification, row.statusDurationModifier);
            CheckWords("SkillTask", row.ID, "status", row.actorStatusType);
            CheckTaskRows(row);
            // PlayParticle keeps its effects in the parameter, each followed by more cells:
            // "a,1;b,2" becomes "a;b" before the check. Other tasks name theirs in fxPrefabName.
            CheckEffects("SkillTask", row.ID, row.taskType == "PlayParticle" ? string.Join(';', row.taskParam.Split(';').Select(effect => effect.Split(',')[0])) : row.fxPrefabName);
        }
        foreach (var role in RoleStaticData.RoleList)
        {
            // The property patterns don't match null, so a role whose skill has no row gets no
            // fault from these two lines.
            if (SkillStaticData.S_GetSkillData(role.skillID) is { cEnergy: <= 0 }) Fault("Role", role.ID, "skillID", "a great skill needs energy");
            if (SkillStaticData.S_GetSkillData(role.smallSkillID) is { skillPre: "" }) Fault("Role", role.ID, "smallSkillID", "its button does nothing without skillPre");
            if (role.smallSkillCD <= 0) Fault("Role", role.ID, "smallSkillCD", "seconds until the next one, or there is no end to them");
        }
        CheckCasts();
        CheckStates();
    }

    /// <summary>A puppet with a new trick may leave its old one behind.</summary>
    void CheckCasts()
    {
        // The lookbehind leaves only the digits of skillID="..." in each entity template, so a
        // skill cast by a template counts as used.
        var templates = Assets.Below("Entities").SelectMany(name => Regex.Matches(Assets.Text(name, ".xml") ?? "", "(?<=skillID=\")\\d+")).Select(id => Number(id.Value));
        foreach (int id in SkillStaticData.Instance.Data.Select(skill => skill.ID).Except([.. worn, .. templates]))
            if (!named.Contains(("Skill", id))) Fault("Skill", id, "ID", "nobody casts it");
    }

    /// <summary>
    /// Adds the IDs that this skill uses to the caller's two sets, besides reporting its faults.
    /// </summary>
    void CheckSkill(Skill skill, HashSet<int> conditions, HashSet<int> tasks)
    {
        // Seconds by which the conditions may fall short of oTime. With an oTime of 2, conditions
        // that last 1.6 pass and 1.5 is a fault.
        const float Patience = 0.45f;
        float lasts = 0;
        // Both strings hold entries such as "11&12:21,22", which means conditions 11 and 12
        // together and tasks 21 and 22. They are checked alike, and a fault in either names the
        // column skillConditionTaskString.
        foreach (var entry in $"{skill.skillConditionTaskString};{skill.bSkillConditionTaskString}".Split(';', StringSplitOptions.RemoveEmptyEntries))
        {
            // The split and int.Parse below rely on this form: digits on both sides of exactly one
            // colon. An entry of another form is reported and left out.
            if (!Regex.IsMatch(entry, @"^\d+([&|]\d+)*:\d+(,\d+)*$"))
            {
                Fault("Skill", skill.ID, "skillConditionTaskString", $"{entry} is no conditions:tasks");
                continue;
            }
            int[][] ids = [.. entry.Split(':').Select(side => side.Split('&', '|', ',').Select(int.Parse).ToArray())];
            // CheckRow lets through only conditions that have a row, which the lookup after it
            // relies on. For conditions of 2 and 5 seconds, "&" counts 2 and "|" counts 5; the
            // longest entry decides how long the skill lasts.
            float[] seconds = [.. ids[0].Where(id => CheckRow("Skill", skill, "skillConditionTaskString", "SkillCondition", id))
                .Select(id => SkillConditionStaticData.GetSkillConditionData((uint)id)!).Select(row => row.duration + row.delayEffectTime)];
            // Joined ones do nothing any more once the first of them has ended: a hammer would go through everybody.
            if (seconds.Length > 0) lasts = Math.Max(lasts, entry.Contains('&') ? seconds.Min() : seconds.Max());
            foreach (int id in ids[1]) CheckRow("Skill", skill, "skillConditionTaskString", "SkillTask", id);
            // IDs without a row are added too; that does no harm, as the sets are only asked about
            // rows that exist.
            conditions.UnionWith(ids[0]);
            tasks.UnionWith(ids[1]);
        }
        // A skill is over when its last condition is.
        if (skill.oAnimation + skill.oSkillStatus != "" && lasts < skill.oTime - Patience) Fault("Skill", skill.ID, "oTime", $"its conditions last only {lasts} s");
        // An empty pose means none. Otherwise there must be exactly two cells, "Physical" and a
        // pose from the list, and the pose is looked up only when the form is right.
        foreach (var pose in new[] { skill.bAnimation, skill.oAnimation, skill.aAnimation })
            if (pose != "" && pose.Split(',') is not ["Physical", _]) Fault("Skill", skill.ID, "Animation", $"{pose} is no Physical,pose");
            else CheckWords("Skill", skill.ID, "pose", pose.Split(',')[^1]);
        CheckWords("Skill", skill.ID, "status", skill.bSkillStatus, skill.oSkillStatus, skill.aSkillStatus);
        CheckWords("Skill", skill.ID, "modifier", skill.oTimeModifier);
        CheckWords("Skill", skill.ID, "need", skill.needs);
        CheckEffects("Skill", skill.ID, $"{skill.bfxPrefabName};{skill.fxPrefabName}");
        if (skill.skillPre != "") CheckMark("Skill", skill.ID, "skillPre", skill.skillPre.Split(','));
        if (skill.skillDirType is not ("" or "0" or "1" or "2" or "3")) Fault("Skill", skill.ID, "skillDirType", "0 to 3, or it is aimed at nobody");
        if (skill.dirRadius != "" && !uint.TryParse(skill.dirRadius, out _)) Fault("Skill", skill.ID, "dirRadius", "needs whole metres, or it is aimed at nobody");
    }

    /// <summary>What lies on the ground while a button is held. With a size too few nothing would, not even the ring below the player.</summary>
    void CheckMark(string table, int id, string column, string[] mark)
    {
        // The first cell is the kind of mark, the others its sizes: "2,1.5,3" passes and "2,1.5"
        // has one too few. An unknown kind gives -1, and as no array has length 0 it is a fault
        // whatever follows.
        int sizes = mark[0] switch { "0" or "1" => 0, "3" or "4" or "5" or "7" => 1, "2" or "6" or "8" => 2, _ => -1 };
        if (mark.Length != sizes + 1 || !mark.All(size => Fits(size, "n"))) Fault(table, id, column, $"{string.Join(' ', mark)} draws nothing on the ground: make/ids.md tells the marks and their sizes");
    }

    /// <summary>Templates, or what the toy box makes; without one nobody can tell.</summary>
    void CheckEffects(string table, int id, string names)
    {
        // Only the name after the last slash counts, so "a/b/Boom" is looked up as "Boom". Without
        // a slash LastIndexOf gives -1 and the whole name stays.
        foreach (var name in names.Split(';', StringSplitOptions.RemoveEmptyEntries).Select(path => path[(path.LastIndexOf('/') + 1)..]))
            if (!Assets.Exists("Fx/" + name) && !Assets.Knows<Effect>("Effects/" + name)) Fault(table, id, "effect", $"no effect {name}");
    }

    void CheckPart(string table, int id, string kind, string name, string parameter)
    {
        // The kind decides which two columns a fault names, since conditions and tasks call theirs
        // differently.
        var (type, parameters) = kind == "task" ? ("taskType", "taskParam") : ("detectType", "detectParams");
        if (parts.FirstOrDefault(part => part[0] == kind && part[1] == name) is not { } part)
        {
            Fault(table, id, type, $"no {kind} {name}{Listed}");
            return;
        }
        var shape = part[2..];
        var cells = parameter.Split(',');
        // No shape, or a single "*", means that any parameter will do.
        if (shape is [] or ["*"]) return;
        // Cells and shapes must be equal in number, because Zip stops at the shorter one and would
        // hide what is missing or too much. For the shapes "n i", "1.5,3" fits and "1.5" doesn't.
        if (cells.Length != shape.Length || cells.Zip(shape).Any(pair => !Fits(pair.First, pair.Second))) Fault(table, id, parameters, $"{name} takes {string.Join(',', shape)} and not {parameter}: make/skillparts.txt tells what that means");
    }

    /// <summary>
    /// Numbers are read with the invariant culture, so "1.5" means the same on every machine. A
    /// shape letter that isn't listed here only asks for a cell that isn't empty.
    /// </summary>
    static bool Fits(string cell, string shape) => shape switch
    {
        "n" => float.TryParse(cell, CultureInfo.InvariantCulture, out _),
        "i" => int.TryParse(cell, CultureInfo.InvariantCulture, out _),
        "e" => Assets.Exists("Entities/" + cell),
        "s" => Enum.TryParse<BaseStatus>(cell, out _),
        _ => cell != "",
    };

    /// <summary>Some tasks name a skill, a counter or a state in their parameter.</summary>
    void CheckTaskRows(SkillTask task)
    {
        var cells = task.taskParam.Split(',');
        switch (task.taskType)
        {
            case "ConsumeCounter" or "ConsumeCounterByTime" or "SkillCasterConsumeCounter" or "CancelCounter": CheckCounter(task, cells[0]); break;
            case "CreateCounter": CheckRow("SkillTask", task, "taskParam", "Skill", Number(cells.ElementAtOrDefault(1))); break;
            case "CastSkillWithParam": CheckRow("SkillTask", task, "taskParam", "Skill", Number(cells[0])); break;
            case "PlaySound" or "PlaySoundWithTargetUID": CheckSound("SkillTask", task, "taskParam", task.taskParam); break;
            case "HitInfo": CheckHits(task); break;
            case "CancelStatus": CheckWords("SkillTask", task.ID, "status", task.taskParam.Split(';')); break;
        }
        // Such a state carries a row of its own: the second cell is a picture or starts with
        // "Item", the third tells the skill and perhaps a mark, the fourth is a counter.
        if (!task.actorStatusType.StartsWith("ssChangeKeyMap", StringComparison.Ordinal)) return;
        var map = task.actorStatusTypeParam.Split(',');
        if (map.Length < 4)
        {
            Fault("SkillTask", task.ID, "actorStatusTypeParam", "needs a skill and a counter");
            return;
        }
        // The cell is split at colons: the skill first, and a third part, if there is one, is the
        // mark. Its sizes are joined by "_", as in "2_1.5_3", because comma and colon are taken.
        var use = map[2].Split(':');
        if (!map[1].StartsWith("Item", StringComparison.Ordinal) && !HasPicture("props/" + map[1])) Fault("SkillTask", task.ID, "actorStatusTypeParam", $"no picture props/{map[1]}");
        if (use.Length > 2) CheckMark("SkillTask", task.ID, "actorStatusTypeParam", use[2].Split('_'));
        // The counter is looked at only if the skill exists, and -1 stands for no counter.
        if (CheckRow("SkillTask", task, "actorStatusTypeParam", "Skill", Number(use[0])) && map[3] != "-1") CheckCounter(task, map[3]);
    }

    /// <summary>A step that was copied from another prop would count for nobody.</summary>
    void CheckHits(SkillTask task)
    {
        // Commas and semicolons are split alike, so "prop,5,0;7" becomes four cells, the fewest
        // that match. A prop has its ID in the second cell, a skill in the third.
        bool isKnown = task.taskParam.Split(',', ';') switch
        {
            ["prop", var prop, _, _, ..] => Has("Prop", Number(prop)),
            ["skill", _, var skill, _, ..] => Has("Skill", Number(skill)),
            _ => false,
        };
        if (!isKnown) Fault("SkillTask", task.ID, "taskParam", $"counts hits with nothing that there is: {task.taskParam} should be prop,ID,0;ID or skill,0,ID;ID");
    }

    void CheckCounter(SkillTask task, string id)
    {
        // The pattern fails for a missing row as well as for a task of another type, so both are
        // reported as no counter.
        if (SkillTaskStaticData.GetSkillTaskData((uint)Number(id)) is not { taskType: "CreateCounter" }) Fault("SkillTask", task.ID, "taskParam", $"{id} is no counter");
    }

    void CheckStates()
    {
        using var table = JsonDocument.Parse(Assets.Text("StaticData/ActorStatus")!);
        // The table is an array of objects. The value under "key" names a state, and so does the
        // name of each other property.
        foreach (var cell in table.RootElement.EnumerateArray().SelectMany(state => state.EnumerateObject()))
            CheckWords("ActorStatus", null, "status", cell.Name == "key" ? cell.Value.GetString()! : cell.Name);
    }

    void CheckWords(string table, int? id, string kind, params IEnumerable<string> cells)
    {
        // States are compared with the enum's names, all other kinds with the list. Case matters
        // in both, and empty cells are skipped.
        var known = kind == "status" ? [.. Enum.GetNames<BaseStatus>()] : Words(kind);
        foreach (var word in cells.SelectMany(cell => cell.Split(',', StringSplitOptions.RemoveEmptyEntries)))
            if (!known.Contains(word)) Fault(table, id, kind, $"no {kind} {word}{Listed}");
    }
}
