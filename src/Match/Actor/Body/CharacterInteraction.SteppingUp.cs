using System.Numerics;
using Knockabout.Engine.Physics;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>A short step towards a punched rival who stands higher.</summary>
public partial class CharacterInteraction
{
    const float HigherFrom = 0.35f;

    bool doStepUp;
    Vector3 StepUpDir;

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
