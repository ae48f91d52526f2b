/*
 * Runs skills from cast to effect. PushSkill splits the skill's text into steps and appends them
 * to conditionTaskData; OnUpdate then plays each step, and a step whose conditions find targets
 * runs its tasks on them. Tasks can push further skills, which join the list that is being walked.
 * Steps that are over or have failed wait in skillsToRemove until the walk ends, so nothing may
 * take entries out of conditionTaskData during it.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>
/// Turns casts into steps, asks the steps' conditions once per tick whom they reach, and lets the tasks happen to them.
/// One serves all matches of the process.
/// </summary>
public sealed partial class SkillManager : QGSingleton<SkillManager>
{
    /// <summary>Far more than twelve puppets need. Without an end a pack's skill that casts itself would stop the game.</summary>
    const int MostSteps = 1000;

    readonly List<CastingConditionsTask> conditionTaskData = [];
    /// <summary>
    /// Steps that have ended but are still listed in conditionTaskData. They are no longer played,
    /// yet they count towards MostSteps until the pass is over.
    /// </summary>
    readonly List<CastingConditionsTask> skillsToRemove = [];

    public IReadOnlyList<CastingConditionsTask> Running => conditionTaskData;

    public void PushSkill(PushSkillParameter parameter)
    {
        if (SkillStaticData.GetSkillData(parameter.skillID) is not { } skill)
        {
            Log.Error($"Error loading skill static data skillID {parameter.skillID}");
            return;
        }
        // A skill has one text for each way of casting it. An empty one is no error: that cast
        // simply does nothing here.
        var text = parameter.isBSkill ? skill.bSkillConditionTaskString : skill.skillConditionTaskString;
        if (string.IsNullOrEmpty(text)) return;
        foreach (var step in SkillText.Steps(text)) PushConditionTask(step, skill, parameter);
    }

    void PushConditionTask(string text, Skill skill, PushSkillParameter cast)
    {
        // Checked for each step, so a cast that meets the limit halfway keeps the steps that it
        // has already added.
        if (conditionTaskData.Count >= MostSteps)
        {
            Log.ErrorOnce($"Skill {skill.ID} is cast without end");
            return;
        }
        try
        {
            var step = SkillText.Read(text);
            ICondition[] conditions = [.. step.Conditions.Select(id => Create(id, cast)).OfType<ICondition>()];
            // Create gives null for an unknown or failing condition and OfType drops it. The
            // operators stand between conditions by position, so with one of "1001&1002" missing
            // they would no longer fit; the whole step is refused instead.
            if (conditions.Length < step.Conditions.Length) throw new FormatException("a condition is missing");
            conditionTaskData.Add(new CastingConditionsTask(skill, cast, conditions, step.Operators, step.Tasks));
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            Log.ErrorOnce($"Something went wrong when pushing skill: {text} ({e.Message})");
        }
    }

    static ICondition? Create(uint conditionID, PushSkillParameter cast)
    {
        if (SkillConditionStaticData.GetSkillConditionData(conditionID) is not { } row) return null;
        // A FormatException is caught in strict mode too and costs the step. Other exceptions pass
        // through in strict mode, so that they surface.
        try
        {
            var condition = ConditionKinds.Create(row, cast);
            if (row.EntityPrefabName is not "") Follow(condition, row);
            return condition;
        }
        catch (Exception e) when (!Loop.IsStrict || e is FormatException)
        {
            Log.ErrorOnce($"Exception conditionData.detectType = {row.detectType}: {e.Message}");
            return null;
        }
    }

    /// <summary>Some conditions are seen: an entity flies along with them.</summary>
    static void Follow(ICondition condition, SkillCondition row)
    {
        // A zero direction has no angle to turn by, so the entity keeps its own orientation.
        // Otherwise its X axis is turned towards the target direction.
        var turn = condition.targetPosDir == Vector3.Zero ? Quaternion.Identity : Turns.Between(Vector3.UnitX, condition.targetPosDir);
        condition.targetTransformToSyncPosition =
            NetworkEntityManager.ManualGenerateItem(row.EntityPrefabName, condition.executePosition, turn, condition.groupID);
    }

    protected override void OnUpdate()
    {
        // Tasks push further skills; those are handled in the same pass.
        for (int i = 0; i < conditionTaskData.Count; i++)
            if (!skillsToRemove.Contains(conditionTaskData[i])) PlaySafely(conditionTaskData[i]);
        // Comes after the walk because Remove shortens conditionTaskData; doing it inside would
        // shift the indices and skip a step.
        foreach (var step in skillsToRemove) Remove(step);
        skillsToRemove.Clear();
    }

    /// <summary>A step that fails costs itself, never the other casts.</summary>
    void PlaySafely(CastingConditionsTask step)
    {
        try
        {
            Play(step);
        }
        catch (Exception e) when (!Loop.IsStrict || e is FormatException or IndexOutOfRangeException)
        {
            Log.ErrorOnce($"Skill {step.skillData.ID} ends early: {e.Message}");
            End(step);
        }
    }

    void Play(CastingConditionsTask step)
    {
        // The order matters: time moves on first, then targets are sought, and only then is the
        // step checked for its end. A step that runs out in this tick can therefore still hit.
        step.UpdateCastingConditionTask(Clock.FrameTime);
        if (step.GetTargetsFromConditions(out var found))
        {
            step.RemoveStatus(found.Targets);
            OnSkillTriggered(step, found);
        }
        if (step.IsOutOfDate) End(step);
    }

    static void OnSkillTriggered(CastingConditionsTask step, Found found)
    {
        // A step can trigger more than once, and several steps share one cast, so the object may
        // be gone already.
        if (step.cast.gameObjectToDestroy.Exists()) step.cast.gameObjectToDestroy.Destroy();
        foreach (uint id in step.taskIDList)
            if (SkillTaskStaticData.GetSkillTaskData(id) is { } row) Run(new ITask(row, step, found));
    }

    /// <summary>A task that fails costs its own status, never the tasks behind it.</summary>
    internal static void Run(ITask task)
    {
        // The status comes after the task's own effect and inside the same try, so a task that
        // throws gives no status.
        try
        {
            TaskKinds.Run(task);
            if (task.Row.actorStatusType is not "") GiveStatus(task);
        }
        catch (Exception e) when (!Loop.IsStrict || e is FormatException or IndexOutOfRangeException)
        {
            Log.ErrorOnce($"Exception taskData.taskType = {task.Row.taskType} ({task.Row.ID}): {e.Message}");
        }
    }

    static void GiveStatus(ITask task)
    {
        var row = task.Row;
        var status = BaseStatusHelper.Parse(row.actorStatusType);
        foreach (var target in task.Targets)
            target.AddStatus(new AddStatusObject(task.casterID, status, task.duration, muteEvent: false,
                task.hitType, task.hitTypeParam, row.actorStatusTypeParam, row.fxPrefabName, row.bindTarget));
    }
}
