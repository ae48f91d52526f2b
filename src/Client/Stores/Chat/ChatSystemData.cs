using Knockabout.Client.Link;
using Knockabout.Data.Helpers;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

/// <summary>
/// All that was said, by channel. What the player says appears only when the lobby has passed it on, so everybody reads the same.
/// </summary>
public sealed partial class ChatSystemData : ComponentSingleton<ChatSystemData>
{
    /// <summary>Of what everybody hears, so many lines are kept.</summary>
    const int MostPublic = 300;

    /// <summary>Letters of a message with all that a lobby writes around it. A stranger's lobby may send longer ones, which nobody could read.</summary>
    const int LongestMessage = 4000;

    /// <summary>More wouldn't fit on the screen.</summary>
    const int MostShouts = 8;

    /// <summary>The others have the next numbers.</summary>
    const string FirstShout = "UI_TeamShotMessage1";

    /// <summary>A message to this receiver is for programs, not for people.</summary>
    const string Command = "GM_COMMAND";

    /// <summary>What a team says so often that it stands ready: as many lines as there are texts.</summary>
    public static string[] Shouts => [.. Enumerable.Range(1, MostShouts).Select(number => $"{FirstShout[..^1]}{number}").TakeWhile(UITexts.Has)];

    static uint index;

    /// <summary>What the player has said and the lobby hasn't passed on yet; it answers in the same order.</summary>
    readonly Queue<(MsgData Message, ChatChannel Channel, Action? OnPassedOn)> unanswered = [];

    /// <summary>When the last words of the player's own were passed on.</summary>
    string lastAnswered = "";

    /// <summary>The chat opens for the team, without the world.</summary>
    public static bool TeamMode { get; set; }

    public static event Action<MsgData>? OnGetNewChatMsg;
    public static event Action<MsgData>? OnReadANewChatMsg;

    /// <summary>With the channel for which it was meant.</summary>
    public static event Action<ChatChannel, MsgData>? OnRefuseChatMsg;

    public readonly Dictionary<ChatChannel, List<MsgData>> msgDic = Enum.GetValues<ChatChannel>().ToDictionary(channel => channel, _ => new List<MsgData>());

    public List<MsgData> wordMsgList => msgDic[ChatChannel.Publicchannel];
    public List<MsgData> friendMsgList => msgDic[ChatChannel.Friendchannel];
    public List<MsgData> teamMsgList => msgDic[ChatChannel.Teamchannel];
    public List<MsgData> broadcastMsgList => msgDic[ChatChannel.Broadcast];
    public List<MsgData> systemBroadcastMsgList => msgDic[ChatChannel.Systembroadcast];

    /// <summary>So many of the team's lines have been on its screen.</summary>
    public int SeenByTeam { get; set; }

    static string myUID => UIPlayerData.BaseData.UID;

    /// <summary>At each login: nothing of the player before stays.</summary>
    public void Init()
    {
        Owner.KeepAcrossScenes();
        Lobby.Keep<SyncChatMsgResponse>(Receive);
        foreach (var list in msgDic.Values) list.Clear();
        unanswered.Clear();
        (lastAnswered, SeenByTeam) = ("", 0);
        friendMsgList.AddRange((Util.ToObject<List<MsgData>>(PlayerPrefsManager.HistoryMsg) ?? []).OfType<MsgData>());
        ResetTalk();
        ResetBanners();
    }

    /// <summary>To a friend, or with an empty receiver to the whole channel. The lobby answers with the message itself, or with a refusal.</summary>
    /// <param name="onPassedOn">Only if the lobby has agreed.</param>
    /// <returns>Whether there is a connection to send it by.</returns>
    public bool SendChatMessage(string receiver, string msg, ChatChannel channel, Action? onPassedOn = null)
    {
        var player = UIPlayerData.BaseData;
        var message = new MsgData
        {
            senderID = myUID,
            receverID = receiver,
            content = msg,
            senderSex = (int)player.Sex,
            senderName = player.UserName,
            senderIcon = player.UserIcon,
            senderIconFrame = player.UserFrame,
            level = UIPlayerData.BattlePassData.PlayerSeasonLevel(),
            rankLevel = player.Grading,
        };
        if (!Send(message, channel)) return false;
        unanswered.Enqueue((message, channel, onPassedOn));
        return true;
    }

    /// <summary>The lobby hasn't said yet whether it passes on what the player has said there.</summary>
    public bool IsUnanswered(ChatChannel channel) => unanswered.Any(said => said.Channel == channel);

    /// <summary>After a gap in the line, in which some of it may have got lost. By its number the lobby sees that it may have heard it before, and by the time that it wasn't the same words earlier.</summary>
    public void SayAgain()
    {
        foreach (var (message, channel, _) in unanswered)
        {
            message.msgID ??= $"{unchecked(++index)}";
            message.sendTime = lastAnswered;
            Send(message, channel);
        }
    }

