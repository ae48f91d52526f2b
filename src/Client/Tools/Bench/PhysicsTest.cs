using System.Numerics;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;
using Knockabout.Engine;
using Knockabout.Match.Actor;
using Knockabout.Match.Puppet;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Tools;

/// <summary>A crowd of puppets in groups that pass through each other, to see what bodies cost.</summary>
public sealed class PhysicsTest : Component
{
    const int GroupsInARow = 10, FirstRole = 10001, Roles = 12;

    public int generateNum = 200;
    public int groupNum = 6;

    /// <summary>From one puppet of a group to the next, and from group to group.</summary>
    public Vector3 space;
    public Vector3 groupSpace = new(10, 0, 10);

    public string path = "Puppets/Puppet";

    protected override void OnStart()
    {
        if (!Assets.Exists(path))
        {
            Log.Error("获取NPC失败");
            return;
        }
        Bout.Begin(MatchKind.Practice);
        for (int i = 0; i < generateNum; i++) Enter(i, i / groupNum);
    }

    protected override void OnDestroy() => Bout.End();

    void Enter(int number, int group)
    {
        var uid = $"{TestingParams.Offline_Character_Count++}";
        var actor = new HumanActor(UISinglePlayerData.Group, uid, uid, FirstRole + number % Roles, 0, (int)GameManager.GameType.LocalPractice);
        HumanData.AddPlayerData(actor, UISinglePlayerData.Group);
        var place = Position + space * (number % groupNum) + groupSpace * new Vector3(group % GroupsInARow, 0, group / GroupsInARow);
        // Group 0 touches everybody.
        CollisionManager.AddGroupGameObject((uint)group + 1, NetworkEntityManager.CreateCharacter(actor, place).Owner.Root);
    }
}
