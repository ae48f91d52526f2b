namespace Knockabout.Match.Setup;

/// <summary>Limits that both ends of a match share.</summary>
public static class NetworkConstSettings
{
    public const int MAX_NUMBER_PLAYERS = 12;

    /// <summary>Seconds for which the first players wait for those who are still loading.</summary>
    public const float MAX_LOAD_TIME = 30;
}
