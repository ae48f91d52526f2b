/*
 * Measures skills in two settings and writes limits and notes to the bench table. Cast and Stomp
 * put two puppets into a fresh PuppetYard with a fixed seed and sample the rival in a callback,
 * while EarnInMatches, CastInMatches and CastAtOnce play whole RobotMatches and gather their
 * figures in local variables that the callbacks change. Run registers the toys before anything
 * else, and ends with the roles one by one, for which Cast returns an Outcome that is both checked
 * and printed.
 */
using System.Collections;
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Skills;
using Knockabout.Toybox;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Bench;

/// <summary>How soon a great skill does something to a rival close by, also when its caster has his back to him, and how far it throws him.</summary>
static class SkillsBench
{
    const float Distance = 1.5f, FromBehind = 170;
    const int Soot = 10009, Melba = 10011;
    const double Seconds = 14;

    const int SpringShoes = 11200, Matches = 40, Ranked = 4;

    /// <summary>Robots cast less than once a match: a few more or less that are broken say nothing.</summary>
    const int ManyMatches = 240;

    /// <summary>
    /// Statuses that count as an effect even while the rival hardly moves. Cast tests them beside
    /// his speed, so that blindness, for one, isn't missed.
    /// </summary>
    static readonly BaseStatus[] effects = [bsOffBalance, bsUnconcious, ssSkillDance, ssCrazy, ssFire, ssBlind, ssEnlarge, nsEnlarge];

    public static void Run(BenchTable table)
    {
        Toys.Register();
        foreach (float distance in (float[])[1.2f, 3]) Stomp(table, distance);
        SkillPromises.Run(table);
        EarnInMatches(table);
        CastInMatches(table);
        CastAtOnce(table);
        foreach (var role in RoleStaticData.Instance.Data)
        {
            var (ahead, behind) = (Cast(role.ID, yaw: 0, isGreat: true), Cast(role.ID, FromBehind, isGreat: true));
            // The slower of the two directions has to meet the limit: with 0.4 s ahead and 1.1 s
            // behind, 1.1 is compared and fails an ordinary role's 0.9. A skill that does nothing
            // in one direction brings 99 and fails too.
            table.AtMost($"{role.roleIcon[6..]}: from the key to the first effect", Math.Max(ahead.First, behind.First), role.ID switch { Melba => 1.3, Soot => 2.2, _ => 0.9 }, "s"); // his ball is seen long before anybody meets his bike
            table.Note($"ahead {ahead}; behind {behind}");
            table.Note($"small: ahead {Cast(role.ID, yaw: 0, isGreat: false)}; behind {Cast(role.ID, FromBehind, isGreat: false)}");
        }
    }

    /// <summary>By somebody who just runs at the others and punches, among the robots of ranked matches. What they bring along doesn't count.</summary>
    static void EarnInMatches(BenchTable table)
    {
        double earned = 0, playing = 0;
        for (int i = 0; i < Matches; i++)
        {
            using var match = new RobotMatch(i % 2 == 0 ? "Map603" : "Map605", seed: i, aiStage: Ranked, players: 6, isMeARobot: false);
            // Larger than any energy, so the first difference is negative and Math.Max makes it 0:
            // what the player starts with isn't earned.
            float before = float.MaxValue;
            match.Play(180, () =>
            {
                // Steps in which the player is dead or absent add nothing to the playing time, so
                // the rate below is per second alive.
                if (HumanData.GetHumanController(1, RobotMatch.Me) is not { } me || me.ContainStatus(bsDead)) return;
                var rivals = HumanData.GetAllHumanControllerInGroupID(1).Where(human => human != me && !human.ContainStatus(bsDead));
                if (rivals.MinBy(human => Vector3.Distance(human.Position, me.Position)) is { } rival) DuelBench.RunAndPunch(me, rival);
                playing += Clock.Step;
                // Gains are added as parts of a full bar, and a loss counts as 0 instead of being
                // taken off.
                earned += Math.Max(me.GetEnergy() - before, 0) / me._humanActor._maxEnergy;
                // Emptied once full, so that the next bar starts from 0. This has to come after
                // the gain is added and before the new value is noted, or the drop would hide the
                // gains that follow.
                if (me.EnergyIsFull()) me._humanActor._energy = 0;
                before = me.GetEnergy();
            });
        }
        // Bars per second alive, scaled to 120 s: 80 bars in 4800 s make 2, which lies within the
        // limits.
        table.Between("great skills that a player earns in two minutes", earned * 120 / playing, 1.5, 3);
    }

    /// <summary>By robots who gain energy as people do.</summary>
    static void CastInMatches(BenchTable table)
    {
        int casts = 0, broken = 0;
        for (int i = 0; i < ManyMatches; i++)
        {
            using var match = new RobotMatch(i % 2 == 0 ? "Map603" : "Map605", seed: i, aiStage: 5);
            var full = new HashSet<HumanController>();
            match.Play(180, () =>
            {
                foreach (var human in HumanData.GetAllHumanControllerInGroupID(1))
                {
                    // Set again in each step, so that it also reaches whoever joins the group
                    // later.
                    human._humanActor.AIRatio = 1;
                    // The set remembers who was full in an earlier step. When the energy is full
                    // no longer, Remove is true a single time, so one cast starts one Follow.
                    // Energy that went without a wind-up is dropped uncounted.
                    if (human.EnergyIsFull()) full.Add(human);
                    else if (full.Remove(human) && human.InCastPreparation) FrameScheduler.Run(Follow(human));
                }
            });
        }
        table.AtMost($"great skills of robots that are broken in the wind-up, of {casts}, %", 100.0 * broken / casts, 10);

        // Waits out the wind-up frame by frame and judges the moment it ends: InCasting by then
        // means that the skill came through, while a human who is gone or in any other state
        // counts as broken.
        IEnumerator Follow(HumanController human)
        {
            casts++;
            while (human.Exists() && human.InCastPreparation) yield return null;
            if (!human.Exists() || !human.InCasting) broken++;
        }
    }

