/*
 * Sends an entity from the table row flying from each target of the task. Each public method picks
 * a place, usually the prop's muzzle or else the chest, and a direction, usually from AimOf, then
 * leaves the making to Launch. Launch returns null when no entity came about, so whatever needs
 * the shot must check first. Two of the tasks also share tags, kept by group and caster: the
 * parabola puts one on its shot, and the chase looks one up to find its mark.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Props;
using static Knockabout.Engine.Physics.Directions;

namespace Knockabout.Match.Skills;

/// <summary>Tasks that shoot or drop something. It belongs to the caster, passes through whoever sends it, and ends by itself.</summary>
[SkillTasks]
static class ShotTasks
{
    /// <summary>Instead of a speed: it just falls.</summary>
    const float NoPush = 999;

    /// <summary>Metres ahead. Muzzles are beside the line on which one aims, and shots beside it missed whoever stood sideways.</summary>
    const float MeetsTheAimAt = 5;

    /// <summary>"ENTITY,side,up,ahead,speed,lifetime,PROP": from the muzzle of that prop, else from beside the chest.</summary>
    public static void CreateEntityAndAddForce(ITask task)
    {
        float speed = task.Scaled(4);
        foreach (var human in task.Targets)
        {
            var ahead = AimOf(human);
            var muzzle = MuzzleOf(human, task.Whole(6));
            // The cross product points sideways: with ahead along +Z, a positive side moves the
            // place towards -X.
            var place = muzzle ?? human.SpinePoint() + Vector3.Cross(ahead, Vector3.UnitY) * task.Number(1) + Up(task.Number(2)) + ahead * task.Number(3);
            // From a muzzle the shot heads for a point on the aim line, not parallel to it: half a
            // metre to one side, it closes that half metre over the 5 ahead.
            var way = muzzle is null ? ahead : (human.SpinePoint() + ahead * MeetsTheAimAt - place).Flat.Unit;
            Launch(task, human, place, speed == NoPush ? default : way * speed, task.Whole(5), task.Whole(6));
        }
    }

    /// <summary>"ENTITY,TAG,speed,lifetime,PROP,NEWTAG": in a high arc, the farther the more the player pulls.</summary>
    public static void CreateEntityAndAddParabola(ITask task)
    {
        foreach (var human in task.Targets)
        {
            // The lower bound gives a weak pull a minimum throw and keeps the division by its root
            // below finite.
            float pull = Math.Clamp(human._interactionSystem.propDirectionLengthNormalize, 0.556f, 1);
            // A longer pull adds speed ahead and takes a little lift away: with speed 10, a pull
            // of 1 gives about 19.3 ahead and 1.2 up, and 0.556 gives about 10.7 and 1.37.
            var velocity = AimOf(human) * (task.Number(2) * pull / 0.7f * 1.35f) + Up(0.5f / MathF.Sqrt(pull) + 0.7f);
            if (Launch(task, human, MuzzleOf(human, task.Whole(4)) ?? human.SpinePoint(), velocity, task.Whole(3), task.Whole(4)) is not { } shot) continue;
            if (shot.GetInChildren<ContactBombPropController>() is { } rocket) rocket.upValue = MathF.Pow(pull, 1.5f) * 0.6f;
            // Reached only after a successful launch, so a failed one leaves the earlier tag
            // alone. Removing comes before adding, so the new shot keeps its tag even if both
            // names are the same.
            TagEvents.RemoveGameObjectsWithTag(TagEvents.TagOfGroup(task.Text(1), task.groupID), task.casterID);
            TagEvents.AddTag(TagEvents.TagOfGroup(task.Text(5), task.groupID), shot, MultiTagObj.Forever, task.casterID);
        }
    }

    /// <summary>"ENTITY,TAG,speed,lifetime,PROP": at whom the caster has marked, else straight ahead.</summary>
    public static void CreateEntityAndTryToChaseTargetTag(ITask task)
    {
        var tag = TagEvents.TagOfGroup(task.Text(1), task.groupID);
        foreach (var human in task.Targets)
        {
            var place = MuzzleOf(human, task.Whole(4)) ?? human.SpinePoint();
            var marked = TagEvents.GetGameObjectsWithTag(tag, task.casterID).Find(o => o.Exists())?.GetInChildren<HumanController>();
            // Not flattened, so the shot can climb or dive towards the mark. The direction is
            // taken once, at launch.
            var way = marked is null ? AimOf(human) : (marked.FirstBody().Position - place).Unit;
            Launch(task, human, place, way * task.Scaled(2), task.Whole(3), task.Whole(4));
            // The mark is used up even when Launch made nothing.
            TagEvents.RemoveGameObjectsWithTag(tag, task.casterID);
        }
    }

    /// <summary>"ENTITY,-,lifetime": out of both hands, where a small skill aims.</summary>
    public static void CreateThrowItem(ITask task)
    {
        foreach (var human in task.Targets)
        {
            var hands = (human._interactionSystem.leftHand.Position + human._interactionSystem.rightHand.Position) / 2;
            var way = human.SmallSkillDirection().Flat.Unit;
            if (Launch(task, human, hands, way * 20, task.Whole(2), 0) is not { } thrown) continue;
            thrown.GetInChildren<ThrowItemDestroy>()?.SetParam(way, human, seconds: 1);
            // Launch gives a lifetime only to things with a PropControllerBaseNew; this timer ends
            // the thrown thing with or without one.
            FrameScheduler.CallAfter(task.Number(2), thrown.Destroy);
        }
    }

    static Vector3 AimOf(HumanController human)
    {
        var aim = (human.PropAim().LengthSquared() > 0 ? human.PropAim() : human.LookDirection()).Flat.Unit;
        // A steep aim can flatten to nothing, so the body's front and then +Z stand in. Callers
        // therefore never get a zero direction.
        return aim != default ? aim : human.BodyFront().Flat.Unit is var front && front != default ? front : Vector3.UnitZ;
    }

    /// <summary>
    /// Null when the character lacks that prop or the prop has no GunPoint; callers then fall back
    /// to the chest.
    /// </summary>
    static Vector3? MuzzleOf(HumanController human, int propID) => human.GetPropControllerBaseNew(propID)?.Root.FindDeep("GunPoint")?.Position;

    static SceneObject? Launch(ITask task, HumanController human, Vector3 place, Vector3 velocity, float lifetime, int propID)
    {
        // A zero velocity has no direction to look along.
        var turn = velocity == default ? Quaternion.Identity : Turns.Look(velocity);
        if (NetworkEntityManager.ManualGenerateItem(task.Text(0), place, turn, task.groupID) is not { } shot) return null;
        // Inactive colliders count too, so one switched on later doesn't hit the sender either.
        foreach (var collider in shot.GetAllInChildren<Collider>(includeInactive: true)) human._puppet.IgnoreCollisionsForAllRigidbody(collider, true);
        if (shot.GetInChildren<PropControllerBaseNew>() is { } prop)
        {
            prop.Identity = new PropActorBase(task.groupID, task.casterID, propID, "");
            prop.SetDuration(lifetime);
        }
        if (shot.Get<Body>() is { } body) body.Velocity = velocity;
        return shot;
    }
}
