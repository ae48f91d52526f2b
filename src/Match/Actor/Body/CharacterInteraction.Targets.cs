/*
 * Chooses what the hands should grab and what to look at and punch, and leaves the results in the
 * upperInterest fields. UpdateUpperInterests has Choose sort the reachable triggers into a Choice;
 * ChooseForGrab and ChooseForPunch then take from it by their own priorities, and PartOf turns the
 * winner into a collider. For a character, PartOf asks the other one's CharacterInteraction for
 * the best body part. The grab target is refreshed on each call, the punch target only while its
 * timer is not holding it back.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Whom to punch, what to grab.</summary>
public partial class CharacterInteraction
{
    /// <summary>
    /// SecondsOfInterest serves twice: as the least time between changes of the punch target, and
    /// as the time a lost target is still looked at.
    /// </summary>
    const float SecondsOfInterest = 0.2f, NearScenery = 0.8f, NearPriorityScenery = 1.5f;

    /// <summary>What to look at and punch.</summary>
    public Collider? upperInterestCollider;
    public bool upperInterestColliderIsAnEnvironment;
    public Vector3 upperInterestPosition;

    /// <summary>What to take hold of, and whose it is.</summary>
    public Collider? upperInterestColliderForGrab;
    public bool upperInterestColliderForGrabIsAnEnvironment;
    public Vector3 upperInterestPositionForGrab;
    public string upperInterestColliderPlayerUID = "";
    public HumanController? upperInterestColliderPlayerHC;

    public Collider? upperInterestEnemyCollider;

    /// <summary>Metres within which a rival counts, and by which a better part may be farther away than the nearest one.</summary>
    public float reachDistance = 2.5f, reachDistanceDelta = 1;

    /// <summary>From the head of somebody who has grown, those on the ground are farther away.</summary>
    float Reach => reachDistance * MathF.Max(head.Owner.Scale.X, 1);

    /// <summary>
    /// False only when a living friend is chosen; scenery, a dead friend and nobody at all leave it
    /// true.
    /// </summary>
    bool targetIsEnemy = true;
    float accumulatedNotUpdateUpperInterestsTime, accumulatedKeepLookingAtFormerTargetTime;

    /// <summary>The nearest of each sort, what of the scenery can be held, and whom a robot wants to hold, whoever else stands there.</summary>
    struct Choice
    {
        public CharacterInteractionTrigger? LivingEnemy, DeadEnemy, LivingFriend, DeadFriend, Scenery, PriorityScenery, Holdable, Wanted;
    }

    /// <summary>From where distances to others are measured: a little above and before the head.</summary>
    Vector3 Eye => head.Position + new Vector3(0, 0.4f, 0) + GetBodyFront() / 4;

    /// <summary>By the controller, once a frame.</summary>
    public void UpdateUpperInterests()
    {
        var choice = Choose();
        ChooseForGrab(choice);
        // The timer goes back to 0 only when the punch target changes, so a new target is kept for
        // at least 0.2 seconds. After that the choice is made again on each call until the next
        // change.
        if (accumulatedNotUpdateUpperInterestsTime < SecondsOfInterest) accumulatedNotUpdateUpperInterestsTime += Clock.FrameTime;
        else ChooseForPunch(choice);
    }

    void ChooseForGrab(in Choice choice)
    {
        // What a hand already holds goes before anybody nearer, the left hand before the right.
        var held = humanControl.IsLeftHandGrabbing && leftHandGrabbedCIT.Exists() ? leftHandGrabbedCIT
            : humanControl.IsRightHandGrabbing && rightHandGrabbedCIT.Exists() ? rightHandGrabbedCIT : null;
        // A robot considers only whom it wants. For a player a dead friend goes before a living
        // one.
        var somebody = humanControl.IsAIEnabled() ? choice.Wanted : choice.LivingEnemy ?? choice.DeadEnemy ?? choice.DeadFriend ?? choice.LivingFriend;
        var target = held ?? somebody ?? choice.Scenery ?? choice.Holdable;
        upperInterestColliderForGrab = PartOf(target, forGrab: true);
        upperInterestColliderForGrabIsAnEnvironment = target is { enviornment: true };
        upperInterestColliderPlayerUID = target?.humanController?.GetActorUID() ?? "";
        // Without a target the former controller stays here, while the UID above is emptied; the
        // two needn't belong together.
        if (target is not null) upperInterestColliderPlayerHC = target.humanController;
        // The collider can be null although there is a target, when none of its parts is within
        // reach; the position then keeps its last value. Scenery is grasped at its nearest point,
        // a body part at its centre.
        if (upperInterestColliderForGrab is { } grab) upperInterestPositionForGrab = target!.enviornment ? grab.ClosestPoint(Eye) : grab.CentreInWorld;
    }

    void ChooseForPunch(in Choice choice)
    {
        // Uses the grab order of body parts, so it prefers the trunk even though it is set along
        // with the punch target.
        upperInterestEnemyCollider = PartOf(choice.LivingEnemy ?? choice.DeadEnemy, forGrab: true);
        var fallen = Nearer(choice.DeadEnemy, choice.DeadFriend);
        // The fallen, friend or enemy, go before scenery of high priority, and that before a
        // living friend; ordinary scenery comes last.
        var chosen = choice.LivingEnemy ?? fallen ?? choice.PriorityScenery ?? choice.LivingFriend ?? choice.Scenery;
        targetIsEnemy = chosen is null || chosen != choice.LivingFriend;
        var target = PartOf(chosen, forGrab: false);
        if (target is not null && target != upperInterestCollider)
        {
            (accumulatedNotUpdateUpperInterestsTime, accumulatedKeepLookingAtFormerTargetTime) = (0, 0);
            (upperInterestCollider, upperInterestColliderIsAnEnvironment) = (target, chosen!.enviornment);
        }
        else if (target is null) ForgetTarget();
        // The collider may still be the former target here, kept by ForgetTarget while nothing is
        // chosen; its centre is then followed.
        if (upperInterestCollider.Exists())
            upperInterestPosition = chosen is { enviornment: true, isHighPriority: false } ? upperInterestCollider.ClosestPoint(Eye) : upperInterestCollider.CentreInWorld;
    }

    void ForgetTarget()
    {
        if (upperInterestCollider is null) return;
        accumulatedKeepLookingAtFormerTargetTime += Clock.FrameTime;
        // A target out of sight is kept for a moment, so that the gaze doesn't flicker when
        // somebody slips out of reach for a frame. One that no longer exists is dropped at once.
        if (accumulatedKeepLookingAtFormerTargetTime > SecondsOfInterest || !upperInterestCollider.Exists()) upperInterestCollider = null;
    }

    Choice Choose()
    {
        var choice = new Choice();
        foreach (var trigger in Reachable())
        {
            if (trigger.character) ChooseCharacter(ref choice, trigger);
            else if (IsBeforeMe(trigger))
            {
                ChooseScenery(ref trigger.isHighPriority ? ref choice.PriorityScenery : ref choice.Scenery, trigger);
                // Scenery of high priority never lands in Scenery, so Holdable is how it can be
                // chosen for grabbing, unless its owner is tagged otherwise.
                if (trigger.isHighPriority && trigger.environmentCollider!.Owner.Tag != "CannotGrab") ChooseScenery(ref choice.Holdable, trigger);
            }
        }
        return choice;
    }

    void ChooseCharacter(ref Choice choice, CharacterInteractionTrigger trigger)
    {
        if (humanControl.WantsToHold(trigger.humanController!)) TakeNearer(ref choice.Wanted, trigger);
        bool isDead = trigger.humanController!.ContainStatus(bsDead), isFriend = humanControl._humanActor.IsTeammateOf(trigger.humanController._humanActor);
        TakeNearer(ref isFriend ? ref (isDead ? ref choice.DeadFriend : ref choice.LivingFriend) : ref (isDead ? ref choice.DeadEnemy : ref choice.LivingEnemy), trigger);
    }

    void TakeNearer(ref CharacterInteractionTrigger? best, CharacterInteractionTrigger trigger)
    {
        // With nobody chosen yet the right side is the squared reach. At a reach of 2.5 that is
        // 6.25, so somebody 2 away (4) is taken and somebody 3 away (9) is not. Of two equally
        // near, the later arrival wins.
        if (DistanceSquared(trigger) <= DistanceSquared(best)) best = trigger;
    }

    void ChooseScenery(ref CharacterInteractionTrigger? best, CharacterInteractionTrigger trigger)
    {
        // Needs no limit of its own, since IsBeforeMe has already turned away what is too far.
        if (best is null || Vector3.DistanceSquared(spine.Position, trigger.environmentCollider!.Position) <= Vector3.DistanceSquared(spine.Position, best.environmentCollider!.Position))
            best = trigger;
    }

    bool IsBeforeMe(CharacterInteractionTrigger trigger)
    {
        if (!trigger.environmentCollider.Exists()) return false;
        var way = trigger.environmentCollider.ClosestPoint(spine.Position) - spine.Position;
        var ahead = inputDirection != default ? inputDirection : GetBodyFront().Flat.Unit;
        // The length is taken with height included, the angle without it. For an `ahead` of length
        // 1, a product above 0.5 means less than 60 degrees to either side.
        return way.Length() < (trigger.isHighPriority ? NearPriorityScenery : NearScenery) && Vector3.Dot(ahead, way.Flat.Unit) > 0.5f;
    }

    CharacterInteractionTrigger? Nearer(CharacterInteractionTrigger? enemy, CharacterInteractionTrigger? friend)
    {
        if (enemy is null && friend is null) return null;
        // A missing one measures as far as the reach, so the one who is there wins by being
        // nearer. The enemy wins a tie.
        return DistanceSquared(enemy) <= DistanceSquared(friend) ? enemy : friend;
    }

    /// <summary>Nobody is as far away as the reach, so that only who is nearer replaces him. A gun reaches everywhere.</summary>
    float DistanceSquared(CharacterInteractionTrigger? trigger)
    {
        if (trigger?.humanController is not { } human) return Has(ssHoldGun) ? float.MaxValue : Reach * Reach;
        var (chest, face) = (human.GetMusleByDetailGroup(DetailGroup.Spine2)!, human.GetMusleByDetailGroup(DetailGroup.Head)!);
        // The midpoint of chest and head stands for the whole body; squares are enough, as they
        // are only compared with each other.
        return Vector3.DistanceSquared(Eye, (chest.ActingBody.Position + face.ActingBody.Position) / 2);
    }

    Collider? PartOf(CharacterInteractionTrigger? target, bool forGrab)
    {
        if (target is null) return null;
        if (target.humanController is not { } human) return target.environmentCollider;
        // A gun has no limit of reach, so the search for a part within Reach is skipped and the
        // hips are aimed at.
        if (Has(ssHoldGun)) return human._interactionSystem.hips.collider;
        // Runs on the other character's component and so over its muscles, but with this one's eye
        // and reach passed in.
        return human._interactionSystem.GetBestMusclePunchTarget(Eye, Reach, reachDistanceDelta, forGrab)?.collider;
    }

    /// <summary>Fists go for the head, hands for the trunk, unless another part is much nearer.</summary>
    public Muscle? GetBestMusclePunchTarget(Vector3 start, float reachDistance, float reachDistanceDelta, bool forGrab)
    {
        // The first pass finds the distance of the nearest trunk part or head, the second takes
        // the best rank among those at most reachDistanceDelta farther. With a delta of 1, a chest
        // at 1.2 and a head at 1.9, a fist goes for the head; with the head at 2.3, beyond 2.2, it
        // goes for the chest. Null if nothing is within reachDistance.
        Muscle? best = null;
        float nearest = reachDistance;
        foreach (var muscle in selfRagdoll.muscles)
        {
            float distance = Vector3.Distance(start, muscle.collider.CentreInWorld);
            if (muscle.group is MuscleGroup.Hips or MuscleGroup.Spine or MuscleGroup.Head && distance < nearest) (best, nearest) = (muscle, distance);
        }
        int rank = int.MaxValue;
        foreach (var muscle in selfRagdoll.muscles)
        {
            float distance = Vector3.Distance(start, muscle.Position);
            if (distance > nearest + reachDistanceDelta || distance > reachDistance || Rank(muscle.group, forGrab) >= rank) continue;
            (best, rank) = (muscle, Rank(muscle.group, forGrab));
        }
        return best;
    }

    /// <summary>
    /// Lower is better. Limbs get the value that `rank` starts with, so the test for a lower one
    /// never lets them through.
    /// </summary>
    static int Rank(MuscleGroup group, bool forGrab) => group switch
    {
        MuscleGroup.Spine => forGrab ? 1 : 2,
        MuscleGroup.Hips => forGrab ? 1 : 4,
        MuscleGroup.Head => forGrab ? 4 : 1,
        _ => int.MaxValue,
    };
}
