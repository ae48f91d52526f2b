using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Drawing;

/// <summary>A component that shows something in the world. It is asked only when a picture is taken, so it costs nothing where nobody looks.</summary>
public abstract class Visual : Component
{
    protected override void OnEnable() => Stage.Enter(this);

    protected override void OnDisable() => Stage.Leave(this);

    /// <param name="blend">From the last tick (0) to this one (1).</param>
    protected internal abstract void AddTo(DrawList list, float blend);
}
