/*
 * Checks what the chat keeps, counts and shows of the messages that the lobby passes on. Hear
 * wraps a text as the lobby would send it and gives it to Receive; the tests then read the lists
 * of the shared ChatSystemData. Calling Init again stands for a restart, as it loads what was
 * stored for the current UID.
 */
using Knockabout.Client.Stores;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Stores;

public class ChatTests : StoreTest
{
    /// <summary>
    /// ChatSystemData.Instance outlives a single test, so it is loaded anew before each one.
    /// </summary>
    public ChatTests() => ChatSystemData.Instance.Init();

    static ChatSystemData Chat => ChatSystemData.Instance;

    [Fact]
    public void Everybodys_lines_are_few_and_a_blocked_players_none()
    {
        UIPlayerData.FriendData.AddBlackList(new SocialUserInfo { Account = "eve" });
        // 301 lines, from 0 to 300, are one more than is kept, so the oldest falls out and the
        // list begins at 1. The blocked player's line would otherwise be the last.
        for (int i = 0; i < 301; i++) Hear(ChatChannel.Publicchannel, $"{i}");
        Hear(ChatChannel.Publicchannel, "me!", "eve");
        Assert.Equal((300, "1", "300"), (Chat.wordMsgList.Count, Chat.wordMsgList[0].content, Chat.wordMsgList[^1].content));
    }

    [Fact]
    public void Friends_are_remembered_with_what_was_read()
    {
        Hear(ChatChannel.Friendchannel, "hello");
        Hear(ChatChannel.Friendchannel, "anybody there?");
        Chat.MarkRead(Chat.friendMsgList[0]);
        Chat.Init();
        Assert.Equal([("hello", false), ("anybody there?", true)], Chat.friendMsgList.Select(message => (message.content, message.isNew)));

        Chat.DeleteHistoryChatMsgs("ada");
        // Changes to another player and back, so the emptied history must come from storage and
        // not from memory.
        UIPlayerData.BaseData.UID = "QR2";
        Chat.Init();
        UIPlayerData.BaseData.UID = "QR1";
        Chat.Init();
        Assert.Empty(Chat.friendMsgList);
    }

    /// <summary>Once a friend seemed to have written when one had closed the chat right after one's own line.</summary>
    [Theory]
    [InlineData("ada", 1)]
    [InlineData("QR1", 0)]
    public void Only_others_words_are_news(string sender, int news)
    {
        Hear(ChatChannel.Friendchannel, "hello", sender);
        Assert.Equal(news, Chat.CountUnread(ChatChannel.Friendchannel));
    }

    /// <summary>After a gap in the line the lobby doesn't know what has arrived.</summary>
    [Fact]
    public void What_a_friend_has_said_is_read_once()
    {
        // Both deliveries have the same time, sender and text, by which the second can be known as
        // a repeat.
        var message = new SyncChatMsgResponse { ChatChannel = ChatChannel.Friendchannel, SendTime = Before(5), MsgContent = """{"senderID":"ada","receverID":"QR1","content":"hello"}""" };
        Chat.Receive(message);
        Chat.Receive(message);
        Assert.Single(Chat.friendMsgList);
    }

    /// <summary>Once it stayed in the settings for good.</summary>
    [Fact]
    public void A_lobby_that_talks_without_end_fills_neither_memory_nor_settings()
    {
        Hear(ChatChannel.Friendchannel, new('a', 4000));
        // With the long line that makes 2011 messages. 2000 are kept, so the long one and those of
        // the friends 0 to 9 are gone.
        for (int friend = 0; friend < 2010; friend++) Hear(ChatChannel.Friendchannel, "hello", $"{friend}");
        // Lets a frame pass before Init reads the stored messages back.
        Loop.Tick();
        Chat.Init();
        Assert.Equal((2000, "10"), (Chat.friendMsgList.Count, Chat.friendMsgList[0].senderID));
    }

    [Fact]
    public void News_run_before_trumpets_and_a_trumpet_makes_room_for_them()
    {
        var seen = new List<string>();
        ChatSystemData.OnUpdateBroadcast += See;
        Hear(ChatChannel.Broadcast, "T");
        Loop.Run(15);
        Hear(ChatChannel.Systembroadcast, "S1");
        Hear(ChatChannel.Systembroadcast, "S2");
        // T has been up for 15 seconds, so it now gives way to the news. The later S2 comes before
        // S1, and T isn't shown again.
        Loop.Run(0.1);
        Loop.Run(28);
        Loop.Run(28);
        // The event is static, so a handler left on it would go on hearing the messages of other
        // tests.
        ChatSystemData.OnUpdateBroadcast -= See;
        Assert.Equal(["T", "S2", "S1", ""], seen);

        void See(MsgData? message, float left)
        {
            // The event also comes while the same message stays up, so just changes are noted. No
            // message at all is written down as an empty text.
            if (seen.LastOrDefault() != (message?.content ?? "")) seen.Add(message?.content ?? "");
        }
    }

    [Fact]
    public void Whoever_was_in_matches_for_an_hour_reads_only_the_latest_trumpets()
    {
        for (int i = 0; i < 100; i++) Hear(ChatChannel.Broadcast, $"{i}");
        Assert.Equal(["95", "96", "97", "98", "99"], Chat.broadcastMsgShowList.Select(trumpet => trumpet.content));
    }

    [Fact]
    public void A_talk_is_leafed_back_page_by_page()
    {
        for (int i = 0; i < 25; i++) Hear(ChatChannel.Publicchannel, $"{i}");
        // GetHistoryChatMsgsByStep takes no channel; it reads the one set here.
        Chat.currentChatChannel = ChatChannel.Publicchannel;
        // Every call goes on where the last one stopped: 15 to 24, 5 to 14, the remaining 0 to 4,
        // then an empty page.
        Assert.Equal([(10, "15"), (10, "5"), (5, "0"), (0, "")], Enumerable.Range(0, 4).Select(_ => Chat.GetHistoryChatMsgsByStep(10)).Select(page => (page.Count, page.FirstOrDefault()?.content ?? "")));
    }

    /// <summary>
    /// Sends a line dated now. A receiver is filled in for the friends' channel alone, where it is
    /// the player QR1.
    /// </summary>
    static void Hear(ChatChannel channel, string text, string sender = "ada") => Chat.Receive(new SyncChatMsgResponse
    {
        ChatChannel = channel,
        SendTime = Before(0),
        MsgContent = Util.ToJson(new MsgData { senderID = sender, content = text, receverID = channel == ChatChannel.Friendchannel ? "QR1" : "" }),
    });
}
