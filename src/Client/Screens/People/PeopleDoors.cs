using Knockabout.Client.Views;

namespace Knockabout.Client.Screens;

/// <summary>From one player to the windows about them.</summary>
public static class PeopleDoors
{
    /// <summary>Their profile, with nobody else's behind it.</summary>
    public static void OpenProfile(string account) => UIPlayerInfoData.Open(account);

    /// <summary>The talk with a friend.</summary>
    public static void OpenChat(string account) => UIViewManager.Instance.OpenUI(UINames.UIChat);
}
