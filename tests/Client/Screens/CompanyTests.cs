/*
 * Plays a logged-in client against a lobby while further players, held as Guest objects, answer it
 * with requests of their own. A test opens a team or room, lets the loop run until the screen or
 * the client's data shows the lobby's answer, and only then presses on or asserts, since nothing
 * arrives before the loop has run. A guest can answer an invitation only after hearing its notify,
 * as the InviteId is taken from there. The assertions read what the client keeps in
 * UIFightPrepareData, UIPlayerData and UIFocus, the toast, and the notifies a guest has received.
 * Where a test takes isRoom, it picks the request, notify and screen of a room or of a team.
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
using Knockabout.Protocol;
using PuppetLooks = Knockabout.Engine.Drawing.PuppetView;

namespace Knockabout.Client.Tests.Screens;

/// <summary>A team or a room of friends: who comes in, who is sent away, and what they see of each other.</summary>
public sealed class CompanyTests : FlowGame
{
    /// <summary>It used to press the cross beside the last one who had come.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Escape_leaves_ones_own_company_and_sends_nobody_away(bool isRoom)
    {
        using var friend = LogIn();
        OpenCompany(isRoom);
        Welcome(friend, isRoom);

        // Escape only brings up the question; the right button of the message box is the yes. The
        // wait for the screen to close comes before the check, so that the leaving is over when
        // the friend's notifies are counted.
        Hand.Tap(Key.Escape);
        Await(UINames.UIMessageBox, "rightButton");
        Press("rightButton");
        Play.Until(() => !IsOpen(isRoom ? UINames.UIMatchRoom : UINames.UIMatchTeam), what: "the way out");
        Assert.Empty(friend.All<RemoveFromTeamNotify>());
    }

    /// <summary>The lobby counted its teams and rooms from one again, and the next company began with the farewells of the last one.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void After_the_lobby_was_closed_nobody_leaves_a_company_in_which_they_never_were(bool isRoom)
    {
        // The block ends the friend's login before the restart, while the player's own company has
        // not been left by any request. That is the state from which old farewells could reach the
        // next company.
        using (var friend = LogIn())
        {
            OpenCompany(isRoom);
            Welcome(friend, isRoom);
        }
        Restart();
        // This guest logs in only to learn the port from its account, hands it to the client and
        // is gone at the end of the statement.
        using (var guest = LogIn()) UICommonData.LobbyServerPort = guest.Account.port;
        AwaitLobby();

        var told = new List<string>();
        // The listener is added before the company opens, so that lines pushed during the opening
        // count too, and one more second catches late ones. PushTeamMessage belongs to the type
        // and outlives this test, so the listener is taken off again before the assertion can
        // throw.
        UIChatOutsideView.PushTeamMessage += told.Add;
        OpenCompany(isRoom);
        Loop.Run(1);
        UIChatOutsideView.PushTeamMessage -= told.Add;
        Assert.Empty(told);
    }

    /// <summary>Each follows the other.</summary>
    Guest LogInFriend()
    {
        // The guest's consent goes out first, then the client's own request to follow. The wait
        // matters to the callers, who look for the friend's entry or row straight away. The caller
        // owns the guest and has to dispose it.
        var friend = LogIn();
        friend.Send(new AcceptFollowApplyRequest { Account = Me });
        FriendManager.RequestFollowFriend(friend.Account.account);
        Play.Until(() => UIPlayerData.FriendData.GetFriend(friend.Account.account) is not null, what: "the friend");
        return friend;
    }

    /// <summary>
    /// Asks the lobby directly instead of going through the menus, and returns only once the screen
    /// of the team or room is open, so that callers can invite or press at once.
    /// </summary>
    static void OpenCompany(bool isRoom)
    {
        Lobby.Send(isRoom ? new CreateRoomRequest() : new CreateTeamRequest { Type = WarType.Rank });
        Play.Until(() => IsOpen(isRoom ? UINames.UIMatchRoom : UINames.UIMatchTeam), what: "the own company");
    }

    /// <summary>
    /// Needs an open company. Hear gives the notify whose InviteId the friend must send back with
    /// the yes.
    /// </summary>
    static void Welcome(Guest friend, bool isRoom)
    {
        Lobby.Send(isRoom ? new InvitePlayerForRoomRequest { Account = friend.Account.account } : new InvitePlayerRequest { Account = friend.Account.account });
        if (isRoom) friend.Send(new AnswerRoomInviteRequest { InviteId = friend.Hear<InvitePlayerForRoomNotify>().InviteId, Accept = true });
        else friend.Send(new AnswerTeamInviteRequest { InviteId = friend.Hear<InvitePlayerNotify>().InviteId, Accept = true });
        // An active cross on the screen is the sign that somebody else has a place; the lobby's
        // word alone would not show that the client has drawn them.
        Play.Until(() => SceneTree.FindAll<UIButton>().Any(button => button.Owner is { Name: "_removeButton", IsActive: true }), what: "the friend");
    }

    /// <summary>With a friend who isn't ready the button to start goes out of use, and the focus went on to the cross beside them.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_hammers_on_start_while_a_friend_comes_in_sends_nobody_away(bool isRoom)
    {
        using var friend = LogIn();
        var account = friend.Account.account;
        Lobby.Send(isRoom ? new CreateRoomRequest() : new CreateTeamRequest { Type = WarType.Rank });
        Await(isRoom ? UINames.UIMatchRoom : UINames.UIMatchTeam, "_startMatchButton");
        Hand.Tap(Key.Down);
        Lobby.Send(isRoom ? new InvitePlayerForRoomRequest { Account = account } : new InvitePlayerRequest { Account = account });
        // Ask waits for the lobby's answer, but nothing waits for the friend's card on the screen.
        // The presses that follow therefore fall into the very time in which the card and its
        // cross appear.
        if (isRoom) friend.Ask<AnswerRoomInviteResponse>(new AnswerRoomInviteRequest { InviteId = friend.Hear<InvitePlayerForRoomNotify>().InviteId, Accept = true });
        else friend.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = friend.Hear<InvitePlayerNotify>().InviteId, Accept = true });
        // Ten presses 0.3 apart cover about three seconds, enough to hit the moment when the start
        // button goes out of use.
        for (int i = 0; i < 10; i++)
        {
            Loop.Run(0.3);
            Hand.Tap(Key.Enter);
        }
        Assert.Equal("_startMatchButton", UIFocus.Current!.Owner.Name); // as soon as the friend is ready, the next press begins
        // The friend leaves of their own will and has to get code 0, with the same request for a
        // room as for a team. Only after that are the removals looked for.
        Assert.Equal(0, friend.Ask<ExitTeamResponse>(new ExitTeamRequest()).Code);
        Assert.Empty(friend.All<RemoveFromTeamNotify>());
    }

    /// <summary>The button that has asked a friend goes when they come, and the next press threw them out: once a cross had had the focus, it got it back.</summary>
    [Fact]
    public void Whoever_has_invited_a_friend_goes_on_to_the_start()
    {
        // No guest is logged in here: the friends in the list come without the test answering for
        // them. The count runs 1, 2, 3, then 2 after the cross, then 3 again, and Invite checks
        // the focus after each arrival.
        Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
        Await(UINames.UIMatchTeam, "_inviteButton");
        Loop.Run(1);
        UIFocus.Select(Find("_inviteButton"));
        Invite(members: 2);
        UIFocus.Select(Find("_inviteButton"));
        Invite(members: 3);

        // This gives a cross the focus and uses it, so that the last Invite below runs with a
        // cross among the places where the focus has been.
        UIFocus.Select(Find("_removeButton"));
        Hand.Tap(Key.Enter);
        Await(UINames.UIMessageBox, "rightButton");
        Press("rightButton");
        AwaitMembers(2);
        Loop.Run(11); // nobody is asked again sooner
        UIFocus.Select(Find("_inviteButton"));
        Invite(members: 3);
    }

    /// <summary>Whoever had invited somebody into the last team, or said something there, stood on that button in the next, and not on the start.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_new_team_begins_at_the_start(bool hasInvited)
    {
        Gather();
        // Looks for the active chat view that shows the team channel, as other chat views may
        // exist. Enter and Escape on its button then open the chat and close it again, which
        // leaves that button as a place the focus has known.
        var talk = SceneTree.FindAll<UIChatOutsideView>().Find(view => view.Owner.IsActive && view.checkChannel.Contains(ChatChannel.Teamchannel))!;
        UIFocus.Select(talk.Owner.GetInChildren<UIButton>());
        Hand.Tap(Key.Enter);
        Loop.Run(1);
        Hand.Tap(Key.Escape);
        Loop.Run(1);
        // With true the focus is last put on the invite button; with false it stays where closing
        // the chat has left it. Both must be forgotten when the next team opens.
        if (hasInvited) UIFocus.Select(Find("_inviteButton"));
        Lobby.Send(new ExitTeamRequest());
        Play.Until(() => !IsOpen(UINames.UIMatchTeam), what: "the end of the team");
        Gather();
        Assert.Equal("_startMatchButton", UIFocus.Current!.Owner.Name);

        // Used for the first and the second team alike. The extra second lets the focus settle
        // before anything is selected or checked.
        static void Gather()
        {
            Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
            Await(UINames.UIMatchTeam, "_startMatchButton");
            Loop.Run(1);
        }
    }

    [Fact]
    public void However_much_a_team_talks_its_lines_cover_nobodys_card()
    {
        Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
        Await(UINames.UIMatchTeam, "_startMatchButton");
        // The lines, numbered 0 to 5, go straight to the chat view without the lobby, so their
        // number and order are certain.
        for (int i = 0; i < 6; i++) UIChatOutsideView.PushTeamMessage!($"{i} Do you know where the fox has left his hat?");
        Loop.Tick();
        var (talk, card) = (SceneTree.FindObject("msgContent")!.Get<RectTransform>()!, SceneTree.FindObject("_players1")!.Get<RectTransform>()!);
        // Corner 0 is the lower edge and corner 1 the upper one. The top of the talk must be at
        // least 60 above its own bottom, so that a collapsed box does not pass, and no higher than
        // the bottom of the card. With a talk starting at 100 and a card at 300, any top from 160
        // to 300 will do.
        Assert.InRange(talk.WorldCorners()[1].Y, talk.WorldCorners()[0].Y + 60, card.WorldCorners()[0].Y);
        // The last line shown must be the newest, so the room for the card may not be won by
        // dropping what was said last.
        Assert.StartsWith("5 ", talk.Owner.GetAllInChildren<UIText>().Last(line => line.Owner.IsActive).Text, StringComparison.Ordinal);
    }

    /// <summary>
    /// The check of the focus sits in Invite; the count of 2 is the player and the one friend who
    /// comes.
    /// </summary>
    [Fact]
    public void In_a_room_too_whoever_has_invited_a_friend_goes_on_to_the_start()
    {
        Lobby.Send(new CreateRoomRequest());
        Await(UINames.UIMatchRoom, "_inviteButton");
        Loop.Run(1);
        UIFocus.Select(Find("_inviteButton"));
        Invite(members: 2);
    }

    /// <summary>"Team" stood over what rivals in the room read as well.</summary>
    [Theory]
    [InlineData(false, "Chat_Team")]
    [InlineData(true, "Chat_Room")]
    public void The_chat_says_who_reads_it(bool isRoom, string readers)
    {
        OpenCompany(isRoom);
        ChatDoors.Open(teamMode: true);
        Await(UINames.UIChat, "teamToggle teamChannel");
        // Compares the name of the label's text, not the words on the screen, so the result
        // doesn't hang on the language.
        Assert.Equal(readers, Find("teamToggle teamChannel")!.Get<UIImage>()!["text"]);
    }

    /// <summary>The button stayed, and only the lobby said no.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Into_a_full_company_nobody_is_invited_until_somebody_goes(bool isRoom)
    {
        using var friend = LogIn();
        // Both sides accept each other, so that the friend gets a row with a button in the
        // company's list.
        friend.Send(new AcceptFollowApplyRequest { Account = Me });
        Lobby.Send(new AcceptFollowApplyRequest { Account = friend.Account.account });
        Lobby.Send(isRoom ? new CreateRoomRequest() : new CreateTeamRequest { Type = WarType.Rank });
        Play.Until(() => InviteButton() is not null, what: "the friend's row");
        Hand.Tap(Key.Down);
        UIFocus.Select(InviteButton());
        Hand.Tap(Key.Enter);
        // The friend never answers, so after up to 12 seconds the toast names them. Their
        // invitation has then run out and the button can be chosen again for the next step.
        Play.Until(() => Toast == UIUtilities.Say("Team_Silent", UIPlayerData.FriendData.GetFriend(friend.Account.account)!.Name), 12, "that the friend says nothing");

        UIFocus.Select(InviteButton()); // the rows may have changed places meanwhile
        // Fills every place without the silent friend: in a room the player and robots on seats 1
        // to 5 make 6, in a team the player and two other friends make 3.
        if (isRoom) foreach (int seat in (int[])[1, 2, 3, 4, 5]) Lobby.Send(new AddRobotRequest { Position = seat });
        else foreach (var other in UIPlayerData.FriendData.GetFriendList().Where(other => other.Account != friend.Account.account).Take(2)) Lobby.Send(new InvitePlayerRequest { Account = other.Account });
        AwaitMembers(isRoom ? 6 : 3);
        Loop.Tick();
        // The friend's button must still be there but out of use, and the focus that stood on it
        // must have moved to the start.
        Assert.Equal((false, "_startMatchButton"), (InviteButton()!.Interactable, UIFocus.Current!.Owner.Name));

        // One goes, which leaves 5 in the room or 2 in the team. The question is confirmed only if
        // it has come up, as it need not for everyone who is removed.
        Press("_removeButton");
        if (IsOpen(UINames.UIMessageBox)) Press("rightButton");
        AwaitMembers(isRoom ? 5 : 2);
        Loop.Tick();
        Assert.True(InviteButton()!.Interactable);

        // Looks the button up anew at each call, since rows can change places; null as long as the
        // friend has no row with an active button.
        UIButton? InviteButton() => RowOf(friend)?._inviteButton;
    }

    /// <summary>
    /// Returns with a ranked team open and the invitation sent but not answered: the caller decides
    /// whether and when the friend says yes, and disposes the guest.
    /// </summary>
    Guest InviteAFriend()
    {
        var friend = LogIn();
        friend.Send(new AcceptFollowApplyRequest { Account = Me });
        Lobby.Send(new AcceptFollowApplyRequest { Account = friend.Account.account });
        Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
        Play.Until(() => RowOf(friend) is not null, what: "the friend's row");
        RowOf(friend)!._inviteButton.Click();
        return friend;
    }

    /// <summary>The lobby calls them fighters from that moment on, and a clock said that they were still in another fight.</summary>
    [Fact]
    public void Friends_stay_ready_when_rivals_are_found()
    {
        using var friend = InviteAFriend();
        friend.Send(new AnswerTeamInviteRequest { InviteId = friend.Hear<InvitePlayerNotify>().InviteId, Accept = true });
        AwaitMembers(2);
        friend.Send(new SetTeamReadyRequest { Ready = true });
        Play.Until(IsReady, what: "the friend's tick");
        Press("_startMatchButton");
        Await(UINames.UIMatchConfirm, "_okButton");
        // The friend's new status reaches the client separately from the confirm screen. Without
        // this wait the tick would be checked before the news that could take it away.
        Play.Until(() => UIPlayerData.FriendData.GetFriend(friend.Account.account)!.Status == GameStatus.Pvping, what: "the friend's news");
        Assert.True(IsReady());

        // False also when no place carries the friend's account, so a friend who vanished from the
        // team fails the test as well.
        bool IsReady() => SceneTree.FindAll<UIMatchTeamPlayerIcon>().Exists(place => place.UserID == friend.Account.account && place._readyTag.Active);
    }

    /// <summary>The first button, pressed out of habit, invited a regular.</summary>
    [Fact]
    public void A_starred_friend_stands_first_while_they_still_read_their_results()
    {
        using var friend = InviteAFriend();
        var card = UIPlayerData.FriendData.GetFriend(friend.Account.account)!;
        // The star and the status are set only in the client's own record; the click on the
        // friends' button afterwards makes the list anew from them.
        card.SocialStatusList.Add(SocialStatus.Specialfollowed);
        card.Status = GameStatus.Pvping;
        SceneTree.FindAny<UIInvitePanel>()!.OnClickFriendButton();
        // The world's Y grows upwards, so the row with the greatest Y is the one at the top.
        var first = SceneTree.FindAll<UIMatchPlayerInfo>().Where(row => row.Owner.IsActive).MaxBy(row => row.Get<RectTransform>()!.WorldCentre.Y);
        Assert.Equal(card.Account, first?.UserID);
    }

    /// <summary>They stood below eight others, as they hadn't been free when the list was made; and "In a team", it said there for another second.</summary>
    [Fact]
    public void Whoever_has_left_the_team_stands_where_they_stood_before()
    {
        using var friend = InviteAFriend();
        var card = UIPlayerData.FriendData.GetFriend(friend.Account.account)!;
        card.Intimacy = 100;
        SceneTree.FindAny<UIInvitePanel>()!.OnClickFriendButton();
        // The name of the row's object stands for its place in the list, and is compared again at
        // the end.
        var before = RowOf(friend)!.Owner.Name;
        friend.Send(new AnswerTeamInviteRequest { InviteId = friend.Hear<InvitePlayerNotify>().InviteId, Accept = true });
        Play.Until(() => card.Status == GameStatus.Teaming, what: "the friend's news");
        // The list is made anew while the friend is in the team and not free, which is the case
        // that used to put them too low.
        SceneTree.FindAny<UIInvitePanel>()!.OnClickFriendButton();
        friend.Send(new ExitTeamRequest());
        // RowOf finds the friend only when their button is active, so this waits for the button
        // and not just the row. The short limit of 0.3 is part of the test: a refresh once a
        // second would come too late.
        Play.Until(() => RowOf(friend) is not null, 0.3, "the friend's button");
        Assert.Equal(before, RowOf(friend)!.Owner.Name);
    }

    /// <summary>The others saw it when they opened their friends anew.</summary>
    [Fact]
    public void Friends_hear_who_is_a_boy()
    {
        using var friend = LogInFriend();
        friend.Send(new ChangeSexRequest { Sex = (int)Sex.Male });
        // Nothing is opened or refreshed by the test, so the change can only come through news
        // sent to the client.
        Play.Until(() => UIPlayerData.FriendData.GetFriend(friend.Account.account)!.Sex == Sex.Male, 3, "the friend's news");
    }

    /// <summary>
    /// A row counts only if both it and its invite button are active. A friend who is listed but
    /// can't be invited therefore gives null, as does one who isn't listed.
    /// </summary>
    static UIMatchPlayerInfo? RowOf(Guest friend) =>
        SceneTree.FindAll<UIMatchPlayerInfo>().FirstOrDefault(row => row.Owner.IsActive && row.UserID == friend.Account.account && row._inviteButton.Owner.IsActive);

    [Fact]
    public void That_a_friend_has_not_answered_is_said_no_longer_when_they_come()
    {
        using var friend = InviteAFriend();
        Play.Until(() => Toast == UIUtilities.Say("Team_Silent", friend.Role.Name), 12, "that the friend says nothing");
        // The yes comes after the client has already called the friend silent, and the lobby still
        // lets them in. The toast has to be gone 0.1 later.
        friend.Send(new AnswerTeamInviteRequest { InviteId = friend.Hear<InvitePlayerNotify>().InviteId, Accept = true });
        AwaitMembers(2);
        Loop.Run(0.1);
        Assert.Equal("", Toast);
    }

    /// <summary>Whoever had been invited before came without a word, and those are the ones whom the lobby asks along, friends or not.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_the_lobby_asks_along_is_named(bool isFriend)
    {
        using var friend = InviteAFriend();
        friend.Send(new AnswerTeamInviteRequest { InviteId = friend.Hear<InvitePlayerNotify>().InviteId, Accept = true });
        AwaitMembers(2);
        // Someone the player invited by hand comes without a toast; only those asked along by the
        // lobby are announced, as the second half shows.
        Assert.Equal("", Toast);

        Lobby.Send(new ExitTeamRequest());
        Play.Until(() => !IsOpen(UINames.UIMatchTeam), what: "the end of the team");
        var (account, name) = (friend.Account.account, friend.Role.Name);
        // Puts the friend into the remembered results as somebody from the last fight. With
        // isFriend false they are then struck from the client's friend data, so the name has to be
        // found without it.
        UIResultData.Remember(new() { Report = new() { RecordsMap = { [account] = new() { Account = account, RoleName = name } } } });
        if (!isFriend) UIPlayerData.FriendData.RemoveEachFollow(account);
        Lobby.Send(new CreateTeamRequest { Type = WarType.Free });
        Play.Until(() => Toast == UIUtilities.Say("Team_AskedAlong", name), 5, "who is asked along");
    }

    /// <summary>Each of them had a line of their own, and only the last could be read.</summary>
    [Fact]
    public void Several_friends_who_say_nothing_or_are_asked_along_are_all_named()
    {
        Guest[] friends = [LogIn(), LogIn(), LogIn()];
        foreach (var friend in friends)
        {
            friend.Send(new AcceptFollowApplyRequest { Account = Me });
            Lobby.Send(new AcceptFollowApplyRequest { Account = friend.Account.account });
        }
        Play.Until(() => friends.All(friend => UIPlayerData.FriendData.GetFriend(friend.Account.account) is not null), what: "the friends");
        Lobby.Send(new CreateRoomRequest());
        Play.Until(() => friends.All(friend => RowOf(friend) is not null), what: "their rows");
        foreach (var friend in friends)
        {
            // The clicks lie half a second apart, so the three silences also end one after
            // another, and the toast has to gather them into one line.
            RowOf(friend)!._inviteButton.Click();
            Play.For(0.5);
        }
        AwaitWord("Team_Silent", friends);
        // All three accept only now, after being named as silent; with the player that makes 4.
        foreach (var friend in friends) friend.Ask<AnswerRoomInviteResponse>(new AnswerRoomInviteRequest { InviteId = friend.Hear<InvitePlayerForRoomNotify>().InviteId, Accept = true });
        AwaitMembers(4);

        Lobby.Send(new LeaveRoomRequest());
        Play.Until(() => !IsOpen(UINames.UIMatchRoom), what: "the way out");
        Lobby.Send(new CreateRoomRequest());
        AwaitWord("Team_AskedAlong", [friends[1], friends[0], friends[2]]); // as they sat
        foreach (var friend in friends) friend.Dispose();

        // The whole toast must match, names in the given order and joined by the game's own comma.
        // Toasts that name only one or two of them on the way are simply waited out, up to 15.
        static void AwaitWord(string text, Guest[] about) =>
            Play.Until(() => Toast == UIUtilities.Say(text, string.Join(UITexts.Say("UI_Comma"), about.Select(friend => friend.Role.Name))), 15, text);
    }

    /// <summary>"Not so fast", said the lobby, and nobody knew whether the friend had been asked.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_presses_an_invitation_twice_has_asked_once(bool isRoom)
    {
        Lobby.Send(isRoom ? new CreateRoomRequest() : new CreateTeamRequest { Type = WarType.Rank });
        Await(isRoom ? UINames.UIMatchRoom : UINames.UIMatchTeam, "_inviteButton");
        Play.For(1);
        // The second press comes 0.1 after the first and so falls before the delayed answer, when
        // the button can't yet show that the friend was asked.
        Server.Knobs.AnswerDelay = 0.3; // as far as friends live
        var button = Find("_inviteButton")!;
        Hand.Press(button.Owner);
        Play.For(0.1);
        Hand.Press(button.Owner);
        Play.Until(() => button.Owner.GetInParents<UIMatchPlayerInfo>()!.inviteText.Text == UITexts.Say("Team_Asked"), 5, "the answer");
        // Leaves time for an answer to a second request, if one had gone out, to show itself as a
        // toast.
        Play.For(0.5);
        Assert.Equal("", Toast);
    }

    /// <summary>"Asked", said the button for ten seconds, though they had said no by a hasty press.</summary>
    [Fact]
    public void A_friend_who_has_said_no_can_be_asked_again_at_once()
    {
        using var friend = LogInFriend();
        OpenCompany(isRoom: false);
        Play.Until(() => RowOf(friend) is { _inviteButton: { Interactable: true, Owner.Active: true } }, 10, "the friend's button");
        // The second round is the proof: the button must not only look usable again, but its press
        // must bring the friend a new invitation within 3.
        for (int time = 0; time < 2; time++)
        {
            RowOf(friend)!._inviteButton.Click();
            // Accept is left unset, which makes this answer a no.
            friend.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = friend.Hear<InvitePlayerNotify>(3).InviteId });
            Play.Until(() => RowOf(friend)!._inviteButton.Interactable, 2, "the button");
        }
    }

    /// <summary>The button came back, and its next press was "Not so fast".</summary>
    [Fact]
    public void A_friend_whom_somebody_else_has_called_away_cannot_be_asked_at_once()
    {
        using var friend = LogInFriend();
        using var other = LogIn();
        friend.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = other.Account.account });
        OpenCompany(isRoom: false);
        Play.Until(() => RowOf(friend) is { _inviteButton: { Interactable: true, Owner.Active: true } }, 10, "the friend's button");
        RowOf(friend)!._inviteButton.Click();
        friend.Hear<InvitePlayerNotify>(3);
        // The row has to say that the friend was asked before the other player steps in, or the
        // test would not meet the state it is about.
        Play.Until(() => RowOf(friend)!.inviteText.Text == UITexts.Say("Team_Asked"), 2, "the lobby's answer");
        other.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        Assert.Equal(0, other.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = friend.Account.account }).Code);
        // A second for the news of the other invitation to arrive. Unlike after a no, the button
        // must stay out of use, because the lobby would still refuse a new request.
        Play.For(1);
        Assert.False(RowOf(friend)!._inviteButton.Interactable);
    }

    [Fact]
    public void Friends_read_a_new_name_at_once()
    {
        using var friend = LogInFriend();
        Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
        Play.Until(() => IsOpen(UINames.UIMatchTeam), what: "the team");

        Assert.Equal(0, friend.Ask<ChangeNicknameResponse>(new ChangeNicknameRequest { Nickname = "Marzipan" }).Code);
        // Looks at the texts on the screen and not at the friend data, so a name that was stored
        // but never drawn doesn't pass.
        Play.Until(() => SceneTree.FindAll<UIText>().Any(text => text.Owner is { Name: "_playerName", IsActive: true } && text.Text == "Marzipan"), what: "the new name");
    }

    [Fact]
    public void A_team_sees_what_everybody_wears()
    {
        // Here the guest leads and the player is the one invited, so the look has to travel from
        // the guest through the lobby to this client.
        using var leader = LogIn();
        // Takes a top the leader already owns; First throws if the account has none with this
        // path, so the test can't go on with an empty look.
        var borrowed = leader.Role.PuppetSkins.Select(skin => RoleSkinStaticData.GetRoleSkinByID(skin.TemplateId)!).First(skin => skin.skinPath == "Puppets/Tops/Mochi");
        var look = new PuppetSkinView { Costume1 = borrowed.ID };
        Assert.Equal(0, leader.Ask<SavePuppetSkinResponse>(new SavePuppetSkinRequest { PuppetSdtId = leader.Role.ShowPuppet, SkinView = look }).Code);
        leader.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        leader.Send(new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        Press("acceptButton");
        Play.Until(() => IsOpen(UINames.UIMatchTeam), what: "the team");
        string[] tops = [.. SceneTree.FindAll<LobbyPlayer>().Where(puppet => puppet.Owner.IsActive).Select(puppet => puppet.Get<PuppetLooks>()!.Look.Top)];
        var own = RoleStaticData.GetRoleByID(UIPlayerData.BaseData.ShowPuppet)!.roleModel;
        // The order counts: the leader's borrowed top first, the player's own second. Without a
        // costume the top follows from the role's model, so a model "Puppets/X" gives
        // "Puppets/Tops/X".
        Assert.Equal(["Puppets/Tops/Mochi", own.Replace("Puppets", "Puppets/Tops", StringComparison.Ordinal)], tops);

        // Keeps the puppets themselves, to see that the change to ready leaves the same objects
        // standing instead of building new ones.
        var standing = SceneTree.FindAll<LobbyPlayer>().Where(puppet => puppet.Owner.IsActive).ToArray();
        leader.Send(new SetTeamReadyRequest { Ready = true });
        Play.Until(() => UIFightPrepareData.TeamInformation!.Members.All(member => member.Ready), what: "everybody's yes");
        Assert.All(standing, puppet => Assert.True(puppet.Exists()));
    }

    /// <summary>
    /// The focus must already be on an invite button, as Enter presses whatever has it. The number
    /// is the size of the company after the arrival, the player included. It also asserts that the
    /// focus has gone on to the start.
    /// </summary>
    static void Invite(int members)
    {
        Hand.Tap(Key.Enter);
        AwaitMembers(members);
        Loop.Run(1);
        Assert.Equal("_startMatchButton", UIFocus.Current!.Owner.Name);
    }

    /// <summary>
    /// Takes the room's count if there is a room, else the team's. With neither, the count is null
    /// and equals no number, so the wait goes on until the data has come.
    /// </summary>
    static void AwaitMembers(int count) => Play.Until(() => (UIFightPrepareData.RoomInformation?.Members.Count ?? UIFightPrepareData.TeamInformation?.Members.Count) == count, what: $"{count} of them");
}
