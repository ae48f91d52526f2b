using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Screens;

/// <summary>A part of the lobby's stage: where its puppet stands, and from where one looks.</summary>
public sealed class StageSet : Component
{
    public SceneObject puppetRoot = null!;
    public SceneObject cameraRoot = null!;

    /// <summary>Where others wait, if there is room.</summary>
    public SceneObject[] friendRoots = [];
}
