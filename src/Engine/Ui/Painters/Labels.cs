using Knockabout.Engine.Drawing;
using SkiaSharp;
using static Knockabout.Engine.Ui.Style;

namespace Knockabout.Engine.Ui;

/// <summary>Paints what is only read.</summary>
static class Labels
{
    public static void Text(UIGraphic it, SKCanvas canvas) =>
        Lay(it, it.Box.Width).Draw(canvas, it.Box, AlignOf(it), Outlined(it) ? it.Tone ?? Cream : null);

    /// <summary>0 at the left of its area, 1 at the right.</summary>
    public static float AlignOf(UIGraphic text) =>
        ScreenDialect.Across(text["align"]) ?? (text.Rect.Parent?.Flow is { Flow: Flow.Column } column ? column.Align : null) ?? 0;

    /// <summary>A text that is empty for now takes no room.</summary>
    public static SKSize TextSize(UIGraphic it, SKSize room)
    {
        if (it.Words == "") return default;
        var size = Lay(it, room.Width).Size;
        return Outlined(it) ? size + new SKSize(TypeSize(it) * 0.2f, 0) : size;
    }

    static Paragraph Lay(UIGraphic it, float room) =>
        it["lines"] == "1" ? Paragraph.OneLine(it.Words, TypeSize(it), Tones.Ink(it), room) : new(it.Words, TypeSize(it), Tones.Ink(it), room);

    /// <summary>Scores and shouts are always outlined; other text is where it stands on a picture.</summary>
    static bool Outlined(UIGraphic it) => it.Style is "score" or "shout" || it.Is("outline");

    internal static float TypeSize(UIGraphic it) => it.Style switch
    {
        "small" => Small, "label" => Label, "title" => Title, "score" => Score, "shout" => Shout, _ => it.Tag == "burst" ? Shout : Body,
    };

    public static SKSize RibbonSize(UIGraphic it, SKSize room) =>
        new(Math.Max(it.Parent?.Tag == "dialog" ? room.Width * 0.56f : 0, Lettering.Width(it.Words, 36) + 90), 72);

    public static void Ribbon(UIGraphic it, SKCanvas canvas) => Ui.Ribbon.Paint(canvas, it.Box, it.Words, it.Tone ?? Coral);

    public static void Icon(UIGraphic it, SKCanvas canvas)
    {
        if (it.Icon is { } icon) IconPen.Paint(canvas, icon, Square(it.Box));
        if (!it.Is("piece")) return;
        var side = Math.Max(34, Math.Min(it.Box.Width, it.Box.Height) / 4);
        IconPen.Paint(canvas, Icons.Of("Patch"), Brush.Box(it.Box.Right - side, it.Box.Bottom - side, side, side));
    }

    public static SKSize ImageSize(UIGraphic it, SKSize room) =>
        Picture(it) is { } picture ? new(Math.Min(picture.Width, room.Width), Math.Min(picture.Height, room.Height)) : new(96, 96);

    /// <summary>
    /// A picture that fills its box, or stands in it whole with style="whole", or with style="stand" also throws a shadow at its feet;
    /// value shows a part of it as a pie.
    /// </summary>
    public static void Image(UIGraphic it, SKCanvas canvas)
    {
        if (Picture(it) is not { } picture)
        {
            // A plain shape, which the program may give another colour.
            if (it.Tone is { } tone) canvas.Round(it.Box, it.Number("radius", 0), tone.Base);
            if (!IsFigure(it)) Icon(it, canvas);
            return;
        }
        if (it.Style == "stand") Scenery.FootShadow(canvas, picture, it.Box);
        canvas.Save();
        using var frame = new SKRoundRect(it.Box, it.Number("radius", 0));
        canvas.ClipRoundRect(frame, antialias: true);
        Scenery.Cover(canvas, picture, it.Box, IsWhole(it), it.Number("zoom", 1), it.Pair("look", 0.5f, 0.5f));
        if (it.HasValue)
        {
            using var pie = new SKPaint { Color = Night.Base.WithAlpha(170), IsAntialias = true };
            canvas.DrawArc(it.Box.Grow(it.Box.Width), -90 + 360 * it.ValueOr(1), 360 * (1 - it.ValueOr(1)), true, pie);
        }
        canvas.Restore();
    }

