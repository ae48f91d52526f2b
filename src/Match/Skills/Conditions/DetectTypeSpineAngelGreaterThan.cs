using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>Everybody, while the caster leans over further than some degrees.</summary>
public sealed class DetectTypeSpineAngelGreaterThan : GateCondition
{
    protected override void PostInit() { }

    protected override IEnumerable<HumanController> Find() =>
        EverybodyIf(caster => Directions.DegreesBetween(Vector3.UnitY, caster.BodyUp()) > SkillText.Number(Row.detectParams));
}
