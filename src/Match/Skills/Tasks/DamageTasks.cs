/*
 * Turns a skill's table row into harm, healing or energy for characters. Each public method takes
 * an ITask, reads the row's parameters by position, and walks task.Targets, which looks characters
 * up by id and leaves out those who have gone. Number gives a parameter as written, while Scaled
 * multiplies it by one of the caster's modifiers. Knock-out amounts go through Hurt, which adds
 * the caster and the kind of hit; cold, shock and fire have their own calls on the character.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Skills;

/// <summary>Tasks that hurt, heal or charge. Damage brings a character nearer to its knock-out.</summary>
[SkillTasks]
static class DamageTasks
{
    /// <summary>The sticky balloons' own blast hurts only those who wear one.</summary>
    const int BalloonBlast = 11305;

    public static void NormalDamage(ITask task)
    {
        // A hit at speed 15 halves the amount and one at 60 doubles it. Below 10 it becomes zero,
        // yet Hurt is still called.
        float amount = task.Scaled(0) * ImpactFactor(task.conditionParam, slowest: 10, full: 30);
        foreach (var human in task.Targets)
            if (task.Row.ID != BalloonBlast || human.ContainStatus(BaseStatus.ssBalloon)) Hurt(task, human, amount);
    }

    public static void NormalDamagePercent(ITask task)
    {
        // A parameter of 20 with a modifier of 1 gives a share of 0.2, so 30 for a maximum of 150.
        float share = task.Scaled(0) / 100;
        foreach (var human in task.Targets) Hurt(task, human, share * human.GetMaxHp());
    }

    /// <summary>Once for each time that the condition reaches somebody.</summary>
    public static void TimeDamagePercent(ITask task)
    {
        float share = task.Scaled(1) / 100;
        foreach (var human in task.Targets)
            if (!human.ContainStatus(BaseStatus.bsDead)) Hurt(task, human, share * human.GetMaxHp());
    }

    public static void SphereKnockOutDamage(ITask task)
    {
        // Strongest at the centre: with 10 per metre and a radius of 4, distance 1 gives 30. From
        // 4 outwards Max holds the amount at 0, where it would otherwise turn negative.
        var (perMetre, radius) = (task.Scaled(0), task.Number(1));
        foreach (var human in task.Targets)
            Hurt(task, human, perMetre * Math.Max(radius - Vector3.Distance(task.castingPosition, human.BallPoint()), 0));
    }

    public static void ColdDamage(ITask task)
    {
        // The first modifier is already in this amount; the second goes to DoColdDamage as its own
        // argument.
        float cold = task.Scaled(0);
        foreach (var human in task.Targets)
            if (!human.ContainStatus(BaseStatus.ssCastSkill1)) human.DoColdDamage(task.casterID, cold, task.hitType, task.hitTypeParam, task.GetTaskParamModifier(1));
    }

    /// <summary>The bolt jumps from the caster to the first target, and on from each to the next.</summary>
    public static void ElectricShock(ITask task)
    {
        // Left unscaled, as the first modifier goes to DoElectricDamage separately.
        float shock = task.Number(0);
        var previous = task.Caster?.GetActorUID();
        foreach (var human in task.Targets)
        {
            var uid = human.GetActorUID();
            if (!human.ContainStatus(BaseStatus.ssCastSkill1))
                human.DoElectricDamage(task.casterID, shock, task.hitType, task.hitTypeParam, fromBodyTouch: false, task.GetTaskParamModifier(0));
            // Without a caster the first target gets no bolt, and the chain starts from that
            // target.
            if (previous is not null)
                EffectEvents.onCreateLightningBolt?.Invoke(task.groupID, previous, uid, new EffectEvents.ElectData(0.5f, uid == task.targetActors[0]));
            // Moves on even past a target whom the status spared the damage, so the chain stays
            // unbroken.
            previous = uid;
        }
    }

    public static void Fire(ITask task)
    {
        float rate = task.Scaled(1);
        foreach (var human in task.Targets) human.SetPlayerOnFire(rate, task.duration, task.duration);
    }

    public static void KillPlayer(ITask task)
    {
        foreach (var human in task.Targets) human.OnCharacterDead();
    }

    public static void IncreaseHP(ITask task)
    {
        foreach (var human in task.Targets) human._humanActor.IncreaseMaxHP(task.Number(0));
    }

    public static void RecoverMaxHP(ITask task)
    {
        foreach (var human in task.Targets) human._humanActor.RecoverMaxHP();
    }

    public static void RecoverLife(ITask task)
    {
        foreach (var human in task.Targets) human._humanActor.RecoverLife();
    }

    public static void AddEnergy(ITask task)
    {
        float energy = task.Scaled(0) * (UIFightData.Kind == MatchKind.Lesson ? 2 : 1);
        foreach (var human in task.Targets) human._humanActor.IncreaseEnergy(energy);
    }

    public static void DamageReduction(ITask task)
    {
        foreach (var human in task.Targets) human.SetPlayerDamageReduction(task.Whole(0));
    }

    public static void Poison(ITask task)
    {
        foreach (var human in task.Targets) human.PoisonPlayer();
    }

    /// <summary>Where a condition reports how fast somebody hit, slow touches don't count and fast ones count more. Some report only a height.</summary>
    internal static float ImpactFactor(string conditionParam, float slowest, float full)
    {
        if (conditionParam is "") return 1;
        var report = SkillText.Numbers(string.Join(',', conditionParam.Split(',').Take(6))); // the first hit's; its last word isn't a number
        // Fewer than six numbers hold no velocity, so the amount stays as it is.
        if (report.Length < 6) return 1;
        float speed = new Vector3(report[3], report[4], report[5]).Length();
        // A speed equal to slowest still counts, and there is no upper limit: full is where the
        // factor reaches 1, not where it stops.
        return speed < slowest ? 0 : speed / full;
    }

    static void Hurt(ITask task, HumanController human, float amount) =>
        human.OnCharacterIncreaseKnockOutValue(amount, false, task.casterID, task.hitType, task.hitTypeParam);
}