    static bool IsWhole(UIGraphic it) => it.Style is "whole" or "stand";

    /// <summary>On a card a drawing may take the place of a picture that is still being rendered. Without a frame, or in a large one, it would be a huge head where somebody should stand.</summary>
    static bool IsFigure(UIGraphic it) => it["icon"] is { } name && Assets.Assets.Makes<Portrait>(name)
        && (IsWhole(it) || it.Box.Height > Face.Large && UIPictures.Cache.IsOnItsWay(name));

    static SKImage? Picture(UIGraphic it) => (it["icon"]) is { } name ? Icons.Picture(name) : null;

    public static void Avatar(UIGraphic it, SKCanvas canvas) =>
        Ui.Avatar.Paint(canvas, it.Box.MidX, it.Box.MidY, Math.Min(it.Box.Width, it.Box.Height) / 2 / 1.1f, Icons.Face(it["icon"] ?? "Rusk"), it.Tone ?? Sky, it["state"] == "disabled");

    /// <summary>A picture of the currency and a number; was is the price before a sale.</summary>
    public static void Price(UIGraphic it, SKCanvas canvas)
    {
        var size = PriceType(it);
        var x = it.Box.MidX - PriceSize(it, default).Width / 2;
        IconPen.Paint(canvas, it.Icon ?? Icons.Of("Coin"), Brush.Box(x, it.Box.MidY - size * 0.7f, size * 1.4f, size * 1.4f));
        x += size * 1.7f;
        if (it["was"] is { } was)
        {
            var width = Lettering.Width(was, size * 0.95f);
            Lettering.Draw(canvas, was, x, it.Box.MidY, size * 0.95f, PlumSoft);
            // Slanted, or it would hide a single figure.
            canvas.Save();
            canvas.RotateDegrees(-20, x + width / 2, it.Box.MidY);
            canvas.Round(Brush.Box(x - 4, it.Box.MidY - 0.8f, width + 8, 1.6f), 0.8f, Coral.Dark);
            canvas.Restore();
            x += width + size * 0.5f;
        }
        Lettering.Draw(canvas, it.Words, x, it.Box.MidY, size, Tones.Ink(it));
    }

    public static SKSize PriceSize(UIGraphic it, SKSize room)
    {
        var size = PriceType(it);
        return new(size * 1.7f + Lettering.Width(it.Words, size) + (it["was"] is { } was ? Lettering.Width(was, size * 0.95f) + size * 0.5f : 0), size * 1.5f);
    }

    static float PriceType(UIGraphic it) => it.Style == "" ? 24 : TypeSize(it);

    public static void Purse(UIGraphic it, SKCanvas canvas) => Ui.Purse.Paint(canvas, it.Box with { Left = it.Box.Left + 12 }, it.Icon ?? Icons.Of("Coin"), it.Words);

    public static SKSize StarsSize(UIGraphic it, SKSize room) => new(StarSize(it) * 1.02f * it.Number("of", 3), StarSize(it));

    public static void Stars(UIGraphic it, SKCanvas canvas) =>
        StarRating.Paint(canvas, it.Box.Left, it.Box.MidY - StarSize(it) / 2, StarSize(it), (int)it.ValueOr(0), (int)it.Number("of", 3));

    static float StarSize(UIGraphic it) => it.Number("height", 34);

    public static SKSize BadgeSize(UIGraphic it, SKSize room) => it.Words == "" ? new(24, 24) : new(Math.Max(32, Lettering.Width(it.Words, 20) + 18), 32);

    /// <summary>A count, or a mere red dot where there is never anything to count.</summary>
    public static void Badge(UIGraphic it, SKCanvas canvas)
    {
        if (it.Words != "")
        {
            Ui.Badge.Paint(canvas, it.Box.MidX, it.Box.MidY, it.Words);
            return;
        }
        if (it["textName"] != null) return;
        canvas.Round(it.Box, 12, Cream.Light);
        canvas.Round(it.Box.Grow(-3.5f), 9, Coral.Dark);
    }

