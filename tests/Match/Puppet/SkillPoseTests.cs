/*
 * Casts skills and dances with a simulated puppet and checks that its body turns the right way,
 * stays within bounds and recovers. The constructor sets up the skill manager and the tag system
 * before the puppet enters, places it at the origin and lets it settle for a second. Tests then
 * cast, advance the loop and measure direction, distance or status. Where an earlier action could
 * leave an aim or a status behind, a test performs that action first and checks that it doesn't
 * show in the later one.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Skills;
using Knockabout.Match.Tests.Actor;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Tests.Puppet;

public sealed class SkillPoseTests : ActorTest
{
    readonly HumanController puppet;
    readonly CharacterInteraction body;

    public SkillPoseTests()
    {
        SceneTree.Create("skills").Add<SkillManager>();
        SceneTree.Create("tags").Add<MultiTagSystem>();
        puppet = Enter(Join("puppet"));
        puppet._puppet.Stand(default, 0);
        body = puppet._interactionSystem;
        Loop.Run(1);
    }

    /// <summary>
    /// Taken from the table of roles, so a new role's skill is tested without a change here.
    /// Distinct keeps a skill that roles share from running twice.
    /// </summary>
    public static TheoryData<int> GreatSkills => [.. RoleStaticData.Instance.Data.Select(r => r.skillID).Distinct()];

    float Tilt => Directions.DegreesBetween(body.GetBodyUp(), Vector3.UnitY);

    [Theory, MemberData(nameof(GreatSkills))]
    public void Whoever_has_cast_a_great_skill_stands_again(int skill)
    {
        float fastest = 0, highest = 0;
        // A refused cast would leave the puppet standing and pass the checks on its pose, so the
        // cast itself has to succeed.
        Assert.True(puppet.CastSkill((uint)skill, Vector3.UnitZ, 0, ""));
        for (int tick = 0; tick < 600; tick++)
        {
            Loop.Tick();
            // The fastest of all muscles counts, as an arm may be flung about while the hips
            // hardly move. The lower bound below shows that something moved at all.
            fastest = MathF.Max(fastest, puppet._puppet.muscles.Max(m => m.body.Velocity.Length()));
            highest = MathF.Max(highest, body.hips.Position.Y);
        }
        Assert.InRange(fastest, 0.5f, 60);
        Assert.InRange(highest, 0.5f, 10);
        Assert.InRange(Tilt, 0, 15);
        // Standing is not enough: both phases of the cast must have ended, or the next input might
        // still be held back.
        Assert.True(puppet is { InCasting: false, InCastBackSwing: false } && puppet.ContainStatus(bsNormal));
    }

    /// <summary>Pursuers are right behind, where nothing pulls a body to either side: some tricks went off the wrong way.</summary>
    [Theory]
    [InlineData(165)]
    [InlineData(170)]
    [InlineData(175)]
    [InlineData(180)]
    public void A_runner_turns_on_whoever_is_right_behind(float degrees)
    {
        // At 180° this is exactly -Z, with no sideways part to start a turn; at 165° about a
        // quarter of it points to the side.
        var (runner, behind) = (Enter(Join("runner", role: 10001)), Vector3.Transform(Vector3.UnitZ, Turns.FromAngles(0, degrees, 0)));
        runner._puppet.Stand(new(5, 0, 0), 0);
        Loop.Run(1);
        runner.Inputindex = DirectionHelper.GetIndex(new(0, 1));
        Loop.Run(0.6);
        // The aim is set only around the release of the button, so the trick has to take its
        // direction in that very call.
        runner._interactionSystem.propDirection = behind;
        runner.HumanActorAction9Up();
        runner._interactionSystem.propDirection = default;
        // Just 0.2 seconds to come round to within 45°, so a slow turn fails as well as one the
        // wrong way.
        Loop.Run(0.2);
        Assert.InRange(Directions.DegreesBetween(runner._interactionSystem.GetBodyFront().Flat, behind), 0, 45);
    }

    /// <summary>It turned to where a frying pan had struck before.</summary>
    [Fact]
    public void A_roar_goes_ahead_whatever_came_before()
    {
        const int FryingPan = 11701, Roar = 907;
        puppet.CastPropSkill(FryingPan, Vector3.UnitZ, 0);
        Loop.Run(1.5);
        // Runs to the side after the frying pan, so its old direction, +Z, is 90° from where the
        // roar should go.
        puppet.Inputindex = DirectionHelper.GetIndex(new(-1, 0));
        Loop.Run(0.6);
        puppet.Inputindex = 0;
        Loop.Run(0.6);
        puppet.CastSkill(Roar, -Vector3.UnitX, 0, "");
        Loop.Run(1.1);
        Assert.InRange(Directions.DegreesBetween(body.GetBodyFront().Flat, -Vector3.UnitX), 0, 30);
    }

    /// <summary>She turned her back on whom she frightened, if her last trick had gone there.</summary>
    [Fact]
    public void A_ghost_howls_ahead_wherever_her_last_trick_went()
    {
        const int Boo = 912;
        // The two kinds of aim are set to opposite directions. If the howl followed the small one,
        // she would end up facing -Z.
        body.AimSkill(-Vector3.UnitZ, isSmall: true);
        body.AimSkill(Vector3.UnitZ, isSmall: false);
        puppet.CastSkill(Boo, Vector3.UnitZ, 0, "");
        Loop.Run(1.1);
        Assert.InRange(Directions.DegreesBetween(body.GetBodyFront().Flat, Vector3.UnitZ), 0, 45);
    }

    /// <summary>Kills make one grow, and the larger ones whirled up into the air and seven metres away.</summary>
    [Theory]
    [InlineData(0.6f)]
    [InlineData(1.5f)]
    [InlineData(1.8f)]
    public void A_pirouette_stays_on_the_spot_at_any_size(float size)
    {
        const int Encore = 903;
        puppet.ExecuteEnlargeEffect(size, 0.2f, HumanController.ForGood);
        Loop.Run(1.5);
        // Measured after growing has ended, so that hips rising with the size don't count as
        // leaving the spot.
        var (start, farthest) = (body.hips.Position, 0f);
        puppet.CastSkill(Encore, Vector3.UnitZ, 0, "");
        for (int tick = 0; tick < 250; tick++)
        {
            Loop.Tick();
            // Keeps the greatest distance, height included, so flying up and coming back down is
            // noticed too.
            farthest = MathF.Max(farthest, Vector3.Distance(body.hips.Position, start));
        }
        Assert.InRange(farthest, 0, 1.5f);
    }

    [Fact]
    public void A_dance_turns_the_body_until_the_stick_moves()
    {
        // The dance is looked up by its animation, so the test doesn't depend on its ID; First
        // throws if there is none.
        puppet._humanActor._actionID = PersonalAnimationStaticData.Instance.Data.First(a => a.animation == "star").ID;
        puppet.CmdHumanActorAction4();
        Loop.Run(0.7);
        Assert.True(puppet.ContainStatus(bsDancing));
        // At least 60° from the direction it started in, so the dance has visibly turned the body
        // while it stayed upright.
        Assert.InRange(Directions.DegreesBetween(body.GetBodyFront(), Vector3.UnitZ), 60, 180);
        Assert.InRange(Tilt, 0, 15);

        puppet.Inputindex = 1;
        Loop.Run(0.5);
        Assert.False(puppet.ContainStatus(bsDancing));
        Assert.True(puppet.ContainStatus(bsRun));
    }

    [Fact]
    public void Who_dances_right_after_a_run_no_longer_runs()
    {
        puppet.Inputindex = 1;
        Loop.Run(0.5);
        // No tick passes between letting go of the stick and dancing, so the dance begins while
        // the puppet still counts as running.
        puppet.Inputindex = 0;
        puppet.CmdHumanActorAction4();
        Loop.Run(0.2);
        Assert.True(puppet.ContainStatus(bsDancing) && !puppet.ContainStatus(bsRun));
    }
}
