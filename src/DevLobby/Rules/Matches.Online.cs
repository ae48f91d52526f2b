namespace Knockabout.DevLobby.Rules;

partial class Matches
{
    void AskAll(Match match)
    {
        FillUp(match);
        foreach (var seat in match.Seats) seat.Player.Match = match;
        match.Enter(MatchStage.Confirm, lobby.Knobs.ConfirmSeconds);
        match.Tell(match.ConfirmView);
        At(match, MatchStage.Confirm, lobby.Knobs.RobotSeconds, () =>
        {
            foreach (var seat in match.Seats.ToList())
                if (seat.IsRobot) Confirm(match, seat);
        });
        At(match, MatchStage.Confirm, lobby.Knobs.ConfirmSeconds, () =>
        {
            match.Tell(new OpenRoomFailNotify { Code = Codes.NotConfirmed });
            Dissolve(match);
        });
    }

    void Confirm(Player player, ReadyForRoomRequest request)
    {
        if (player.Match is { Stage: MatchStage.Confirm } match && match.Id == request.GameId && request.Ok) Confirm(match, match.SeatOf(player)!);
    }

    void Confirm(Match match, Seat seat)
    {
        if (seat.HasConfirmed) return;
        seat.HasConfirmed = true;
        match.Tell(new ReadyForRoomNotify { Account = seat.Player.Account, Ok = true });
        if (match.Seats.All(s => s.HasConfirmed)) OpenRoom(match);
    }

    void OpenRoom(Match match)
    {
        match.Enter(MatchStage.Pick, lobby.Knobs.PickSeconds);
        foreach (var seat in match.Seats) seat.Player.Send(match.RoomView(seat));
        At(match, MatchStage.Pick, lobby.Knobs.RobotSeconds, () => PlayRobots(match));
        At(match, MatchStage.Pick, lobby.Knobs.PickSeconds, () => Start(match));
    }

    void PlayRobots(Match match)
    {
        foreach (var seat in match.Seats.ToList())
        {
            if (!seat.IsRobot || seat.IsReady || match.Stage != MatchStage.Pick) continue;
            if (seat.PuppetId == 0) seat.PuppetId = match.FavouriteOf(seat);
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

    void SetVoice(Player player, SetVoiceMemberIdRequest request)
    {
        if (player.Match?.SeatOf(player) is not { } seat) return;
        seat.VoiceId = request.MemberId;
        player.Send(new SetVoiceMemberIdResponse());
        player.Match.Tell(new VoiceMemberIdChangeNotify { Account = player.Account, MemberId = request.MemberId });
    }

    /// <summary>Whoever has not chosen in time plays the puppet they show.</summary>
    void Start(Match match)
    {
        foreach (var seat in match.Seats)
            if (seat.PuppetId == 0) seat.PuppetId = match.FavouriteOf(seat);
        match.Enter(MatchStage.Fight, lobby.Knobs.FightSeconds);
        match.Tell(match.FightView);
        At(match, MatchStage.Fight, lobby.Knobs.FightSeconds, () => End(match, results.Invent(match)));
    }

    void End(Match match, GameReport report)
    {
        foreach (var seat in match.Seats)
            if (!seat.IsRobot) results.Give(seat.Player, match.Type, report);
        Dissolve(match);
    }

    static void TellChoice(Match match, Seat seat)
    {
        var change = new BattlePuppetChangeNotify { Account = seat.Player.Account, PuppetId = seat.PuppetId, Ready = seat.IsReady };
        foreach (var mate in match.Seats)
            if (mate.Camp == seat.Camp) mate.Player.Send(change);
    }
}
