/*
 * Counts frame time and destroys itself once more than targetTime has passed since the last Init.
 */
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Actor;

/// <summary>Marks a prop in flight with who threw it.</summary>
public sealed class ThrowingProp : Component
{
    public float targetTime = 3;
    public string throwingPlayerUID = "";

    float accumulatedTime;

    /// <summary>
    /// Another throw starts the count again and replaces the thrower.
    /// </summary>
    public void Init(string inputPlayerUID) => (throwingPlayerUID, accumulatedTime) = (inputPlayerUID, 0);

    protected override void OnUpdate()
    {
        accumulatedTime += Clock.FrameTime;
        if (accumulatedTime > targetTime) Destroy();
    }
}
