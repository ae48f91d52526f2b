/*
 * Checks how blows, lost life, energy and growth change an actor, and how long a knocked-out
 * puppet sleeps. Most tests hit through Strike, which goes straight to the actor, and then read
 * its values or what an event reported. SecondsAsleep turns the loop itself and lets the caller
 * press buttons before each tick. The events are static, so handlers are taken off again within
 * the test, or they would go on hearing later ones.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Tests.Actor;

public sealed class VitalsTests : ActorTest
{
    [Fact]
    public void Blows_add_up_to_a_knock_out_and_then_hardly_count()
    {
        var robot = Enter(Join("robot"));
        // 99 leaves the robot awake and 1 more makes the 100 that floors it. Of the 300 that hit
        // the sleeper only 10 are counted, hence 110.
        Strike(robot, 99);
        Assert.False(robot.ContainStatus(BaseStatus.bsUnconcious));
        Strike(robot, 1);
        Assert.True(robot.ContainStatus(BaseStatus.bsUnconcious));
        Strike(robot, 300);
        Assert.Equal(110, robot.GetKnockOutValue());
        robot._humanActor.RecoverLife();
        // A negative blow takes tiredness away. After RecoverLife there is none left, so the value
        // has to stop at 0 and not reach -35.
        Strike(robot, -35); // a nap of somebody who isn't tired
        Assert.Equal(0, robot.GetKnockOutValue());
    }

    [Fact]
    public void Two_potions_make_nobody_tougher_for_good()
    {
        var robot = Enter(Join("robot"));
        float usual = robot.GetMaxHp();
        robot._humanActor.IncreaseMaxHP(1.5f);
        // The second potion works on a maximum that is already raised. One RecoverMaxHP must still
        // lead back to the usual value, not just undo the last factor.
        robot._humanActor.IncreaseMaxHP(1.5f);
        robot._humanActor.RecoverMaxHP();
        Assert.Equal(usual, robot.GetMaxHp());
    }

    [Fact]
    public void Whoever_is_healed_by_a_potion_looks_it()
    {
        float shown = 0;
        var robot = Enter(Join("robot"));
        ActorEvents.OnHpChanged += Show;
        // With a maximum of 100 this leaves 40. The potion raises the maximum to 150 and fills it
        // up, so the share is 1; 75 less makes 75 of 150. When the maximum falls back to 100 the
        // same 75 are a share of 0.75, which has to be reported without another blow.
        robot._humanActor.DecreaseHp(60);
        robot._humanActor.IncreaseMaxHP(1.5f);
        Assert.Equal(1, shown);
        robot._humanActor.DecreaseHp(75);
        robot._humanActor.RecoverMaxHP(); // the bar used to grow with the next blow
        Assert.Equal(0.75f, shown);
        robot._humanActor.ResetData(); // and a brawl before the bell left its marks on it
        ActorEvents.OnHpChanged -= Show;
        Assert.Equal(1, shown);

        void Show(HumanController who, float share) => shown = share;
    }

    [Fact]
    public void A_robot_wakes_by_itself_within_five_seconds()
    {
        var robot = Enter(Join("robot"));
        Strike(robot, 100);
        Assert.InRange(SecondsAsleep(robot, _ => { }), 2.4, 5.1);
    }

    [Fact]
    public void The_player_wakes_by_punching_and_by_themselves_only_much_later()
    {
        var me = Enter(Join("me"));
        Strike(me, 100);
        // Each round needs the one before to have ended with a clean slate. If the puppet didn't
        // fall asleep again, SecondsAsleep would return 0 and miss the lower bound.
        Assert.InRange(SecondsAsleep(me, _ => { }), 10, 15);

        Strike(me, 100);
        Assert.InRange(SecondsAsleep(me, tick => Press(me, tick)), 2, 5);

        Strike(me, 100);
        // Every 35 ticks is about 1.4 presses a second instead of 5. The range is wide because
        // such slow pressing may help only a little.
        Assert.InRange(SecondsAsleep(me, tick => Press(me, tick, every: 35)), 2, 20); // not everybody hammers fast

        Strike(me, 100);
        Assert.InRange(SecondsAsleep(me, _ => me.Action2Function()), 2, 5); // the grab button isn't the better one, however often it is pressed
    }

    /// <summary>Whoever was floored while others still came in slept through the beginning.</summary>
    [Fact]
    public void The_count_down_wakes_everybody()
    {
        var me = Enter(Join("me"));
        Strike(me, 100);
        me._humanActor.ResetData();
        // 0.2 seconds are ten ticks, far less than the ten seconds which a player needs without
        // pressing anything.
        Assert.InRange(SecondsAsleep(me, _ => { }), 0, 0.2);
    }

    /// <summary>As after a lost line. In a bomb match they never gained any energy again.</summary>
    [Fact]
    public void Whoever_takes_a_robots_place_has_none_of_its_handicaps()
    {
        var puppet = Enter(Join("somebody", game: GameManager.GameType.TeamBombMatch));
        puppet.InitAI(1);
        var actor = puppet._humanActor;
        // Set by hand to something other than 1, so that the values below can only come from
        // InitAI(0).
        actor.Earnest = actor.Swing = 0.1f;
        Assert.Equal(0, actor.AIRatio);
        puppet.HumanActorAction2Down(); // as in the midst of a climb
        puppet.InitAI(0);
        Assert.Equal((1, 1, 1, 1), (actor.AIRatio, actor.AIDamageRatio, actor.Earnest, actor.Swing));
        // The grab button was never let go, so InitAI(0) has to end the grab that the robot began;
        // half a second gives the status time to go.
        Loop.Run(0.5);
        Assert.False(puppet.ContainStatus(BaseStatus.bsTryGrab));
    }

    [Fact]
    public void Death_comes_once_and_whoever_comes_back_in_its_midst_lives()
    {
        int deaths = 0;
        var victim = Enter(Join("victim"));
        ActorEvents.OnActorDead += Revive;
        victim._humanActor.DecreaseHp(150);
        ActorEvents.OnActorDead -= Revive;
        Assert.Equal(1, deaths);
        Assert.False(victim._humanActor._isDead);

        void Revive(uint group, string uid, List<ActorEvents.KillerInfo> killers, bool canRevive)
        {
            deaths++;
            // Dying again from within the report of the death must not raise the event a second
            // time, or this handler would call itself over and over. UpdateNetID then brings the
            // victim back while DecreaseHp is still at work, and what remains of that call must
            // not mark it dead again.
            victim.OnCharacterDead();
            HumanData.UpdateNetID(group, uid, 7);
        }
    }

    [Fact]
    public void In_a_bomb_match_a_knock_out_is_the_end_and_its_author_gets_it()
    {
        List<ActorEvents.KillerInfo> credited = [];
        var victim = Enter(Join("victim", game: GameManager.GameType.TeamBombMatch));
        ActorEvents.OnActorDead += Note;
        Strike(victim, 300);
        ActorEvents.OnActorDead -= Note;
        Assert.True(victim.ContainStatus(BaseStatus.bsDead));
        // Strike names "rival" as its author by default. Nobody of that name has joined here, so
        // the credit rests on the name alone.
        Assert.Equal("rival", Assert.Single(credited).killerUID);

        void Note(uint group, string uid, List<ActorEvents.KillerInfo> killers, bool canRevive) => credited = killers;
    }

    [Fact]
    public void A_blow_gives_energy_to_both_sides_but_not_to_a_team_mate()
    {
        var (rival, mate, victim) = (Enter(Join("rival", 1)), Enter(Join("mate", 2)), Enter(Join("victim", 2)));
        // A blow of 30 gives 3 energy to each side, a tenth of its size. The second one comes from
        // the victim's own team: the victim rises from 3 to 6, the mate stays at 0.
        Strike(victim, 30);
        Assert.Equal((3f, 3f), (rival.GetEnergy(), victim.GetEnergy()));
        Strike(victim, 30, "mate");
        Assert.Equal((0f, 6f), (mate.GetEnergy(), victim.GetEnergy()));
    }

    /// <summary>Whoever bombed themselves and their friends was the star of the match.</summary>
    [Theory]
    [InlineData("rival", 30f)]
    [InlineData("mate", 0f)]
    [InlineData("victim", 0f)]
    public void Only_what_hurts_rivals_counts_as_dealt_damage(string bomber, float expected)
    {
        float dealt = 0;
        // The other two are never used again, but they have to be in the match so that the
        // bomber's team can be compared with the victim's.
        var (_, _, victim) = (Enter(Join("rival", 1)), Enter(Join("mate", 2)), Enter(Join("victim", 2)));
        ActorEvents.OnActorDealtDamage += Count;
        victim.OnCharacterIncreaseKnockOutValue(30, false, bomber, GameSettings.KILL_TYPE_PROP, "10100");
        ActorEvents.OnActorDealtDamage -= Count;
        Assert.Equal(expected, dealt);

        void Count(string who, float damage) => dealt += damage;
    }

    [Fact]
    public void A_respawned_puppet_has_its_scores_but_not_its_wounds()
    {
        var old = Join("victim");
        old.SetKillScore(4);
        // 120 is more than a full life of 100, so the old actor is dead when its data is copied.
        // The score of 4 must pass over, the life must not, and a lookup by name has to find the
        // new actor from then on.
        old.DecreaseHp(120);
        var fresh = new HumanActor(1, "victim", "victim", 10009, 0, 0);
        fresh.CopyData(old);
        Assert.Equal((4, 100f), (fresh.GetKillScore(), fresh._hp));
        Assert.Same(fresh, HumanData.GetPlayerData("victim", 1));
    }

    /// <summary>A grip healed them, and bombs did nothing to whoever slept.</summary>
    [Fact]
    public void Whoever_sleeps_in_a_bomb_match_keeps_their_wounds_and_gets_more()
    {
        var victim = Enter(Join("victim", game: GameManager.GameType.TeamBombMatch));
        var actor = victim._humanActor;
        // Wounds add up across sleep: 0.6 and 0.2 of the maximum make 0.8, which RecoverLife must
        // leave as it is. Another 0.3 brings 1.1, beyond the maximum, and that is death even for a
        // sleeper.
        Strike(victim, actor._maxHp * 0.6f);
        actor.KnockOut();
        Strike(victim, actor._maxHp * 0.2f);
        actor.RecoverLife();
        Assert.Equal(actor._maxHp * 0.8f, actor._knockOut, 0.1f);
        actor.KnockOut();
        Strike(victim, actor._maxHp * 0.3f);
        Assert.True(actor._isDead);
    }

    /// <summary>The way to waking looked done from the beginning.</summary>
    [Fact]
    public void Whoever_sleeps_in_a_bomb_match_sees_how_far_it_is_to_waking()
    {
        List<float> shown = [];
        var me = Enter(Join("me", game: GameManager.GameType.TeamBombMatch));
        ActorEvents.OnActorStaminaChanged += Note;
        me._humanActor.KnockOut();
        SecondsAsleep(me, tick => Press(me, tick));
        ActorEvents.OnActorStaminaChanged -= Note;
        // The first value comes from the knock-out itself and must be near 0. One between 0.4 and
        // 0.9 shows that the bar climbs and doesn't jump from empty to full.
        Assert.InRange(shown[0], 0, 0.2f);
        Assert.Contains(shown, way => way is > 0.4f and < 0.9f);

        void Note(uint group, string uid, ActorEvents.PlayerStaminaChangeInfo change) => shown.Add(change.newStamina);
    }

    /// <summary>They looked small, counted as big in every grip, and shot up with the next kill.</summary>
    [Fact]
    public void Whoever_comes_back_begins_to_grow_anew()
    {
        var old = Join("victim");
        old.SetKillScore(4);
        var fresh = new HumanActor(1, "victim", "victim", 10009, 0, 0);
        fresh.CopyData(old);
        // Growth counts the kills of this life only. The 4 copied ones give none, and the step
        // from 4 to 5 is the first kill, so it earns the first entry of the table.
        Assert.Equal(1, fresh.Growth);
        fresh.SetKillScore(5);
        Assert.Equal(UISinglePlayerData.EnlargeArray[0], fresh.Growth);
    }

    /// <summary>The skill of somebody who had died with full energy went on glowing, and did nothing.</summary>
    [Fact]
    public void A_new_life_shows_its_own_energy()
    {
        // Starts at 100 so that a puppet which reports nothing fails the test.
        float shown = 100;
        Templates.Create("Puppets/Puppet").GetInChildren<HumanController>()!.Initialize(Join("me"), onCharacterEnergyChanged: energy => shown = energy);
        Loop.Run(0.2);
        Assert.Equal(0, shown);
    }

    /// <summary>Nobody heard that they were free who had hammered for it.</summary>
    [Fact]
    public void The_bar_that_shows_the_waking_fills_up_before_it_shows_energy_again()
    {
        List<float> shown = [];
        var me = Templates.Create("Puppets/Puppet").GetInChildren<HumanController>()!;
        me.Initialize(Join("me"), onCharacterEnergyChanged: shown.Add);
        Strike(me, 100);
        SecondsAsleep(me, tick => Press(me, tick));
        // One callback serves both bars. The last two values must therefore be the full 100 of the
        // waking and then the energy, as a percentage of its maximum.
        Assert.Equal([100, me.GetEnergy() / me._humanActor._maxEnergy * 100], shown.TakeLast(2));
    }

    static void Strike(HumanController victim, float size, string by = "rival") =>
        victim._humanActor.IncreaseKnockOutValue(size, false, by, false, false, GameSettings.KILL_TYPE_CHARACTER, "HIT", true);

    /// <summary>Five times a second.</summary>
    static void Press(HumanController who, int tick, int every = 10)
    {
        if (tick % every == 0) who.HumanActorMainActionDown();
        if (tick % every == 5) who.HumanActorMainActionUp();
    }

    static double SecondsAsleep(HumanController who, Action<int> eachTick, double limit = 60)
    {
        int tick = 0;
        // The limit turns a puppet that never wakes into a result of 60 seconds, which fails a
        // range, where otherwise the test would hang. At 50 ticks a second that is 3000 ticks.
        // Whoever is awake already gives 0.
        for (; who.ContainStatus(BaseStatus.bsUnconcious) && tick < limit * 50; tick++)
        {
            eachTick(tick);
            Loop.Tick();
        }
        return tick * Clock.Step;
    }
}
