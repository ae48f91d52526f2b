using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Puppet;

/// <summary>
/// Keeps the pushes of a frame and applies them in its physics step. It is emptied before anybody thinks, so a pose acts
/// for as long as it is asked for, and no longer.
/// </summary>
public static class LongLastingActions
{
    readonly record struct Action(Body Body, Vector3 Amount, ForceMode Mode, Vector3? Point, bool IsTorque);

    static readonly List<Action> actions = [];

    static LongLastingActions()
    {
        Loop.Add(Phase.BeforeUpdate, actions.Clear);
        Loop.Add(Phase.PhysicsStep, Apply);
    }

    public static void AddForce(Body body, Vector3 force, ForceMode mode, bool onlyOnce) => Add(new(body, force, mode, null, false), onlyOnce);

    public static void AddForceAtPosition(Body body, Vector3 force, Vector3 position, ForceMode mode, bool onlyOnce) =>
        Add(new(body, force, mode, position, false), onlyOnce);

    public static void AddTorque(Body body, Vector3 torque, ForceMode mode, bool onlyOnce) => Add(new(body, torque, mode, null, true), onlyOnce);

    static void Add(Action action, bool onlyOnce)
    {
        if (!action.Body.Exists()) return;
        if (onlyOnce) Apply(action);
        else actions.Add(action);
    }

    static void Apply()
    {
        foreach (var action in actions)
            if (action.Body.Exists()) Apply(action);
    }

    static void Apply(Action action)
    {
        if (action.IsTorque) action.Body.AddTorque(action.Amount, action.Mode);
        else if (action.Point is { } point) action.Body.AddForceAt(action.Amount, point, action.Mode);
        else action.Body.AddForce(action.Amount, action.Mode);
    }
}
