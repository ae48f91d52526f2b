/*
 * Plays the lobby's room rules through real logins: guests invite, change seats, add robots and
 * begin matches, and the tests check codes and notices. Meet seats two guests in one room, which
 * most tests start from. Ask sends a request and waits for its answer, Send goes on at once, and
 * Hear takes the next message of a kind. A Ping between two guests' requests makes sure that the
 * first has been dealt with before the second is sent. Server.Knobs decides whether a match finds
 * a place.
 */
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>Friends have a room of their own, and the lobby minds who sits where and who may begin.</summary>
public sealed class RoomRuleTests : LobbyGame
{
    /// <summary>Only the first one heard the no, and the question went with them though the other still waited.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void Two_in_a_room_who_ask_the_same_friend_both_have_their_answer(bool isLeft, bool isAskedAgain)
    {
        // Three cases: both hosts wait and hear a no, the master has left and a yes must lead to
        // the mate, or the master has asked twice and both still hear the no.
        using var master = LogIn();
        using var mate = LogIn();
        using var friend = LogIn();
        Meet(master, mate);
        foreach (var host in (Guest[])[master, mate]) friend.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = host.Account.account });
        foreach (var host in (Guest[])[master, mate]) Assert.Equal(0, host.Ask<InvitePlayerForRoomResponse>(new InvitePlayerForRoomRequest { Account = friend.Account.account }).Code);
        if (isLeft) master.Ask<LeaveRoomResponse>(new LeaveRoomRequest());
        if (isAskedAgain)
        {
            // Takes one invitation out of the queue, so that the answer below carries the id of a
            // later one.
            friend.Hear<InvitePlayerForRoomNotify>();
            Play.For(11);
            Assert.Equal(0, master.Ask<InvitePlayerForRoomResponse>(new InvitePlayerForRoomRequest { Account = friend.Account.account }).Code);
        }
        // The friend says yes only where the master has left; in the other two cases this is the
        // refusal.
        var answer = friend.Ask<AnswerRoomInviteResponse>(new AnswerRoomInviteRequest { InviteId = friend.Hear<InvitePlayerForRoomNotify>().InviteId, Accept = isLeft });
        if (isLeft) Assert.Contains(answer.Room.Members, member => member.Account == mate.Account.account);
        else foreach (var host in (Guest[])[master, mate]) Assert.Equal(friend.Role.Name, host.Hear<RefuseInviteNotify>(5).RoleName);
    }

    /// <summary>Both asked, both said yes, and both were back where they had been.</summary>
    [Fact]
    public void Two_who_ask_for_each_others_seat_at_the_same_moment_change_places()
    {
        using var master = LogIn();
        using var guest = LogIn();
        Meet(master, guest);
        // The master sits at 0 and the guest at 3, so each asks for the other's seat. Neither
        // waits, so both wishes are open before one is answered.
        master.Send(new ExchangePositionRequest { TargetPosition = 3 });
        guest.Send(new ExchangePositionRequest { TargetPosition = 0 });
        // ToList hears both wishes now. Left lazy, the second would be heard only after the first
        // had been answered.
        var wishes = new[] { master, guest }.Select(player => (player, player.Hear<ExchangePositionNotify>().ExchangeId)).ToList();
        // The second yes must be accepted too, but must not swap the two back.
        foreach (var (player, wish) in wishes) Assert.Equal(0, player.Ask<AnswerExchangePositionResponse>(new AnswerExchangePositionRequest { ExchangeId = wish, Accept = true }).Code);
        Play.For(1);
        // The Pong comes after the room changes sent before it, so Last below sees the final one.
        guest.Ask<Pong>(new Ping());
        Assert.Equal((guest.Account.account, 0), guest.Last<RoomChangeNotify>().RoomView.Members.Select(member => (member.Account, member.Position)).First());
    }

    /// <summary>Only the master's were spared.</summary>
    [Fact]
    public void No_friend_of_anybody_in_a_room_is_called_a_robot()
    {
        // Seats 0 and 3 belong to the master and the guest, which leaves four for robots.
        int[] seats = [1, 2, 4, 5];
        using var master = LogIn();
        using var guest = LogIn();
        Meet(master, guest);
        HashSet<string> friends = [];
        // Four robots a round are befriended and sent away, so by the third round eight names are
        // taken and four others must come.
        for (int round = 0; round < 3; round++)
        {
            foreach (int seat in seats) Assert.Equal(0, master.Ask<AddRobotResponse>(new AddRobotRequest { Position = seat }).Code);
            guest.Ask<Pong>(new Ping());
            var robots = guest.Last<RoomChangeNotify>().RoomView.Members.Where(member => member.IsRobot).Select(member => member.Account).ToList();
            Assert.Equal(seats.Length, robots.Count);
            Assert.Empty(robots.Intersect(friends));
            if (round == 0) Assert.Equal(seats.Length, guest.Last<RoomChangeNotify>().RoomView.Members.Where(member => member.IsRobot).Select(member => member.HeadImage).Distinct().Count()); // three cactuses sat there, and fought as others
            // The guest befriends them, not the master, so sparing the master's friends alone
            // would fail in the next round.
            foreach (var robot in robots) guest.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = robot });
            friends.UnionWith(robots);
            foreach (int seat in seats) master.Ask<KickOutMemberResponse>(new KickOutMemberRequest { Position = seat });
        }
    }

    /// <summary>They read of a team, and had been asked to a room.</summary>
    [Fact]
    public void Who_comes_too_late_reads_that_the_room_is_full()
    {
        using var master = LogIn();
        using var friend = LogIn();
        master.Ask<CreateRoomResponse>(new CreateRoomRequest { Type = WarType.Free });
        // The invitation goes out while there is still room; only the answer comes too late.
        master.Ask<InvitePlayerForRoomResponse>(new InvitePlayerForRoomRequest { Account = friend.Account.account });
        // Robots on 1 to 5 and the master on 0 fill all six seats.
        for (int seat = 1; seat <= 5; seat++) master.Ask<AddRobotResponse>(new AddRobotRequest { Position = seat });
        Assert.Equal(301, friend.Ask<AnswerRoomInviteResponse>(new AnswerRoomInviteRequest { InviteId = friend.Hear<InvitePlayerForRoomNotify>().InviteId, Accept = true }).Code);
    }

    [Fact]
    public void Friends_in_a_room_choose_seats_robots_and_arena_and_are_still_there_afterwards()
    {
        const int garden = 605;
        using var master = LogIn();
        using var guest = LogIn();
        Meet(master, guest);
        Assert.Equal([0, 3], master.Hear<RoomChangeNotify>().RoomView.Members.Select(member => member.Position));

        // The same request gets 203 from the guest and 0 from the master, who alone may choose the
        // arena.
        Assert.Equal(203, guest.Ask<SetRoomSceneResponse>(new SetRoomSceneRequest { SceneId = garden }).Code);
        Assert.Equal(0, master.Ask<SetRoomSceneResponse>(new SetRoomSceneRequest { SceneId = garden }).Code);
        Assert.Equal(0, master.Ask<AddRobotResponse>(new AddRobotRequest { Position = 1 }).Code);
        // A robot needs no asking: the guest goes from 3 to 1 at once, and the robot from 1 to 3.
        Assert.Equal(0, guest.Ask<ExchangePositionResponse>(new ExchangePositionRequest { TargetPosition = 1 }).Code);
        guest.Send(new ExchangePositionRequest { TargetPosition = 0 });
        var answer = new AnswerExchangePositionRequest { ExchangeId = master.Hear<ExchangePositionNotify>().ExchangeId, Accept = true };
        // Somebody from outside must be refused, and the wish must outlive the attempt, as the
        // master answers the same id next.
        using (var stranger = LogIn()) Assert.NotEqual(0, stranger.Ask<AnswerExchangePositionResponse>(answer).Code);
        Assert.Equal(0, master.Ask<AnswerExchangePositionResponse>(answer).Code);
        // Older views of the room may still be queued, so this reads on until the guest is on the
        // first seat.
        var room = guest.Hear<RoomChangeNotify>().RoomView;
        while (room.Members[0].Account != guest.Account.account) room = guest.Hear<RoomChangeNotify>().RoomView;
        // Members are in order of seats: guest on 0, master on 1, robot on 3, which makes the
        // robot number 2 in the list.
        Assert.Equal((master.Account.account, true), (room.Members[1].Account, room.Members[2].IsRobot));

        // The guest has the first seat now but not the master's rights, which stay with the
        // person.
        Assert.Equal(203, guest.Ask<BeginMatchNotify>(new MatchRoomRequest()).Code);
        // Even the master is held back, with 204, until the guest is ready.
        Assert.Equal(204, master.Ask<BeginMatchNotify>(new MatchRoomRequest()).Code);
        guest.Send(new SetTeamReadyRequest { Ready = true });
        Assert.True(master.Hear<RoomChangeNotify>().RoomView.Members[0].Ok);
        master.Send(new MatchRoomRequest());
        Assert.Equal(garden, master.Hear<MatchResultNotify>().SceneId);
        Assert.Equal(3, master.Hear<GameOverNotify>(60).Report.RecordsMap.Count); // nobody else was called
        guest.Hear<GameOverNotify>();
        Assert.Equal(204, master.Ask<BeginMatchNotify>(new MatchRoomRequest()).Code); // the guest still looks at the result
        master.Ask<LeaveRoomResponse>(new LeaveRoomRequest());
        // When the master leaves, the room lives on and passes to the guest.
        Assert.Equal(guest.Account.account, guest.Hear<RoomChangeNotify>().RoomView.MasterAccount);
    }

    [Fact]
    public void A_room_for_whose_match_there_was_no_place_can_try_again()
    {
        using var master = LogIn();
        using var friend = LogIn();
        Meet(master, friend);
        friend.Send(new SetTeamReadyRequest { Ready = true });
        // Readiness and the start come over different lines; without this wait the start could
        // arrive first.
        friend.Ask<Pong>(new Ping());

        (Server.Knobs.MatchProgram, Server.Knobs.MostMatches) = (Environment.ProcessPath, 0);
        master.Send(new MatchRoomRequest());
        Assert.Equal(2005, master.Hear<OpenRoomFailNotify>().Code);

        // Only the match program is changed back. The friend isn't asked again, so the failed
        // start must have left the readiness standing.
        Server.Knobs.MatchProgram = null;
        master.Send(new MatchRoomRequest());
        master.Hear<MatchResultNotify>();
    }

    /// <summary>There nobody is asked. Whoever said no all the same once kept the others from ever beginning, and none of them saw who it was.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nobody_in_a_room_ends_the_match_of_the_others(bool leaves)
    {
        using var master = LogIn();
        using var friend = LogIn();
        Meet(master, friend);
        friend.Send(new SetTeamReadyRequest { Ready = true });
        friend.Ask<Pong>(new Ping());
        (Server.Knobs.MatchProgram, Server.Knobs.MostMatches) = (Environment.ProcessPath, 0); // it waits for a place
        master.Send(new MatchRoomRequest());
        // The match must already be waiting for its place when the friend leaves or answers.
        master.Ask<Pong>(new Ping());
        if (leaves) friend.Ask<LeaveRoomResponse>(new LeaveRoomRequest());
        else friend.Send(new ReadyForRoomRequest { GameId = "G100" });
        Assert.Equal(2005, master.Hear<OpenRoomFailNotify>().Code); // there was none
        // Hear throws when nothing comes in time, so the exception proves the silence.
        if (!leaves) friend.Hear<OpenRoomFailNotify>();
        else Assert.Throws<Xunit.Sdk.FailException>(() => friend.Hear<OpenRoomFailNotify>(1)); // they are elsewhere by now
    }

    /// <summary>
    /// Leaves the master on seat 0 and the guest on seat 3 of a new room.
    /// </summary>
    static void Meet(Guest master, Guest guest)
    {
        master.Ask<CreateRoomResponse>(new CreateRoomRequest());
        JoinRoom(master, guest);
    }
}
