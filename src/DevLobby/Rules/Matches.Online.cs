using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

/// <summary>From the moment when everybody is known to the result, with a process of its own for the match.</summary>
partial class Matches
{
    /// <summary>Seconds in which the host of a match has to be there. Usually it takes one or two.</summary>
    const double LongestStart = 10;

    /// <summary>Seconds after which a host hangs that has reported no end: a match takes five minutes at most. Its place is for others.</summary>
    const double LongestFight = 900;

    void AskAll(Match match)
    {
        ChoosePlace(match);
        Gather(match);
        hosts.Start(match);
        match.Enter(MatchStage.Confirm, lobby.Knobs.ConfirmSeconds);
        match.Tell(match.ConfirmView);
        At(match, MatchStage.Confirm, lobby.Knobs.RobotSeconds, () =>
        {
            foreach (var seat in match.Seats.ToList())
                if (seat.IsRobot) Confirm(match, seat);
        });
        At(match, MatchStage.Confirm, lobby.Knobs.ConfirmSeconds, () =>
        {
            if (!match.Seats.All(seat => seat.HasConfirmed)) Break(match, seat => !seat.HasConfirmed);
        });
    }

    /// <summary>Whoever is missing goes home, with their whole team. The others go on searching.</summary>
    void Break(Match match, Predicate<Seat> isMissing)
    {
        foreach (var seat in match.Seats.Where(seat => seat.Player is { IsInvented: false, Room: null }))
        {
            if (isMissing(seat)) Blame(seat.Player);
            else seat.Player.LetDowns++;
        }
        foreach (var sleeper in match.Seats.Where(seat => !seat.Player.IsInvented && isMissing(seat)).Select(seat => seat.Player))
            if (sleeper.Team is { } team && team.Leader != sleeper) team.SetReady(sleeper, false); // or the leader would start in vain once more, not knowing for whom
        var groups = match.Seats.Where(seat => !seat.Player.IsInvented).GroupBy(seat => (object?)seat.Player.Team ?? seat.Player)
            .Select(group => (People: group.Select(seat => seat.Player).ToList(), GoHome: group.Any(seat => seat.Player.Room is not null || isMissing(seat)))).ToList();
        Dissolve(match);
        foreach (var (people, goHome) in groups)
            if (!goHome) Search(people[0].Team?.Members.ToList() ?? people, match.Type, isAgain: true);
            else foreach (var player in people) player.Send(new OpenRoomFailNotify { Code = Codes.NotConfirmed });
    }

    void Confirm(Player player, ReadyForRoomRequest request)
    {
        if (!request.Ok && player.LocalMatch?.ConfirmInfo.GameId == request.GameId) GiveUpLocal(player);
        if (!request.Ok && player.Match?.Id == request.GameId) GiveUp(player);
        if (player.Match is { Stage: MatchStage.Confirm } match && match.Id == request.GameId)
        {
            if (request.Ok) Confirm(match, match.SeatOf(player)!);
            else if (player.Room is null) Break(match, seat => seat.Player == player); // in a room nobody is asked
        }
    }

    void Confirm(Match match, Seat seat)
    {
        if (seat.HasConfirmed) return;
        seat.HasConfirmed = true;
        match.Tell(new ReadyForRoomNotify { Account = seat.Player.Account, Ok = true });
        if (match.Seats.All(s => s.HasConfirmed)) AwaitHost(match, host => host.Port != 0, () => OpenRoom(match));
    }

