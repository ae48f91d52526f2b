using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>The whole body follows a throw: it bows after it, the arms swing, and it straightens again.</summary>
public partial class CharacterInteraction
{
    const float SecondsToStraighten = 0.2f, ForceLeftAfterThrow = 0.5f;
    const float SecondsToSwing = 0.16f, SecondsToRecoil = 0.1f, SwingSpeed = 12;

    static readonly Pose throwBow = Pose.Named("throwBow"), throwArm = Pose.Named("throwArm"), throwRecoil = Pose.Named("throwRecoil");

    /// <summary>From the throw until the body is straight again; it can't throw or carry meanwhile.</summary>
    public bool afterThrow { get; private set; }

    /// <summary>By the controller, with the hands that were up.</summary>
    public void FollowThrow(bool isLeftHandWave, bool isRightHandWave)
    {
        afterThrow = true;
        StartRoutine(doAfterThrowPose(0.2f, Heading, isLeftHandWave, isRightHandWave));
    }

    IEnumerator doAfterThrowPose(float duration, Vector3 direction, bool isLeftHandWave, bool isRightHandWave)
    {
        for (float time = 0; time < duration; time += Clock.Step)
        {
            float progress = time / duration;
            run.Hold(this, aim: 3 * direction);
            throwBow.Hold(this, direction);
            var wave = (Vector3.UnitY * (1 - progress) + direction * progress).Unit;
            float speed = (10 - 9 * progress) * Strength(PoseGain.Body);
            if (isLeftHandWave) throwArm.HoldSide(this, true, aim: wave, vigour: speed);
            if (isRightHandWave) throwArm.HoldSide(this, false, aim: wave, vigour: speed);
            yield return null;
        }
        for (float time = 0; time < SecondsToStraighten; time += Clock.Step)
        {
            run.Hold(this, aim: 3 * (1 - time / SecondsToStraighten) * direction);
            yield return null;
        }
        (afterThrow, applyForce) = (false, ForceLeftAfterThrow);
    }

    /// <summary>What is thrown from over the head leaves at once; the right arm goes on after it, and the trunk straightens up.</summary>
    public IEnumerator DoRightHandThrow(Vector3 direction)
    {
        for (float time = 0; time < SecondsToSwing && !Has(bsUnconcious); time += Clock.FrameTime)
        {
            float progress = time / SecondsToSwing;
            throwArm.HoldSide(this, false, aim: (Vector3.UnitY * (1 - progress) + direction).Unit, vigour: SwingSpeed * Strength(PoseGain.Body));
            throwBow.Hold(this, direction);
            yield return null;
        }
        for (float time = 0; time < SecondsToRecoil && humanControl.IsGrounded(); time += Clock.FrameTime)
        {
            throwRecoil.Hold(this, direction);
            yield return null;
        }
    }
}
