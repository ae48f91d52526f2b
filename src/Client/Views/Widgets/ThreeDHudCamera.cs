/*
 * Copies the place and rotation of the match camera's owner to its own on every update. The target
 * is looked up when this is enabled and dropped when disabled; without one, this stays where it
 * is.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Views;

/// <summary>Looks where the match's camera looks, for marks that lie over the picture.</summary>
public sealed class ThreeDHudCamera : Component
{
    SceneObject? target;

    public void SetTarget()
    {
        if (SceneTree.FindAny<CameraManager>() is { } manager) SetTarget(manager);
    }

    public void SetTarget(CameraManager cameraMgr) => target = cameraMgr.Owner;

    protected override void OnEnable() => SetTarget();

    protected override void OnDisable() => target = null;

    protected override void OnUpdate()
    {
        if (target.Exists()) Owner.SetPlace(target.Position, target.Rotation);
    }
}
