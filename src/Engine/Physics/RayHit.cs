using System.Numerics;

namespace Knockabout.Engine.Physics;

/// <param name="Normal">Away from what was hit.</param>
public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance);
