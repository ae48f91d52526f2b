using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>Metres a second, of people and crates. Bombs have their own, in <see cref="Props.BombPropController"/>.</summary>
    const float ThrowSpeed = 10, CrateThrowSpeed = 8, SpeedInLessons = 8;

    /// <summary>Metres within which a friend comes down, and how far below there may be ground.</summary>
    const float ShortFlight = 4, LongFlight = 6.5f, Deep = 12;

    /// <summary>Just thrown, or dropped: what the character hits now hurts, the more the farther it flew.</summary>
    bool isWeak;
    double weakStartRecoveryTime = double.NegativeInfinity;
    Vector3 throwStartPoint;

    /// <summary>How much whoever threw it meant it, from 0 to 1.</summary>
    float earnestOfThrow = 1;

    /// <summary>Ahead, also for those who lean back as they land: they would throw straight up.</summary>
    Vector3 WayOfThrow => _interactionSystem.Heading.Flat.Unit;

    public bool WasThrownWithin(float seconds) => Clock.Time - weakStartRecoveryTime < seconds;

    bool Action2_ReleaseGrab_Condition() => ActionMain_ReleaseGrabCondition() && !IsReaching && _interactionSystem.grabToThrowDelay <= 0
        && (ContainStatus(bsLifting) || !IsLeftHandLifting && !IsRightHandLifting);

    bool ActionMain_ReleaseGrabCondition() => IsGrabbing() && !_interactionSystem.isPunchInCoolDown && !IsPunchingProcess() && ConditionStateCheck(bsReleaseGrab);

    /// <summary>A throw with all the body in it.</summary>
    void Action2_ReleaseGrab_Execute()
    {
        if (_interactionSystem.afterThrow) return;
        var (left, right) = (IsLeftHandLifting, IsRightHandLifting);
        DoReleaseGrabbedStuff(true, true, throwTarget: true);
        _interactionSystem.FollowThrow(left, right);
    }

    /// <summary>Every grip of the game ends here.</summary>
    public void DoReleaseGrabbedStuff(bool releaseLeft, bool releaseRight, bool throwTarget)
    {
        _interactionSystem.DoGrabRelease(out var left, out var right, releaseLeft, releaseRight, throwTarget);
        if (!IsGrabbing()) StopLifting();
        if (left is null && right is null) return;

        var (first, second) = (OwnerOf(left), OwnerOf(right));
        bool isFlung = throwTarget && (Fling(first) | (second != first && Fling(second)));
        first?.BeDropped(_interactionSystem.leftHand, this);
        second?.BeDropped(_interactionSystem.rightHand, this);
        if (first is null) LaunchProp(left);
        if (second is null && right != left) LaunchProp(right);
        if (throwTarget) GameEvents.onPlayerThrow?.Invoke(GetActorGroupID(), GetActorUID(), isFlung);
        if (IsGrabbing()) return;
        ShowFreeHands();
        _humanActor.SetSizeRatio(1);
    }

    internal void LetGoOfEverything() => DoReleaseGrabbedStuff(true, true, throwTarget: false);

    /// <summary>They reach for nothing more, either.</summary>
    internal void RestHands()
    {
        StopContinousGrabStuff();
        SetReaching(false, false);
        LetGoOfEverything();
    }

    /// <summary>
    /// Only those fly who don't stand: on their own feet they are just let go. A friend, or somebody awake, flies half as fast, and
    /// a friend never off the stage: in a heap one easily takes the wrong one.
    /// </summary>
    bool Fling(HumanController? held)
    {
        if (held is null || held.IsGrounded() && !held.ContainStatus(bsDead) && !held.ContainStatus(ssFrozen)) return false;
        bool isFriend = _humanActor.IsTeammateOf(held._humanActor);
        if (isFriend && !HasGroundAhead(held, ShortFlight, LongFlight)) return false;
        bool isHelpless = held.ContainStatus(bsUnconcious) || held.ContainStatus(ssFrozen) || held.ContainStatus(bsDead);
        float speed = ThrowSpeed * _humanActor.Swing * Math.Max(_humanActor._sizeRatio, 1) * (isHelpless && !isFriend ? 1 : 0.5f);
        var forward = UIFightData.Kind == MatchKind.Lesson ? (WayOfThrow + Vector3.UnitY).Unit * SpeedInLessons : WayOfThrow * speed; // a first throw is one to look at
        held.ClearVelocityOfAllRigidbody();
        foreach (var body in held._puppet.ActingBodies)
        {
            float up = held.ContainStatus(bsDead) ? 3 : 3 + 2 * Chance.Source.NextSingle();
            body.AddForce2(forward + Vector3.UnitY * up, ForceMode.VelocityChange, onlyOnce: true);
        }
        return true;
    }

    bool HasGroundAhead(HumanController held, params ReadOnlySpan<float> distances)
    {
        foreach (float far in distances)
            if (!PhysicsQueries.Ray(held.Position + WayOfThrow * far, -Vector3.UnitY, Deep, Layers.Mask("Ground"), out _)) return false;
        return true;
    }

    void BeDropped(Muscle hand, HumanController holder)
    {
        BeReleased(hand);
        _humanActor.SetHitter(holder.GetActorUID(), "", GameSettings.KILL_TYPE_CHARACTER, "THROW");
        (isWeak, weakStartRecoveryTime, throwStartPoint, earnestOfThrow) = (true, Clock.Time, _puppet.ball.Position, holder._humanActor.Earnest);
    }

    /// <summary>What is made for throwing flies whenever it is let go, and remembers by whom.</summary>
    void LaunchProp(Body? prop)
    {
        if (!prop.Exists() || prop.Owner.Tag != "Throwable") return;
        prop.Owner.GetOrAdd<ThrowingProp>().Init(GetActorUID());
        prop.AddForce2(WayOfThrow * CrateThrowSpeed, ForceMode.VelocityChange, onlyOnce: true);
    }

    void ShowFreeHands()
    {
        if (!ContainStatus(ssChangeKeyMapButtonMain)) ChangeBtnImage(ssChangeKeyMapButtonMain, Punch);
        ChangeBtnImage(ssChangeKeyMapButtonGrab, Grab);
    }

    static HumanController? OwnerOf(Body? held) => held.Exists() ? held.Owner.GetInParents<PuppetRig>()?.humanControl : null;
}
