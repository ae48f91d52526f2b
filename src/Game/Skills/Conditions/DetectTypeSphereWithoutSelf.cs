using Knockabout.Game.Actor;

namespace Knockabout.Game.Skills;

/// <summary>Everybody and everything within a radius but the caster.</summary>
public sealed class DetectTypeSphereWithoutSelf : DetectTypeSphere
{
    protected override IEnumerable<HumanController> Candidates => Others;
}
