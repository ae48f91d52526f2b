/*
 * Plays football matches on Map502 and checks the ball, the goals, the kick-off and what players
 * keep through them. Tests that need moving bodies run the loop for some seconds, while those
 * about rules use Brawl.Until, which switches the bodies off as it returns. Goals come about in
 * two ways: the ball is put into a goal after a Touch that names the scorer, or
 * onPlayerFootballMatchScoreAGoal is raised by hand. A goal leads to a new kick-off with new
 * puppets, so a puppet is looked up again by its number afterwards. Handlers on the static events
 * are taken off again within the test.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Skills;
using Knockabout.Protocol;

namespace Knockabout.Match.Tests.Rules;

public class FootballTests : FreshGame
{
    [Fact]
    public void Whoever_has_just_touched_the_ball_kicks_it_with_the_main_button()
    {
        var brawl = new Brawl("Map502", GameManager.GameType.TeamFootBallMatch, 1, 2);
        Loop.Run(6);
        var (player, ball) = (brawl.Puppet(0), SceneTree.FindAny<Football>()!);
        foreach (int both in (int[])[0, 1]) brawl.Puppet(both).RunAI(false);
        player.HumanActorMainActionUp(); // whatever the robot had in mind
        Loop.Run(0.5);
        player.ControlBall(ball);
        player.HumanActorMainActionDown();
        Loop.Tick();
        Assert.InRange(ball.Get<Body>()!.Velocity.Flat.Length(), 8, 12);
        Assert.False(player.ContainStatus(BaseStatus.ssControlBall));
        ball.Get<Body>()!.Velocity = default; // or it may be a goal
        player.HumanActorMainActionUp();
        player.ControlBall(ball);
        // Control of the ball wears off within 0.6 seconds, and then the same button starts a
        // punch instead of a kick.
        Loop.Run(0.6);
        player.HumanActorMainActionDown();
        Assert.True(player.IsPunchingProcess());
    }

    [Fact]
    public void Whoever_sleeps_beside_the_ball_can_punch_themselves_awake()
    {
        var brawl = new Brawl("Map502", GameManager.GameType.TeamFootBallMatch, 1, 2);
        Loop.Run(6);
        var player = brawl.Puppet(0);
        player.RunAI(false);
        player.HumanActorMainActionUp();
        player._humanActor.KnockOut();
        player.ControlBall(SceneTree.FindAny<Football>()!);
        // Starts from zero, so that any rise below comes from this one press, although the ball
        // was touched after the knock-out.
        player._humanActor._currentHumanInputRate = 0;
        player.HumanActorMainActionDown();
        Assert.True(player._humanActor._currentHumanInputRate > 0);
    }

    /// <summary>The white ball swept them into a pocket while they waited for the whistle.</summary>
    [Theory]
    [InlineData(5.37f)] // somebody kicked the ball in the moment before it came back, and it rolled on
    [InlineData(6.4f)] // it came right after the whistle, and took the ball along
    [InlineData(7.6f)]
    [InlineData(8.5f)]
    [InlineData(9.05f)] // it lay in the middle as the ball came back, and took it along
    [InlineData(9.2f)]
    public void Nobody_is_rolled_over_at_the_kick_off(float goal)
    {
        // Ten players, five a side, so that many places around the middle are taken.
        var brawl = new Brawl("Map502", GameManager.GameType.TeamFootBallMatch, 1, 2, 1, 2, 1, 2, 1, 2, 1, 2);
        while (ArenaStage.Current is not { } stage || stage.Seconds < goal) Loop.Tick();
        GameEvents.onPlayerFootballMatchScoreAGoal?.Invoke(Brawl.Group, "A", 1);
        // A goal replaces the puppets. The old one is kept to notice when the lookup yields
        // another, and one more tick passes before the places are noted.
        var before = brawl.Puppet(0);
        while (brawl.Puppet(0) == before || !brawl.Puppet(0).Exists()) Loop.Tick();
        Loop.Tick();
        var places = Enumerable.Range(0, 10).Select(i => brawl.Puppet(i).Position).ToArray();
        while (!brawl.Puppet(0).AllowInput) Loop.Tick();
        Assert.Null(ArenaStage.Current.WhatComesTo(ArenaStage.Current.Plan.KickOff + Vector3.UnitY * 0.4f, 1));
        // From their new places until input is allowed, nobody may have been moved more than 0.8
        // along the ground.
        Assert.All(places.Index(), place => Assert.InRange(Vector3.Distance(place.Item.Flat, brawl.Puppet(place.Index).Position.Flat), 0, 0.8f));
        // Measured from the arena's origin, not from Plan.KickOff.
        Assert.InRange(SceneTree.FindAny<Football>()!.Owner.Position.Flat.Length(), 0, 0.5f);
    }

    /// <summary>Whoever held it over their head could walk into the goal with it.</summary>
    [Fact]
    public void Nobody_picks_up_the_ball()
    {
        var brawl = new Brawl("Map502", GameManager.GameType.TeamFootBallMatch, 1, 2);
        Loop.Run(6);
        var (player, other, ball) = (brawl.Puppet(0), brawl.Puppet(1), SceneTree.FindAny<Football>()!);
        foreach (int both in (int[])[0, 1]) brawl.Puppet(both).RunAI(false);
        // With the rival five units away, what is grabbed below could only be the ball.
        other._puppet.Stand(player.Position.Flat + new Vector3(0, 0, 5), 0);
        Loop.Run(1);
        bool isHeld = false;
        player.HumanActorAction2Down();
        // The button stays down for all 150 ticks. At ticks 0, 50 and 100 the ball is laid before
        // the hips again, at rest, which makes three chances to grab it.
        for (int tick = 0; tick < 150; tick++)
        {
            if (tick % 50 == 0)
            {
                ball.Owner.Position = player.HipsPoint() + player._interactionSystem.GetBodyFront().Flat.Unit * 0.9f;
                ball.Get<Body>()!.Velocity = default;
            }
            Loop.Tick();
            // Gathers over all ticks, so a grab that lasts for just one is noticed as well.
            isHeld |= player.IsGrabbing();
        }
        Assert.False(isHeld);
    }

    /// <summary>Or the aim would be gone with the ball, and the bomb go off in the hands.</summary>
    [Fact]
    public void Whoever_touches_the_ball_can_still_throw_a_bomb()
    {
        var brawl = new Brawl("Map502", GameManager.GameType.TeamFootBallMatch, 1, 2);
        Loop.Run(6);
        var player = brawl.Puppet(0);
        player.RunAI(false);
        Loop.Run(0.5);
        player.RemoveAllStatus();
        player.AddStatus(BaseStatus.bsNormal);
        Assert.True(player.PickUpTargetProp(10100, "bomb"));
        player.CmdHumanActorAction6();
        Assert.True(player.ContainStatus(BaseStatus.bsPrepareThrowProp));
        bool canAim = true;
        // Assigned, not added, hence set back to null below. The last call counts: canAim stays
        // true unless the stick is hidden after the bomb was readied.
        FightEvents.OnShowItemAnalogStick = (isShown, _, _) => canAim = isShown;
        player.ControlBall(SceneTree.FindAny<Football>()!);
        // Long enough for the control of the ball to end, so its end must not hide the stick
        // either.
        Loop.Run(0.6);
        FightEvents.OnShowItemAnalogStick = null;
        Assert.True(canAim);
    }

    [Fact]
    public void A_ball_in_the_goal_counts_for_the_goals_team_and_comes_back_for_the_kick_off()
    {
        var brawl = new Brawl("Map502", GameManager.GameType.TeamFootBallMatch, 1, 2).Until(GameManager.GameState.Combat);
        var ball = SceneTree.FindAny<Football>()!;
        // A list rather than a flag, so that a goal counted twice would show.
        var scored = new List<(string, uint)>();
        void Count(uint group, string player, uint team) => scored.Add((player, team));
        GameEvents.onPlayerFootballMatchScoreAGoal += Count;
        ball.Touch(brawl.Puppet(0));
        // A goal's Team is the one that scores by it, not the one that guards it: A plays for team
        // 1 and gets the point here.
        ball.Owner.Position = ArenaStage.Current!.Plan.Goals.Find(g => g.Team == 1)!.Middle;

        Loop.Tick();
        GameEvents.onPlayerFootballMatchScoreAGoal -= Count;
        Assert.Equal([("A", 1u)], scored);
        // Goals are kept in the kill score.
        Assert.Equal(1, brawl[0].GetKillScore());

        Loop.Run(4);
        ball.Touch(brawl.Puppet(0));
        // Nobody listens for goals any more; this part only checks that the ball is fetched from
        // the net within the next second.
        ball.Owner.Position = ArenaStage.Current.Plan.Goals[0].Middle; // a bomb has thrown it there before the kick-off
        Loop.Run(1);
        Assert.InRange((ball.Position - ArenaStage.Current.Plan.KickOff).Length(), 0, 1.5f);
    }

    /// <summary>It bounced out, they played on, and the next goal didn't count.</summary>
    [Fact]
    public void After_a_goal_the_ball_stays_in_the_net()
    {
        var brawl = new Brawl("Map502", GameManager.GameType.TeamFootBallMatch, 1, 2).Until(GameManager.GameState.Combat);
        var (ball, goal) = (SceneTree.FindAny<Football>()!, ArenaStage.Current!.Plan.Goals.Find(g => g.Team == 1)!);
        ball.Touch(brawl.Puppet(0));
        ball.Owner.Position = goal.Middle;
        Loop.Tick();
        for (int kick = 0; kick < 4; kick++)
        {
            // Shoots from the goal towards the middle at speed 12. Unhindered it would be some 6
            // units away after half a second, but no more than 1 is allowed.
            ball.Get<Body>()!.Velocity = -goal.Middle.Flat.Unit * 12;
            Loop.Run(0.5);
            Assert.InRange(Vector3.Distance(ball.Position.Flat, goal.Middle.Flat), 0, 1);
        }
    }

    /// <summary>They had pressed in the second before the whistle, and saw nothing for it.</summary>
    [Fact]
    public void A_great_skill_between_goal_and_kick_off_costs_nothing()
    {
        var brawl = new Brawl("Map502", GameManager.GameType.TeamFootBallMatch, 1, 2).Until(GameManager.GameState.Combat);
        foreach (int both in (int[])[0, 1]) brawl.Puppet(both).RunAI(false);
        // Energy belongs to the actor, not to the puppet, and so outlasts the change of puppets at
        // the kick-off.
        brawl[0]._energy = brawl[0]._maxEnergy;
        GameEvents.onPlayerFootballMatchScoreAGoal?.Invoke(Brawl.Group, "A", 1);
        Loop.Run(2.6);
        var caster = brawl.Puppet(0);
        caster.HumanActorAction8Up();
        Loop.Run(0.1);
        // Shows that the skill was really cast and paid for; otherwise the last check would pass
        // without any refund.
        Assert.False(brawl[0].EnergyIsFull());
        while (caster.Exists()) Loop.Tick();
        Assert.True(brawl[0].EnergyIsFull());
    }

    /// <summary>On the rim of a pocket it lay for twenty seconds, and six players looked at it.</summary>
    [Theory]
    [InlineData(1.2f, 3.5f, true)]
    [InlineData(1.2f, 3.5f, true, false)] // the white ball had rolled it there
    [InlineData(0.5f, 5, false)] // somebody is on the way
    [InlineData(0.5f, 10.5f, true)]
    [InlineData(0.5f, 3.5f, true, true, 7.2f, -4.4f)] // beside a pocket
    public void A_ball_that_lies_in_vain_comes_back_to_the_middle(float height, float seconds, bool isBack, bool isPlayed = true, float x = 5, float z = -3)
    {
        // Height and place decide how long the ball may lie. At 1.2 it is back within 3.5 seconds;
        // at 0.5 it is still there after 5 and back within 10.5, except beside a pocket, where 3.5
        // are enough.
        var brawl = new Brawl("Map502", GameManager.GameType.TeamFootBallMatch, 1, 2).Until(GameManager.GameState.Combat);
        var ball = SceneTree.FindAny<Football>()!;
        foreach (int both in (int[])[0, 1]) brawl.Puppet(both).RunAI(false);
        if (isPlayed) ball.Touch(brawl.Puppet(0));
        bool hasCome = false;
        // Each round pins the ball to its spot and then ticks. The check comes before the next
        // pinning, or a ball just brought back would be moved away again unseen.
        for (double end = Clock.Time + seconds; !hasCome && Clock.Time < end; hasCome = (ball.Position - ArenaStage.Current!.Plan.KickOff).Length() < 2)
        {
            (ball.Owner.Position, ball.Get<Body>()!.Velocity) = (new(x, height, z), default);
            Loop.Tick();
        }
        Assert.Equal(isBack, hasCome);
    }

    /// <summary>
    /// A touch by the rival takes the goal over only once the shot is old and dead: after 0.5
    /// seconds at rest it is still A's, after 3 at rest it is B's, and after 3 of rolling towards
    /// the goal it is A's again.
    /// </summary>
    [Theory]
    [InlineData(0.5, 0, "A")]
    [InlineData(3, 0, "B")]
    [InlineData(3, 1, "A")] // it has rolled there all the way
    public void A_shot_that_a_rival_grazes_in_their_goal_is_still_its_shooters(double seconds, float speed, string scorer)
    {
        var brawl = new Brawl("Map502", GameManager.GameType.TeamFootBallMatch, 1, 2).Until(GameManager.GameState.Combat);
        foreach (int both in (int[])[0, 1]) brawl.Puppet(both).RunAI(false);
        var ball = SceneTree.FindAny<Football>()!;
        string scored = "";
        void Note(uint group, string player, uint team) => scored = player;
        GameEvents.onPlayerFootballMatchScoreAGoal += Note;
        var goal = ArenaStage.Current!.Plan.Goals.Find(g => g.Team == 1)!.Middle;
        ball.Touch(brawl.Puppet(0));
        // Aims anew before each tick, so neither friction nor a bounce changes the speed for long;
        // a speed of 0 holds the ball still.
        for (double end = Clock.Time + seconds; Clock.Time < end; Loop.Tick()) ball.Get<Body>()!.Velocity = (goal - ball.Position).Flat.Unit * speed;
        ball.Touch(brawl.Puppet(1));
        ball.Owner.Position = goal;
        Loop.Tick();
        GameEvents.onPlayerFootballMatchScoreAGoal -= Note;
        Assert.Equal(scorer, scored);
    }

    [Fact]
    public void A_bomb_throws_the_ball_and_its_goal_belongs_to_the_bomber()
    {
        const uint Blast = 10101;
        var brawl = new Brawl("Map502", GameManager.GameType.TeamFootBallMatch, 1, 2).Until(GameManager.GameState.Combat);
        var ball = SceneTree.FindAny<Football>()!;
        var place = ball.Position;
        // The rival touches it first, so the blast has to replace an earlier toucher.
        ball.Touch(brawl.Puppet(1));
        // Goes off one unit to the +X side, which drives the ball towards -X; that is why the
        // difference below is positive.
        SkillManager.Instance.PushSkill(new PushSkillParameter(Brawl.Group, brawl[0].GetUID(), Blast, isBSkill: false, place + Vector3.UnitX, default, PushSkillParameter.PropHit, "10100"));
        Loop.Run(0.5);
        Assert.InRange(place.X - ball.Position.X, 0.5f, 8);
        ball.Owner.Position = ArenaStage.Current!.Plan.Goals.Find(g => g.Team == 1)!.Middle;
        Loop.Tick();
        // The goal is the bomber's, and nothing is charged to B, who had touched the ball before.
        Assert.Equal((1, 0), (brawl[0].GetKillScore(), brawl[1].GetDeathScore()));
    }

    /// <summary>Else the first goal falls before a child has seen where the ball is.</summary>
    [Theory]
    [InlineData(0, 9, 20)]  // somebody in person, who only stands there
    [InlineData(1, 0, 9)]
    [InlineData(0, 0, 9, true)] // they hopped around the ball, and nobody could come
    public void Robots_leave_the_first_touch_to_people_for_a_while(int firstPlayersStage, double least, double most, bool isAsleep = false)
    {
        var brawl = new Brawl("Map502", GameManager.GameType.TeamFootBallMatch, 1, 2, 2);
        while (SceneTree.FindAny<Football>() is null) Loop.Tick();
        var ball = SceneTree.FindAny<Football>()!;
        // Stage 0 stands for a person and 1 for a robot. The other two players are robots and keep
        // running, so they are the ones who may end the wait.
        brawl[0].SetAIStage(firstPlayersStage);
        brawl.Puppet(0).RunAI(false);
        if (isAsleep) brawl[0].KnockOut();
        double start = Clock.Time;
        // Ticks at least once before it asks. Nine seconds divide the cases: an awake person gets
        // at least that long, while a robot or a sleeper in that place is not waited for beyond
        // it.
        do Loop.Tick(); while (ball.RestsFor > 0);
        Assert.InRange(Clock.Time - start, least, most);
    }

    [Fact]
    public void Everybody_stands_on_the_pitch_at_the_kick_off()
    {
        var brawl = new Brawl("Map502", GameManager.GameType.TeamFootBallMatch, 1, 1, 1, 2, 2, 2);
        Loop.Run(6);
        for (int goal = 0; goal < 4; goal++)
        {
            // Fresh for each goal, so the wait below ends with this goal's kick-off and not with
            // an earlier one.
            bool isKickOff = false;
            void Note(uint group) => isKickOff = true;
            GameEvents.onStartKickBall += Note;
            GameEvents.onPlayerFootballMatchScoreAGoal!.Invoke(Brawl.Group, Brawl.Name(0), 1);
            while (!isKickOff) Loop.Tick();
            GameEvents.onStartKickBall -= Note;
            // Below 0 somebody would have fallen off the pitch, and above 1 they would stand on
            // something or somebody.
            Assert.All(Enumerable.Range(0, 6), player => Assert.InRange(brawl.Puppet(player).Position.Y, 0, 1));
            Loop.Run(3);
        }
    }

    [Fact]
    public void Nobody_loses_what_is_in_their_pocket_by_a_goal()
    {
        const int Mines = 20100;
        var brawl = new Brawl("Map502", GameManager.GameType.TeamFootBallMatch, 1, 2);
        Loop.Run(14); // the white ball is gone
        foreach (int both in (int[])[0, 1]) brawl.Puppet(both).RunAI(false);
        // Makes room, so the mines land in pocket 1, where they are looked for below.
        brawl.Puppet(0).EmptyPockets();
        brawl.Puppet(0).PickUpTargetProp(Mines, "mines", uses: 3);
        GameEvents.onPlayerFootballMatchScoreAGoal!.Invoke(Brawl.Group, Brawl.Name(0), 1);
        for (double end = Clock.Time + 5.5; Clock.Time < end; Loop.Tick()) brawl.Puppet(0).RunAI(false); // the kick-off wakes its robot, who would lay one, too
        // Of 3 uses, 2 are left after the first and 1 after the second, so the goal itself has
        // cost none.
        foreach (int left in (int[])[2, 1])
        {
            brawl.Puppet(0).CmdHumanActorAction6();
            Assert.Equal((Mines, left), (brawl.Puppet(0).PropSlot(1).propID, brawl.Puppet(0).PropSlot(1).restTimes));
            Loop.Run(2);
        }
    }

    /// <summary>After an own goal somebody was the star with no goal, like all others.</summary>
    [Theory]
    [InlineData(1, "B")]
    [InlineData(2, null)]
    public void Only_who_has_scored_is_the_star(int scorer, string? star)
    {
        GameReport? end = null;
        void Keep(uint group, GameReport report) => end = report;
        GameEvents.onLocalBattleCompleteRequest += Keep;
        // Without a goal the time runs out level, and the one raised in sudden death decides the
        // match.
        var brawl = new Brawl("Map502", GameManager.GameType.TeamFootBallMatch, 1, 1, 2).Until(GameManager.GameState.Combat).Until(GameManager.GameState.CombatSuddenDeath, 250);
        GameEvents.onPlayerFootballMatchScoreAGoal!.Invoke(Brawl.Group, Brawl.Name(scorer), 1);
        brawl.Until(GameManager.GameState.Result);
        GameEvents.onLocalBattleCompleteRequest -= Keep;
        // Both goals count for team 1, so Blue wins either way. B plays for that team and is the
        // star; C plays for the other, and then nobody is. SingleOrDefault throws if there were
        // two stars.
        Assert.Equal((Camp.Blue, star), (end!.WinCamp, end.RecordsMap.Values.SingleOrDefault(record => record.Mvp)?.Account));
    }

    /// <summary>It lay half in the winners' picture, or rolled into them.</summary>
    [Fact]
    public void Winners_cheer_without_the_ball()
    {
        var brawl = new Brawl("Map502", GameManager.GameType.TeamFootBallMatch, 1, 2).Until(GameManager.GameState.Combat);
        GameEvents.onPlayerFootballMatchScoreAGoal!.Invoke(Brawl.Group, Brawl.Name(0), 1);
        // The ball is still there after the goal, so its absence at the end is due to the match
        // being over.
        Assert.NotNull(SceneTree.FindAny<Football>());
        while (brawl.Rules.RecentGameState != GameManager.GameState.PreResult)
        {
            // Repeated before each tick, because a kick-off wakes the robots again.
            foreach (int both in (int[])[0, 1]) brawl.Puppet(both).RunAI(false); // after a draw nobody cheers
            Loop.Tick();
        }
        Loop.Run(1);
        Assert.Null(SceneTree.FindAny<Football>());
    }
}
