namespace Knockabout.Protocol;

/// <summary>What the enumeration has no name for, as its first value is already a choice.</summary>
public static class Sexes
{
    /// <summary>Nobody has asked them yet.</summary>
    public const Sex Untold = (Sex)2;
}
