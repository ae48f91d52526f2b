/*
 * Plays the chat with a test server behind it: talks with friends, the world's channel, the
 * team's, dictation and the trumpet that everybody reads. Words get in by three ways: typed into
 * Field, sent by a second client from LogIn, or put straight into ChatSystemData by Hear, which
 * needs no server. Server.Knobs loses, refuses or delays requests, and Server.Cut breaks the line,
 * so that a test can choose the moment at which something goes wrong. What depends on the lobby's
 * answer is awaited with Play.Until before it is checked. SpeakToAFriend and WriteForATrumpet
 * bring the player to the point where dictation or a trumpet begins.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Client.Voice;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>The chat, with a lobby behind it.</summary>
public sealed class ChatScreenTests : FlowGame
{
    protected override int Purse => 1000;

    /// <summary>
    /// Looked up anew at each use, because several tests destroy the chat and open it again; a
    /// field kept from before would belong to the old screen.
    /// </summary>
    static UIInput Field => SceneTree.FindObject("chatInputField")!.Get<UIInput>()!;

    /// <summary>
    /// Bubbles that are switched off are left out, so this is what can be read on the screen now.
    /// The whole talk is in ChatSystemData.Instance.GetTalk.
    /// </summary>
    static string[] Lines => [.. SceneTree.FindAll<UIChatBubble>().Where(line => line.Owner.IsActive).Select(line => line.wordMessage.Text)];

    [Fact]
    public void A_friend_can_be_written_to_in_forty_letters_and_an_emoji_is_one()
    {
        ChatDoors.OpenTalk(UIPlayerData.FriendData.GetFriendList()[0].Account);
        Await(UINames.UIChat, "emojiBtn");
        Field.Activate();
        // 39 letters and the first emoji make 40; the second emoji is one too many and only brings
        // the toast. The line holds an emoji as one letter, though it goes out as a whole tag, as
        // the check of the sent line shows.
        Field.Insert(new string('a', 39));
        Press("emojiBtn");
        Press("originButton");
        Press("originButton");
        Assert.Contains("40", Toast, StringComparison.Ordinal);
        Assert.Equal(40, Field.Text.Length);

        Hand.Press("sendBtn");
        Play.Until(() => Lines.Length == 1, what: "the own line");
        Assert.Contains("<quad emoji=Laugh/>", Lines[0], StringComparison.Ordinal);
        Assert.Equal("", Field.Text);
        Assert.False(IsOpen(UINames.UIEmoji)); // it would lie over the answer
        Assert.Equal(Field.Owner, UIFocus.Current?.Owner); // or the next line is lost, if it is pasted
    }

    /// <summary>Far down the list; only a click there moved it.</summary>
    [Fact]
    public void Whoever_writes_to_a_friend_from_their_card_sees_them_among_many()
    {
        // Twenty more rows make the list longer than its window, so the row of friend19 is only in
        // sight if the list has been moved to it.
        for (int i = 0; i < 20; i++) UIPlayerData.FriendData.AddEachFollow(new SocialUserInfo { Account = $"friend{i}" });
        ChatDoors.OpenTalk("friend19");
        Await(UINames.UIChat, "emojiBtn");
        var open = SceneTree.FindAll<UIChatFriendItem>().Single(row => row.myButton.On);
        Assert.True(open.Owner.GetInParents<UIScroll>()!.Shows(open.Get<RectTransform>()!));
    }

    /// <summary>The list moved on below the mouse, and the second click chose whoever came next.</summary>
    [Fact]
    public void A_double_click_on_the_last_friend_in_sight_opens_their_talk_alone()
    {
        for (int i = 0; i < 20; i++) UIPlayerData.FriendData.AddEachFollow(new SocialUserInfo { Account = $"friend{i}", Name = $"friend{i}" });
        ChatDoors.OpenTalk(UIPlayerData.FriendData.GetFriendList()[0].Account);
        Play.For(1);
        // Name and place are taken before the first click. Both clicks then go to the same point
        // of the screen, wherever the list may have moved meanwhile, and the name tells whether
        // another row has slipped under it.
        var last = SceneTree.FindAll<UIChatFriendItem>().Last(row => row.Owner.GetInParents<UIScroll>()!.Shows(row.Get<RectTransform>()!));
        var (name, place) = (last.nickname.Text, Hand.PlaceOf(last.Owner));
        for (int clicks = 0; clicks < 2; clicks++)
        {
            foreach (var move in (PointerMove[])[PointerMove.Pressed, PointerMove.Released]) Devices.Post(new PointerEvent(0, move, place));
            // Short enough for the second click to follow as in a double click, yet the choice is
            // checked after both of them.
            Loop.Run(0.2);
            Assert.Equal(name, ChatSystemData.Instance.currentChatTarget?.Name);
        }
    }

    [Fact]
    public void A_click_into_a_line_that_has_begun_leaves_it_whole()
    {
        ChatDoors.OpenTalk(UIPlayerData.FriendData.GetFriendList()[0].Account);
        Await(UINames.UIChat, "emojiBtn");
        Press("emojiBtn");
        Press("originButton");
        // The emoji is one letter, and each round adds an "a": 1 + 2 = 3. If the click into the
        // line marked what stands there, the next letter would replace it and the count would fall
        // short.
        for (int clicks = 0; clicks < 2; clicks++)
        {
            Hand.Press(Field.Owner);
            Hand.Type("a");
            Press("emojiBtn"); // somewhere else
            Play.For(1);
        }
        Assert.Equal(3, Field.Text.Length);
    }

    /// <summary>They stood in the lobby's line until somebody else spoke.</summary>
    [Fact]
    public void Whoever_blocks_somebody_reads_their_last_words_no_more()
    {
        using var nuisance = LogIn();
        // Sent as bare JSON by a second client, so the words come the whole way through the lobby.
        // The doubled dollar sign makes single braces plain text and double ones a place for a
        // value.
        nuisance.Send(new SendChatMsgRequest { MsgContent = $$"""{"senderID":"{{nuisance.Account.account}}","content":"noise"}""", ChatChannel = ChatChannel.Publicchannel });
        Play.Until(() => IsInTheLobby(), what: "the words");
        UIViewManager.Instance.OpenUI(UINames.UIChat);
        SceneTree.FindAny<UIChat>()!.worldToggle.isOn = true;
        Play.Until(() => IsRead(), what: "the words in the chat");
        // The words are on both screens by now. The block must take them from both without anybody
        // else speaking, as nothing more is sent after this.
        Lobby.Send(new PullToBlacklistRequest { Account = nuisance.Account.account });
        Play.Until(() => !IsInTheLobby() && !IsRead(), what: "peace");

        // Only the end is compared, since the lobby's line may put something before the words.
        static bool IsInTheLobby() => SceneTree.FindAll<UIChatOutsideView>().Exists(line => line.msgText?.Text.EndsWith("noise", StringComparison.Ordinal) == true);
        static bool IsRead() => Lines.Contains("noise");
    }

    /// <summary>It was lost without a word. The sender can't know whether only the answer is missing.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_is_said_into_a_gap_of_the_line_is_heard_once(bool hasArrived)
    {
        using var friend = LogIn();
        string other = friend.Account.account;
        Lobby.Send(new AcceptFollowApplyRequest { Account = other });
        friend.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = Me });
        // Muted, the lobby gets the words and passes them on, but its answer doesn't come back.
        // With LoseNext the request itself is lost. To the sender both look alike: no line of
        // their own appears.
        if (hasArrived) Server.Mute(Me);
        else Server.Knobs.LoseNext(nameof(SendChatMsgRequest));
        ChatSystemData.Instance.SendChatMessage(other, "hello", ChatChannel.Friendchannel);
        Play.For(1);
        Assert.Equal(hasArrived ? 1 : 0, Heard());
        Assert.Empty(ChatSystemData.Instance.GetTalk(other));

        // After the cut the client says again what was never answered. If the words had arrived,
        // the lobby must know them and not pass them on once more; otherwise this is the first
        // time that the friend hears them.
        Server.Cut(Me);
        Play.Until(() => ChatSystemData.Instance.GetTalk(other).Count == 1, what: "the own line");
        ChatSystemData.Instance.SendChatMessage(other, "hello", ChatChannel.Friendchannel); // again, and on purpose
        Play.Until(() => ChatSystemData.Instance.GetTalk(other).Count == 2, what: "the second line");
        // One for the line that fell into the gap and one for the line said on purpose, whichever
        // way the first was lost.
        Assert.Equal(2, Heard());

        int Heard()
        {
            // The answer to the ping comes behind whatever the lobby has sent this friend before,
            // so the count is complete once the Pong is there.
            friend.Ask<Pong>(new Ping());
            return friend.All<SyncChatMsgResponse>().Count();
        }
    }

    /// <summary>The lobby took them for what it had passed on before.</summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(0, 2)]
    public void The_same_words_into_a_gap_of_the_line_are_heard_as_often_as_they_were_said(int before, int lost)
    {
        using var friend = LogIn();
        string other = friend.Account.account;
        Lobby.Send(new AcceptFollowApplyRequest { Account = other });
        friend.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = Me });
        for (int line = 0; line < before; line++) Say();
        Play.Until(() => ChatSystemData.Instance.GetTalk(other).Count == before, what: "the first line");
        Play.For(1);
        for (int line = 0; line < lost; line++)
        {
            // Set anew before each line, as it loses just the next request of that kind.
            Server.Knobs.LoseNext(nameof(SendChatMsgRequest));
            Say();
            Play.For(0.5);
        }
        Server.Cut(Me);
        // Both cases end at two. With 1 and 1 the lost line equals one that was heard; with 0 and
        // 2 two equal lines are repeated after the cut. Telling lines apart by their words alone
        // would swallow one of them in either case.
        Play.Until(() => ChatSystemData.Instance.GetTalk(other).Count == before + lost, what: "all lines");
        friend.Ask<Pong>(new Ping());
        Assert.Equal(before + lost, friend.All<SyncChatMsgResponse>().Count());

        void Say() => ChatSystemData.Instance.SendChatMessage(other, "ha", ChatChannel.Friendchannel);
    }

    /// <summary>The microphone and the one who writes along are stand-ins; the file between them is real.</summary>
    [Theory]
    [InlineData(false, "cake for you")]
    [InlineData(true, "")] // thought better of it
    public void What_is_said_while_the_button_is_held_comes_into_the_line(bool isDropped, string expected)
    {
        var (clerk, button) = SpeakToAFriend();
        Assert.False(Field.Interactable);
        // Leaving the button while it is held gives up the words; letting go afterwards must not
        // bring them back.
        if (isDropped) button.OnPointerExit(new PointerData(0));
        button.OnPointerUp(new PointerData(0));
        Wait(() => Field.Interactable, "the words");
        // The dictation is a static setting, so it is taken away before the checks, which might
        // end the test.
        Audio.Dictation = null;
        Assert.Equal(expected, Field.Text);
        // Fifty packets have to come out of the voice file without a gap. When the words are
        // dropped, Write isn't called and the count stays at 0. The file has to be gone in both
        // cases.
        Assert.Equal(isDropped ? 0 : Clerk.Packets * IMicrophone.FramesAtOnce, clerk.Heard);
        Assert.False(VoiceServiceTools.ExistFile($"chat_voice_msg_{Me}"));
    }

    /// <summary>They came up before everybody, and the next Enter would have sent them.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)] // turned with another finger
    public void What_was_said_to_a_friend_waits_there_while_the_player_looks_at_another_talk(bool isStillTalking)
    {
        var (_, button) = SpeakToAFriend();
        var chat = SceneTree.FindAny<UIChat>()!;
        // The button is let go either before the turn to the world or after it. In both cases the
        // words belong to the friend with whom the talk began, so the world's line stays empty.
        if (!isStillTalking) button.OnPointerUp(new PointerData(0));
        chat.worldToggle.isOn = true;
        if (isStillTalking) button.OnPointerUp(new PointerData(0));
        Wait(() => Field.Interactable, "the words");
        Audio.Dictation = null;
        Assert.Equal("", Field.Text);
        chat.friendsToggle.isOn = true;
        Assert.Equal("cake for you", Field.Text);
    }

    /// <summary>Whoever was back before the words came closed the chat over them, and they were gone.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_was_said_waits_for_whoever_closes_the_chat_before_it_is_written(bool isBackBefore)
    {
        var (_, button) = SpeakToAFriend();
        var friend = UIPlayerData.FriendData.GetFriendList()[0].Account;
        button.OnPointerUp(new PointerData(0));
        UIViewManager.Instance.DestroyUI(UINames.UIChat);
        if (isBackBefore) ChatDoors.OpenTalk(friend);
        // The chat may be closed here, and then there is no field to watch. The voice file goes
        // away when the words have been written, so its absence is the sign to wait for.
        Wait(() => !VoiceServiceTools.ExistFile($"chat_voice_msg_{Me}"), "the words");
        Audio.Dictation = null;
        if (!isBackBefore) ChatDoors.OpenTalk(friend);
        Await(UINames.UIChat, "emojiBtn");
        Assert.Equal("cake for you", Field.Text);
    }

    /// <summary>What stood there was doubled each time.</summary>
    [Fact]
    public void What_is_said_comes_behind_what_stands_in_the_line()
    {
        var (_, button) = SpeakToAFriend();
        button.OnPointerUp(new PointerData(0));
        Wait(() => Field.Interactable, "the words");
        // The first dictation came by pointer, these two by gamepad. The rounds expect the
        // sentence twice and then three times: new words go behind the old ones, and those are
        // neither replaced nor repeated.
        for (int times = 2; times < 4; times++)
        {
            // The gamepad's button presses whatever has the focus, so the voice button needs it
            // first.
            UIFocus.Select(button.Get<UIButton>());
            Devices.Post(new PadButtonEvent(0, PadButton.South, true));
            Loop.Run(0.2);
            Assert.False(Field.Interactable);
            Devices.Post(new PadButtonEvent(0, PadButton.South, false));
            Loop.Tick();
            Assert.False(SceneTree.FindAny<UIChat>()!.recordVoiceObj.Active, "it listens on");
            Wait(() => Field.Interactable, "the words");
            Assert.Equal(string.Join(' ', Enumerable.Repeat("cake for you", times)), Field.Text);
        }
        Audio.Dictation = null;
        Hand.Tap(Key.Escape); // gives up what was said last
        Assert.Equal("cake for you cake for you", Field.Text);
    }

    (Clerk Clerk, UiInputController Button) SpeakToAFriend()
    {
        // One object is microphone and writer at once, so a test can compare what was spoken with
        // what arrived for writing. It is in place before the button goes down, since that opens
        // the microphone.
        var clerk = new Clerk();
        (Audio.Microphone, Audio.Dictation) = (clerk, clerk);
        ChatDoors.OpenTalk(UIPlayerData.FriendData.GetFriendList()[0].Account);
        Await(UINames.UIChat, "voiceBtn");
        // The button is of no use until the lobby has allowed voice.
        Play.Until(() => VoiceServiceTools.IsVoiceReady, what: "the lobby's yes");
        var button = UiInputController.Get(SceneTree.FindObject("voiceBtn")!);
        // The button is still held when this returns. The caller decides how it ends: let go, left
        // with the pointer, or held while the talk is changed.
        button.OnPointerDown(new PointerData(0));
        Loop.Run(1);
        return (clerk, button);
    }

    /// <summary>
    /// Hands over silence and answers with the same words whatever it is given; Heard keeps only
    /// the length of the last speech.
    /// </summary>
    sealed class Clerk : IMicrophone, IDictation
    {
        public const int Packets = 50;

        public int Heard { get; private set; }

        public bool Open(Action<short[]> heard)
        {
            // All packets are delivered before Open returns, so the amount of speech doesn't
            // depend on how long the button is held.
            for (int i = 0; i < Packets; i++) heard(new short[IMicrophone.FramesAtOnce]);
            return true;
        }

        public void Close() { }

        public string Write(ReadOnlySpan<short> speech)
        {
            Heard = speech.Length;
            return "cake for you";
        }
    }

    [Fact]
    public void What_others_say_waits_until_it_is_read()
    {
        string friend = UIPlayerData.FriendData.GetFriendList()[0].Account;
        // No chat is open, so the line counts as unread and the main screen shows its mark.
        // Opening the chat from there must set the count back to 0.
        Hear(friend, "hello?");
        Assert.True(SceneTree.FindObject("isNew")!.Active);
        SceneTree.FindObject("isNew")!.Parent!.Get<UIButton>()!.Click(); // the line stands on the main screen
        Loop.Run(0.1);
        Assert.Equal(["hello?"], Lines);
        Assert.Equal(0, ChatSystemData.Instance.CountUnread(ChatChannel.Friendchannel));
    }

    /// <summary>From the chat one comes to a friend's profile, and back to their lines.</summary>
    [Fact]
    public void What_a_friend_has_said_bears_the_name_that_the_player_gives_them()
    {
        string friend = UIPlayerData.FriendData.GetFriendList()[0].Account;
        Hear(friend, "hello?");
        ChatDoors.OpenTalk(friend);
        Await(UINames.UIChat, "emojiBtn");
        Loop.Run(0.1);
        // The bubble is already on the screen when the friend gets the new name, so it has to
        // change in place.
        UIPlayerData.FriendData.UpdateFriendRemark(friend, "Nosy");
        Loop.Run(0.1);
        Assert.Equal("Nosy", SceneTree.FindAll<UIChatBubble>().Single(line => line.Owner.IsActive).nickname.Text);
    }

    /// <summary>After a gap in the line the lobby says things once more, and what was said twice looked like that.</summary>
    [Fact]
    public void Whoever_says_the_same_twice_is_heard_twice()
    {
        using var friend = LogIn();
        string other = friend.Account.account;
        Lobby.Send(new AcceptFollowApplyRequest { Account = other });
        friend.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = Me });
        // Ask returns only when the lobby has passed the line on, so the second one is a new
        // message and not a repeat after a gap, although both have the same words.
        for (int times = 0; times < 2; times++)
            friend.Ask<SyncChatMsgResponse>(new SendChatMsgRequest { MsgContent = """{"content":"ha"}""", ChatChannel = ChatChannel.Friendchannel, Receiver = Me });
        Play.For(0.5);
        Assert.Equal(2, ChatSystemData.Instance.GetTalk(other).Count);
    }

    /// <summary>Nothing stood there, and a friend's words looked as if all the world had read them.</summary>
    [Fact]
    public void The_main_screen_says_who_reads_its_last_words()
    {
        Hear("a stranger", "hello all", ChatChannel.Publicchannel);
        Assert.Equal(UITexts.Say("UI_World"), Readers());
        Hear(UIPlayerData.FriendData.GetFriendList()[0].Account, "hello you");
        Assert.Equal(UITexts.Say("Social_Title"), Readers());

        // Single is part of the check: it throws if no view shows a channel, or more than one
        // does.
        static string Readers() => SceneTree.FindAll<UIChatOutsideView>().Single(view => view.channel is { Owner.IsActive: true }).channel!.Text;
    }

    [Fact]
    public void Who_reads_what_was_said_before_is_left_there()
    {
        string friend = UIPlayerData.FriendData.GetFriendList()[0].Account;
        ChatDoors.OpenTalk(friend);
        Await(UINames.UIChat, "emojiBtn");
        // The chat is open and stands at its end, so it follows the new lines, and the last of
        // them, "29", must be in sight.
        for (int i = 0; i < 30; i++) Hear(friend, $"{i}");
        Loop.Run(0.1);
        Assert.Contains("29", Lines);
        for (int round = 0; round < 2; round++)
        {
            var lines = SceneTree.FindAny<UIChat>()!.loopChatAreaScrollView;
            // Back at the top, a new line must not move the list; only the button leads down to
            // it. The second round shows that the button comes back after it has been used.
            lines.MoveTo(0);
            Loop.Tick();
            Hear(friend, $"psst {round}");
            Loop.Run(0.1);
            Assert.Equal(0, lines.FirstShown);
            Press("newMessages");
            Loop.Run(0.1);
            Assert.Contains($"psst {round}", Lines);
        }
    }

    [Fact]
    public void A_talk_waits_for_who_looks_at_another_channel_and_outlasts_a_gap_in_the_line()
    {
        // The last friend and not the first: a chat that fell back to the top of its list when a
        // tab is turned or the list is renewed would otherwise go unnoticed.
        string friend = UIPlayerData.FriendData.GetFriendList()[^1].Account;
        ChatDoors.OpenTalk(friend);
        Await(UINames.UIChat, "emojiBtn");
        foreach (var tab in new[] { "worldToggle", "friendsToggle" }) SceneTree.FindObject(tab)!.Get<ButtonToggle>()!.isOn = true;
        Assert.Equal(friend, ChatSystemData.Instance.currentChatTarget?.Account);

        // This sender isn't in the list of friends. Their line must not count as unread, or the
        // mark would stay for good.
        Hear("gone", "farewell");
        int friends = 0;
        UIEvents.OnAddFriend += _ => friends++;
        // Asks for the lists once more, as after a gap in the line. The friends are added anew,
        // and the chosen talk has to outlast that.
        FriendManager.Instance.AskForLists();
        Play.Until(() => friends > 0, what: "the list");
        Loop.Tick();
        Assert.Equal(friend, ChatSystemData.Instance.currentChatTarget?.Account);
        Assert.Equal(0, ChatSystemData.Instance.CountUnread(ChatChannel.Friendchannel)); // nobody could open that talk
    }

    [Fact]
    public void An_invitation_leaves_the_keys_to_who_writes()
    {
        ChatDoors.OpenTalk(UIPlayerData.FriendData.GetFriendList()[0].Account);
        Await(UINames.UIChat, "emojiBtn");
        Field.Activate();
        Hand.Type("so ");
        using var host = LogIn();
        host.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        host.Send(new InvitePlayerRequest { Account = Me });
        Hand.Type("mu"); // keys are in use when it comes
        Await(UINames.UIMatchInvite, "acceptButton");
        Hand.Type("ch to say");
        // Tap sends the key alone, without a letter, so the text ends at "say". The key must not
        // press the invitation's button either, and so the invitation is still open.
        Hand.Tap(Key.Space);
        Assert.Equal("so much to say", Field.Text);
        Assert.True(IsOpen(UINames.UIMatchInvite));
    }

    /// <summary>The leader left the team, the chat went with it, and the next space began a match.</summary>
    [Fact]
    public void Whoever_writes_when_the_chat_closes_presses_nothing_else()
    {
        ChatDoors.OpenTalk(UIPlayerData.FriendData.GetFriendList()[0].Account);
        Await(UINames.UIChat, "emojiBtn");
        Field.Activate();
        Hand.Tap(Key.A);
        UIViewManager.Instance.DestroyUI(UINames.UIChat);
        UIViewManager.Instance.OpenUI(UINames.UIMain);
        Await(UINames.UIMain, "quickStartObject");
        // The button that starts a match gets the focus, so a space or Enter meant for the chat
        // would press it.
        UIFocus.Select(Find("quickStartObject"));
        for (int letter = 0; letter < 3; letter++)
        {
            // The first key comes two seconds after the chat has gone, the others half a second
            // after the one before; all three must be swallowed. Then 0.2 + 1.2 seconds pass
            // without a key, and the next space counts again.
            Loop.Run(letter == 0 ? 2 : 0.5);
            Hand.Tap(letter < 2 ? Key.Space : Key.Enter);
        }
        Loop.Run(0.2);
        Assert.False(IsOpen(UINames.UIMatchCountdown));
        Loop.Run(1.2);
        Hand.Tap(Key.Space);
        Play.Until(() => IsOpen(UINames.UIMatchCountdown), 5, "the search");
    }

    [Fact]
    public void A_half_written_line_waits_for_whom_it_was_meant()
    {
        ChatDoors.OpenTalk(UIPlayerData.FriendData.GetFriendList()[0].Account);
        Await(UINames.UIChat, "emojiBtn");
        var chat = SceneTree.FindAny<UIChat>()!;
        Field.Text = "shall we";
        // Each talk keeps its own half-written line. The field isn't activated again after a turn
        // of the tabs: typing has to reach it at once, and behind what already stands there.
        chat.worldToggle.isOn = true;
        Assert.Equal("", Field.Text);
        Hand.Type("hello");
        Hand.Tap(Key.Enter); // too early: the player hasn't played a match yet
        Hand.Type(" you");
        Assert.Equal("hello you", Field.Text);
        chat.friendsToggle.isOn = true;
        Hand.Type(" dance?");
        Assert.Equal("shall we dance?", Field.Text);
        // The whole chat is gone after this, so the line must have been kept outside its screen.
        UIViewManager.Instance.ClearUI(); // as the end of a team does
        ChatDoors.OpenTalk(UIPlayerData.FriendData.GetFriendList()[0].Account);
        Assert.Equal("shall we dance?", Field.Text);
    }

    /// <summary>The talk vanished, the next space chose another friend, and the rest of the sentence went to them.</summary>
    [Fact]
    public void What_is_written_to_a_friend_who_leaves_reaches_nobody_else()
    {
        var friend = UIPlayerData.FriendData.GetFriendList()[0];
        ChatDoors.OpenTalk(friend.Account);
        Await(UINames.UIChat, "emojiBtn");
        Field.Activate();
        Hand.Tap(Key.A);
        // The friend goes while the player is still writing. The letters and spaces that follow
        // could press the row of another friend, so the test goes on typing and expects that no
        // talk gets chosen.
        UIPlayerData.FriendData.RemoveFollowed(friend.Account);
        for (int word = 0; word < 3; word++)
        {
            Loop.Run(word == 0 ? 2 : 0.5);
            Hand.Tap(Key.S);
            Hand.Tap(Key.Space);
        }
        Assert.Null(ChatSystemData.Instance.currentChatTarget);
    }

    [Fact]
    public void What_the_lobby_refuses_comes_back_into_the_line()
    {
        ChatDoors.OpenTalk(UIPlayerData.FriendData.GetFriendList()[0].Account);
        Await(UINames.UIChat, "sendBtn");
        Server.Knobs.RefuseNext(nameof(SendChatMsgRequest), 1101);
        Field.Activate();
        Field.Insert("cake?");
        Press("sendBtn");
        // The line is emptied as soon as the words are sent; only the refusal puts them back.
        Assert.Equal("", Field.Text);
        Play.Until(() => Field.Text == "cake?", what: "the words");

        Press("sendBtn");
        Play.Until(() => Lines.Length == 1, what: "the own line");
        Server.Knobs.RefuseNext(nameof(SendChatMsgRequest), 1101);
        // These words didn't come from the field, so their refusal must leave it empty.
        ChatSystemData.Instance.SendChatMessage("", "another's words", ChatChannel.Broadcast);
        Loop.Run(0.5);
        Assert.Equal("", Field.Text);
    }

    /// <summary>The answer to the first line made the game forget the second one.</summary>
    [Fact]
    public void Of_two_lines_the_one_that_the_lobby_refuses_comes_back()
    {
        ChatDoors.OpenTalk(UIPlayerData.FriendData.GetFriendList()[0].Account);
        Await(UINames.UIChat, "sendBtn");
        Field.Activate();
        // The delay keeps both lines under way at once. The refusal is set 0.1 seconds after the
        // first line was sent, so it falls on the second, whose words must come back although the
        // first has been answered meanwhile.
        Server.Knobs.AnswerDelay = 0.5;
        Field.Insert("cake?");
        Press("sendBtn");
        Play.For(0.1);
        Server.Knobs.RefuseNext(nameof(SendChatMsgRequest), 1101);
        // The emoji shows that the words come back as they stood in the field, with its letter and
        // not the tag that is sent.
        string more = $"more {ChatText.AsLetter("Laugh")}";
        Field.Insert(more);
        Press("sendBtn");
        Play.Until(() => Lines.Length == 1, what: "the own line");
        Play.Until(() => Field.Text == more, 2, "the other words");
    }

    /// <summary>"Everybody in the game reads this": it used to run unseen, and who came back read only its tail.</summary>
    [Fact]
    public void A_trumpet_begins_when_its_reader_is_back()
    {
        Assert.True(IsOpen(UINames.UIMain));
        UIViewManager.Instance.OpenUI(UINames.UIBroadcast);
        UIViewManager.Instance.HideUI(UINames.UIMain);
        foreach (var words in (string[])["Good morning!", "I have found a hat."])
            ChatSystemData.Instance.broadcastMsgShowList.Add(new MsgData { msgID = words, chatChannel = ChatChannel.Broadcast, senderName = "Ann", content = words });
        // Long enough for both messages to run through, if they ran while the main screen is
        // hidden. The banner must neither be seen nor have moved.
        Loop.Run(40);
        var banner = SceneTree.FindAny<UIBroadcastMainView>()!;
        Assert.Equal((0, 0), (banner.canvasGroup.Alpha, banner.handle.Offset.X));

        UIViewManager.Instance.ShowUI(UINames.UIMain);
        // Ten seconds after the return the second message is on its way, and twenty seconds later
        // the banner is empty again.
        Loop.Run(10);
        Assert.Equal((1, "Ann: I have found a hat."), (banner.canvasGroup.Alpha, banner.msgText.Text));
        Assert.True(banner.handle.Offset.X > 0);
        Loop.Run(20);
        Assert.Equal(0, banner.canvasGroup.Alpha);
    }

    /// <summary>"Everybody has heard you!" stood there, the lobby had refused, and the words were gone.</summary>
    [Fact]
    public void What_comes_too_soon_for_a_trumpet_can_be_tried_again()
    {
        WriteForATrumpet("cake!");
        Server.Knobs.RefuseNext(nameof(SendChatMsgRequest), 1101);
        Hand.Tap(Key.Enter);
        Play.Until(() => Toast == UITexts.Say("Error_Code_1101"), what: "the refusal");
        Assert.Equal("cake!", Field.Text);
        // Two quick presses must blow one trumpet. A second message would make Single throw below.
        Hand.Hammer(Key.Enter, Key.Enter);
        Play.Until(() => Toast == UITexts.Say("Trumpet_Blown"), what: "the trumpet");
        Loop.Run(0.5);
        Assert.False(IsOpen(UINames.UIMessageBoxTrumpet));
        Assert.Equal("cake!", ChatSystemData.Instance.broadcastMsgList.Single().content);
        // The chat's own line keeps the words through a refusal and is emptied only when the
        // trumpet has been heard.
        Assert.Equal("", Field.Text);
    }

    /// <summary>They stood in the line as if nobody had heard them, and the next Enter said them once more.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)] // has left the chat, too
    public void Whoever_does_not_wait_for_a_trumpet_has_said_the_words_all_the_same(bool isGone)
    {
        WriteForATrumpet("cake!");
        // The answer takes a second, and Escape comes after 0.3, so the box closes while the words
        // are still under way. They can't be called back: the chat's line must be empty whether it
        // stayed open or is opened anew.
        Server.Knobs.AnswerDelay = 1;
        Hand.Tap(Key.Enter);
        Play.For(0.3);
        Hand.Tap(Key.Escape);
        Play.For(0.3);
        Assert.False(IsOpen(UINames.UIMessageBoxTrumpet));
        if (isGone) UIViewManager.Instance.DestroyUI(UINames.UIChat);
        Play.Until(() => Toast == UITexts.Say("Trumpet_Blown"), what: "the trumpet");
        if (isGone) ChatDoors.Open(teamMode: false);
        Play.For(0.3);
        Assert.Equal("", Field.Text);
    }

    /// <summary>They stood in the trumpet's line, too, and then nobody saw them.</summary>
    [Fact]
    public void Emoji_from_the_chat_are_carried_by_a_trumpet()
    {
        // As many emoji as the line may hold. Each goes out as a tag of many letters, so a limit
        // that counted the tags would refuse them or cut them off.
        WriteForATrumpet(new string(ChatText.AsLetter("Laugh"), ChatText.Longest));
        Hand.Tap(Key.Enter);
        Play.Until(() => Toast == UITexts.Say("Trumpet_Blown"), what: "the trumpet");
        Assert.Equal(string.Concat(Enumerable.Repeat(ChatText.Tag("Laugh"), ChatText.Longest)), ChatSystemData.Instance.broadcastMsgList.Single().content);
    }

    /// <summary>
    /// Buys a trumpet, puts the words into the chat's line and takes them over into the trumpet's
    /// box. Nothing has been sent when it returns: the box stands open, and Enter blows.
    /// </summary>
    void WriteForATrumpet(string words)
    {
        const int trumpet = 10011;
        Lobby.Ask<BuyGoodsResponse>(UIViewManager.Instance, new BuyGoodsRequest { GoodsMap = { [trumpet] = 1 } }, rewards: Told.Not);
        // The purchase is answered by the lobby, and the loudspeaker has nothing to blow until the
        // trumpet is in the bag.
        Play.Until(() => UIPlayerData.BagData.GetItemCount(ItemStaticData.TrumpetID) > 0, what: "a trumpet");
        ChatDoors.Open(teamMode: false);
        Await(UINames.UIChat, "loudSpeakerBtn");
        Field.Activate();
        Field.Insert(words);
        Press("loudSpeakerBtn");
        Play.For(1);
    }

    /// <summary>Home and End led to the ends of a part of it, and nothing led down to the button.</summary>
    [Fact]
    public void A_long_shout_is_one_line_for_whoever_writes_it()
    {
        // Nine times nine letters make 81, too many for one row of the box. Home and End must
        // still lead to the ends of the whole text and not to those of the row in which the cursor
        // stands.
        var shout = string.Concat(Enumerable.Repeat("cake and ", 9));
        var field = UIMessageBoxTrumpet.Show(shout, (_, _) => { })!.inputField;
        Loop.Run(0.1);
        Hand.Tap(Key.Home);
        Hand.Type("1");
        Hand.Tap(Key.End);
        Hand.Type("2");
        Assert.Equal($"1{shout}2", field.Text);
        Hand.Tap(Key.Up);
        Assert.Same(field, UIFocus.Current);
        // Down goes through the rows first and leaves the field from the last one, so it takes
        // more than one press to get to the button.
        for (int i = 0; i < 3; i++) Hand.Tap(Key.Down);
        Assert.NotSame(field, UIFocus.Current);
    }

    /// <summary>From the end of a longer line it only went back to where that one began.</summary>
    [Fact]
    public void The_key_up_leads_to_the_end_of_a_shorter_line()
    {
        // The 45 letters can't be parted, so they move to a second row and leave a short first one
        // of 17. Up from their end finds no such column there and must stop behind "and", before
        // the space.
        var field = UIMessageBoxTrumpet.Show($"cake and cake and {new string('o', 45)}", (_, _) => { })!.inputField;
        Loop.Run(0.1);
        Hand.Tap(Key.End, Key.Up);
        Hand.Type("s");
        Assert.StartsWith("cake and cake ands ", field.Text);
    }

    [Fact]
    public void Words_that_a_trumpet_refuses_can_be_mended()
    {
        var tried = new List<string>();
        // The callback only notes the words and closes nothing, as when the lobby refuses. The box
        // must keep text and cursor, so that the "e" makes "Have cake" out of "Have cak".
        UIMessageBoxTrumpet.Show("Have ca", (words, _) => tried.Add(words));
        Loop.Run(0.1);
        Hand.Type("k");
        Hand.Tap(Key.Enter);
        Hand.Type("e"); // the rest of the line stays
        Hand.Tap(Key.Enter);
        Assert.Equal(["Have cak", "Have cake"], tried);
    }

    [Theory]
    [InlineData("well done!", "well done!", 6)]
    [InlineData("再来一局嘛！", "One more, please!", 6)] // stands ready in both languages
    [InlineData("well done!", "well done!", 2)]
    public void What_friends_write_while_one_still_plays_is_read_back_in_the_team(string said, string read, double seconds)
    {
        Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
        Await(UINames.UIMatchTeam, "_startMatchButton");
        // The team's screen is closed when the line comes, as it is for somebody who still plays,
        // and the line has to be there when it opens.
        UIViewManager.Instance.DestroyUI(UINames.UIMatchTeam);
        Hear("friend", said, ChatChannel.Teamchannel);
        var team = UIViewManager.Instance.OpenUI(UINames.UIMatchTeam)!;
        Assert.Contains(read, team.Owner.FindDeep("msgContent")!.GetInChildren<UIText>()!.Text, StringComparison.Ordinal);

        Loop.Run(seconds);
        UIViewManager.Instance.DestroyUI(UINames.UIMatchTeam);
        team = UIViewManager.Instance.OpenUI(UINames.UIMatchTeam)!;
        // After six seconds on the screen the line counts as read and is gone the next time; after
        // two it is shown again.
        Assert.Equal(seconds < 5, team.Owner.FindDeep("msgContent")!.Active); // nobody answers twice, but who plays on at once hasn't read it
    }

    /// <summary>They sat in the team and called, and the one who still read her results couldn't know.</summary>
    [Fact]
    public void What_the_team_says_is_heard_at_the_results()
    {
        UIResultData.SetResult(new());
        Hear("friend", "Are you coming?", ChatChannel.Teamchannel);
        Assert.EndsWith("Are you coming?", SceneTree.FindAny<UIMessageBoxToast>()!.message!.Text);
        // In a verbatim string these are backslashes followed by an n, not line breaks. The toast
        // has to show them as they are, so that nobody can stretch it over the screen.
        Hear("friend", @"Ha\n\n\n\n\n\nha", ChatChannel.Teamchannel); // once it covered the results
        Assert.EndsWith(@"Ha\n\n\n\n\n\nha", SceneTree.FindAny<UIMessageBoxToast>()!.message!.Text);
    }

    /// <summary>
    /// Hands the chat a message as if it had come from the lobby. It is taken in at once, so no
    /// wait for the server is needed, and the sender may be any text, even one that belongs to no
    /// account. The time is the same for all messages, so they can't be told apart by it.
    /// </summary>
    static void Hear(string sender, string text, ChatChannel channel = ChatChannel.Friendchannel) => ChatSystemData.Instance.Receive(new SyncChatMsgResponse
    {
        ChatChannel = channel,
        SendTime = "2026-12-23 12:00:00",
        MsgContent = Knockabout.Data.Helpers.Util.ToJson(new MsgData { senderID = sender, receverID = Me, content = text }),
    });
}
