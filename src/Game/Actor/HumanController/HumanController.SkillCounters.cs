/*
 * Counts a skill as used while ssEnlarge is set.
 */
namespace Knockabout.Game.Actor;

public sealed partial class HumanController
{
    public bool IsUsingSkill => ContainStatus(BaseStatus.ssEnlarge);
}
