/*
 * Measures and paints a message beside an icon; both ways go through Lay, so that they wrap the
 * words by the same rule.
 */
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>A dark pill with an icon before its message, which may have several lines.</summary>
static class Toast
{
    const float BeforeWords = 68, AfterWords = 24, Around = 29, IconSize = 40;

    /// <summary>
    /// The room includes the margins: 400 leave 308 for the words. The margins are added again
    /// here, since Paint passes the full width of its box back to Lay.
    /// </summary>
    public static SKSize Size(string message, float room) => Lay(message, room).Size + new SKSize(BeforeWords + AfterWords, Around);

    public static void Paint(SKCanvas canvas, SKRect box, Icon icon, string message)
    {
        canvas.Shadow(box, 29);
        canvas.Round(box, 29, Style.Night.Base, Style.Plum);
        IconPen.Paint(canvas, icon, Brush.Box(box.Left + 18, box.MidY - IconSize / 2, IconSize, IconSize));
        Lay(message, box.Width).Draw(canvas, box with { Left = box.Left + BeforeWords }, 0, null);
    }

    static Paragraph Lay(string message, float room) => new(message, Style.Body, Style.Cream.Light, room - BeforeWords - AfterWords);
}
