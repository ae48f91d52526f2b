using System.Numerics;
using Knockabout.Engine.Physics;

namespace Knockabout.Match.Puppet;

/// <summary>A see-saw that comes down between hips and ball would hold its puppet for good.</summary>
public sealed partial class PuppetRig
{
    Collider? between;

    /// <summary>Told now and then what solid thing is between the two, if any. Whoever is caught on it the next time, too, steps onto it.</summary>
    public void ComeOffFrom(RayHit? hit)
    {
        bool isCaught = hit is not null && hit.Value.Collider == between;
        between = isCaught ? null : hit?.Collider;
        if (!isCaught) return;
        var step = Vector3.UnitY * (hit!.Value.Point.Y + MuscleTable.All.Ball.Radius * ball.Owner.Scale.X - ball.Position.Y);
        foreach (var muscle in muscles) muscle.Owner.Position += step;
        ball.Owner.Position += step;
    }
}
