namespace Knockabout.Match.Setup;

/// <summary>Numbers the players of scenes without a session, each of whom needs another name.</summary>
public static class TestingParams
{
    public static uint Offline_Character_Count { get; set; } = 1;
}