    /// <summary>Goes on as soon as the host is that far, and calls the match off if it never is.</summary>
    void AwaitHost(Match match, Func<MatchHost, bool> isFar, Action then)
    {
        const double interval = 0.1;
        double begun = Clock.RealTime;
        Look();

        void Look()
        {
            if (match.Seats.Count == 0) return;
            if (match.Host is { } host ? isFar(host) : !hosts.IsWaiting(match)) GoOn(match, then);
            else if (Clock.RealTime > Math.Max(begun, match.Host?.Begun ?? 0) + LongestStart || match.Host is { IsDead: true })
            {
                Log.Error($"Match {match.Id} is called off: {(match.Host switch { null => "there is no place for it", { IsDead: true } => "its host has died", _ => "its host isn't ready in time" })}");
                CallOff(match);
            }
            else lobby.After(interval, Look);
        }
    }

    void OpenRoom(Match match)
    {
        match.Enter(MatchStage.Pick, lobby.Knobs.PickSeconds);
        // The team's screen is left only now. Whoever comes back to it says so.
        foreach (var seat in match.Seats)
            if (!seat.Player.IsInvented) seat.Player.Team?.Ready.Remove(seat.Player);
        match.Host?.Send(match.HostView);
        match.Tell(match.RoomView);
        At(match, MatchStage.Pick, lobby.Knobs.RobotSeconds, () => PlayRobots(match));
        At(match, MatchStage.Pick, lobby.Knobs.PickSeconds, () => Start(match));
    }

    void PlayRobots(Match match)
    {
        foreach (var seat in match.Seats.ToList())
        {
            if (!seat.IsRobot || seat.IsReady || match.Stage != MatchStage.Pick) continue;
            match.ChooseFor(seat);
            LockIn(match, seat);
        }
    }

    void Choose(Player player, SelectBattlePuppetRequest request)
    {
        if (player.Match is not { Stage: MatchStage.Pick } match || match.SeatOf(player) is not { IsReady: false } seat) return;
        bool isOwned = player.CanPlay(request.PuppetId);
        player.Send(new SelectBattlePuppetResponse { Code = isOwned ? 0 : Codes.NotOwned });
        if (!isOwned) return;
        seat.PuppetId = request.PuppetId;
        TellChoice(match, seat);
    }

    void LockIn(Player player, ReadyForBattleRequest request)
    {
        player.HasEnteredLocal = request.Ok && player.LocalMatch is not null;
        if (player.Match is not { Stage: MatchStage.Pick } match || match.SeatOf(player) is not { PuppetId: not 0 } seat || !request.Ok) return;
        player.Send(new ReadyForBattleResponse());
        LockIn(match, seat);
    }

    void LockIn(Match match, Seat seat)
    {
        seat.IsReady = true;
        TellChoice(match, seat);
        if (match.Seats.All(s => s.IsReady)) Start(match);
    }

    /// <summary>Whoever has not chosen in time plays the puppet they show.</summary>
    void Start(Match match)
    {
        match.Seats.ForEach(match.ChooseFor);
        NoteFriends(match);
        match.Enter(MatchStage.Fight, lobby.Knobs.FightSeconds);
        AwaitHost(match, host => host.IsReady, () =>
        {
            EmptyPockets(match);
            hosts.Begin(match);
            match.HasBegun = true;
            match.Tell(match.FightView);
        });
        At(match, MatchStage.Fight, LongestFight, () => CallOff(match));
        if (match.Host is null) At(match, MatchStage.Fight, lobby.Knobs.FightSeconds, () => End(match, results.Invent(match)));
    }

    /// <summary>What people carry comes along and is used up. What the arena forbids, whatever is played there, stays with them, and so does a bomb where everybody gets one.</summary>
    static void EmptyPockets(Match match)
    {
        var map = SceneStaticData.GetSceneByID(match.SceneId)?.mapID ?? "";
        int[] forbidden = [0, .. Util.ToNumbers(LevelPropSettingStaticData.GetLevelPropSetting(map, 0)?.ForbidProp)];
        foreach (var seat in match.Seats)
        {
            int prop = seat.Player.Role.PropId;
            if (seat.IsRobot || forbidden.Contains(prop) || PropStaticData.GetProp(prop)?.IsGivenIn(match.Type) == true) continue;
            seat.PropId = prop;
            seat.Player.UseProp(prop, 1);
        }
    }

    static void RefillPockets(Match match)
    {
        foreach (var seat in match.Seats)
        {
            if (seat.IsRobot || seat.PropId == 0) continue;
            seat.Player.GainProp(seat.PropId, 1);
            seat.Player.Carry(seat.PropId);
        }
    }

    /// <summary>Counts for everybody who was in it when it began, whether they are here to hear of it or not; unless robots have ended it among themselves.</summary>
    void End(Match match, GameReport report)
    {
        if (report.IsNoReward)
        {
            CallOff(match);
            return;
        }
        bool isLetDown = match.Seats.Exists(seat => IsMissed(match, seat));
        foreach (var seat in match.Seats) Loop.Guard(() => End(match, seat, report, isLetDown)); // or what is wrong with one player would cost the others the match
        Dissolve(match);
    }

    void End(Match match, Seat seat, GameReport report, bool isLetDown)
    {
        if (!report.RecordsMap.ContainsKey(seat.Player.Account)) return;
        if (seat.HasForfeited) Results.TellLeaver(seat, match.Type, report);
        if (seat.IsRobot) return;
        if (IsMissed(match, seat)) Blame(seat.Player);
        else seat.Player.LetDowns = isLetDown ? seat.Player.LetDowns + 1 : 0;
        results.Give(seat.Player, match.Type, report);
        seat.Player.ResultTold = seat.Player.Session is { } line ? (line, Clock.RealTime) : null;
    }

    /// <summary>The match ended while the player's connection was gone, perhaps before the lobby knew.</summary>
    static void TellMissedResult(Player player)
    {
        if (player.ResultTold is var (line, time) && line != player.Session && !line.HasArrived(time)) player.MissedResult ??= player.LastResult;
        player.ResultTold = null;
        if (player.MissedResult is not { } missed) return;
        (player.MissedResult, player.MissedOutcome) = (null, null);
        player.Send(missed);
    }

    /// <summary>A machine without power doesn't say goodbye: the player was told the result, and nobody has heard it.</summary>
    static void NoteMissedOutcome(Player player)
    {
        if (player.ResultTold is not var (line, time) || !line.WasDead(time)) return;
        player.MissedOutcome = player.Matches[0].Result;
        player.IsChanged = true;
    }

    static void TellChoice(Match match, Seat seat)
    {
        var change = new BattlePuppetChangeNotify { Account = seat.Player.Account, PuppetId = seat.PuppetId, Ready = seat.IsReady };
        foreach (var mate in match.Seats)
            if (mate.Camp == seat.Camp) mate.Player.Send(change);
    }
}
