namespace Knockabout.Protocol;

/// <summary>Only games that speak the same way in a match can meet in one.</summary>
public static class MatchVersion
{
    /// <summary>Changes with the messages of a match.</summary>
    public const string Own = "4";
}
