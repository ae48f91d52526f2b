/*
 * Keeps the body state that other classes read through public fields, such as the hips for the
 * player's hud and the direction for SkillAim. What is worked out here is small: the body's axes
 * come from the hips, the input direction is stored, and force and punch cool-down are reset. The
 * pose and hit calls leave that state as it is, the grab queries give fixed answers, and the
 * coroutines finish at once, so whoever waits for one goes on without delay.
 */
using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Game.Actor;

namespace Knockabout.Game.Puppet;

/// <summary>Moves a character's body by forces: it chooses a pose for each frame from the character's statuses and holds it.</summary>
public partial class CharacterInteraction : Component
{
    public PuppetRig selfRagdoll = null!;
    public HumanController humanControl = null!;
    public readonly List<CharacterInteractionTrigger> characterTriggers = [];
    public bool recentlyGrabRelease, isDoingContinousGrab, tryGrabLeft, tryGrabRight, grabbingProcess, isPunchInCoolDown, afterThrow, stepBackEffect, isCastAction, isHeadButtHitting, upperInterestColliderForGrabIsAnEnvironment, allowRunPose;
    /// <summary>
    /// Force starts at 1 and the punch threshold at 1.5, the others at 0. ResetApplyForce returns
    /// to the same 1, so the two have to be changed together.
    /// </summary>
    public float applyForce = 1, throwDelay, grabToThrowDelay, grabDelay, groundCheckDelay, LiftTimer, continuousPunchTimeThreshold = 1.5f, decayTime, propDirectionLengthNormalize;
    /// <summary>
    /// The direction must not be zero: SkillAim flattens it to X and Z and normalises it, which
    /// would give NaN. UnitZ becomes (0, 1) there.
    /// </summary>
    public Vector3 direction = Vector3.UnitZ, inputDirection, splatDirection, propDirection, smallSkillDirection, skillDirection, lookDirection, upperInterestPosition;
    public string upperInterestColliderPlayerUID = "";
    public Collider? upperInterestCollider, upperInterestColliderForGrab, upperInterestEnemyCollider;
    public Body? leftHandTargetMuscle, rightHandTargetMuscle;
    public CharacterInteractionTrigger? leftHandGrabbedCIT, rightHandGrabbedCIT;
    /// <summary>
    /// null! only quiets the compiler. The hips must be set before the three GetBody methods are
    /// called, and before a hud follows their acting body.
    /// </summary>
    public Muscle head = null!, spine = null!, hips = null!, leftHand = null!, rightHand = null!, leftForeArm = null!, rightForeArm = null!, leftUpperArm = null!, rightUpperArm = null!;
    public Body ball = null!;

    /// <summary>
    /// The hips' own axes are turned against the body's, so each body axis is read from a different
    /// one. Where Right × Up is Forward, the three results keep that handedness: (-Forward) ×
    /// (-Right) = Up, the body's front.
    /// </summary>
    public Vector3 GetBodyFront() => hips.Up;
    public Vector3 GetBodyRight() => -hips.Forward;
    public Vector3 GetBodyUp() => -hips.Right;
    /// <summary>
    /// Changes inputDirection alone; the facing that SkillAim reads from direction stays.
    /// </summary>
    public void UpdateUserPhysicalMovement(float speed, Vector3 direction) => inputDirection = direction;
    public void OnUpdatePhysics() { }
    public void UpdateJumpStates() { }
    public void UpdateUpperInterests() { }
    public void RunCycleRotateBall(Vector3 direction, float speedRate, bool isBoosting) { }
    public void ResetApplyForce() => applyForce = 1;
    /// <summary>
    /// Ends the punch cool-down only; the grab and throw flags keep their values.
    /// </summary>
    public void ResetStatus() => isPunchInCoolDown = false;
    public void BeginRun() { }
    public IEnumerator DoJumpUp(float duration) { yield break; }
    public void DoQuickJump() { }
    public void ArmActionGrabReady(bool isLeft) { }
    public void ArmActionGrabbing(bool isLeft, Collider? grabTarget, float percent) { }
    /// <summary>
    /// This and IsDynamicObject answer as opposites: whichever collider is asked about, it counts
    /// as dynamic.
    /// </summary>
    public bool IsStaticObject(Collider collider) => false;
    public bool IsDynamicObject(Collider collider) => true;
    public Body? GenerateStaticRigidbodyTarget(Vector3 position, SceneObject parent, bool isLeft) => null;
    public bool OnCharacterGrab(Muscle selfMuscle, Body targetMuscle, bool staticGrabbing, Collider targetCollider) => false;
    /// <summary>
    /// Both out parameters need a value before the return; the chained assignment makes both null,
    /// whichever sides were to be released.
    /// </summary>
    public void DoGrabRelease(out Body? left, out Body? right, bool releaseLeft, bool releaseRight) => left = right = null;
    public void UpdateLiftReady(bool isLeft) { }
    public void UpdateLifting(bool isLeft, float liftCounter, float duration) { }
    public IEnumerator doAfterThrowPose(float duration, Vector3 direction, bool isLeftHandWave, bool isRightHandWave) { yield break; }
    public void DoStaminaDamageToAllGrabber(float staminaDamage) { }
    public int GetPunchOption(int preferredSide) => preferredSide;
    public void SetPreviousPunchTime(float time) { }
    public float GetPreviousPunchTime() => 0;
    public IEnumerator DoPunching(bool isRightPunch, float punchDur, float punchCoolDown) { yield break; }
    public void ArmActionElbowing(bool isLeft, float forceModifier, Collider? target, Vector3 targetPosition, bool punchAvail) { }
    public void UpdatePhysicsElbowingReady(bool isLeft, Collider? target, bool punchAvail) { }
    public void UpdatePhysicsPunchReady(bool isLeft, Collider? target, Vector3 targetPosition, bool needSlide, bool punchAvail) { }
    public void UpdatePhysicsThrowPunch(bool isLeft, float forceModifier, Collider? target, Vector3 targetPosition, bool needSlide, Vector3 punchDir, bool punchAvail) { }
    public bool GetRightHandHitting() => false;
    public bool GetLeftHandHitting() => false;
    public void SetRightHandHitting() { }
    public void SetLeftHandHitting() { }
    public void SetHeadButtHitting() { }
    public IEnumerator DoHeadbutt(float duration, float coolDown) { yield break; }
    public void UpdatePhysicsHeadbuttReady(float forceModifier, Collider? target) { }
    public void UpdatePhysicsHeadbutt(float forceModifier, Collider? target) { }
    public void DoDodge() { }
    public void ApplyBeenHit(DetailGroup part, PuppetRig enemyRig, Muscle enemy, Contact contact, float knockOutValue, HumanController enemyController, bool isCritical) { }
    public void ApplyBeenHitEnviornment(DetailGroup part, Contact contact, Body? item) { }
    /// <summary>
    /// Returns the facing from direction and leaves skillDirection as it was.
    /// </summary>
    public Vector3 SetSkillDir(uint skillDirType, uint dirRadius) => direction;
    public void DoCastAction() { }
}
