using Knockabout.Data.Tables;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>A condition that asks about the state of characters, not about their place.</summary>
public abstract class GateCondition : ICondition
{
    /// <summary>The status that the row names.</summary>
    protected BaseStatus TargetStatus { get; private set; }

    protected override void PostInit() => TargetStatus = BaseStatusHelper.Parse(Row.detectParams);

    protected abstract IEnumerable<HumanController> Find();

    protected override bool EvaluateImpl(out Found found)
    {
        found = new Found([.. Find().Select(h => h.GetActorUID())], []);
        PlayParticleEffect();
        return found.Targets.Count > 0;
    }

    protected IEnumerable<HumanController> CasterIf(Func<HumanController, bool> holds) => Caster is { } caster && holds(caster) ? [caster] : [];

    protected IEnumerable<HumanController> EverybodyIf(Func<HumanController, bool> holds) => Caster is { } caster && holds(caster) ? Everybody : [];
}
