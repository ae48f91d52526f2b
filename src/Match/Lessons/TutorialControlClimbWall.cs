using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Puppet;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Lessons;

/// <summary>Sends whoever has let go of the wall and stands below it, or hangs on something else, back to the step before.</summary>
public sealed class TutorialControlClimbWall : Component
{
    public int nextTutorialIDIfNotGrabbing = 30305;

    /// <summary>Seconds on the ground that a jump doesn't take.</summary>
    public float notGrabbingJumpTimeThreshold = 1;

    /// <summary>Metres from the middle of the wall within which somebody can jump at it.</summary>
    public float reach = 2.1f;

    /// <summary>The same for hands that hold it. What stands beside it can be held, too, but leads nowhere.</summary>
    public Vector3 grip = new(1.7f, 2.4f, 1.15f);

    float accumulatedNotGrabbingTime;

    protected override void OnUpdate()
    {
        if (HumanData.GetHumanController(UISinglePlayerData.Group, TutorialManager.PLAYER_UID) is not { } player) return;
        bool isClimbing = player.IsGrounded() || player.IsGrabbing() ? IsHeld(player) : (player.Position - Position).Flat.Length() < reach;
        accumulatedNotGrabbingTime = isClimbing ? 0 : accumulatedNotGrabbingTime + Clock.FrameTime;
        if (accumulatedNotGrabbingTime >= notGrabbingJumpTimeThreshold) TutorialManager.Instance.ExecuteTutorial(nextTutorialIDIfNotGrabbing);
    }

    bool IsHeld(HumanController player) =>
        player.IsLeftHandGrabbing && IsAt(player._interactionSystem.leftHand) || player.IsRightHandGrabbing && IsAt(player._interactionSystem.rightHand);

    bool IsAt(Muscle hand) => Vector3.Abs(hand.Position - Position) is var apart && apart.X < grip.X && apart.Y < grip.Y && apart.Z < grip.Z;
}
