namespace Knockabout.Protocol;

/// <summary>What the enumeration has no name for, as its first value is already a choice.</summary>
public static class Sexes
{
    /// <summary>Nobody has asked them yet.</summary>
    public const Sex Untold = (Sex)2;

    /// <summary>Whoever wants to see no boys, or no girls, still sees those who haven't told.</summary>
    /// <param name="wanted">Below 0 for both.</param>
    public static bool Fits(Sex sex, int wanted) => wanted < 0 || sex == Untold || (int)sex == wanted;
}
