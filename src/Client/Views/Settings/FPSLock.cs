using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Views;

/// <summary>Holds the picture rate at a number of its own while its scene is there.</summary>
public sealed class FPSLock : Component
{
    public int frameRateLocker = 30;

    protected override void OnCreate() => RenderGraphicsManager.instance.LockedFrameRate = frameRateLocker;

    protected override void OnDestroy() => RenderGraphicsManager.instance.LockedFrameRate = null;
}
