/*
 * Offers the caster alone, through CasterIf with a test that always passes.
 */
using Knockabout.Game.Actor;

namespace Knockabout.Game.Skills;

/// <summary>The caster.</summary>
public sealed class DetectTypeSelf : GateCondition
{
    protected override IEnumerable<HumanController> Find() => CasterIf(_ => true);
}
