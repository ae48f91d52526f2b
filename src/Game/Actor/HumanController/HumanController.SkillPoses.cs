using Knockabout.Game.Puppet;
using static Knockabout.Game.Actor.BaseStatus;

namespace Knockabout.Game.Actor;

public sealed partial class HumanController
{
    readonly HumanAnimation _humanAnimation = new();

    /// <summary>Holds the body in a pose by forces; an empty name lets it go.</summary>
    void DoPhysicalSkillPose(string pose, float duration) => SetBaseStatus(nsCastSkillPhysicalDriven, pose is not "");

    public void DoAnimationSkillPose(string pose, float speed)
    {
        AddStatus(nsCastSkillAnimationDriven);
        _humanAnimation.DoSkillAnimation(pose, speed);
    }

    void DoStopSkillAnimationPose(string pose)
    {
        RemoveStatus(nsCastSkillAnimationDriven);
        _humanAnimation.StopSkillAnimation(pose);
    }
}
