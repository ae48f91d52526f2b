using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Lessons;

/// <summary>A place that the player has to reach.</summary>
public sealed class TutorialReachPointTrigger : LessonTrigger
{
    /// <summary>The mark around it, which is of no use any more.</summary>
    public SceneObject? objectToDestroy;

    /// <summary>Getting there is what the step is about.</summary>
    public bool eventSuccess = true;

    protected override string AwaitedUID => TutorialManager.PLAYER_UID;

    protected override SceneObject Whole => objectToDestroy ?? Owner;

    protected override void OnReached()
    {
        if (eventSuccess && TutorialManager.Exists) TutorialManager.Instance.Succeed();
    }
}
