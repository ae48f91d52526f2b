/*
 * Its Find hands on Everybody unfiltered, by neither distance nor side.
 */
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>Everybody in the match.</summary>
public sealed class DetectTypeAllPlayer : GateCondition
{
    protected override IEnumerable<HumanController> Find() => Everybody;
}
