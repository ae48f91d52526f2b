using Knockabout.Client.Stores;
using Knockabout.Client.Views;

namespace Knockabout.Client.Screens;

/// <summary>The ways into the chat.</summary>
public static class ChatDoors
{
    /// <summary>With everybody and friends, or from a team or room with its members.</summary>
    public static void Open(bool teamMode)
    {
        ChatSystemData.TeamMode = teamMode;
        UIViewManager.Instance.OpenUI(UINames.UIChat);
    }

    /// <summary>The talk with a friend. Whoever is none is only not preselected.</summary>
    public static void OpenTalk(string account)
    {
        var chat = ChatSystemData.Instance;
        (chat.outSetTargetAccount, chat.currentChatChannel) = (account, ChatChannel.Friendchannel);
        Open(teamMode: false);
    }
}
