/*
 * Winds casts down, in two stages. End marks a step in skillsToRemove and cleans up its status,
 * conditions and effects at once, while Remove takes it out of conditionTaskData when OnUpdate
 * finishes its pass. The public methods come from outside that pass: one reacts to a lost status,
 * the others only flag conditions and leave the ending to Play.
 */
using Knockabout.Data.Tables;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Match.Skills;

public sealed partial class SkillManager
{
    /// <summary>The caster lost the status that the skill lived by, for instance because it was knocked out.</summary>
    public void OnActorRemoveSkill(string actorUID, BaseStatus status)
    {
        for (int i = conditionTaskData.Count - 1; i >= 0; i--)
        {
            var step = conditionTaskData[i];
            if (step.cast.casterID != actorUID || StatusOf(step) != status) continue;
            TellCaster(step);
            // A step without a cancelling condition runs on, although its caster has been told
            // that the execution ended.
            step.RemoveStatus([]);
            if (step.conditions.Any(c => c.Row.conditionCancel)) End(step);
        }
    }

    /// <summary>Ends one condition in everything that a player has cast.</summary>
    public void OnCancelSkillCondition(uint groupID, string playerUID, int skillConditionID)
    {
        foreach (var condition in ConditionsOf(playerUID))
            if (condition.groupID == groupID && condition.Row.ID == skillConditionID) condition.externalForceOutOfDate = true;
    }

    public void RemoveConditionOfTargetCasterID(string casterID)
    {
        foreach (var condition in ConditionsOf(casterID)) condition.externalForceOutOfDate = true;
    }

    IEnumerable<ICondition> ConditionsOf(string casterID) =>
        conditionTaskData.Where(s => s.cast.casterID == casterID).SelectMany(s => s.conditions);

    static BaseStatus StatusOf(CastingConditionsTask step) =>
        BaseStatusHelper.Parse(step.cast.isBSkill ? step.skillData.bSkillStatus : step.skillData.oSkillStatus);

    /// <summary>The step stays in the list until the end of a pass, so that nobody walking through it stumbles.</summary>
    void End(CastingConditionsTask step)
    {
        // Without this check a step ended twice in one pass would destroy its conditions and
        // announce its effects twice.
        if (skillsToRemove.Contains(step)) return;
        skillsToRemove.Add(step);
        step.RemoveStatus([]);
        foreach (var condition in step.conditions)
        {
            condition.OnConditionDestroy();
            EffectEvents.onDestroyEffect?.Invoke(condition.groupID, condition.effectUID);
            condition.targetTransformToSyncPosition?.Destroy();
        }
    }

    void Remove(CastingConditionsTask step)
    {
        conditionTaskData.Remove(step);
        // One cast can have several steps, so the caster hears of the end only when the last is
        // gone. Of three steps, the first two to go return here. The group isn't compared, and a
        // repeated cast of the same skill counts as the same.
        if (conditionTaskData.Exists(other => IsSameCast(other, step))) return;
        TellCaster(step);
        ActorEvents.OnSkillDestroy?.Invoke(step.cast.casterID, $"{step.skillData.ID}");
    }

    static bool IsSameCast(CastingConditionsTask one, CastingConditionsTask other) =>
        one.skillData.ID == other.skillData.ID && one.cast.isBSkill == other.cast.isBSkill && one.cast.casterID == other.cast.casterID;

    static void TellCaster(CastingConditionsTask step) =>
        HumanData.GetHumanController(step.cast.groupID, step.cast.casterID)?.OnSkillExecutionEnd((uint)step.skillData.ID, step.cast.isBSkill);
}
