using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Hanging, pulling up and handstands: what is held is pressed down, and that lifts the body.</summary>
public partial class CharacterInteraction
{
    /// <summary>Metres by which the hips must hang below the chest for the ball to roll them over an edge.</summary>
    const float HangsBelow = 0.15f, SpinOverEdge = 40;

    /// <summary>How the body gets over the edge, in metres, a second, and a second squared.</summary>
    const float RiseOfHeave = 3.4f, PushOfHeave = 7, SecondsToHeave = 0.5f, PastEdge = 0.3f, SlowsTo = 0.9f;

    /// <summary>A ball that stays below the edge pushes the puppet off again: until it is so far above the hands, all rises at least that fast.</summary>
    const float BallOverEdge = 0.15f, SlowestRise = 2;

    static readonly Pose climbSteer = Pose.Named("climbSteer"), climbKick = Pose.Named("climbKick");

    void UpdateClimb()
    {
        bool isHandStand = Has(bsHandStand), isPullingUp = Has(bsLiftSelf);
        float strength = isHandStand ? 0.4f * applyForceHandStand : isPullingUp ? 0.6f : 0.4f;
        if (inputDirection != default) climbSteer.Hold(this, direction);
        Push(isHandStand ? hips : head, new(0, 4 * strength, 0));
        if (isHandStand || isPullingUp)
        {
            PressDown(left, rightTigh, rightFoot, isHandStand, strength, 2.5f);
            PressDown(right, leftTigh, leftFoot, isHandStand, strength, 4.5f);
        }
        if (isHandStand || !HangsOnScenery(left) && !HangsOnScenery(right)) return;
        if (isPullingUp) LetGoBelow();
        bool isUp = isPullingUp && inputDirection != default && hips.Position.Y > HighestHold;
        if (isUp) FrameScheduler.Run(HeaveOver(inputDirection));
        else SwingOverEdge(isPullingUp);
    }

    /// <summary>Of two hands far apart the lower one would hold down whoever has come past it.</summary>
    void LetGoBelow()
    {
        if (!HangsOnScenery(left) || !HangsOnScenery(right)) return;
        bool isLeftPassed = leftHand.Position.Y < hips.Position.Y, isRightPassed = rightHand.Position.Y < hips.Position.Y;
        if (isLeftPassed != isRightPassed) humanControl.DoReleaseGrabbedStuff(isLeftPassed, isRightPassed, throwTarget: false);
    }

    /// <summary>With the hips above the hands the puppet lets go and falls forward onto its feet.</summary>
    IEnumerator HeaveOver(Vector3 ahead)
    {
        var edge = (leftHand.Position + rightHand.Position) / 2;
        humanControl.DoReleaseGrabbedStuff(true, true, false);
        grabDelay = SecondsToHeave;
        humanControl.GoOnJumping(canQuickJump: false); // with the legs drawn up, until it lands
        onceNotGrounded = false;
        humanControl.AddStatus(bsJump);
        foreach (var muscle in selfRagdoll.muscles) muscle.body.Velocity = ahead + Vector3.UnitY * RiseOfHeave;
        for (float time = 0; time < SecondsToHeave && humanControl.IsDoingJump; time += Clock.FrameTime)
        {
            bool isBallUp = ball.Position.Y > edge.Y + BallOverEdge;
            onceNotGrounded |= isBallUp && !humanControl.IsGrounded(ignoreGroundCheckDelay: true); // feet that brush the edge don't land yet
            if (!isBallUp) RiseOn();
            bool isOver = Vector3.Dot(hips.Position - edge, ahead) > PastEdge;
            foreach (var muscle in selfRagdoll.muscles)
                if (isOver) muscle.body.Velocity *= new Vector3(SlowsTo, 1, SlowsTo); // or it would fly on over a narrow wall
                else muscle.body.AddForce2(ahead * PushOfHeave, ForceMode.Acceleration, onlyOnce: false);
            yield return null;
        }
        EndJump();
    }

    void RiseOn()
    {
        foreach (var muscle in selfRagdoll.muscles) muscle.body.Velocity = muscle.body.Velocity with { Y = MathF.Max(muscle.body.Velocity.Y, SlowestRise) };
    }

    /// <summary>The leg on the other side kicks.</summary>
    void PressDown(Grip grip, Muscle thigh, Muscle foot, bool isHandStand, float strength, float handStandLift)
    {
        if (!grip.Joint.Exists()) return;
        Push(foot, inputDirection / 4);
        Push(thigh, -inputDirection / 4);
        Push(isHandStand ? hips : head, new(0, strength * (isHandStand ? 1.2f * handStandLift : 2.8f * 2.5f), 0));
        grip.Joint.ConnectedBody?.AddForce2(new(0, (isHandStand ? -32 : -24) * 3 * strength, 0), ForceMode.Impulse, onlyOnce: false);
        climbKick.HoldSide(this, thigh.detailGroup.IsLeft);
    }

    void SwingOverEdge(bool isPullingUp)
    {
        Push(spine, inputDirection * -0.25f);
        ball.AddForce2(inputDirection * 0.25f, ForceMode.VelocityChange, onlyOnce: false);
        bool wouldJamOnGround = humanControl._isBallGrounded;
        if (!isPullingUp || wouldJamOnGround || hips.Position.Y >= spine.Position.Y - HangsBelow) return;
        (ball.topSpin, ball.AngularVelocity) = (SpinOverEdge, new Vector3(inputDirection.Z, 0, -inputDirection.X) * SpinOverEdge);
        ball.AddForce2(inputDirection * 4, ForceMode.VelocityChange, onlyOnce: false);
        Push(hips, inputDirection * -4);
    }

    float HighestHold => MathF.Max(left.Joint is null ? float.MinValue : leftHand.Position.Y, right.Joint is null ? float.MinValue : rightHand.Position.Y);

    /// <summary>See-saws are scenery, too, though they give way.</summary>
    static bool HangsOnScenery(Grip grip) => grip.Joint.Exists() && (grip.Joint.ConnectedBody is null or { Kinematic: true } || grip.Touched?.Owner.Layer == Layers.Ground);
}
