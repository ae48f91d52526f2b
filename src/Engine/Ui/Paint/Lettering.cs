using System.Collections.Concurrent;
using System.Text;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>
/// Sets lines that may mix Latin and Chinese. Letters are drawn as shapes, so outlines and extra weight are ordinary strokes.
/// y is always the middle of the capitals and align runs from 0 (left) to 1 (right).
/// </summary>
static class Lettering
{
    // Every system has other fonts: the roundest first.
    static readonly SKTypeface Latin = First(SKFontStyle.Bold, "Quicksand", "Arial Rounded MT Bold", "Candara", "Verdana")
        ?? SKFontManager.Default.MatchCharacter('A') ?? SKTypeface.Default; // which may have no letters
    static readonly SKTypeface Han = First(SKFontStyle.Normal, "WenQuanYi Micro Hei", "Microsoft YaHei", "PingFang SC", "Noto Sans CJK SC") ?? SKTypeface.Default;
    static readonly SKTypeface? Emoji = First(SKFontStyle.Normal, "Noto Color Emoji", "Segoe UI Emoji", "Apple Color Emoji");

    const float HanScale = 1.02f, CapHeight = 0.7f;

    /// <summary>The Chinese face has one thin weight: a round stroke around each letter makes it as bold and soft as the Latin.</summary>
    const float HanWeight = 0.05f;

    /// <summary>Of the weight of big lettering. With more, letters as simple as 青 are blots in a small window.</summary>
    const float MostHanGains = 0.01f;

    /// <summary>Letters aren't hinted, so they grow in proportion: one measure serves all sizes.</summary>
    const float MeasuredSize = 100;

    /// <summary>Stands for what no face on this machine has.</summary>
    const string Unknown = "•";

    /// <summary>A Chinese pause is two signs long and runs through the middle of the line; the Latin one lies on its foot.</summary>
    const string HanPause = "……";

    /// <summary>Stand for it where letters are looked up one by one.</summary>
    const string HanDots = "⋯⋯";

    static readonly ConcurrentDictionary<int, Letter> letters = [];

    /// <param name="Text">What is drawn: nothing for signs that only change the one before them.</param>
    /// <param name="Width">At size 1.</param>
    /// <param name="Room">For weight between its lines, from 1 down.</param>
    readonly record struct Letter(string Text, SKTypeface Face, float Width, float Room);

    /// <summary>Of an icon among letters, in sizes of the type.</summary>
    public const float PictureWidth = 1.42f;

    public static void Draw(SKCanvas canvas, string line, float x, float y, float size, SKColor colour, float align = 0)
    {
        int picture = PictureLetters.IndexIn(line);
        if (picture >= 0)
        {
            x -= Width(line, size) * align;
            Draw(canvas, line[..picture], x, y, size, colour);
            x += Width(line[..picture], size);
            Picture(canvas, Icons.Of(PictureLetters.IconOf(line[picture]) ?? ""), x, y, size);
            Draw(canvas, line[(picture + 1)..], x + size * PictureWidth, y, size, colour);
            return;
        }
        using var shape = Shape(line, size, 0, out var width);
        canvas.Save();
        canvas.Translate(x - width * align, y + size * CapHeight / 2);
        canvas.Fill(shape, colour);
        DrawEmoji(canvas, line, size);
        canvas.Restore();
    }

    public static void Picture(SKCanvas canvas, Icon icon, float x, float y, float size) =>
        IconPen.Paint(canvas, icon, Brush.Box(x + size * 0.1f, y - size * 0.6f, size * 1.2f, size * 1.2f));

    /// <summary>Heavy lettering for scores, count-downs and shouts, readable over any picture.</summary>
    public static void Display(SKCanvas canvas, string line, float x, float y, float size, Tone tone, float align = 0.5f)
    {
        // Big lettering gains weight; small Chinese would clog and loses some of what it has.
        var big = Math.Clamp((size - 24) / 40, 0, 1);
        using var shape = Shape(line, size, 0.07f * big - 0.02f, out var width);
        var outline = size * (0.24f - 0.05f * big);
        canvas.Save();
        canvas.Translate(x - width * align, y + size * CapHeight / 2);
        canvas.Translate(0, size * 0.07f);
        canvas.Line(shape, Style.Plum, outline);
        canvas.Translate(0, -size * 0.07f);
        canvas.Line(shape, Style.Plum, outline);
        using var paint = new SKPaint { IsAntialias = true };
        using var blend = Brush.Down(new(0, -size * CapHeight, 0, 0), tone.Light, tone.Base);
        paint.Shader = blend;
        canvas.DrawPath(shape, paint);
        DrawEmoji(canvas, line, size);
        canvas.Restore();
    }

