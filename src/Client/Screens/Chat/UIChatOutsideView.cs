using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The chat seen from outside: on the main screen the last words to the world, in a team what its members say.</summary>
public sealed class UIChatOutsideView : Component
{
    const int MostLines = 5;

    /// <summary>Up to the cards of those who speak.</summary>
    const float Room = 146;

    /// <summary>Who has come and gone is soon old news, and lies over somebody's face.</summary>
    const float SecondsToReadChanges = 12;

    /// <summary>Whoever starts the next match before reads it after that.</summary>
    const float SecondsToRead = 5;

    const string Mine = "#f9b956", Others = "#ffffff", Words = "#fff4dd";

    /// <summary>What is followed here.</summary>
    public ChatChannel[] checkChannel = [];

    /// <summary>Who else reads the last words.</summary>
    public UIText? channel;

    /// <summary>The last words, or the first line of the team's. A mere door to the chat has none.</summary>
    public UIText? msgText;

    /// <summary>A friend has written.</summary>
    public SceneObject? isNew;

    /// <summary>Where the team's lines stand.</summary>
    public SceneObject? msgContent;

    readonly List<string> lines = [];
    UIRows<UIText>? teamChatList;

    /// <summary>What friends have said while the player was still in a match: they believe that it was read.</summary>
    static IEnumerable<string> Missed => ChatSystemData.Instance.teamMsgList.Skip(ChatSystemData.Instance.SeenByTeam).Where(message => message.isNew).TakeLast(MostLines).Select(LineOf);

    /// <summary>Adds a line to what the team says, such as who has come.</summary>
    public static Action<string>? PushTeamMessage { get; set; }

    /// <summary>Tells who has gone and who has come.</summary>
    public static void PushChanges(IEnumerable<(string Account, string Name)> before, IEnumerable<(string Account, string Name)> now)
    {
        Push("Team_MemberLeave", before, now);
        Push("Team_MemberAdd", now, before);

        static void Push(string what, IEnumerable<(string Account, string Name)> people, IEnumerable<(string Account, string Name)> others)
        {
            foreach (var (account, name) in people.ExceptBy(others.Select(member => member.Account), member => member.Account))
            {
                var news = UIUtilities.Say(what, UIPlayerData.FriendData.NameOf(account, name));
                PushTeamMessage?.Invoke(news);
                if (UIViewManager.Instance.IsViewOpen(UINames.UIChat)) UIMessageBoxToast.Show(news); // it lies over the team's lines, and one would write to nobody
            }
        }
    }

    protected override void OnEnable()
    {
        ChatSystemData.OnGetNewChatMsg += OnGetNewChatMsg;
        ChatSystemData.OnReadANewChatMsg += OnReadANewChatMsg;
        UIEvents.OnAddBlacklist += OnBlocked;
        PushTeamMessage += AddChange;
        lines.Clear();
        if (checkChannel.Contains(ChatChannel.Teamchannel)) ShowMissed();
        if (msgContent is null) ShowLast();
        else ShowLines();
        ShowNew();
    }

    protected override void OnDisable()
    {
        ChatSystemData.OnGetNewChatMsg -= OnGetNewChatMsg;
        ChatSystemData.OnReadANewChatMsg -= OnReadANewChatMsg;
        UIEvents.OnAddBlacklist -= OnBlocked;
        PushTeamMessage -= AddChange;
    }

    void OnGetNewChatMsg(MsgData message)
    {
        if (!checkChannel.Contains(message.chatChannel)) return;
        switch (message.chatChannel)
        {
            case ChatChannel.Teamchannel:
                AddLine(LineOf(message));
                NoteSeen();
                break;
            case ChatChannel.Publicchannel: ShowLast(); break;
            case ChatChannel.Friendchannel: ShowNew(); break;
        }
    }

    void OnReadANewChatMsg(MsgData message) => ShowNew();

    void OnBlocked(string account) => ShowNew();

    void ShowMissed()
    {
        lines.AddRange(Missed);
        NoteSeen();
    }

    void NoteSeen()
    {
        var chat = ChatSystemData.Instance;
        int said = chat.teamMsgList.Count;
        CallAfter(SecondsToRead, () => chat.SeenByTeam = Math.Clamp(said, chat.SeenByTeam, chat.teamMsgList.Count));
    }

    static string LineOf(MsgData message)
    {
        var name = message.senderID == UIPlayerData.BaseData.UID ? Mine : Others;
        return $"<color={name}>{ChatText.Plain(message.Speaker)}{UITexts.Say("UI_Colon")}</color><color={Words}>{ChatText.Show(message.Words)}</color>";
    }

    void ShowLast()
    {
        var chat = ChatSystemData.Instance;
        var fromFriend = checkChannel.Contains(ChatChannel.Friendchannel) ? chat.NewsFromFriends : null;
        var last = fromFriend ?? (checkChannel.Contains(ChatChannel.Publicchannel) ? chat.wordMsgList.LastOrDefault() : null);
        channel?.Owner.Active = last is not null;
        channel?.Text = UITexts.Say(fromFriend is null ? "UI_World" : "Social_Title");
        msgText?.Text = last is null ? UITexts.Say("UI_PressToChat") : $"{ChatText.Plain(last.Speaker)}{UITexts.Say("UI_Colon")}{ChatText.Show(last.Words)}";
    }

    void ShowNew()
    {
        if (isNew is null) return;
        isNew.Active = ChatSystemData.Instance.CountUnread(ChatChannel.Friendchannel) > 0;
        if (msgContent is null) ShowLast(); // what a friend has written stands there until it is read
    }

    void AddChange(string line)
    {
        if (msgContent is null) return;
        AddLine(line);
        CallAfter(SecondsToReadChanges, () =>
        {
            lines.Remove(line);
            ShowLines();
        });
    }

    void AddLine(string line)
    {
        if (msgContent is null) return;
        lines.Add(line);
        if (lines.Count > MostLines) lines.RemoveAt(0);
        ShowLines();
    }

    void ShowLines()
    {
        msgContent!.Active = lines.Count > 0;
        Fill();
        while (lines.Count > 1 && msgContent.Get<RectTransform>()!.Size.Y > Room)
        {
            lines.RemoveAt(0);
            Fill();
        }

        void Fill() => (teamChatList ??= new(msgText!)).Fill(lines, (label, line) => label.Text = line);
    }

    void OnClickQuickChat() => UIMessageBoxQuickChat.Show([.. ChatSystemData.Shouts.Select(UITexts.Say)], Get<RectTransform>()!, text =>
    {
        if (!ChatSystemData.Instance.SendChatMessage("", text, ChatChannel.Teamchannel)) NetworkManager.Screens.Say("View_NoAnswer");
    });
}
