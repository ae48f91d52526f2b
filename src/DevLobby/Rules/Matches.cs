using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;

namespace Knockabout.DevLobby.Rules;

/// <summary>
/// Leads everybody who wants to fight through search, confirmation and the choice of puppets into a match, and out of it.
/// A client alone gets its match against robots at once and hosts it itself.
/// </summary>
sealed partial class Matches
{
    const int SideSize = 3;

    /// <summary>Matches after which all arenas take turns.</summary>
    const int LongAfterTheFirst = 1000;

    readonly LobbyRules lobby;
    readonly OpenInvitations invitations;
    readonly Results results;
    readonly MatchHosts hosts;

    /// <summary>Lower numbers are groups of matches on the players' own machines.</summary>
    int lastNumber = 99;

    public Matches(LobbyRules lobby, OpenInvitations invitations, Teams teams, Rooms rooms, Results results)
    {
        (this.lobby, this.invitations, this.results, hosts) = (lobby, invitations, results, new MatchHosts(lobby));
        lobby.On<MatchRoomRequest>(Begin);
        lobby.Answer<CancelMatchRequest, CancelMatchResponse>(Cancel);
        lobby.On<ReadyForRoomRequest>(Confirm);
        lobby.On<SelectBattlePuppetRequest>(Choose);
        lobby.On<ReadyForBattleRequest>(LockIn);
        lobby.On<LocalBattleCompleteRequest>(EndLocal);
        lobby.Entered += TellMissedResult;
        lobby.Lost += NoteMissedOutcome;
        lobby.Listening += OrderAgain;
        lobby.Gone += Leave;
        lobby.CalledAway += player => player.LocalMatch = null;
        teams.Leaving += Leave;
        rooms.Leaving += Leave;
        hosts.Over += End;
        hosts.Died += CallOff;
    }

    void Begin(Player player, MatchRoomRequest request)
    {
        GiveUp(player);
        var type = player.Team?.Type ?? request.Type; // what the others have come for
        var answer = lobby.Try(() => Admit(player, type), nameof(MatchRoomRequest));
        if (answer.Code != 0)
        {
            player.Send(answer);
            return;
        }
        if (((ICompany?)player.Room ?? player.Team) is { } place) invitations.EndThoseTo(place);
        if (player.Room is { } room)
        {
            BeginInRoom(room);
            return;
        }
        var people = player.Team is { } team ? team.Members.ToList() : [player];

        bool isAlone = people.Count(member => !member.IsInvented) == 1;
        if (isAlone && !lobby.Knobs.IsOnline && !CouldMeetOthers(people, type)) BeginLocal(Make(people, type));
        else Search(people, type);
    }

    /// <summary>Checks whether this player may start a match now.</summary>
    static BeginMatchNotify Admit(Player player, WarType type)
    {
        if (player.Match is not null) throw new Refusal(Codes.InMatchAlready);
        if (player.Room is { } room)
        {
            if (room.Leader != player) throw new Refusal(Codes.LeaderOnly);
            if (!room.IsComplete || room.People.Any(IsFighting)) throw new Refusal(Codes.NotReady);
            return new();
        }
        Parties.Admit(player, type);
        if (player.Team is not { } team) return new();
        if (team.Leader != player) throw new Refusal(Codes.LeaderOnly);
        if (team.Members.Any(member => member != player && (IsFighting(member) || !team.Ready.Contains(member)))) throw new Refusal(Codes.NotReady);
        return new();
    }

    /// <summary>Whoever leaves a fight can't take along those who are still in it: nobody is in two.</summary>
    static bool IsFighting(Player player) => player is { IsInvented: false, Match: not null };

    Match Make(List<Player> people, WarType type)
    {
        var match = new Match(++lastNumber, type);
        match.Seats.AddRange(people.Select((member, i) => new Seat(member) { Camp = type.IsEachAlone() ? (Camp)(i + 1) : Camp.Blue }));
        return match;
    }

    /// <summary>New players see one arena after the other, if they are among themselves; then all take turns. Nobody plays in the same one twice running.</summary>
    void ChoosePlace(Match match)
    {
        Player[] people = [.. match.Seats.Select(seat => seat.Player).Where(player => !player.IsInvented)];
        int matches = people.Max(MatchesOf);
        var (pool, mapList) = MapPoolStaticData.For((int)match.Type, matches);
        // A pack's game may have only arenas that somebody here lacks, and so may a newcomer's turn, which is a single one.
        string[] lists = [mapList, MapPoolStaticData.For((int)WarType.Default, matches).Maps, MapPoolStaticData.For((int)WarType.Default, LongAfterTheFirst).Maps];
        var maps = lists.Select(list => PackMaps.Shared(lobby, match, Util.ToNumbers(list))).FirstOrDefault(shared => shared.Length > 0, []);
        if (maps.Except(people.Select(player => player.LastScene)).ToArray() is { Length: > 0 } others) maps = others;
        match.Place(pool, lobby.Knobs.Scene != 0 ? lobby.Knobs.Scene : maps[lobby.Chance.Next(maps.Length)], hasBeginner: people.Min(MatchesOf) < RookieLevelSeqMapStaticData.EasyMatches);
        foreach (var player in people) player.LastScene = match.SceneId;
    }

    public static int MatchesOf(Player player) => player.Role.BattleTimesMap.Values.Sum(times => times.WinTimes + times.LoseTimes + times.DrawTimes);

