/*
 * Runs nested iterators as one sequence, kept on a stack with the innermost on top. RoutineRunner
 * calls Step in a tick's segments; Step advances the top through MoveOn, and MustWait decides from
 * the yielded value whether to pause or go on at once. A finished inner iterator is popped and the
 * one below continues in the same call.
 */
using System.Collections;

namespace Knockabout.Engine.Scenes;

/// <summary>A sequence that takes a step each tick; also the handle to stop it or to wait for it.</summary>
public sealed class Routine : IWait
{
    readonly Stack<IEnumerator> steps = new();
    readonly Segment home;
    readonly Component? owner;
    IWait? waiting;

    internal Routine(IEnumerator first, Segment segment, Component? owner)
    {
        this.owner = owner;
        steps.Push(first);
        home = Next = segment;
    }

    public bool IsOver { get; private set; }

    /// <summary>What belongs to nobody belongs to the scene.</summary>
    internal bool IsHeld => owner?.IsHeld ?? Loop.IsHeld;

    internal bool IsNew { get; private set; } = true;

    internal Segment Next { get; private set; }

    public void Stop()
    {
        if (IsOver) return;
        IsOver = true;
        while (steps.TryPop(out var step)) (step as IDisposable)?.Dispose();
    }

    internal void Step()
    {
        IsNew = false;
        if (waiting is { IsOver: false }) return;
        waiting = null;
        while (!IsOver && steps.TryPeek(out var top))
        {
            bool goesOn = MoveOn(top);
            // The step may have stopped this very routine, or failed; Stop has then emptied the
            // stack, and Pop would throw.
            if (IsOver) return;
            if (!goesOn) steps.Pop();
            else if (MustWait(top.Current)) return;
        }
        IsOver = true;
    }

    bool MoveOn(IEnumerator top)
    {
        try
        {
            return top.MoveNext();
        }
        catch (Exception e) when (!Loop.IsStrict)
        {
            Log.Failure(top.GetType().Name, e);
            Stop();
            return false;
        }
    }

    bool MustWait(object? yielded)
    {
        // A wait's own segment holds for one pause only: a routine from Frame that yields a
        // Physics wait resumes in Physics, and its next plain yield brings it back to Frame.
        Next = yielded is Wait { Segment: not Segment.Default } wait ? wait.Segment : home;
        switch (yielded)
        {
            case IEnumerator inner:
                steps.Push(inner);
                return false;
            case Routine { IsOver: true }:
                return false;
            default:
                // Null or any other value that is no IWait leaves nothing to wait for, so the
                // routine just rests until that segment's next pass.
                waiting = yielded as IWait;
                return true;
        }
    }
}
