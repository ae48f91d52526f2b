namespace Knockabout.Game.App;

/// <summary>Who the player is.</summary>
public sealed partial class UIPlayerBaseData
{
    public string UID { get; set; } = "";

    /// <summary>The row of today's check-in.</summary>
    public int TodayCheckinID { get; set; }
}
