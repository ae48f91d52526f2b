/*
 * Reports the people its trigger has touched, but only while the caster's HaveAutoJumpDamage is
 * set, and clears that flag when it does.
 */
namespace Knockabout.Game.Skills;

/// <summary>Whom the caster lands on, once for each jump.</summary>
public sealed class DetectTypeTargetTriggerAndAutoJumpDamage : TriggerCondition
{
    protected override bool EvaluateImpl(out Found found)
    {
        string[] hit = [.. TakeHits().Where(h => h.Human is not null).Select(h => h.Human!.GetActorUID())];
        bool counts = Caster is { HaveAutoJumpDamage: true } && hit.Length > 0;
        // Spent only on a real hit: touching things that aren't people leaves the flag set.
        if (counts) Caster!.HaveAutoJumpDamage = false;
        found = counts ? new Found(hit, []) : Found.Nothing;
        return true;
    }
}
