using System.Numerics;

namespace Knockabout.Engine.Physics;

/// <summary>One point of a touch.</summary>
/// <param name="Normal">From the other towards whoever is told.</param>
public readonly record struct Contact(Vector3 Point, Vector3 Normal);
