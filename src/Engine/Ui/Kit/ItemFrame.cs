using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class ItemFrame
{
    static readonly Tone[] Tones = [Style.Cloud, Style.Mint, Style.Sky, Style.Grape, Style.Sun];

    public static void Paint(SKCanvas canvas, SKRect box, Rarity rarity, Icon item, string name, Look look = Look.Normal)
    {
        var tone = Tones[(int)rarity];
        var face = Slab.Paint(canvas, box, Style.RadiusMedium, tone, look);
        var window = new SKRect(face.Left + 7, face.Top + 7, face.Right - 7, face.Bottom - (name == "" ? 7 : 32));
        canvas.Round(window, Style.RadiusMedium - 6, SKColors.White, tone.Light);
        if (rarity >= Rarity.Epic) canvas.Rays(window, Style.RadiusMedium - 6, tone.Base.WithAlpha(110));
        var size = window.Height * 0.78f;
        IconPen.Paint(canvas, item, Brush.Box(window.MidX - size / 2, window.MidY - size / 2, size, size));
        float type = Math.Min(16, 16 * (face.Width - 12) / Math.Max(1, Lettering.Width(name, 16)));
        Lettering.Draw(canvas, name, face.MidX, face.Bottom - 16, type, Style.Plum, 0.5f);
    }
}
