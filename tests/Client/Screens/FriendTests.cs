/*
 * Plays through the screens about friends, fans, cards, profiles and chat with a lobby answering
 * behind them. The player sends over Lobby or by pressing buttons, and LogIn brings in a second
 * account that acts as friend, fan or stranger. Answers and notices arrive later, so most steps
 * wait with Play.Until for a visible state or for UIPlayerData.FriendData before the next one
 * begins. Sending both follow requests makes a friendship, and either side can end it. Most tests
 * lean on the small helpers at the end, which open the list, write into fields and wait for a
 * number of rows.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Match.Setup;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>The screens about other people, with a lobby behind them.</summary>
public sealed partial class FriendTests : FlowGame
{
    /// <summary>
    /// Reads the names from the rows on the screen and not from the friend data, so it proves what
    /// the player sees. Rows whose object is inactive are left out; otherwise a hidden row would
    /// still count in AwaitRows.
    /// </summary>
    internal static string[] Names => [.. SceneTree.FindAll<UISocializationItem>().Where(row => row.Owner.IsActive).Select(row => row.nickName.Text)];

    /// <summary>
    /// Four friends fit on one page. One is left through the menu of their row, which makes three,
    /// and one is blocked through their card, which makes two.
    /// </summary>
    [Fact]
    public void Four_friends_are_there_from_the_start_and_whoever_is_blocked_or_left_goes()
    {
        OpenFriends();
        Assert.Equal(("1", "1"), (Text("currentPageText"), Text("totalPageText")));
        // Taken before the presses, because afterwards the row at index 0 belongs to somebody
        // else.
        var first = Names[0];

        Press("operateBtnObject");
        Press("cancelFollowButton");
        Press("rightButton");
        AwaitRows(3);
        Assert.DoesNotContain(first, Names);

        // After the first has gone, index 0 is the next friend, and the card opened by the icon is
        // theirs.
        var second = Names[0];
        Press("playerIcon");
        Await(UINames.UIMessageBoxCard, "moreBtn");
        Press("moreBtn");
        Press("addBlackListBtn");
        Press("rightButton");
        AwaitRows(2);
        // Blocking has to close the card as well as shorten the list, since the card was about the
        // person who is now blocked.
        Assert.False(IsOpen(UINames.UIMessageBoxCard));
    }

    [Fact]
    public void Whoever_was_blocked_is_off_the_list_after_peace_is_made()
    {
        // The block goes straight to the lobby, so the list of the blocked has exactly one entry
        // to make peace with and has to fetch it itself.
        Lobby.Send(new PullToBlacklistRequest { Account = UIPlayerData.FriendData.GetFriendList()[0].Account });
        UIViewManager.Instance.OpenUI(UINames.UISocialization);
        SceneTree.FindAny<UISocialization>()!.OpenSocialToggle(SocialType.Socialblacklist);
        Play.Until(() => Find("peaceBtnObject") is not null, what: "who is blocked");
        Press("peaceBtnObject");
        // With the only entry released, no row may remain.
        AwaitRows(0);
    }

    /// <summary>The dot stayed on the button until the screen was opened anew, and the grey button beside "Play 7 matches" never told why it was grey.</summary>
    [Fact]
    public void Nothing_is_offered_any_more_to_newcomers_who_have_taken_their_gift()
    {
        // Two things together light the dot here: somebody is entered as the inviter, and the wins
        // reach MatchesUntilGraduation exactly, so the limit itself has to count as reached.
        Change(new() { BaseInfo = { [(int)RoleProperty.Inviter] = "QR1" }, BattleTimesMap = { [(int)WarType.Free] = new() { WinTimes = UIPlayerShareAndInviteData.MatchesUntilGraduation } } });
        OpenFriends();
        // The node is fetched once and kept, so the second check looks at the screen that has been
        // open all the time.
        var dot = SceneTree.FindAny<UISocialization>()!.shareNode;
        Assert.True(dot.Active);
        // The time of the gift and the box itself arrive in one change. The dot has to follow from
        // that change alone, because nothing here opens or refreshes the screen.
        Change(new() { BaseInfo = { [(int)RoleProperty.GetInvitedRewardsTime] = "2030-01-01 12:00:00" }, Items = { [99] = new() { Id = 99, TemplateId = ItemStaticData.SurpriseBoxID, Count = 1 } } });
        Assert.False(dot.Active);
        Assert.Equal(UITexts.Say("Pass_Done"), UIMessageBoxSharedAndInvitation.Show()!.graduationRewardText.Text);

        // Goes through the same entry as a change during play, but with the three display flags
        // off, so that no reward is shown over the screen under test.
        static void Change(RoleChangedData change) => UIPlayerData.ChangePlayerData(change, showReward: false, useEventShowRewards: false, showBattleStar: false);
    }

    /// <summary>The button was as grey as before they had told anybody.</summary>
    [Fact]
    public void Whoever_has_had_todays_gift_for_telling_others_reads_so()
    {
        // The text object is kept, not only its words. Setting ShareData below must therefore
        // change the box that is already open.
        var words = UIMessageBoxSharedAndInvitation.Show()!.shareRewardText;
        Assert.Equal(UITexts.Say("Invite_Take"), words.Text);
        UIPlayerData.ShareAndInviteData.ShareData = new() { TodayShareTimes = 1, TodayRewardsCount = 1 };
        Assert.Equal(UITexts.Say("Pass_Done"), words.Text);
    }

    /// <summary>An open card went by what was true when it was asked for.</summary>
    [Fact]
    public void Whoever_follows_back_can_be_written_to_from_the_open_card_until_they_leave()
    {
        // The second account logs out when the test ends, through using.
        using var friend = LogIn();
        string account = friend.Account.account;
        UIMessageBoxCard.Show(account);
        Await(UINames.UIMessageBoxCard, "followBtn");
        Press("followBtn");
        // The friend answers only after hearing that they have a new fan. By then the lobby has
        // recorded the player's follow, and the answer completes a friendship.
        friend.Hear<FansAddNotifyResponse>();
        friend.Send(new AcceptFollowApplyRequest { Account = Me });
        Play.Until(() => UIPlayerData.FriendData.GetFriend(account) is not null, what: "the friend");
        // The card was opened when the two were strangers and is not opened again, so the chat
        // button has to have appeared in the open card.
        Press("chatBtn");
        Assert.True(IsOpen(UINames.UIChat));

        UIPlayerInfoData.Open(account);
        Play.Until(() => SceneTree.FindObject("eachFollowGo") is not null, what: "the word that they are friends");
        // The other half: the friend takes their follow back, and the mark of a mutual follow has
        // to vanish from a profile that stays open.
        friend.Send(new CancelFollowRequest { Account = Me });
        Play.Until(() => SceneTree.FindObject("eachFollowGo") is null, what: "the end of it");
    }

    /// <summary>The profile had to be opened anew first.</summary>
    [Fact]
    public void Whoever_was_just_followed_can_be_given_a_name()
    {
        using var stranger = LogIn();
        UIPlayerInfoData.Open(stranger.Account.account);
        Await(UINames.UIPlayerInfo, "followBtnGo");
        Press("followBtnGo");
        // The button to follow goes away once the lobby has answered, which makes its absence the
        // sign that the follow is known.
        Play.Until(() => Find("followBtnGo") is null, what: "the answer");
        Press("moreBtnGo");
        // The field for a private name is reached in the same open profile, right after the
        // follow.
        Assert.NotNull(SceneTree.FindObject("remarkInputField"));
    }

    /// <summary>Behind a key of the lobby's own people one could write in any size and colour on others' screens.</summary>
    [Theory]
    [InlineData("Company_News4|<size=99>HA", "Company_News4|‹size=99›HA")]
    [InlineData(" \u200b ", "Too busy falling over to write a motto.")]
    public void Nobodys_motto_is_more_than_words(string typed, string read)
    {
        // In the first case the text stays as typed, although it begins like a text key, and its
        // angle brackets turn into ‹ and ›, so they no longer form a tag. In the second, blanks
        // around a zero-width space count as nothing written, and the default motto appears.
        using var friend = LogIn();
        // Ask waits for the answer, so the new motto is stored before the card asks for it.
        friend.Ask<ChangeSignatureResponse>(new ChangeSignatureRequest { Signature = typed });
        UIMessageBoxCard.Show(friend.Account.account);
        Await(UINames.UIMessageBoxCard, "followBtn");
        Assert.Equal(read, SceneTree.FindAny<UIMessageBoxCard>()!.signText.Text);
    }

    /// <summary>They had no name any more, wherever they were.</summary>
    [Fact]
    public void Nobody_is_called_by_a_space()
    {
        // The same friend object is watched throughout, so a changed name has to reach the object
        // that is already in the list.
        var friend = UIPlayerData.FriendData.GetFriendList()[0];
        UIPlayerInfoData.Open(friend.Account);
        Play.Until(() => Find("moreBtnGo") is not null, what: "the profile");
        Press("moreBtnGo");
        Write("remarkInputField", "Boss");
        Play.Until(() => friend.Remarks == "Boss");
        Write("remarkInputField", " ");
        // Waits for any change and not for the empty string. If a blank were stored as it is, the
        // wait would end and the assertion below would show what was stored.
        Play.Until(() => friend.Remarks != "Boss");
        Assert.Equal("", friend.Remarks);
    }

    /// <summary>The news lay over the score and who had won.</summary>
    [Fact]
    public void Whoever_becomes_a_friend_on_the_results_is_told_below_the_table()
    {
        using var friend = LogIn();
        // The table needs only one record, that of the friend, because the news is to appear among
        // the bubbles of this table.
        UIResultData.SetResult(new() { Report = new() { RecordsMap = { [friend.Account.account] = new() { Account = friend.Account.account, RoleName = friend.Role.Name, PupetId = 10001 } } } });
        var table = (UIFightRankResult)UIViewManager.Instance.OpenUI(UINames.UIFightRankResult)!;
        // The friend follows first and the player second, so it is the player's own request that
        // completes the friendship and brings the news.
        friend.Send(new AcceptFollowApplyRequest { Account = Me });
        FriendManager.RequestFollowFriend(friend.Account.account);
        var news = UIUtilities.Say("Lab_NewFriend", friend.Role.Name);
        // The bubble is found by its full text with the friend's name in it, so another bubble in
        // the pool can't end the wait.
        Play.Until(() => table._likePool.GetAllInChildren<UIFightResultLikeItem>().Any(bubble => bubble._text.Text == news), what: "the news");
        // The same news must not come a second time as a toast.
        Assert.Equal("", Toast);
    }

    /// <summary>The button to follow stayed on the card and in the profile, and did nothing any more.</summary>
    [Theory]
    [InlineData(UINames.UIMessageBoxCard, "followBtn")]
    [InlineData(UINames.UIPlayerInfo, "followBtnGo")]
    public void Who_was_followed_as_the_line_broke_is_followed(string screen, string button)
    {
        // Both screens that offer to follow are tried with the same steps; only the way to open
        // them and the name of the button differ.
        using var stranger = LogIn();
        string account = stranger.Account.account;
        if (screen == UINames.UIMessageBoxCard) UIMessageBoxCard.Show(account);
        else UIPlayerInfoData.Open(account);
        Await(screen, button);
        // The request goes out while its answer gets lost. That the player follows the stranger
        // can then be learned only from the list that is fetched afterwards, and the button has to
        // go by that list.
        LoseAnswerTo(() => Press(button));
        Play.Until(() => UIPlayerData.FriendData.CheckPlayerFollowed(account), what: "the list");
        Assert.Null(Find(button));
    }

    /// <summary>The card stayed, and offered to follow whom the player doesn't want to meet.</summary>
    [Fact]
    public void The_card_of_who_was_blocked_as_the_line_broke_closes()
    {
        string account = UIPlayerData.FriendData.GetFriendList()[0].Account;
        UIMessageBoxCard.Show(account);
        Await(UINames.UIMessageBoxCard, "moreBtn");
        // The block is sent past the card, and its answer is lost. The card gets no direct word of
        // it and has to close when the list of the blocked arrives.
        LoseAnswerTo(() => Lobby.Send(new PullToBlacklistRequest { Account = account }));
        Play.Until(() => UIPlayerData.FriendData.CheckBlackThisGuy(account), what: "the list");
        Assert.False(IsOpen(UINames.UIMessageBoxCard));
    }

    /// <summary>
    /// Here the change is made by the other side. The notice of it is what gets lost, so the open
    /// profile must notice from the new list that the friend is missing.
    /// </summary>
    [Fact]
    public void Who_has_left_the_player_while_the_line_was_gone_is_no_friend_in_the_open_profile()
    {
        using var friend = LogIn();
        string account = friend.Account.account;
        // Both follow each other, in either order, before the profile is opened; the mark waited
        // for below exists only between friends.
        Lobby.Send(new AcceptFollowApplyRequest { Account = account });
        friend.Send(new AcceptFollowApplyRequest { Account = Me });
        Play.Until(() => UIPlayerData.FriendData.GetFriend(account) is not null, what: "the friend");
        UIPlayerInfoData.Open(account);
        Play.Until(() => SceneTree.FindObject("eachFollowGo") is not null, what: "the word that they are friends");
        LoseAnswerTo(() => friend.Send(new CancelFollowRequest { Account = Me }));
        Play.Until(() => UIPlayerData.FriendData.GetFriend(account) is null, what: "the list");
        Assert.Null(SceneTree.FindObject("eachFollowGo"));
    }

    /// <summary>The list behind the chat heard it first, and kept it to itself.</summary>
    [Fact]
    public void The_chat_over_the_friends_tells_who_is_there()
    {
        using var friend = LogIn();
        string account = friend.Account.account;
        Lobby.Send(new AcceptFollowApplyRequest { Account = account });
        friend.Send(new AcceptFollowApplyRequest { Account = Me });
        // The friend has to be seen online first. Without this, an "Offline" at the end could
        // simply be the state from the beginning.
        Play.Until(() => UIPlayerData.FriendData.GetFriend(account) is { Status: GameStatus.Online }, what: "the friend");
        OpenFriends();
        ChatDoors.OpenTalk(account);
        Play.For(2);
        // Logging the friend out early is the event under test; the chat is open above the list at
        // that moment.
        friend.Dispose();
        Play.Until(() =>
        {
            // Refreshing in each round makes the list behind the chat ask again, so that it is the
            // first to learn that the friend has gone. The chat then has to take the news from
            // there.
            SceneTree.FindAny<UISocialization>()!.RefreshListAndCount();
            return UIPlayerData.FriendData.GetFriend(account) is { Status: GameStatus.Offline };
        }, what: "the news");
        Play.For(2);
        // The row whose button is on belongs to the open talk, so its state is the one the player
        // is looking at.
        Assert.Equal("Offline", SceneTree.FindAll<UIChatFriendItem>().Find(row => row.myButton.On)!.state.Text);
    }

    [Fact]
    public void Whoever_has_written_is_marked_in_the_list()
    {
        using var friend = LogIn();
        string account = friend.Account.account;
        Play.For(2); // the latest stand first
        Lobby.Send(new AcceptFollowApplyRequest { Account = account });
        friend.Send(new AcceptFollowApplyRequest { Account = Me });
        Play.Until(() => UIPlayerData.FriendData.GetFriend(account) is not null, what: "the friend");
        OpenFriends();
        friend.Send(new SendChatMsgRequest { ChatChannel = ChatChannel.Friendchannel, Receiver = Me, MsgContent = """{"content":"Hello!"}""" });
        // Dot and account are checked on the same row. A dot on somebody else's row would not end
        // the wait.
        Play.Until(() => SceneTree.FindAll<UISocializationItem>().Any(row => row.newsFromFriend.Active && row.GetSocialUserInfo?.Account == account), what: "the dot");
        Assert.True(SceneTree.FindAll<UISocialization>().Single().newsFromFriends.Active);
        // Marks the whole list of friends' messages as read, after which the dot on the row and
        // the one for all friends have to go without the screen being opened again.
        ChatSystemData.Instance.MarkRead(ChatSystemData.Instance.friendMsgList);
        Assert.DoesNotContain(SceneTree.FindAll<UISocializationItem>(), row => row.newsFromFriend.Active);
        Assert.False(SceneTree.FindAll<UISocialization>().Single().newsFromFriends.Active);
    }

    /// <summary>The lobby parts both; the game went on as if the player followed them, and kept their return to itself.</summary>
    [Fact]
    public void Whoever_has_blocked_the_player_and_thought_better_of_it_is_news_again()
    {
        using var friend = LogIn();
        string account = friend.Account.account;
        Lobby.Send(new AcceptFollowApplyRequest { Account = account });
        // One side is enough here: CheckPlayerFollowed asks whether the player follows the other,
        // not whether they are friends.
        Play.Until(() => UIPlayerData.FriendData.CheckPlayerFollowed(account), what: "the answer");
        // Being blocked ends the player's own follow too, and the client has to notice that, or
        // the later return would not count as news.
        friend.Send(new PullToBlacklistRequest { Account = Me });
        Play.Until(() => !UIPlayerData.FriendData.CheckPlayerFollowed(account), what: "the parting");
        // The block is lifted before the new follow is sent. The player has not followed again, so
        // the toast is about a new fan.
        friend.Send(new RemoveBlacklistRequest { Account = Me });
        friend.Send(new AcceptFollowApplyRequest { Account = Me });
        Play.Until(() => Toast.Contains(friend.Role.Name), what: "the news");
    }

    [Fact]
    public void A_new_fan_hopes_to_be_followed_back_and_leaves_no_trace_when_they_go()
    {
        using var fan = LogIn();
        fan.Send(new AcceptFollowApplyRequest { Account = Me });
        // A new fan is kept in two places, the list of new fans and the cards of those who hope
        // for an answer. Both have to gain the fan, and below both have to lose them.
        Play.Until(() => UIPlayerData.FriendData.NewFansList.Count == 1 && Hopes(), what: "the fan");
        fan.Send(new CancelFollowRequest { Account = Me });
        Play.Until(() => UIPlayerData.FriendData.NewFansList.Count == 0 && !Hopes(), what: "their leave");

        // Looks for this fan's own card, because others who hope are in the list as well.
        bool Hopes() => UISocialInfo.SocialFollowApplyInfoList.Exists(card => card.Account == fan.Account.account);
    }

    /// <summary>The list went on offering them, and the friends their red dot, until the next login.</summary>
    [Fact]
    public void Who_hopes_no_longer_when_the_line_comes_back_is_forgotten()
    {
        using var fan = LogIn();
        fan.Send(new AcceptFollowApplyRequest { Account = Me });
        Play.Until(() => Hopes() == 1, what: "the fan");
        // The fan leaves while the line is gone, so no notice tells the client to drop the card;
        // it has to happen when the lists are loaded again.
        LoseAnswerTo(() => fan.Send(new CancelFollowRequest { Account = Me }));
        Play.For(1);
        Assert.Equal(0, Hopes());

        // Counts instead of asking whether there is one, so a card that is entered twice would
        // also fail the wait for exactly one.
        int Hopes() => UISocialInfo.SocialFollowApplyInfoList.Count(card => card.Account == fan.Account.account);
    }

    /// <summary>Whoever goes on at once, too: writing ends by leaving the page.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_friend_with_a_new_name_has_it_in_the_open_chat_and_is_found_by_it(bool leavesAtOnce)
    {
        // The chat is opened first and the profile over it, so the row that has to change its name
        // is already there.
        ChatDoors.OpenTalk(UIPlayerData.FriendData.GetFriendList()[0].Account);
        UIPlayerInfoData.Open(UIPlayerData.FriendData.GetFriendList()[0].Account);
        Play.Until(() => Find("moreBtnGo") is not null, what: "the profile");
        Press("moreBtnGo");
        // With a delay of 0.3 the answer arrives after the page has been destroyed in the next
        // step. With 0 the page is still open when it comes.
        Server.Knobs.AnswerDelay = leavesAtOnce ? 0.3 : 0;
        Write("remarkInputField", "Boss");
        if (leavesAtOnce) SceneTree.FindAny<UIPlayerMain>()!.Owner.Destroy();
        Play.Until(() => SceneTree.FindAll<UIChatFriendItem>().Exists(row => row.nickname.Text == "Boss"), what: "the name");

        // All screens are closed so that the search below works on a freshly opened list and not
        // on what the chat has kept.
        UIViewManager.Instance.ClearUI();
        OpenFriends();
        // Written in lower case on purpose: the search has to find "Boss" by "boss", and only that
        // one of the four rows may stay.
        Write("searchField", "boss");
        AwaitRows(1);
    }

    [Fact]
    public void Who_hopes_to_be_followed_back_becomes_a_friend()
    {
        OpenFriends();
        // The lobby provides two who hope from the start. One is answered below, which leaves one
        // card and turns four friends into five.
        Play.Until(() => UISocialInfo.SocialFollowApplyInfoList.Count == 2, what: "two who hope");
        Press("applyTipObject");
        Play.Until(() => IsOpen(UINames.UIMessageBoxEachFollow));
        // Gives the box a moment after opening before its button is pressed.
        Loop.Run(0.2);
        Press("followBtnObject");
        Play.Until(() => UIPlayerData.FriendData.GetFriendList().Count == 5, what: "the fifth friend");
        Play.Until(() => UISocialInfo.SocialFollowApplyInfoList.Count == 1, what: "the answer, which may come after the news of the friend");
    }

    /// <summary>"Nobody else asks for it", it said.</summary>
    [Fact]
    public void Whoever_hides_all_who_hope_to_be_followed_back_reads_so()
    {
        Play.Until(() => UISocialInfo.SocialFollowApplyInfoList.Count == 2, what: "two who hope");
        // The cards are changed only in the client's memory. With both of them female, unticking
        // one box hides everybody.
        foreach (var card in UISocialInfo.SocialFollowApplyInfoList) card.Sex = Sex.Female;
        var box = UIMessageBoxEachFollow.Show()!;
        box.femaleToggle.IsTicked = false;
        // Two different messages: one for an empty list, which must stay hidden, and one for a
        // list that the ticks have emptied.
        Assert.Equal((false, true), (box.nobody.Active, box.leftOut.Active));
    }

    [Fact]
    public void A_friend_who_only_lives_here_invites_leads_into_a_match_and_back()
    {
        string friend = JoinNeighbour();
        Await(UINames.UIMatchConfirm, "_okButton");
        Press("_okButton");
        TakePuppet();
        EndFight();
        LeaveResults();
        // Either screen ends the wait, so a way back to the wrong one fails at the assertion below
        // and not by running out of time.
        Play.Until(() => IsOpen(UINames.UIMatchTeam) || IsOpen(UINames.UIMain), what: "the way back");
        Assert.True(IsOpen(UINames.UIMatchTeam));
        Assert.True(UIFightPrepareData.IsTeamLeader); // a yes is for one match: the next is the guest's own
        Assert.Contains(ChatSystemData.Instance.teamMsgList, message => message.senderID == friend); // who also says so

        // How the match went can be read again.
        Await(UINames.UIMatchTeam, "lastMatchButton");
        Press("lastMatchButton");
        Await(UINames.UIFightResult, "_returnButton");
        // The button is looked up below the result screen itself, because the team screen
        // underneath has a "_returnButton" too and a search by name alone could press that one.
        UIViewManager.Instance.GetUIView(UINames.UIFightResult)!.Owner.FindDeep("_returnButton")!.Get<UIButton>()!.Click();
        Loop.Tick();
        Assert.False(IsOpen(UINames.UIFightResult));
        Assert.True(IsOpen(UINames.UIMatchTeam));
        Press("_returnButton");
        Await(UINames.UIMessageBox, "rightButton"); // a friend is left behind
        Press("rightButton");
        Play.Until(() => IsOpen(UINames.UIFightChoose), what: "the kinds of match");
    }

    /// <summary>The friend searched again at once, and whoever wanted out landed in the next match.</summary>
    [Fact]
    public void A_search_with_a_friend_who_only_lives_here_can_be_called_off()
    {
        JoinNeighbour();
        Await(UINames.UIMatchCountdown, "_closeButton");
        Press("_closeButton");
        Await(UINames.UIMatchTeam, "_startMatchButton");
        // Long enough for the robots to have filled a new match several times over. If the search
        // had begun again, Stage would no longer be the team's.
        Play.For(4 * Server.Knobs.RobotSeconds);
        Assert.Equal(EGameType.TeamingRank, Stage);
    }

    /// <summary>
    /// Gets the player invited by one of the friends whom the lobby itself plays: it writes to the
    /// first who is online, waits for the invitation and accepts. It returns that friend's account
    /// and leaves the match search to the caller.
    /// </summary>
    string JoinNeighbour()
    {
        // Has to be set before the message is sent, as these friends answer only when the server
        // is lively.
        Server.Knobs.IsLively = true;
        Play.Until(() => UIPlayerData.FriendData.GetFriendList().Count == 4, what: "the friends");
        var friend = UIPlayerData.FriendData.GetFriendList().First(card => card.Status == GameStatus.Online).Account;
        Lobby.Send(new SendChatMsgRequest { MsgContent = """{"content":"play?"}""", ChatChannel = ChatChannel.Friendchannel, Receiver = friend });
        Await(UINames.UIMatchInvite, "acceptButton");
        Press("acceptButton");
        return friend;
    }

    /// <summary>That somebody comes is news only once a day, and that they go is none.</summary>
    [Fact]
    public void Fans_are_counted_while_the_player_looks_at_them()
    {
        using var fan = LogIn();
        OpenFriends();
        SceneTree.FindObject("fansToggle")!.Get<ButtonToggle>()!.isOn = true;
        Play.Until(() => UISocialInfo.GetSum(SocialType.Socialfun) > 0, what: "the fans");
        // The lobby has fans of its own, so the counts below are measured from this number. With 6
        // before, the screen has to show 7 and then 6 again.
        int before = UISocialInfo.GetSum(SocialType.Socialfun);
        Play.For(1); // the newest stand first, by the second
        // Two rounds, because the second coming on the same day is the one that brings no news;
        // the count has to follow all the same. A third coming then leaves the fan in the list for
        // the change of name.
        for (int time = 0; time < 2; time++)
        {
            fan.Send(new AcceptFollowApplyRequest { Account = Me });
            AwaitFan(1);
            fan.Send(new CancelFollowRequest { Account = Me });
            AwaitFan(0);
        }
        fan.Send(new AcceptFollowApplyRequest { Account = Me });
        AwaitFan(1);
        // Code 0 means the lobby took the name. The row of the fan has to show it while the list
        // stays open.
        Assert.Equal(0, fan.Ask<ChangeNicknameResponse>(new ChangeNicknameRequest { Nickname = "Marzipan" }).Code);
        Play.Until(() => SceneTree.FindAll<UIText>().Any(text => text.Owner.IsActive && text.Text == "Marzipan"), what: "the new name");

        // The number and the row have to agree at the same moment. The comparison reads as
        // IsListed() == (count > 0), so with 0 the row must be gone.
        void AwaitFan(int count) => Play.Until(() => Text("fansMaxCount") == $"{before + count}" && IsListed() == count > 0, what: $"{count} new fans");

        bool IsListed() => SceneTree.FindAll<UISocializationItem>().Exists(row => row.Owner.IsActive && row.GetSocialUserInfo?.Account == fan.Account.account);
    }

    /// <summary>The lobby used to send it right behind the login, when nobody in the game listened yet, and then forgot it.</summary>
    [Fact]
    public void What_a_friend_wrote_meanwhile_is_there_at_the_next_start()
    {
        using var friend = LogIn();
        friend.Send(new AcceptFollowApplyRequest { Account = Me });
        Lobby.Send(new AcceptFollowApplyRequest { Account = friend.Account.account });
        Play.Until(() => UIPlayerData.FriendData.GetFriend(friend.Account.account) is not null, what: "the friend");
        // Kept before the connection closes, so that the friend can still address the player
        // afterwards.
        var me = Me;
        UIViewManager.Instance.ClearUI();
        // Login is marked as over before the line is closed, which makes this a player who has
        // left and not one whose line broke.
        NetworkManager.Instance.IsLogin = false;
        NetworkManager.Instance.CloseNet();
        Play.For(0.5);
        friend.Send(new SendChatMsgRequest { MsgContent = """{"content":"Good morning!"}""", ChatChannel = ChatChannel.Friendchannel, Receiver = me });
        // The friend waits until the lobby has passed the message back, so it is surely stored
        // before the player starts again.
        friend.Hear<SyncChatMsgResponse>();

        // Everything the client remembers is dropped. A message found after the new login can have
        // come only from the lobby.
        UIDataManager.ResetData();
        SceneTree.Load("Account");
        AwaitLobby();
        Play.Until(() => ChatSystemData.Instance.friendMsgList.Exists(message => message.content == "Good morning!" && message.isNew), 5, "the message");
    }

    [Fact]
    public void Whoever_was_found_can_be_left_for_the_other_ways_of_searching()
    {
        // The player searches for themselves, which finds a result but can't be followed by a
        // card: the press gives the message of error 1010.
        UIMessageBoxFindFriend.Show();
        Write("searchInput", Me);
        Play.Until(() => SceneTree.FindObject("searchResult") is not null, what: "the player");
        SceneTree.FindObject("searchResult")!.GetInChildren<UIButton>()!.Click();
        Assert.Equal(UITexts.Say("Error_Code_1010"), Toast);

        // Whoever clicks into the field and then on the cross asks once more on their way.
        var field = Write("searchInput", SceneTree.FindObject("searchInput")!.Get<UIInput>()!.Text);
        Assert.Equal(Me, field.Text);
        Press("deleteSearchInput");
        // Leaves time for the answer to the second search. It must not bring the result back after
        // the field has been cleared.
        Play.For(1);
        Assert.Equal(("", true, false), (field.Text, SceneTree.FindObject("leftButtonsContent") is not null, SceneTree.FindObject("deleteSearchInput") is not null));
    }

    /// <summary>It stayed on a button below the tabs, and the next press led elsewhere.</summary>
    [Fact]
    public void Whoever_turns_the_page_with_a_gamepad_is_at_its_tab()
    {
        OpenFriends();
        // Starts from a control below the tabs, so the focus has to move as well as the page.
        UIFocus.Select(SceneTree.FindAny<UISocialization>()!.dropdown);
        Devices.Post(new PadButtonEvent(0, PadButton.RightShoulder, true));
        Loop.Run(0.5);
        Assert.Equal("fansToggle", UIFocus.Current?.Owner.Name);
    }

    /// <summary>It used to lie on the middle of what closes it, and the only way out was to block the friend.</summary>
    [Fact]
    public void Who_has_no_pointer_can_leave_the_menu_on_a_card()
    {
        OpenFriends();
        Press("playerIcon");
        Await(UINames.UIMessageBoxCard, "moreBtn");
        Press("moreBtn");
        Loop.Run(1);
        // The first Escape closes only the menu; the card below it has to stay.
        Hand.Tap(Key.Escape);
        Assert.True(IsOpen(UINames.UIMessageBoxCard));
        Assert.False(SceneTree.FindAny<UIMessageBoxCard>()!.moreArea.Active);
    }

    [Fact]
    public void The_card_of_an_unknown_player_says_so_and_goes()
    {
        UIMessageBoxCard.Show("QR1");
        // The card opens before the lobby's answer is known and has to close by itself, within 8
        // seconds.
        Play.Until(() => !IsOpen(UINames.UIMessageBoxCard), 8);
        Assert.Equal(UITexts.Say("Lab_UserNotExist"), Toast);
    }

    [Fact]
    public void Escape_means_not_now_to_somebody_who_hopes_to_be_followed_back()
    {
        // The box is about to take keys that were meant for something else. A burst of presses
        // must leave it open, while one tap after a pause closes it.
        UIMessageBoxFollow.Show(new SocialUserInfo { Account = "QR1", Name = "Plop" }, null);
        Loop.Run(0.5);
        Hand.Hammer(Key.Escape); // meant for what was there before
        Loop.Run(0.5);
        Assert.True(IsOpen(UINames.UIMessageBoxFollow));
        Hand.Tap(Key.Escape);
        Loop.Run(0.5);
        Assert.False(IsOpen(UINames.UIMessageBoxFollow));
    }

    /// <summary>
    /// Waits for four rows, the number of friends at the start. That is also what the first page
    /// shows when a test has made a fifth friend beforehand.
    /// </summary>
    static void OpenFriends()
    {
        UIViewManager.Instance.OpenUI(UINames.UISocialization);
        AwaitRows(4);
    }

    /// <summary>
    /// Writes as a player would: into the field, then out of it. Taking the focus away is what ends
    /// the writing, and what is searched for or saved follows from that. The field is returned so
    /// that a test can see what becomes of its text.
    /// </summary>
    static UIInput Write(string name, string text)
    {
        var field = SceneTree.FindObject(name)!.Get<UIInput>()!;
        field.Activate();
        field.Text = text;
        UIFocus.Select(null);
        return field;
    }

    /// <summary>
    /// Waits for the exact number, so 0 works too, and the failure text names the rows that were
    /// missed.
    /// </summary>
    static void AwaitRows(int count) => Play.Until(() => Names.Length == count, what: $"{count} rows");

    static string Text(string name) => SceneTree.FindObject(name)!.Get<UIText>()!.Text;
}
