/*
 * Finds the caster at each evaluation, or nobody while its controller can't be looked up.
 */
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>The caster.</summary>
public sealed class DetectTypeSelf : GateCondition
{
    protected override IEnumerable<HumanController> Find() => CasterIf(_ => true);
}
