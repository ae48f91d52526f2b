namespace Knockabout.Protocol;

/// <summary>What several kinds of match may have in common.</summary>
public static class WarTypes
{
    /// <summary>Nobody has a side: there are places, and the better half wins.</summary>
    public static bool IsEachAlone(this WarType type) => type == WarType.Point;
}
