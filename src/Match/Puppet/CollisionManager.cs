using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Puppet;

/// <summary>Several matches share one space: what belongs to different ones passes through each other.</summary>
public static class CollisionManager
{
    public static void AddGroupGameObject(uint group, SceneObject thing) => SetGroup(thing, group);

    public static void RemoveGroupGameObject(uint group, SceneObject thing)
    {
        foreach (var collider in thing.GetAllInChildren<Collider>(includeInactive: true)) RemoveGroupCollider(group, collider);
    }

    /// <summary>Before an object of a pool is used again.</summary>
    public static void ResetGameObject(SceneObject thing) => SetGroup(thing, 0);

    public static void AddGroupCollider(uint group, Collider collider) => collider.Group = group;

    public static void RemoveGroupCollider(uint group, Collider collider)
    {
        if (collider.Group == group) collider.Group = 0;
    }

    static void SetGroup(SceneObject thing, uint group)
    {
        foreach (var collider in thing.GetAllInChildren<Collider>(includeInactive: true)) collider.Group = group;
    }
}
