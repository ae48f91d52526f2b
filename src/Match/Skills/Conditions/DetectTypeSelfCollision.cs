using Knockabout.Match.Puppet;

namespace Knockabout.Match.Skills;

/// <summary>Whom the caster touches with hips, head, a shin or a forearm.</summary>
public sealed class DetectTypeSelfCollision : ContactCondition
{
    static readonly int[] countingMuscles = [0, 2, 5, 7, 11];

    protected override void PostInit() => Watch(Caster);

    protected override bool Counts(Muscle own) => countingMuscles.Contains(Array.IndexOf(own.puppet.muscles, own));
}
