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
        SetBaseStatus(nsCastSkillPhysicalDriven, pose is not "");
        skillPose = pose is "" ? null : FrameScheduler.Run(HoldSkillPose(pose, duration));
    }

    IEnumerator HoldSkillPose(string pose, float duration)
    {
        var aim = _interactionSystem.StartSkillPose(pose);
        for (float time = 0; time < duration; time += Clock.FrameTime)
        {
            _interactionSystem.HoldSkillPose(pose, aim, time, duration);
            yield return null;
        }
    }

    public void DoAnimationSkillPose(string pose, float speed)
    {
        AddStatus(nsCastSkillAnimationDriven);
        _humanAnimation.DoSkillAnimation(pose, speed);
    }

    internal void DoStopSkillAnimationPose()
    {
        RemoveStatus(nsCastSkillAnimationDriven);
        _humanAnimation.StopSkillAnimation();
    }
}
