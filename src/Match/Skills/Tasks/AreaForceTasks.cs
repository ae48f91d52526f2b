/*
 * Turns the targets of a skill task into pushes whose strength depends on where they stand. Blast,
 * Whirl and Hover work out a single vector, and the task methods apply it to people and to loose
 * things, often with different strengths for the two. Most tasks act once per call, so a lasting
 * effect needs the task to run again and again. PushAwayPeople is the exception: it starts a
 * routine that goes on by itself over later frames.
 */
using System.Collections;
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Setup;
using static Knockabout.Engine.Physics.Directions;

namespace Knockabout.Match.Skills;

/// <summary>Blasts, whirlwinds, gusts, and pushes that last.</summary>
[SkillTasks]
static class AreaForceTasks
{
    /// <summary>
    /// At one metre on level ground Blast gives 5 outward and 1 up, which makes 75 and 15 here.
    /// </summary>
    public static void ConeAddExplosionForce(ITask task)
    {
        ForceTasks.Push(task, human => Blast(task.castingPosition, human.BallPoint()) * 15);
        ForceTasks.PushThings(task, thing => Blast(task.castingPosition, thing.Position) * 15);
    }

    public static void SphereBulletExplosionForce(ITask task)
    {
        // The modifier scales both pushes, and things get a third more than people: at one metre
        // and strength 1 that is 40 outward against 30.
        float strength = task.GetTaskParamModifier(0);
        ForceTasks.Push(task, human => Blast(task.castingPosition, human.BallPoint()) * 6 * strength);
        ForceTasks.PushThings(task, thing => Blast(task.castingPosition, thing.Position) * 8 * strength);
        foreach (var human in task.Targets) human.TriggerStickyBomb();
    }

    public static void SphereAddExplosionForce(ITask task)
    {
        var (strength, radius, upward) = (task.Scaled(0), task.Number(1), task.Number(2));
        foreach (var human in task.Targets)
        {
            var offset = human.SpinePoint() - task.castingPosition;
            float distance = offset.Length();
            // Nearness sets both the steepness and the force. With radius 4 and distance 2 it is
            // 4, so the throw is 0.48 times the strength outward and about 0.82 times upward. The
            // lower limit of 2 still throws people who stand beyond the radius. A lesson uses 4 at
            // any distance, so the result is predictable.
            float near = UIFightData.Kind == MatchKind.Lesson ? 4 : Math.Clamp(radius - distance + 2, 2, 5);
            // Earlier motion goes first, so that a run or a fall doesn't change the throw.
            human.ClearVelocityOfAllRigidbody();
            human.Throw((offset.Unit.Flat.Unit + Up(0.25f * near + 0.7f)) * (strength * 0.12f * near));
            human.TriggerStickyBomb();
            // At radius 4 and distance 2 this gives 0.5; from three metres beyond the radius it is
            // 0.
            if (human.GetInBombMatch()) human.SetIsOffBalance(Math.Max((radius - distance) * 0.1f + 0.3f, 0), forceTransition: false);
        }
        // The blast radius is widened by each thing's own distance, so with a positive radius the
        // thing lies inside it however far off it is.
        foreach (var thing in task.ThingsToDrive())
            thing.AddExplosionForce(strength, task.castingPosition, Vector3.Distance(task.castingPosition, thing.Position) + radius, upward, ForceMode.VelocityChange);
    }

    /// <summary>Drags people round the caster and lifts them.</summary>
    public static void TornadoForce(ITask task)
    {
        if (task.Caster is not { } caster) return;
        foreach (var human in task.Targets)
            if (human != caster) human.Throw(Whirl(caster.Position, human.Position, human.FirstBody().Velocity, pull: 4.5f, spinLimit: 5));
        ForceTasks.PushThings(task, thing => Whirl(caster.Position, thing.Position, thing.Velocity, pull: 1.2f, spinLimit: 2));
    }

    /// <summary>Blows harder the longer somebody stays in it, and at last off the feet.</summary>
    public static void WindForce(ITask task)
    {
        if (task.Caster is not { } caster) return;
        var (push, lift, patience) = (task.Scaled(0), task.Scaled(1), task.Number(2));
        foreach (var human in task.Targets)
        {
            // Skipped before BlowOn, so the wind doesn't work on immune people at all.
            if (human.ContainStatus(BaseStatus.ssImmunity)) continue;
            human.BlowOn();
            // The divisions below are between whole numbers, so the wind grows in jumps. With
            // patience 1, step 150 gives (1 + 1) / 1.5, about 1.3 times the push; step 250 gives 1
            // * 3 + 1, four times, and takes the balance.
            int steps = human.windCounter;
            var away = (human.Position - caster.Position).Unit * push;
            if (steps < 120 * patience) human.Throw(away + Up(Chance.Between(-lift, lift)));
            else if (steps < 220 * patience) human.Throw((away * (steps / 100 + 1) + Up(Chance.Between(0, lift + steps / 100))) / 1.5f);
            else
            {
                human.SetIsOffBalance(2, forceTransition: false);
                human.Throw(away * (steps / 200 * 3 + 1) + Up(0.5f * lift + steps / 70));
            }
        }
        ForceTasks.PushThings(task, thing => (thing.Position - caster.Position).Unit * push + Up(Chance.Between(-lift, lift)));
    }

