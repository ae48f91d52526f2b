using Knockabout.Data.Helpers;

namespace Knockabout.Client.Stores;

/// <summary>Which talk is open, and what was said in it.</summary>
public sealed partial class ChatSystemData
{
    /// <summary>Of each friend so many lines stay on this machine: the settings are written as a whole.</summary>
    const int MostOfAFriend = 200;

    /// <summary>And of all together, whoever a lobby says that they are.</summary>
    const int MostOfAll = 2000;

    bool isUnsaved;

    /// <summary>What the chat shows.</summary>
    public List<MsgData> histroyMsgDatas { get; private set; } = [];

    /// <summary>The channel that the chat shows; Broadcast while it is closed.</summary>
    public ChatChannel currentChatChannel
    {
        get;
        set
        {
            if (field != value) historyMsgStartIndex = -1;
            field = value;
        }
    } = ChatChannel.Broadcast;

    public SocialUserInfo? currentChatTarget
    {
        get;
        set
        {
            if (field != value) historyMsgStartIndex = -1;
            field = value;
        }
    }

    /// <summary>Half-written lines, by channel and friend: each waits for whom it was meant.</summary>
    public Dictionary<(ChatChannel, string), string> Drafts { get; } = [];

    /// <summary>The friend with whom the chat is to open.</summary>
    public string outSetTargetAccount = "";

    /// <summary>Up to where the talk was leafed back; -1 at its end.</summary>
    public int historyMsgStartIndex { get; set => field = Math.Max(-1, value); } = -1;

    public List<SocialUserInfo> friendsList { get; set; } = [];

    public List<MsgData> GetHistoryChatMsgs()
    {
        switch (currentChatChannel)
        {
            case ChatChannel.Friendchannel when currentChatTarget is null: return [];
            case ChatChannel.Friendchannel: return histroyMsgDatas = GetTalk(currentChatTarget.Account);
            case ChatChannel.Publicchannel or ChatChannel.Teamchannel: return histroyMsgDatas = msgDic[currentChatChannel];
            default: return histroyMsgDatas;
        }
    }

    /// <summary>The lines before those that were given last.</summary>
    public List<MsgData> GetHistoryChatMsgsByStep(int step)
    {
        if (historyMsgStartIndex == 0) return [];
        var all = GetHistoryChatMsgs();
        int end = historyMsgStartIndex < 0 ? all.Count : Math.Min(historyMsgStartIndex, all.Count);
        historyMsgStartIndex = Math.Max(end - step, 0);
        return all[historyMsgStartIndex..end];
    }

    public List<MsgData> GetTalk(string friend) => friendMsgList.FindAll(message => message.IsBetween(myUID, friend));

    public void DeleteHistoryChatMsgs(string uid)
    {
        if (friendMsgList.RemoveAll(message => message.IsBetween(myUID, uid)) > 0) SaveHistoryMsg();
    }

    public void SaveHistoryMsg()
    {
        foreach (var talk in friendMsgList.GroupBy(message => message.senderID == myUID ? message.receverID : message.senderID).Where(talk => talk.Count() > MostOfAFriend).ToList())
            foreach (var oldest in talk.SkipLast(MostOfAFriend)) friendMsgList.Remove(oldest);
        friendMsgList.RemoveRange(0, Math.Max(0, friendMsgList.Count - MostOfAll));
        isUnsaved = false;
        PlayerPrefsManager.HistoryMsg = Util.ToJson(friendMsgList);
    }

    void OnRemoveFriend(string account)
    {
        friendsList = UIPlayerData.FriendData.GetFriendList();
        DeleteHistoryChatMsgs(account);
    }

    void ResetTalk()
    {
        (currentChatChannel, currentChatTarget, outSetTargetAccount) = (ChatChannel.Broadcast, null, "");
        (histroyMsgDatas, friendsList) = ([], []);
        Drafts.Clear();
    }
}
