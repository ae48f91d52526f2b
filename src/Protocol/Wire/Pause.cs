using System.Runtime.CompilerServices;
using Knockabout.Engine.Scenes;

namespace Knockabout.Protocol.Wire;

/// <summary>
/// Awaited, lets time pass on the loop's clock, so that a scripted run keeps the same times at any speed.
/// What follows goes on inside the tick.
/// </summary>
public readonly struct Pause : INotifyCompletion
{
    static readonly Lock gate = new();
    static readonly PriorityQueue<(Action Continuation, double Start), double> waiting = new();
    static IDisposable? hook;
    static double lastRelease;

    readonly double start, end;

    Pause(double start, double length) => (this.start, end) = (start, start + length);

    public bool IsCompleted => Clock.RealTime >= end;

    public static Pause For(int milliseconds) => new(Clock.RealTime, milliseconds / 1000.0);

    /// <summary>Must be called on the loop's own thread, before the first pause.</summary>
    internal static void FollowLoop() => hook ??= Loop.Add(Phase.Input, Release);

    public Pause GetAwaiter() => this;

    public void GetResult() { }

    public void OnCompleted(Action continuation)
    {
        lock (gate) waiting.Enqueue((continuation, start), end);
    }

    static void Release()
    {
        foreach (var next in TakeOver()) next();
    }

    static List<Action> TakeOver()
    {
        lock (gate)
        {
            var over = new List<Action>();
            if (Clock.RealTime < lastRelease) TakeStale(over);
            lastRelease = Clock.RealTime;
            while (waiting.TryPeek(out _, out double end) && end <= Clock.RealTime) over.Add(waiting.Dequeue().Continuation);
            return over;
        }
    }

    /// <summary>After a restart of the clock, what waited before would wait too long.</summary>
    static void TakeStale(List<Action> over)
    {
        var all = waiting.UnorderedItems.ToArray();
        waiting.Clear();
        foreach (var (pause, end) in all)
        {
            if (pause.Start > Clock.RealTime) over.Add(pause.Continuation);
            else waiting.Enqueue(pause, end);
        }
    }
}
