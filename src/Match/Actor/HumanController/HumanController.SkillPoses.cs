/*
 * Holds the body in a skill's pose with a routine, by forces or through the animator, that runs on
 * only while its status lasts. StartPose and StopPose drive both kinds: a new physical pose
 * replaces the one before, while a new animation is ignored until the status of the first is gone.
 */
using System.Collections;
using Knockabout.Engine.Scenes;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    HumanAnimation _humanAnimation = null!;

    Routine? skillPose;

    /// <summary>Holds the body in a pose by forces; an empty name lets it go.</summary>
    public void DoPhysicalSkillPose(string pose, float duration)
    {
        skillPose?.Stop();
        _interactionSystem.EndSkillPose();
        // Set before the routine starts, because its loop ends once the status is missing.
        SetBaseStatus(nsCastSkillPhysicalDriven, pose is not "");
        skillPose = pose is "" ? null : FrameScheduler.Run(HoldSkillPose(pose, duration));
    }

    /// <summary>A sleeper goes limp, whatever it was about to do.</summary>
    IEnumerator HoldSkillPose(string pose, float duration)
    {
        var aim = _interactionSystem.StartSkillPose(pose);
        // Running out of time doesn't clear the status; the call with an empty name does.
        for (float time = 0; time < duration && ContainStatus(nsCastSkillPhysicalDriven); time += Clock.FrameTime)
        {
            _interactionSystem.HoldSkillPose(pose, aim, time, duration);
            yield return null;
        }
    }

    public void DoAnimationSkillPose(string pose, float speed)
    {
        if (ContainStatus(nsCastSkillAnimationDriven)) return;
        AddStatus(nsCastSkillAnimationDriven);
        FrameScheduler.Run(HoldSkillAnimation(pose, speed));
    }

    /// <summary>Nobody dances on while falling over.</summary>
    IEnumerator HoldSkillAnimation(string pose, float speed)
    {
        // Stepped by hand, so that losing the status stops the animation before its next step.
        var moves = _humanAnimation.DoSkillAnimation(pose, speed);
        while (ContainStatus(nsCastSkillAnimationDriven) && moves.MoveNext()) yield return null;
    }

    internal void DoStopSkillAnimationPose() => RemoveStatus(nsCastSkillAnimationDriven);
}
