using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Actor;

/// <summary>Hands hold by joints: another body, or a little anchor on the scenery that moves along with it.</summary>
public partial class CharacterInteraction
{
    /// <summary>Newtons that tear a grip.</summary>
    const float StrongestGrip = 30000;
    const float SecondsToThrow = 1, SecondsAfterThrow = 0.8f;

    /// <summary>Hands that are stretched out.</summary>
    public bool tryGrabLeft { get; private set; }
    public bool tryGrabRight { get; private set; }

    public bool grabbingProcess { get; private set; }
    public bool isDoingContinousGrab { get; private set; }
    public bool recentlyGrabRelease { get; private set; }

    /// <summary>Seconds before the hands may take hold again, throw, or grab after a throw.</summary>
    public float grabDelay { get; private set; }
    public float grabToThrowDelay { get; private set; }
    public float throwDelay { get; private set; }

    public Body? leftHandTargetMuscle, rightHandTargetMuscle;

    /// <summary>Of the puppet that a hand holds.</summary>
    public CharacterInteractionTrigger? leftHandGrabbedCIT, rightHandGrabbedCIT;

    readonly Grip left = new(), right = new();

    sealed class Grip
    {
        public ConfigurableJoint? Joint;
        public Collider? Touched;
        public Body? Anchor;
    }

    bool holdsLeft => left.Joint is not null;

    bool holdsRight => right.Joint is not null;

    /// <summary>Scenery, moving or not.</summary>
    public bool IsStaticObject(Collider collider) => collider.Body is null or { Kinematic: true };

    public bool IsDynamicObject(Collider collider) => collider.Body is { Kinematic: false };

    /// <summary>
    /// A point on the scenery for a hand to hang on; a hand has one at most. Nobody holds on to the floor, and who can reach an
    /// edge doesn't cling to the wall below it.
    /// </summary>
    public Body? GenerateStaticRigidbodyTarget(Vector3 position, SceneObject parent, bool isLeft)
    {
        var grip = GripOf(isLeft);
        if (grip.Anchor.Exists() || position.Y < ball.Position.Y || EdgeFor(isLeft) is { } edge && position.Y < edge.Lip.Y - LipOfEdge) return null;
        var anchor = parent.AddChild("DynamicGrabObject");
        anchor.Position = position;
        return grip.Anchor = anchor.Add<Body>(b => (b.kinematic, b.gravity) = (true, false));
    }

    /// <summary>By the controller, once it has agreed. Answers whether the hand holds now.</summary>
    public bool OnCharacterGrab(Muscle selfMuscle, Body targetMuscle, bool staticGrabbing, Collider targetCollider)
    {
        bool isLeft = selfMuscle == leftHand;
        bool isBusy = grabDelay > 0 || (isLeft ? humanControl.IsLeftHandGrabbing : humanControl.IsRightHandGrabbing);
        if (!isBusy && targetMuscle.Owner.Tag != "CannotGrab" && selfMuscle.group == MuscleGroup.Hand && targetMuscle.Kin != selfRagdoll)
        {
            TakeHold(isLeft, selfMuscle, targetMuscle, targetCollider);
            return true;
        }
        if (staticGrabbing) DropAnchor(GripOf(isLeft));
        return false;
    }

    /// <summary>By the controller, like the three below.</summary>
    public void SetReaching(bool left, bool right) => (tryGrabLeft, tryGrabRight) = (left, right);

    public void BeginGrabbing(bool isHeld) => (grabbingProcess, isDoingContinousGrab) = (true, isDoingContinousGrab || isHeld);

    /// <summary>The button was only pressed firmly: the hands that have set out go on without it.</summary>
    public void ReachAsForATap() => isDoingContinousGrab = false;

    public void EndGrabbing() => grabbingProcess = isDoingContinousGrab = false;

    public void ForbidGrabbing(float seconds) => grabDelay = seconds;

    /// <summary>Answers what the hands held.</summary>
    public void DoGrabRelease(out Body? leftHandRigidbody, out Body? rightHandRigidbody, bool releaseLeft, bool releaseRight, bool isThrow)
    {
        leftHandRigidbody = releaseLeft ? LetGo(true) : null;
        rightHandRigidbody = releaseRight ? LetGo(false) : null;
        humanControl.LetGo(releaseLeft, releaseRight);
        if (leftHandRigidbody is null && rightHandRigidbody is null) return;
        FrameScheduler.Run(CoolDownAfterRelease());
        if (isThrow) throwDelay = SecondsAfterThrow;
    }

