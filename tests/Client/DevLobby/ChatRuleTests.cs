/*
 * Logs guests in to a lobby and checks what it does with the chat messages they send: which it
 * refuses and with what code, how fast they may follow each other, and who gets them at once,
 * later or not at all. Nearly all messages go through Say, whose answer carries the code, while
 * the receivers pick up their copies with Hear or All. Time passes by Play.For, so pauses and
 * silences depend on the order of the steps. Guests become friends only after each has followed
 * the other.
 */
using System.Text.Json.Nodes;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>What the lobby passes on, and to whom.</summary>
public sealed class ChatRuleTests : LobbyGame
{
    const int Later = 1101, BadWords = 1102, TooMuch = 1104;

    /// <summary>
    /// The second text holds nothing visible, just a zero-width space, a space and a direction
    /// mark, and gets the same code as an insult. The third has four times ten letters and one
    /// more, so 41 are too many.
    /// </summary>
    [Theory]
    [InlineData("", BadWords)]
    [InlineData("\u200b \u202e", BadWords)]
    [InlineData("aaaaaaaaaabbbbbbbbbbccccccccccddddddddddE", TooMuch)]
    [InlineData("idiot!", BadWords)]
    [InlineData("nice", 0)]
    public void Messages_are_short_and_kind(string text, int code)
    {
        using var ann = LogIn();
        Assert.Equal(code, Say(ann, text).Code);
    }

    [Fact]
    public void Forty_emoji_are_forty_letters()
    {
        using var ann = LogIn();
        // Each tag is 21 characters long, 840 in all, and still passes where 41 plain letters
        // fail: a tag has to be counted as one letter.
        Assert.Equal(0, Say(ann, string.Concat(Enumerable.Repeat("<quad emoji=Knocked/>", 40))).Code);
    }

    [Fact]
    public void Newcomers_listen_first_and_then_take_their_time()
    {
        using var ann = LogIn();
        Server.Knobs.LetsNewcomersSpeak = false;
        Assert.Equal(505, Say(ann, "hi").Code);
        Server.Knobs.LetsNewcomersSpeak = true;
        // The refused "hi" must not start the pause, or the same words would fail here. The
        // elements run from left to right, so it is the second message that comes too early.
        Assert.Equal([0, Later], [Say(ann, "hi").Code, Say(ann, "hi again").Code]);
        Play.For(5.1);
        Assert.Equal(0, Say(ann, "now").Code);
    }

