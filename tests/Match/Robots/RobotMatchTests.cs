/*
 * Plays simulated matches and checks how the robots behave in them. A Brawl sets up a match from a
 * list of teams, and its puppets are fetched by their place in that list. Most tests wait for the
 * Combat state, switch minds on or off with RunAI, put puppets in place with Stand, and then
 * advance the world by Loop.Tick while they measure a time, a distance or a status. Others leave
 * the mind switched off and ask FirstAgent for a single decision, for which SearchTarget often has
 * to find a rival first. A few check what a robot is given at its creation or at the start of a
 * match.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Navigation;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Net;
using Knockabout.Match.Robots;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Match.Tests.Rules;

namespace Knockabout.Match.Tests.Robots;

public class RobotMatchTests : FreshGame
{
    /// <summary>Nobody helps: they have to find each other, fight, and throw each other off the map.</summary>
    [Fact]
    public void Robots_play_a_match_to_its_end()
    {
        // A set, as the events come many times and only their kinds matter.
        var seen = new HashSet<string>();
        void Punch(uint group, string player) => seen.Add("punch");
        void Hit(uint group, string player) => seen.Add("hit");
        void KnockOut(uint group, string player) => seen.Add("knock-out");
        void Grab(string player) => seen.Add("grab");
        // The events are static and outlive the match, so the handlers are named local functions
        // that can be taken off again below.
        GameEvents.onPlayerPunch += Punch;
        GameEvents.onPlayerPunchHit += Hit;
        GameEvents.onPlayerKnockedUnconscious += KnockOut;
        ActorEvents.OnGrabbedRival += Grab;

        var brawl = new Brawl(GameManager.GameType.TeamLife, 1, 2, 3, 4, 5, 6, 7, 8);
        // Rules may still be null during the first ticks; the pattern then counts the match as not
        // over. After 240 simulated seconds the loop gives up, and the assertion on IsOver fails.
        for (float time = 0; time < 240 && brawl.Rules is not { IsOver: true }; time += Clock.Step) Loop.Tick();

        GameEvents.onPlayerPunch -= Punch;
        GameEvents.onPlayerPunchHit -= Hit;
        GameEvents.onPlayerKnockedUnconscious -= KnockOut;
        ActorEvents.OnGrabbedRival -= Grab;
        Assert.True(brawl.Rules.IsOver);
        Assert.InRange(HumanData.GetPlayers(Brawl.Group).Count(a => !a.GetIsDead()), 0, 1); // the last two may go over the edge together
        // Sorted, as a set promises no order. All four kinds must have occurred, so a match that
        // is won without a single grab fails too.
        Assert.Equal(["grab", "hit", "knock-out", "punch"], seen.Order());
    }

    /// <summary>Behind it nobody would see who strikes.</summary>
    [Fact]
    public void Robots_go_round_a_power_box_and_break_it_quickly()
    {
        var brawl = new Brawl("Map605", GameManager.GameType.TeamLife, 1, 2);
        while (brawl.Rules?.RecentGameState != GameManager.GameState.Combat) Loop.Tick();
        var (robot, other) = (brawl.Puppet(0), brawl.Puppet(1));
        other.RunAI(false);
        other._puppet.Stand(new(6, 0.05f, -3), 0);
        // The box is made at the origin, so the robot starts behind it, on the side away from its
        // rival at Z -3.
        robot._puppet.Stand(new(0.1f, 0.05f, 1.2f), 180);
        var box = NetworkEntityManager.ManualGenerateItem("___TestInteractableBox", default, Quaternion.Identity, Brawl.Group)!;
        box.SetParent(SceneTree.Create("place"));
        // Making the box does not enter it here; the group's props have to be told which power box
        // is the active one.
        GameNetworkManager.Instance.PropsOf(Brawl.Group)!.ActivePropPowerBox = box;

        float time = 0, unseen = 0;
        for (; time < 20 && box.Exists(); time += Clock.Step)
        {
            Loop.Tick();
            // Beyond Z 0.6 the box hides the robot. It starts at 1.2, so some unseen time is
            // unavoidable.
            if (robot.Position.Z > 0.6f) unseen += Clock.Step;
        }
        // A box that is never broken leaves time at about 20 and fails. The lower limit also
        // rejects one that breaks almost at once.
        Assert.InRange(time, 3, 12);
        Assert.InRange(unseen, 0, 3);
    }

    /// <summary>The first of two, whose mind runs, and the other one, whose doesn't; neither has touched the other yet.</summary>
    static (HumanController, HumanController) Waiting(Brawl brawl)
    {
        while (brawl.Rules?.RecentGameState != GameManager.GameState.Combat) Loop.Tick();
        var (robot, other) = (brawl.Puppet(0), brawl.Puppet(1));
        robot.RunAI(false);
        other.RunAI(false);
        // With both minds off, the puppets get two seconds to come to rest before the first one is
        // let loose.
        Loop.Run(2);
        robot.RunAI(true);
        return (robot, other);
    }

    /// <summary>They used to stop twice a second, to think, and never got up speed. Later their legs walked under a body that sprinted, which cost them no breath.</summary>
    [Fact]
    public void Robots_run_to_their_rival_without_a_stop()
    {
        var brawl = new Brawl("Map605", GameManager.GameType.TeamLife, 1, 2);
        var (robot, other) = Waiting(brawl);
        other._puppet.Stand(new(2.5f, 0.05f, -1.5f), 0);
        robot._puppet.Stand(new(-2.5f, 0.05f, -1.5f), 90);
        // Getting up speed takes a moment, which must not count as the slowest one.
        Loop.Run(0.7);
        float slowest = float.MaxValue;
        // Ends at a distance of 1.8, before the robot has reason to slow down for the fight.
        for (float time = 0; time < 4 && Vector3.Distance(robot.Position, other.Position) > 1.8f; time += Clock.Step)
        {
            Loop.Tick();
            // Both stand at Z -1.5 with the rival towards positive X, so the X part alone is the
            // speed of approach; a halt or a detour lowers it.
            slowest = MathF.Min(slowest, robot._interactionSystem.ball.Velocity.X);
        }
        // Had the loop not run at all, slowest would still be MaxValue and fail here.
        Assert.InRange(slowest, 2, 5);
        // The upper limit of 98 demands that the run has cost stamina, the lower one that it has
        // not used up more than about half.
        Assert.InRange(robot.GetStamina(), 50, 98);
    }

    /// <summary>Only whoever falls off the map has to.</summary>
    [Fact]
    public void Robots_that_fall_past_a_shelf_do_not_hang_on_to_it()
    {
        var brawl = new Brawl("Map605", GameManager.GameType.TeamLife, 1, 2);
        while (brawl.Rules?.RecentGameState != GameManager.GameState.Combat) Loop.Tick();
        Loop.Run(2);
        brawl.Puppet(0)._puppet.Stand(new(5.4f, 1.1f, 1.85f), 0);
        float hanging = 0;
        for (float time = 0; time < 3; time += Clock.Step)
        {
            Loop.Tick();
            // Grabbing counts only while no rival is held, as wrestling with the other robot,
            // whose mind runs too, is allowed.
            if (brawl.Puppet(0) is { HeldRival: null } robot && robot.IsGrabbing()) hanging += Clock.Step;
        }
        // A short touch in passing is tolerated, up to 0.3 seconds in all.
        Assert.InRange(hanging, 0, 0.3f);
    }

    /// <summary>They jumped off the edge again before they were up, and fell.</summary>
    [Theory]
    [InlineData(-5, -5.3f, 0)]
    [InlineData(6, -5.3f, 90)]
    [InlineData(7.5f, -2, 90)]
    public void Robots_that_go_over_the_edge_pull_themselves_up(float x, float z, float turn)
    {
        var brawl = new Brawl("Map605", GameManager.GameType.TeamLife, 1, 2);
        while (brawl.Rules?.RecentGameState != GameManager.GameState.Combat) Loop.Tick();
        var (robot, other) = (brawl.Puppet(0), brawl.Puppet(1));
        other.RunAI(false);
        robot.RunAI(false);
        Loop.Run(1.5);
        // The mind has to run before the robot is put at the edge, since it must react to the fall
        // at once.
        robot.RunAI(true);
        other._puppet.Stand(new(-3, 0.05f, -1), 0);
        robot._puppet.Stand(new(x, 0.2f, z), turn);
        Loop.Run(4);
        // Not being dead is not enough: a robot that is still falling is alive as well, but lies
        // below this range.
        Assert.InRange(robot.Position.Y, 0.3f, 2);
        Assert.False(robot._humanActor.GetIsDead());
    }

    /// <summary>Its hands went for whoever stood beside it.</summary>
    [Fact]
    public void A_robot_climbs_a_shelf_beside_a_friend()
    {
        // Teams in the order of the puppets: the first and the third are friends, the second is
        // the rival.
        var brawl = new Brawl("Map103_VikingsBoat", GameManager.GameType.TeamLife, 1, 2, 1);
        while (brawl.Rules?.RecentGameState != GameManager.GameState.Combat) Loop.Tick();
        var (robot, rival, friend) = (brawl.Puppet(0), brawl.Puppet(1), brawl.Puppet(2));
        rival.RunAI(false);
        friend.RunAI(false);
        // The rival stands up on the shelf, which gives the robot below a reason to climb; the
        // friend is put one unit to its side.
        rival._puppet.Stand(new(4, 1.5f, 3.2f), 0);
        friend._puppet.Stand(new(4.9f, 0.05f, 1.5f), 0);
        robot._puppet.Stand(new(3.9f, 0.05f, 0.8f), 0);

        float time = 0;
        // A height of 1.3 is reached only by getting up, as the robot starts at 0.05. The loop
        // runs on to 10, so a failure shows by how much the limit of 5 was missed.
        for (; time < 10 && robot.Position.Y < 1.3f; time += Clock.Step) Loop.Tick();
        Assert.InRange(time, 0, 5);
    }

    /// <summary>A newcomer lost both lives of the first match to the robot on their own side.</summary>
    [Fact]
    public void A_robot_keeps_its_hammer_from_the_player_on_its_side()
    {
        var brawl = new Brawl("Map501", GameManager.GameType.TeamLife, 1, 1, 2);
        while (brawl.Rules?.RecentGameState != GameManager.GameState.Combat) Loop.Tick();
        var (robot, player, rival) = (brawl.Puppet(0), brawl.Puppet(1), brawl.Puppet(2));
        // Stage 0 makes this puppet count as a person's and not as a robot's, which the robot's
        // consideration depends on.
        player._humanActor.SetAIStage(0);
        player.RunAI(false);
        rival.RunAI(false);
        // All three stand in one line with the player between robot and rival, only 1.2 from the
        // rival, so a careless swing would strike both.
        robot._puppet.Stand(new(-4, 0.1f, 0), 90);
        player._puppet.Stand(new(0, 0.1f, 0), 0);
        rival._puppet.Stand(new(1.2f, 0.1f, 0), 0);
        Assert.True(robot.PickUpTargetProp(130100, "test"));
        for (float time = 0; time < 8; time += Clock.Step)
        {
            Loop.Tick();
            // Looked at after each tick and not just at the end, so that an entry which is dropped
            // again later is noticed too.
            Assert.Empty(player._humanActor.hitterInfoList);
        }
    }

    /// <summary>It ran from the player and over the edge, as nothing else could turn it.</summary>
    [Fact]
    public void A_robot_with_a_hammer_does_not_run_off_the_map_before_the_player_on_its_side()
    {
        const float far = 4;
        // SinCos returns the sine first, hence z before x. Fourteen twelfths of a turn are one
        // full turn and 60 degrees, so x is 0.5 and z about 0.87.
        var (z, x) = MathF.SinCos(14 * MathF.Tau / 12);
        var brawl = new Brawl("Map605", GameManager.GameType.TeamLife, 1, 1, 2);
        while (brawl.Rules?.RecentGameState != GameManager.GameState.Combat) Loop.Tick();
        var (robot, player, rival) = (brawl.Puppet(0), brawl.Puppet(1), brawl.Puppet(2));
        player._humanActor.SetAIStage(0);
        foreach (var puppet in new[] { robot, player, rival }) puppet.RunAI(false);
        // With these numbers the robot stands at about (2, 2.6), the player further in at (1.15,
        // 1.39) and the rival at (-2, 2.6), so whoever flees from the player heads outwards.
        robot._puppet.Stand(new(x * far, 0.1f, z * (far - 1)), 90);
        player._puppet.Stand(new(x * (far - 1.7f), 0.1f, z * (far - 2.4f)), 0);
        rival._puppet.Stand(new(-x * far, 0.1f, z * (far - 1)), 0);
        Assert.True(robot.PickUpTargetProp(30100, "test"));
        Loop.Run(0.5);
        // The hammer is already in use when the mind takes over, so the test begins in the midst
        // of the swing.
        robot.UseProp();
        Loop.Run(0.5);
        robot.RunAI(true);
        for (float time = 0; time < 8; time += Clock.Step)
        {
            // The player keeps walking straight at the robot, and thereby goes on driving it.
            var way = (robot.Position - player.Position).Flat.Unit;
            // Feels for ground one unit ahead of the player. Without any the input becomes 0, lest
            // the player walk off the map and the chase end early.
            bool isSafe = PhysicsQueries.Ray(player.Position + way, -Vector3.UnitY, 1.5f, Layers.Mask("Ground"), out _);
            player.Inputindex = isSafe ? DirectionHelper.GetIndex(new(way.X, way.Z)) : (byte)0;
            Loop.Tick();
            Assert.InRange(robot.Position.Y, -1, 5);
        }
    }

    /// <summary>They carried drinks and spring shoes about as long as the player stayed close.</summary>
    [Theory]
    [InlineData(30100, TreeStatus.Failure)]     // a hammer
    [InlineData(30300, TreeStatus.Success)]     // spring shoes
    public void Beside_the_player_on_its_side_a_robot_keeps_only_hammers_in_its_pocket(int prop, TreeStatus expected)
    {
        var brawl = new Brawl("Map501", GameManager.GameType.TeamLife, 1, 1, 2);
        var (robot, player) = Waiting(brawl);
        // Waiting has left this mind running; it is stopped so that nothing but the call below can
        // use up the prop.
        robot.RunAI(false);
        player._humanActor.SetAIStage(0);
        player._puppet.Stand(new(0, 0.1f, 0), 0);
        robot._puppet.Stand(new(1.5f, 0.1f, 0), 0);
        Loop.Run(0.5);
        Assert.True(robot.PickUpTargetProp(prop, "test"));
        var mind = robot.Owner.Get<FirstAgent>()!;
        // UseProp goes by the kind of prop the mind has noted, and with the mind off nobody else
        // notes it.
        mind.SetPropType();
        // Failure means that the prop stays in the pocket, Success that it is used.
        Assert.Equal(expected, mind.UseProp());
    }

    /// <summary>Whoever has a rival before it and an edge behind it gets out on the run, with whatever it carries.</summary>
    [Theory]
    [InlineData(10100)]     // a bomb
    [InlineData(20100)]     // a peel
    [InlineData(30200)]     // a gun
    [InlineData(30600)]     // a launcher, whose rockets would blow it off the map
    public void Robots_with_something_in_hand_do_not_stay_in_a_corner(int prop)
    {
        var brawl = new Brawl("Map501", GameManager.GameType.TeamLife, 1, 2);
        while (brawl.Rules?.RecentGameState != GameManager.GameState.Combat) Loop.Tick();
        Loop.Run(2);
        var (robot, other) = (brawl.Puppet(0), brawl.Puppet(1));
        other.RunAI(false);
        var corner = new Vector3(6.2f, 0.1f, -3);
        robot._puppet.Stand(corner, 0);
        // The rival stands 1.5 towards the middle and so blocks the straight way out of the
        // corner.
        other._puppet.Stand(corner - Vector3.UnitX * 1.5f, 0);
        Assert.True(robot.PickUpTargetProp(prop, "test"));
        float away = 0;
        for (float time = 0; time < 4; time += Clock.Step)
        {
            Loop.Tick();
            // Keeps the greatest distance, as a robot that has got out may well come back within
            // the four seconds. Height is left out, so that a jump does not count.
            away = Math.Max(away, (robot.Position - corner).Flat.Length());
        }
        // Less than 1.5 means it stayed in the corner, more than 10 that it was flung away.
        Assert.InRange(away, 1.5f, 10);
    }

    /// <summary>One blast after the other kept them on the ground for up to fifteen seconds.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Robots_keep_their_bombs_while_the_rival_lies_there(bool liesThere)
    {
        var (robot, rival) = Waiting(new Brawl("Map501", GameManager.GameType.TeamLife, 1, 2));
        rival._puppet.Stand(new(-2, 0.05f, 0), 0);
        robot._puppet.Stand(new(2, 0.05f, 0), -90);
        Assert.True(robot.PickUpTargetProp(10100, "test"));
        bool isTakenOut = false;
        for (float time = 0; time < 6; time += Clock.Step)
        {
            // Renewed before each tick, so that the rival does not get its balance back during the
            // test.
            if (liesThere) rival.SetIsOffBalance(0.1f);
            Loop.Tick();
            // The status may pass before the loop ends, so one sighting is kept.
            isTakenOut |= robot.ContainStatus(BaseStatus.bsPrepareThrowProp);
        }
        // The case with a standing rival proves that the bomb would otherwise be taken out;
        // without it a robot that ignores bombs would pass.
        Assert.Equal(!liesThere, isTakenOut);
    }

    /// <summary>Up there it would only stand and shoot.</summary>
    [Fact]
    public void A_robot_with_a_gun_comes_down_from_a_shelf()
    {
        var brawl = new Brawl("Map103_VikingsBoat", GameManager.GameType.TeamLife, 1, 2);
        while (brawl.Rules?.RecentGameState != GameManager.GameState.Combat) Loop.Tick();
        var (robot, rival) = (brawl.Puppet(0), brawl.Puppet(1));
        rival.RunAI(false);
        rival._puppet.Stand(new(-1.5f, 0.05f, 0), 0);
        robot._puppet.Stand(new(3.5f, 1.5f, 3.2f), 180);
        Assert.True(robot.PickUpTargetProp(30200, "gun_"));

        // One tick lets the placing and the pick-up take effect before the height is read;
        // otherwise the loop could end before it has begun.
        Loop.Tick();
        float time = 0;
        for (; time < 10 && robot.Position.Y > 1; time += Clock.Step) Loop.Tick();
        Assert.InRange(time, 0, 4.5f);
    }

    /// <summary>They carried them to the same few places, until they woke, or flung them across the arena.</summary>
    [Theory]
    [InlineData("Map114_LeiT", 0, 0, 1)]
    [InlineData("Map114_LeiT", -2.9f, 2, 1)]
    [InlineData("Map501", -3.5f, -1.5f, 1)]
    [InlineData("Map605", 2, -1, 1)]
    [InlineData("Map605", 2, -1, 1.5f)]     // after five kills
    public void A_robot_throws_a_sleeper_off_the_map_at_once(string map, float x, float z, float size)
    {
        var brawl = new Brawl(map, GameManager.GameType.TeamLife, 1, 2);
        var (robot, sleeper) = Waiting(brawl);
        // Enlarged before anybody is placed, and for good, so that the effect cannot run out while
        // the sleeper is carried.
        if (size > 1) robot.ExecuteEnlargeEffect(size, 0.3f, HumanController.ForGood);
        sleeper._puppet.Stand(new(x, 0.05f, z), 0);
        robot._puppet.Stand(new(x + 1.5f, 0.05f, z), -90);
        sleeper._humanActor.KnockOut();
        float time = 0;
        // Below -1 the sleeper is past the edge, so the time covers walking up, lifting, carrying
        // and throwing.
        for (; time < 12 && sleeper.Position.Y > -1; time += Clock.Step) Loop.Tick();
        // A fall within the first second fails as well, as no robot can have carried the sleeper
        // by then.
        Assert.InRange(time, 1, 7);
    }

    /// <summary>They stood about until he had hit the ground far below.</summary>
    [Fact]
    public void Robots_cheer_from_the_moment_in_which_the_last_rival_falls()
    {
        var brawl = new Brawl("Map501", GameManager.GameType.TeamLife, 1, 1, 2);
        while (brawl.Rules?.RecentGameState != GameManager.GameState.Combat) Loop.Tick();
        Loop.Run(2);
        var (winner, rival) = (brawl.Puppet(0).Owner.Get<FirstAgent>()!, brawl.Puppet(2));
        // The answer before the fall is checked too, else a mind that always cheers would pass.
        Assert.Equal(TreeStatus.Failure, winner.HasWon());
        // Far outside the arena and 3 high, so the rival starts to fall at once but is still on
        // the way down 0.3 seconds later.
        rival._puppet.Stand(new(30, 3, 30), 0);
        Loop.Run(0.3);
        // Shows that the victory below is drawn from the fall and not from the death.
        Assert.False(rival._humanActor.GetIsDead());
        Assert.Equal(TreeStatus.Success, winner.HasWon());
    }

    /// <summary>Else a player's friends lose to the weakest as often as to good ones.</summary>
    [Fact]
    public void Weak_robots_strike_others_less_hard()
    {
        // Takes the second puppet, whose mind is off, so that each Dive comes from this test
        // alone.
        var (_, robot) = Waiting(new Brawl("Map605", GameManager.GameType.TeamLife, 1, 2));
        var mind = robot.Owner.Get<FirstAgent>()!;
        Assert.Equal(TreeStatus.Success, mind.SearchTarget(40, 1));
        // The same robot is set up anew for each level and dives once. The force is read right
        // after its own dive, before the next level overwrites it.
        float[] forces = [.. new[] { 1, 2, 3, 4 }.Select(level =>
        {
            mind.InitializeAI(robot, Brawl.Group, robot.GetActorUID(), level, 0);
            mind.Dive();
            return robot._humanActor.Earnest;
        })];
        // Demands strictly rising forces: two equal ones would be merged by Distinct and leave a
        // shorter list.
        Assert.Equal(forces.Distinct().Order(), forces);
    }

    /// <summary>They woke up whoever only stands there by a full blow, and struck down by it whoever ran away, too.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(3, false)]
    public void Who_runs_away_is_not_struck_as_somebody_who_only_stands_there(float speed, bool isFull)
    {
        var (person, robot) = Waiting(new Brawl("Map605", GameManager.GameType.TeamLife, 1, 2));
        person.RunAI(false);
        person._humanActor.SetAIStage(0);
        // Nine seconds without a move make the person somebody who only stands there.
        Loop.Run(9);
        var mind = robot.Owner.Get<FirstAgent>()!;
        Assert.Equal(TreeStatus.Success, mind.SearchTarget(40, 1));
        // Set right before the dive, with no tick in between, so that neither friction nor
        // steering changes the speed. It points away from the robot, as in flight.
        person._interactionSystem.hips.body.Velocity = (person.Position - robot.Position).Flat.Unit * speed;
        mind.Dive();
        // A ratio of exactly 1 is the full blow; whoever runs at a speed of 3 must get another
        // one.
        Assert.Equal(isFull, robot.GetAIDamageRatio() == 1);
    }

    /// <summary>Two friends who only ran about were struck off the edge one after the other, and where everybody has bombs blown off it together.</summary>
    [Theory]
    [InlineData(GameManager.GameType.TeamLife, -1, 0, TreeStatus.Success)]
    [InlineData(GameManager.GameType.TeamLife, -4.5f, 0, TreeStatus.Failure)]     // at the edge
    [InlineData(GameManager.GameType.TeamLife, -4.5f, 1, TreeStatus.Success)]     // who has thrown off somebody can take it
    [InlineData(GameManager.GameType.TeamBombMatch, -1, 0, TreeStatus.Success)]
    [InlineData(GameManager.GameType.TeamBombMatch, -4.5f, 0, TreeStatus.Failure)]
    [InlineData(GameManager.GameType.TeamBombMatch, -4.5f, 1, TreeStatus.Success)]
    public void Robots_send_nobody_off_the_map_who_has_just_come(GameManager.GameType type, float z, int thrownOff, TreeStatus expected)
    {
        var (person, robot) = Waiting(new Brawl("Map605", type, 1, 2));
        person.RunAI(false);
        person._humanActor.SetAIStage(0);
        // Must be set before the decision: at Z -4.5 a score of 0 yields Failure, and 1 yields
        // Success.
        person._humanActor._killScore = thrownOff;
        person._puppet.Stand(new(-3, 0.05f, z), 0);
        // The robot stands one unit further in and looks towards the edge, so its blow would drive
        // the person outwards.
        robot._puppet.Stand(new(-3, 0.05f, z + 1), 180);
        Loop.Run(21);
        var mind = robot.Owner.Get<FirstAgent>()!;
        Assert.Equal(TreeStatus.Success, mind.SearchTarget(40, 1));
        // In a bomb match the question is whether the mind leaves the rival room, elsewhere
        // whether it punches; both answer Failure for somebody to be spared.
        Assert.Equal(expected, type == GameManager.GameType.TeamBombMatch ? mind.LeavesRoom() : mind.Punch());
    }

    /// <summary>On a small box weak ones struck as fast as they could.</summary>
    [Fact]
    public void A_robot_pauses_between_blows_also_where_there_is_no_room_to_walk()
    {
        var (robot, _) = Waiting(new Brawl("Map605", GameManager.GameType.TeamLife, 1, 2));
        robot.RunAI(false);
        var mind = robot.Owner.Get<FirstAgent>()!;
        Assert.Equal(TreeStatus.Success, mind.SearchTarget(40, 1));
        // Without the surface there is nowhere to walk, as on a small box.
        SceneTree.FindAny<NavmeshSurface>()!.Owner.Destroy();
        // Running means that the pause goes on. An immediate end would let the next blow follow at
        // once.
        Assert.Equal(TreeStatus.Running, mind.Circle(40, 400));
    }

    /// <summary>Between two looks at the ground robots took the rising soap for a step. At the sides it also tilts, which they learn at the next look.</summary>
    [Fact]
    public void In_the_middle_of_a_flood_robots_know_at_any_time_how_high_their_ground_is()
    {
        var (robot, _) = Waiting(new Brawl("Map103_VikingsBoat", GameManager.GameType.TeamLife, 1, 2));
        var agent = robot.Owner.Get<NavmeshAgent>()!;
        float most = 0, highest = 0;
        for (float time = 0; time < 20; time += Clock.Step)
        {
            Loop.Tick();
            // Measures the real height of the soap in the middle, by a ray from 2 down to -1, as a
            // standard for what the agent believes.
            Assert.True(PhysicsQueries.Ray(new(0, 2, 0.9f), -Vector3.UnitY, 3, Layers.Mask("Ground"), out var soap));
            Assert.True(agent.Sample(soap.Point, 0.5f, Areas.All, out var found));
            (most, highest) = (MathF.Max(most, MathF.Abs(found.Y - soap.Point.Y)), MathF.Max(highest, soap.Point.Y));
        }
        // Proves that the flood came at all; over dry ground the check of the difference would say
        // nothing.
        Assert.InRange(highest, 0.3f, 1);
        Assert.InRange(most, 0, 0.02f);
    }

    /// <summary>It jumped at the same shelf again and again.</summary>
    [Fact]
    public void Up_on_a_shelf_a_rival_is_in_reach_only_of_a_jet_pack_that_is_ready()
    {
        var brawl = new Brawl("Map103_VikingsBoat", GameManager.GameType.TeamLife, 1, 2);
        var (robot, rival) = Waiting(brawl);
        // Swaps what Waiting has set up: the robot under test is only asked, while the rival's
        // mind runs.
        robot.RunAI(false);
        rival.RunAI(true);
        rival._puppet.Stand(new(3.5f, 1.5f, 3.2f), 180);
        robot._puppet.Stand(new(-1.5f, 0.05f, 0), 0);
        robot.AddStatus(BaseStatus.ssJetPack);
        Loop.Tick();
        var mind = robot.Owner.Get<FirstAgent>()!;
        Assert.Equal(TreeStatus.Success, mind.SearchTarget(40, 1));
        Assert.Equal(TreeStatus.Failure, mind.IsRivalOutOfReach());
        // The dive uses the jet pack, so that the same rival at the same place is out of reach
        // afterwards.
        mind.Dive();
        Assert.Equal(TreeStatus.Success, mind.IsRivalOutOfReach());
    }

    /// <summary>
    /// Two robots a side have 200 simulated seconds for the first goal. The loop ends with the tick
    /// in which it falls, so a count of 2 would mean that one goal was reported twice.
    /// </summary>
    [Fact]
    public void Robots_score_goals()
    {
        int goals = 0;
        void Count(uint group, string player, uint team) => goals++;
        GameEvents.onPlayerFootballMatchScoreAGoal += Count;

        _ = new Brawl("Map502", GameManager.GameType.TeamFootBallMatch, 1, 1, 2, 2);
        for (float time = 0; time < 200 && goals == 0; time += Clock.Step) Loop.Tick();

        GameEvents.onPlayerFootballMatchScoreAGoal -= Count;
        Assert.Equal(1, goals);
    }

    /// <summary>
    /// Whether somebody has energy depends on the kind of match and on who they are: the first row
    /// gives it to all four, the second to the player alone, and the bomb match to nobody.
    /// </summary>
    [Theory]
    [InlineData(GameManager.GameType.TeamLife, false, true, true)]
    [InlineData(GameManager.GameType.TeamLife, true, true, false)]
    [InlineData(GameManager.GameType.TeamBombMatch, false, false, false)]
    public void Everybody_has_half_a_great_skill_in_store_but_not_the_robots_of_beginners(GameManager.GameType type, bool isForBeginner, bool hasPlayer, bool haveRobots)
    {
        var brawl = new Brawl(type, 1, 1, 2, 2);
        UISinglePlayerData.IsForBeginner = isForBeginner;
        // The first actor becomes the player during the countdown, since the store has been filled
        // by the time Combat begins.
        brawl.Until(GameManager.GameState.CountDown)[0]._aiStage = 0;
        brawl.Until(GameManager.GameState.Combat);
        Assert.Equal([hasPlayer, haveRobots, haveRobots, haveRobots], HumanData.GetPlayers(Brawl.Group).Select(actor => actor._energy > 0));
    }

    /// <summary>
    /// The same stage can give different pauses: 3 means 300 against the player and 200 beside
    /// them. Stage 888 keeps its 800 even on the player's side.
    /// </summary>
    [Theory]
    [InlineData(3, 2, 1, 300)]     // a rival's robot plays as ordered
    [InlineData(3, 1, 1, 200)]     // one at the player's side plays its best
    [InlineData(3, 0, 0, 300)]     // without teams nobody is
    [InlineData(42, 2, 1, 200)]
    [InlineData(888, 1, 1, 800)]
    public void The_stage_decides_how_quick_a_robot_is(int stage, uint team, uint mine, float pause)
    {
        Bout.Begin(MatchKind.Party);
        // The player's team has to be known before the robot is created, as its pause depends on
        // whether both are on one side.
        HumanData.SetCurrentPlayerGroupIDAndUID(1, "me", mine);
        NetworkEntityManager.CreateCharacter(new HumanActor(1, "robot", "robot", 10001, team, 2, aiStage: stage), default);
        Assert.Equal(pause, SceneTree.FindAny<FirstAgent>()!.levelActionCD);
    }
}
