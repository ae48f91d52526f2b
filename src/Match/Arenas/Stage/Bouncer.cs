using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Arenas;

/// <summary>Throws back what falls on it: trampolines, cushions and bumpers.</summary>
public sealed class Bouncer : Component, ICollisionReceiver
{
    /// <summary>Slower than this nothing bounces, or puppets could never stand on it.</summary>
    const float LeastSpeed = 2, TopSpeed = 14;

    /// <summary>The part of the speed that comes back; a trampoline gives more than it gets.</summary>
    public float bounce = 1;

    public void OnCollisionEnter(Collision collision)
    {
        if (collision.Body is not { } body || collision.Contacts.Length == 0) return;
        var away = -collision.Contacts[0].Normal;
        float speed = -Vector3.Dot(collision.ArrivalVelocity, away);
        if (speed < LeastSpeed) return;
        body.AddForce(away * MathF.Min(speed * bounce, TopSpeed), ForceMode.VelocityChange);
    }
}
