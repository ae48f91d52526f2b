/*
 * Does the tasks that change a skill's state rather than move bodies. Counters live on each human
 * and are created, used up and cancelled there; tags go through TagEvents under a name that
 * includes the group. Follow-up skills go back to SkillManager.PushSkill, so a task run during its
 * pass can add steps to that same pass. Drain alone works over several frames, on the
 * FrameScheduler.
 */
using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>The book-keeping of skills: shots that are left, tags, and skills that follow from skills.</summary>
[SkillTasks]
static class CounterTasks
{
    /// <summary>These two are used up by holding a button, not by pressing it.</summary>
    static readonly int[] heldCounters = [711602, 11602];

    public static void CreateCounter(ITask task)
    {
        // The counter is created under this row's own ID, whereas the tasks that use or cancel one
        // take the ID from their parameters.
        foreach (var human in task.Targets)
            human.Counters.CreateSkillCounter((uint)task.Row.ID, (int)task.Scaled(0), (uint)task.Whole(1), task.Scaled(2, modifier: 1), task.Whole(3));
    }

    public static void ConsumeCounter(ITask task)
    {
        int counter = task.Whole(0);
        // A held counter loses 30 per second if the task runs each frame, for instance 0.5 at 60
        // frames per second. Others lose 1 per call.
        foreach (var human in task.Targets)
            human.Counters.ConsumeSkillCounter((uint)counter, heldCounters.Contains(counter) ? Clock.FrameTime * 30 : 1);
    }

    public static void ConsumeCounterByTime(ITask task)
    {
        // Each call starts a routine of its own, so two on the same counter drain it twice as
        // fast.
        foreach (var human in task.Targets) FrameScheduler.Run(Drain(human, (uint)task.Whole(0), task.Number(1)));
    }

    /// <summary>
    /// Costs 5 for each actor reached: three cost 15, and a cast that reaches nobody costs nothing.
    /// </summary>
    public static void SkillCasterConsumeCounter(ITask task) =>
        task.Caster?.Counters.ConsumeSkillCounter((uint)task.Whole(0), 5 * task.targetActors.Count);

    public static void CancelCounter(ITask task)
    {
        foreach (var human in task.Targets) human.Counters.CancelSkillCounter((uint)task.Whole(0));
    }

    public static void ChangePropStateWithSkillCounter(ITask task)
    {
        // The prop's state is the number of uses left; whoever lacks the prop is passed over.
        foreach (var human in task.Targets)
            human.GetPropControllerBaseNew(task.Whole(0))?.SetPropState(human.Counters.GetTargetSkillCounterRecentCounterTimes((uint)task.Whole(1)));
    }

    public static void SetTag(ITask task)
    {
        if (task.Text(0) is "") return;
        var tag = TagEvents.TagOfGroup(task.Text(0), task.groupID);
        // People and loose things are tagged alike, by their scene objects. Tagging again only
        // resets the time to the task's duration.
        foreach (var tagged in task.Targets.Select(h => h.Owner).Concat(task.dynamicObjects.Select(b => b.Owner)))
            TagEvents.AddTag(tag, tagged, task.duration, task.casterID);
    }

    /// <summary>
    /// Ends only this caster's tags. They can still be found until the next sweep, which also
    /// announces their end.
    /// </summary>
    public static void RemoveTag(ITask task) =>
        TagEvents.RemoveGameObjectsWithTag(TagEvents.TagOfGroup(task.Text(0), task.groupID), task.casterID);

    public static void AddTagOnHoldingProp(ITask task)
    {
        var tag = TagEvents.TagOfGroup(task.Text(0), task.groupID);
        // The time comes from the second parameter, not from the task's duration as in SetTag.
        foreach (var prop in task.Targets.SelectMany(h => h.GetPropControllerBaseNewList()))
            if (prop.Exists()) TagEvents.AddTag(tag, prop.Owner, task.Number(1), task.casterID);
    }

    public static void CastSkillWithParam(ITask task) => CastAtTargets(task, (uint)task.Whole(0));

    /// <summary>"SKILL;TAG,TAG": casts it once for each tag that nothing of the caster's carries any more.</summary>
    public static void CastSkillIfTargetTaggedObjectsNotExist(ITask task)
    {
        if (task.Row.taskParam.Split(';') is not [var skill, var tags, ..]) throw new FormatException("a skill, then tags");
        // An inactive object counts as gone. With "12;a,b" and neither tag left, skill 12 is cast
        // twice at each target; with only a left, once.
        foreach (var tag in tags.Split(','))
            if (!TagEvents.GetGameObjectsWithTag(TagEvents.TagOfGroup(tag, task.groupID), task.casterID).Exists(o => o.Exists() && o.IsActive))
                CastAtTargets(task, uint.Parse(skill));
    }

    public static void CancelSkillCondition(ITask task)
    {
        // The targets are the casters whose conditions are ended, not the caster of this task.
        foreach (var uid in task.targetActors) SkillManager.Instance.OnCancelSkillCondition(task.groupID, uid, task.Whole(0));
    }

    public static void CreateRange(ITask task) => ShowRange(task, human => human.SmallSkillDirection().Flat, size: null);

    /// <summary>"ENTITY,size,-": warns of where a great skill goes.</summary>
    public static void CreateSkillRange(ITask task) => ShowRange(task, human => human.SkillDirection(), task.Number(1));

    /// <summary>The new skill starts where the target stands, and is about the target. Its kills count for the one that it is a part of.</summary>
    static void CastAtTargets(ITask task, uint skillID)
    {
        // Being no B skill, it uses the skill's ordinary steps. The target's UID travels in
        // extraParam, because the caster stays the one who cast the first skill.
        foreach (var human in task.Targets)
            SkillManager.Instance.PushSkill(new PushSkillParameter(task.groupID, task.casterID, skillID, isBSkill: false,
                human.Position, human.BodyFront(), task.hitType, task.hitTypeParam) { extraParam = human.GetActorUID() });
    }

    static void ShowRange(ITask task, Func<HumanController, Vector3> direction, float? size)
    {
        foreach (var human in task.Targets)
        {
            var range = NetworkEntityManager.ManualGenerateItem(task.Text(0), human.Position, Turns.Look(direction(human)), task.groupID);
            // An entity without a mark stays where it was put, neither attached nor resized.
            if (range?.Get<RangeMark>() is not { } mark) continue;
            if (mark.follows) range.SetParent(human.Owner, keepPlace: true);
            // The mark knows its size at scale 1, so 6 metres with a mark of 2 gives scale 3. Set
            // after attaching, it is relative to the human if the mark follows.
            if (size is { } metres) range.LocalScale = new Vector3(metres / mark.size);
        }
    }

    static IEnumerator Drain(HumanController human, uint counter, float perSecond)
    {
        // Asked anew each frame, so a counter refilled meanwhile is drained further, and one that
        // reaches zero ends the routine.
        while (human.Exists() && human.Counters.GetTargetSkillCounterRecentCounterTimes(counter) > 0)
        {
            human.Counters.ConsumeSkillCounter(counter, perSecond * Clock.FrameTime);
            yield return null;
        }
    }
}
