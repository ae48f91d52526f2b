using System.Numerics;

namespace Knockabout.Engine.Physics;

/// <summary>Bodies that a joint holds together; they pass through each other.</summary>
public sealed partial class Body
{
    List<Body>? joined;

    /// <summary>How readily it moves; nothing for what only its object moves.</summary>
    internal float Lightness => kinematic ? 0 : 1 / mass;

    bool IsFree => joined is not { Count: > 0 };

    internal bool IsJoinedTo(Body other) => joined is not null && joined.Contains(other);

    internal void JoinTo(Body other)
    {
        (joined ??= []).Add(other);
        (other.joined ??= []).Add(this);
    }

    internal void Shift(Vector3 way)
    {
        if (!kinematic) Rigid!.Position += way.ToJitter();
    }

    internal void PartFrom(Body other)
    {
        joined?.Remove(other);
        other.joined?.Remove(this);
    }
}
