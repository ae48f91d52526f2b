using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;

namespace Knockabout.DevLobby.Rules;

/// <summary>Rooms of one's own: who sits where, and in which arena they will fight.</summary>
sealed class Rooms
{
    /// <summary>By then the client listens.</summary>
    const double AfterLogin = 2;

    const int ExchangeSeconds = 20;

    /// <summary>An answer in the last second still counts.</summary>
    const double Travel = 2;

    /// <summary>In which nobody asks once more for the seat of somebody who wants to keep it.</summary>
    const double PauseAfterNo = 30;

    readonly OpenInvitations invitations;
    readonly Dictionary<string, (Room Room, Player Asker, Player Asked, int From, int Seat)> exchanges = [];
    readonly HashSet<Player> settled = [];
    readonly LobbyRules lobby;

    public Rooms(LobbyRules lobby, OpenInvitations invitations)
    {
        this.lobby = lobby;
        this.invitations = invitations;
        lobby.Answer<CreateRoomRequest, CreateRoomResponse>(Create);
        lobby.Answer<InvitePlayerForRoomRequest, InvitePlayerForRoomResponse>(Invite);
        lobby.Answer<AnswerRoomInviteRequest, AnswerRoomInviteResponse>(AnswerInvitation);
        lobby.Answer<SetRoomSceneRequest, SetRoomSceneResponse>(SetScene);
        lobby.Answer<KickOutMemberRequest, KickOutMemberResponse>(KickOut);
        lobby.Answer<AddRobotRequest, AddRobotResponse>(AddRobot);
        lobby.Answer<ExchangePositionRequest, ExchangePositionResponse>(Exchange);
        lobby.Answer<AnswerExchangePositionRequest, AnswerExchangePositionResponse>(AnswerExchange);
        lobby.Answer<LeaveRoomRequest, LeaveRoomResponse>((player, _) =>
        {
            OpenInvitations.GoAhead(player, player.Room);
            Leave(player);
            return new();
        });
        lobby.Entered += player => lobby.After(AfterLogin, () => player.Send(new RoomChangeNotify { RoomView = player.Room?.View }));
        lobby.Lost += player => player.Room?.SetReady(player, false); // who comes back says so
        lobby.Gone += Leave;
        lobby.CalledAway += Leave;
    }

    /// <summary>Somebody is about to leave their room.</summary>
    public event Action<Player> Leaving = _ => { };

    static MapPool Pool => MapPoolStaticData.GetMapPoolByID(MapPoolStaticData.CustomRooms)!;

    CreateRoomResponse Create(Player player, CreateRoomRequest request)
    {
        ThrowIfBusy(player);
        if (request.Type is not (WarType.Default or WarType.Free)) throw new Refusal(Codes.ClosedToday); // all others pay by rank or day
        var room = new Room(lobby, LobbyRules.NewId(), request.Type, player) { SceneId = Util.ToNumbers(Pool.mapList).First() };
        lobby.CallAway(player);
        player.QuietUntil = 0; // they want company again
        room.Take(0, player);
        invitations.AskAlong(room, player, account => player.Send(Invite(player, new() { Account = account })));
        return new() { RoomView = room.View };
    }

    InvitePlayerForRoomResponse Invite(Player player, InvitePlayerForRoomRequest request)
    {
        invitations.Ask<InvitePlayerForRoomNotify>(RoomOf(player), player, request.Account, id => new AnswerRoomInviteRequest { InviteId = id, Accept = true });
        return new() { Account = request.Account };
    }

    AnswerRoomInviteResponse AnswerInvitation(Player player, AnswerRoomInviteRequest request)
    {
        if (invitations.Answer<Room>(player, request.InviteId, request.Accept, request.RefuseInMinitues) is not { } room) return new();
        if (room.Seats.Contains(player)) room.Free(player); // by name, as a robot
        room.Take(room.FreeSeat()!.Value, player);
        room.TellChange();
        return new() { Room = room.View };
    }

    static SetRoomSceneResponse SetScene(Player player, SetRoomSceneRequest request)
    {
        var room = RoomOfMaster(player);
        if (!Util.ToNumbers(Pool.mapList).Contains(request.SceneId)) throw new Refusal(Codes.SeatClosed);
        room.SceneId = request.SceneId;
        room.TellChange();
        return new();
    }

    KickOutMemberResponse KickOut(Player player, KickOutMemberRequest request)
    {
        var room = RoomOfMaster(player);
        if (room.Seats.ElementAtOrDefault(request.Position) is not { } member || member == player) throw new Refusal(Codes.SeatClosed);
        if (member.Room == room)
        {
            Leave(member);
            member.FormerRoom = null; // nor do they call the others away
        }
        else
        {
            room.Free(member);
            room.TellChange();
        }
        player.LeaveOut(member);
        member.Send(new RemoveFromTeamNotify());
        member.Send(new RoomChangeNotify());
        return new();
    }

    AddRobotResponse AddRobot(Player player, AddRobotRequest request)
    {
        var room = RoomOfMaster(player);
        if (!IsSeat(request.Position) || room.Seats[request.Position] is not null) throw new Refusal(Codes.SeatClosed);
        // Friends of anybody here are there to be invited. Of two with the same face one would fight as somebody else. In a full lobby some sit in two rooms, as some play in two matches.
        var neighbours = lobby.Neighbours.Where(other => !room.Seats.Contains(other)).ToArray();
        lobby.Chance.Shuffle(neighbours);
        var stranger = neighbours.OrderBy(other => room.People.Any(person => person.Follows.ContainsKey(other.Account)))
            .ThenBy(other => room.Seats.Any(seated => seated?.Role.HeadImage == other.Role.HeadImage)).ThenByDescending(other => other.IsFree).FirstOrDefault();
        room.AddRobot(request.Position, stranger ?? throw new Refusal(Codes.Busy));
        room.TellChange();
        return new();
    }

