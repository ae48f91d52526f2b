using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Actor;

/// <summary>The whole body follows a throw: it bows after it, the arms swing, and it straightens again.</summary>
public partial class CharacterInteraction
{
    const float SecondsToStraighten = 0.2f, ForceLeftAfterThrow = 0.5f;

    static readonly Pose throwBow = Pose.Named("throwBow"), throwArm = Pose.Named("throwArm");

    /// <summary>From the throw until the body is straight again; it can't throw or carry meanwhile.</summary>
    public bool afterThrow;

    public IEnumerator doAfterThrowPose(float duration, Vector3 direction, bool isLeftHandWave, bool isRightHandWave)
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
}
