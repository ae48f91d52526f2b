/*
 * Starts reading a scene's template on a pool thread when constructed, and lets routines wait
 * until Finish marks the change as over.
 */
namespace Knockabout.Engine.Scenes;

/// <summary>A change of scene under way; a routine can yield it.</summary>
public sealed class SceneLoad : IWait
{
    readonly Task reading;

    internal SceneLoad(string name, bool isAdditive)
    {
        (Name, IsAdditive) = (name, isAdditive);
        reading = Task.Run(() => Templates.Prepare(SceneTree.PathOf(name)));
    }

    public event Action? Done;

    public string Name { get; }

    /// <summary>From 0 to 1.</summary>
    public float Progress => IsOver ? 1 : reading.IsCompleted ? 0.9f : 0.1f;

    public bool IsOver { get; private set; }

    internal bool IsAdditive { get; }

    /// <summary>
    /// Also true after a failed read, whose exception WaitUntilRead then throws.
    /// </summary>
    internal bool IsReady => reading.IsCompleted;

    internal void WaitUntilRead() => reading.Wait();

    internal void Finish()
    {
        // Set before Done is raised, so handlers already see Progress at 1.
        IsOver = true;
        Done?.Invoke();
    }
}
