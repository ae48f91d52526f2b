using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Arenas;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Robots;

/// <summary>Aiming at the target, and throwing people off the map.</summary>
public sealed partial class FirstAgent
{
    /// <summary>Seconds of a run-up, and the metres in which one can stop.</summary>
    const float RunUp = 1, Brake = 0.7f;

    AIThrowPoint? _currentAIThrowPoint;
    Routine? holdInputDirectionRoutine;
    float attackPropTimer;

    /// <summary>Level, and nothing without a target.</summary>
    Vector3 Aim => TargetPlace is { } target ? (target - Spine).Flat.Unit : Vector3.Zero;

    public TreeStatus RotateSkillButton(float runningTime)
    {
        if (IsAiming(runningTime)) return TreeStatus.Running;
        attackPropTimer = 0;
        return TreeStatus.Success;
    }

    public TreeStatus RotateAttackButton(float runningTime, bool isRandomDir)
    {
        if (!_humanControl.IsUsingItemAnalogStick) return TreeStatus.Failure;
        if (IsAiming(runningTime)) return TreeStatus.Running;
        attackPropTimer = 0;
        if (!isRandomDir) return TreeStatus.Success;
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, Chance.Source.Next(-180, 180) * MathF.PI / 180);
        _humanControl._interactionSystem.propDirection = Vector3.Transform(new Vector3(1, 0, 1).Unit, turn);
        return TreeStatus.Success;
    }

    bool IsAiming(float runningTime)
    {
        if (attackPropTimer >= runningTime) return false;
        _humanControl._interactionSystem.propDirection = Aim;
        attackPropTimer += Elapsed;
        return true;
    }

    public TreeStatus SearchThrowPoint(float searchRadius)
    {
        if (_throwPointManager?.FindCloestThrowPoint(Spine) is not { } point || !SetTargetPosition(point.position, Near)) return TreeStatus.Failure;
        if (_calculatedPath.Exists(c => c.IsLeap)) return TreeStatus.Failure; // nobody leaps with a rival overhead
        _currentAIThrowPoint = point;
        return TreeStatus.Success;
    }

    public TreeStatus ResetThrowPoint()
    {
        _currentAIThrowPoint = null;
        return TreeStatus.Success;
    }

    /// <summary>Lets go of whom it holds; with a direction, only after a run-up towards the edge.</summary>
    public TreeStatus Throw(bool throwDirection)
    {
        if (!throwDirection)
        {
            Stop();
            return Press(_humanControl.Action2Function);
        }
        if (_currentAIThrowPoint is not { } point || holdInputDirectionRoutine is { IsOver: false }) return TreeStatus.Failure;
        var forward = Vector3.Transform(Vector3.UnitZ, Turns.FromAngles(point.rotation));
        holdInputDirectionRoutine = StartRoutine(KeepInputDirection(RunUp, forward.Flat));
        return TreeStatus.Success;
    }

    IEnumerator KeepInputDirection(float holdseconds, Vector3 inputDir)
    {
        for (float time = 0; time < holdseconds && HasGroundAhead(inputDir, Brake); time += Clock.FrameTime)
        {
            Move(inputDir);
            yield return null;
        }
        _humanControl.Action2Function();
        Stop();
    }
}
