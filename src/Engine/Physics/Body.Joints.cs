namespace Knockabout.Engine.Physics;

/// <summary>Bodies that a joint holds together; they pass through each other.</summary>
public sealed partial class Body
{
    List<Body>? joined;

    internal bool IsJoinedTo(Body other) => joined is not null && joined.Contains(other);

    internal void JoinTo(Body other)
    {
        (joined ??= []).Add(other);
        (other.joined ??= []).Add(this);
    }

    internal void PartFrom(Body other)
    {
        joined?.Remove(other);
        other.joined?.Remove(this);
    }
}
