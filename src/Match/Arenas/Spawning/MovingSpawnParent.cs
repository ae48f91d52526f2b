using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Arenas;

/// <summary>A part of the level that moves, and with it the places on it where players and props appear.</summary>
public sealed class MovingSpawnParent : Component
{
    static readonly List<MovingSpawnParent> all = [];

    public int ID;

    /// <summary>Nothing appears on it for now.</summary>
    public bool disableSpawn;

    public static MovingSpawnParent? Find(int id) => all.Find(p => p.ID == id);

    /// <summary>What takes along whatever stands at that place.</summary>
    public static MovingSpawnParent? Under(Vector3 place) =>
        PhysicsQueries.Ray(place + Vector3.UnitY * 0.3f, -Vector3.UnitY, 1, Layers.Mask("Ground"), out var floor) ? floor.Collider.Owner.GetInParents<MovingSpawnParent>() : null;

    protected override void OnEnable() => all.Add(this);

    protected override void OnDisable() => all.Remove(this);
}
