using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>Short light and dark fibres that make a panel look like felt. They are drawn once, on a tile that repeats without a seam.</summary>
static class Felt
{
    const int Size = 256;
    static readonly SKShader Fibres = Comb();

    public static void Cover(SKCanvas canvas, SKRect box, float radius)
    {
        using var paint = new SKPaint { Shader = Fibres, IsAntialias = true };
        canvas.DrawRoundRect(box, radius, radius, paint);
    }

    static SKShader Comb()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Size, Size));
        var chance = new Random(7);
        for (var i = 0; i < 5000; i++)
        {
            var (x, y) = (chance.NextSingle() * Size, chance.NextSingle() * Size);
            var (right, down, bend) = (chance.NextSingle() * 16 - 8, chance.NextSingle() * 16 - 8, chance.NextSingle() * 8 - 4);
            var colour = i % 2 == 0 ? SKColors.White.WithAlpha(34) : Style.Wood.Dark.WithAlpha(10);
            // What leaves the tile on one side comes back on the other.
            foreach (var (wrapX, wrapY) in ((float, float)[])[(0, 0), (-Size, 0), (0, -Size), (-Size, -Size)])
            {
                using var fibre = Shapes.Svg(FormattableString.Invariant($"M{x + wrapX} {y + wrapY} q{right / 2 + bend} {down / 2 - bend} {right} {down}"));
                surface.Canvas.Line(fibre, colour, 1.2f);
            }
        }
        using var tile = surface.Snapshot();
        return tile.ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat);
    }
}
