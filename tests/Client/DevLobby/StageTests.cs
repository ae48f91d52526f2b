/*
 * Plays clients against a lobby server and checks what each still has after its connection was
 * cut, muted or replaced, or after somebody has left. Most tests log guests in, walk them through
 * the stages with GoTo or join two with Team, disturb one of them, let time pass with Play.For and
 * then read the answer to Reconnect. A stage builds on the ones before it, so the steps have to
 * run in the order of the stages array.
 */
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

public sealed class StageTests : LobbyGame
{
    /// <summary>
    /// The order is that of a game, and tests take a prefix of it: "confirm" has index 2, so three
    /// steps run, team, matching and confirm.
    /// </summary>
    static readonly string[] stages = ["team", "matching", "confirm", "pick", "fight"];

    /// <summary>
    /// xUnit makes a new instance for each test, so this is set before any of them logs in.
    /// </summary>
    public StageTests() => Server.Knobs.IsOnline = true;

    [Theory]
    [InlineData("team")]
    [InlineData("matching")]
    [InlineData("confirm")]
    [InlineData("pick")]
    [InlineData("fight")]
    public void A_cut_connection_comes_back_to_its_stage(string stage)
    {
        using var guest = LogIn();
        foreach (var step in stages.Take(Array.IndexOf(stages, stage) + 1)) GoTo(guest, step);
        Server.Cut(guest.Account.account);

        var data = guest.Reconnect().Data;
        Assert.Equal(guest.Account.account, data.TeamView.Members[0].Account);
        Assert.Equal(WarType.Rank, data.Type);
        var match = data.MatchView;
        // The stage is read from which messages are present. A MatchView that is null or fits no
        // other pattern counts as "team".
        Assert.Equal(stage, match switch
        {
            { MatchingMsg.GuessSeconds: > 0, ConfirmMsg: null, RoomMsg: null } => "matching",
            { MatchingMsg: null, ConfirmMsg.Players.Count: 6, RoomMsg: null } => "confirm",
            { MatchingMsg: null, ConfirmMsg: null, RoomMsg.Members.Count: 3, GameMsg: null } => "pick",
            { RoomMsg.RoomId: > 0, GameMsg.Players.Count: 6 } => "fight",
            _ => "team",
        });
    }

    /// <summary>Others of a team wait half a minute for somebody, but a fight takes longer.</summary>
    [Fact]
    public void Whose_match_still_runs_keeps_the_place_in_the_team()
    {
        // The fight must outlast the 70 seconds below, which are themselves well past the half
        // minute a team waits.
        Server.Knobs.FightSeconds = 100;
        using var guest = LogIn();
        foreach (var step in stages) GoTo(guest, step);
        Server.Cut(guest.Account.account);
        Play.For(70);
        var data = guest.Reconnect().Data;
        Assert.Equal((1, 6), (data.TeamView?.Members.Count, data.MatchView.GameMsg?.Players.Count));
    }

    [Fact]
    public void Whose_match_has_just_ended_finds_the_team_again()
    {
        // The fight ends about 25 seconds before the return at 65. That is within half a minute of
        // its end, though not of the cut, so the team is there only if the wait starts with the
        // end.
        Server.Knobs.FightSeconds = 40;
        using var guest = LogIn();
        foreach (var step in stages) GoTo(guest, step);
        Server.Cut(guest.Account.account);
        Play.For(65);
        Assert.Equal(1, guest.Reconnect().Data.TeamView?.Members.Count);
    }

    /// <summary>It used to read that the match was over without it. Its keep-alives still came through.</summary>
    [Fact]
    public void Whose_line_was_dead_when_the_match_ended_hears_of_it_on_the_next_one()
    {
        using var player = LogIn();
        Server.Knobs.IsOnline = true;
        player.Ask<CreateRoomResponse>(new CreateRoomRequest());
        player.Send(new MatchRoomRequest());
        player.Hear<InitPlayerNotify>();
        Server.Mute(player.Account.account);
        // Long enough for the match to end while the line is mute, so the result can only be heard
        // after Reconnect. Single also rules out hearing it twice.
        Play.For(Server.Knobs.FightSeconds + SecondsInSilence);
        player.Reconnect();
        Assert.Single(player.All<GameOverNotify>());
    }

    [Fact]
    public void A_lost_answer_does_not_lock_the_player_out()
    {
        using var guest = LogIn();
        var first = guest.Token;
        Assert.Equal(0, guest.Reconnect().Code);
        Assert.NotEqual(first, guest.Token);

        // As if that answer had never come: the client still has the first token.
        using var same = guest.With(first);
        // The first token still works although a newer one was handed out. The second call uses
        // the token from this answer, and after that the first is refused with 101.
        Assert.Equal(0, same.Reconnect().Code);
        Assert.Equal(0, same.Reconnect().Code);
        Assert.Equal(101, guest.With(first).Reconnect().Code);
    }

