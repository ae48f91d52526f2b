/*
 * Carries a sphere through the match and reports whoever and whatever it overlaps when asked.
 * PostInit fixes heading and start; after that UpdateTime pushes executePosition along through
 * UpdateConditionPosition, so EvaluateImpl tests the place reached so far. Subclasses can vary the
 * size, the aim and the test for a touch.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>A ball that flies straight on: offsets to the side, up and ahead, then radius and speed.</summary>
public class DetectTypeMoveSphere : VolumeCondition
{
    Vector3 direction;

    protected virtual float Scale => 1;

    protected float Radius => Params[3] * Scale;

    protected override void PostInit()
    {
        base.PostInit();
        if (Caster is not { } caster) return;
        var aim = Aim(caster).Flat.Unit;
        direction = aim;
        var up = Vector3.UnitY * (caster.BodyUp().Y >= 0 ? 1 : -1);
        // Needs Params, which base.PostInit fills. Scale stretches the lead ahead, but not the
        // offsets to the side and up.
        executePosition += Vector3.Cross(aim, up) * Params[0] + up * Params[1] + aim * (Params[2] * Scale);
    }

    protected virtual Vector3 Aim(HumanController caster) => caster.BodyFront();

    protected override void UpdateConditionPosition(float deltaTime) => executePosition += direction * Params[4] * deltaTime;

    protected override bool EvaluateImpl(out Found found)
    {
        DetectTypeGizmo.Current?.DrawSphere(executePosition, Radius, Ink);
        found = Reach(Everybody.Where(Touches), PropsWhere(p => IsNear(p, Radius)));
        return true;
    }

    protected virtual bool Touches(HumanController human) => human.MuscleBodies().Any(b => IsNear(b.Position, Radius));
}
