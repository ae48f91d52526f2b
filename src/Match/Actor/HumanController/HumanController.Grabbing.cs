using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Puppet;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>Metres around somebody who means a rival when they grab.</summary>
    const float Scuffle = 4;

    /// <summary>The hands of others that hold this character.</summary>
    public readonly List<Muscle> beenGrabbedMuscles = [];

    /// <summary>A stretched-out hand has touched something, or nearly.</summary>
    void GrabCheck(Muscle hand, Collider touched, Vector3 point)
    {
        if (!IsStretchedOut(hand) || _interactionSystem.grabDelay > 0 || touched.Owner.Tag == "CannotGrab" || !ConditionStateCheck(bsGrabbing)) return;
        if (touched.Owner.GetInParents<PuppetRig>() is { } rival) GrabRival(hand, touched, rival.humanControl);
        else if (MayGrabThings) GrabThing(hand, touched, point);
    }

    bool IsStretchedOut(Muscle hand) =>
        hand == _interactionSystem.leftHand && TryGrabLeft || hand == _interactionSystem.rightHand && TryGrabRight;

    /// <summary>Whoever reaches for a rival doesn't cling to the wall beside it.</summary>
    bool MayGrabThings => !_interactionSystem.upperInterestColliderForGrab.Exists() || _interactionSystem.upperInterestColliderForGrabIsAnEnvironment;

    void GrabThing(Muscle hand, Collider touched, Vector3 point)
    {
        bool isStatic = _interactionSystem.IsStaticObject(touched);
        if (isStatic && TutorialEvents.CheckClimbing?.Invoke() == false) return;
        var held = isStatic ? _interactionSystem.GenerateStaticRigidbodyTarget(point, touched.Owner, IsLeft(hand))
            : _interactionSystem.IsDynamicObject(touched) ? touched.Body : null;
        if (held is null || !_interactionSystem.OnCharacterGrab(hand, held, isStatic, touched)) return;
        touched.Owner.GetInChildren<CharacterInteractionTrigger>()?.SetEnviornmentGrabber(GetActorUID());
        ChangeBtnImage(ssChangeKeyMapButtonGrab, isStatic ? OpenHand : Release); // nobody throws a wall
        GameEvents.onPlayerGrabHitEnvironment?.Invoke(GetActorGroupID(), GetActorUID());
    }

    void GrabRival(Muscle hand, Collider touched, HumanController? rival)
    {
        if (rival is null || rival == this || touched.Body is not { } part || !MayGrab(rival, part)) return;
        if (!_interactionSystem.OnCharacterGrab(hand, part, false, touched)) return;
        ChangeBtnImage(ssChangeKeyMapButtonGrab, Release);
        rival.BeGrabbed(hand, this);
        if (IsLocalPlayer) FightEvents.OnGrabbedPlayer?.Invoke();
        else ActorEvents.OnGrabbedRival?.Invoke(GetActorUID());
    }

    /// <summary>People want whoever is before their hands. Robots know better, or they couldn't climb a shelf beside a friend.</summary>
    internal bool WantsToHold(HumanController rival) => !IsAIEnabled() || brain!.Means(rival);

    /// <summary>A sleeper can be taken only by the trunk or the head, and only on purpose; a statue anywhere.</summary>
    bool MayGrab(HumanController rival, Body part)
    {
        if (rival.ContainStatus(bsGrabbing) || rival.ContainStatus(ssImmunity)) return false;
        if (!WantsToHold(rival) || IsFriendInTheWay(rival)) return false;
        if (!rival.ContainStatus(bsUnconcious)) return true;
        bool isMeant = !_interactionSystem.upperInterestColliderForGrabIsAnEnvironment && _interactionSystem.upperInterestColliderPlayerUID == rival.GetActorUID();
        return isMeant && (rival.IsStiff || rival._puppet.MuscleOf(part)?.group is MuscleGroup.Hips or MuscleGroup.Spine or MuscleGroup.Head);
    }

    /// <summary>Whoever reaches for a rival wants no friend who stands before him. One who drifts away on a balloon is pulled down all the same.</summary>
    bool IsFriendInTheWay(HumanController other) =>
        _humanActor.IsTeammateOf(other._humanActor) && !other.ContainStatus(ssBalloon) && (ReachesForRival || !other.ContainStatus(bsUnconcious) && IsRivalNear);

    bool ReachesForRival => _interactionSystem is { upperInterestColliderPlayerUID: not "", upperInterestColliderPlayerHC: { } aimed } && !_humanActor.IsTeammateOf(aimed._humanActor);

    /// <summary>He has just jumped aside, or flies off, and a friend stands where he was.</summary>
    bool IsRivalNear => HumanData.GetAllHumanControllerInGroupID(GetActorGroupID())
        .Exists(other => !other._humanActor._isDead && !_humanActor.IsTeammateOf(other._humanActor) && Vector3.Distance(other.Position, Position) < Scuffle);

    /// <summary>A firm grip puts anybody to sleep.</summary>
    void BeGrabbed(Muscle hand, HumanController grabber)
    {
        beenGrabbedMuscles.Add(hand);
        if (!ContainStatus(bsUnconcious)) GameEvents.onPlayerGrabHit?.Invoke(grabber.GetActorGroupID(), grabber.GetActorUID());
        _humanActor.KnockOut();
        AddStatus(bsBeenGrabbed);
        PuppetVoices.Say("Squeak", this);
        RefreshGrabbers();
    }

    void BeReleased(Muscle hand)
    {
        beenGrabbedMuscles.Remove(hand);
        if (beenGrabbedMuscles.Count == 0)
        {
            RemoveStatus(bsBeenGrabbed);
            _humanActor.SetSizeRatio(1);
        }
        RefreshGrabbers();
    }

    /// <summary>Everybody who holds the character lets go, and can't take hold of anybody for so many seconds.</summary>
    public void BreakFree(float freedom)
    {
        foreach (var hand in beenGrabbedMuscles) hand.puppet.humanControl?._interactionSystem.ForbidGrabbing(freedom);
        _interactionSystem.ForceAllGrabberToReleaseGrab();
    }

    void RefreshGrabbers() =>
        _humanActor.UpdateAllGrabberUIDList([.. beenGrabbedMuscles.Select(hand => hand.puppet.humanControl!.GetActorUID()).Distinct()]);

    bool IsOfHolder(Collider collider)
    {
        foreach (var hand in beenGrabbedMuscles)
            if (hand.puppet.ContainsHitCollider(collider)) return true;
        return false;
    }

    bool IsLeft(Muscle hand) => hand == _interactionSystem.leftHand;
}
