/*
 * Disturbs the link to the lobby on the way into, during and after a match, and checks where the
 * player ends up and what they are told. Server.Cut breaks the connection, Server.Mute leaves it
 * standing but silent, Restart takes the lobby away and runs the given action meanwhile, and the
 * knobs LoseNext and RefuseNext strike a single request. A changed ReconnectToken is the sign that
 * the client has found the lobby again, so tests read it before the trouble starts. GoTo, Follow
 * and EnterOwnFight lead to the place where it does.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;
using Knockabout.Engine.Ui;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>Whatever goes wrong on the way into a match, the player hears why and can go on.</summary>
public sealed class FlowTroubleTests : FlowGame
{
    /// <summary>
    /// Runs after the base constructor, when the player is already in the lobby. Tests about robots
    /// set the knob back to false before they start a match.
    /// </summary>
    public FlowTroubleTests() => Server.Knobs.IsOnline = true;

    /// <summary>
    /// The solo stages that GoTo can reach, used by two theories: one breaks the line, the other
    /// silences it.
    /// </summary>
    public static TheoryData<EGameType> Stages =>
        [EGameType.Lobby, EGameType.MatchRankSolo, EGameType.MatchConfirmRankSolo, EGameType.SelectRole];

    [Theory]
    [MemberData(nameof(Stages))]
    public void A_lost_connection_brings_the_player_back_to_the_same_stage(EGameType stage)
    {
        // The search has to last longer than the way back, or the stage would have moved on by
        // itself before it is compared.
        Server.Knobs.MatchSeconds = 12;
        GoTo(stage);
        // Read before the cut. Afterwards it could be the new token already, and the wait below
        // would never end.
        var token = UICommonData.ReconnectToken;
        Server.Cut(Me);
        Play.Until(() => UICommonData.ReconnectToken != token, what: "the lobby");
        Assert.Equal(stage, Stage);
        // The stage is right first and its screen follows, so a few frames pass before the screen
        // is checked.
        Loop.Run(0.2);
        Assert.True(IsOpen(ScreenOf(stage)));
    }

    /// <summary>This machine woke up and took it for next year. Its letters were too old then, and the lobby delivers each only once.</summary>
    [Fact]
    public void Letters_with_gifts_are_still_there_when_this_machines_clock_went_wrong_without_a_line()
    {
        // Single also makes sure that a new player has exactly one letter; otherwise the test
        // would follow an arbitrary one.
        var letter = Assert.Single(UIPlayerData.MailData.playerMailList).mailID;
        var token = UICommonData.ReconnectToken;
        Server.Cut(Me);
        // The clock is moved once the line is down, so nothing from the lobby can set it right
        // before the client comes back.
        Play.Until(() => !NetworkManager.Instance.IsConnected, what: "the cut");
        LobbyTime.ServerTime = LobbyTime.ServerTime.AddYears(1); // as our own clock would make it
        Play.Until(() => UICommonData.ReconnectToken != token, what: "the lobby");
        Loop.Run(1);
        Assert.NotNull(UIPlayerData.MailData.GetMailByID(letter));
        // The year has to be gone again as well: the time is back within a minute of the real one.
        Assert.InRange(LobbyTime.Now, Clock.Now.AddMinutes(-1), Clock.Now.AddMinutes(1));
    }

    /// <summary>The screen is made anew when the line is back, and what the others have chosen may come at that very moment.</summary>
    [Fact]
    public void A_choice_that_is_told_together_with_the_way_back_is_seen()
    {
        GoTo(EGameType.SelectRole);
        Loop.Run(0.1);
        UIViewManager.Instance.ClearUI();
        UIViewManager.Instance.OpenUI(UINames.UISelectRole);
        // No frame passes between opening the screen and the event, so the screen must be
        // listening as soon as OpenUI returns.
        UIEvents.OnPlayerSelectRole?.Invoke(Me, UIPlayerData.BaseData.ShowPuppet, true);
        // The player's own choice was told as final, so the button must be locked.
        Assert.False(Find("okButton")!.Interactable);
    }

    [Theory]
    [InlineData(WarType.Rank, "Select_GreatHalf")]
    [InlineData(WarType.RankNoviciate, "Select_GreatHalf")]
    [InlineData(WarType.Bomb, "Select_Great")]
    public void The_choice_of_puppets_tells_how_full_great_skills_are_at_first(WarType type, string text)
    {
        GoTo(EGameType.SelectRole);
        UIPlayerData.BaseData.BattleTimesDic[(int)WarType.Rank] = new() { WinTimes = 7 };
        UISinglePlayerData.Forget();
        // The match at hand is a ranked one. Its kind is changed in the client alone and the
        // screen is made anew, which spares the way into a Bomb match.
        UIFightPrepareData.SetViewFightType(type);
        UIViewManager.Instance.ClearUI();
        UIViewManager.Instance.OpenUI(UINames.UISelectRole);
        Assert.Equal(UITexts.Say(text), SceneTree.FindAny<UISelectRole>()!.skillKind.Text);
    }

    [Fact]
    public void A_search_counts_on_after_a_lost_connection()
    {
        Server.Knobs.MatchSeconds = 12;
        GoTo(EGameType.MatchRankSolo);
        // Long enough for the countdown to have left 00:00 well behind before the line breaks.
        Loop.Run(4.5);
        var token = UICommonData.ReconnectToken;
        Server.Cut(Me);
        Play.Until(() => UICommonData.ReconnectToken != token, what: "the lobby");
        Loop.Run(0.1);
        // Read a tenth of a second after the return, when a count that had begun anew would still
        // show 00:00.
        Assert.NotEqual("00:00", SceneTree.FindAny<UIMatchCountdown>()?._countdownText.Text);
    }

    /// <summary>Or the leader couldn't begin, though everybody is ready.</summary>
    [Fact]
    public void A_team_shows_what_has_changed_while_the_connection_was_gone()
    {
        using var friend = LogIn();
        UIFightPrepareData.FightType = WarType.Rank;
        Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
        Await(UINames.UIMatchTeam, "_startMatchButton");
        Lobby.Send(new InvitePlayerRequest { Account = friend.Account.account });
        friend.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = friend.Hear<InvitePlayerNotify>().InviteId, Accept = true });
        // The friend has to be in the team before the line goes silent, so that being ready is the
        // one change the client misses.
        Play.Until(() => UIFightPrepareData.TeamInformation?.Members.Count == 2, what: "the friend");
        var token = UICommonData.ReconnectToken;
        // Muted before the friend gets ready: the client can learn of it only from what the lobby
        // tells after the return.
        Server.Mute(Me);
        friend.Send(new SetTeamReadyRequest { Ready = true });
        Play.Until(() => UICommonData.ReconnectToken != token, what: "the lobby");
        // One second instead of 40: the button has to work with the state that came with the
        // return, not with some later news.
        Await(UINames.UIMatchTeam, "_startMatchButton", seconds: 1);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nobody_waits_for_a_yes_of_whoever_comes_back_to_the_team_unless_they_wanted_it_so(bool isReady)
    {
        using var leader = LogIn();
        Follow(leader);
        // Asks what the leader is told, because that decides whether they can begin, whatever the
        // player's own screen shows.
        void AwaitReady(bool isOn) => Play.Until(() => leader.Hear<TeamChangeNotify>().Team.Members.Any(member => member.Account == Me && member.Ready == isOn), what: $"ready: {isOn}");
        // Whoever accepts an invitation counts as ready, so the other case has to take it back
        // first.
        AwaitReady(true);
        if (!isReady)
        {
            Press("_cancelButton");
            AwaitReady(false);
        }
        var token = UICommonData.ReconnectToken;
        Server.Cut(Me);
        // While the line is gone the lobby itself takes them for not ready, in both cases.
        AwaitReady(false);
        Play.Until(() => UICommonData.ReconnectToken != token, what: "the lobby");
        // The yes comes back without a press, but just for those who had given it.
        if (isReady) AwaitReady(true);
        else
        {
            // Leaves a second for a wrong yes to arrive before the last word to the leader is
            // read. The leader made the team, so the player is the second member.
            Loop.Run(1);
            Assert.False(leader.Last<TeamChangeNotify>().Team.Members[1].Ready);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // and the lobby wants a new login
    public void Whose_team_ends_while_the_connection_is_gone_reads_it_afterwards(bool isForLong)
    {
        using var leader = LogIn();
        Follow(leader);
        // Silenced before the leader goes, so that the news of the end can't reach the player in
        // the usual way.
        Server.Mute(Me);
        leader.Ask<ExitTeamResponse>(new ExitTeamRequest());
        // Goes through the whole login instead of finding the same lobby again; the news has to
        // survive that too.
        if (isForLong) SceneMgr.Instance.ReturnToAccount();
        // 60 seconds, because the client must first notice that nothing comes any more.
        Play.Until(() => !IsOpen(UINames.UIMatchTeam), 60, "the lobby");
        Play.Until(() => Toast == UITexts.Say("Team_Gone"), 10, "the news"); // she may have led it herself, and it goes on without her
    }

    /// <summary>They had eyes for their line alone, and stood in the lobby without a word.</summary>
    [Fact]
    public void Whose_team_ends_while_they_write_can_look_up_and_read_it_and_write_on_in_the_next_one()
    {
        using var leader = LogIn();
        Follow(leader);
        UIViewManager.Instance.OpenUI(UINames.UIChat);
        Loop.Tick();
        // Text in the field that is not sent: this is the line that the player has eyes for.
        Field().Insert("Wait for m");
        leader.Ask<ExitTeamResponse>(new ExitTeamRequest());
        Play.Until(() => !IsOpen(UINames.UIMatchTeam), what: "the lobby");
        // The words must still be on the screen five seconds after the team has gone, for somebody
        // who looks up late.
        Play.For(5);
        Assert.Equal(UITexts.Say("Team_Dissolve"), Toast);

        Follow(leader);
        UIViewManager.Instance.OpenUI(UINames.UIChat);
        Loop.Tick();
        // The unfinished line is kept through the end of one team and stands in the chat of the
        // next.
        Assert.Equal("Wait for m", Field().Text);

        static UIInput Field() => SceneTree.FindAny<UIChat>()!.chatInputField;
    }

    /// <summary>
    /// Brings the player into the leader's team as a ready member, for which _cancelButton is the
    /// sign. The team is asked for and answered before the invitation goes out, since there is
    /// nothing to invite to until then.
    /// </summary>
    static void Follow(Guest leader)
    {
        leader.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        leader.Send(new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        Press("acceptButton");
        Await(UINames.UIMatchTeam, "_cancelButton");
    }

    /// <summary>The connection stands, but nothing comes through it any more.</summary>
    [Theory]
    [MemberData(nameof(Stages))]
    public void A_silent_lobby_is_left_and_found_again(EGameType stage)
    {
        GoTo(stage);
        var token = UICommonData.ReconnectToken;
        Server.Mute(Me);
        Play.Until(() => UICommonData.ReconnectToken != token, what: "the lobby");
        // The token changes before the waiting overlay closes, and the overlay must be gone for
        // the screens below it to be of use.
        Play.Until(() => !SyncMessageWaitingManager.Instance.IsOpen, what: "the overlay to go");
        // A match goes on while the player hears nothing. Whoever is at the choice of puppets or
        // beyond finds results between them and the lobby; from earlier stages the way is free.
        if (FlowStage.PhaseOf(Stage) >= FlowPhase.Pick) LeaveResults();
        AwaitLobby();
    }

    [Fact]
    public void Another_machine_with_the_same_ticket_is_told_and_the_player_can_come_back()
    {
        using var other = TakePlace();
        // A change of network is no reason to log in again: for five seconds the client must not
        // take the place back by itself.
        Reachability.Pretended = NetworkReachability.MobileData;
        Loop.Run(5);
        // Pretended is static and would stay set for the tests that follow.
        Reachability.Pretended = null;
        other.Ask<SyncTimeResponse>(new SyncTimeRequest()); // which only those hear who still have their place
        Press("rightButton");
        Play.Until(() => IsOpen(UINames.UILogin), what: "the login");
        AwaitLobby();
    }

    /// <summary>The way into a match against robots goes on by itself, and its end waits for the lobby.</summary>
    [Fact]
    public void Whoever_loses_their_place_on_the_way_into_a_match_can_still_come_back()
    {
        Server.Knobs.IsOnline = false;
        // LocalGame is the stage right after the start of a match against robots, before puppets
        // are chosen.
        GoTo(EGameType.LocalGame);
        using var other = TakePlace();
        // Nothing is pressed on the way, so the confirmation and the choice of puppets have to run
        // out by themselves; hence 90 seconds.
        AwaitFight(seconds: 90);
        // One second, because the box that TakePlace has seen must still be open and not come up
        // anew.
        Await(UINames.UIMessageBox, "rightButton", seconds: 1);
        Press("rightButton");
        Play.Until(() => IsOpen(UINames.UILogin), what: "the login");
        AwaitLobby();
    }

    [Fact]
    public void A_connection_that_breaks_at_the_end_of_the_login_still_leads_into_the_lobby()
    {
        // The login gets as far as asking for the state, and that question is lost, so the cut
        // below falls into its last step.
        Server.Knobs.LoseNext(nameof(SyncStateRequest));
        SceneMgr.Instance.ReturnToAccount();
        // First the old login has to end. Without this wait the next one would be satisfied at
        // once by the login that is just being given up.
        Play.Until(() => !NetworkManager.Instance.IsLogin);
        Play.Until(() => NetworkManager.Instance.IsLogin);
        Loop.Run(0.5);
        Server.Cut(Me);
        AwaitLobby();
    }

    [Fact]
    public void A_new_language_begins_at_the_login_and_ends_in_the_lobby()
    {
        UICommonData.IsConnectingGameServer = true; // in a match elsewhere
        // Setting the language is enough to send the client back to the login, though it believes
        // itself in a match.
        UICommonData.Language = SystemLanguage.ChineseSimplified;
        Play.Until(() => IsOpen(UINames.UILogin), what: "the login");
        AwaitLobby();
        // The mark set above must not outlive the new login, or the player would still count as
        // being in a match.
        Assert.False(NetworkManager.IsInOnlineMatch);
        Assert.True(UITexts.IsChinese);
    }

    /// <summary>
    /// Two refusals of the same request: 111 opens a box of its own, 203 gives a passing line.
    /// </summary>
    [Theory]
    [InlineData(nameof(MatchRoomRequest), 111, UINames.UIMessageBoxGetStrength)]
    [InlineData(nameof(MatchRoomRequest), 203, UINames.UIMessageBoxToast)]
    public void A_refused_start_says_why(string request, int code, string answer)
    {
        Server.Knobs.RefuseNext(request, code);
        Press("quickStartObject");
        Play.Until(() => IsOpen(answer));
        Assert.Equal(EGameType.Lobby, Stage);
    }

    [Fact]
    public void A_lost_connection_leaves_the_result_on_the_screen()
    {
        GoTo(EGameType.SelectRole);
        TakePuppet();
        // UIRankChange means that the match is over. The cut comes while it is open, and the
        // return must not sweep it away.
        Await(UINames.UIRankChange, "_background");
        var token = UICommonData.ReconnectToken;
        Server.Cut(Me);
        Play.Until(() => UICommonData.ReconnectToken != token, what: "the lobby");
        LeaveResults();
        AwaitLobby();
    }

    /// <summary>An update was taken back, and the lobby doesn't know it yet.</summary>
    [Fact]
    public void Whose_game_lacks_the_arena_of_a_match_is_back_in_the_lobby()
    {
        // A number for which the client has no arena, whatever the lobby says.
        const int nowhere = 99999;
        (Server.Knobs.Scene, Server.Knobs.IsOnline) = (nowhere, false);
        Press("quickStartObject");
        Play.Until(() => Toast == UITexts.Say("Match_017"), what: "the reason");
        AwaitLobby();
        // The second start shows that the failed one has left nothing behind that would stop a
        // proper match.
        Server.Knobs.Scene = 0;
        Press("quickStartObject");
        TakePuppet();
        AwaitFight();
    }

    [Fact]
    public void A_start_that_is_never_answered_can_be_tried_again()
    {
        Server.Knobs.LoseNext(nameof(MatchRoomRequest));
        Press("quickStartObject");
        // The overlay has to be there right after the press, without waiting for an answer that
        // won't come.
        Assert.True(SyncMessageWaitingManager.Instance.IsOpen);
        Play.Until(() => IsOpen(UINames.UIMessageBoxToast));
        AwaitLobby();
        Press("quickStartObject");
        // The knob lost one request, so the second press gets its answer and the search begins.
        Play.Until(() => IsOpen(UINames.UIMatchCountdown));
    }

    [Fact]
    public void A_next_match_that_the_lobby_never_began_does_not_begin_by_itself_later()
    {
        EnterOwnFight();
        EndFight();
        Server.Knobs.LoseNext(nameof(MatchRoomRequest));
        LeaveResults("_againButton");
        Play.Until(() => IsOpen(UINames.UIMessageBoxToast), what: "the word that it didn't work");
        AwaitLobby();
        // A wish for another match, if it were still kept, could be carried out when the main
        // screen opens. So the screen is destroyed and made anew, and gets half a second to do so.
        UIViewManager.Instance.DestroyUI(UINames.UIMain);
        UIViewManager.Instance.OpenUI(UINames.UIMain);
        AwaitLobby();
        Loop.Run(0.5);
        Assert.False(IsOpen(UINames.UIMatchCountdown));
    }

    [Fact]
    public void Who_is_asleep_when_rivals_are_found_lands_in_the_lobby()
    {
        // The button is never pressed, which is all that being asleep means here.
        GoTo(EGameType.MatchConfirmRankSolo);
        Play.Until(() => IsOpen(UINames.UIMessageBoxToast));
        Assert.Equal(UITexts.Say("Match_014"), Toast);
        AwaitLobby();
        Assert.Equal(EGameType.Lobby, Stage);
    }

    /// <summary>Who chooses a ranked match has a team, which friends may join or not.</summary>
    [Fact]
    public void Who_is_asleep_alone_in_their_team_hears_of_no_others()
    {
        UIFightPrepareData.FightType = WarType.Rank;
        Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
        Await(UINames.UIMatchTeam, "_startMatchButton");
        Press("_startMatchButton");
        Play.Until(() => IsOpen(UINames.UIMessageBoxToast));
        // The same words as for a solo player, who has no others to blame, but the stage is the
        // team's and not Lobby, because the team remains.
        Assert.Equal((UITexts.Say("Match_014"), EGameType.TeamingRank), (Toast, Stage));
    }

    /// <summary>Their tick stayed, and the leader started in vain again and again.</summary>
    [Fact]
    public void Who_sleeps_through_their_teams_bell_is_not_ready_any_more()
    {
        using var leader = SearchInSomebodysTeam();
        // Told to the one who slept, so the name in the sentence is the word for themselves.
        Play.Until(() => Toast == UIUtilities.Say("Match_016", UITexts.Say("Tutorial_MyName")), what: "the reason");
        // _readyButton is offered to members who are not ready; for the ready ones _cancelButton
        // stands there.
        Await(UINames.UIMatchTeam, "_readyButton");
    }

    [Fact]
    public void Whoever_has_heard_the_bell_reads_who_of_their_team_has_not()
    {
        using var leader = SearchInSomebodysTeam();
        Await(UINames.UIMatchConfirm, "_okButton");
        Press("_okButton");
        // This time the player has answered and the guest hasn't, so the sentence carries the
        // leader's name.
        Play.Until(() => Toast == UIUtilities.Say("Match_016", leader.Role.Name), what: "the leader's name");
    }

    /// <summary>
    /// Joins a team as Follow does, and then the leader starts the search. The guest never answers
    /// the confirmation by itself. The caller owns it and has to dispose of it.
    /// </summary>
    Guest SearchInSomebodysTeam()
    {
        var leader = LogIn();
        leader.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        leader.Send(new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        Press("acceptButton");
        Await(UINames.UIMatchTeam, "_cancelButton");
        leader.Send(new MatchRoomRequest { Type = WarType.Rank });
        return leader;
    }

    /// <summary>
    /// The leader leaves or sends the player away, and at various stages; the outcome must be the
    /// same.
    /// </summary>
    [Theory]
    [InlineData(EGameType.TeamingRank, false)]
    [InlineData(EGameType.MatchRank, false)]
    [InlineData(EGameType.MatchConfirmRank, false)]
    [InlineData(EGameType.TeamingRank, true)]
    [InlineData(EGameType.MatchRank, true)]
    public void When_the_leader_goes_or_sends_them_away_the_others_are_back_in_the_lobby(EGameType stage, bool isSentAway)
    {
        using var leader = LogIn();
        leader.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        leader.Send(new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        Press("acceptButton");
        Play.Until(() => IsOpen(UINames.UIMatchTeam));
        Assert.Equal(EGameType.TeamingRank, Stage);
        Loop.Run(1);

        if (stage != EGameType.TeamingRank) leader.Send(new MatchRoomRequest { Type = WarType.Rank });
        // Waits for the player's own stage, because the leader's request takes a while to reach
        // them.
        Play.Until(() => Stage == stage, what: $"{stage}");
        leader.Send(isSentAway ? new KickTeamMemberRequest { Account = Me } : new ExitTeamRequest());
        AwaitLobby();
        Assert.Equal((EGameType.Lobby, null), (Stage, UIFightPrepareData.TeamInformation));
        // Any words will do: they differ with the reason, but silence would be wrong.
        Assert.NotEqual("", Toast);
    }

    /// <summary>They stood in the lobby, and to their friends they were in a match, into which nobody can be invited.</summary>
    [Fact]
    public void A_match_against_robots_begins_though_the_line_broke_when_it_was_ordered()
    {
        Server.Knobs.IsOnline = false;
        // The order reaches the lobby, and its answer, held back for a second, falls into the cut.
        // The client can learn of its match only after the return.
        LoseAnswerTo(() => Press("quickStartObject"));
        Play.Until(() => IsOpen(UINames.UIMatchCountdown), 5);
        Assert.Equal(WarType.Rank, UIFightPrepareData.FightType);
    }

    [Fact]
    public void Whoever_calls_a_match_off_without_a_connection_is_free_for_their_friends()
    {
        Server.Knobs.IsOnline = false;
        GoTo(EGameType.LocalGame);
        Await(UINames.UIMatchCountdown, "_closeButton");
        var token = UICommonData.ReconnectToken;
        Server.Mute(Me);
        // Set together with the silence, before the press: the word that the match is off gets
        // lost, so the lobby has to learn of it after the return.
        Server.Knobs.LoseNext(nameof(ReadyForRoomRequest));
        Press("_closeButton");
        Play.Until(() => UICommonData.ReconnectToken != token, what: "the lobby");
        Loop.Run(1);
        Assert.Equal(EGameType.Lobby, Stage);
        using var friend = LogIn();
        // A friend sees the lobby's own record. Any status but Online would mean that it still
        // counts the player in the match.
        Assert.Equal(GameStatus.Online, friend.Ask<GetSocialUserInfoResponse>(new GetSocialUserInfoRequest { Account = Me }).UserInfo.Status);
    }

    /// <summary>As soon as the line was back, they stood in that match again.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_leaves_a_match_without_a_connection_has_left_it(bool isPractising)
    {
        // The match must still be running in the lobby when the line is back, or there would be
        // nothing to be drawn into again.
        Server.Knobs.FightSeconds = 300;
        GoTo(EGameType.SelectRole);
        TakePuppet();
        Play.Until(() => Stage == EGameType.Fight, what: "the match");
        var token = UICommonData.ReconnectToken;
        Server.Mute(Me);
        // The word of leaving is lost too, so the lobby still believes the player to be in the
        // match.
        Server.Knobs.LoseNext(nameof(ReadyForRoomRequest));
        ((UIFight)UIViewManager.Instance.OpenUI(UINames.UIFight)!)._preResultObject.Active = true; // as for whoever is out
        Press("leaveButton");
        Press("rightButton");
        if (isPractising)
        {
            AwaitLobby();
            ((UIFightChoose)UIViewManager.Instance.OpenUI(UINames.UIFightChoose)!).OnClickExercise();
        }
        // Makes sure that leaving, and practising, happened before the return. With a token
        // already changed the test would prove nothing.
        Assert.Equal(token, UICommonData.ReconnectToken);
        Play.Until(() => UICommonData.ReconnectToken != token, what: "the lobby");
        Loop.Run(1);
        // The return may neither bring back the old match nor end the practice that has begun
        // meanwhile.
        Assert.Equal(isPractising ? EGameType.LocalPractice : EGameType.Lobby, Stage);
        using var friend = LogIn();
        Assert.Equal(GameStatus.Online, friend.Ask<GetSocialUserInfoResponse>(new GetSocialUserInfoRequest { Account = Me }).UserInfo.Status);
    }

    [Fact]
    public void A_match_that_ends_without_a_connection_is_counted_later()
    {
        EnterOwnFight();
        EndFight();
        // The end has been raised, but the results are left without a line, so the count has to
        // come once it is back.
        Server.Cut(Me);
        LeaveResults();
        AwaitLobby();
        Assert.Equal(1, UIPlayerData.BaseData.GetAllBattleTimes());
    }

    [Fact]
    public void A_match_counts_though_the_window_was_closed_while_the_winners_cheered()
    {
        EnterOwnFight();
        EndFight();
        // Quit, cleared screens and a new login stand for closing the window and starting again.
        // The count can come only from what was saved by then.
        SceneTree.Quit();
        UIViewManager.Instance.ClearUI();
        SceneTree.Load("Account");
        LeaveResults();
        AwaitLobby();
        Assert.Equal(1, UIPlayerData.BaseData.GetAllBattleTimes());
    }

    /// <summary>The lobby was away for so long that the player has to log in anew.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    public void A_match_that_ends_while_the_lobby_is_away_is_counted_after_the_next_login(double seconds)
    {
        EnterOwnFight();
        // Read before the restart, because the ticket is stored under the address that is about to
        // change.
        var ticket = Preferences.GetText($"Account@{LoginDriver.AccountServer}");
        // The action runs while the lobby is away, so the match ends with nobody to hear of it.
        Restart(_ =>
        {
            EndFight();
            Loop.Run(seconds);
        });
        Assert.Equal(UITexts.Say("MessageBox_100"), SceneTree.FindAny<UIMessageBox>()?.message?.Text);
        // Another port makes it another lobby, with accounts and reports of its own.
        var report = PlayerPrefsManager.UncountedMatch;
        LoginDriver.AccountServer = $"127.0.0.1:{Server.Port}";
        // Set before the report is written back: reports belong to a lobby, and in the other order
        // this one would be stored under the old address.
        PlayerPrefsManager.Lobby = $"@{LoginDriver.AccountServer}";
        PlayerPrefsManager.UncountedMatch = report;
        Preferences.Set($"Account@{LoginDriver.AccountServer}", ticket);
        Press("rightButton");
        LeaveResults();
        AwaitLobby();
        Assert.Equal(1, UIPlayerData.BaseData.GetAllBattleTimes());
    }

    [Fact]
    public void Who_was_ready_searches_on_when_somebody_else_was_not()
    {
        // The guest searches as well but never confirms, so the two are matched and the
        // confirmation fails through no fault of the player.
        using var sleeper = LogIn();
        sleeper.Send(new MatchRoomRequest { Type = WarType.Rank });
        Press("quickStartObject");
        Await(UINames.UIMatchConfirm, "_okButton");
        Press("_okButton");
        // Nobody has pressed the start again: the countdown alone, without the confirmation over
        // it, shows that the search went on by itself.
        Play.Until(() => IsOpen(UINames.UIMatchCountdown) && !IsOpen(UINames.UIMatchConfirm), what: "the search");
        Assert.NotEqual("", Toast);
        Await(UINames.UIMatchConfirm, "_okButton");
    }

    [Fact]
    public void A_fight_against_robots_waits_a_moment_for_the_lobby_and_then_goes_on()
    {
        EnterOwnFight();
        var rules = SceneTree.FindAny<GameManagerDemo>()!;
        // The time runs in combat. Before that, a clock that stands still would say nothing about
        // waiting for the lobby.
        Play.Until(() => rules.RecentGameState == GameManager.GameState.Combat);
        var token = UICommonData.ReconnectToken;
        Restart(_ =>
        {
            Play.Until(() => SyncMessageWaitingManager.Instance.IsOpen, what: "the word that it is sought");
            float left = rules.SecondsLeft;
            Loop.Run(5);
            // The fight stands still at first: five seconds pass without the clock moving.
            Assert.Equal(left, rules.SecondsLeft);
            Loop.Run(35);
            // After 40 seconds in all the clock is running again, although the lobby is still
            // away, and neither box nor overlay is in the way.
            Assert.True(rules.SecondsLeft < left);
            Assert.Null(SceneTree.FindAny<UIMessageBox>());
            Assert.False(SyncMessageWaitingManager.Instance.IsOpen);
        });
        // The new lobby listens on another port. The guest logs in just to learn it from its
        // account, and the client, which is still looking, gets it from there.
        using (var guest = LogIn()) UICommonData.LobbyServerPort = guest.Account.port;
        Play.Until(() => UICommonData.ReconnectToken != token, what: "the lobby");
        EndFight();
        LeaveResults();
        AwaitLobby();
        Assert.Equal(1, UIPlayerData.BaseData.GetAllBattleTimes());
    }

    /// <summary>Puppets are chosen when the time is up, whether anybody answers or not.</summary>
    [Fact]
    public void The_way_into_a_match_against_robots_goes_on_without_the_lobby_too()
    {
        Server.Knobs.IsOnline = false;
        Press("quickStartObject");
        Play.Until(() => IsOpen(UINames.UIMatchCountdown));
        var token = UICommonData.ReconnectToken;
        Restart(_ =>
        {
            // Started without a single press while nobody answers: the confirmation and the choice
            // of puppets must end by their own clocks.
            AwaitFight();
            Loop.Run(10);
            // Unlike in a fight that was cut off in combat, no overlay may be left ten seconds
            // after this one has begun.
            Assert.False(SyncMessageWaitingManager.Instance.IsOpen);
            Assert.Null(SceneTree.FindAny<UIMessageBox>());
        });
        using (var guest = LogIn()) UICommonData.LobbyServerPort = guest.Account.port;
        Play.Until(() => UICommonData.ReconnectToken != token, what: "the lobby");
        EndFight();
        LeaveResults();
        AwaitLobby();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_lobby_that_restarts_leaves_matches_against_robots_alone_and_says_what_became_of_others(bool isOnline)
    {
        Server.Knobs.IsOnline = isOnline;
        Press("quickStartObject");
        Await(UINames.UIMatchConfirm, "_okButton");
        Press("_okButton");
        Play.Until(() => IsOpen(UINames.UISelectRole));
        // The match against robots is taken as far as the arena, the other one stops at the choice
        // of puppets, where it still depends on the lobby.
        if (!isOnline)
        {
            TakePuppet();
            AwaitFight();
        }
        var token = UICommonData.ReconnectToken;
        Restart();
        using (var guest = LogIn()) UICommonData.LobbyServerPort = guest.Account.port;
        Play.Until(() => UICommonData.ReconnectToken != token, what: "the lobby");
        // One assertion for both cases: true against robots, false for a match that the lobby was
        // running.
        Assert.Equal(!isOnline, UICommonData.IsInGame);
        if (isOnline)
        {
            AwaitLobby();
            // That match is lost with the old lobby, and the player has to be told so.
            Assert.Equal(UITexts.Say("Match_Gone"), Toast);
            return;
        }
        EndFight();
        LeaveResults();
        AwaitLobby();
        Assert.Equal(1, UIPlayerData.BaseData.GetAllBattleTimes());
    }

    /// <summary>The lobby has heard of the end and counted it, but its answer never came.</summary>
    [Fact]
    public void A_result_that_got_lost_on_its_way_is_told_again()
    {
        EnterOwnFight();
        Server.Mute(Me);
        EndFight();
        LeaveResults();
        AwaitLobby();
        // One and not two: the end is reported again after the silence, and the lobby must not
        // count it twice.
        Assert.Equal(1, UIPlayerData.BaseData.GetAllBattleTimes());
    }

    [Fact]
    public void Whoever_closes_the_game_in_a_match_against_robots_hears_once_that_it_is_over()
    {
        EnterOwnFight();
        // Stands for closing the game: the client leaves the arena for the login without having
        // told the end.
        SceneMgr.Instance.ReturnToAccount();
        AwaitLobby();
        Assert.Equal(UITexts.Say("Match_Gone"), Toast);
        // Toast reads whatever line is on the screen, so the first one must be gone before its
        // absence can mean anything.
        Play.For(9); // until the line has gone
        SceneMgr.Instance.ReturnToAccount();
        AwaitLobby();
        Assert.Equal("", Toast);
    }

    /// <summary>They were swept away unread, and friends could ask only who had read them.</summary>
    [Fact]
    public void Results_that_come_during_the_login_are_shown()
    {
        EnterOwnFight();
        EndFight();
        // The results must have arrived before the state below, as that is the order in which they
        // could be swept away.
        Play.Until(() => UIResultData.GameResult is not null, what: "the lobby's word");
        // An empty state, as a login may bring it for somebody who is in no match; results that
        // wait to be read must survive it.
        ReconnectManager.SyncConnectState(new());
        LeaveResults();
        AwaitLobby();
    }

    [Theory]
    [InlineData("rightButton")]
    [InlineData("leftButton")]
    public void An_end_that_the_lobby_has_missed_keeps_nobody_in_the_arena(string answer)
    {
        EnterOwnFight();
        // Only the report of the end is lost; the connection itself stands, so no reconnect comes
        // to help.
        Server.Knobs.LoseNext(nameof(LocalBattleCompleteRequest));
        EndFight();
        Await(UINames.UIMessageBox, answer);
        Press(answer);
        // The right button tries again and leads through the results. The left one gives the match
        // up, and the lobby comes without them.
        if (answer == "rightButton") LeaveResults();
        AwaitLobby();
    }

    /// <summary>Against robots, which needs no lobby until its end.</summary>
    void EnterOwnFight()
    {
        // The constructor has switched this on, so it has to be off before the start is pressed;
        // the kind of match is settled by then.
        Server.Knobs.IsOnline = false;
        Press("quickStartObject");
        Await(UINames.UIMatchConfirm, "_okButton");
        Press("_okButton");
        TakePuppet();
        AwaitFight();
    }

    /// <summary>
    /// Meant for the stages in Stages: what is neither search, confirmation nor choice falls to the
    /// main screen, which is right for Lobby.
    /// </summary>
    static string ScreenOf(EGameType stage) => FlowStage.PhaseOf(stage) switch
    {
        FlowPhase.Search => UINames.UIMatchCountdown,
        FlowPhase.Confirm => UINames.UIMatchConfirm,
        FlowPhase.Pick => UINames.UISelectRole,
        _ => UINames.UIMain,
    };

    /// <summary>
    /// Has to be called in the lobby, and returns as soon as the stage is reached, which may be
    /// before its screen can be used.
    /// </summary>
    static void GoTo(EGameType stage)
    {
        if (stage == EGameType.Lobby) return;
        Press("quickStartObject");
        // Only the choice of puppets needs a yes on the way. The other stages come by themselves
        // after the start.
        if (stage == EGameType.SelectRole)
        {
            Await(UINames.UIMatchConfirm, "_okButton");
            Press("_okButton");
        }
        Play.Until(() => Stage == stage, what: $"{stage}");
    }

    /// <summary>Another machine comes in with the player's ticket.</summary>
    Guest TakePlace()
    {
        var other = new Guest(Server.Port);
        // The ticket is one text with a blank in it: the account before it, the key after it.
        var ticket = Preferences.GetText($"Account@{LoginDriver.AccountServer}").Split(' ');
        other.LogIn(new AccountResponse { account = ticket[0], key = ticket[1] });
        // Returns once the client has been told that its place is taken. The caller owns the
        // guest, which holds the place until it is disposed of.
        Await(UINames.UIMessageBox, "rightButton");
        return other;
    }
}
