using Knockabout.Data.Tables;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>The caster, while it flies by jet pack.</summary>
public sealed class DetectTypeSelfIsInJetPackBoosting : GateCondition
{
    protected override IEnumerable<HumanController> Find() => CasterIf(caster => caster.JetPackBoosting && (caster.ContainStatus(BaseStatus.ssJetPack) || caster.ContainStatus(BaseStatus.ssJetPackS)));
}
