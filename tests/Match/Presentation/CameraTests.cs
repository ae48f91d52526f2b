using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Tests.Rules;
using static Knockabout.Match.Rules.GameManager;

namespace Knockabout.Match.Tests.Presentation;

public class CameraTests : FreshGame
{
    [Fact]
    public void Who_comes_back_is_in_the_picture_again()
    {
        var camera = SceneTree.Create("camera").Add<CameraManager>(c => c.smoothTime = 0);
        var brawl = new Brawl(GameType.Point, 1, 2, 3).Until(GameState.Combat);
        camera.useAACubeLimit = false;
        brawl.Kill(0, 1);
        Loop.Run(4.9);
        Assert.Equal(brawl.Puppet(1).Position.X, camera.Position.X, 0.1f);
        Loop.Run(0.2);
        Assert.Equal(brawl.Puppet(0).Position.X, camera.Position.X, 0.1f);
    }

    [Fact]
    public void Who_is_out_can_look_at_one_after_the_other()
    {
        var camera = SceneTree.Create("camera").Add<CameraManager>(c => c.smoothTime = 0);
        var brawl = new Brawl(GameType.TeamLife, 1, 2, 3, 4).Until(GameState.Combat);
        camera.useAACubeLimit = false;
        brawl.Kill(0, 2);
        foreach (int seen in new[] { 2, 3, 1, 2 })
        {
            Loop.Tick();
            Assert.Equal(brawl.Puppet(seen).Position.X, camera.Position.X, 0.1f);
            FightEvents.OnChangeCameraTarget?.Invoke();
        }
    }
}
