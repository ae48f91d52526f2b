using Knockabout.Engine.Scenes;

namespace Knockabout.Game.Net;

/// <summary>The account scene, in which every login begins.</summary>
public sealed class AccountScene : Component
{
    protected override void OnStart() => LoginDriver.Instance.Begin();
}
