using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Ui;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>What can be done with the chosen game.</summary>
public sealed partial class UIEntertainment
{
    /// <summary>Some games need a team first, the others go straight into the queue.</summary>
    void OnClickStartMatchButton()
    {
        if (_currentEntertainment is not { } game) return;
        if (FlowScreens.Phase != FlowPhase.Lobby)
        {
            UIUtilities.ShowGameState(UICommonData.GameType);
            return;
        }
        UIFightPrepareData.FightType = game.Type;
        if (game.IsTeam) FlowScreens.Ask(new CreateTeamRequest { Type = game.Type });
        else FlowScreens.Ask(new MatchRoomRequest { Type = game.Type });
    }

    void OnClickHelpButton()
    {
        if (RowOf(_currentEntertainment) is not { } row) return;
        var rules = UIUtilities.Say(row.description, GameSettings.LIVES_FOR_TEAMLIFE, (int)GameSettings.DEFAULT_BOMB_REFRESH_TIME, (int)GameManagerDemo.LongestTurn);
        UIMessageBox.Show($"{rules}\n\n{OpeningTimes(_currentEntertainment!)}\n{UITexts.Say("Party_Cost")}", row.name, null, null, MessageBoxButtons.Confirm);
    }

    void OnClickRankButton() => UIViewManager.Instance.OpenUI(UINames.UIEntertainmentRank);

    /// <summary>To where the player came from: the lobby has a door of its own to the parties.</summary>
    void OnClickReturnButton() => FlowScreens.Switch(UINames.UIEntertainment, WayBack);
}
