using System.Numerics;

namespace Knockabout.Engine.Navigation;

/// <summary>Where a path turns. A leap starts at the corner before it.</summary>
public readonly record struct Corner(Vector3 Place, bool IsLeap);