    static bool Send(MsgData message, ChatChannel channel) =>
        Lobby.Send(new SendChatMsgRequest { MsgContent = Util.ToJson(message), ChatChannel = channel, Receiver = message.receverID });

    /// <summary>For whoever shows that there is something to read.</summary>
    public static void Follow(Action<MsgData> cameOrWasRead, bool isOn)
    {
        OnGetNewChatMsg -= cameOrWasRead;
        OnReadANewChatMsg -= cameOrWasRead;
        if (!isOn) return;
        OnGetNewChatMsg += cameOrWasRead;
        OnReadANewChatMsg += cameOrWasRead;
    }

    public void MarkRead(MsgData message) => MarkRead([message]);

    public void MarkRead(IEnumerable<MsgData> messages)
    {
        var unread = messages.Where(message => message.isNew).ToList();
        foreach (var message in unread) message.isNew = false;
        if (unread.Exists(message => message.chatChannel == ChatChannel.Friendchannel)) SaveHistoryMsg();
        foreach (var message in unread) OnReadANewChatMsg.RaiseAll(message);
    }

    /// <summary>The player's own words may come back when the chat is closed already, and are no news.</summary>
    public int CountUnread(ChatChannel channel) => msgDic[channel].Count(message => message.isNew && message.senderID != myUID);

    /// <summary>The last that a friend has written and the player hasn't read.</summary>
    public MsgData? NewsFromFriends => friendMsgList.FindLast(message => message.isNew && message.senderID != myUID);

    public bool HasNewsFrom(string friend) => friendMsgList.Exists(message => message.isNew && message.senderID == friend);

    protected override void OnCreate()
    {
        UIEvents.OnRemoveFriend += OnRemoveFriend;
        UIEvents.OnAddBlacklist += OnBlocked;
        UIEvents.OnTeamInfomationChanged += OnTeamChanged;
    }

    protected override void OnDestroy()
    {
        UIEvents.OnRemoveFriend -= OnRemoveFriend;
        UIEvents.OnAddBlacklist -= OnBlocked;
        UIEvents.OnTeamInfomationChanged -= OnTeamChanged;
    }

    /// <summary>Nobody blocks somebody to go on reading their last words.</summary>
    void OnBlocked(string account) => wordMsgList.RemoveAll(message => message.senderID == account);

    void OnTeamChanged()
    {
        teamMsgList.Clear();
        SeenByTeam = 0;
    }

    /// <summary>Takes in what the lobby passes on, or its refusal.</summary>
    public void Receive(SyncChatMsgResponse answer)
    {
        if (answer.Code != 0)
        {
            bool isKnown = unanswered.TryDequeue(out var refused);
            Lobby.Apply(answer);
            if (isKnown) OnRefuseChatMsg.RaiseAll(refused.Channel, refused.Message);
            return;
        }
        if (answer.MsgContent.Length > LongestMessage || Util.ToObject<MsgData>(answer.MsgContent) is not { } message || !msgDic.ContainsKey(answer.ChatChannel)) return;
        if (message.senderID == myUID)
        {
            unanswered.TryDequeue(out var said);
            lastAnswered = answer.SendTime;
            Lobby.Apply(answer);
            Loop.Guard(() => said.OnPassedOn?.Invoke());
        }
        (message.chatChannel, message.sendTime, message.isNew) = (answer.ChatChannel, answer.SendTime, true);
        if (IsRepeated(message)) return;
        // It travels in the sender's language.
        if (message.chatChannel == ChatChannel.Teamchannel) message.textKey ??= Array.Find(Shouts, shout => UITexts.Means(shout, message.content));
        message.msgID = $"{message.senderID}_{message.chatChannel}_{message.sendTime}_{unchecked(++index)}";
        UIEvents.OnGetChatMessage.RaiseAll(message);
        if (message.receverID != Command && !UIPlayerData.FriendData.CheckBlackThisGuy(message.senderID)) AddChatMsg(message);
    }

    /// <summary>After a gap in the line the lobby says once more what may have got lost.</summary>
    bool IsRepeated(MsgData message) => message.chatChannel == ChatChannel.Friendchannel && message.senderID != myUID
        && friendMsgList.Exists(known => (known.senderID, known.sendTime, known.content) == (message.senderID, message.sendTime, message.content));

    void AddChatMsg(MsgData message)
    {
        var list = msgDic[message.chatChannel];
        if (list.Exists(known => known.msgID == message.msgID))
        {
            Log.Error($"怎么会有一样的msgID呢   ======>   msg ID : {message.msgID}");
            return;
        }
        list.Add(message);
        if (message.chatChannel is ChatChannel.Publicchannel or ChatChannel.Broadcast or ChatChannel.Systembroadcast && list.Count > MostPublic) list.RemoveAt(0);
        if (message.chatChannel is ChatChannel.Broadcast or ChatChannel.Systembroadcast) QueueBanner(message);
        isUnsaved |= message.chatChannel == ChatChannel.Friendchannel;
        OnGetNewChatMsg.RaiseAll(message);
    }
}
