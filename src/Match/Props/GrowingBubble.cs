/*
 * Scales its owner and moves it in local space in a straight line from start to target; switching
 * it on begins the run again, and once the share of `duration` reaches 1 it stays there.
 */
using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Props;

/// <summary>Swells to its size and place each time it is switched on.</summary>
public sealed class GrowingBubble : Component
{
    public float startRadius = 0.1f;
    public float targetRadius = 1;
    public Vector3 startPosition;
    public Vector3 targetPosition;
    public float duration = 1;

    float accumulatedTime;

    protected override void OnEnable()
    {
        accumulatedTime = 0;
        Grow();
    }

    protected override void OnUpdate()
    {
        accumulatedTime += Clock.FrameTime;
        Grow();
    }

    void Grow()
    {
        // With the default radii and duration, 0.5 s gives a share of 0.5 and a scale of 0.1 + 0.5
        // * 0.9 = 0.55.
        float share = Math.Clamp(accumulatedTime / duration, 0, 1);
        Owner.LocalScale = new Vector3(float.Lerp(startRadius, targetRadius, share));
        Owner.LocalPosition = Vector3.Lerp(startPosition, targetPosition, share);
    }
}
