using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Lessons;

/// <summary>Sends whoever has let go of the wall and stands below it, or hangs on something else, back to the step before.</summary>
public sealed class TutorialControlClimbWall : Component
{
    public int nextTutorialIDIfNotGrabbing = 30305;

    /// <summary>Seconds on the ground that a jump doesn't take.</summary>
    public float notGrabbingJumpTimeThreshold = 1;

    /// <summary>Metres from the middle of the wall within which somebody can hang on it.</summary>
    public float reach = 2.1f;

    float accumulatedNotGrabbingTime;

    protected override void OnUpdate()
    {
        if (HumanData.GetHumanController(UISinglePlayerData.Group, TutorialManager.PLAYER_UID) is not { } player) return;
        bool isClimbing = (player.Position - Position).Flat.Length() < reach && (player.IsGrabbing() || !player.IsGrounded());
        accumulatedNotGrabbingTime = isClimbing ? 0 : accumulatedNotGrabbingTime + Clock.FrameTime;
        if (accumulatedNotGrabbingTime >= notGrabbingJumpTimeThreshold) TutorialManager.Instance.ExecuteTutorial(nextTutorialIDIfNotGrabbing);
    }
}
