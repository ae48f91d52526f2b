using SkiaSharp;
using static Knockabout.Engine.Ui.Style;

namespace Knockabout.Engine.Ui;

/// <summary>Paints what players press.</summary>
static class Controls
{
    const float TileSide = 118, TabType = 22;

    public static SKSize ButtonSize(UIGraphic it, SKSize room) => it.Style switch
    {
        "tile" => new(TileSide, TileSide),
        "hero" => new(384, 158),
        "clear" => room,
        _ when it.Words == "" => new(64, 64),
        _ => new(Math.Max(180, LabelWidth(it, 68) + 64), 68),
    };

    static float LabelWidth(UIGraphic it, float height)
    {
        var face = height - Edge;
        return Lettering.Width(it.Words, face * 0.45f) + (it["icon"] == null ? 0 : face * 0.78f);
    }

    /// <summary>With a text, an icon or both; a button that holds other elements is an empty block for them. Like a card, it turns blue when it is chosen. Where a ring alone is lost before the scene, the focus lights it.</summary>
    public static void Button(UIGraphic it, SKCanvas canvas)
    {
        var tone = it.Tone ?? it.Style switch { _ when it.On => Sky, "primary" or "hero" => Primary, "lit" when it.Look == Look.Focused => Primary, "danger" => Danger, _ => Secondary };
        if (it.Style == "clear") return;
        if (it.Style == "choice")
        {
            Choice(it, canvas);
            return;
        }
        if (it.Style == "hero") Hero(it, canvas, tone);
        else if (it.Style == "tile") Tile.Paint(canvas, it.Box, it.Icon ?? Icons.Of("Plus"), it.Words, tone, it.Look);
        else if (it.Words != "") Ui.Button.Paint(canvas, it.Box, it.Words, tone, it.Look, it.Icon, it["ink"] is { } ink ? SKColor.Parse(ink) : null);
        else if (it.Icon != null) Ui.Button.Round(canvas, it.Box.MidX, it.Box.MidY, Math.Min(it.Box.Width, it.Box.Height) / 2, it.Icon, tone, it.Look);
        else Slab.Paint(canvas, it.Box, it.Number("radius", RadiusMedium + 4), tone, it.Look);
    }

    /// <summary>A line among others to choose from: only the chosen one and the one under the pointer stand out.</summary>
    static void Choice(UIGraphic it, SKCanvas canvas)
    {
        if (it.On) canvas.Round(it.Box, RadiusSmall, Sky.Light);
        else if (it.Look is Look.Hover or Look.Pressed or Look.Focused) canvas.Round(it.Box, RadiusSmall, Cream.Dark.WithAlpha(110));
    }

    /// <summary>The one button that a whole screen is about.</summary>
    static void Hero(UIGraphic it, SKCanvas canvas, Tone tone)
    {
        var edge = it.Box.Height * 0.1f;
        var face = Slab.Paint(canvas, it.Box, RadiusLarge + 8, tone, it.Look, edge);
        canvas.Rays(face.Grow(-5), RadiusLarge + 3, Cream.Light.WithAlpha(75));
        var size = Math.Min(face.Height * 0.68f, face.Height * 0.68f * (face.Width - 60) / Lettering.Width(it.Words, face.Height * 0.68f));
        Lettering.Display(canvas, it.Words, face.MidX, face.MidY, size, Cream);
    }

    public static SKSize TabSize(UIGraphic it, SKSize room) => Below(it) ? new(240, 78) : new(TabNeed(it) + 28, 58);

    static float TabNeed(UIGraphic it) => Lettering.Width(it.Words, TabType) + (it["icon"] == null ? 16 : Below(it) ? 84 : 60);

    public static void Tab(UIGraphic it, SKCanvas canvas)
    {
        var (box, on, look) = (it.Box, it.On, it.Look == Look.Focused ? Look.Normal : it.Look);
        if (Below(it)) box = Slab.Paint(canvas, box, RadiusMedium + 4, on ? Primary : Secondary, look);
        else if (on) box = Slab.Paint(canvas, box with { Bottom = box.Bottom + 1 }, box.Height / 2, Primary, look, 6);
        if (it.Icon == null)
        {
            Lettering.Draw(canvas, it.Words, box.MidX, box.MidY, TabType, Plum, 0.5f);
            return;
        }
        var size = box.Height * 0.66f;
        var left = Below(it) ? box.Left + 16 : box.MidX - (size + 8 + Lettering.Width(it.Words, TabType)) / 2;
        IconPen.Paint(canvas, it.Icon, Brush.Box(left, box.MidY - size / 2, size, size));
        Lettering.Draw(canvas, it.Words, left + size + (Below(it) ? 14 : 8), box.MidY, TabType, Plum);
    }

