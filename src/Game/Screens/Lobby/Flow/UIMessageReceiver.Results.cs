using Knockabout.Game.App;
using Knockabout.Game.Net;

namespace Knockabout.Game.Screens;

/// <summary>The end of a match.</summary>
public sealed partial class UIMessageReceiver
{
    /// <summary>The end of a match on this machine, until the lobby has counted it.</summary>
    static LocalBattleCompleteRequest? uncounted;

    static void ListenToResults()
    {
        Lobby.Keep<GameOverNotify>(OnGetBattleResult);
        GameNetworkManager.LocalBattleCompleted -= Report;
        GameNetworkManager.LocalBattleCompleted += Report;
    }

    /// <summary>Without a connection it goes out as soon as there is one again.</summary>
    static void Report(LocalBattleCompleteRequest end)
    {
        uncounted = end;
        Lobby.Send(end);
    }

    static void OnGetBattleResult(GameOverNotify result)
    {
        uncounted = null;
        if (result.Report is null) return;
        UIFightData.SetResult(result);
        FlowFight.Leave(() => Views.OpenUI(result.Type is WarType.Rank or WarType.RankNoviciate ? UINames.UIRankChange : UINames.UIFightResultAward));
    }
}
