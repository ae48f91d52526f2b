/*
 * Joins the letters of both lines into one path, each turned and shifted by its entry in the
 * table, and paints that path several times over a burst. Paint chooses the size, gets the path
 * from Letters and centres it. Burst and Face then draw in the same moved coordinates, in which
 * the first line starts at the origin. The layers go from back to front, so their order decides
 * what stays visible.
 */
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>The name of the game, in letters that have been knocked about.</summary>
static class Logo
{
    // How far each letter has been turned, and how high it still hangs in the air.
    static readonly (string Line, float Size, float Indent, (float Turn, float Lift)[] Letters)[] Lines =
    [
        ("Knock", 1, 0, [(-9, -0.02f), (5, 0.05f), (-5, -0.04f), (7, 0.06f), (-4, -0.01f)]),
        ("about", 0.86f, 0.75f, [(6, 0), (-6, 0.05f), (4, -0.05f), (-5, 0.03f), (9, -0.02f)]),
    ];

    /// <summary>Fills a box that is about twice as wide as high.</summary>
    public static void Paint(SKCanvas canvas, SKRect box)
    {
        // The tighter side rules: a box of 630 by 430 gives min(200, 250) = 200.
        var size = Math.Min(box.Width / 3.15f, box.Height / 1.72f);
        using var letters = Letters(size);
        var bounds = letters.TightBounds;
        canvas.Save();
        // Only the letters count for the centring, not the burst behind them.
        canvas.Translate(box.MidX - bounds.MidX, box.MidY - bounds.MidY);
        Burst(canvas, size);
        // Each shift down is taken back by an equal one up, so that Face meets the letters in
        // their own place.
        canvas.Translate(0, size * 0.07f);
        canvas.Line(letters, Style.Plum, size * 0.2f);
        canvas.Line(letters, Style.Sun.Dark, size * 0.045f);
        canvas.Fill(letters, Style.Sun.Dark);
        canvas.Translate(0, -size * 0.07f);
        canvas.Line(letters, Style.Plum, size * 0.2f);
        canvas.Translate(0, size * 0.035f);
        // Lies over the plum outline and makes the thick lower edge: it reaches 0.035 + 0.025 =
        // 0.06 of size below the letters, and Face covers the rest.
        canvas.Line(letters, Style.Sun.Dark, size * 0.05f);
        canvas.Translate(0, -size * 0.035f);
        Face(canvas, letters, size);
        canvas.Restore();
    }

    /// <summary>Lacquer: lighter above, with a glint along the upper edge of every letter.</summary>
    static void Face(SKCanvas canvas, SKPath letters, float size)
    {
        using var paint = new SKPaint { IsAntialias = true };
        using var blend = SKShader.CreateLinearGradient(new(0, -size * 0.8f), new(0, size * 0.12f), [Style.Sun.Light, Style.Sun.Base], SKShaderTileMode.Mirror);
        paint.Shader = blend;
        canvas.DrawPath(letters, paint);
        canvas.Save();
        // The glint is the outline moved right and down by more than half its thickness. The clip
        // drops what leaves the letters, so it stays on upper and left edges only.
        canvas.ClipPath(letters, antialias: true);
        canvas.Translate(size * 0.012f, size * 0.03f);
        canvas.Line(letters, SKColors.White.WithAlpha(210), size * 0.022f);
        canvas.Restore();
    }

    /// <summary>
    /// Expects the origin that Paint has set, and must come before the letters to lie behind them.
    /// </summary>
    static void Burst(SKCanvas canvas, float size)
    {
        canvas.Save();
        canvas.Translate(size * 2.68f, -size * 0.22f);
        canvas.RotateDegrees(12);
        using var outer = Shapes.Burst(0, 0, 12, size * 0.94f, size * 0.62f, 5);
        using var inner = Shapes.Burst(0, 0, 12, size * 0.74f, size * 0.49f, 5);
        canvas.Line(outer, Style.Plum, size * 0.09f);
        canvas.Fill(outer, Style.Coral.Base);
        canvas.Fill(inner, Style.Cream.Light);
        canvas.Restore();
    }

    /// <summary>
    /// Returns a new path that the caller has to dispose of.
    /// </summary>
    static SKPath Letters(float size)
    {
        using var all = new SKPathBuilder();
        for (var row = 0; row < Lines.Length; row++)
        {
            var (line, part, indent, letters) = Lines[row];
            var x = indent * size;
            for (var i = 0; i < line.Length; i++)
            {
                // Shaped one by one, since each letter has its own turn; the table therefore needs
                // an entry for every character of its line.
                using var letter = Lettering.Shape(line[i..(i + 1)], size * part, 0.1f, out var width);
                var centre = (X: width / 2, Y: -size * part * 0.35f);
                // Turned before it is moved, because the centre is counted from the letter's own
                // origin.
                letter.Transform(SKMatrix.CreateRotationDegrees(letters[i].Turn, centre.X, centre.Y));
                // Canvas y runs down, so a lift is subtracted: at size 100 the b of the second
                // line, lifted by 0.05, lands at 86 - 5 = 81.
                letter.Transform(SKMatrix.CreateTranslation(x, size * (row * 0.86f - letters[i].Lift)));
                all.AddPath(letter);
                x += width + size * part * 0.035f;
            }
        }
        // Strokes of one letter overlap: only their common outline is wanted.
        using var strokes = all.Detach();
        return strokes.Simplify();
    }
}
