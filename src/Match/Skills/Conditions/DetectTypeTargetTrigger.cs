/*
 * Empties the caster's triggers at each evaluation and reports the puppets among the hits; scenery
 * alone uses up its hits but returns false.
 */
namespace Knockabout.Match.Skills;

/// <summary>Whom the caster's hammer, bike or fist hits, and how.</summary>
public sealed class DetectTypeTargetTrigger : TriggerCondition
{
    protected override bool EvaluateImpl(out Found found)
    {
        var hits = TakeHits();
        // The sort is stable and puts puppets first, so the leading reports stand in the same
        // order as the targets.
        found = new Found([.. hits.Where(h => h.Human is not null).Select(h => h.Human!.GetActorUID())], [],
            string.Join(';', hits.OrderBy(h => h.Human is null).Select(h => h.Hit.Report + (h.Human is null ? ",Environment" : ",Puppet"))));
        return found.Targets.Count > 0;
    }
}