    public static SKSize KeySize(UIGraphic it, SKSize room)
    {
        var (key, pad) = (KeyHint.Width(it.Words), it["gamepad"] is { } button ? KeyHint.PadWidth(button) : 0);
        var size = new SKSize(it.Style == "both" ? key + pad + 16 : Math.Max(key, pad) + 6, 38);
        return it.Style == "big" ? new(size.Width * KeyHint.Big, size.Height * KeyHint.Big) : size;
    }

    /// <summary>With a gamepad's button, the sign of the device in use, or with style="both" the two of them.</summary>
    public static void Key(UIGraphic it, SKCanvas canvas)
    {
        if (it["gamepad"] is { } pad && it.Style == "both") KeyHint.Pair(canvas, it.Box.MidX, it.Box.MidY, it.Words, pad, PadTone(pad));
        else if (it["gamepad"] is { } large && it.Style == "big") KeyHint.BigSign(canvas, it.Box.MidX, it.Box.MidY, it.Words, large, PadTone(large));
        else if (it["gamepad"] is { } button) KeyHint.Sign(canvas, it.Box.MidX, it.Box.MidY, it.Words, button, PadTone(button));
        else KeyHint.Key(canvas, it.Box.MidX, it.Box.MidY, it.Words);
    }

    public static Tone PadTone(string button) => button switch { "A" => Mint, "B" => Coral, "X" => Sky, "Y" => Sun, _ => Cloud };

    public static SKSize BubbleSize(UIGraphic it, SKSize room) => Lay(it, room.Width - 48).Size + new SKSize(48, 48);

    /// <summary>With a text, or as a box for other elements. tail says at which side it points to who speaks: "bottom left", "top", "right" … or "none".</summary>
    public static void Bubble(UIGraphic it, SKCanvas canvas)
    {
        var body = it.Box with { Bottom = it.Box.Bottom - 20 };
        Ui.Bubble.Paint(canvas, body, it["tail"] ?? "bottom left");
        if (it.Words != "") Lay(it, body.Width - 48).Draw(canvas, body.Grow(-24), 0.5f, null);
    }

    public static SKSize ToastSize(UIGraphic it, SKSize room) => Ui.Toast.Size(it.Words, room.Width);

    public static void Toast(UIGraphic it, SKCanvas canvas) => Ui.Toast.Paint(canvas, it.Box, it.Icon ?? Icons.Of("Bell"), it.Words);

    /// <summary>A bar that fills up; its icon, if it has one, runs along at the end of what is full. style="health" is the thin bar over a puppet, style="fill" the same without its dark track, to lie on another bar.</summary>
    public static void Progress(UIGraphic it, SKCanvas canvas)
    {
        var (box, part) = (it.Box, it.ValueOr(0));
        // Whoever runs along the bar needs most of the height.
        if (it.Icon is not null) box.Top = box.Bottom - box.Height * 0.4f;
        if (it.Style is "health" or "fill") ProgressBar.Health(canvas, box, part, it.Tone ?? Coral, it.Style == "health");
        else ProgressBar.Paint(canvas, box, part, it.Tone ?? Mint, it.Words);
        if (it.Icon is not { } runner) return;
        var size = it.Box.Height;
        IconPen.Paint(canvas, runner, Brush.Box(box.Left + (box.Width - size) * part, box.Bottom - 3 - size, size, size));
    }

    /// <summary>A gauge around a round button.</summary>
    public static void Ring(UIGraphic it, SKCanvas canvas) => Ui.Ring.Paint(canvas, Square(it.Box), it.ValueOr(0), it.Tone ?? Mint);

    public static SKSize BurstSize(UIGraphic it, SKSize room) => new(Lettering.Width(it.Words, TypeSize(it)) + TypeSize(it) * 1.7f, TypeSize(it) * 2.5f);

    /// <summary>A word that explodes.</summary>
    public static void Burst(UIGraphic it, SKCanvas canvas) => Bang.Paint(canvas, it.Box, it.Words, TypeSize(it), it.Tone ?? Coral);

    static SKRect Square(SKRect box)
    {
        var side = Math.Min(box.Width, box.Height);
        return Brush.Box(box.MidX - side / 2, box.MidY - side / 2, side, side);
    }
}
