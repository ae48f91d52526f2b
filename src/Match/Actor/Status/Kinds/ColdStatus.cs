/*
 * Applies the joint limit change for holding a hammer from Begin until End undoes it.
 */
namespace Knockabout.Match.Actor;

/// <summary>Cold arms hang loosely.</summary>
sealed class ColdStatus : HeldStatus
{
    public override void Begin() => Human._interactionSystem.HoldHammerJointLimitChange(true);

    public override void End() => Human._interactionSystem.HoldHammerJointLimitChange(false);
}
