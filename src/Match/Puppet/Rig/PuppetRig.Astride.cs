using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Puppet;

/// <summary>A see-saw that comes down between hips and ball would hold its puppet for good.</summary>
public sealed partial class PuppetRig
{
    const float Hop = 3;

    Collider? between;

    /// <summary>
    /// Told now and then what solid thing is between the two. Whoever is caught on it the next time, too, hops up, and the ball
    /// comes along through it. The limbs don't, or they would fall through a floor.
    /// </summary>
    public void ComeOffFrom(Collider? thing)
    {
        bool isCaught = thing is not null && thing == between;
        if (!isCaught && between.Exists()) ball.Get<Collider>()!.IgnoreCollision(between, false);
        between = thing;
        if (!isCaught) return;
        ball.Get<Collider>()!.IgnoreCollision(thing!);
        foreach (var muscle in muscles) muscle.body.AddForce(Vector3.UnitY * Hop, ForceMode.VelocityChange);
        ball.AddForce(Vector3.UnitY * Hop, ForceMode.VelocityChange);
    }
}
