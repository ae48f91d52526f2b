using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Lessons;

/// <summary>A place that the player has to reach.</summary>
public sealed class TutorialReachPointTrigger : LessonTrigger
{
    /// <summary>The mark around it, which is of no use any more.</summary>
    public SceneObject? objectToDestroy;

    /// <summary>Getting there is what the step is about.</summary>
    public bool eventSuccess = true;

    /// <summary>Hanging on the edge isn't enough.</summary>
    public bool mustStand;

    protected override string AwaitedUID => TutorialManager.PLAYER_UID;

    protected override SceneObject Whole => objectToDestroy ?? Owner;

    protected override bool Counts(HumanController actor) => !mustStand || actor.IsGrounded();

    protected override void OnReached()
    {
        if (eventSuccess && TutorialManager.Exists) TutorialManager.Instance.Succeed();
    }
}
