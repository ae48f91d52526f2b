using System.Numerics;
using System.Runtime.InteropServices;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Drawing;

/// <summary>Lines in space for developers, each for as long as it was asked for.</summary>
public static class DebugLines
{
    public readonly record struct Line(Vector3 From, Vector3 To, Colour Colour, double Until, bool HasDepth);

    static readonly List<Line> lines = [];

    static DebugLines() => Loop.Add(Phase.Input, () =>
    {
        if (lines.Count > 0) lines.RemoveAll(line => line.Until < Clock.RealTime);
    });

    public static ReadOnlySpan<Line> All => CollectionsMarshal.AsSpan(lines);

    /// <param name="duration">Seconds; with 0 it is seen until the next tick.</param>
    /// <param name="depthTest">Hides behind what stands before it.</param>
    public static void Draw(Vector3 from, Vector3 to, Colour colour, float duration = 0, bool depthTest = true) =>
        lines.Add(new(from, to, colour, Clock.RealTime + duration, depthTest));
}
