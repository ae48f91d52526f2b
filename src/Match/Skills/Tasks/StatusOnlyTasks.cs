namespace Knockabout.Match.Skills;

/// <summary>Tasks that do nothing of their own: what counts is the status of their row.</summary>
[SkillTasks]
static class StatusOnlyTasks
{
    public static void BalloonEffect(ITask _) { }
    public static void ButtonChange(ITask _) { }
    public static void ChangeVelocity(ITask _) { }
    public static void DoNothing(ITask _) { }
    public static void Freeze(ITask _) { }
    public static void Invulnerable(ITask _) { }
    public static void JetPack(ITask _) { }
    public static void OutControl(ITask _) { }
    public static void PowerUp(ITask _) { }
    public static void SkillReleaser(ITask _) { }
    public static void SmokeOnScreen(ITask _) { }
    public static void TriggerDamage(ITask _) { }
    public static void TriggerForce(ITask _) { }
}
