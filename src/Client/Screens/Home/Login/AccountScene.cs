using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Screens;

/// <summary>The account scene, in which every login begins.</summary>
public sealed class AccountScene : Component
{
    protected override void OnStart() => LoginDriver.Instance.Begin();
}
