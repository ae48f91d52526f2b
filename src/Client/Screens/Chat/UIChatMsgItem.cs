using System.Globalization;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A line of the chat: others speak at the left, the player at the right.</summary>
public sealed class UIChatMsgItem : Component, IDynamicScrollViewItem
{
    public UIChatBubble myObj = null!;
    public UIChatBubble otherObj = null!;

    MsgData? msgData;

    /// <summary>As the player called them then: a remark may have changed it.</summary>
    string speaker = "";

    public void OnUpdateItem(int index)
    {
        // The team's lines go when the team changes, perhaps while they are shown.
        var message = ChatSystemData.Instance.histroyMsgDatas.ElementAtOrDefault(index);
        if (message is null || message == msgData && message.Speaker == speaker) return;
        (msgData, speaker) = (message, message.Speaker);
        bool isMine = msgData.senderID == UIPlayerData.BaseData.UID;
        (myObj.Owner.Active, otherObj.Owner.Active) = (isMine, !isMine);
        (isMine ? myObj : otherObj).Show(msgData);
    }

    void OnClickHeadIcon()
    {
        if (msgData is { chatChannel: ChatChannel.Publicchannel }) UIMessageBoxCard.Show(msgData.senderID);
    }
}

/// <summary>What somebody says, and who it is.</summary>
public sealed class UIChatBubble : Component
{
    /// <summary>Between the ends of the bubble and its text.</summary>
    const float Padding = 44;

    public UIHeadIcon headIcon = null!;
    public UIImage sex = null!;
    public UIText nickname = null!;
    public UIImage rank = null!;
    public UIText level = null!;
    public UIText time = null!;
    public RectTransform words = null!;
    public UIText wordMessage = null!;

    internal void Show(MsgData message)
    {
        headIcon.SetHeadIcon(message.senderIcon, message.senderIconFrame);
        nickname.Text = ChatText.Plain(message.Speaker);
        PersonLook.ShowSex((Sex)message.senderSex, sex);
        PersonLook.ShowRank(message.rankLevel, rank);
        level.Text = message.level > 0 ? $"Lv{message.level}" : ""; // a season begins without one
        time.Text = DateTime.TryParse(message.sendTime, CultureInfo.InvariantCulture, out var sent) ? Util.CustomConverTime(sent, UICommonData.GetCurrentDateTime) : "";
        wordMessage.Text = Fit(ChatText.Show(message.Words));
    }

    /// <summary>Emoji stand out in a short message; in a long one they keep to the lines.</summary>
    string Fit(string text)
    {
        float room = words.Size.X - Padding;
        string large = ChatText.Resize(text, 1.5f * wordMessage.TypeSize);
        if (large == text || wordMessage.LinesOf(large, room) == 1) return large;
        return wordMessage.LinesOf(text, room) <= 2 ? text : ChatText.Resize(text, 0.75f * wordMessage.TypeSize);
    }
}
