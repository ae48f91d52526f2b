using System.Collections;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    SceneObject? bubble;
    Routine? bubbleGrowth;

    /// <summary>Floats in it until it bursts. A new bubble takes the place of the old one.</summary>
    public void SetPlayerBubble(SceneObject inputBubble)
    {
        BreakFree(0);
        if (bubble.Exists()) bubble.Destroy();
        bubble = inputBubble;
        bubble.SetParent(_interactionSystem.spine.Owner, keepPlace: true);
        bubbleGrowth?.Stop();
        bubbleGrowth = FrameScheduler.Run(GraduallyGrowBubble(bubble));
        JoinBubble();
    }

    internal void JoinBubble()
    {
        if (!bubble.Exists()) return;
        if (bubble.Get<ConfigurableJoint>() is { } joint) joint.ConnectedBody = (_puppet.isFrozen ? _puppet.muscles[0] : _interactionSystem.spine).ActingBody;
        _puppet.SetPlayerInBubble();
        if (bubble.Get<Collider>() is { } skin) _puppet.IgnoreCollisionsForAllRigidbody(skin, true);
    }

    internal void CancelPlayerBubble()
    {
        if (bubble.Exists()) bubble.Destroy();
        bubble = null;
        _puppet.CancelPlayerInBubble();
    }

    /// <summary>To twice its size within a second.</summary>
    static IEnumerator GraduallyGrowBubble(SceneObject bubble)
    {
        var size = bubble.LocalScale;
        for (float time = 0; time < 1 && bubble.Exists(); time += Clock.FrameTime)
        {
            bubble.LocalScale = size * (1 + time);
            yield return null;
        }
    }
}
