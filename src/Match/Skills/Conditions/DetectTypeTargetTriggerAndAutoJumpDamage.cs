/*
 * Hangs an item under the caster for as long as the condition lives, and reports puppets that its
 * triggers hit while HaveAutoJumpDamage is set. The first evaluation with a victim clears that
 * flag, so further hits count for nothing until it is set again.
 */
using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>Whom the caster lands on, once for each jump.</summary>
public sealed class DetectTypeTargetTriggerAndAutoJumpDamage : TriggerCondition
{
    const float SolesBelowHips = 0.6f;

    SceneObject? soles;

    protected override void PostInit()
    {
        if (Caster is not { } caster) return;
        soles = NetworkEntityManager.ManualGenerateItem("SpringShoes", caster.Position, Quaternion.Identity, groupID);
        soles?.SetParent(caster.Owner);
        // Set after the parent, because the offset is meant from the caster and not from the
        // world.
        soles?.LocalPosition = new Vector3(0, -SolesBelowHips, 0);
    }

    protected override bool EvaluateImpl(out Found found)
    {
        // Hits are taken before the flag is looked at, so that touches from outside a jump don't
        // wait for the next one.
        string[] hit = [.. TakeHits().Where(h => h.Human is not null).Select(h => h.Human!.GetActorUID())];
        bool counts = Caster is { HaveAutoJumpDamage: true } && hit.Length > 0;
        if (counts) Caster!.HaveAutoJumpDamage = false;
        found = counts ? new Found(hit, []) : Found.Nothing;
        return true;
    }

    public override void OnConditionDestroy() => soles?.Destroy();
}
