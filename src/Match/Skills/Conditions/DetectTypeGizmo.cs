using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Skills;

/// <summary>Draws the volumes in which skills look for somebody, as wires, for as long as it is in a scene and switched on.</summary>
public class DetectTypeGizmo : Component
{
    protected const float SecondsToLook = 3;
    const int Steps = 24;

    static readonly uint[] colours = [0xFF5454, 0xFFC93C, 0x3DDC97, 0x56C1FF, 0x8B6CFF, 0xFF8FB4];

    /// <summary>Null where nobody wants to see them.</summary>
    public static DetectTypeGizmo? Current { get; private set; }

    public static Colour ColourOf(int condition) => Colour.Rgb(colours[condition % colours.Length]);

    public virtual void DrawSphere(Vector3 centre, float radius, Colour colour) => Draw(colour,
        [.. Circle(centre, Vector3.UnitX * radius, Vector3.UnitY * radius), .. Circle(centre, Vector3.UnitX * radius, Vector3.UnitZ * radius), .. Circle(centre, Vector3.UnitY * radius, Vector3.UnitZ * radius)]);

    /// <param name="axis">As long as the cone.</param>
    /// <param name="angle">From the axis to the rim, in degrees.</param>
    public virtual void DrawCone(Vector3 tip, Vector3 axis, float angle, Colour colour)
    {
        var turn = Turns.Look(axis);
        float width = axis.Length() * MathF.Sin(MathF.Min(angle, 90) * MathF.PI / 180), depth = axis.Length() * MathF.Cos(MathF.Min(angle, 90) * MathF.PI / 180);
        var rim = Circle(tip + Vector3.Transform(Vector3.UnitZ, turn) * depth, Vector3.Transform(Vector3.UnitX, turn) * width, Vector3.Transform(Vector3.UnitY, turn) * width).ToArray();
        Draw(colour, [.. rim, .. rim.Where((_, i) => i % (Steps / 4) == 0).Select(side => (tip, side.From))]);
    }

    /// <param name="x">Half the box along one of its edges; so are the two others.</param>
    public virtual void DrawCube(Vector3 centre, Vector3 x, Vector3 y, Vector3 z, Colour colour) => Draw(colour,
        [.. Edges(centre, x, y, z), .. Edges(centre, y, z, x), .. Edges(centre, z, x, y)]);

    protected override void OnEnable() => Current = this;

    protected override void OnDisable() => Current = null;

    static void Draw(Colour colour, (Vector3 From, Vector3 To)[] lines)
    {
        foreach (var (from, to) in lines) DebugLines.Draw(from, to, colour, SecondsToLook, depthTest: false);
    }

    static IEnumerable<(Vector3 From, Vector3 To)> Circle(Vector3 centre, Vector3 x, Vector3 y)
    {
        for (int i = 0; i < Steps; i++) yield return (At(i), At(i + 1));

        Vector3 At(int step) => centre + x * MathF.Cos(step * MathF.Tau / Steps) + y * MathF.Sin(step * MathF.Tau / Steps);
    }

    /// <summary>The four edges that run along one side.</summary>
    static IEnumerable<(Vector3 From, Vector3 To)> Edges(Vector3 centre, Vector3 along, Vector3 up, Vector3 right) =>
        from a in (int[])[-1, 1]
        from b in (int[])[-1, 1]
        let middle = centre + up * a + right * b
        select (middle - along, middle + along);
}
