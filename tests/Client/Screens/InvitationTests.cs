/*
 * Plays the client against a development lobby where further players, held as Guest objects, send
 * invitations, and checks what the asked player sees and what the asker hears. A guest creates a
 * team or room, sends the request, and the client opens UIMatchInvite. A yes shows in
 * UIFightPrepareData and on the team or room page, a no reaches the guest as RefuseInviteNotify.
 * Stay brings the player to a named place before the question, and Lead moves the host on after
 * it. Outcomes are read from shared client state, so the steps wait for one effect before they
 * cause the next.
 */
using Google.Protobuf;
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
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>A friend asks: the question finds the player wherever they are, and the answer finds the friend.</summary>
public sealed partial class InvitationTests : FlowGame
{
    /// <summary>The lobby had let the question through, and the player's own program said no to it.</summary>
    [Fact]
    public void Whoever_leads_a_room_is_asked_by_a_friend_who_has_left_it()
    {
        using var friend = LogIn();
        Lobby.Send(new CreateRoomRequest());
        Play.Until(() => IsOpen(UINames.UIMatchRoom), what: "the room");
        // One invitation goes to the logged-in friend and one to an account that this test never
        // answers for. The friend has to accept by hand with the id from the notification.
        foreach (var account in (string[])[friend.Account.account, "QR9990"]) Lobby.Send(new InvitePlayerForRoomRequest { Account = account });
        friend.Ask<AnswerRoomInviteResponse>(new AnswerRoomInviteRequest { InviteId = friend.Hear<InvitePlayerForRoomNotify>().InviteId, Accept = true });
        // Three are the player, the friend and QR9990. Waiting for them makes the player the
        // leader of a room with company, not of an empty one.
        Play.Until(() => UIFightPrepareData.RoomInformation?.Members.Count == 3, what: "both friends");
        // Ask waits for the reply, so the friend is out of the room before they create a team. The
        // invitation then comes from outside, to somebody who still sits in a room with QR9990.
        friend.Ask<LeaveRoomResponse>(new LeaveRoomRequest());
        friend.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        friend.Send(new InvitePlayerRequest { Account = Me });
        Play.Until(() => IsOpen(UINames.UIMatchInvite), what: "the question");
    }

