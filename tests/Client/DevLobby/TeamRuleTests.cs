using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>Who may ask whom into a team, who hears of the answer, and who is asked along to the next game.</summary>
public sealed class TeamRuleTests : LobbyGame
{
    [Fact]
    public void Whoever_says_yes_to_a_host_whose_line_is_lost_meets_them_when_they_are_back()
    {
        using var host = LogIn();
        using var guest = LogIn();
        host.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        host.Send(new InvitePlayerRequest { Account = guest.Account.account });
        var invitation = guest.Hear<InvitePlayerNotify>();
        host.Dispose();
        Play.For(20);
        guest.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = invitation.InviteId, Accept = true });
        Assert.Equal(2, host.Reconnect().Data.TeamView.Members.Count);

        host.Dispose();
        while (guest.Hear<TeamChangeNotify>(40).Team.Members is not [{ Leader: true }]) { } // with the host, who led, there were two
    }

    /// <summary>They used to find a match together, whose door turned one of them away.</summary>
    [Fact]
    public void Games_of_two_versions_meet_in_no_match_and_their_players_hear_why()
    {
        using var now = LogIn(MatchVersion.Own);
        using var old = LogIn("older");
        foreach (var (host, guest, code) in new[] { (now, old, 211), (old, now, 104) })
        {
            host.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
            Assert.Equal(code, host.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = guest.Account.account }).Code);
            host.Ask<ExitTeamResponse>(new ExitTeamRequest());
        }
        foreach (var player in new[] { now, old }) player.Send(new MatchRoomRequest { Type = WarType.Rank });
        foreach (var player in new[] { now, old }) player.Hear<LocalBattleNotify>(20);
    }

    /// <summary>The host asked just after the button to start.</summary>
    [Fact]
    public void Whoever_says_yes_to_a_host_who_searches_hears_so()
    {
        using var host = LogIn();
        using var guest = LogIn();
        using var third = LogIn(); // somebody could come, so the search takes a while
        host.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        host.Send(new MatchRoomRequest { Type = WarType.Rank });
        host.Hear<BeginMatchNotify>();
        host.Send(new InvitePlayerRequest { Account = guest.Account.account });
        var invitation = guest.Hear<InvitePlayerNotify>();
        Assert.Equal(208, guest.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = invitation.InviteId, Accept = true }).Code);
    }

    [Fact]
    public void Whoever_leaves_the_game_without_an_answer_has_said_no()
    {
        using var host = LogIn();
        var guest = LogIn();
        host.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        host.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = guest.Account.account });
        guest.Dispose();
        Assert.Equal(guest.Role.Name, host.Hear<RefuseInviteNotify>(40).RoleName);
    }

    /// <summary>The first of them was told that the third couldn't come.</summary>
    [Fact]
    public void Two_of_a_team_who_ask_a_third_at_once_have_asked_once()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        using var cat = LogIn();
        foreach (var friend in (Guest[])[ann, bob]) cat.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = friend.Account.account });
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        JoinTeam(ann, bob);
        foreach (var friend in (Guest[])[ann, bob]) Assert.Equal(0, friend.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = cat.Account.account }).Code);
        var invitation = cat.Hear<InvitePlayerNotify>();
        Assert.Equal(3, cat.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = invitation.InviteId, Accept = true }).Team.Members.Count);
        while (ann.Hear<TeamChangeNotify>().Team.Members.Count < 3) { }
        Assert.Empty(ann.All<RefuseInviteNotify>());
    }

    [Theory]
    [InlineData("the host follows them no more")]
    [InlineData("the host has played on alone")]
    [InlineData("they have opened a room of their own")]
    [InlineData("they came back, and the host has sent them away")]
    public void Friends_arent_asked_along_for_ever(string change)
    {
        using var ann = LogIn();
        using var bob = LogIn();
        ann.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = bob.Account.account });
        bob.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = ann.Account.account });
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        JoinTeam(ann, bob);
        if (change.EndsWith("away"))
        {
            bob.Ask<ExitTeamResponse>(new ExitTeamRequest());
            JoinTeam(ann, bob);
            ann.Send(new KickTeamMemberRequest { Account = bob.Account.account });
            bob.Hear<RemoveFromTeamNotify>();
        }
        ann.Ask<ExitTeamResponse>(new ExitTeamRequest());
        if (change.EndsWith("no more")) ann.Ask<CancelFollowResponse>(new CancelFollowRequest { Account = bob.Account.account });
        else if (change.EndsWith("alone"))
        {
            ann.Ask<BeginMatchNotify>(new MatchRoomRequest { Type = WarType.Rank });
            ann.Send(new ReadyForRoomRequest { GameId = ann.Hear<LocalBattleNotify>(60).ConfirmInfo.GameId, Ok = false });
        }
        else if (change.EndsWith("own")) bob.Ask<CreateRoomResponse>(new CreateRoomRequest());
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        Assert.Throws<Xunit.Sdk.FailException>(() => bob.Hear<InvitePlayerNotify>(3));
    }

    /// <summary>From ranked matches to a party game they used to look for each other anew each time; and whoever had left first, to look into the shop, was forgotten.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void Friends_are_asked_along_to_the_next_game(bool isToRoom, bool hasLeftFirst)
    {
        using var ann = LogIn();
        using var bob = LogIn();
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        JoinTeam(ann, bob, wantsPeace: true);
        if (hasLeftFirst) bob.Ask<ExitTeamResponse>(new ExitTeamRequest());
        ann.Ask<ExitTeamResponse>(new ExitTeamRequest());
        if (isToRoom)
        {
            ann.Ask<CreateRoomResponse>(new CreateRoomRequest());
            Assert.Equal(0, bob.Ask<AnswerRoomInviteResponse>(new AnswerRoomInviteRequest { InviteId = bob.Hear<InvitePlayerForRoomNotify>(5).InviteId, Accept = true }).Code);
        }
        else
        {
            ann.Ask<BeginMatchNotify>(new MatchRoomRequest { Type = WarType.Rank }); // a slip on the way there
            ann.Ask<CancelMatchResponse>(new CancelMatchRequest());
            ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.RankNoviciate });
            Assert.Equal(0, bob.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = bob.Hear<InvitePlayerNotify>(5).InviteId, Accept = true }).Code);
        }
    }

    /// <summary>They had opened a team to wait in, and two of the lobby's own people took the places.</summary>
    [Fact]
    public void Whoever_waits_alone_in_a_team_of_their_own_is_asked_along()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        PlayTogether(ann, bob);
        bob.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Bomb });
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        var answer = bob.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = bob.Hear<InvitePlayerNotify>(5).InviteId, Accept = true });
        Assert.Equal(2, answer.Team?.Members.Count);
    }

    /// <summary>The leader had only looked at another game on the way, and that had used the question up.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_hasnt_answered_is_asked_along_to_the_next_game_once_more(bool saysNo)
    {
        using var ann = LogIn();
        using var bob = LogIn();
        PlayTogether(ann, bob);
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        var question = bob.Hear<InvitePlayerNotify>(5);
        if (saysNo) bob.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = question.InviteId });
        ann.Ask<ExitTeamResponse>(new ExitTeamRequest());
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.RankNoviciate });
        const int patience = 15; // nobody is asked twice at once
        if (saysNo) Assert.Throws<Xunit.Sdk.FailException>(() => bob.Hear<InvitePlayerNotify>(patience));
        else Assert.Equal(WarType.RankNoviciate, bob.Hear<InvitePlayerNotify>(patience).Type);
    }

    /// <summary>The leader had pressed the button before the lobby thought of it, and the lobby asked once more: also after a no, or while the guest was about to answer the first question.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_is_asked_by_hand_isnt_asked_along_as_well(bool saysNo)
    {
        using var ann = LogIn();
        using var bob = LogIn();
        PlayTogether(ann, bob);
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        ann.Send(new InvitePlayerRequest { Account = bob.Account.account });
        var question = bob.Hear<InvitePlayerNotify>(0.9);
        if (saysNo) bob.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = question.InviteId });
        Assert.Throws<Xunit.Sdk.FailException>(() => bob.Hear<InvitePlayerNotify>(15));
    }

    /// <summary>Each game that the leader looked at began the time anew, and friends who had long been elsewhere were asked all evening.</summary>
    [Fact]
    public void Whoever_went_long_ago_is_no_longer_asked_along()
    {
        const int FiveMinutes = 300;
        using var ann = LogIn();
        using var bob = LogIn();
        PlayTogether(ann, bob);
        foreach (bool isAsked in (bool[])[true, true, false])
        {
            ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
            if (isAsked) bob.Hear<InvitePlayerNotify>(5);
            else Assert.Throws<Xunit.Sdk.FailException>(() => bob.Hear<InvitePlayerNotify>(5));
            ann.Ask<ExitTeamResponse>(new ExitTeamRequest());
            Play.For(FiveMinutes);
        }
    }

    /// <summary>It counted only for the friend whose question they had seen.</summary>
    [Fact]
    public void A_no_to_two_friends_is_one_to_both()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        using var cat = LogIn();
        bob.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = cat.Account.account });
        PlayTogether(ann, bob);
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        JoinTeam(ann, cat);
        cat.Send(new InvitePlayerRequest { Account = bob.Account.account });
        var question = bob.Hear<InvitePlayerNotify>();
        Assert.Equal(cat.Account.account, question.Account);
        ann.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = bob.Account.account });
        bob.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = question.InviteId });
        ann.Ask<ExitTeamResponse>(new ExitTeamRequest());
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        Assert.Throws<Xunit.Sdk.FailException>(() => bob.Hear<InvitePlayerNotify>(15));
    }

    /// <summary>It was the other friend's turn to open a game, and the one who had led their room sat in it among regulars.</summary>
    [Fact]
    public void Whoever_led_the_room_can_be_called_by_a_friend_who_has_left_it()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        ann.Ask<CreateRoomResponse>(new CreateRoomRequest());
        JoinRoom(ann, bob);
        ann.Send(new InvitePlayerForRoomRequest { Account = "QR9990" });
        while (ann.Hear<RoomChangeNotify>().RoomView.Members.Count < 3) { }
        bob.Ask<LeaveRoomResponse>(new LeaveRoomRequest());
        bob.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        JoinTeam(bob, ann);
        while (bob.Hear<TeamChangeNotify>().Team.Members.Count < 2) { }
    }

    [Fact]
    public void Whoever_was_sent_out_of_a_room_calls_nobody_away_from_it()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        using var cem = LogIn();
        ann.Ask<CreateRoomResponse>(new CreateRoomRequest());
        foreach (var friend in new[] { bob, cem }) JoinRoom(ann, friend);
        CustomRoomMemberView? sentAway;
        while ((sentAway = ann.Hear<RoomChangeNotify>().RoomView.Members.FirstOrDefault(member => member.Account == bob.Account.account)) is null) { }
        ann.Ask<KickOutMemberResponse>(new KickOutMemberRequest { Position = sentAway.Position });
        bob.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        Assert.NotEqual(0, bob.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = cem.Account.account }).Code);
    }

    /// <summary>Ann had once led a game with Cem, left Bob's room to look at something else, and Cem was asked to leave Bob, too.</summary>
    [Fact]
    public void Who_only_was_a_guest_in_a_room_takes_nobody_along_unasked()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        using var cem = LogIn();
        ann.Ask<CreateRoomResponse>(new CreateRoomRequest());
        JoinRoom(ann, cem);
        bob.Ask<CreateRoomResponse>(new CreateRoomRequest());
        ann.Ask<LeaveRoomResponse>(new LeaveRoomRequest());
        foreach (var friend in new[] { ann, cem }) JoinRoom(bob, friend);
        ann.Ask<LeaveRoomResponse>(new LeaveRoomRequest());
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        Play.For(3);
        cem.Ask<Pong>(new Ping());
        Assert.Empty(cem.All<InvitePlayerNotify>());
    }

    /// <summary>They stayed in the room that its leader had left, with a third friend, and nobody could call them.</summary>
    [Fact]
    public void Friends_in_a_room_are_asked_along_by_whoever_led_it()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        using var cat = LogIn();
        ann.Ask<CreateRoomResponse>(new CreateRoomRequest());
        foreach (var friend in (Guest[])[bob, cat]) JoinRoom(ann, friend);
        ann.Ask<LeaveRoomResponse>(new LeaveRoomRequest());
        bob.Ask<LeaveRoomResponse>(new LeaveRoomRequest()); // to look into the wardrobe
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        foreach (var friend in (Guest[])[bob, cat])
            Assert.Equal(0, friend.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = friend.Hear<InvitePlayerNotify>(5).InviteId, Accept = true }).Code);
    }

    /// <summary>Two who live in the lobby said yes at once, and the friends from outside found the team full: also Cem, who had only looked at something else.</summary>
    [Fact]
    public void Where_people_have_played_along_those_who_only_live_here_take_no_places()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        using var cem = LogIn();
        ann.Ask<CreateRoomResponse>(new CreateRoomRequest());
        string[] neighbours = ["QR9990", "QR9991"];
        foreach (var account in neighbours) ann.Ask<InvitePlayerForRoomResponse>(new InvitePlayerForRoomRequest { Account = account });
        foreach (var friend in new[] { cem, bob }) JoinRoom(ann, friend);
        while (ann.Hear<RoomChangeNotify>().RoomView.Members.Count < 5) { }
        ann.Ask<LeaveRoomResponse>(new LeaveRoomRequest());
        cem.Ask<LeaveRoomResponse>(new LeaveRoomRequest());
        cem.Ask<CreateRoomResponse>(new CreateRoomRequest());
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        var question = bob.Hear<InvitePlayerNotify>(5);
        Play.For(3); // in which each of them would have come
        var answer = bob.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = question.InviteId, Accept = true });
        Assert.Equal((0, 2), (answer.Code, answer.Team?.Members.Count));
    }

    /// <summary>It was Bob who had ended their team, and for Ann that didn't count.</summary>
    [Fact]
    public void Whoever_is_left_by_people_keeps_places_for_them_too()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        ann.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = "QR9990" });
        while (ann.Hear<TeamChangeNotify>().Team.Members.Count < 2) { }
        ann.Ask<ExitTeamResponse>(new ExitTeamRequest());
        bob.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        JoinTeam(bob, ann);
        bob.Ask<ExitTeamResponse>(new ExitTeamRequest());
        ann.Hear<DisbandTeamNotify>();
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        Play.For(3); // in which the other would have come
        ann.Send(new InvitePlayerRequest { Account = bob.Account.account });
        var answer = bob.Ask<AnswerTeamInviteResponse>(new AnswerTeamInviteRequest { InviteId = bob.Hear<InvitePlayerNotify>().InviteId, Accept = true });
        Assert.Equal(2, answer.Team?.Members.Count);
    }

    /// <summary>Back from the match the others saw the puppet of the one before for a moment.</summary>
    [Fact]
    public void Friends_in_a_team_learn_who_comes_on_its_stage()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        JoinTeam(ann, bob);
        int other = bob.Role.Puppets.First(puppet => puppet.TemplateId != bob.Role.ShowPuppet).TemplateId;
        bob.Send(new SetShowPuppetRequest { TemplateId = other });
        while (ann.Hear<TeamChangeNotify>().Team.Members.All(member => member.PuppetId != other)) { }
    }

    /// <summary>The wish for peace holds for everybody but the friend whom they went along with.</summary>
    [Fact]
    public void Whoever_comes_along_and_wants_peace_has_it_from_all_others()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        using var cat = LogIn();
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        JoinTeam(ann, bob, wantsPeace: true);
        ann.Ask<ExitTeamResponse>(new ExitTeamRequest());
        cat.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        Assert.Equal(1003, cat.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = bob.Account.account }).Code);
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        bob.Hear<InvitePlayerNotify>(5);
        Assert.Equal(1003, cat.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = bob.Account.account }).Code);
    }

    /// <summary>She stood in the lobby, and he waited for her next door.</summary>
    [Fact]
    public void Whoever_still_plays_is_asked_along_after_the_match()
    {
        using var ann = LogIn();
        using var bob = LogIn();
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        JoinTeam(ann, bob);
        bob.Send(new SetTeamReadyRequest { Ready = true });
        while (!ann.Hear<TeamChangeNotify>().Team.Members.All(member => member.Ready || member.Leader)) { }
        ann.Send(new MatchRoomRequest { Type = WarType.Rank });
        foreach (var friend in (Guest[])[ann, bob]) friend.Send(new ReadyForRoomRequest { GameId = friend.Hear<PreMatchResultNotify>(60).GameId, Ok = true });
        ann.Send(new ReadyForRoomRequest { GameId = ann.Hear<MatchResultNotify>(60).GameId, Ok = false });
        ann.Hear<InitPlayerNotify>(60);
        ann.Send(new ReadyForRoomRequest { GameId = ann.Last<MatchResultNotify>().GameId, Ok = false });
        ann.Ask<ExitTeamResponse>(new ExitTeamRequest());
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.RankNoviciate });
        bob.Hear<GameOverNotify>(120);
        bob.Hear<InvitePlayerNotify>(10);
    }

    /// <summary>The invitation may come while they look for people, and the yes when robots have been found instead.</summary>
    [Fact]
    public void Whoever_goes_to_friends_is_in_no_match_against_robots_any_more()
    {
        using var ann = LogIn();
        ann.Send(new MatchRoomRequest { Type = WarType.Rank });
        ann.Hear<LocalBattleNotify>(20);
        using var bob = LogIn();
        bob.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        JoinTeam(bob, ann);
        Assert.Equal(GameStatus.Teaming, Assert.Single(bob.Ask<FindFriendsResponse>(new FindFriendsRequest { Account = ann.Account.account }).SocialUserList).Status);
    }

    /// <summary>Whoever looks for rivals alone can still be called to friends; a team can't.</summary>
    [Theory]
    [InlineData(false, GameStatus.Matching)]
    [InlineData(true, GameStatus.Teaming)]
    public void Friends_see_whether_somebody_in_a_queue_can_be_invited(bool hasTeam, GameStatus status)
    {
        using var ann = LogIn();
        using var bob = LogIn();
        using var cat = LogIn();
        ann.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        if (hasTeam)
        {
            JoinTeam(ann, bob);
            bob.Send(new SetTeamReadyRequest { Ready = true });
        }
        ann.Ask<BeginMatchNotify>(new MatchRoomRequest { Type = WarType.Rank });
        Assert.Equal(status, Assert.Single(cat.Ask<FindFriendsResponse>(new FindFriendsRequest { Account = ann.Account.account }).SocialUserList).Status);
    }

    /// <summary>The friend follows the leader and has been in their team, which has just ended.</summary>
    static void PlayTogether(Guest leader, Guest friend)
    {
        friend.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = leader.Account.account });
        leader.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        JoinTeam(leader, friend);
        leader.Ask<ExitTeamResponse>(new ExitTeamRequest());
    }
}
