using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class ItemFrame
{
    const float NameSize = 16, OneLineNameSize = 13, SmallestNameSize = 8;

    static readonly Tone[] Tones = [Style.Cloud, Style.Mint, Style.Sky, Style.Grape, Style.Sun];

    /// <summary>Returns the window in which the item stands; its name, if it has one, is below.</summary>
    /// <param name="isBust">Ends below the shoulders, and so behind the edge of the window.</param>
    public static SKRect Paint(SKCanvas canvas, SKRect box, Rarity rarity, Icon item, bool isBust, string name, Look look = Look.Normal)
    {
        var tone = Tones[(int)rarity];
        var face = Slab.Paint(canvas, box, Style.RadiusMedium, tone, look);
        var label = name == "" ? null : Label(name, face.Width - 12);
        var window = new SKRect(face.Left + 7, face.Top + 7, face.Right - 7, face.Bottom - (label is null ? 7 : label.Size.Height + 11));
        canvas.Round(window, Style.RadiusMedium - 6, SKColors.White, tone.Light);
        if (rarity >= Rarity.Epic) canvas.Rays(window, Style.RadiusMedium - 6, tone.Base.WithAlpha(110));
        var size = window.Height * (isBust ? 0.94f : 0.78f);
        canvas.Save();
        using var frame = new SKRoundRect(window, Style.RadiusMedium - 6);
        canvas.ClipRoundRect(frame, antialias: true);
        IconPen.Paint(canvas, item, Brush.Box(window.MidX - size / 2, isBust ? window.Bottom - size : window.MidY - size / 2, size, size));
        canvas.Restore();
        label?.Draw(canvas, new(face.Left, window.Bottom, face.Right, face.Bottom), 0.5f, null);
        return window;
    }

    /// <summary>A little smaller in one line, or else in two that can be read.</summary>
    static Paragraph Label(string name, float room)
    {
        float size = NameSize * Math.Min(1, room / Lettering.Width(name, NameSize));
        if (size >= OneLineNameSize) return new(name, size, Style.Plum, room);
        var label = new Paragraph(name, size = NameSize, Style.Plum, room);
        while (label.LineCount > 2 && size > SmallestNameSize) label = new(name, --size, Style.Plum, room);
        return label;
    }
}
