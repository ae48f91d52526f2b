/*
 * Builds vector paths for painters to fill or stroke. Ovals and blocks go through Build, Tube
 * turns SVG path data into the area of a thick stroke, and Burst only computes corners, which
 * Polygon then rounds. No state is kept between calls. Apart from Join without others, which hands
 * back its first path itself, the results are new paths for the caller to dispose.
 */
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>Rounded shapes to build icons and bursts from.</summary>
public static class Shapes
{
    public static SKPath Circle(float x, float y, float radius) => Oval(x, y, radius, radius);

    public static SKPath Oval(float x, float y, float radiusX, float radiusY) =>
        Build(path => path.AddOval(new(x - radiusX, y - radiusY, x + radiusX, y + radiusY)));

    public static SKPath Block(float x, float y, float width, float height, float radius) =>
        Build(path => path.AddRoundRect(SKRect.Create(x, y, width, height), radius, radius));

    public static SKPath Svg(string data) => SKPath.ParseSvgPathData(data);

    /// <summary>A line with round ends, as a shape.</summary>
    public static SKPath Tube(string data, float width)
    {
        using var line = Svg(data);
        using var paint = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = width, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };
        // The stroke becomes a filled area, and Simplify merges the overlaps where the line
        // crosses itself, so no inner edges remain.
        using var outline = paint.GetFillPath(line);
        return outline.Simplify();
    }

    /// <summary>A polygon with rounded corners, from a list of x and y.</summary>
    public static SKPath Polygon(float radius, params ReadOnlySpan<float> xy)
    {
        using var path = new SKPathBuilder();
        var count = xy.Length / 2;
        SKPoint Corner(ReadOnlySpan<float> all, int i) => new(all[i % count * 2], all[i % count * 2 + 1]);
        var first = Corner(xy, 0);
        var last = Corner(xy, count - 1);
        // Starting halfway between the last and the first corner lets the first be rounded like
        // the others. Indices wrap: the last arc turns towards corner 0, and Close draws the
        // remaining half edge.
        path.MoveTo((first.X + last.X) / 2, (first.Y + last.Y) / 2);
        for (var i = 0; i < count; i++) path.ArcTo(Corner(xy, i), Corner(xy, i + 1), radius);
        path.Close();
        return path.Detach();
    }

    /// <summary>A star, burst or cog: points tips at one radius, as many dips at the other.</summary>
    public static SKPath Burst(float x, float y, int points, float outer, float inner, float corner)
    {
        // Tips and dips alternate, with two floats each. For 5 points that makes 10 corners 36°
        // apart, the first at -90°, which is straight up since y grows downwards.
        var xy = new float[points * 4];
        for (var i = 0; i < points * 2; i++)
        {
            var angle = MathF.PI * (i / (float)points - 0.5f);
            var radius = i % 2 == 0 ? outer : inner;
            xy[i * 2] = x + radius * MathF.Cos(angle);
            xy[i * 2 + 1] = y + radius * MathF.Sin(angle);
        }
        return Polygon(corner, xy);
    }

    public static SKPath Join(SKPath first, params ReadOnlySpan<SKPath> others)
    {
        foreach (var other in others) first = first.Op(other, SKPathOp.Union);
        return first;
    }

    static SKPath Build(Action<SKPathBuilder> draw)
    {
        using var path = new SKPathBuilder();
        draw(path);
        return path.Detach();
    }
}
