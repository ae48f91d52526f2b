using Knockabout.Engine.Scenes;

// Scenes, clocks and settings belong to the whole process.
[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]

namespace Knockabout.Engine.Tests;

/// <summary>Gives each test an empty scene tree and a clock at zero, and lets no failure hide in the log.</summary>
public abstract class FreshGame : IDisposable
{
    protected FreshGame()
    {
        Loop.IsStrict = true;
        Log.Forget();
        Loop.Reset();
    }

    public virtual void Dispose()
    {
        Loop.Reset();
        GC.SuppressFinalize(this);
    }
}
