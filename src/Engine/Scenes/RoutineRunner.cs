using System.Collections;

namespace Knockabout.Engine.Scenes;

/// <summary>
/// Steps all routines in the order in which they were started. The first step is taken inside the start call;
/// a routine that is started from another's step takes it later in the same pass.
/// </summary>
static class RoutineRunner
{
    static readonly List<Routine> running = [];
    static readonly Dictionary<Component, List<Routine>> owned = [];
    static bool isStepping;

    public static Routine Start(IEnumerator steps, Segment segment, Component? owner = null)
    {
        var routine = new Routine(steps, segment, owner);
        if (owner is not null) Own(owner, routine);
        if (owner is { Owner.IsActive: false }) return routine;
        Begin(routine);
        return routine;
    }

    public static void Step(Segment segment)
    {
        isStepping = true;
        for (int i = 0; i < running.Count; i++)
        {
            var routine = running[i];
            if (routine is { IsOver: false, IsHeld: false } && (routine.IsNew || routine.Next == segment)) routine.Step();
        }
        isStepping = false;
        running.RemoveAll(r => r.IsOver);
    }

    public static void StopAll(Component owner)
    {
        if (!owned.Remove(owner, out var routines)) return;
        foreach (var routine in routines) routine.Stop();
    }

    /// <summary>An object that is switched off loses its routines; those that were started before it was switched on begin now.</summary>
    public static void OwnerChanged(Component owner)
    {
        if (!owned.TryGetValue(owner, out var routines)) return;
        if (!owner.Owner.IsActive) StopAll(owner);
        else foreach (var routine in routines.ToArray())
            if (routine.IsNew && !running.Contains(routine)) Begin(routine);
    }

    public static void Clear()
    {
        foreach (var routine in running.ToArray()) routine.Stop();
        running.Clear();
        owned.Clear();
    }

    static void Own(Component owner, Routine routine)
    {
        if (!owned.TryGetValue(owner, out var routines)) owned[owner] = routines = [];
        routines.RemoveAll(r => r.IsOver);
        routines.Add(routine);
    }

    static void Begin(Routine routine)
    {
        running.Add(routine);
        if (isStepping) return;
        isStepping = true;
        for (int i = running.Count - 1; i < running.Count; i++) running[i].Step();
        isStepping = false;
    }
}
