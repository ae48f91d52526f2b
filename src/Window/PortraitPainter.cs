using System.Diagnostics;
using Knockabout.Engine;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Window.Rendering;
using Raylib_cs;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Window;

/// <summary>
/// Renders the pictures that screens ask for. The window's thread only paints, at most one a frame; workers set the
/// scenes, finish the pictures, and read those that were painted in an earlier session.
/// </summary>
sealed unsafe class PortraitPainter(Depot depot) : IDisposable
{
    static readonly Quality fine = new() { Hair = 4, ShadowSize = 1024, BlurTaps = 3 };

    /// <param name="Next">What the window's thread does when the worker is done.</param>
    readonly record struct Job(string Path, Portrait Portrait, Task<Action<Job>> Next);

    readonly IDisposable tidying = Loop.Add(Phase.End, UIPictures.Cache.Tidy);
    readonly Queue<Job> jobs = new();
    readonly Dictionary<(int Width, int Height, bool IsCoarse), Renderer> renderers = [];
    readonly Stopwatch rest = Stopwatch.StartNew();
    double pause;

    /// <summary>Slow machines paint as plainly as they play, with shaders that they have at hand.</summary>
    public bool IsCoarse { get; set; }

    /// <param name="finishes">Delivers all that is asked for before it returns.</param>
    public void Work(bool finishes)
    {
        while (UIPictures.Cache.TryTakeOrder(out var path))
            if (AssetFiles.Load<Portrait>(path) is { } portrait) Start(new(path, portrait, null!), () => Prepare(portrait));
            else UIPictures.GiveUp(path);

        while (jobs.TryPeek(out var job) && (finishes || job.Next.IsCompleted && rest.Elapsed.TotalSeconds > pause))
        {
            jobs.Dequeue();
            if (finishes) ((IAsyncResult)job.Next).AsyncWaitHandle.WaitOne();
            if (job.Next.Exception is { } fault) GiveUp(job, fault.GetBaseException());
            else job.Next.Result(job);
        }
        if (jobs.Count == 0) PutAway();
    }

    public void Dispose()
    {
        tidying.Dispose();
        PutAway();
    }

    /// <summary>Each size has canvases of its own, which take more memory than all the pictures.</summary>
    void PutAway()
    {
        foreach (var renderer in renderers.Values) renderer.Dispose();
        renderers.Clear();
    }

    void Start(Job job, Func<Action<Job>> work) => jobs.Enqueue(job with { Next = Task.Run(work) });

    Action<Job> Prepare(Portrait portrait)
    {
        if (ReadKept(portrait) is { } pixels) return job => Deliver(job, pixels);
        var scene = portrait.Compose();
        return job => Paint(job, scene);
    }

    /// <summary>On slow machines the game goes on for as long as the painting took, before the next one.</summary>
    void Paint(Job job, Portrait.Scene scene)
    {
        double start = rest.Elapsed.TotalSeconds;
        var kind = (job.Portrait.Width, job.Portrait.Height, IsCoarse);
        if (!renderers.TryGetValue(kind, out var renderer)) renderers[kind] = renderer = new Renderer(kind.Width, kind.Height, IsCoarse ? Quality.Low with { StagePart = 1 } : fine, depot);
        scene.List.Baked = null; // the game would stand still until it is worked out
        renderer.Draw(scene.List, scene.View, scene.Light, job.Portrait.HasSky);
        var image = renderer.Picture.Read();
        Start(job, () => Finish(job.Portrait, image));
        pause = rest.Elapsed.TotalSeconds - start;
        rest.Restart();
    }

    Action<Job> Finish(Portrait portrait, Image image)
    {
        Raylib.ImageFlipVertical(ref image);
        Raylib.ImageAlphaPremultiply(ref image);
        Keep(image, FileOf(portrait));
        var pixels = new ReadOnlySpan<byte>(image.Data, image.Width * image.Height * 4).ToArray();
        Raylib.UnloadImage(image);
        return job => Deliver(job, pixels);
    }

    static void GiveUp(Job job, Exception fault)
    {
        Log.ErrorOnce($"{job.Path} can't be painted: {fault.Message}");
        UIPictures.GiveUp(job.Path);
    }

    static void Deliver(Job job, byte[] pixels) => UIPictures.Deliver(job.Path, job.Portrait.Width, job.Portrait.Height, pixels);

    string FileOf(Portrait portrait) => $"{portrait.File}{(IsCoarse ? "-coarse" : "")}.png";

    byte[]? ReadKept(Portrait portrait)
    {
        if (!File.Exists(FileOf(portrait))) return null;
        var image = Raylib.LoadImage(FileOf(portrait));
        bool isWhole = image.Width == portrait.Width && image.Height == portrait.Height;
        var pixels = isWhole ? new ReadOnlySpan<byte>(image.Data, image.Width * image.Height * 4).ToArray() : null;
        Raylib.UnloadImage(image);
        return pixels;
    }

    static void Keep(Image image, string file)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            var aside = $"{file}.{Environment.ProcessId}.png"; // another game may draw the same one
            Raylib.ExportImage(image, aside);
            File.Move(aside, file, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.ErrorOnce($"Pictures can't be kept: {e.Message}");
        }
    }
}
