using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>What one finger, or the mouse, is doing on the screens. Positions are window pixels from the lower left.</summary>
public sealed class PointerData(int id)
{
    public int Id => id;

    /// <summary>A key or a gamepad's button presses in the place of a finger.</summary>
    public bool IsKey => id < 0;

    public Vector2 Position { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    /// <summary>The way since the last event.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>Steps of the wheel.</summary>
    public Vector2 Wheel { get; internal set; }

    /// <summary>What lies under it now.</summary>
    public SceneObject? Over { get; internal set; }

    /// <summary>What took the press.</summary>
    public SceneObject? Pressed { get; internal set; }

    public SceneObject? Dragged { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>False once it has turned into a drag of something else.</summary>
    internal bool MayClick { get; set; }
}
