using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Stores;

/// <summary>Trumpets and news of the lobby run over the screen one after the other.</summary>
public sealed partial class ChatSystemData
{
    const float ShowSeconds = 28, HurriedSeconds = 14;

    /// <summary>Whoever comes back from an hour of matches reads the latest.</summary>
    const int MostTrumpets = 5;

    /// <summary>Each tick: what to show, if anything, and how much of its time is left.</summary>
    public static event Action<MsgData?, float>? OnUpdateBroadcast;

    public List<MsgData> broadcastMsgShowList { get; } = [];

    public MsgData? currentBroadcast { get; private set; }

    public float broadcastShowTime { get; private set; }

    /// <summary>News go before trumpets, and the latest goes first.</summary>
    void QueueBanner(MsgData message)
    {
        if (message.chatChannel == ChatChannel.Broadcast)
        {
            var waiting = broadcastMsgShowList.FindAll(banner => banner.chatChannel == ChatChannel.Broadcast && banner != currentBroadcast);
            if (waiting.Count >= MostTrumpets) broadcastMsgShowList.Remove(waiting[0]);
            broadcastMsgShowList.Add(message);
        }
        else broadcastMsgShowList.Insert(Math.Max(0, broadcastMsgShowList.FindLastIndex(waiting => waiting.chatChannel == ChatChannel.Systembroadcast)), message);
    }

    /// <summary>Called while nobody could read it: its time begins when they can. Whoever was away for long reads only the last one.</summary>
    public void HoldBanner()
    {
        broadcastShowTime = 0;
        if (broadcastMsgShowList.Count < 2 || currentBroadcast is not { } missed) return;
        broadcastMsgShowList.Remove(missed);
        currentBroadcast = null;
    }

    protected override void OnUpdate()
    {
        if (isUnsaved) SaveHistoryMsg();
        ShowBanners();
    }

    void ShowBanners()
    {
        if (broadcastMsgShowList.Count == 0)
        {
            OnUpdateBroadcast?.Invoke(null, 0);
            return;
        }
        currentBroadcast ??= broadcastMsgShowList[0];
        // A trumpet makes room as soon as somebody else waits.
        float time = broadcastMsgShowList.Count > 1 && currentBroadcast.chatChannel == ChatChannel.Broadcast ? HurriedSeconds : ShowSeconds;
        broadcastShowTime += Clock.FrameTime;
        OnUpdateBroadcast?.Invoke(currentBroadcast, (time - broadcastShowTime) / time);
        if (broadcastShowTime < time) return;
        broadcastMsgShowList.Remove(currentBroadcast);
        (currentBroadcast, broadcastShowTime) = (null, 0);
    }

    void ResetBanners()
    {
        broadcastMsgShowList.Clear();
        (currentBroadcast, broadcastShowTime) = (null, 0);
    }
}
