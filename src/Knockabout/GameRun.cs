using System.Diagnostics;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Window;

namespace Knockabout;

/// <summary>The game in its window, until somebody closes it.</summary>
public sealed partial class GameRun : IDisposable
{
    /// <summary>A machine too slow to play all ticks plays the game slower instead of drawing ever less often.</summary>
    const int MostTicksForAPicture = 12;

    readonly Options options;
    readonly GameWindow window;
    readonly SoundOutput? sound;
    readonly Script? script;
    readonly List<string> wanted = [];
    bool isInBackground;

    public GameRun(Options options)
    {
        this.options = options;
        var (width, height) = options.Size ?? (1280, 720);
        window = new GameWindow("Knockabout", width, height);
        FollowSettings();
        if (!options.IsScripted) sound = new SoundOutput();
        if (options.Script is not { } file) return;
        script = new Script(file);
        script.PictureWanted += wanted.Add;
    }

    public void Play()
    {
        if (options.IsScripted) PlayScripted();
        else PlayLive();
        SceneTree.Quit();
    }

    public void Dispose()
    {
        script?.Dispose();
        sound?.Dispose();
        window.Dispose();
    }

    /// <summary>Counts ticks instead of waiting, and draws only the pictures that are kept.</summary>
    void PlayScripted()
    {
        double at = Math.Max(options.At, Clock.Step), end = options.QuitAt ?? (options.Screenshot is null ? double.PositiveInfinity : at);
        while (!Loop.IsOver && Clock.RealTime < end - Clock.Step / 2 && !(script?.IsOver == true && options.QuitAt is null && options.Screenshot is null))
        {
            Loop.Tick();
            // A lobby in another process lives by the clock on the wall.
            if (options.Lobby is not null) Thread.Sleep(TimeSpan.FromSeconds(Clock.Step));
            foreach (var file in wanted) Keep(file);
            wanted.Clear();
            if (options.Screenshot is { } picture && Math.Abs(Clock.RealTime - at) < Clock.Step / 2) Keep(picture);
        }
    }

    void PlayLive()
    {
        Loop.IsLive = true;
        var watch = Stopwatch.StartNew();
        double due = 0, last = 0;
        while (!window.ShouldClose && !Loop.IsOver && Clock.RealTime < (options.QuitAt ?? double.PositiveInfinity))
        {
            double now = watch.Elapsed.TotalSeconds;
            due += now - last;
            last = now;
            window.Poll();
            FollowWindow();
            due = PlayDue(due);
            window.Draw((float)(due / Clock.Step));
            window.Present();
        }
    }

    void FollowWindow()
    {
        if (window.IsMinimised == isInBackground) return;
        isInBackground = !isInBackground;
        SceneTree.Pause(isInBackground);
    }

    /// <summary>Plays the ticks that fit into the time, and returns what is left of it.</summary>
    static double PlayDue(double due)
    {
        for (int played = 0; due >= Clock.Step && played < MostTicksForAPicture; played++)
        {
            Loop.Tick();
            due -= Clock.Step;
        }
        if (due < Clock.Step) return due;
        double dropped = Math.Floor(due / Clock.Step) * Clock.Step;
        Clock.Skip(dropped);
        return due - dropped;
    }

    void Keep(string file)
    {
        // Layout and portraits need a picture to know what they lack.
        window.Draw(1, waits: true);
        window.Draw(1, waits: true);
        if (window.Save(file)) Log.Info($"Wrote {file}");
        else Log.Error($"{file}: the picture can't be written");
    }
}
