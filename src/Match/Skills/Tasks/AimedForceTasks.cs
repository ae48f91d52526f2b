using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;
using static Knockabout.Engine.Physics.Directions;

namespace Knockabout.Match.Skills;

/// <summary>Pushes that follow the line of a cast or of an impact.</summary>
[SkillTasks]
static class AimedForceTasks
{
    /// <summary>Ahead along the line of the cast; who stands beside the line is swept off it sideways.</summary>
    public static void NormalForce(ITask task)
    {
        if (task.Caster is not { } caster) return;
        var (push, lift) = (task.Scaled(1), task.Scaled(2));
        var (skill, aim) = (caster.SkillDirection().Flat.Unit, task.targetPosDir.Flat);
        ForceTasks.Push(task, human => Force(human.BallPoint()));
        ForceTasks.PushThings(task, thing => Force(thing.Position));

        Vector3 Force(Vector3 point)
        {
            var away = (point - task.castingPosition).Flat.Unit;
            if (DegreesBetween(skill, away) > 90) away = skill;
            var side = away.Along(new Vector3(aim.Z, 0, -aim.X));
            float sweep = 0.8f;
            if (side.Length() < 0.1f) (side, sweep) = (Vector3.Zero, 0);
            return push * (1 - sweep / 2) * (side + away.Along(aim)) + push * sweep * side.Unit + Up(lift);
        }
    }

    /// <summary>
    /// Knocks away and hurts whoever stands in a wide fan before the caster, most of all straight ahead.
    /// Mode 2 pushes only across the aim, mode 3 straight away whatever the fan.
    /// </summary>
    public static void CasterDamagePercentAndForce(ITask task)
    {
        if (task.Caster is not { } caster) return;
        var front = caster.BodyFront().Flat.Unit;
        if (front == Vector3.Zero) return;
        var (mode, push, lift, damage) = (task.Whole(0), task.Scaled(1, modifier: 1), task.Scaled(2, modifier: 1), task.Scaled(3));
        foreach (var human in task.Targets)
        {
            var away = (human.BallPoint() - caster.SpinePoint()).Flat;
            var blow = mode switch
            {
                2 => AcrossAim(InFan(away, front), task.targetPosDir),
                3 => away.Unit,
                _ => InFan(away, front),
            };
            human.AddForceOnHip(blow * push + Up(lift), ForceMode.VelocityChange, onlyOnce: true);
            human.OnCharacterIncreaseKnockOutValue(damage * blow.Length() * human.GetMaxHp() / 100, false, task.casterID, task.hitType, task.hitTypeParam);
        }
    }

    /// <summary>Throws people where something hit them, as fast as it came.</summary>
    public static void ConditionParamDirectionalForce(ITask task)
    {
        const float fastest = 20;
        var hit = SkillText.Numbers(string.Join(',', task.conditionParam.Split(';')[0].Split(',').Take(9)));
        var (direction, velocity, contact) = (new Vector3(hit[0], hit[1], hit[2]), new Vector3(hit[3], hit[4], hit[5]), new Vector3(hit[6], hit[7], hit[8]));
        var (speed, force) = (Math.Min(velocity.Length(), fastest), task.Scaled(0));
        if (UIFightData.Kind == MatchKind.Lesson) (speed, force) = (fastest, 30);

        bool isHard = speed > 15;
        var push = (direction.Unit with { Y = 1 }).Unit * speed * force / (isHard ? 28 : 38);
        foreach (var human in task.Targets)
        {
            if (isHard) EffectEvents.Show(task.groupID, "HammerHit", contact);
            human.Throw(push);
        }
    }

    static Vector3 InFan(Vector3 away, Vector3 front)
    {
        float angle = DegreesBetween(away, front);
        var blow = angle > 120 ? Vector3.Zero : front.Along(away) * (angle > 90 ? -1 : 1);
        return away.Length() < 0.3f ? away.Unit * 0.3f : blow;
    }

    static Vector3 AcrossAim(Vector3 blow, Vector3 aim)
    {
        var across = blow - blow.Along(aim);
        return across.Unit * 2 * Math.Max(0.5f - across.Length(), 0);
    }
}
