/*
 * Sorts enabled components into call lists by the callbacks their class overrides, so that empty
 * ones cost nothing in a tick. Component adds and removes itself as it is switched on and off.
 * Start empties a queue of its own, since OnStart runs once and not in every tick.
 */
using System.Reflection;

namespace Knockabout.Engine.Scenes;

/// <summary>Who is called in a tick. A component stands only in the lists of the callbacks that its class overrides.</summary>
static class Callbacks
{
    /// <summary>
    /// Reflection runs once for each class; later components of it reuse the answer.
    /// </summary>
    static readonly Dictionary<Type, Wants> wanted = [];
    static readonly List<Component> unstarted = [];

    public static readonly CallList Updates = new(c => c.CallUpdate());
    public static readonly CallList LateUpdates = new(c => c.CallLateUpdate());
    public static readonly CallList PhysicsSteps = new(c => c.CallPhysicsStep());

    [Flags]
    enum Wants { Nothing = 0, Start = 1, Update = 2, LateUpdate = 4, PhysicsStep = 8 }

    public static void Add(Component component)
    {
        var wants = WantsOf(component.GetType());
        if (wants.HasFlag(Wants.Start) && !component.IsStarted) unstarted.Add(component);
        if (wants.HasFlag(Wants.Update)) Updates.Add(component);
        if (wants.HasFlag(Wants.LateUpdate)) LateUpdates.Add(component);
        if (wants.HasFlag(Wants.PhysicsStep)) PhysicsSteps.Add(component);
    }

    public static void Remove(Component component)
    {
        // Switched off before its start, it waits in no queue; IsStarted is still false, so
        // enabling queues it again.
        unstarted.Remove(component);
        Updates.Remove(component);
        LateUpdates.Remove(component);
        PhysicsSteps.Remove(component);
    }

    /// <summary>Starts what was enabled since the last time, and what those create in turn.</summary>
    public static void Start()
    {
        while (unstarted.Count > 0)
        {
            var component = unstarted[0];
            // Taken out before the call, because OnStart may itself switch components on or off
            // and so change the list.
            unstarted.RemoveAt(0);
            if (!component.IsDestroyed) component.Start();
        }
    }

    static Wants WantsOf(Type type)
    {
        if (wanted.TryGetValue(type, out var wants)) return wants;
        wants = If("OnStart", Wants.Start) | If("OnUpdate", Wants.Update)
            | If("OnLateUpdate", Wants.LateUpdate) | If("OnPhysicsStep", Wants.PhysicsStep);
        return wanted[type] = wants;

        Wants If(string method, Wants want)
        {
            // Finds the most derived version by its name, so these strings must match the methods
            // in Component. Overriding only OnStart and OnUpdate gives 1 | 2 = 3.
            var found = type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, []);
            return found!.DeclaringType == typeof(Component) ? Wants.Nothing : want;
        }
    }
}
