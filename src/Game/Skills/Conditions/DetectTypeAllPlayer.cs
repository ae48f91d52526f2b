/*
 * Hands the gate the whole of Everybody, untested for distance or status.
 */
using Knockabout.Game.Actor;

namespace Knockabout.Game.Skills;

/// <summary>Everybody in the match.</summary>
public sealed class DetectTypeAllPlayer : GateCondition
{
    protected override IEnumerable<HumanController> Find() => Everybody;
}
