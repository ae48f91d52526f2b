using Knockabout.Engine.Input;
using Knockabout.Engine.Tools;

namespace Knockabout.Engine.Scenes;

/// <summary>The game's heartbeat: one tick is one physics step and one frame of the game.</summary>
public static class Loop
{
    static readonly List<Action>[] hooks = [.. Enum.GetValues<Phase>().Select(_ => new List<Action>())];
    static readonly List<Func<bool>> reasonsToHold = [];

    /// <summary>Tests let a failing callback fail them; the game logs it and goes on.</summary>
    public static bool IsStrict { get; set; }

    /// <summary>Ticks keep pace with the clock on the wall. All others, in tests and scripts, would outrun what is under way beside them, and wait for it.</summary>
    public static bool IsLive { get; set; }

    public static bool IsTicking { get; private set; }

    /// <summary>In this tick the scene stands still, and the game's time with it. What outlives scenes goes on: screens and lines.</summary>
    public static bool IsHeld { get; private set; }

    /// <summary>The player has asked to leave; whoever runs the loop ends.</summary>
    public static bool IsOver { get; private set; }

    /// <summary>Adds a step to a phase, behind the components' own callbacks, until the handle is disposed.</summary>
    public static IDisposable Add(Phase phase, Action step)
    {
        hooks[(int)phase].Add(step);
        return new Handle(() => hooks[(int)phase].Remove(step));
    }

    /// <summary>Holds the scene whenever there is that reason to, until the handle is disposed.</summary>
    public static IDisposable HoldWhile(Func<bool> reason)
    {
        reasonsToHold.Add(reason);
        return new Handle(() => reasonsToHold.Remove(reason));
    }

    /// <summary>Plays that many seconds without waiting for the wall clock.</summary>
    public static void Run(double seconds)
    {
        for (int left = (int)Math.Round(seconds / Clock.Step); left > 0; left--) Tick();
    }

    public static void Tick()
    {
        IsTicking = true;
        IsHeld = reasonsToHold.Exists(reason => reason());
        Laps.Begin();
        Clock.Advance();
        Smoothing.Remember();
        Devices.Deliver();
        Play(Phase.Input);
        Laps.End("Input");
        Play(Phase.BeforeUpdate);
        Callbacks.Start();
        Callbacks.Updates.Call();
        Play(Phase.Update);
        Laps.End("Updates");
        RoutineRunner.Step(Segment.Frame);
        Play(Phase.Routines);
        Laps.End("Routines");
        Callbacks.LateUpdates.Call();
        Play(Phase.LateUpdate);
        Laps.End("Late updates");
        Play(Phase.Messages);
        Laps.End("Messages");
        Graveyard.Bury();
        SceneTree.ChangeScenes();
        Play(Phase.Destroy);
        Callbacks.Start();
        Laps.End("Coming and going");
        if (!IsHeld) MoveBodies();
        RoutineRunner.Step(Segment.End);
        Play(Phase.End);
        Laps.End("End");
        IsTicking = false;
    }

    public static void End() => IsOver = true;

    /// <summary>Forgets every object, routine and clock, as a fresh start does. Steps that were added stay.</summary>
    public static void Reset(DateTime? now = null)
    {
        IsTicking = IsHeld = IsOver = false;
        SceneTree.Clear();
        RoutineRunner.Clear();
        Ui.UIFocus.Reset();
        Clock.Reset(now);
    }

    /// <summary>Calls something of the game's, whose failure must not stop the rest of the tick.</summary>
    /// <returns>Whether it went well.</returns>
    public static bool Guard(Action step)
    {
        try
        {
            step();
            return true;
        }
        catch (Exception e) when (!IsStrict)
        {
            Log.Failure($"{step.Method.DeclaringType?.Name}.{step.Method.Name}", e);
            return false;
        }
    }

    /// <summary>For steps that don't need each other: one that fails costs only itself.</summary>
    public static void GuardEach(params ReadOnlySpan<Action> steps)
    {
        foreach (var step in steps) Guard(step);
    }

    static void MoveBodies()
    {
        Callbacks.PhysicsSteps.Call();
        RoutineRunner.Step(Segment.Physics);
        Play(Phase.PhysicsStep);
        Laps.End("Muscles");
        Play(Phase.Solve);
        Laps.End("Solve");
        Play(Phase.Contacts);
        Laps.End("Contacts");
    }

    static void Play(Phase phase)
    {
        var steps = hooks[(int)phase];
        for (int i = 0; i < steps.Count; i++) Guard(steps[i]);
    }

    sealed class Handle(Action end) : IDisposable
    {
        public void Dispose() => end();
    }
}