    public static float Width(string line, float size)
    {
        int picture = PictureLetters.IndexIn(line);
        if (picture >= 0) return Width(line[..picture], size) + size * PictureWidth + Width(line[(picture + 1)..], size);
        var width = 0f;
        foreach (var letter in Letters(line)) width += Find(letter).Width;
        return width * size;
    }

    /// <summary>A line as one shape that begins at the origin; weight thickens it, as a part of its size.</summary>
    public static SKPath Shape(string line, float size, float weight, out float width)
    {
        using var shape = new SKPathBuilder();
        width = 0;
        foreach (var (run, face, room) in Runs(line))
        {
            using var font = Font(face, size);
            if (face != Emoji)
            {
                using var letters = font.GetTextPath(run, new SKPoint(width, 0));
                using var bold = Widen(letters, size * room * (face == Han ? HanWeight + Math.Min(weight, MostHanGains) : weight));
                shape.AddPath(bold);
            }
            width += font.MeasureText(run);
        }
        return shape.Detach();
    }

    /// <summary>They bring their own colours, so they are no part of a line's shape.</summary>
    static void DrawEmoji(SKCanvas canvas, string line, float size)
    {
        if (!Letters(line).Any(letter => Find(letter).Face == Emoji)) return;
        using var paint = new SKPaint();
        float x = 0;
        foreach (var (run, face, _) in Runs(line))
        {
            using var font = Font(face, size);
            if (face == Emoji) canvas.DrawText(run, x, 0, SKTextAlign.Left, font, paint);
            x += font.MeasureText(run);
        }
    }

    /// <summary>Letters of many lines would clog. How long all lines are tells it: curves have more points and aren't denser.</summary>
    static float Room(SKFont font, string letter)
    {
        using var shape = font.GetTextPath(letter);
        using var contours = new SKPathMeasure(shape);
        float length = 0;
        do length += contours.Length;
        while (contours.NextContour());
        return 1 - 0.64f * Math.Clamp((length / font.Size - 7) / 7, 0, 1);
    }

    static SKPath Widen(SKPath letters, float by)
    {
        if (by <= 0) return new SKPath(letters);
        using var paint = new SKPaint { Style = SKPaintStyle.StrokeAndFill, StrokeWidth = by, StrokeJoin = SKStrokeJoin.Round };
        return paint.GetFillPath(letters);
    }

    static StringRuneEnumerator Letters(string line) => line.Replace(HanPause, HanDots).EnumerateRunes();

    static Letter Find(Rune letter) => letters.GetOrAdd(letter.Value, static value =>
    {
        var text = ChangesOnlyTheLast(value) ? "" : value == HanDots[0] ? HanPause[..1] : char.ConvertFromUtf32(value);
        var face = value == HanDots[0] ? Han : Has(Latin, value) ? Latin : Has(Han, value) ? Han : Emoji is not null && Has(Emoji, value) ? Emoji : SKFontManager.Default.MatchCharacter(value);
        if (face is null) (text, face) = (text == "" ? "" : Unknown, Latin);
        using var font = Font(face, MeasuredSize);
        return new(text, face, font.MeasureText(text) / MeasuredSize, face == Han ? Room(font, text) : 1);
    });

    /// <summary>Else a dot stands for it, or nothing.</summary>
    public static bool Has(char letter) => Find(new Rune(letter)) is var found && Has(found.Face, letter);

    /// <summary>Joiners, forms and skins of emoji.</summary>
    static bool ChangesOnlyTheLast(int letter) => letter is 0x200D or 0x20E3 or (>= 0xFE00 and <= 0xFE0F) or (>= 0x1F3FB and <= 0x1F3FF);

    static SKTypeface? First(SKFontStyle style, params string[] families) =>
        families.Select(family => SKFontManager.Default.MatchFamily(family, style)).FirstOrDefault(face => face is not null);

    static bool Has(SKTypeface face, int letter)
    {
        using var font = new SKFont(face);
        return font.ContainsGlyph(letter);
    }

    static SKFont Font(SKTypeface face, float size) =>
        new(face, face == Han ? size * HanScale : size) { Subpixel = true, Hinting = SKFontHinting.None };

    /// <summary>Cuts a line into runs of what the Latin face has and single Chinese letters.</summary>
    static IEnumerable<(string Run, SKTypeface Face, float Room)> Runs(string line)
    {
        var run = new StringBuilder();
        var (face, room) = (Latin, 1f);
        foreach (var letter in Letters(line))
        {
            var (text, next, _, nextRoom) = Find(letter);
            if ((next != face || next == Han) && run.Length > 0)
            {
                yield return (run.ToString(), face, room);
                run.Clear();
            }
            (face, room) = (next, nextRoom);
            run.Append(text);
        }
        if (run.Length > 0) yield return (run.ToString(), face, room);
    }
}
