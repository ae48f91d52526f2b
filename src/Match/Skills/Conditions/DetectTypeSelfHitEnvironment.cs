/*
 * Turns an event into something that can be polled: Note remembers that the caster was hit, and
 * the next evaluation reports it once, however many hits there were, and forgets it.
 */
using Knockabout.Match.Events;

namespace Knockabout.Match.Skills;

/// <summary>The caster, after it hit scenery.</summary>
public sealed class DetectTypeSelfHitEnvironment : ICondition
{
    bool hasHit;

    protected override void PostInit() => GameEvents.onPlayerHitEnvironment += Note;

    protected override bool EvaluateImpl(out Found found)
    {
        bool hit = hasHit;
        hasHit = false;
        found = hit ? new Found([casterUID], []) : Found.Nothing;
        if (hit) PlayParticleEffect();
        return hit;
    }

    /// <summary>
    /// Until it is unsubscribed, the static event keeps this condition alive and calls it.
    /// </summary>
    public override void OnConditionDestroy() => GameEvents.onPlayerHitEnvironment -= Note;

    void Note(uint group, string playerUID, float damage) => hasHit |= group == groupID && playerUID == casterUID;
}
