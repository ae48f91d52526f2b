using System.Collections.Concurrent;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>
/// Rendered portraits and things by path, such as heads/Rusk. A screen asks and shows a drawn icon meanwhile;
/// whoever can render takes the order and delivers the pixels.
/// </summary>
public static class UIPictures
{
    static readonly ConcurrentDictionary<string, SKImage?> pictures = new();
    static readonly ConcurrentQueue<string> orders = new();

    /// <summary>How many have been delivered: who painted without one looks again when this has grown.</summary>
    internal static int Count { get; private set; }

    /// <summary>Set when this thread has asked for one that isn't there yet.</summary>
    [ThreadStatic] internal static bool HasMissed;

    /// <summary>Null until it has been delivered.</summary>
    public static SKImage? Find(string path)
    {
        if (pictures.TryGetValue(path, out var picture) && picture is not null) return picture;
        if (pictures.TryAdd(path, null)) orders.Enqueue(path);
        HasMissed = true;
        return null;
    }

    /// <summary>The next picture that a screen waits for.</summary>
    public static bool TryTakeOrder(out string path) => orders.TryDequeue(out path!);

    /// <summary>Red, green, blue and alpha, one byte each, colours multiplied by alpha, rows from the top.</summary>
    public static void Deliver(string path, int width, int height, ReadOnlySpan<byte> pixels)
    {
        pictures[path] = SKImage.FromPixelCopy(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), pixels);
        Count++;
    }
}
