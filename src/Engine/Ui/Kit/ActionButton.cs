using SkiaSharp;

namespace Knockabout.Engine.Ui;

static class ActionButton
{
    /// <summary>
    /// A round touch button in the match, with the key or the gamepad button that does the same.
    /// ready runs from 0 to 1 while a skill recovers; what is in use has a bright rim.
    /// </summary>
    public static void Paint(SKCanvas canvas, float x, float y, float radius, Icon icon, Tone tone, string key, string pad, Tone padTone, float ready = 1, Look look = Look.Normal, bool isInUse = false)
    {
        var face = Button.Round(canvas, x, y, radius, icon, tone, look);
        if (ready < 1) Recovery(canvas, face, ready);
        if (isInUse) canvas.Ring(face, radius, Style.Sun.Base, 9);
        KeyHint.BigSign(canvas, x, y + radius + 2, key, pad, padTone);
    }

    /// <summary>A dark wedge that shrinks clockwise until the skill is back.</summary>
    static void Recovery(SKCanvas canvas, SKRect face, float ready)
    {
        using var wedge = new SKPathBuilder();
        wedge.MoveTo(face.MidX, face.MidY);
        wedge.ArcTo(face, -90 + 360 * ready, 360 * (1 - ready), false);
        wedge.Close();
        using var shape = wedge.Detach();
        canvas.Fill(shape, Style.Night.Base.WithAlpha(170));
    }
}
