using System.Numerics;

namespace Knockabout.Match.Robots;

/// <summary>A place as robots' trees know it.</summary>
public readonly record struct AIVector3(float PosX, float PosY, float PosZ)
{
    public static implicit operator AIVector3(Vector3 v) => new(v.X, v.Y, v.Z);
    public static implicit operator Vector3(AIVector3 v) => new(v.PosX, v.PosY, v.PosZ);
}
