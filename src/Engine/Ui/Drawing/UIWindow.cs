using System.Numerics;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>The part of the window that a list shows itself in, in pixels. Where more follows, it fades towards that edge, so far as the fades say.</summary>
sealed record UIWindow(SKRect Box, SKRect Fades)
{
    public bool IsEmpty => Box.Width <= 0 || Box.Height <= 0;

    /// <summary>Nothing of the quad has to be cut or faded.</summary>
    public bool Holds(UIVertex a, UIVertex b, UIVertex c, UIVertex d) => Holds(a) && Holds(b) && Holds(c) && Holds(d);

    public UIWindow Within(UIWindow? outer) => outer is null ? this : this with { Box = SKRect.Intersect(Box, outer.Box) };

    bool Holds(UIVertex corner) => corner.Position is var p
        && p.X >= Box.Left + Fades.Left && p.Y >= Box.Top + Fades.Top && p.X <= Box.Right - Fades.Right && p.Y <= Box.Bottom - Fades.Bottom;

    /// <summary>Adds what is in sight of a quad, or of any other shape without dents.</summary>
    public void Cut(UIDrawList list, UITexture texture, List<UIVertex> shape)
    {
        shape = Keep(shape, 1, 0, Box.Left);
        shape = Keep(shape, -1, 0, -Box.Right);
        shape = Keep(shape, 0, 1, Box.Top);
        shape = Keep(shape, 0, -1, -Box.Bottom);
        shape = Fade(list, texture, shape, 1, 0, Box.Left, Fades.Left);
        shape = Fade(list, texture, shape, -1, 0, -Box.Right, Fades.Right);
        shape = Fade(list, texture, shape, 0, 1, Box.Top, Fades.Top);
        shape = Fade(list, texture, shape, 0, -1, -Box.Bottom, Fades.Bottom);
        Add(list, texture, shape);
    }

    /// <summary>Adds what lies near an edge, the paler the nearer, and leaves the rest.</summary>
    static List<UIVertex> Fade(UIDrawList list, UITexture texture, List<UIVertex> shape, float x, float y, float edge, float length)
    {
        if (length <= 0) return shape;
        Add(list, texture, Keep(shape, -x, -y, -edge - length).ConvertAll(v => Dim(v, (v.Position.X * x + v.Position.Y * y - edge) / length)));
        return Keep(shape, x, y, edge + length);
    }

    /// <summary>The side of a line where x·X + y·Y is at least so much.</summary>
    static List<UIVertex> Keep(List<UIVertex> shape, float x, float y, float least)
    {
        float Depth(UIVertex vertex) => vertex.Position.X * x + vertex.Position.Y * y - least;
        if (shape.TrueForAll(vertex => Depth(vertex) >= 0)) return shape;
        var kept = new List<UIVertex>();
        for (int i = 0; i < shape.Count; i++)
        {
            var (here, next) = (shape[i], shape[(i + 1) % shape.Count]);
            var (depth, after) = (Depth(here), Depth(next));
            if (depth >= 0) kept.Add(here);
            if (depth >= 0 != after >= 0) kept.Add(Between(here, next, depth / (depth - after)));
        }
        return kept;
    }

    static void Add(UIDrawList list, UITexture texture, List<UIVertex> shape)
    {
        for (int i = 1; i + 1 < shape.Count; i += 2) list.Add(texture, shape[0], shape[i], shape[i + 1], shape[Math.Min(i + 2, shape.Count - 1)]);
    }

    static UIVertex Between(UIVertex a, UIVertex b, float part)
    {
        byte Mix(byte from, byte to) => (byte)(from + (to - from) * part);
        return new(Vector2.Lerp(a.Position, b.Position, part), Vector2.Lerp(a.Texture, b.Texture, part), Mix(a.Red, b.Red), Mix(a.Green, b.Green), Mix(a.Blue, b.Blue), Mix(a.Alpha, b.Alpha));
    }

    static UIVertex Dim(UIVertex vertex, float part) => vertex with
    {
        Red = (byte)(vertex.Red * part), Green = (byte)(vertex.Green * part), Blue = (byte)(vertex.Blue * part), Alpha = (byte)(vertex.Alpha * part),
    };
}
