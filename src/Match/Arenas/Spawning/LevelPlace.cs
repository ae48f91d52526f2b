using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Arenas;

/// <summary>A place on the map where players or props appear. Some ride on a moving part of the level.</summary>
public class LevelPlace(SceneObject owner, string name, Vector3 position, int followID, bool isLocal)
{
    MovingSpawnParent? carrier;
    double heldUntil;

    public SceneObject Object { get; } = Place(owner, name, position);

    public Vector3 Position
    {
        get
        {
            Board();
            return Object.Position;
        }
    }

    /// <summary>In the scene, and not on something that is out of reach for the moment.</summary>
    public bool IsOpen
    {
        get
        {
            if (!Object.Exists()) return false;
            Board();
            return Object.IsActive && carrier is not { disableSpawn: true };
        }
    }

    public bool IsHeld => Clock.Time < heldUntil;

    public void Hold(float seconds) => heldUntil = Clock.Time + seconds;

    public void Free() => heldUntil = 0;

    void Board()
    {
        if (followID < 0 || carrier.Exists()) return;
        carrier = MovingSpawnParent.Find(followID);
        if (carrier is null) return;
        Object.SetParent(carrier.Owner);
        if (isLocal) Object.LocalPosition = position;
    }

    static SceneObject Place(SceneObject owner, string name, Vector3 position)
    {
        var place = owner.AddChild(name);
        place.Position = position;
        return place;
    }
}
