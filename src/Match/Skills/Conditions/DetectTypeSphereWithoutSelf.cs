using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>Everybody and everything within a radius but the caster.</summary>
public sealed class DetectTypeSphereWithoutSelf : DetectTypeSphere
{
    protected override IEnumerable<HumanController> Candidates => Others;
}