    /// <summary>When a network wakes, the attempts of its last seconds arrive in any order.</summary>
    [Fact]
    public void An_attempt_to_come_back_that_was_given_up_throws_nobody_out()
    {
        using var guest = LogIn();
        var token = guest.Token;
        guest.Reconnect();
        // A late attempt on a connection of its own, with a token that the guest has already
        // exchanged. Nobody waits for its answer.
        using (var older = new Guest(Server.Port).Enter(guest.Account)) older.Send(new ReconnectRequest { Account = guest.Account.account, ReconnectToken = token });
        Play.For(1);
        // The round trip lets a LogoutNotify sent before the Pong arrive, so that the empty list
        // means something.
        guest.Ask<Pong>(new Ping());
        Assert.Empty(guest.All<LogoutNotify>());
        Assert.Equal(0, guest.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank }).Code);
    }

    [Fact]
    public void A_team_of_friends_fights_and_gets_its_result()
    {
        using var guest = LogIn();
        foreach (var stage in stages) GoTo(guest, stage);

        var over = guest.Hear<GameOverNotify>();
        Assert.Equal(6, over.Report.RecordsMap.Count);
        var times = over.ChangedData.BattleTimesMap[(int)WarType.Rank];
        // One match has to count once, as a win or as a loss.
        Assert.Equal(1, times.WinTimes + times.LoseTimes);
        // The finished match is gone: there is nothing left to cancel, and a new search may begin.
        Assert.Equal(2001, guest.Ask<CancelMatchResponse>(new CancelMatchRequest()).Code);
        Assert.Equal(0, guest.Ask<BeginMatchNotify>(new MatchRoomRequest { Type = WarType.Rank }).Code);
    }

    [Fact]
    public void Who_leaves_sends_the_others_back()
    {
        using var leader = LogIn();
        using var member = LogIn();
        Team(leader, member);
        // The member isn't ready yet, so the search is refused.
        Assert.Equal(204, leader.Ask<BeginMatchNotify>(new MatchRoomRequest { Type = WarType.Rank }).Code);

        member.Send(new SetTeamReadyRequest { Ready = true });
        // Both requests travel on different connections, so the leader waits for news of the team
        // before asking again.
        leader.Hear<TeamChangeNotify>();
        leader.Send(new MatchRoomRequest { Type = WarType.Rank });
        member.Hear<PreMatchResultNotify>();
        leader.Send(new ExitTeamRequest());
        Assert.Equal(2004, member.Hear<OpenRoomFailNotify>().Code);
        member.Hear<DisbandTeamNotify>();
    }

    [Fact]
    public void A_team_waits_half_a_minute_for_who_is_cut_off_each_time()
    {
        using var leader = LogIn();
        using var member = LogIn();
        Team(leader, member);
        for (int cut = 0; cut < 2; cut++)
        {
            Server.Cut(member.Account.account);
            // Two absences of 20 seconds make 40, more than the half minute, so the count has to
            // start anew with each cut. The 31 seconds further down exceed it in one go.
            Wait(20);
            Assert.Equal(2, member.Reconnect().Data.TeamView.Members.Count);
        }
        Server.Cut(member.Account.account);
        Wait(31);
        Assert.Null(member.Reconnect().Data.TeamView);

        void Wait(int seconds)
        {
            for (int second = 0; second < seconds; second++)
            {
                // Time passes in steps of a second with a ping in each, so that the leader is
                // never silent for long and only the member is away.
                leader.Ask<Pong>(new Ping());
                Play.For(1);
            }
        }
    }

    /// <summary>
    /// Returns once the member's yes has been answered. The invitation has to be heard first, since
    /// its InviteId goes into that answer.
    /// </summary>
    static void Team(Guest leader, Guest member)
    {
        GoTo(leader, "team");
        leader.Send(new InvitePlayerRequest { Account = member.Account.account });
        var invitation = member.Hear<InvitePlayerNotify>();
        member.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = invitation.InviteId, Accept = true });
    }

    /// <summary>
    /// Takes a guest one stage further and waits for the message that shows it was reached. It
    /// expects the guest to be in the stage before.
    /// </summary>
    static void GoTo(Guest guest, string stage)
    {
        switch (stage)
        {
            case "team":
                guest.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
                break;
            case "matching":
                guest.Ask<BeginMatchNotify>(new MatchRoomRequest { Type = WarType.Rank });
                break;
            case "confirm":
                // Nothing is sent here, as the search begun in "matching" leads to this by itself.
                guest.Hear<PreMatchResultNotify>();
                break;
            case "pick":
                // The GameId comes from the notification heard in "confirm", so that step can't be
                // left out.
                guest.Send(new ReadyForRoomRequest { GameId = guest.Last<PreMatchResultNotify>().GameId, Ok = true });
                guest.Hear<MatchResultNotify>();
                break;
            case "fight":
                guest.Send(new SelectBattlePuppetRequest { PuppetId = guest.Role.Puppets[0].TemplateId });
                guest.Send(new ReadyForBattleRequest { Ok = true });
                guest.Hear<InitPlayerNotify>();
                break;
        }
    }
}
