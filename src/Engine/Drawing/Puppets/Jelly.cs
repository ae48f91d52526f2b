using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Drawing;

/// <summary>Stuffing that is pressed flat by a landing and swings back.</summary>
sealed class Jelly
{
    const float Spring = 420, Drag = 11, Most = 0.2f;

    float squash, speed, lastRise;

    /// <param name="rise">As fast as that it goes on, or what follows would be a jolt.</param>
    public void Rest(float rise = 0) => (squash, speed, lastRise) = (0, 0, rise);

    /// <summary>Returns by which part it is pressed together after a tick; below 0 it is stretched.</summary>
    /// <param name="rise">Upward speed of the hips; sudden changes press or stretch.</param>
    public float Step(float rise)
    {
        speed += (rise - lastRise) * 0.55f - (squash * Spring + speed * Drag) * Clock.Step;
        squash += speed * Clock.Step;
        lastRise = rise;
        return Most * MathF.Tanh(squash / Most);
    }

    /// <summary>Lower and broader by a part, above a point on the ground.</summary>
    public static Matrix4x4 Press(float squash, Vector3 ground) =>
        Matrix4x4.CreateScale(1 + squash * 0.5f, 1 - squash, 1 + squash * 0.5f, ground);
}
