using System.Globalization;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>A box ahead of the caster that stays where it was cast: side, up, ahead, then depth, height and width.</summary>
public class DetectTypeCube : VolumeCondition
{
    Vector3 centre, front, right, half;

    protected virtual float Scale => GetDetectParamModifier(0);

    /// <summary>How high it lies, for tasks that hold people there.</summary>
    protected virtual string Report => centre.Y.ToString(CultureInfo.InvariantCulture);

    protected override void PostInit()
    {
        base.PostInit();
        if (Caster is not { } caster) throw new FormatException("the caster is gone");
        front = Aim(caster);
        right = Vector3.Cross(Vector3.UnitY, front);
        half = new Vector3(Params[3], Params[4], Params[5]) * Scale / 2;

        // A running caster arrives where the box is only after the blow.
        var body = caster.FirstBody();
        float lead = (caster._puppet.GetPuppetMass() + 20) / body.Mass * body.Velocity.Flat.Length() * Clock.Step;
        centre = body.Position + front * (Params[2] * Scale + lead) + Vector3.UnitY * Params[1];
        PlayParticleEffect(centre, new Vector3(0, Turns.ToAngles(Turns.Look(front)).Y, 0));
    }

    protected virtual Vector3 Aim(HumanController caster) => targetPosDir == Vector3.Zero ? caster.MoveDirection() : targetPosDir;

    protected override bool EvaluateImpl(out Found found)
    {
        found = Reach(Others.Where(h => IsInside(h.FirstBody().Position)), LightPropsWhere(IsInside))
            with { ExtraParam = Report };
        DetectTypeGizmo.Current?.DrawCube(centre, front * half.X, Vector3.UnitY * half.Y, right * half.Z, Ink);
        return true;
    }

    bool IsInside(Vector3 point)
    {
        var offset = point - centre;
        return MathF.Abs(Vector3.Dot(offset, front)) <= half.X && MathF.Abs(offset.Y) <= half.Y && MathF.Abs(Vector3.Dot(offset, right)) <= half.Z;
    }
}
