/*
 * Keeps one static chain of listeners per phase, through which EnhancedTrigger reports without
 * knowing who listens; a listener stays until removed, so ArenaStage pairs both calls.
 */
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Arenas;

/// <summary>Tells whoever wants to know what happens at any <see cref="EnhancedTrigger"/>: the collider, then the volume.</summary>
public static class TriggerManager
{
    /// <summary>
    /// Indexed by TriggerType's values 0 to 2, so a new phase needs a longer array.
    /// </summary>
    static readonly Action<Collider, SceneObject>?[] listeners = new Action<Collider, SceneObject>?[3];

    public enum TriggerType { Enter, Exit, Stay }

    public static void AddListener(Action<Collider, SceneObject> listener, TriggerType phase)
    {
        if (Enum.IsDefined(phase)) listeners[(int)phase] += listener;
    }

    public static void RemoveListener(Action<Collider, SceneObject> listener, TriggerType phase)
    {
        if (Enum.IsDefined(phase)) listeners[(int)phase] -= listener;
    }

    /// <summary>
    /// A phase without listeners is null and does nothing.
    /// </summary>
    internal static void Raise(TriggerType phase, SceneObject volume, Collider touched) => listeners[(int)phase]?.Invoke(touched, volume);
}
