using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>Reports the caster at the moment when something becomes true, not for as long as it stays so.</summary>
public abstract class EdgeCondition : ICondition
{
    bool heldBefore;

    protected abstract bool Holds(HumanController caster);

    protected override bool EvaluateImpl(out Found found)
    {
        bool holds = Caster is { } caster && Holds(caster);
        bool isNew = holds && !heldBefore;
        heldBefore = holds;
        found = isNew ? new Found([casterUID], []) : Found.Nothing;
        PlayParticleEffect();
        return isNew;
    }
}
