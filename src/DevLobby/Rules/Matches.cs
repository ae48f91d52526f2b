using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;

namespace Knockabout.DevLobby.Rules;

/// <summary>
/// Finds opponents and leads everybody through confirmation and the choice of puppets into the fight.
/// A client alone gets its match against robots at once and hosts it itself.
/// </summary>
sealed partial class Matches
{
    const int SideSize = 3;

    readonly LobbyRules lobby;
    readonly Results results;
    int lastNumber;

    public Matches(LobbyRules lobby, Teams teams, Results results)
    {
        (this.lobby, this.results) = (lobby, results);
        lobby.On<MatchRoomRequest>(Begin);
        lobby.Answer<CancelMatchRequest, CancelMatchResponse>(Cancel);
        lobby.On<ReadyForRoomRequest>(Confirm);
        lobby.On<SelectBattlePuppetRequest>(Choose);
        lobby.On<ReadyForBattleRequest>(LockIn);
        lobby.On<SetVoiceMemberIdRequest>(SetVoice);
        lobby.On<LocalBattleCompleteRequest>(EndLocal);
        lobby.On<GoodJobRequest>(Like);
        lobby.Gone += Leave;
        teams.Leaving += Leave;
    }

    void Begin(Player player, MatchRoomRequest request)
    {
        var answer = lobby.Try(() => Admit(player, request.Type), nameof(MatchRoomRequest));
        if (answer.Code != 0)
        {
            player.Send(answer);
            return;
        }
        var people = player.Team is { } team ? team.Members.ToList() : [player];
        player.Team?.Ready.RemoveWhere(member => !member.IsInvented);

        bool isAlone = people.Count(member => !member.IsInvented) == 1;
        if (isAlone && !lobby.Knobs.IsOnline) BeginLocal(player, people, request.Type);
        else Search(people, request.Type);
    }

    /// <summary>Checks whether this player may start a match now.</summary>
    BeginMatchNotify Admit(Player player, WarType type)
    {
        if (player.Match is not null) throw new Refusal(Codes.InMatchAlready);
        Parties.Admit(player, type);
        if (player.Team is not { } team) return new();
        if (team.Leader != player) throw new Refusal(Codes.LeaderOnly);
        if (team.Members.Any(member => !team.Ready.Contains(member) && member != player)) throw new Refusal(Codes.NotReady);
        return new();
    }

    void Search(List<Player> people, WarType type)
    {
        var match = Make(people, type);
        foreach (var member in people) member.Match = match;
        match.Enter(MatchStage.Search, lobby.Knobs.MatchSeconds);
        match.Tell(match.SearchView);
        At(match, MatchStage.Search, lobby.Knobs.MatchSeconds, () => AskAll(match));
    }

    /// <summary>Where such matches take place, and how good the robots are there.</summary>
    static MapPool PoolOf(WarType type, bool isNewcomer)
    {
        const int ranked = 50002, firstMatches = 50003, pawBall = 50004;
        return MapPoolStaticData.GetMapPoolByID(type == WarType.Football ? pawBall : isNewcomer ? firstMatches : ranked)!;
    }

    /// <summary>New players see one arena after the other; then all take turns.</summary>
    Match Make(List<Player> people, WarType type)
    {
        int matches = people[0].Role.BattleTimesMap.Values.Sum(times => times.WinTimes + times.LoseTimes + times.DrawTimes);
        var lesson = RookieLevelSeqMapStaticData.GetRookieLevelSeqMapData(matches + 1);
        var pool = PoolOf(type, lesson is not null);
        var maps = Util.ToNumbers(type == WarType.Football ? pool.mapList : lesson?.mapList ?? pool.mapList).ToArray();
        var match = new Match(++lastNumber, type, pool) { SceneId = lobby.Knobs.Scene != 0 ? lobby.Knobs.Scene : maps[lobby.Chance.Next(maps.Length)] };
        match.Seats.AddRange(people.Select((member, i) => new Seat(member, type == WarType.Point ? (Camp)(i + 1) : Camp.Blue)));
        return match;
    }

    /// <summary>Fills the free places with players who only live here.</summary>
    void FillUp(Match match)
    {
        var free = lobby.Players.All.Where(player => player is { IsInvented: true, Team: null, Match: null }).ToArray();
        lobby.Chance.Shuffle(free);
        foreach (var player in free.Take(2 * SideSize - match.Seats.Count))
        {
            int blue = match.Seats.Count(seat => seat.Camp == Camp.Blue);
            var camp = match.Type == WarType.Point ? (Camp)(match.Seats.Count + 1) : blue < SideSize ? Camp.Blue : Camp.Red;
            match.Seats.Add(new Seat(player, camp));
        }
    }

    CancelMatchResponse Cancel(Player player, CancelMatchRequest _)
    {
        if (player.Match is not { Stage: MatchStage.Search } match) throw new Refusal(Codes.InMatchAlready);
        var response = new CancelMatchResponse { FromAccount = player.Account, FromName = player.Role.Name };
        foreach (var seat in match.Seats)
            if (seat.Player != player) seat.Player.Send(response);
        Dissolve(match);
        return response;
    }

    /// <summary>Ends what the others wait for. From the choice of puppets on a robot takes over instead.</summary>
    void Leave(Player player)
    {
        if (player.Match is not { } match) return;
        if (match.Stage >= MatchStage.Pick)
        {
            match.SeatOf(player)!.IsRobot = true;
            player.Match = null;
            PlayRobots(match);
            return;
        }
        if (match.Stage == MatchStage.Search) match.Tell(new CancelMatchResponse { FromAccount = player.Account, FromName = player.Role.Name });
        else match.Tell(new OpenRoomFailNotify { Code = Codes.NotConfirmed });
        Dissolve(match);
    }

    static void Dissolve(Match match)
    {
        foreach (var seat in match.Seats)
            if (seat.Player.Match == match) seat.Player.Match = null;
        match.Seats.Clear();
    }

    /// <summary>Later, if the match is still at that stage.</summary>
    void At(Match match, MatchStage stage, double seconds, Action action) => lobby.After(seconds, () =>
    {
        if (match.Stage == stage && match.Seats.Count > 0) action();
    });
}
