using System.Numerics;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tools;
using Knockabout.Engine.Ui;
using Knockabout.Window.Rendering;
using Raylib_cs;

namespace Knockabout.Window;

/// <summary>
/// The one window. The program polls it, plays the ticks that are due, and lets it draw:
/// <code>
/// using var window = new GameWindow("Knockabout", 1280, 720);
/// while (!window.ShouldClose) { window.Poll(); Loop.Tick(); window.Draw(blend); window.Present(); }
/// </code>
/// </summary>
public sealed class GameWindow : IDisposable
{
    /// <summary>A picture that is only a little smaller is soft and hardly faster.</summary>
    const float WorthStretching = 0.8f;

    /// <summary>Seconds that the shortest tap on a gamepad lasts. Of keys and clicks the system keeps a list, of gamepads nobody does.</summary>
    const double ShortestTap = 0.03;

    readonly Depot depot = new();
    readonly DrawList world = new();
    readonly UIDrawList screens = new();
    readonly ScreenPainter screenPainter;
    readonly InputReader input = new();
    readonly QualityKeeper keeper = new();
    readonly PortraitPainter portraits;
    readonly IDisposable tidying = Loop.Add(Phase.End, Perishable.Tidy);

    /// <summary>
    /// Elsewhere they make way for a window that fills the screen. Nor could the game leave its place above others there:
    /// the system would lay it over the program to which the player has just turned.
    /// </summary>
    readonly bool hasPanelsInFront = OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("XDG_CURRENT_DESKTOP")?.Contains("GNOME") != true;

    Quality quality = Quality.High;
    Renderer? renderer;
    Target? blank;
    Target? drawn;
    Vector2 size, windowSize;
    double lookedAt;
    bool wasClosed;

    /// <param name="isHidden">Draws as usual, but shows nothing: for pictures and tests.</param>
    public GameWindow(string title, int width, int height, bool isHidden = false)
    {
        Raylib.SetConfigFlags(isHidden ? ConfigFlags.HiddenWindow : ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow);
        DriverNews.ListenWhile(() => Raylib.InitWindow(width, height, title));
        if (IsPainterSlow) keeper.Best = Quality.Medium;
        Raylib.SetExitKey(KeyboardKey.Null);
        FullPicture.Open();
        screenPainter = new ScreenPainter();
        portraits = new PortraitPainter(depot);
        Measure();
        SceneTree.Loaded += OnSceneLoaded;
    }

    /// <summary>The library forgets it with the next events.</summary>
    public bool ShouldClose => wasClosed || Raylib.WindowShouldClose();

    public bool IsMinimised => Raylib.IsWindowMinimized();

    /// <summary>Pictures a second at most; 0 for as many as the machine can.</summary>
    public int FrameLimit { set => Raylib.SetTargetFPS(value); }

    public Quality Quality
    {
        get => quality;
        set
        {
            if (quality == value) return;
            quality = value;
            ForgetTargets();
        }
    }

    /// <summary>Steps down by itself while the machine is too slow for the quality.</summary>
    public bool AdaptsQuality { get; set; }

    /// <summary>What the machine draws fluently, and whether it is sure that more would be too much.</summary>
    public event Action<Quality, bool> QualityFound = (_, _) => { };

    /// <summary>A better quality than the present one may be tried in a fight.</summary>
    public bool MayClimb { get; set; }

    /// <summary>What draws here, as its driver calls it.</summary>
    public static string Painter => DriverNews.Renderer;

    /// <summary>There is no graphics card, or none that the system can use.</summary>
    public static bool IsPainterSlow => DriverNews.IsProcessor;

