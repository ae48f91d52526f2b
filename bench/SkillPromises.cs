/*
 * Tries a table of roles, distances and expected effects, and writes one row per entry with the
 * number of seeded trials that showed the effect. IsKept builds a fresh PuppetYard for each trial,
 * lets both puppets settle, fills the caster's energy, presses the key and watches the rival until
 * the time is up. An entry that expects bsBeenGrabbed goes to Squeezes instead, which grabs the
 * rival first and then looks for harm.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Skills;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Bench;

/// <summary>Each skill, cast twenty times at a rival who stands where it is best, does what its text says. Forty winks is for oneself.</summary>
static class SkillPromises
{
    const int Seeds = 20, Often = 18;
    const double Seconds = 10;

    /// <param name="Distance">Metres to the rival.</param>
    /// <param name="Brings">What he suffers; nothing if it only has to hurt.</param>
    readonly record struct Promise(int Role, bool IsGreat, float Distance, BaseStatus Brings = bsNone);

    static readonly Promise[] promises =
    [
        new(10001, false, 1.2f), new(10002, false, 1.2f, ssChangeVelocity), new(10003, false, 1.5f, ssSkillDance), new(10004, false, 3), new(10005, false, 1),
        new(10006, false, 2, bsOffBalance), new(10008, false, 0.9f), new(10009, false, 1.5f, ssSlowAction), new(10010, false, 0.8f, bsBeenGrabbed),
        new(10011, false, 4, bsUnconcious), new(10012, false, 2, ssBlind),
        new(10001, true, 3, bsOffBalance), new(10002, true, 2, bsOffBalance), new(10003, true, 1.5f, ssSkillDance), new(10004, true, 2, ssEnlarge), new(10005, true, 4, bsOffBalance),
        new(10006, true, 1.5f, bsOffBalance), new(10007, true, 1.5f, bsOffBalance), new(10008, true, 3, bsOffBalance), new(10009, true, 3, bsOffBalance),
        new(10010, true, 2, bsOffBalance), new(10011, true, 3, ssFire), new(10012, true, 1.5f, ssCrazy),
    ];

    public static void Run(BenchTable table)
    {
        foreach (var promise in promises)
        {
            // Each trial has its own seed, 1 to 20. Two failures still pass with 18 kept, a third
            // fails the row.
            int kept = Enumerable.Range(1, Seeds).Count(seed => IsKept(promise, seed));
            // Cuts the first six characters off the icon's name, so a shorter one would throw.
            string name = RoleStaticData.GetRoleByID(promise.Role)!.roleIcon[6..];
            table.AtLeast($"{name}'s {(promise.IsGreat ? "great" : "small")} skill does what it says, of {Seeds}", kept, Often);
        }
    }

    static bool IsKept(Promise promise, int seed)
    {
        var yard = new PuppetYard(seed);
        SceneTree.Create("skills").Add<SkillManager>();
        SceneTree.Create("tags").Add<MultiTagSystem>();
        var (caster, rival) = (yard.Enter(default, yard.Spread(60), promise.Role), yard.Enter(new(0, 0, promise.Distance), yaw: 180 + yard.Spread(40)));
        foreach (var puppet in yard.Puppets) puppet.ReportTransform();
        yard.Run(1 + yard.Spread(0.3f));
        if (promise.Brings == bsBeenGrabbed) return Squeezes(yard, caster, rival);

        caster._humanActor.IncreaseEnergy(float.MaxValue);
        if (promise.IsGreat) caster.HumanActorAction8Up();
        else caster.HumanActorAction9Up();
        bool isKept = false;
        // The |= keeps an effect that shows in a single step, even if it has worn off by the end.
        // With bsNone the knock-out value has to pass 5: 4.9 breaks the promise, 5.1 keeps it.
        yard.Run(Seconds, () => isKept |= promise.Brings == bsNone ? rival.GetKnockOutValue() > 5 : rival.ContainStatus(promise.Brings));
        return isKept;
    }

    /// <summary>Whom Hugs holds sleeps on.</summary>
    static bool Squeezes(PuppetYard yard, HumanController hugs, HumanController rival)
    {
        hugs.Action2Function();
        yard.Run(2);
        hugs.HumanActorAction9Up();
        float before = rival.GetKnockOutValue();
        bool isFelt = false;
        // Compares with the step before and not with the start, so a value that sinks from 10 to 8
        // and then rises to 8.5 counts as felt.
        yard.Run(0.6, () =>
        {
            isFelt |= rival.GetKnockOutValue() > before;
            before = rival.GetKnockOutValue();
        });
        return isFelt;
    }
}