    /// <summary>Tabs side by side lie in a groove; tabs below one another are blocks.</summary>
    static bool Below(UIGraphic it) => it.Rect.Parent?.Flow?.Flow == Flow.Column;

    /// <summary>Something to own, in the colour of its rarity, with its name below and its count in the corner, in a tone of its own if it has one.</summary>
    public static void Item(UIGraphic it, SKCanvas canvas)
    {
        var rarity = Enum.TryParse<Rarity>(it["rarity"], true, out var known) ? known : Rarity.Common;
        var window = ItemFrame.Paint(canvas, it.Box, rarity, it.Icon ?? Icons.Of(""), it["icon"]?.StartsWith("heads/", StringComparison.Ordinal) ?? false, it.Words, it.Look);
        if (it.Is("piece")) IconPen.Paint(canvas, Icons.Of("Patch"), Brush.Box(it.Box.Left + 4, it.Box.Top + 4, 40, 40));
        if (it["count"] is { Length: > 0 } count) Lettering.Display(canvas, char.IsDigit(count[0]) && !count.Contains('/') ? "×" + count : count, it.Box.Right - 14, window.Bottom - 14, Body, it["tone"] is { } tone ? Tones.Of(tone) : Cream, 1);
        if (it.On) IconPen.Paint(canvas, Icons.Of("Check"), Brush.Box(it.Box.Right - 34, it.Box.Top - 10, 44, 44));
    }

    public static SKSize ToggleSize(UIGraphic it, SKSize room) => new((it.Style == "" ? 90 : 46) + (it.Words == "" ? 0 : Lettering.Width(it.Words, Body) + 16), 46);

    /// <summary>A switch, or a box to tick with style="tick", or the dot of a page with style="dot"; its text stands to the right.</summary>
    public static void Toggle(UIGraphic it, SKCanvas canvas)
    {
        if (it.Style == "dot")
        {
            canvas.Round(Brush.Box(it.Box.MidX - 12, it.Box.MidY - 12, 24, 24), 12, Plum);
            canvas.Round(Brush.Box(it.Box.MidX - 8, it.Box.MidY - 8, 16, 16), 8, it.On ? Sun.Base : Cream.Light);
            return;
        }
        var box = Brush.Box(it.Box.Left, it.Box.MidY - 22, Ticks(it) ? 44 : 88, 44);
        if (Ticks(it)) Groove.Paint(canvas, box, Cream with { Dark = Sand.Dark }, RadiusSmall);
        else Ui.Toggle.Paint(canvas, box, it.On, it.Look);
        if (Ticks(it) && it.On) IconPen.Paint(canvas, Icons.Of("Check"), box.Grow(2));
        Lettering.Draw(canvas, it.Words, box.Right + 14, box.MidY, Body, Tones.Ink(it));
    }

    static bool Ticks(UIGraphic it) => it.Style == "tick";

    /// <summary>A round touch button in the match; value runs from 0 to 1 while it recovers.</summary>
    public static void Action(UIGraphic it, SKCanvas canvas)
    {
        var (x, y, radius) = (it.Box.MidX, it.Box.MidY, it.Box.Width / 2);
        var (icon, tone, ready) = (it.Icon ?? Icons.Of("Fist"), it.Tone ?? Cream, it.ValueOr(1));
        if (it["key"] is { } key) ActionButton.Paint(canvas, x, y, radius, icon, tone, key, it["gamepad"] ?? "A", Labels.PadTone(it["gamepad"] ?? "A"), ready, it.Look, it.On);
        else Ui.Button.Round(canvas, x, y, radius, icon, tone, it.Look);
    }

    public static void Stick(UIGraphic it, SKCanvas canvas) => Ui.Stick.Paint(canvas, it.Box.MidX, it.Box.MidY, it.Box.Width / 2, it.Tone ?? Grape);

    public static void Knob(UIGraphic it, SKCanvas canvas) => Slab.Disc(canvas, it.Box.MidX, it.Box.MidY, it.Box.Width / 2, it.Tone ?? Cream);

    public static void Slider(UIGraphic it, SKCanvas canvas) => Ui.Slider.Paint(canvas, it.Box, it.ValueOr(0.5f), it.Look);

    public static void Input(UIGraphic it, SKCanvas canvas) => it.Get<UIInput>()?.Paint(canvas, it.Box);

    public static void DropDown(UIGraphic it, SKCanvas canvas) => Ui.DropDown.Paint(canvas, it.Box, it.Words, it.Get<UIDropDown>()?.IsOpen == true, it.Look);
}
