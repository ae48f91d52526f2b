/*
 * Stretches out an arm that wants to grab, until its hand has a grip. ArmActionGrabReady holds the
 * wind-up, and ArmActionGrabbing then either pulls the hand to a point or swings it forward by
 * poses. Each call works on one side and keeps no state of its own.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Arms that are stretched out.</summary>
public partial class CharacterInteraction
{
    const float PullOfReach = 5.5f;

    static readonly Pose grabReady = Pose.Named("grabReady"), reachForeArm = Pose.Named("reachForeArm"), reachUpperArm = Pose.Named("reachUpperArm"), reachFromReady = Pose.Named("reachFromReady"), reachOn = Pose.Named("reachOn");

    public void ArmActionGrabReady(bool isLeft) => grabReady.HoldSide(this, isLeft);

    /// <summary>The hand goes for the target, or swings forward from the wind-up by the percent. For as long as the button is held it stays out.</summary>
    public void ArmActionGrabbing(bool isLeft, Collider? grabTarget, float percent)
    {
        if (GripOf(isLeft).Joint is not null) return;
        var (upper, _, hand) = Arm(isLeft);
        bool isRival = grabTarget.Exists() && !upperInterestColliderForGrabIsAnEnvironment;
        // A rival is reached for directly; otherwise a ledge in range takes precedence over the
        // target.
        if ((isRival ? null : EdgeFor(isLeft)) is var edge && (edge is not null || grabTarget.Exists()))
        {
            var way = ((edge?.Lip ?? grabTarget!.ClosestPoint(hand.Position)) - hand.Position).Unit;
            // Equal and opposite pushes straighten the arm without shoving the puppet along.
            upper.body.AddForce2(way * -PullOfReach, ForceMode.Impulse, onlyOnce: false);
            hand.body.AddForce2(way * PullOfReach, ForceMode.Impulse, onlyOnce: false);
            return;
        }
        if (isDoingContinousGrab && percent >= 1 && !Has(bsDuck))
        {
            reachOn.HoldSide(this, isLeft, GetBodyFront());
            return;
        }
        // Ducking keeps only the vertical part of the front, so the arm reaches straight down or
        // up.
        var front = (Has(bsDuck) ? GetBodyFront() * Vector3.UnitY : GetBodyFront().Flat).Unit;
        reachForeArm.HoldSide(this, isLeft, front);
        // At 0.25 the upper arm's reach weighs 0.25 and the wind-up still 0.75.
        reachUpperArm.HoldSide(this, isLeft, front, weight: percent);
        reachFromReady.HoldSide(this, isLeft, weight: 1 - percent);
    }
}
