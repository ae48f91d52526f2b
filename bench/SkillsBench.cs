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

    static readonly BaseStatus[] effects = [bsOffBalance, bsUnconcious, ssSkillDance, ssCrazy, ssFire, ssBlind, ssEnlarge, nsEnlarge];

    public static void Run(BenchTable table)
    {
        Toys.Register();
        foreach (var role in RoleStaticData.Instance.Data)
        {
            var (ahead, behind) = (Cast(role.ID, yaw: 0, isGreat: true), Cast(role.ID, FromBehind, isGreat: true));
            table.AtMost($"{role.roleIcon[6..]}: from the key to the first effect", Math.Max(ahead.First, behind.First), role.ID switch { Melba => 1.3, Soot => 2.2, _ => 0.9 }, "s"); // his ball is seen long before anybody meets his bike
            table.Note($"ahead {ahead}; behind {behind}");
            table.Note($"small: ahead {Cast(role.ID, yaw: 0, isGreat: false)}; behind {Cast(role.ID, FromBehind, isGreat: false)}");
        }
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

        var outcome = new Outcome(First: 99, Far: 0, Down: 99, Hits: 0, Strayed: 0);
        double time = 0;
        yard.Run(Seconds, () =>
        {
            time += Clock.Step;
            bool isMoved = rival._interactionSystem.hips.body.Velocity.Length() > 1 || effects.Any(rival.ContainStatus);
            if (isMoved) outcome = outcome with { First = Math.Min(outcome.First, time) };
            if (rival.ContainStatus(bsOffBalance) || rival.ContainStatus(bsUnconcious)) outcome = outcome with { Down = Math.Min(outcome.Down, time) };
            if (rival._humanActor.GetKnockOutValue() > health + 0.5f) outcome = outcome with { Hits = outcome.Hits + 1 };
            health = rival._humanActor.GetKnockOutValue();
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
