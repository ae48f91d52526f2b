using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;
using Knockabout.Game.App;
using Knockabout.Game.Match;

// Scenes, clocks, stores and event hubs belong to the whole process.
[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]

namespace Knockabout.Game.Tests;

/// <summary>Gives each test an empty scene tree and a clock at zero, and lets no failure hide in the log.</summary>
public abstract class FreshGame : IDisposable
{
    /// <summary>Tests save settings, too, and must not touch those of whoever runs them.</summary>
    static readonly string folder = Directory.CreateTempSubdirectory("knockabout-tests").FullName;

    static FreshGame() => AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);

    protected FreshGame()
    {
        Folders.Data = folder;
        Loop.IsStrict = true;
        Chance.Seed(1); // or a test fails once in a hundred runs
        UICommonData.ServerTime = default; // other tests have heard the clock of a lobby
        Loop.Reset();
    }

    public virtual void Dispose()
    {
        Loop.Reset();
        GC.SuppressFinalize(this);
    }
}
