/*
 * Tests spines and props against a range and an angle around the line from the caster's spine to
 * the cast's position, and holds even when it finds nothing.
 */
using System.Numerics;
using Knockabout.Engine.Physics;

namespace Knockabout.Match.Skills;

/// <summary>A cone that opens from the point of the cast away from the caster.</summary>
public sealed class DetectTypeCone : VolumeCondition
{
    protected override bool EvaluateImpl(out Found found)
    {
        found = Found.Nothing;
        if (Caster is not { } caster) return false;
        var (range, angle) = (Params[0], Params[1]);
        // Taken anew at each evaluation, so the cone swings as the caster moves.
        var axis = (executePosition - caster.SpinePoint()).Unit;
        found = Reach(Everybody.Where(h => IsInside(h.SpinePoint())), PropsWhere(IsInside));
        DetectTypeGizmo.Current?.DrawCone(executePosition, axis * range, angle, Ink);
        PlayParticleEffect();
        return true;

        bool IsInside(Vector3 point) => IsNear(point, range) && Directions.DegreesBetween(axis, point - executePosition) < angle;
    }
}
