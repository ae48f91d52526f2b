namespace Knockabout.DevLobby.Rules;

/// <summary>Remembers which steps of the guide a player has seen, and what else the client only reports.</summary>
sealed class Lessons
{
    /// <summary>The guide has a dozen; a newer game may have more.</summary>
    const int MostSteps = 200;

    public Lessons(LobbyRules lobby)
    {
        lobby.Answer<SetGuideStepRequest, SetGuideStepResponse>((player, request) =>
        {
            player.Role.GuideStep = Numbers.Write(Numbers.Read(player.Role.GuideStep).Append(request.UnitId).Distinct().Take(MostSteps));
            player.IsChanged = true;
            return new();
        });
        lobby.Answer<MmrRequest, MmrResponse>((player, _) => new() { MmrValues = { [(int)WarType.Rank] = player.Role.PvpLevel * 100 } });
        lobby.Answer<GetRoleChangedDataRequest, GetRoleChangedDataResponse>((player, _) => new() { ChangedData = player.TakeChanges() });
        lobby.On<StatisticsStartTrainRequest>((_, _) => { });
        lobby.On<StatisticsFinishTrainRequest>((_, _) => { });
        lobby.On<StatisticsEnterPageRequest>((_, _) => { });
    }
}
