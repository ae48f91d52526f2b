using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Skills;

/// <summary>Tips up from the floor as soon as it is there, a little too far at first.</summary>
public sealed class QiZhanController : Component
{
    const float Seconds = 0.6f, Lying = 90;

    double startTime;

    protected override void OnStart()
    {
        startTime = Clock.Time;
        Tip(0);
    }

    protected override void OnPhysicsStep()
    {
        float share = (float)(Clock.Time - startTime) / Seconds;
        if (share < 1) Tip(ShowCurve(share));
    }

    void Tip(float share) => Owner.LocalRotation = Turns.FromAngles((share - 1) * Lying, 0, 0);

    /// <summary>From 0 to 1; most of the way is done in the first third.</summary>
    static float ShowCurve(float time)
    {
        float left = 1 - time;
        return 1 - left * left * left * (1 - 3 * time);
    }
}
