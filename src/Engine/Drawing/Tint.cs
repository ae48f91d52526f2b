using System.Numerics;

namespace Knockabout.Engine.Drawing;

/// <summary>What lies over a thing's own colours: ice, soot, stone; and how much one sees through it. Without values it is as usual.</summary>
/// <param name="Colour">Linear; above 1 it glows.</param>
/// <param name="Strength">How much of its own colours is covered.</param>
/// <param name="Gloss">How wet or icy it looks.</param>
/// <param name="Clearness">1 is invisible.</param>
/// <param name="IsUndazzled">Still there when everything else is white.</param>
/// <param name="ShinesThrough">Also seen where something stands before it.</param>
public readonly record struct Tint(Vector3 Colour, float Strength, float Gloss = 0, float Clearness = 0, bool IsUndazzled = false, bool ShinesThrough = false);
