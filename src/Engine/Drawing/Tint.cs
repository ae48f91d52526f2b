using System.Numerics;

namespace Knockabout.Engine.Drawing;

/// <summary>What lies over a thing's own colours: ice, soot, stone; and how much one sees through it. Without values it is as usual.</summary>
/// <param name="Colour">Linear; above 1 it glows.</param>
/// <param name="Strength">How much of its own colours is covered.</param>
/// <param name="Gloss">How wet or icy it looks.</param>
/// <param name="Clearness">1 is invisible.</param>
/// <param name="IsUndazzled">Still there when everything else is white.</param>
/// <param name="ShinesFrom">Also seen through what stands before it behind that part of the way from the camera; 0 for most.</param>
public readonly record struct Tint(Vector3 Colour, float Strength, float Gloss = 0, float Clearness = 0, bool IsUndazzled = false, float ShinesFrom = 0);
