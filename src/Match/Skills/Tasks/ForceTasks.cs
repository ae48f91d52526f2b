using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;
using static Knockabout.Engine.Physics.Directions;

namespace Knockabout.Match.Skills;

/// <summary>
/// Pushes along a plain direction. Every push is a change of speed, so heavy and light go equally far;
/// who is immune feels none.
/// </summary>
[SkillTasks]
static class ForceTasks
{
    /// <summary>Draws everything towards the caster.</summary>
    public static void AbsorbForce(ITask task)
    {
        if (task.Caster is not { } caster) return;
        float speed = task.Number(0);
        Push(task, human => (caster.BallPoint() - human.BallPoint()).Unit * speed);
        PushThings(task, thing => (caster.BallPoint() - thing.Position).Unit * speed);
    }

    /// <summary>Away from the caster, and up. A friend flies half as fast, as out of their hands.</summary>
    public static void CastDirectionForce(ITask task)
    {
        if (task.Caster is not { } caster) return;
        var (push, lift) = (task.Scaled(0), task.Scaled(1));
        Push(task, human => ((human.Position - caster.Position).Unit * push + Up(lift)) * (human._humanActor.IsTeammateOf(caster._humanActor) ? 0.5f : 1));
        PushThings(task, thing => (thing.Position - caster.Position).Unit * push + Up(lift));
    }

    /// <summary>Drives heads down and away; with a value below zero it lifts and pushes the whole body.</summary>
    public static void CasterToTargetDownForce(ITask task)
    {
        if (task.Caster is not { } caster) return;
        float value = task.Scaled(0);
        foreach (var human in task.Targets)
            human.AddGaoJieMagicForce((human.Position - caster.Position).Unit.Flat.Unit, value, onlyOnce: true);
        PushThings(task, _ => Up(-value));
    }

    public static void PropDirectionForce(ITask task)
    {
        if (!UIFightData.IsServerOrLocalGame) return;
        float speed = task.Number(0);
        Push(task, human => (human.PropAim() is var aim && aim.LengthSquared() > 0 ? aim : human.BodyFront()) * speed);
    }

    /// <summary>Lifts the body by the hips, the head only half as much.</summary>
    public static void LeiShenForce(ITask task)
    {
        float lift = task.Number(0);
        foreach (var human in task.Targets)
        {
            human.AddForceOnHip(Up(lift), ForceMode.VelocityChange, onlyOnce: true);
            human.AddForceOnHead(Up(-lift / 2), ForceMode.VelocityChange, onlyOnce: true);
        }
        LiftThings(task, lift);
    }

    public static void SimpleFrontBackForce(ITask task)
    {
        float speed = task.Number(0);
        foreach (var human in task.Targets) human.AddForceOnHead(human.BodyFront() * speed, ForceMode.VelocityChange, onlyOnce: true);
    }

    public static void SimpleFrontForce(ITask task)
    {
        float speed = task.Number(0);
        Push(task, human => human.BodyFront() * speed);
    }

    /// <summary>A charge: stops the body, then throws it where it looks, or where it aims when that lies behind.</summary>
    public static void SimpleFrontForceForSkill(ITask task)
    {
        float speed = task.Number(0) * 3;
        foreach (var human in task.Targets)
        {
            human.ClearVelocityOfAllRigidbody();
            var direction = DegreesBetween(human.SkillDirection(), human.LookDirection()) > 90 ? human.SkillDirection() : human.LookDirection();
            human.Throw(Own(task, human, direction.Flat * speed));
        }
    }

    public static void SimpleHipUpForce(ITask task)
    {
        float lift = task.Number(0);
        foreach (var human in task.Targets) human.AddForceOnHip(Up(lift), ForceMode.VelocityChange, onlyOnce: true);
        LiftThings(task, lift);
    }

    public static void SimpleUpForce(ITask task)
    {
        float lift = task.Number(0);
        Push(task, _ => Up(lift));
        LiftThings(task, lift);
    }

    /// <summary>Pulls the feet away: hips forward and up, chest back.</summary>
    public static void SlideForce(ITask task)
    {
        float speed = task.Number(0) * 30;
        foreach (var human in task.Targets)
        {
            var ahead = human.BodyFront() * speed;
            human.AddSlideForce(-ahead, ahead + Up(20), ForceMode.VelocityChange, onlyOnce: true);
        }
    }

    /// <summary>Lifts hips to a height above the world's zero.</summary>
    public static void HeightForce(ITask task)
    {
        float height = task.Number(1) + 5;
        foreach (var human in task.Targets)
        {
            float gap = Math.Max(height - human.HipsPoint().Y, 0);
            human.ClearYVelocityOfAllRigidbody();
            human.Throw(Up(gap > 4 ? 8 : 2 * gap));
        }
    }

    /// <summary>Lifts bodies to a height above the ground below them.</summary>
    public static void RelativeHeightForce(ITask task)
    {
        float reach = task.Number(1);
        int ground = Layers.Mask("Ground", "Static", "StaticGrab");
        foreach (var human in task.Targets)
        {
            if (!PhysicsQueries.Ray(human.BallPoint(), -Vector3.UnitY, reach, ground, out var hit)) continue;
            human.ClearYVelocityOfAllRigidbody();
            human.Throw(Up(1.5f * (reach - hit.Distance)));
        }
    }

    internal static void Push(ITask task, Func<HumanController, Vector3> force)
    {
        foreach (var human in task.Targets) human.Throw(Own(task, human, force(human)));
    }

    /// <summary>Casters have to push themselves off from something.</summary>
    static Vector3 Own(ITask task, HumanController human, Vector3 push) => human == task.Caster ? human._interactionSystem.WithFooting(push) : push;

    internal static void PushThings(ITask task, Func<Body, Vector3> force)
    {
        foreach (var thing in task.ThingsToDrive()) thing.AddForce2(force(thing), ForceMode.VelocityChange, onlyOnce: true);
    }

    /// <summary>Acts in each step until the next tick, so that things hover rather than hop.</summary>
    static void LiftThings(ITask task, float lift)
    {
        foreach (var thing in task.ThingsToDrive()) thing.AddForce2(Up(lift), ForceMode.VelocityChange, onlyOnce: false);
    }
}
