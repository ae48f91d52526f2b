using System.Numerics;

namespace Knockabout.Match.Arenas;

/// <summary>The inside of a goal. A ball whose middle gets into this box is a point for the team.</summary>
public sealed record Goal(int Team, Vector3 Middle, Vector3 Size)
{
    public bool Holds(Vector3 ball) => Vector3.Abs(ball - Middle) is var off && off.X * 2 <= Size.X && off.Y * 2 <= Size.Y && off.Z * 2 <= Size.Z;
}
