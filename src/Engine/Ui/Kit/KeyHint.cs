using Knockabout.Engine.Input;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>Which key or gamepad button does the same as the control beside it.</summary>
static class KeyHint
{
    public const float Big = 1.35f;

    /// <summary>That of the device in use, centred on (x, y); fingers need none.</summary>
    public static void Sign(SKCanvas canvas, float x, float y, string key, string button, Tone tone)
    {
        if (Devices.InUse == DeviceKind.Keys) Key(canvas, x, y, key);
        else if (Devices.InUse == DeviceKind.Pad) Pad(canvas, x, y, button, tone);
    }

    /// <summary>On the buttons of a fight, which are small while somebody plays by keys.</summary>
    public static void BigSign(SKCanvas canvas, float x, float y, string key, string button, Tone tone)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(Big);
        Sign(canvas, 0, 0, key, button, tone);
        canvas.Restore();
    }

    /// <summary>The key and the button side by side.</summary>
    public static void Pair(SKCanvas canvas, float x, float y, string key, string button, Tone tone)
    {
        var (keyWidth, padWidth) = (Width(key), PadWidth(button));
        var left = x - (keyWidth + 8 + padWidth) / 2;
        Key(canvas, left + keyWidth / 2, y, key);
        Pad(canvas, left + keyWidth + 8 + padWidth / 2, y, button, tone);
    }

    public static void Key(SKCanvas canvas, float x, float y, string key)
    {
        var width = Width(key);
        var box = Brush.Box(x - width / 2, y - 16, width, 32);
        canvas.Round(box.Grow(3), 11, Style.Plum);
        canvas.Round(box, 8, Style.Cloud.Dark);
        canvas.Round(new(box.Left, box.Top, box.Right, box.Bottom - 5), 8, SKColors.White);
        Lettering.Draw(canvas, key, x, y - 2.5f, 17, Style.Plum, 0.5f);
    }

    public static void Pad(SKCanvas canvas, float x, float y, string button, Tone tone)
    {
        var width = PadWidth(button);
        var box = Brush.Box(x - width / 2, y - 15, width, 30);
        canvas.Round(box.Grow(3), 18, Style.Plum);
        canvas.Round(box, 15, tone.Light, tone.Base);
        Lettering.Draw(canvas, button, x, y, 18, Style.Plum, 0.5f);
    }

    public static float Width(string key) => Math.Max(30, Lettering.Width(key, 17) + 16);

    /// <summary>Only the middle ones bear words.</summary>
    public static float PadWidth(string button) => button.Length < 3 ? 30 : Lettering.Width(button, 18) + 24;
}
