namespace Knockabout.Client.Tools;

/// <summary>Numbers the players of test scenes.</summary>
public static class TestingParams
{
    public static uint Offline_Character_Count { get; set; } = 1;
}
