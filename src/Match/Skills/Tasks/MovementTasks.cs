/*
 * Starts jumps, dodges, boosts and forced movement by setting state on each target's controller or
 * calling its movement methods.
 */
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Skills;

/// <summary>Tasks that start one of the character's own movements.</summary>
[SkillTasks]
static class MovementTasks
{
    public static void AutoFly(ITask task)
    {
        foreach (var human in task.Targets) human.JetPackBoosting = true;
    }

    public static void AutoMove(ITask task)
    {
        float turning = task.Number(1);
        foreach (var human in task.Targets)
            if (!human._humanActor._isDead) human.MakePlayerCrazy(turning);
    }

    public static void BigJump(ITask task)
    {
        foreach (var human in task.Targets)
        {
            human._interactionSystem.DoQuickJump();
            human.DoJump();
        }
    }

    public static void JumpUp(ITask task)
    {
        float strength = task.Number(0);
        foreach (var human in task.Targets)
        {
            // The strength and the ground check delay go in before DoJumpUp, so that both are set
            // when the jump starts.
            human.SetAutoJumpUpParam(strength);
            human.SetGroundCheckDelay(0.2f);
            human.DoJumpUp();
        }
    }

    public static void QuickMove(ITask task)
    {
        // DoDodgeAction's result has to be handed to FrameScheduler, which runs it.
        foreach (var human in task.Targets) FrameScheduler.Run(human.DoDodgeAction());
    }
}