    [Fact]
    public void A_friend_who_was_away_reads_it_later()
    {
        using var ann = LogIn();
        var bob = LogIn();
        string annId = ann.Account.account, bobId = bob.Account.account;
        ann.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = bobId });
        bob.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = annId });
        var account = bob.Account;
        bob.Dispose();
        Play.For(0.5);
        Assert.Equal(0, Say(ann, "see you", ChatChannel.Friendchannel, bobId).Code);

        using var again = new Guest(Server.Port);
        again.LogIn(account);
        // The answer to the ping shows that the lobby has dealt with the login, so an empty list
        // afterwards means that it held the message back, not that it was slow.
        again.Ask<Pong>(new Ping());
        Assert.Empty(again.All<SyncChatMsgResponse>()); // its game doesn't listen yet
        again.Send(new SyncStateRequest());
        Assert.Equal("see you", (string)JsonNode.Parse(again.Hear<SyncChatMsgResponse>().MsgContent)!["content"]!);
    }

    /// <summary>A laptop that was closed, or a router that forgot the line: the lobby noticed half a minute later.</summary>
    [Fact]
    public void What_a_friend_wrote_on_a_dead_line_arrives_on_the_next_one()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        string annId = ann.Account.account, bobId = bob.Account.account;
        ann.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = bobId });
        bob.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = annId });
        Assert.Equal(0, Say(ann, "hi", ChatChannel.Friendchannel, bobId).Code);
        Play.For(40); // that one has surely arrived
        Server.Mute(bobId);
        // The code is still 0 because the lobby hasn't noticed the dead line yet. It has to keep
        // the message although it seemed to be delivered.
        Assert.Equal(0, Say(ann, "see you", ChatChannel.Friendchannel, bobId).Code);
        Play.For(SecondsInSilence);
        bob.Reconnect();
        Assert.Contains("see you", bob.Hear<SyncChatMsgResponse>().MsgContent, StringComparison.Ordinal);
    }

    [Fact]
    public void Whoever_writes_much_to_a_friend_who_is_away_pushes_out_only_their_own()
    {
        Guest[] friends = [LogIn(), LogIn()];
        var bob = LogIn();
        foreach (var friend in friends)
        {
            friend.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = bob.Account.account });
            bob.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = friend.Account.account });
        }
        bob.Dispose();
        Play.For(0.5);
        Assert.Equal(0, Say(friends[0], "see you", ChatChannel.Friendchannel, bob.Account.account).Code);
        for (int line = 1; line <= 55; line++)
        {
            Assert.Equal(0, Say(friends[1], $"line {line}", ChatChannel.Friendchannel, bob.Account.account).Code);
            // Five lines in a row to a friend are accepted, then the pause lets the next five
            // through.
            if (line % 5 == 0) Play.For(5.1);
        }

        bob.LogIn(bob.Account);
        // The kept messages are read with All, which doesn't wait, so the answer to this request
        // has to be there first.
        bob.Ask<SyncStateResponse>(new SyncStateRequest());
        var read = bob.All<SyncChatMsgResponse>().Select(message => (string)JsonNode.Parse(message.MsgContent)!["content"]!).ToList();
        Assert.Equal(["see you", .. Enumerable.Range(7, 49).Select(line => $"line {line}")], read);
        foreach (var friend in friends) friend.Dispose();
    }

    [Fact]
    public void Who_has_blocked_somebody_neither_hears_them_nor_is_heard()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        ann.Ask<PullToBlacklistResponse>(new PullToBlacklistRequest { Account = bob.Account.account });
        Say(ann, "from ann");
        Say(bob, "from bob");
        using var eve = LogIn();
        // Eve speaks last and to both. Had a line of ann or bob reached the other, it would be
        // heard before hers and fail the checks below.
        Say(eve, "from eve");
        Assert.Contains("from eve", ann.Hear<SyncChatMsgResponse>().MsgContent, StringComparison.Ordinal);
        Assert.Contains("from eve", bob.Hear<SyncChatMsgResponse>().MsgContent, StringComparison.Ordinal);
    }

    [Fact]
    public void A_full_room_that_talks_at_once_reads_every_line_in_one_order()
    {
        const int LinesEach = 3;
        Guest[] friends = [.. Enumerable.Range(0, 6).Select(_ => LogIn())];
        friends[0].Ask<CreateRoomResponse>(new CreateRoomRequest());
        foreach (var friend in friends[1..]) JoinRoom(friends[0], friend);
        for (int line = 0; line < LinesEach; line++)
            foreach (var friend in friends) friend.Send(new SendChatMsgRequest { MsgContent = $$"""{"content":"line {{line}}"}""", ChatChannel = ChatChannel.Teamchannel });
        // Six friends with three lines each make 18 messages for everyone, their own included. The
        // send times stand for the messages when the orders are compared.
        string[][] read = [.. friends.Select(friend => Enumerable.Range(0, friends.Length * LinesEach).Select(_ => friend.Hear<SyncChatMsgResponse>().SendTime).ToArray())];
        Assert.All(read, lines => Assert.Equal(read[0], lines));
        foreach (var friend in friends) friend.Dispose();
    }

    /// <summary>
    /// The sender's own copy of the message is the answer, and its code tells whether the lobby
    /// took it. Building the JSON from an object escapes whatever the text contains.
    /// </summary>
    static SyncChatMsgResponse Say(Guest guest, string text, ChatChannel channel = ChatChannel.Publicchannel, string receiver = "") =>
        guest.Ask<SyncChatMsgResponse>(new SendChatMsgRequest { MsgContent = new JsonObject { ["content"] = text }.ToJsonString(), ChatChannel = channel, Receiver = receiver });
}
