using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Something on the screen that hovers over a point of the scene.</summary>
public abstract class UIHudBase : Component
{
    /// <summary>The part of its way up or down that it covers in a tick.</summary>
    const float Haste = 0.5f;

    float height;

    protected virtual Vector3 Offset => Vector3.UnitY;

    public SceneObject? Target { get; set; }

    public virtual bool IsValid => Target.Exists();

    /// <summary>Its width and height on the screen, which no other one may cover; 0 for those that may overlap.</summary>
    public virtual Vector2 Room => default;

    /// <summary>How far the middle of that lies above its place.</summary>
    public virtual float Rise => 0;

    /// <summary>The others make room for it, and it lies in front.</summary>
    public virtual bool IsOwn => false;

    /// <summary>Names would make a picture that it shows unreadable, and themselves as well, so it lies in front of them.</summary>
    public virtual bool IsSpeaking => false;

    /// <summary>In pixels from the upper left; none behind the camera.</summary>
    public Vector2? Place { get; private set; }

    /// <summary>How far it should move up to make room for those before it.</summary>
    public float Lift { get; set; }

    /// <summary>Made room a moment ago.</summary>
    public bool IsLifted => height > 1;

    public void FindPlace()
    {
        Place = Target.Exists() && Stage.OnScreen(Target.Position + Offset) is { } place ? KeepInSight(place) : null;
    }

    /// <summary>Where it is seen: as far above its place as it has made room for others.</summary>
    protected Vector2 Lifted(Vector2 place) => place with { Y = place.Y - height };

    /// <summary>Where it goes when its own place can't be seen. Most may leave the picture.</summary>
    protected virtual Vector2 KeepInSight(Vector2 place) => place;

    public void SyncPosition()
    {
        if (Place is not { } pixels) return;
        height += (Lift - height) * Haste;
        var place = UIScreen.ToWorld(pixels with { Y = Devices.ScreenSize.Y - pixels.Y + height });
        Owner.Position = place with { Z = Owner.Position.Z };
    }
}
