namespace Knockabout.Game.App;

/// <summary>Everything that the lobby tells of the player who is logged in.</summary>
public static partial class UIPlayerData
{
    public static UIPlayerBaseData BaseData { get; private set; } = new();
    public static UIPlayerActivitiesData ActivitiesData { get; private set; } = new();
}
