using Knockabout.Engine.Scenes;
using Knockabout.Match.Tools;

namespace Knockabout.Client.Screens;

/// <summary>The account scene, in which every login begins.</summary>
public sealed class AccountScene : Component
{
    protected override void OnStart()
    {
        if (PlayModeTest.Exists) SceneTree.Load("network");
        else LoginDriver.Instance.Begin();
    }
}
