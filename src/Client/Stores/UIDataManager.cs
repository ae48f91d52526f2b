using Knockabout.Match.Setup;

namespace Knockabout.Client.Stores;

/// <summary>All stores together.</summary>
public static class UIDataManager
{
    /// <summary>Forgets what belongs to the player who was logged in.</summary>
    public static void ResetData()
    {
        UICommonData.ResetData();
        UIFightPrepareData.ResetData();
        UIFightData.ResetData();
        UIResultData.ResetData();
        UIResultData.LastMatch = null;
        UIPlayerData.ResetData();
        UIEntertainmentData.ResetData();
        UIRankingData.ResetData();
        UISocialInfo.ResetData();
    }
}
