using System.Collections;

namespace Knockabout.Engine.Scenes;

/// <summary>Runs routines that belong to nobody: they outlive whoever started them, until they end or are stopped.</summary>
public static class FrameScheduler
{
    static readonly List<Routine> running = [];

    public static Routine Run(IEnumerator steps, Segment segment = Segment.Frame)
    {
        running.RemoveAll(r => r.IsOver);
        var routine = RoutineRunner.Start(steps, segment);
        running.Add(routine);
        return routine;
    }

    public static void Kill(Routine? routine) => routine?.Stop();

    public static void KillAll()
    {
        foreach (var routine in running.ToArray()) routine.Stop();
        running.Clear();
    }

    /// <summary>In game time.</summary>
    public static Routine CallAfter(float seconds, Action action) => Run(Delayed(seconds, action));

    internal static IEnumerator Delayed(float seconds, Action action)
    {
        yield return Wait.Seconds(seconds);
        action();
    }
}
