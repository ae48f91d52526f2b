using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Drawing;

/// <summary>An ear or a tail: its tip hangs on a spring and lags behind.</summary>
/// <param name="rest">From the joint to the tip, in the standing puppet.</param>
sealed class Dangle(Bone bone, Vector3 rest)
{
    const float Spring = 240, Drag = 7;

    Vector3 tip, speed;

    /// <summary>From the joint to the tip, seen by the part that carries it.</summary>
    Vector3 own;

    bool isStarted;

    public Bone Bone => bone;

    public void Rest() => isStarted = false;

    /// <summary>Its turn after a tick, from where the part that carries it is, how that is turned and how fast it goes. What is stiff stays as it is bent.</summary>
    public Quaternion Swing(Vector3 place, Quaternion turn, Vector3 carrierSpeed, bool isStiff)
    {
        var link = Rig.Of(bone);
        var joint = place + Vector3.Transform(link.Joint - Rig.Of(link.Parent).Centre, turn);
        var goal = joint + Vector3.Transform(rest, turn);
        if (!isStarted) (tip, speed, own, isStarted) = (goal, carrierSpeed, rest, true);
        if (isStiff) (tip, speed) = (joint + Vector3.Transform(own, turn), carrierSpeed);
        else Lag(joint, goal, carrierSpeed);

        own = Vector3.Transform(tip - joint, Quaternion.Conjugate(turn));
        return turn * Between(rest, own);
    }

    void Lag(Vector3 joint, Vector3 goal, Vector3 carrierSpeed)
    {
        speed += ((goal - tip) * Spring - (speed - carrierSpeed) * Drag) * Clock.Step;
        var moved = tip + speed * Clock.Step;
        var pulled = joint + (moved - joint) * (rest.Length() / MathF.Max((moved - joint).Length(), 1e-6f));
        speed += (pulled - moved) / Clock.Step;
        tip = pulled;
    }

    /// <summary>The shortest turn, but never so far that the skin would tear.</summary>
    static Quaternion Between(Vector3 from, Vector3 to)
    {
        const float Most = 0.9f;
        var axis = Vector3.Cross(from, to);
        if (axis.LengthSquared() < 1e-8f) return Quaternion.Identity;
        float angle = MathF.Atan2(axis.Length(), Vector3.Dot(from, to));
        return Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), Most * MathF.Tanh(angle / Most));
    }
}