    public bool IsFullScreen
    {
        get => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);
        set
        {
            if (value != IsFullScreen) Raylib.ToggleBorderlessWindowed();
        }
    }

    /// <summary>Pictures a second that the screen can show; virtual ones don't say.</summary>
    public int RefreshRate => Raylib.GetMonitorRefreshRate(Raylib.GetCurrentMonitor()) is > 0 and var rate ? rate : 60;

    public string ReadClipboard() => Raylib.GetClipboardText_();

    public void WriteClipboard(string text) => Raylib.SetClipboardText(text);

    /// <summary>Hands what happened at keyboard, mouse, fingers and gamepads to <see cref="Devices"/>.</summary>
    public void Poll()
    {
        Measure();
        StayAbovePanels();
        Look();
    }

    /// <summary>Draws the stage, if a camera looks at it, and the screens on top.</summary>
    /// <param name="blend">From the last tick (0) to this one (1).</param>
    /// <param name="waits">For pictures that are kept: leaves nothing out that is still being made.</param>
    public void Draw(float blend, bool waits = false)
    {
        Laps.Begin();
        if (!waits) LookBetween();
        portraits.IsCoarse = quality.CoarsePuppets;
        portraits.Work(waits);
        EndPart("Portraits");
        drawn = DrawWorld(blend, waits);
        while (Snapshot.TryTakeOrder(out var order)) order.Deliver(Shoot(order.Camera));
        EndPart("Picture of the stage");
        screens.Clear();
        UIScreen.Draw(screens, blend);
        screenPainter.Paint(screens, drawn);
        EndPart("Picture of the screens");

        void EndPart(string name)
        {
            Laps.End(name);
            if (!waits) LookBetween();
        }
    }

    public void Present()
    {
        Raylib.BeginDrawing();
        drawn?.CopyToWindow((int)windowSize.X, (int)windowSize.Y);
        Raylib.EndDrawing();
        if (AdaptsQuality && Stage.Camera is not null) Adapt();
    }

    /// <summary>In place of a picture that nobody would see.</summary>
    public void Rest()
    {
        Raylib.WaitTime(Clock.Step);
        Raylib.PollInputEvents();
    }

    /// <summary>Writes the last drawn picture as a PNG. False where that isn't possible.</summary>
    public bool Save(string file)
    {
        if (drawn is null) return false;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        var image = drawn.Read();
        Raylib.ImageFlipVertical(ref image);
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8);
        bool isWritten = Raylib.ExportImage(image, file);
        Raylib.UnloadImage(image);
        return isWritten;
    }

    public void Dispose()
    {
        SceneTree.Loaded -= OnSceneLoaded;
        tidying.Dispose();
        ForgetTargets();
        portraits.Dispose();
        screenPainter.Dispose();
        depot.Dispose();
        Raylib.CloseWindow();
    }

    static void OnSceneLoaded(string scene) => Task.Run(Machine.ReturnMemory);

    /// <summary>Only while somebody plays: whoever turns to another program from the full screen wants to see that.</summary>
    void StayAbovePanels()
    {
        bool isWanted = hasPanelsInFront && Raylib.IsWindowFocused(), isAbove = Raylib.IsWindowState(ConfigFlags.TopmostWindow);
        if (!IsFullScreen || isWanted == isAbove) return;
        if (isWanted) Raylib.SetWindowState(ConfigFlags.TopmostWindow);
        else Raylib.ClearWindowState(ConfigFlags.TopmostWindow);
    }

    void Look()
    {
        input.Post();
        wasClosed = ShouldClose;
        lookedAt = Raylib.GetTime();
    }

    /// <summary>While a slow machine makes its picture, a tap would come and go unseen.</summary>
    void LookBetween()
    {
        if (Raylib.GetTime() - lookedAt < ShortestTap) return;
        Raylib.PollInputEvents();
        Look();
    }

    Target DrawWorld(float blend, bool waits)
    {
        if (Stage.Camera is not { } camera)
        {
            blank ??= new Target((int)size.X, (int)size.Y, PixelFormat.UncompressedR8G8B8A8, depth: false);
            blank.Clear();
            return blank;
        }
        world.Clear();
        (world.Waits, world.HasCoarseShades, world.HasCoarsePuppets) = (waits, quality.Plain, quality.CoarsePuppets && Stage.IsCrowded);
        Stage.Collect(world, blend);
        renderer ??= new Renderer((int)size.X, (int)size.Y, quality, depot);
        renderer.Draw(world, camera.View(blend), Stage.Light.Dazzling(Stage.Dazzle));
        return renderer.Picture;
    }

    /// <summary>Whole, so that the window waits for what is still being made.</summary>
    unsafe Snapshot Shoot(Camera camera)
    {
        const int Width = 256, Height = 144;
        var seen = new DrawList { Waits = true };
        Stage.Collect(seen, 1);
        using var second = new Renderer(Width, Height, quality, depot);
        second.Draw(seen, camera.View(1), Stage.Light);
        var image = second.Picture.Read();
        var picture = new Snapshot(Width, Height, new ReadOnlySpan<Colour>(image.Data, Width * Height).ToArray());
        Raylib.UnloadImage(image);
        return picture;
    }

    void Adapt()
    {
        keeper.MayClimb = MayClimb && Stage.IsCrowded;
        var found = keeper.Judge(quality);
        if (found == quality) return;
        Quality = found;
        QualityFound(found, keeper.IsSure);
    }

    void Measure()
    {
        var window = new Vector2(Math.Max(Raylib.GetRenderWidth(), 64), Math.Max(Raylib.GetRenderHeight(), 64));
        float part = MathF.Sqrt(quality.MostPixels / (window.X * window.Y));
        var picture = part < WorthStretching ? Vector2.Round(window * part) : window;
        if ((window, picture) == (windowSize, size)) return;
        (windowSize, size) = (window, picture);
        (Devices.ScreenSize, input.Scale) = (picture, picture / window);
        ForgetTargets();
    }

    void ForgetTargets()
    {
        renderer?.Dispose();
        blank?.Dispose();
        (renderer, blank, drawn) = (null, null, null);
    }
}
