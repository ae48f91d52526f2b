using System.Diagnostics;
using Knockabout.Engine;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Ui;
using Knockabout.Window.Rendering;
using Raylib_cs;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Window;

/// <summary>
/// Renders the portraits that screens ask for, at most one a frame. Workers set their scenes and read those that were
/// painted in an earlier session.
/// </summary>
sealed unsafe class PortraitPainter(MeshShelf meshes) : IDisposable
{
    static readonly Quality quality = new() { Hair = 6, ShadowSize = 1024, BlurTaps = 3 };

    /// <param name="Next">What the window's thread does when the worker is done.</param>
    readonly record struct Job(string Path, Portrait Portrait, Task<Action<Job>> Next);

    readonly Queue<Job> jobs = new();
    readonly Dictionary<(int, int), Renderer> renderers = [];
    readonly Stopwatch rest = Stopwatch.StartNew();
    double pause;

    /// <param name="finishes">Paints all that is asked for before it returns.</param>
    public void Work(bool finishes)
    {
        while (UIPictures.TryTakeOrder(out var path))
            if (AssetFiles.Load<Portrait>(path) is { } portrait) jobs.Enqueue(new(path, portrait, Task.Run(() => Prepare(portrait))));

        while (jobs.TryPeek(out var job) && (finishes || job.Next.IsCompleted && rest.Elapsed.TotalSeconds > pause))
        {
            jobs.Dequeue();
            job.Next.Result(job);
        }
    }

    public void Dispose()
    {
        foreach (var renderer in renderers.Values) renderer.Dispose();
    }

    Action<Job> Prepare(Portrait portrait)
    {
        if (ReadKept(portrait) is { } pixels) return job => UIPictures.Deliver(job.Path, portrait.Width, portrait.Height, pixels);
        var scene = portrait.Compose();
        return job => Paint(job, scene);
    }

    static byte[]? ReadKept(Portrait portrait)
    {
        var file = portrait.File + ".png";
        if (!File.Exists(file)) return null;
        var image = Raylib.LoadImage(file);
        bool isWhole = image.Width == portrait.Width && image.Height == portrait.Height;
        var pixels = isWhole ? new ReadOnlySpan<byte>(image.Data, image.Width * image.Height * 4).ToArray() : null;
        Raylib.UnloadImage(image);
        return pixels;
    }

    /// <summary>On slow machines the game goes on for as long as the portrait took, before the next one.</summary>
    void Paint(Job job, Portrait.Scene scene)
    {
        double start = rest.Elapsed.TotalSeconds;
        var (width, height) = (job.Portrait.Width, job.Portrait.Height);
        if (!renderers.TryGetValue((width, height), out var renderer)) renderers[(width, height)] = renderer = new Renderer(width, height, quality, meshes);
        renderer.Draw(scene.List, scene.View, scene.Light, background: job.Portrait.HasSky);

        var image = renderer.Picture.Read();
        Raylib.ImageAlphaPremultiply(ref image);
        UIPictures.Deliver(job.Path, width, height, new ReadOnlySpan<byte>(image.Data, width * height * 4));
        Keep(image, job.Portrait.File + ".png");
        Raylib.UnloadImage(image);
        pause = rest.Elapsed.TotalSeconds - start;
        rest.Restart();
    }

    static void Keep(Image image, string file)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            var aside = file + ".new.png";
            Raylib.ExportImage(image, aside);
            File.Move(aside, file, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.ErrorOnce($"Portraits can't be kept: {e.Message}");
        }
    }
}
