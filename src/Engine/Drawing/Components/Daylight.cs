using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Drawing;

/// <summary>The light of a scene that doesn't want the usual one.</summary>
public sealed class Daylight : Component
{
    public Light Light { get; set; } = new();

    protected override void OnEnable() => Stage.Illuminate(Light);

    protected override void OnDisable()
    {
        if (Stage.Light == Light) Stage.Illuminate(null);
    }
}
