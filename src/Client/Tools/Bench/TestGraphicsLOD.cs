using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Tools;

/// <summary>Draws its scene with shaders up to this level only, whatever the player has set.</summary>
public sealed class TestGraphicsLOD : Component
{
    public int shaderLOD = 200;

    protected override void OnEnable() => RenderGraphicsManager.instance.MaximumLOD = shaderLOD;

    protected override void OnDestroy() => RenderGraphicsManager.instance.MaximumLOD = null;
}
