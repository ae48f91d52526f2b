using System.Numerics;

namespace Knockabout.Toybox.Props;

/// <summary>A part that turns about the x axis through a joint.</summary>
public sealed record Hinge(Carving Body, Vector3 Joint, float Degrees);
