using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;

namespace Knockabout.Match.Skills;

/// <summary>One step of a cast skill: conditions that find somebody, and the tasks that then happen to them.</summary>
public sealed class CastingConditionsTask(Skill skillData, PushSkillParameter cast, ICondition[] conditions, string conditionEvals, IReadOnlyList<uint> taskIDList)
{
    public readonly Skill skillData = skillData;
    public readonly PushSkillParameter cast = cast;
    public readonly ICondition[] conditions = conditions;

    /// <summary>"&amp;" or "|" between one condition and the next.</summary>
    public readonly string conditionEvals = conditionEvals;

    public readonly IReadOnlyList<uint> taskIDList = taskIDList;

    public bool IsOutOfDate => Array.TrueForAll(conditions, c => c.IsSpent);

    public void UpdateCastingConditionTask(float deltaTime)
    {
        foreach (var condition in conditions) condition.UpdateTime(deltaTime);
    }

    /// <summary>Takes the passing statuses off everybody whom the conditions no longer reach.</summary>
    public void RemoveStatus(IReadOnlyList<string> anyUIDNotInThisList)
    {
        foreach (var condition in conditions) condition.RemoveStatus(anyUIDNotInThisList);
    }

    /// <summary>
    /// The first operator joins what two conditions find; each later one is only a gate.
    /// Uses are counted where the step reached something.
    /// </summary>
    public bool GetTargetsFromConditions(out Found found)
    {
        found = Found.Nothing;
        if (conditions.Length == 0) return true;
        bool holds = conditionEvals.Length == 0 ? conditions[0].Evaluate(out found) : EvaluateAll(out found);
        if (holds && !found.IsEmpty)
            foreach (var condition in conditions) condition.AddOneUsedTimes();
        return holds;
    }

    bool EvaluateAll(out Found found)
    {
        if (!(conditionEvals[0] == '&' ? BothHold(out found) : EitherHolds(out found))) return false;
        for (int i = 1; i < conditionEvals.Length; i++)
        {
            string extra = "";
            if (conditionEvals[i] == '&')
            {
                if (!conditions[i + 1].Evaluate(out var gate)) return false;
                extra = gate.ExtraParam;
            }
            found = found with { ExtraParam = extra };
        }
        return true;
    }

    bool BothHold(out Found found)
    {
        found = Found.Nothing;
        if (!conditions[0].Evaluate(out var first) || !conditions[1].Evaluate(out var second)) return false;
        string[] targets = [.. first.Targets.Intersect(second.Targets)];
        found = new Found(targets, [.. first.Bodies.Intersect(second.Bodies)], Join(ReportOn(targets, first), second.ExtraParam));
        return true;
    }

    /// <summary>
    /// Where each target has a report of its own, in the same order, those who are left out take theirs along:
    /// whoever a hammer hits would fly as somebody did whom it only touched again.
    /// </summary>
    static string ReportOn(string[] targets, Found found)
    {
        string[] reports = found.ExtraParam.Split(';');
        return targets.Length == 0 || reports.Length < found.Targets.Count ? found.ExtraParam
            : string.Join(';', reports.Where((_, i) => i >= found.Targets.Count || targets.Contains(found.Targets[i])));
    }

    bool EitherHolds(out Found found) => conditions[0].Evaluate(out found) || conditions[1].Evaluate(out found);

    static string Join(string first, string second) => first is "" || second is "" ? first + second : $"{first};{second}";
}

/// <summary>Whom and what a condition reached.</summary>
public readonly record struct Found(IReadOnlyList<string> Targets, IReadOnlyList<Body> Bodies, string ExtraParam = "")
{
    public static readonly Found Nothing = new([], []);

    public bool IsEmpty => Targets.Count == 0 && Bodies.Count == 0;
}
