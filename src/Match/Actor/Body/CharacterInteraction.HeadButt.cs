/*
 * Strikes with the head or an elbow by pushing single body parts, and throws the whole body aside
 * for a dodge. DoHeadbutt is a coroutine that keeps only the status, the event and the cool-down;
 * the pushes come from UpdatePhysicsHeadbuttReady and then UpdatePhysicsHeadbutt, which share
 * WayOfHead. BeginHeadButt has to come before them, as it sets the aim they read and clears the
 * hit flag. An elbow strike goes through ready, action and reset, which each hold a pose and set
 * punchTargetNull.
 */
using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Puppet;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Strikes with the head and, backwards, with an elbow; and the leap aside.</summary>
public partial class CharacterInteraction
{
    static readonly Pose elbowReady = Pose.Named("elbowReady"), elbow = Pose.Named("elbow"), elbowAfter = Pose.Named("elbowAfter");

    /// <summary>This head-butt has hit already.</summary>
    public bool isHeadButtHitting { get; private set; }

    public Vector3 smallSkillDirection { get; private set; }

    /// <summary>Where a skill strikes with the head, whatever the stick says.</summary>
    Vector3 aimOfHead;

    public void BeginHeadButt(Vector3 aim = default) => (isHeadButtHitting, aimOfHead) = (false, aim);

    /// <summary>
    /// The cool-down counts from the start of the strike: with 0.3 and 1 the status lasts 0.3 s,
    /// and another 0.7 s pass before the next head-butt is allowed.
    /// </summary>
    public IEnumerator DoHeadbutt(float headButtdur, float headButtCoolDown)
    {
        BeginHeadButt();
        humanControl.AllowHeadButt(false);
        humanControl.AddStatus(bsHeadButting);
        GameEvents.onPlayerHeadbutt?.Invoke(humanControl.GetActorGroupID(), humanControl.GetActorUID());
        yield return Wait.Seconds(headButtdur);
        humanControl.RemoveStatus(bsHeadButting);
        yield return Wait.Seconds(headButtCoolDown - headButtdur);
        humanControl.AllowHeadButt(true);
    }

    /// <summary>
    /// Raises the event at each call, so a caller that wants one hit per strike looks at
    /// isHeadButtHitting first.
    /// </summary>
    public void SetHeadButtHitting()
    {
        isHeadButtHitting = true;
        GameEvents.onPlayerHeadbuttHit?.Invoke(humanControl.GetActorGroupID(), humanControl.GetActorUID());
    }

    /// <summary>
    /// Winds up: the head goes back twice as hard as the chest goes forward. The strike turns both
    /// signs round.
    /// </summary>
    public void UpdatePhysicsHeadbuttReady(float forceModifier, Collider? target)
    {
        var way = WayOfHead(target);
        Push(spine, way * 2 * forceModifier);
        Push(head, way * -4 * forceModifier);
    }

    public void UpdatePhysicsHeadbutt(float forceModifier, Collider? target)
    {
        var way = WayOfHead(target);
        Push(spine, way * -2 * forceModifier);
        Push(head, way * (humanControl.IsGrounded() ? Build.HeadSpeed : Build.HeadSpeedInAir) * forceModifier);
    }

    /// <summary>Ahead, and the lower the bigger a skill has made it: rivals are as small as before.</summary>
    Vector3 WayOfHead(Collider? target)
    {
        var ahead = aimOfHead != default ? aimOfHead : TowardsBeside(inputDirection != default ? inputDirection : spine.Up, target);
        // Only the direction of the sum counts. A head of scale 1 adds nothing to the height, one
        // of 1.5 adds (1 - 1.5) * 2 = -1.
        return (spine.Position - spine.Right / 2 - head.Position + ahead + new Vector3(0, 1 - head.Owner.Scale.Y, 0) * 2).Unit;
    }

    /// <summary>Whoever stands nose to nose with somebody means them, though not everybody stands straight.</summary>
    Vector3 TowardsBeside(Vector3 ahead, Collider? target)
    {
        if (!target.Exists() || upperInterestColliderIsAnEnvironment) return ahead;
        var way = (target.CentreInWorld - head.Position).Flat.Unit;
        // Only the flat part turns to the target, and only if that lies in front: ahead (0, 0.6,
        // 0.8) and way (0.6, 0, 0.8) give (0.48, 0.6, 0.64).
        return Vector3.Dot(way, ahead) > 0 ? way * ahead.Flat.Length() + Vector3.UnitY * ahead.Y : ahead;
    }

    public void UpdatePhysicsElbowingReady(bool isLeft, Collider? target, bool punchAvail)
    {
        elbowReady.HoldSide(this, isLeft);
        punchTargetNull = !punchAvail || !target.Exists();
    }

    public void ArmActionElbowing(bool isLeft, float forceModifier, Collider? target, Vector3 targetPosition, bool punchAvail)
    {
        var (_, fore, hand) = Arm(isLeft);
        // Without a target the elbow aims behind the back, as spine.Up serves as the way ahead
        // here.
        var goal = target.Exists() ? targetPosition : spine.Position - spine.Up - spine.Right / 2;
        var way = (goal - fore.Position).Unit;
        Push(fore, way * 15 * forceModifier);
        Push(hand, way * -2 * forceModifier);
        elbow.HoldSide(this, isLeft);
        punchTargetNull = !punchAvail || !target.Exists();
    }

    public void UpdatePhysicsResetElbowing(bool isLeft, Collider? target)
    {
        elbowAfter.HoldSide(this, isLeft);
        punchTargetNull = !target.Exists();
    }

    public void DoDodge() => humanControl.AddForceOnAllRigidbody(smallSkillDirection * 120 + new Vector3(0, 15, 0), ForceMode.Impulse, onlyOnce: true);
}
