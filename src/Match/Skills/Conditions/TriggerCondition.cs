using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Skills;

/// <summary>Reaches what entered the volumes of one kind that the caster carries.</summary>
public abstract class TriggerCondition : ICondition
{
    /// <summary>Each puppet once, with its first hit, and scenery; the triggers forget them.</summary>
    protected List<(HumanController? Human, ConditionTrigger.Hit Hit)> TakeHits()
    {
        var taken = new List<(HumanController?, ConditionTrigger.Hit)>();
        foreach (var trigger in Triggers())
        {
            foreach (var hit in trigger.Hits)
            {
                var human = hit.Collider.Exists() ? WhoIs(hit.Collider) : null;
                if (human is null || human.GetActorUID() != casterUID && !taken.Exists(t => t.Item1 == human)) taken.Add((human, hit));
            }
            trigger.ClearColliderList();
        }
        return taken;
    }

    HumanController? WhoIs(Collider touched) =>
        touched.Owner.GetInParents<Muscle>()?.puppet.humanControl ?? Others.FirstOrDefault(other => other.SitsIn(touched));

    IEnumerable<ConditionTrigger> Triggers() => Caster is not { } caster ? [] :
        caster.Owner.Root.GetAllInChildren<ConditionTrigger>().Where(t => t.GetType().Name == Row.detectParams);
}
