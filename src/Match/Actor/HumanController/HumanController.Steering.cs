using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>Which of 32 ways the stick points, 0 for none.</summary>
    public byte Inputindex;

    /// <summary>The same as a direction on the ground.</summary>
    public Vector3 stickDir;

    /// <summary>Where a poisoned character goes when the stick is released.</summary>
    Vector3 defaultInputDirection;

    /// <summary>Degrees in a second by which a mad character can turn.</summary>
    float crazyDeltaAngle;

    public Vector3 GetHumanInputDirection() => _humanActor._inputDirection;

    /// <summary>A robot that is at work owns its character's legs: what the stick says doesn't count then.</summary>
    public void CmdHumanActorMove(Vector3 stickDirection, bool AImove)
    {
        if (!TakesInput || !AImove && IsAIEnabled()) return;
        if (AImove) stickDir = stickDirection.Unit;
        MoveLegs(stickDirection.Unit);
    }

    /// <summary>Hammers do it, too, and turn robots round like anybody else.</summary>
    internal void MoveLegs(Vector3 direction)
    {
        _humanActor._inputDirection = direction;
        bool floats = IsAwakeInBubble;
        if (!floats && !ConditionStateCheck(BaseStatus.bsRun)) direction = default;
        else
        {
            if (ContainStatus(BaseStatus.ssConfuse)) direction = DoPoisonEffectOnInputDirection(direction);
            if (ContainStatus(BaseStatus.ssCrazy)) direction = DoCrazyEffectOnInputDirection(direction);
        }
        if (direction != default) RemoveStatus(BaseStatus.bsDancing);
        _interactionSystem.UpdateUserPhysicalMovement(floats ? 0 : Math.Min(direction.Length(), 1), direction);
    }

    /// <summary>Against the stick, and on that way when it is released.</summary>
    Vector3 DoPoisonEffectOnInputDirection(Vector3 input)
    {
        if (input != default) defaultInputDirection = -input;
        return defaultInputDirection;
    }

    /// <summary>Never stops, and turns only so fast.</summary>
    Vector3 DoCrazyEffectOnInputDirection(Vector3 input)
    {
        var current = _interactionSystem.direction == default ? _interactionSystem.GetBodyFront() : _interactionSystem.direction;
        if (input == default) return current;
        float most = crazyDeltaAngle * MathF.PI / 180 * Clock.FrameTime;
        float angle = MathF.Acos(Math.Clamp(Vector3.Dot(Vector3.Normalize(current), Vector3.Normalize(input)), -1, 1));
        if (angle <= most) return input;
        float side = Vector3.Cross(current, input).Y < 0 ? -1 : 1;
        return Vector3.Transform(current, Quaternion.CreateFromAxisAngle(Vector3.UnitY, side * most));
    }
}
