using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Tests.Actor;

/// <summary>A hosted match of group 1 with nobody in it yet. The player in front of the screen is called "me".</summary>
public abstract class ActorTest : FreshGame
{
    protected ActorTest()
    {
        Bout.Begin(MatchKind.Party);
        UIFightData.SetInfo(1, 0, GameSettings.EFFECTIVE_KILL_TIME_THRESHOLD);
        HumanData.SetCurrentPlayerGroupIDAndUID(1, "me", 1);
        var floor = SceneTree.Create("floor");
        (floor.Position, floor.Layer) = (new(0, -0.5f, 0), Layers.Ground);
        floor.Add<BoxCollider>(b => b.size = new(100, 1, 100));
    }

    public override void Dispose()
    {
        StatusManager.ReadStatus(null);
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Everybody is a team of their own unless said otherwise.</summary>
    protected static HumanActor Join(string uid, uint team = 0, GameManager.GameType game = GameManager.GameType.Life, int role = 10009)
    {
        var actor = new HumanActor(1, uid, uid, role, team, (int)game);
        HumanData.AddPlayerData(actor, 1);
        return actor;
    }

    /// <summary>A character in the scene, with a body to be acted on.</summary>
    protected static HumanController Enter(HumanActor actor)
    {
        var controller = Templates.Create("Puppets/Puppet").GetInChildren<HumanController>()!;
        controller.Initialize(actor);
        controller.ReportTransform();
        return controller;
    }

    protected static HumanController Enter(string uid, Vector3 place, float yaw)
    {
        var human = Enter(Join(uid));
        human._puppet.Stand(place, yaw);
        return human;
    }
}
