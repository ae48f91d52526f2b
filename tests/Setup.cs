using System.Diagnostics;
using System.Runtime.CompilerServices;
using Knockabout.Data.Helpers;
using Knockabout.Engine;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

// Scenes, clocks, stores and event hubs belong to the whole process.
[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]

namespace Knockabout.Tests;

/// <summary>Gives each test an empty scene tree and a clock at zero, and lets no failure hide in the log.</summary>
public abstract class FreshGame : IDisposable
{
    /// <summary>A Wednesday: rules and tables that follow the day, the week or the season are the same in every run.</summary>
    protected static readonly DateTime Now = new(2026, 12, 23, 12, 0, 0);

    /// <summary>Tests save settings, too, and must not touch those of whoever runs them.</summary>
    static readonly string folder = Directory.CreateTempSubdirectory("knockabout-tests").FullName;

    static readonly int usualLives = GameSettings.LIVES_FOR_TEAMLIFE;

    static FreshGame() => AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);

    /// <summary>Tables take their dates from the first who reads them, perhaps a test that needs no game.</summary>
    [ModuleInitializer]
    internal static void SetClock() => Clock.Reset(Now);

    /// <summary>A list of faults is of no use without their ends.</summary>
    [ModuleInitializer]
    internal static void TellAll()
    {
        foreach (var what in new[] { "STRING", "ENUMERABLE" }) Environment.SetEnvironmentVariable($"XUNIT_PRINT_MAX_{what}_LENGTH", "0");
    }

    protected FreshGame()
    {
        Folders.Data = folder;
        Loop.IsStrict = true;
        Log.Forget();
        Chance.Seed(1); // or a test fails once in a hundred runs
        // As other tests have left them.
        Devices.ReleaseAll();
        Devices.ScreenSize = new(1920, 1080);
        Bout.End();
        UISinglePlayerData.Forget();
        GameSettings.LIVES_FOR_TEAMLIFE = usualLives;
        (UIFightData.GameType, LobbyTime.ServerTime) = (default, default);
        Loop.Reset(Now);
    }

    public virtual void Dispose()
    {
        Loop.Reset(Now);
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// For what other processes and threads do, which live by the clock on the wall: the game runs no faster than it does,
    /// and a busy machine has all the time that it needs.
    /// </summary>
    protected static void Wait(Func<bool> until, [CallerArgumentExpression(nameof(until))] string what = "")
    {
        for (var watch = Stopwatch.StartNew(); !until(); Thread.Sleep(15))
        {
            Assert.True(watch.Elapsed.TotalMinutes < 5, $"Waited five minutes in vain for {what}");
            Loop.Tick();
        }
    }
}

/// <summary>Where the player lives, for as long as it isn't disposed.</summary>
public sealed class Zone : IDisposable
{
    readonly string? before = Environment.GetEnvironmentVariable("TZ");

    public Zone(string name) => Move(name);

    public void Dispose() => Move(before);

    static void Move(string? name)
    {
        Environment.SetEnvironmentVariable("TZ", name);
        TimeZoneInfo.ClearCachedData();
    }
}
