namespace Knockabout.Match.Actor;

public sealed partial class HumanActor
{
    /// <summary>How heavy a part of the body counts in a blow, and how much blows by others and by the surroundings hurt it.</summary>
    public readonly record struct HumanBodyData(float mass, float hitMulti, float hitMultiEnvir);
}