    /// <summary>A free seat or a robot's is taken at once; a person is asked.</summary>
    ExchangePositionResponse Exchange(Player player, ExchangePositionRequest request)
    {
        var room = RoomOf(player);
        int own = Array.IndexOf(room.Seats, player);
        if (!IsSeat(request.TargetPosition)) throw new Refusal(Codes.SeatClosed);
        if (room.Seats[request.TargetPosition] is { IsInvented: false } asked)
        {
            if (settled.Contains(asked)) throw new Refusal(Codes.Later);
            if (asked.Match is not null) throw new Refusal(Codes.Busy);
            if (exchanges.Values.Any(exchange => exchange.Asker == player)) throw new Refusal(Codes.Later);
            if (exchanges.Values.Any(exchange => exchange.Asked == asked)) throw new Refusal(Codes.AskedByOthers);
            var id = LobbyRules.NewId();
            exchanges[id] = (room, player, asked, own, request.TargetPosition);
            lobby.After(ExchangeSeconds + Travel, () => EndExchange(id, isSilent: true));
            asked.Send(new RoomChangeNotify { RoomView = room.View }); // or somebody who has just moved would hear of another seat
            asked.Send(new ExchangePositionNotify { ExchangeId = id, FromPosition = own, Timeout = ExchangeSeconds });
            return new() { IsAsked = true };
        }
        Swap(room, own, request.TargetPosition);
        return new();
    }

    AnswerExchangePositionResponse AnswerExchange(Player player, AnswerExchangePositionRequest request)
    {
        if (!exchanges.TryGetValue(request.ExchangeId, out var exchange) || exchange.Asked != player) throw new Refusal(Codes.InvitationGone);
        if (!request.Accept)
        {
            settled.Add(player);
            lobby.After(PauseAfterNo, () => settled.Remove(player));
            EndExchange(request.ExchangeId, isSilent: false);
            return new();
        }
        exchanges.Remove(request.ExchangeId);
        var (room, asker, _, _, seat) = exchange;
        if (asker.Room != room || player.Room != room || room.Leader.Match is not null) throw new Refusal(Codes.InvitationGone);
        if (room.Seats[seat] == asker) return new(); // they had asked each other
        Swap(room, Array.IndexOf(room.Seats, asker), seat);
        return new();
    }

    /// <summary>
    /// Whoever wanted the seat of somebody who has just moved may ask the next one at once: a yes would lead them to another side than they saw.
    /// So it would if they have taken a third seat themselves.
    /// </summary>
    void Swap(Room room, int one, int other)
    {
        room.Swap(one, other);
        foreach (var (id, exchange) in exchanges.ToList())
            if (exchange.Room == room && room.Seats[exchange.Seat] != exchange.Asker && (room.Seats[exchange.Seat] != exchange.Asked || room.Seats[exchange.From] != exchange.Asker)) exchanges.Remove(id);
        room.TellChange();
    }

    /// <summary>Whoever has left the room meanwhile neither keeps a seat nor wants one.</summary>
    void EndExchange(string id, bool isSilent)
    {
        if (!exchanges.Remove(id, out var exchange)) return;
        var (room, asker, asked, _, seat) = exchange;
        if (asker.Room == room && asked.Room == room && room.Seats[seat] != asker) asker.Send(new RefuseExchangeNotify { RoleName = asked.Role.Name, IsSilent = isSilent });
    }

    /// <summary>The next person decides from then on. Without people there is no room, and its robots are free.</summary>
    void Leave(Player player)
    {
        if (player.Room is not { } room) return;
        Leaving(player);
        OpenInvitations.KeepPlaces(player, room.People);
        if (room.Leader == player)
        {
            OpenInvitations.Part(player, room.Friends);
            player.LedRoom = room;
        }
        player.FormerRoom = room;
        room.Free(player);
        invitations.EndThoseOf(player);
        foreach (var (id, exchange) in exchanges.ToList())
            if (exchange.Asker == player || exchange.Asked == player) exchanges.Remove(id); // the others may ask each other at once
        if (room.People.Any())
        {
            lobby.After(0, () => player.TellOfLeaving(room.People)); // by then they may be somewhere else
            room.TellChange();
        }
        else
            foreach (var robot in room.Seats.OfType<Player>().ToList()) room.Free(robot);
    }

    static Room RoomOf(Player player)
    {
        if (player.Match is not null) throw new Refusal(Codes.InMatchAlready);
        return player.Room ?? throw new Refusal(Codes.TeamGone);
    }

    static Room RoomOfMaster(Player player) => RoomOf(player) is { } room && room.Leader == player ? room : throw new Refusal(Codes.LeaderOnly);

    static void ThrowIfBusy(Player player)
    {
        if (player.Team is not null || player.Room is not null) throw new Refusal(Codes.InTeamAlready);
        if (player.Match is not null) throw new Refusal(Codes.InMatchAlready);
    }

    static bool IsSeat(int position) => position is >= 0 and < 2 * Room.SideSize;
}
