using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>What the player writes, and what it has to keep to. Emoji are single letters here and become tags on their way out.</summary>
public sealed partial class UIChat
{
    /// <summary>Seconds from one word to the whole world to the next.</summary>
    const double WorldPause = 5;

    public SceneObject chatInputBase = null!;
    public SceneObject chatInputNoCurrentFriend = null!;
    public UIInput chatInputField = null!;
    public UIButton loudSpeakerBtn = null!;
    public UIText loudSpeakerText = null!;

    double lastWorldMsgSendTime = -WorldPause;

    /// <summary>For whom the line in the field is meant.</summary>
    (ChatChannel, string) hearer = (ChatChannel.Broadcast, "");

    void KeepDraft() => Chat.Drafts[hearer] = chatInputField.Text;

    void ShowDraft()
    {
        hearer = (Chat.currentChatChannel, Chat.currentChatTarget?.Account ?? "");
        chatInputField.Text = Chat.Drafts.GetValueOrDefault(hearer, "");
    }

    /// <summary>The rest of a text that is too long is left out at once.</summary>
    void OnInputFieldChanged(string text)
    {
        if (ChatText.Length(text) <= ChatText.Longest) return;
        chatInputField.SetSilently(string.Concat(text.EnumerateRunes().Take(ChatText.Longest)));
        SayTooLong();
    }

    void OnClickEmoji() => UIChatEmoji.Toggle(OnEmojiEnter);

    void OnEmojiEnter(string emoji)
    {
        if (ChatText.Length(chatInputField.Text) < ChatText.Longest) chatInputField.Insert($"{ChatText.AsLetter(emoji)}");
        else SayTooLong();
        chatInputField.GoOnForKeys(); // or sends
    }

    static void SayTooLong() => UIMessageBoxToast.Show(UIUtilities.Say("Chat_001", ChatText.Longest));

    /// <summary>By a click as well: whoever writes goes on writing.</summary>
    void OnClickSendMessage()
    {
        Send();
        chatInputField.GoOnForKeys(); // also behind what couldn't be sent yet
    }

    void Send()
    {
        var text = ChatText.AsTags(chatInputField.Text.Trim());
        if (ChatText.IsEmpty(text)) return;
        if (Hindrance(text) is { } hindrance) UIMessageBoxToast.Show(hindrance);
        else if (Chat.SendChatMessage(IsFriendTalk ? Chat.currentChatTarget?.Account ?? "" : "", text, Chat.currentChatChannel))
        {
            chatInputField.Text = "";
            UIChatEmoji.Close(); // it lies over the latest words
        }
        else NetworkManager.Screens.Say("View_NoAnswer");
    }

    /// <summary>The words come back to be mended, unless the player writes something else by now.</summary>
    void OnRefuseChatMsg(ChatChannel channel, MsgData message)
    {
        if ((channel, message.receverID) == hearer && chatInputField.Text == "") chatInputField.Insert(ChatText.AsLetters(message.content));
    }

    /// <summary>Says so while the player talks to everybody but hasn't played enough yet.</summary>
    static string? WorldOpensLater(string key = "MatchNumLimit_01") =>
        IsForAll && !UIFightChoose.IsOpen(LimitedFunctions.PublicChat) ? UIFightChoose.WhenOpen(LimitedFunctions.PublicChat, key) : null;

    string? Hindrance(string text)
    {
        if (WorldOpensLater() is { } opens) return opens;
        if (IsForAll && Clock.RealTime - lastWorldMsgSendTime < WorldPause) return "Chat_003";
        return SensitiveWordsStaticData.CheckSensitiveWords(text) ? "Code_ContainSensitiveWords" : null;
    }

    /// <summary>Whoever has written the line already needn't write it again, nor find it here afterwards.</summary>
    void OnClickTrumpet()
    {
        KeepDraft();
        var (line, words) = (hearer, chatInputField.Text);
        ChatDoors.OpenTrumpet(words, () =>
        {
            if (Chat.Drafts.GetValueOrDefault(line) == words) Chat.Drafts.Remove(line);
            if (this.Exists() && hearer == line && chatInputField.Text == words) chatInputField.Text = "";
        });
    }

    void OnItemCountChanged(int item) => ShowTrumpets();

    void ShowTrumpets() => loudSpeakerText.Text = $"×{UIPlayerData.BagData.GetItemCount(ItemStaticData.TrumpetID)}";
}
