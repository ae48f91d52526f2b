using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Game.Screens;

/// <summary>Something on the screen that hovers over a point of the scene.</summary>
public abstract class UIHudBase : Component
{
    protected virtual Vector3 Offset => Vector3.UnitY;

    public SceneObject? Target { get; set; }

    public virtual bool IsValid => Target.Exists();

    /// <summary>Behind the camera there is no place for it.</summary>
    public void SyncPosition()
    {
        if (!Target.Exists() || Stage.OnScreen(Target.Position + Offset) is not { } pixels) return;
        var place = UIScreen.ToWorld(pixels with { Y = Devices.ScreenSize.Y - pixels.Y });
        Owner.Position = place with { Z = Owner.Position.Z };
    }
}
