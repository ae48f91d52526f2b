using Knockabout.Engine.Assets;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>
/// Rendered portraits and things by path, such as heads/Rusk. A screen asks and shows a drawn icon meanwhile;
/// whoever can render takes the order and delivers the pixels. What no screen shows any more goes after a while.
/// </summary>
public static class UIPictures
{
    /// <summary>What the painter on this thread has asked for, and whether all of it was there.</summary>
    [ThreadStatic] static List<string>? asked;
    [ThreadStatic] static bool hasMissed;

    /// <summary>Large pictures take up to a millisecond to go, which no tick has to wait for.</summary>
    public static AssetsCacheManager<SKImage> Cache { get; } = new(picture => Task.Run(picture.Dispose));

    /// <summary>How many have been answered: who painted without one looks again when this has grown.</summary>
    internal static int Deliveries { get; private set; }

    /// <summary>Null until it has been delivered.</summary>
    public static SKImage? Find(string path)
    {
        asked?.Add(path);
        var picture = Cache.Find(path);
        hasMissed |= picture is null;
        return picture;
    }

    /// <summary>Red, green, blue and alpha, one byte each, colours multiplied by alpha, rows from the top.</summary>
    public static void Deliver(string path, int width, int height, ReadOnlySpan<byte> pixels)
    {
        Cache.Deliver(path, SKImage.FromPixelCopy(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), pixels));
        Deliveries++;
    }

    /// <summary>Nobody can make it: who has left its place free for it shows the drawing.</summary>
    public static void GiveUp(string path)
    {
        Cache.Deliver(path, null);
        Deliveries++;
    }

    /// <summary>Holds the pictures that are asked for while this paints. Whoever shows the painting gives them back when it is gone.</summary>
    internal static (string[] Held, bool HasMissed) Painting(Action paint)
    {
        (asked, hasMissed) = ([], false);
        paint();
        string[] held = [.. asked];
        asked = null;
        foreach (var path in held) Cache.Hold(path);
        return (held, hasMissed);
    }
}
