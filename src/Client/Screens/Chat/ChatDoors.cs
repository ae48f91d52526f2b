using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;

namespace Knockabout.Client.Screens;

/// <summary>The ways into the chat.</summary>
public static class ChatDoors
{
    /// <summary>The shop's offer of trumpets.</summary>
    const int TrumpetGoods = 10011;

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

    /// <summary>To say something that everybody in the game reads. Who has no trumpet can buy one.</summary>
    public static void OpenTrumpet() => OpenTrumpet("", null);

    /// <param name="words">What the player has written already.</param>
    /// <param name="onBlown">When everybody has heard them, though the player may have turned to something else by then.</param>
    public static void OpenTrumpet(string words, Action? onBlown)
    {
        if (UIPlayerData.BagData.GetItemCount(ItemStaticData.TrumpetID) > 0) UIMessageBoxTrumpet.Show(words, (text, close) => Blow(text, close + onBlown));
        else if (ShopStaticData.GetShop(TrumpetGoods) is { } goods) UIMessageBoxBuy.Show(goods, null);
    }

    static void Blow(string text, Action onBlown)
    {
        if (ChatSystemData.Instance.IsUnanswered(ChatChannel.Broadcast)) return; // a second press
        text = ChatText.AsTags(text.Trim());
        if (ChatText.IsEmpty(text)) UIMessageBoxToast.Show("Trumpet_Hint");
        else if (SensitiveWordsStaticData.CheckSensitiveWords(text)) UIMessageBoxToast.Show("Code_ContainSensitiveWords");
        else if (!ChatSystemData.Instance.SendChatMessage("", text, ChatChannel.Broadcast, OnPassedOn)) NetworkManager.Screens.Say("View_NoAnswer");

        void OnPassedOn()
        {
            UIMessageBoxToast.Show("Trumpet_Blown");
            onBlown();
        }
    }
}