    /// <summary>
    /// The chest that Stay opens for "an open chest".
    /// </summary>
    const int UsualChest = 10014;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_looks_for_rivals_alone_leaves_the_queue_for_a_friend(bool isToRoom)
    {
        // Set before the search starts: with it the quick start leads to the stage MatchRankSolo.
        // Robots_wait_until_a_friends_question_is_answered leaves it alone and finds LocalGame in
        // the same situation.
        Server.Knobs.IsOnline = true;
        using var host = LogIn();
        // The host needs a room or a team before they can invite to it, hence Ask, which waits for
        // the reply, and not Send.
        if (isToRoom) host.Ask<CreateRoomResponse>(new CreateRoomRequest());
        else host.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        Press("quickStartObject");
        Play.Until(() => Stage == EGameType.MatchRankSolo, what: "the search");
        host.Send(isToRoom ? new InvitePlayerForRoomRequest { Account = Me } : new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        Press("acceptButton");
        // The page of the host's room or team shows that the yes was carried out although a search
        // was running when it was given.
        Play.Until(() => IsOpen(isToRoom ? UINames.UIMatchRoom : UINames.UIMatchTeam), what: "the friend's company");
    }

    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.Escape)]
    public void Nobody_answers_a_friend_by_a_press_on_their_way_elsewhere(Key meantForTheLobby)
    {
        using var host = LogInWithTeam();
        // The player is already moving about the lobby when the question comes up, so the keys
        // below continue what they were doing.
        Hand.Tap(Key.Right);
        LetAsk(host);
        Play.For(0.6);
        // Either key could answer: Enter presses the selected button, and Escape refuses, as
        // Only_who_presses_not_now_wants_no_more_questions shows. Pressed 0.6 seconds after the
        // question appeared, both must leave it open.
        Hand.Hammer(Key.Up, meantForTheLobby);
        Play.For(0.6);
        Assert.True(IsOpen(UINames.UIMatchInvite));
        // The guard against hasty keys must not make the question deaf: a press on the button
        // itself still joins the team.
        Press("acceptButton");
        Play.Until(() => IsOpen(UINames.UIMatchTeam), what: "the friend's team");
    }

    /// <summary>The friend had left in the same moment.</summary>
    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.Escape)]
    public void Nobody_is_asked_whether_to_leave_a_team_without_anybody_else(Key no)
    {
        Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
        Await(UINames.UIMatchTeam, "_startMatchButton");
        using var friend = LogIn();
        Lobby.Send(new InvitePlayerRequest { Account = friend.Account.account });
        var invitation = friend.Hear<InvitePlayerNotify>();
        friend.Send(new AnswerTeamInviteRequest { InviteId = invitation.InviteId, Accept = true });
        // Only with a second member is there somebody to leave behind. The return button then asks
        // first, and that question is what this test needs.
        Play.Until(() => UIFightPrepareData.TeamInformation?.Members.Count == 2, what: "the friend");
        UIFocus.Select(Find("_returnButton")!.Get<UIButton>()!);
        Play.For(0.6);
        Hand.Tap(Key.Enter);
        Play.Until(() => IsOpen(UINames.UIMessageBox), what: "the question");
        Play.For(1.5);
        // The friend's exit takes the reason for the question away, so the box has to close by
        // itself, without an answer.
        friend.Send(new ExitTeamRequest());
        Play.Until(() => !IsOpen(UINames.UIMessageBox), what: "its end");
        // Short enough that the next key still counts as meant for the box that has just gone.
        // Enter would otherwise press the return button that was selected before, and Escape would
        // go back from the page.
        Play.For(0.3);
        Hand.Hammer(no); // was meant for the question, and led out of the team
        Play.For(1);
        // Still in the team a second later: the late key was swallowed and did not lead out.
        Assert.True(IsOpen(UINames.UIMatchTeam));
    }

    /// <summary>Not every terminal knows remarks: there an apostrophe in it swallowed the line that starts the game.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_copied_invitation_can_be_pasted_into_any_terminal(bool isChinese)
    {
        UITexts.IsChinese = isChinese;
        UIMessageBoxSharedAndInvitation.Show();
        Press("copyBtn");
        // The copied text has the words for the friend in its first line and the command in its
        // second. A terminal runs them one after the other, so the first must not change how the
        // second is read.
        var lines = UIClipboard.Read().Split('\n');
        // These are characters that shells treat specially: quotes, expansion, escapes,
        // redirection, pipes and separators. An open quote, for example, would take in the line
        // break and the command after it.
        Assert.Equal(-1, lines[0].IndexOfAny(['\'', '"', '`', '$', '\\', '(', '<', '>', '|', '&', ';']));
        Assert.StartsWith("./play --lobby", lines[1], StringComparison.Ordinal);
        // The player's number must lie wholly within the first 40 characters. The slice also
        // requires the line to be at least that long, as a shorter one throws.
        Assert.Contains(Me, lines[0][..40], StringComparison.Ordinal); // the chat takes no more, and friends there need the number alone
    }

    [Fact]
    public void Of_two_friends_who_ask_each_other_nobody_reads_that_the_other_has_gone()
    {
        using var friend = LogIn();
        friend.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        // Stay sends the request and runs on for half a second, but does not wait for the page.
        // Therefore the next line does.
        Stay("a team of their own");
        Await(UINames.UIMatchTeam, "_startMatchButton");
        friend.Send(new InvitePlayerRequest { Account = Me });
        Play.Until(() => IsOpen(UINames.UIMatchInvite), what: "the question");
        // The questions cross: the player has the friend's open and unanswered while the friend
        // gets one from the player.
        Lobby.Send(new InvitePlayerRequest { Account = friend.Account.account });
        // Hear supplies the id, so the answer cannot go out before the invitation has arrived. By
        // accepting, the friend gives up the team that their own invitation led to.
        friend.Send(new AnswerTeamInviteRequest { InviteId = friend.Hear<InvitePlayerNotify>().InviteId, Accept = true });
        Play.Until(() => UIFightPrepareData.TeamInformation?.Members.Count == 2, what: "the friend");
        Play.For(0.8);
        // The friend's invitation has ended with their team, which elsewhere brings up this very
        // note. Here the friend sits beside the player, so it must not appear. The text is built
        // with the same key and name as the toast, so the comparison holds in either language.
        Assert.DoesNotContain(SceneTree.FindAll<UIMessageBoxToast>(), toast => toast.message?.Text == UIUtilities.Say("Invite_Ended", friend.Role.Name));
    }

    /// <summary>The list offers the button for them, too.</summary>
    [Fact]
    public void Whoever_looks_for_rivals_from_an_empty_team_of_their_own_leaves_both_for_a_friend()
    {
        Server.Knobs.IsOnline = true;
        using var host = LogInWithTeam();
        UIFightPrepareData.FightType = WarType.Rank;
        Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
        Await(UINames.UIMatchTeam, "_startMatchButton");
        // Searching from a team leads to the stage MatchRank, whereas the quick start for one
        // player leads to MatchRankSolo.
        Press("_startMatchButton");
        Play.Until(() => Stage == EGameType.MatchRank, what: "the search");
        // The host looks the player up through the lobby, so this is the status that others see
        // and not the client's own idea. Single also requires that the account is found exactly
        // once.
        Assert.Equal(GameStatus.Matching, Assert.Single(host.Ask<FindFriendsResponse>(new FindFriendsRequest { Account = Me }).SocialUserList).Status);
        host.Send(new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        Press("acceptButton");
        // The player's own team had one member. Two can only be the host and the player, so this
        // proves the change of team and not just that some team is there.
        Play.Until(() => UIFightPrepareData.TeamInformation?.Members.Count == 2, what: "the friend's team");
        // The stage has to leave MatchRank as well: the search must end together with the team it
        // was started from.
        Assert.Equal(EGameType.TeamingRank, Stage);
    }

    /// <summary>The match began beneath the question, which went without a word; or the search began anew above it, and never ended.</summary>
    [Fact]
    public void Robots_wait_until_a_friends_question_is_answered()
    {
        using var host = LogInWithTeam();
        Press("quickStartObject");
        Play.Until(() => IsOpen(UINames.UIMatchCountdown), what: "the search");
        host.Send(new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        // Long enough for the search to turn to robots if the open question did not hold it back.
        Play.For(25); // nobody else comes
        // Both views have to be there: the countdown shows that the search was not dropped, and
        // the question that it was not swept away by a beginning match.
        Assert.True(IsOpen(UINames.UIMatchInvite) && IsOpen(UINames.UIMatchCountdown));
        // Being open is not enough, since a countdown started anew could lie above the question.
        // CanReach requires that the accept button can still be selected.
        Assert.True(Stage == EGameType.LocalGame && UIFocus.CanReach(Find("acceptButton")!));
        Press("acceptButton");
        Play.Until(() => UIFightPrepareData.TeamInformation?.Members.Count == 2, what: "the friend's team");
    }

    /// <summary>It stayed, and its yes led nowhere.</summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(false, true)]    // it has waited behind a chest, and comes up as the line does
    public void A_friends_question_outlives_a_gap_in_the_line_only_if_the_friend_still_waits(bool stillWaits, bool isBusy)
    {
        using var host = LogInWithTeam();
        if (isBusy) Stay("an open chest");
        host.Send(new InvitePlayerRequest { Account = Me });
        // Behind the chest the question is not shown. A toast with the host's name is the only
        // sign that the invitation has arrived, so the busy case waits for that instead of the
        // view.
        if (isBusy) Play.Until(() => Toast.Contains(host.Role.Name, StringComparison.Ordinal), what: "the news");
        else Await(UINames.UIMatchInvite, "acceptButton");
        // Remembered before the line goes mute. A different token later means that the client has
        // been let into the lobby anew.
        var token = UICommonData.ReconnectToken;
        Server.Mute(Me);
        // The host leaves while the player's line is mute, so the client has to learn after the
        // reconnection that the invitation is void.
        if (!stillWaits) host.Ask<ExitTeamResponse>(new ExitTeamRequest());
        Play.Until(() => UICommonData.ReconnectToken != token, what: "the lobby");
        // Closing the chest right after the reconnection lets the held-back question come up at
        // the moment when the client finds out whether it still stands.
        if (isBusy) UIViewManager.Instance.DestroyUI(UINames.UIShopChestDetail);
        Play.For(4);
        // One check for all rows. For (false, true) the news came, the host left during the gap
        // and the chest was closed, and after four seconds no question may be open. For (true,
        // false) it must still be there.
        Assert.Equal(stillWaits, IsOpen(UINames.UIMatchInvite));
    }

    /// <summary>It was swept away, and the friend waited in vain.</summary>
    [Theory]
    [InlineData("a team of their own")]
    [InlineData("a room of their own")]
    public void Company_of_ones_own_that_opens_as_a_friend_asks_leaves_the_question_in_front(string place)
    {
        using var host = LogInWithTeam();
        host.Send(new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        // The player's own team or room is requested after the question is up, so its page opens
        // on top of an invitation that is still unanswered.
        Stay(place); // pressed just before
        Play.Until(() => IsOpen(UINames.UIMatchTeam) || IsOpen(UINames.UIMatchRoom), what: place);
        // Two seconds are all the question gets to be back in front after the other page has
        // opened.
        Await(UINames.UIMatchInvite, "acceptButton", seconds: 2);
        Press("acceptButton");
        // A team of the player's own would count one member. Two means the host's team, also for
        // the row where the player had just opened a room.
        Play.Until(() => UIFightPrepareData.TeamInformation?.Members.Count == 2, what: "the friend's team");
    }

    [Fact]
    public void A_search_that_begins_as_a_friend_asks_leaves_the_question_in_front()
    {
        Server.Knobs.IsOnline = true;
        using var host = LogInWithTeam();
        host.Send(new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        // Sent straight to the lobby, because the question already lies over the buttons that
        // would start a search.
        Lobby.Send(new MatchRoomRequest { Type = WarType.Rank }); // pressed just before
        Play.Until(() => IsOpen(UINames.UIMatchCountdown), what: "the search");
        // One more frame, so that the focus has taken the newly opened countdown into account
        // before it is asked what can be reached.
        Loop.Tick();
        Assert.True(UIFocus.CanReach(Find("acceptButton")!));
    }

    /// <summary>
    /// Rows of moment, isToRoom and isInTime. Each kind of company gets two moments in which a yes
    /// still counts and three in which it comes too late, which makes ten rows. A new moment needs
    /// a branch in Lead, or it falls through to the start of a match.
    /// </summary>
    public static TheoryData<string, bool, bool> HostsMoments()
    {
        var moments = new TheoryData<string, bool, bool>();
        foreach (var isToRoom in (bool[])[false, true])
        {
            foreach (var moment in (string[])["waits", "is away for a moment"]) moments.Add(moment, isToRoom, true);
            foreach (var moment in (string[])["has no place left", "begins", "begins against robots"]) moments.Add(moment, isToRoom, false);
        }
        return moments;
    }

    [Theory]
    [MemberData(nameof(HostsMoments))]
    public void A_yes_leads_to_the_friend_and_who_comes_too_late_reads_so(string moment, bool isToRoom, bool isInTime)
    {
        // Lead sends the same request for "begins" and "begins against robots". This switch is the
        // only difference between them, and it has to be set before the host starts.
        Server.Knobs.IsOnline = moment != "begins against robots";
        using var host = LogIn();
        if (isToRoom) host.Ask<CreateRoomResponse>(new CreateRoomRequest());
        else host.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        host.Send(isToRoom ? new InvitePlayerForRoomRequest { Account = Me } : new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");

        Lead(host, moment, isToRoom);
        // With "has no place left" the question is still open and the yes is turned down
        // afterwards, so the button has to be pressed there too.
        if (isInTime || moment == "has no place left") Press("acceptButton"); // whoever begins takes the question back
        // In time, the host's page has to open. Too late, some toast has to say so, whatever its
        // words.
        Play.Until(() => isInTime ? IsOpen(isToRoom ? UINames.UIMatchRoom : UINames.UIMatchTeam) : Toast != "", what: "an answer");
        Assert.False(IsOpen(UINames.UIMatchInvite));
        // Whoever came too late must not be left half inside: the stage is the lobby again, and
        // neither a team nor a room is remembered.
        if (!isInTime) Assert.Equal((EGameType.Lobby, false), (Stage, UIFightPrepareData.TeamInformation is not null || UIFightPrepareData.RoomInformation is not null));
    }

    /// <summary>
    /// Brings the host into the given moment after the question is open on the player's side. The
    /// Ask and Hear calls wait, so the places are taken when this returns, while the match at the
    /// end is only requested.
    /// </summary>
    void Lead(Guest host, string moment, bool isInRoom)
    {
        if (moment == "waits") return;
        if (moment == "is away for a moment")
        {
            // The host is away for one second when the yes is given, and the invitation has to
            // survive that. How long it may last is tried in
            // An_invitation_ends_when_its_host_is_no_longer_there.
            Server.Cut(host.Account.account);
            Play.For(1);
            return;
        }
        if (moment == "has no place left")
        {
            // A room is filled with robots on seats 1 to 5 beside the host. A team is filled with
            // the first two of the player's own friend list.
            if (isInRoom) foreach (int seat in (int[])[1, 2, 3, 4, 5]) host.Ask<AddRobotResponse>(new AddRobotRequest { Position = seat });
            else foreach (var friend in UIPlayerData.FriendData.GetFriendList().Take(2))
            {
                host.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = friend.Account });
                // Waits for the change of the team after each invitation, before the next friend
                // is asked or the player says yes.
                host.Hear<TeamChangeNotify>();
            }
            return;
        }
        // Reached by both moments that begin a match. The question is not pressed after this,
        // because the start itself withdraws it.
        host.Send(new MatchRoomRequest { Type = isInRoom ? WarType.Default : WarType.Rank });
    }

    /// <summary>The player is where they are when a friend's question comes: they can say yes, or the friend reads why not.</summary>
    [Theory]
    [InlineData("the shop", true)]
    [InlineData("a search for rivals", true)]
    [InlineData("a team of their own", true)]
    [InlineData("a room of their own", true)]
    [InlineData("rivals to agree to", false)]
    [InlineData("the choice of puppets", false)]
    [InlineData("a match that loads", false)]
    [InlineData("a fight", false)]
    [InlineData("a match elsewhere", false)]
    [InlineData("the results", true)]
    [InlineData("practice", true)]
    [InlineData("a lesson once more", true)]
    [InlineData("a party for one", true)]
    [InlineData("an open chest", true)]
    [InlineData("the choice of an arena", true)]
    [InlineData("a lost line", true)]
    [InlineData("a window put away", true)]
    public void A_friend_who_asks_is_joined_or_hears_why_not(string place, bool canCome)
    {
        // Set before Stay, since it decides how the quick start goes on. "A match elsewhere" keeps
        // it on, while the loading match, the fight and the results are played with it off.
        Server.Knobs.IsOnline = place is not ("a match that loads" or "a fight" or "the results");
        using var host = LogInWithTeam();
        Stay(place);
        host.Send(new InvitePlayerRequest { Account = Me });
        if (canCome)
        {
            // In these places the question is held back: first a toast names the host, then the
            // player leaves by the way that belongs to the place, and only after that
            // UIMatchInvite opens. In the other places where they can come, it opens at once.
            if (place is "the results" or "practice" or "a lesson once more" or "a party for one" or "an open chest" or "the choice of an arena")
            {
                Play.Until(() => Toast.Contains(host.Role.Name, StringComparison.Ordinal), what: "the news");
                if (place == "practice") LeavePractice();
                else if (place == "a lesson once more") LessonFlow.Leave();
                else if (place == "a party for one") LeaveParty();
                else if (place == "an open chest") UIViewManager.Instance.DestroyUI(UINames.UIShopChestDetail);
                else if (place == "the choice of an arena") Hand.Tap(Key.Escape);
                else LeaveResults("_againButton"); // the friend comes before another match
            }
            Await(UINames.UIMatchInvite, "acceptButton");
            // The line goes mute between question and answer, so the yes has to reach the lobby
            // over the next line. That is why the wait below is given 60 seconds.
            if (place == "a lost line") Server.Mute(Me);
            // Takes back the Pause(true) from Stay. The question had to open while the window was
            // still put away.
            if (place == "a window put away") SceneTree.Pause(false);
            Press("acceptButton");
            Play.Until(() => UIFightPrepareData.TeamInformation?.Members.Count == 2 && IsOpen(UINames.UIMatchTeam), 60, "the team");
        }
        else
        {
            // The host reads the player's name in the refusal, and it comes without anybody having
            // pressed anything on this side.
            Assert.Equal(UIPlayerData.BaseData.UserName, host.Hear<RefuseInviteNotify>(5).RoleName);
            Assert.False(IsOpen(UINames.UIMatchInvite));
        }
    }

    /// <summary>The friend waited for an answer to what nobody had read.</summary>
    [Fact]
    public void A_question_on_a_dead_line_comes_on_the_next_one()
    {
        using var host = LogInWithTeam();
        Server.Mute(Me);
        // The lobby accepts the invitation although the player's line is already mute. Code 0
        // tells the host that it is on its way, so the client must show it later.
        Assert.Equal(0, host.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = Me }).Code);
        // The client first has to notice the dead line and log in again, hence the long limit.
        Await(UINames.UIMatchInvite, "acceptButton", seconds: 40);
        Press("acceptButton");
        Play.Until(() => UIFightPrepareData.TeamInformation?.Members.Count == 2, what: "the team");
    }

    /// <summary>The lobby knows a player as soon as they are at its door, long before they see anything.</summary>
    [Fact]
    public void Who_is_asked_while_they_come_in_can_answer_or_the_friend_hears_no()
    {
        using var host = LogInWithTeam();
        SceneMgr.Instance.ReturnToAccount();
        Play.Until(() => !NetworkManager.Instance.IsLogin, what: "the way out");
        // IsLogin has to be seen false first, or the old login would satisfy this wait. From here
        // the lobby knows the player, while the lobby page is not open yet.
        Play.Until(() => NetworkManager.Instance.IsLogin, what: "the door");
        Assert.Equal(0, host.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = Me }).Code);
        AwaitLobby();
        Play.For(1);
        // Both outcomes are right: an open question, or a refusal that reaches the host within
        // five seconds. Silence on both sides is what must not happen.
        if (!IsOpen(UINames.UIMatchInvite)) host.Hear<RefuseInviteNotify>(5);
    }

    static void LeavePractice()
    {
        Play.Until(() => IsOpen(UINames.UIFightLocalPractice), what: "practice");
        // Clicks the first button found beneath the practice view, so a button put before the door
        // there would be clicked instead.
        SceneTree.FindAny<UIFightLocalPractice>()!.Owner.GetInChildren<UIButton>()!.Click(); // the door
        Await(UINames.UIMessageBox, "rightButton");
        Press("rightButton");
    }

    /// <summary>Over the poster and the next choice of puppets, where nobody is sent away yet.</summary>
    static void LeaveParty()
    {
        // Leaves through the fight controller, without the settings and their confirmation. The
        // poster and the choice of puppets follow by themselves.
        SceneTree.FindAny<FightController>()!.Leave();
        Await("UIMessageBoxPoster", "anywhere");
        Press("anywhere");
        AwaitPartyChoice();
        // At this choice the question is still held back, but a toast must be up. Only the back
        // button returns to where UIMatchInvite may open.
        Assert.NotEqual("", Toast);
        Press("backButton");
    }

    /// <summary>
    /// The view alone is not enough: its UIChoose part has to be active as well. IsOpen is checked
    /// first, so FindAny is only used once the view exists.
    /// </summary>
    static void AwaitPartyChoice() => Play.Until(() => IsOpen(UINames.UIMainChoose) && SceneTree.FindAny<UIMainChoose>()!.UIChoose.Active, what: "the choice for the party");

    /// <summary>
    /// Brings the player to the place with the given name. The switch takes the first step, the
    /// conditions below lead further along the way of a match, and half a second at the end lets
    /// things settle. A name without a case of its own presses the quick start, so a new place
    /// outside a match needs its own case.
    /// </summary>
    static void Stay(string place)
    {
        switch (place)
        {
            case "a party for one":
                UIViewManager.Instance.OpenUI(UINames.UIFightChoose);
                Loop.Tick();
                Press("soloButton");
                AwaitPartyChoice();
                Press("playButton");
                Play.Until(() => UIFightData.GameState == GameManager.GameState.Combat, what: place);
                break;
            case "the shop": UIViewManager.Instance.OpenUI(UINames.UIShop); break;
            // Only the request goes out here, as for the team below. Callers that need the page
            // wait for it themselves.
            case "a room of their own": Lobby.Send(new CreateRoomRequest()); break;
            case "the choice of an arena":
                Lobby.Send(new CreateRoomRequest());
                Await(UINames.UIMatchRoom, "_sceneChangeButton");
                Press("_sceneChangeButton");
                break;
            case "a team of their own": Lobby.Send(new CreateTeamRequest { Type = WarType.Rank }); break;
            case "practice":
                UIViewManager.Instance.OpenUI(UINames.UIFightChoose);
                SceneTree.FindAny<UIFightChoose>()!.OnClickExercise();
                break;
            case "a lesson once more":
                // Written before the lesson is entered, so that the player counts as somebody with
                // ranked wins who repeats a lesson, not as a newcomer in their first.
                UIPlayerData.BaseData.BattleTimesDic[(int)WarType.Rank] = new() { WinTimes = 7 };
                LessonFlow.Enter(1);
                Play.Until(() => UIFightData.Kind == MatchKind.Lesson, what: "the lesson");
                break;
            case "an open chest":
                ((UIShopChestDetail)UIViewManager.Instance.OpenUI(UINames.UIShopChestDetail)!).Open(UsualChest, [new("item", ItemStaticData.GameCoinID, 44)]);
                break;
            case "a window put away": SceneTree.Pause(true); break;
            case "a lost line": UIViewManager.Instance.OpenUI(UINames.UISocialization); break; // that asks again when the line is back
            // All places on the way to a match start here: the search, the rivals, the choice, the
            // loading, the fight and the results.
            default: Press("quickStartObject"); break;
        }
        if (place == "a search for rivals") Play.Until(() => IsOpen(UINames.UIMatchCountdown), what: place);
        // "Rivals to agree to" stops at this window with the button unpressed, while "the choice
        // of puppets" goes on from it.
        if (place is "rivals to agree to" or "the choice of puppets") Await(UINames.UIMatchConfirm, "_okButton");
        if (place == "the choice of puppets")
        {
            Press("_okButton");
            Play.Until(() => IsOpen(UINames.UISelectRole), what: place);
        }
        if (place is "a match that loads" or "a match elsewhere")
        {
            Await(UINames.UIMatchConfirm, "_okButton");
            Press("_okButton");
            TakePuppet();
            // Both have agreed and taken a puppet. One stops as soon as the loading page is open,
            // the other waits until the stage itself has become Fight.
            if (place == "a match elsewhere") Play.Until(() => Stage == EGameType.Fight, what: place);
            else Play.Until(() => IsOpen(UINames.UIFightLoading), what: place);
        }
        if (place == "a fight") AwaitFight(60);
        if (place == "the results")
        {
            EndFight();
            Await(UINames.UIRankChange, "_background");
        }
        Play.For(0.5);
    }

    /// <summary>The note about it was gone after four seconds.</summary>
    [Fact]
    public void The_table_after_a_match_names_a_friend_as_long_as_they_wait()
    {
        using var host = LogInWithTeam();
        Stay("the results");
        // Opened by hand over the results, so that the table is there before the invitation
        // arrives and has to take it up while it is shown.
        var table = (UIFightRankResult)UIViewManager.Instance.OpenUI(UINames.UIFightRankResult)!;
        host.Send(new InvitePlayerRequest { Account = Me });
        Play.Until(() => table.waitsBox.Active && table.waitsText.Text.Contains(host.Role.Name, StringComparison.Ordinal), what: "the friend's name");
        // The host gives up their team, and with it the invitation. The box has to stay until then
        // and go without a press.
        host.Send(new ExitTeamRequest());
        Play.Until(() => !table.waitsBox.Active, what: "the end of their patience");
    }

    [Fact]
    public void Whose_match_with_others_begins_while_a_friend_asks_has_said_no()
    {
        Server.Knobs.IsOnline = true;
        using var host = LogInWithTeam();
        Press("quickStartObject");
        Play.Until(() => Stage == EGameType.MatchRankSolo, what: "the search");
        host.Send(new InvitePlayerRequest { Account = Me });
        Play.Until(() => IsOpen(UINames.UIMatchInvite), what: "the invitation");
        // PreMatch is filled when rivals have been found, and the game id that the next line needs
        // belongs to them.
        Play.Until(() => UIFightPrepareData.PreMatch is not null, what: "the rivals");
        // The yes goes to the rivals while the friend's question is still unanswered. That counts
        // as a no to the friend, who has to hear it once the match comes about.
        Lobby.Send(new ReadyForRoomRequest { GameId = UIFightPrepareData.GameID, Ok = true });
        Assert.Equal(UIPlayerData.BaseData.UserName, host.Hear<RefuseInviteNotify>(60).RoleName);
        Assert.False(IsOpen(UINames.UIMatchInvite));
    }

    [Fact]
    public void Whoever_is_asked_by_a_friend_answers_them_and_a_stranger_from_before_hears_no()
    {
        using var first = LogIn();
        using var second = LogIn();
        // Makes the second guest a friend. The first stays a stranger, and only the friend's
        // question may take the place of one that is already open.
        Lobby.Send(new AcceptFollowApplyRequest { Account = second.Account.account });
        // One invites to a team and the other to a room, so the page that opens at the end tells
        // whose invitation was accepted.
        first.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        second.Ask<CreateRoomResponse>(new CreateRoomRequest());
        first.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        Assert.Equal(0, second.Ask<InvitePlayerForRoomResponse>(new InvitePlayerForRoomRequest { Account = Me }).Code);
        // The stranger's question was replaced without a press, and they must be told so instead
        // of waiting.
        Assert.Equal(UIPlayerData.BaseData.UserName, first.Hear<RefuseInviteNotify>().RoleName);
        Play.Until(() => UICommonData.InviteInfo?.RoleName == second.Role.Name, what: "the second question");
        Press("acceptButton");
        Play.Until(() => IsOpen(UINames.UIMatchRoom), what: "the room");
        // The yes must not be mixed up with the refusal of the older question: the friend never
        // hears a no.
        Assert.Empty(second.All<RefuseInviteNotify>());
    }

    /// <summary>A new fan's question hid it, and the match went by.</summary>
    [Fact]
    public void Rivals_who_are_found_come_before_whatever_else_is_open()
    {
        // Stands in for anything that happens to be open when rivals are found, here the question
        // of a new follower.
        UIMessageBoxFollow.Show(new SocialUserInfo { Account = "QR1", Name = "Plop" }, null);
        Press("quickStartObject");
        Await(UINames.UIMatchConfirm, "_okButton");
        Loop.Tick();
        Assert.True(UIFocus.CanReach(Find("_okButton")!));
    }

    /// <summary>Two friends ask at once, and the answer to the first crosses the question of the second.</summary>
    [Fact]
    public void An_answer_to_an_older_question_leaves_the_new_one_open()
    {
        using var host = LogInWithTeam();
        host.Send(new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        // Accept is left at false, so this is a no to an id that belongs to no open question. The
        // lobby's reply to it must not close the one that is up.
        Lobby.Send(new AnswerTeamInviteRequest { InviteId = "the one before" });
        Loop.Run(1);
        Press("acceptButton");
        // The guest's page has the cancel button where a leader waits for _startMatchButton, so
        // this also shows that the player joined as a member.
        Await(UINames.UIMatchTeam, "_cancelButton");
    }

    /// <summary>It lay behind the settings, and the friend waited.</summary>
    [Fact]
    public void A_friends_question_comes_before_whatever_else_is_open()
    {
        using var host = LogInWithTeam();
        UIViewManager.Instance.OpenUI(UINames.UIMessageBoxSetting);
        host.Send(new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        Loop.Tick();
        Assert.True(UIFocus.CanReach(Find("acceptButton")!));
        Press("acceptButton");
        Await(UINames.UIMatchTeam, "_cancelButton");
        // The settings that were open beneath the question must not lie over the team page after
        // the yes.
        Assert.False(IsOpen(UINames.UIMessageBoxSetting));
    }

    /// <summary>Hasty keys ticked it, B closed the question, and friends asked in vain.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_who_presses_not_now_wants_no_more_questions(bool isPressed)
    {
        using var host = LogIn();
        using var other = LogIn();
        // The second guest gets the same friendship and a team too, so a refused invitation
        // further down can only come from the player's wish.
        foreach (var friend in (Guest[])[host, other])
        {
            Lobby.Send(new AcceptFollowApplyRequest { Account = friend.Account.account });
            friend.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        }
        host.Send(new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "refuseButton");
        // Ticked in both rows. The difference lies only in how the question is closed: by the
        // refuse button or by Escape.
        SceneTree.FindAny<UIMatchInvite>()!._refuseToggle.IsTicked = true;
        if (isPressed) UIFocus.Select(Find("refuseButton"));
        Hand.Tap(isPressed ? Key.Enter : Key.Escape);
        host.Hear<RefuseInviteNotify>(5);
        // The host hears a no either way. Pressed, the lobby turns the next friend away with a
        // code other than 0; closed by Escape, the tick is ignored and the code is 0.
        Assert.Equal(isPressed, other.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = Me }).Code != 0);
    }

    [Theory]
    [InlineData(false, "leaves")]
    [InlineData(false, "stays away")]
    [InlineData(false, "goes to somebody else")]
    [InlineData(true, "leaves")]
    [InlineData(true, "stays away")]
    [InlineData(true, "goes to somebody else")]
    public void An_invitation_ends_when_its_host_is_no_longer_there(bool isToRoom, string end)
    {
        using var host = LogIn();
        using var other = LogIn();
        foreach (var guest in (Guest[])[host, other])
        {
            if (isToRoom) guest.Ask<CreateRoomResponse>(new CreateRoomRequest());
            else guest.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        }
        host.Send(Invite(Me));
        Await(UINames.UIMatchInvite, "acceptButton");

        if (end == "leaves") host.Send(isToRoom ? new LeaveRoomRequest() : new ExitTeamRequest());
        else if (end == "stays away")
        {
            Server.Cut(host.Account.account);
            // Twenty seconds without the host are still no end. The wait further down then sees
            // the question close once the lobby gives them up.
            Loop.Run(20);
            Assert.True(IsOpen(UINames.UIMatchInvite), "The host could still come back");
        }
        else
        {
            // The host accepts an invitation from the second guest and so leaves the company the
            // player was invited to. The host's own Hear has to supply the id.
            other.Send(Invite(host.Account.account));
            if (isToRoom) host.Send(new AnswerRoomInviteRequest { InviteId = host.Hear<InvitePlayerForRoomNotify>().InviteId, Accept = true });
            else host.Send(new AnswerTeamInviteRequest { InviteId = host.Hear<InvitePlayerNotify>().InviteId, Accept = true });
        }
        Play.Until(() => !IsOpen(UINames.UIMatchInvite), what: "its end");
        // The question may not just vanish: a toast has to name the host.
        Play.Until(() => Toast.Contains(host.Role.Name, StringComparison.Ordinal), what: "the reason");

        IMessage Invite(string account) => isToRoom ? new InvitePlayerForRoomRequest { Account = account } : new InvitePlayerRequest { Account = account };
    }

    /// <summary>Who asks the player to join.</summary>
    Guest LogInWithTeam()
    {
        // The caller owns the guest and disposes of them. The host is alone in the team, which is
        // why the tests take a count of two as proof that the player has joined.
        var host = LogIn();
        host.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        return host;
    }

    static void LetAsk(Guest host)
    {
        // The host must already have a team. Returns once the question is open, so the caller's
        // next keys fall upon it.
        host.Send(new InvitePlayerRequest { Account = Me });
        Play.Until(() => IsOpen(UINames.UIMatchInvite), what: "the question");
    }
}
