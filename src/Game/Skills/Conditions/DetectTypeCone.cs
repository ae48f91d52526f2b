using System.Numerics;

namespace Knockabout.Game.Skills;

/// <summary>A cone that opens from the point of the cast away from the caster.</summary>
public sealed class DetectTypeCone : VolumeCondition
{
    protected override bool EvaluateImpl(out Found found)
    {
        found = Found.Nothing;
        if (Caster is not { } caster) return false;
        var (range, angle) = (Params[0], Params[1]);
        var axis = Directions.Unit(executePosition - caster.SpinePoint());
        found = Reach(Everybody.Where(h => IsInside(h.SpinePoint())), PropsWhere(IsInside));
        PlayParticleEffect();
        return true;

        bool IsInside(Vector3 point) => IsNear(point, range) && Directions.Angle(axis, point - executePosition) < angle;
    }
}
