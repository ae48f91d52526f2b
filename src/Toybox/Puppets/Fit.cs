using System.Numerics;

namespace Knockabout.Toybox.Puppets;

/// <summary>Where a worn thing sits on the standing puppet: offset in metres, turns in degrees.</summary>
public readonly record struct Fit(Vector3 Offset, float Scale = 1, float Pitch = 0, float Roll = 0, float Yaw = 0)
{
    public Matrix4x4 Matrix => Place.Scale(Scale) * Place.Turn(Yaw, Roll, Pitch) * Matrix4x4.CreateTranslation(Offset);
}
