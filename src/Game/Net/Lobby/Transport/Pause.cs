using Knockabout.Engine.Scenes;

namespace Knockabout.Game.Net;

/// <summary>Lets work on other threads wait on the loop's clock, so that a scripted run keeps the same times at any speed.</summary>
static class Pause
{
    static readonly Lock gate = new();
    static readonly PriorityQueue<TaskCompletionSource, double> waiting = new();
    static IDisposable? hook;
    static double lastRelease;

    /// <summary>Must be called on the loop's own thread, before the first pause.</summary>
    public static void FollowLoop() => hook ??= Loop.Add(Phase.Input, Release);

    public static Task For(int milliseconds)
    {
        if (milliseconds <= 0) return Task.CompletedTask;
        var over = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        lock (gate) waiting.Enqueue(over, Clock.RealTime + milliseconds / 1000.0);
        return over.Task;
    }

    static void Release()
    {
        lock (gate)
        {
            bool hasRestarted = Clock.RealTime < lastRelease;
            lastRelease = Clock.RealTime;
            while (waiting.TryPeek(out var over, out double end) && (hasRestarted || end <= Clock.RealTime))
            {
                waiting.Dequeue();
                over.SetResult();
            }
        }
    }
}
