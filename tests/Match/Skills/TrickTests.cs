using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Skills;
using Knockabout.Match.Tests.Actor;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Tests.Skills;

/// <summary>Quick tricks, cast by their button.</summary>
public sealed class TrickTests : ActorTest
{
    public TrickTests()
    {
        SceneTree.Create("skills").Add<SkillManager>();
        SceneTree.Create("tags").Add<MultiTagSystem>();
    }

    [Theory]
    [InlineData(10001, 2.2f)]
    [InlineData(10002, 1.4f)]
    [InlineData(10003, 1.5f)]
    [InlineData(10004, 3)]
    [InlineData(10012, 2)]
    public void A_trick_goes_to_the_rival_whom_it_has_picked_wherever_the_stick_points(int puppet, float distance)
    {
        var (caster, rival) = (Enter(Join("caster", role: puppet)), Enter(Join("rival")));
        caster._puppet.Stand(default, 0);
        rival._puppet.Stand(new Vector3(0, 0, distance), 180);
        Loop.Run(1);
        caster.Inputindex = DirectionHelper.GetIndex(new(1, -1));
        caster.HumanActorAction9Up();
        bool isReached = false;
        for (int tick = 0; tick < 100; tick++)
        {
            Loop.Tick();
            isReached |= rival.GetKnockOutValue() > 5 || rival.ContainStatus(ssSkillDance) || rival.ContainStatus(ssBlind);
        }
        Assert.True(isReached);
    }
}
