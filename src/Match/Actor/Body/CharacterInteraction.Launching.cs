using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Actor;

/// <summary>
/// Jumps, hops of a dance and the leaps of skills all begin here. What a puppet gives itself doesn't add up: the next push
/// begins with what the legs do, or any two buttons at once would carry it off the stage.
/// </summary>
public partial class CharacterInteraction
{
    /// <summary>Seconds until the feet have left the ground, and until a push is spent for certain.</summary>
    const float SecondsToLeave = 0.2f, SecondsOfPush = 1.5f;

    /// <summary>Of a push without ground under the feet.</summary>
    const float ShareInTheAir = 0.65f;

    double launchedAt = double.NegativeInfinity, leavesUntil = double.NegativeInfinity;

    /// <summary>The feet are leaving the ground already: there is nothing to push off from.</summary>
    public bool IsLaunching => canJump || Clock.Time < leavesUntil;

    /// <param name="seconds">Until there is ground to push off from again, if that is known.</param>
    public void Launch(float seconds = SecondsToLeave)
    {
        if (humanControl.InCasting || Clock.Time < launchedAt + SecondsOfPush) DropLastPush();
        (launchedAt, leavesUntil) = (Clock.Time, Clock.Time + seconds);
    }

    /// <summary>What of a push the puppet can give itself.</summary>
    public Vector3 WithFooting(Vector3 push) => humanControl.IsGrounded(ignoreGroundCheckDelay: true) ? push : push * ShareInTheAir;

    /// <summary>All parts alike, so that nothing is torn. Who falls goes on falling until there is ground to push off from.</summary>
    void DropLastPush()
    {
        var speed = hips.ActingBody.Velocity;
        var byLegs = inputDirection * Math.Clamp(Vector3.Dot(speed, inputDirection), 0, Gear(humanControl.IsBoosting).Speed * humanControl.SpeedRate);
        var left = (speed - byLegs) with { Y = humanControl.IsGrounded(ignoreGroundCheckDelay: true) ? speed.Y : MathF.Max(speed.Y, 0) };
        foreach (var body in selfRagdoll.ActingBodies.Append(ball)) body.Velocity -= left;
    }
}
