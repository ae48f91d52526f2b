using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Puppet;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    const float SecondsToGetReady = 0.2f, SecondsOfBlindReach = 0.3f, SecondsOfAimedReach = 0.8f, SecondsForTheOtherHand = 0.4f;

    /// <summary>From the middle of the hand. A big head keeps rivals a little farther away than the arms are long.</summary>
    const float LengthOfFingers = 0.3f;

    /// <summary>More of it for each size that somebody has grown by: their hands hang higher above whoever lies there.</summary>
    const float StoopOfTheGrown = 0.25f;

    bool Action2_Grab_Condition() => !IsReaching && !IsGrabbing() && !IsPunchingProcess() && !_interactionSystem.isPunchInCoolDown
        && _interactionSystem.throwDelay <= 0 && !ContainStatus(bsPrepareThrowProp) && ConditionStateCheck(bsTryGrab);

    void Action2_Grab_Execute() => FrameScheduler.Run(DoGrabStuff());

    /// <summary>Both arms reach forward: once for a tap, and for as long as the button is held.</summary>
    public IEnumerator DoGrabStuff(bool isHeld = false)
    {
        if (TryGrabLeft || TryGrabRight) yield break;
        _interactionSystem.BeginGrabbing(isHeld);
        GameEvents.onPlayerGrab?.Invoke(GetActorGroupID(), GetActorUID());
        TakeArmsAlong();

        bool isInTheAir = !IsGrounded() && !ContainStatus(bsGrabJump);
        for (float time = isInTheAir ? SecondsToGetReady : 0; time < SecondsToGetReady; time += Clock.FrameTime)
        {
            _interactionSystem.ArmActionGrabReady(true);
            _interactionSystem.ArmActionGrabReady(false);
            yield return null;
        }

        bool isAble = ConditionStateCheck(bsTryGrab); // a blow or a skill may have come first, and sleepers stretch out no arms
        SetReaching(isAble, isAble);
        float left = isHeld ? float.PositiveInfinity : SecondsOfReach;
        for (float time = 0; time < left && _interactionSystem.grabbingProcess && (TryGrabLeft || TryGrabRight); time += Clock.FrameTime)
        {
            Reach(Math.Min(time / SecondsOfBlindReach, 1));
            if (IsGrabbing()) left = Math.Min(left, time + SecondsForTheOtherHand);
            else if (isHeld && !_interactionSystem.isDoingContinousGrab) left = Math.Min(left, SecondsOfReach);
            yield return null;
        }

        if (IsGrabbing()) TriggerAnAction(ActionType.Action2_Lift);
        SetReaching(false, false);
        _interactionSystem.EndGrabbing();
    }

    float SecondsOfReach => _interactionSystem.upperInterestColliderForGrab.Exists() ? SecondsOfAimedReach : SecondsOfBlindReach;

    public void StopContinousGrabStuff() => _interactionSystem.EndGrabbing();

    void TakeArmsAlong()
    {
        var speed = _interactionSystem.spine.body.Velocity;
        foreach (var arm in new[] { _interactionSystem.leftForeArm, _interactionSystem.leftUpperArm, _interactionSystem.rightForeArm, _interactionSystem.rightUpperArm })
            arm.body.Velocity = speed;
    }

    void Reach(float percent)
    {
        var target = _interactionSystem.upperInterestColliderForGrab;
        reachMark.SetTarget(target.Exists() ? _interactionSystem.upperInterestColliderPlayerUID : "");
        _interactionSystem.ArmActionGrabbing(false, target, target.Exists() ? 1 : percent);
        _interactionSystem.ArmActionGrabbing(true, target, target.Exists() ? 1 : percent);
        TakeWithFingers(_interactionSystem.rightHand, target);
        TakeWithFingers(_interactionSystem.leftHand, target);
    }

    /// <summary>The lip of a ledge, or the nearest part of a rival by which he can be lifted.</summary>
    void TakeWithFingers(Muscle hand, Collider? target)
    {
        if (!IsStretchedOut(hand)) return;
        if (MayGrabThings && _interactionSystem.EdgeFor(IsLeft(hand)) is { } edge && (edge.Lip - hand.Position).Length() <= LengthOfFingers)
            GrabCheck(hand, edge.Collider, edge.Lip);
        if (!target.Exists()) return;
        float size = hand.Owner.Scale.X;
        var (best, place, distance) = (target, default(Vector3), LengthOfFingers * size + StoopOfTheGrown * MathF.Max(size - 1, 0));
        if (target.Get<Muscle>() is not { } aimed) Try(target);
        else foreach (var muscle in aimed.puppet.muscles)
            if (muscle.group is not (MuscleGroup.Arm or MuscleGroup.Hand) && MayGrab(aimed.puppet.humanControl!, muscle.body)) Try(muscle.collider);
        if (place != default) GrabCheck(hand, best, place);

        void Try(Collider part)
        {
            var nearest = part.ClosestPoint(hand.Position);
            float gap = (nearest - hand.Position).Length();
            if (gap <= distance) (best, place, distance) = (part, nearest, gap);
        }
    }
}
