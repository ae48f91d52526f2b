using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>A shape that follows one of the caster's body parts, the first parameter, and opens where the caster aims.</summary>
public abstract class AimedCondition : VolumeCondition
{
    /// <summary>Flat shapes reach this far up and down.</summary>
    const float Height = 1.5f;

    /// <summary>Whoever picks somebody out passes over the dead.</summary>
    protected IEnumerable<HumanController> LivingOthers => Others.Where(h => !h._humanActor._isDead);

    protected override void UpdateConditionPosition(float deltaTime)
    {
        if (Caster is { } caster) executePosition = Follow(caster, caster._puppet.muscles[(int)Params[0]].ActingBody.Position);
    }

    protected virtual Vector3 Follow(HumanController caster, Vector3 part) => part;

    protected bool Finish(IEnumerable<HumanController> reached, Vector3 axis, out Found found)
    {
        found = Reach(reached, []);
        DetectTypeGizmo.Current?.DrawCone(executePosition, axis, Params[1], Ink);
        PlayParticleEffect(axis);
        return found.Targets.Count > 0;
    }

    /// <summary>By the parameter behind the fan's length: 1 rivals, 2 team-mates, else all.</summary>
    protected bool IsMeant(HumanController caster, HumanController other) => (int)Params[3] switch
    {
        1 => !caster._humanActor.IsTeammateOf(other._humanActor),
        2 => caster._humanActor.IsTeammateOf(other._humanActor),
        _ => true,
    };

    protected bool IsInFan(HumanController human, Vector3 axis, float angle) =>
        human.MuscleBodies().Any(b => IsInFan(b.Position - executePosition, axis, angle));

    protected static bool IsInFan(Vector3 offset, Vector3 axis, float angle)
    {
        var flat = offset.Flat;
        return Directions.DegreesBetween(axis, flat) < angle && flat.LengthSquared() <= axis.LengthSquared() && MathF.Abs(offset.Y) <= Height;
    }
}
