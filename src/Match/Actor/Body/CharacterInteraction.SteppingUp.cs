using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Match.Puppet;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Blows carry a puppet to whom they are meant for: with a leap, and up to those who stand higher with a step.</summary>
public partial class CharacterInteraction
{
    const float HigherFrom = 0.35f;

    /// <summary>Metres from the chest at which a fist hits; metres a second for each that is missing, and at most.</summary>
    const float ArmsLength = 0.8f, Haste = 5, FastestLunge = 4;

    /// <summary>Metres between two looks at the ground, and from the chest down to where it still carries.</summary>
    const float Stride = 0.2f, Deepest = 2;

    bool doStepUp;
    Vector3 StepUpDir;

    /// <summary>Whoever stood still struck the air: a blow drives its victim out of reach. Those who run see to it themselves.</summary>
    public void LungeAt(Collider target, Vector3 place)
    {
        var aim = target.Get<Muscle>() is null ? place : target.CentreInWorld; // the near side of somebody moves with each blow
        var way = (aim - spine.Position).Flat;
        float size = spine.Owner.Scale.X, missing = way.Length() - ArmsLength * size;
        if (missing <= 0 || inputDirection != default || !targetIsEnemy || !humanControl.IsGrounded()) return;
        if (target.Get<Muscle>()?.puppet.humanControl?.IsGrounded() == false || !HasGroundOn(way)) return;
        humanControl.AddForceOnAllRigidbody(way.Unit * MathF.Min(missing * Haste, FastestLunge) / size, ForceMode.VelocityChange, onlyOnce: true); // the grown slide farther
    }

    /// <summary>A narrow gap swallows them as well, wherever on the way it is, and so does one with a floor far below.</summary>
    bool HasGroundOn(Vector3 way)
    {
        for (float far = Stride; far < way.Length(); far += Stride)
            if (!(GroundShape.GroundBelow(spine.Position + way.Unit * far)?.Y > spine.Position.Y - Deepest)) return false;
        return true;
    }

    void StepTowards(Vector3 target)
    {
        var way = (target - spine.Position).Unit;
        if (stepBackEffect || doStepUp || way.Y <= HigherFrom || Vector3.Dot(direction, way.Flat.Unit) <= -0.6f) return;
        (doStepUp, StepUpDir) = (true, way.Flat.Unit);
    }

    void UpdateStepUp()
    {
        if (!doStepUp || stepBackEffect || Has(bsUnconcious) || !humanControl.IsGrounded()) return;
        UpdateRunPose(GetBodyFront().Flat, 0, false);
        RunCycleRotateBall(StepUpDir, humanControl.SpeedRate, false);
        (doStepUp, moveSpeed, inputDirection) = (false, 0, default);
    }
}