    /// <summary>Keeps bystanders away from the targets for a while.</summary>
    public static void PushAwayPeople(ITask task)
    {
        // The routine outlives this call and stops after the duration or when the target is gone.
        foreach (var human in task.Targets) FrameScheduler.Run(FlickOtherHuman(human, task.groupID, task.duration));
    }

    /// <summary>A steady drift in one direction, half a metre above the ground.</summary>
    public static void TimeForce(ITask task)
    {
        const float hips = 0.58f;
        // Without an aim the drift follows the caster's movement; without a caster only the
        // hovering is left.
        var direction = task.targetPosDir.Length() < 0.00001f ? task.Caster?.MoveDirection() ?? Vector3.Zero : task.targetPosDir;
        // The direction isn't brought to length 1, so a longer one drifts faster. Dividing by the
        // tick's length turns a distance per tick into a speed.
        var drift = direction.Flat * task.Scaled(2) / Clock.Step;
        foreach (var human in task.Targets)
            human.AddFromToForceOnHip(drift + Hover(human.FirstBody(), hips), 1, ForceMode.VelocityChange);
        foreach (var thing in task.ThingsToDrive()) thing.AddFromToForce(drift + Hover(thing, 0), Math.Clamp(thing.Mass, 0.5f, 1), ForceMode.VelocityChange);
    }

    /// <summary>Holds people at a height that the condition reports, and stops them drifting.</summary>
    public static void VelocityForce(ITask task)
    {
        // The condition's parameter must be a single number here; other text throws a
        // FormatException, which SkillManager.Run logs. The sum is a world height, not one above
        // the ground.
        float height = task.Number(1) + SkillText.Number(task.conditionParam);
        foreach (var human in task.Targets)
        {
            human.AddFromToForceOnHip(Up(height - human.FirstBody().Position.Y), 1, ForceMode.VelocityChange);
            human.ClearHipHorizontalVelocity();
        }
        foreach (var thing in task.ThingsToDrive())
        {
            thing.AddFromToForce(Up(height - thing.Position.Y), 1, ForceMode.VelocityChange);
            // Only the vertical part is kept, as for people above.
            thing.Velocity = Up(thing.Velocity.Y);
        }
    }

    /// <summary>Over an edge it is a fall.</summary>
    static Vector3 Hover(Body body, float ownHeight)
    {
        const float height = 0.5f, far = 3, haste = 5;
        bool isOverGround = PhysicsQueries.Ray(body.Position, -Vector3.UnitY, far, Layers.Mask("Ground", "Static", "StaticGrab"), out var ground);
        // Works like a spring towards the wanted height. Hips 0.8 above the ground get (0.5 + 0.58
        // - 0.8) * 5 = 1.4 up, hips at 1.5 get 2.1 down. With no ground within three metres a fall
        // goes on, but a rise isn't helped.
        return Up(isOverGround ? (height + ownHeight - ground.Distance) * haste : MathF.Min(body.Velocity.Y, 0));
    }

    /// <summary>Strongest within two metres; never down into the ground.</summary>
    static Vector3 Blast(Vector3 centre, Vector3 point)
    {
        var away = (point - centre).Unit;
        // A point below the centre is pushed level; the added 0.2 then tips the push slightly
        // upward.
        if (away.Y < 0) away = away.Flat.Unit;
        // The factor drops by one per metre, from 6 at the centre to 2 at four metres, and stays 2
        // beyond.
        return (away + Up(0.2f)) * Math.Clamp(6 - Vector3.Distance(centre, point), 2, 6);
    }

    /// <summary>
    /// The pull always acts, but spin and lift are added only while the body is slower than their
    /// limits. Without those checks repeated calls would speed it up without end.
    /// </summary>
    static Vector3 Whirl(Vector3 centre, Vector3 point, Vector3 velocity, float pull, float spinLimit)
    {
        var inward = centre - point;
        var tangent = Vector3.Cross(Vector3.UnitY, inward);
        var force = inward.Unit * pull;
        if (velocity.Along(tangent).Length() < spinLimit) force += tangent.Unit * 9;
        if (velocity.Y < 1) force += Up(Chance.Between(1.2f, 1.5f) * 3);
        return force;
    }

    internal static IEnumerator FlickOtherHuman(HumanController target, uint groupID, float duration)
    {
        const float reach = 1.5f, push = 0.5f;
        for (float elapsed = 0; elapsed < duration && target.Exists(); elapsed += Clock.FrameTime)
        {
            // The offset keeps its length, so the push grows with distance: 0.25 outward at half a
            // metre, 0.7 at 1.4. It is given anew each frame until the other is out of reach.
            foreach (var other in HumanData.GetAllHumanControllerInGroupID(groupID))
                if (other != target && Vector3.Distance(other.Position, target.Position) < reach)
                    other.AddForceOnAllRigidbody((other.Position - target.Position) * push + Up(push), ForceMode.VelocityChange, onlyOnce: false, immunityStatus: false);
            yield return null;
        }
    }
}