    /// <summary>Half a match of twelve is always in the midst of a great skill.</summary>
    static void CastAtOnce(BenchTable table)
    {
        using var match = new RobotMatch("Map605", seed: 1);
        match.Play(60, () =>
        {
            foreach (var human in HumanData.GetAllHumanControllerInGroupID(1).Take(6))
            {
                // Whoever is still casting is left alone. The others are filled up and cast anew,
                // which keeps the load up for the whole run.
                if (human.IsCastingSkill()) continue;
                human._humanActor.IncreaseEnergy(float.MaxValue);
                human.HumanActorAction8Up();
            }
        });
        // Simulated seconds over real ones: 60 s played in 2 s make 30x.
        table.AtLeast("six great skills at once: faster than real time", match.Ticks * Clock.Step / match.RealSeconds, 20, "x");
        table.Note($"allocated in a tick: {match.Allocated / 1024.0 / match.Ticks:0.0} KB");
        table.AtMost("errors meanwhile", match.Errors.Count, 0);
        foreach (var line in match.Errors.Distinct().Take(5)) table.Note(line);
    }

    /// <summary>Whoever bounces comes down on heads.</summary>
    static void Stomp(BenchTable table, float distance)
    {
        var yard = new PuppetYard(seed: 1);
        SceneTree.Create("skills").Add<SkillManager>();
        SceneTree.Create("tags").Add<MultiTagSystem>();
        var (jumper, rival) = (yard.Enter(default), yard.Enter(new(0, 0, distance), yaw: 180));
        foreach (var puppet in yard.Puppets) puppet.ReportTransform();
        yard.Run(1);
        jumper.CastSkill(SpringShoes, Vector3.UnitZ, 0, "");
        int hits = 0;
        float health = 0;
        yard.Run(8, () =>
        {
            float now = rival._humanActor.GetKnockOutValue();
            // A rise of more than 0.5 within one step is a hit. As health follows the value both
            // up and down, 0, 6, 5.8, 11 makes two hits, and sinking in between doesn't hide the
            // second.
            if (now > health + 0.5f) hits++;
            health = now;
        });
        table.AtLeast($"spring shoes on a head {distance} m away, in 7 s", hits, 1);
    }

    static Outcome Cast(int role, float yaw, bool isGreat)
    {
        var yard = new PuppetYard(seed: 1);
        SceneTree.Create("skills").Add<SkillManager>();
        SceneTree.Create("tags").Add<MultiTagSystem>();
        var (caster, rival) = (yard.Enter(default, yaw, role), yard.Enter(new(0, 0, Distance), yaw: 180));
        foreach (var puppet in yard.Puppets) puppet.ReportTransform();
        yard.Run(1);
        caster._humanActor.IncreaseEnergy(float.MaxValue);
        var (start, health) = (caster.HipsPoint(), rival._humanActor.GetKnockOutValue());
        if (isGreat) caster.HumanActorAction8Up();
        else caster.HumanActorAction9Up();

        // 99 means never. It lies beyond the 14 s watched, so Math.Min replaces it with the first
        // real time, and a great skill without effect fails its limit.
        var outcome = new Outcome(First: 99, Far: 0, Down: 99, Hits: 0, Strayed: 0);
        double time = 0;
        yard.Run(Seconds, () =>
        {
            time += Clock.Step;
            // More than 1 m/s at the hips is enough by itself, so a shove that brings no status
            // counts as well.
            bool isMoved = rival._interactionSystem.hips.body.Velocity.Length() > 1 || effects.Any(rival.ContainStatus);
            if (isMoved) outcome = outcome with { First = Math.Min(outcome.First, time) };
            if (rival.ContainStatus(bsOffBalance) || rival.ContainStatus(bsUnconcious)) outcome = outcome with { Down = Math.Min(outcome.Down, time) };
            if (rival._humanActor.GetKnockOutValue() > health + 0.5f) outcome = outcome with { Hits = outcome.Hits + 1 };
            health = rival._humanActor.GetKnockOutValue();
            // Far is measured from where the caster's hips began, less the 1.5 m that the rival
            // stood away: 5 m from there gives 3.5. Both figures are peaks, so coming back doesn't
            // lower them.
            outcome = outcome with
            {
                Far = Math.Max(outcome.Far, Vector3.Distance(rival.HipsPoint(), start) - Distance),
                Strayed = Math.Max(outcome.Strayed, (caster.HipsPoint() - start).Flat.Length()),
            };
        });
        return outcome;
    }

    /// <param name="First">Seconds until he feels it.</param>
    /// <param name="Far">Metres that he went.</param>
    /// <param name="Down">Seconds until he lost his feet.</param>
    /// <param name="Hits">Times that it hurt.</param>
    /// <param name="Strayed">Metres that the caster went.</param>
    sealed record Outcome(double First, double Far, double Down, int Hits, double Strayed)
    {
        public override string ToString() => $"first {First:0.00} s, {Far:0.0} m, down at {Down:0.00} s, hurt {Hits}x, caster went {Strayed:0.0} m";
    }
}
