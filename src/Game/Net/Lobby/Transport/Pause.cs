using System.Runtime.CompilerServices;
using Knockabout.Engine.Scenes;

namespace Knockabout.Game.Net;

/// <summary>
/// Awaited, lets time pass on the loop's clock, so that a scripted run keeps the same times at any speed.
/// What follows goes on inside the tick.
/// </summary>
public readonly struct Pause : INotifyCompletion
{
    static readonly Lock gate = new();
    static readonly PriorityQueue<Action, double> waiting = new();
    static IDisposable? hook;
    static double lastRelease;

    readonly double end;

    Pause(double end) => this.end = end;

    public bool IsCompleted => Clock.RealTime >= end;

    public static Pause For(int milliseconds) => new(Clock.RealTime + milliseconds / 1000.0);

    /// <summary>Must be called on the loop's own thread, before the first pause.</summary>
    internal static void FollowLoop() => hook ??= Loop.Add(Phase.Input, Release);

    public Pause GetAwaiter() => this;

    public void GetResult() { }

    public void OnCompleted(Action continuation)
    {
        lock (gate) waiting.Enqueue(continuation, end);
    }

    static void Release()
    {
        // After a restart of the clock nothing that waits would ever end.
        bool hasRestarted = Clock.RealTime < lastRelease;
        lastRelease = Clock.RealTime;
        foreach (var next in TakeOver(hasRestarted)) next();
    }

    static List<Action> TakeOver(bool takesAll)
    {
        lock (gate)
        {
            var over = new List<Action>();
            while (waiting.TryPeek(out var next, out double end) && (takesAll || end <= Clock.RealTime))
            {
                waiting.Dequeue();
                over.Add(next);
            }
            return over;
        }
    }
}