    IEnumerator CoolDownAfterRelease()
    {
        recentlyGrabRelease = true;
        yield return Wait.Seconds(0.1f);
        recentlyGrabRelease = false;
    }

    void TakeHold(bool isLeft, Muscle hand, Body target, Collider touched)
    {
        var grip = GripOf(isLeft);
        grip.Touched = touched;
        grip.Joint = hand.Owner.Add<ConfigurableJoint>(j => (j.connectedBody, j.angularMotion, j.breakForce) = (target, JointMotion.Free, StrongestGrip));
        var held = target.Owner.GetInParents<PuppetRig>()?.humanControl;
        if (isLeft) (leftHandTargetMuscle, leftHandGrabbedCIT) = (target, held?._interactionSystem.selfTrigger);
        else (rightHandTargetMuscle, rightHandGrabbedCIT) = (target, held?._interactionSystem.selfTrigger);
        humanControl.TakeHold(isLeft, held?.GetActorUID() ?? "");
        if (held is not null) CompareSizes(humanControl._humanActor, held._humanActor);
        grabToThrowDelay = SecondsToThrow;
        BraceFor(isLeft);
    }

    /// <summary>Whoever has grown throws smaller ones far, and wakes the sooner in their hands.</summary>
    static void CompareSizes(HumanActor grabber, HumanActor held)
    {
        grabber.SetSizeRatio(grabber.Growth / held.Growth);
        held.SetSizeRatio(held.Growth / grabber.Growth);
    }

    Body? LetGo(bool isLeft)
    {
        var grip = GripOf(isLeft);
        var held = isLeft ? leftHandTargetMuscle : rightHandTargetMuscle;
        if (grip.Joint.Exists()) grip.Joint.Destroy();
        if (grip.Joint is { } joint) joint.Enabled = false; // at once: a throw must not drag the hand along
        DropAnchor(grip);
        (grip.Joint, grip.Touched) = (null, null);
        if (isLeft) (leftHandTargetMuscle, leftHandGrabbedCIT) = (null, null);
        else (rightHandTargetMuscle, rightHandGrabbedCIT) = (null, null);
        Relax(isLeft);
        return held;
    }

    /// <summary>Torn grips, and those whose object is gone.</summary>
    void GrabCheck()
    {
        grabDelay = MathF.Max(grabDelay - Clock.FrameTime, 0);
        grabToThrowDelay = MathF.Max(grabToThrowDelay - Clock.FrameTime, 0);
        throwDelay = MathF.Max(throwDelay - Clock.FrameTime, 0);
        bool isLeftLost = IsLost(left, humanControl.IsLeftHandGrabbing), isRightLost = IsLost(right, humanControl.IsRightHandGrabbing);
        if (isLeftLost || isRightLost) humanControl.DoReleaseGrabbedStuff(isLeftLost, isRightLost, false);
    }

    static bool IsLost(Grip grip, bool isGrabbing) =>
        (isGrabbing || grip.Joint is not null)
        && (!grip.Joint.Exists() || !grip.Joint.ConnectedBody.Exists() || !grip.Joint.ConnectedBody.Owner.IsActive || grip.Touched is { Owner.IsActive: false });

    /// <summary>A firm stand and a light arm carry better.</summary>
    void BraceFor(bool isLeft)
    {
        foreach (var row in MuscleTable.All.Muscles)
            if (row.MassWhileHolding > 0 && IsOfHoldingSide(row.Part, isLeft)) BodyOf(row.Part).Mass = row.MassWhileHolding;
    }

    void Relax(bool isLeft)
    {
        foreach (var row in MuscleTable.All.Muscles)
            if (row.MassWhileHolding > 0 && IsOfHoldingSide(row.Part, isLeft)) BodyOf(row.Part).Mass = row.Mass;
    }

    static bool IsOfHoldingSide(DetailGroup part, bool isLeft) => part.Kind is MuscleGroup.Leg or MuscleGroup.Foot || part.IsLeft == isLeft;

    static void DropAnchor(Grip grip)
    {
        grip.Anchor?.Owner.Destroy();
        grip.Anchor = null;
    }

    Grip GripOf(bool isLeft) => isLeft ? left : right;

    ConfigurableJoint? JointOf(bool isLeft) => GripOf(isLeft).Joint;
}