    /// <summary>Settles who has gone into the match with friends: whoever leaves it later was there all the same.</summary>
    static void NoteFriends(Match match)
    {
        Player[] present = [.. match.Seats.Where(seat => !seat.IsRobot || seat.Player.IsInvented).Select(seat => seat.Player)];
        foreach (var player in present.Where(player => !player.IsInvented))
        {
            player.CameWith = [.. present.Where(other => other != player && CameTogether(player, other)).Select(other => other.Account)];
            player.Party.Clear(); // what they open after this is another evening
            player.KeepsPlacesUntil = 0;
        }
    }

    /// <summary>Some games know no teams: there friends press Play at the same moment. Those who only live here fill everybody's matches, so they have to be invited.</summary>
    static bool CameTogether(Player one, Player other) =>
        one.Team?.Members.Contains(other) == true || one.Room?.Friends.Contains(other) == true || !other.IsInvented && AreFriends([one], [other]);

    /// <summary>From now on they are in this match.</summary>
    void Gather(Match match)
    {
        FillUp(match);
        foreach (var seat in match.Seats.Where(seat => !seat.IsBorrowed))
            (seat.Player.Match, seat.Player.LocalMatch, seat.Player.LeftMatch) = (match, null, null);
    }

    /// <summary>Fills the free places with players who only live here. When they are all busy, some play in two matches: nobody notices, and nobody plays alone.</summary>
    void FillUp(Match match)
    {
        if (match.IsArranged) return;
        var neighbours = lobby.Neighbours.ToArray();
        lobby.Chance.Shuffle(neighbours);
        while (match.Seats.Count < 2 * SideSize && Next() is { } player)
        {
            int blue = match.Seats.Count(seat => seat.Camp == Camp.Blue);
            var camp = match.Type.IsEachAlone() ? (Camp)(match.Seats.Count + 1) : blue < SideSize ? Camp.Blue : Camp.Red;
            match.Seats.Add(new Seat(player) { Camp = camp, IsBorrowed = !IsFree(player) });
        }

        // Best somebody whose own puppet nobody else wants: then they come as their friends know them.
        Player? Next() => neighbours.Where(player => match.SeatOf(player) is null).MinBy(player => (!IsFree(player), match.HowManyWant(player.Role.ShowPuppet)));
    }

    static bool IsFree(Player player) => player is { IsOnline: true, IsFree: true };

    /// <summary>
    /// Ends what the others wait for. In a room, and from the choice of puppets on, a robot takes over instead. A fight that has begun
    /// keeps the place for whoever comes back, and counts for those who don't, too.
    /// </summary>
    void Leave(Player player)
    {
        if (player.Match is not { Stage: not MatchStage.Fight } match) return;
        if (match.Stage == MatchStage.Pick || player.Room is not null)
        {
            LeaveToRobot(player, match);
            PlayRobots(match);
            return;
        }
        if (match.Stage == MatchStage.Confirm)
        {
            Break(match, seat => seat.Player == player);
            return;
        }
        match.Tell(new CancelMatchResponse { FromAccount = player.Account, FromName = player.Role.Name });
        Dissolve(match);
    }

    /// <summary>Whoever leaves a fight, or looks for another one meanwhile, has their place taken by a robot and gets nothing for it.</summary>
    void GiveUp(Player player)
    {
        if (player.Match is not { Stage: MatchStage.Fight } match) return;
        var seat = match.SeatOf(player)!;
        if (IsMissed(match, seat)) Blame(player);
        else (seat.HasForfeited, seat.ForfeitedMatch) = (true, Results.Forfeit(player, match.Type, seat.PuppetId));
        LeaveToRobot(player, match);
        player.TellChanges(); // what they carried is used up, and no result says so
    }

    /// <summary>The others have waited for them in vain, which is as if they hadn't said yes.</summary>
    static bool IsMissed(Match match, Seat seat) => match.Host is not null && seat is { HasCome: false, Player: { IsInvented: false, Room: null } };

    /// <summary>Robots among themselves play for nobody.</summary>
    void LeaveToRobot(Player player, Match match)
    {
        match.SeatOf(player)!.IsRobot = true;
        player.Match = null;
        if (match.Seats.TrueForAll(seat => seat.IsRobot)) Dissolve(match);
    }

    /// <summary>There is nobody to play the match: it counts for no one, and costs no one a prop.</summary>
    void CallOff(Match match)
    {
        RefillPockets(match);
        match.Tell(new OpenRoomFailNotify { Code = Codes.NoRoom });
        Dissolve(match);
    }

    void Dissolve(Match match)
    {
        foreach (var seat in match.Seats)
        {
            if (seat.Player.Match != match) continue;
            seat.Player.Match = null;
            if (match.Stage == MatchStage.Fight && !seat.IsRobot && !seat.Player.IsOnline) lobby.AwaitReturn(seat.Player);
        }
        match.Seats.Clear();
        hosts.Dismiss(match); // when everybody is free, whatever becomes of its process
    }

    /// <summary>Later, if the match is still at that stage.</summary>
    void At(Match match, MatchStage stage, double seconds, Action action) => lobby.After(seconds, () =>
    {
        if (match.Stage == stage && match.Seats.Count > 0) GoOn(match, action);
    });

    /// <summary>A step that fails ends the match: nobody could leave it, nor begin another, until the lobby is started anew.</summary>
    void GoOn(Match match, Action step)
    {
        bool isDone = false;
        try
        {
            step();
            isDone = true;
        }
        finally
        {
            if (!isDone) CallOff(match);
        }
    }
}
