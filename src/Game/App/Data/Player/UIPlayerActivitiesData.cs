using Knockabout.Game.Core;

namespace Knockabout.Game.App;

/// <summary>How far the player has come with each event.</summary>
public sealed partial class UIPlayerActivitiesData
{
    /// <summary>The check-in that the player is in: that of newcomers, or that of a month.</summary>
    public int GetActivityCheckinID => CheckinStaticData.GetCheckinByID(UIPlayerData.BaseData.TodayCheckinID)?.loginType switch
    {
        1 => ActivityStaticData.NewcomersCheckin,
        2 => ActivityStaticData.MonthlyCheckin,
        _ => 0,
    };
}
