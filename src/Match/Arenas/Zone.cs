using System.Numerics;

namespace Knockabout.Match.Arenas;

/// <summary>A box in which something happens to puppets: they are out, or, with a speed, they are pushed while it works.</summary>
/// <param name="Speed">Metres a second that it gives; nothing where it takes puppets out.</param>
public sealed record Zone(string Name, Vector3 Middle, Vector3 Size, Vector3 Speed, Timing When)
{
    public bool Holds(Vector3 point) => Vector3.Abs(point - Middle) is var off && off.X * 2 <= Size.X && off.Y * 2 <= Size.Y && off.Z * 2 <= Size.Z;
}
