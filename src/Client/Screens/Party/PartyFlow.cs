using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Match.Rules;

namespace Knockabout.Client.Screens;

/// <summary>A party for one goes round: choose, fight, see who stood longest, choose again. The lobby has no say until it is over.</summary>
static class PartyFlow
{
    const string ChooseScene = "Party", ResultScene = "BattleBalance";

    static UIViewManager Views => UIViewManager.Instance;

    public static void Choose() => GoTo(ChooseScene, UINames.UIMainChoose);

    /// <summary>The map is there already: the match joins it, and the chooser goes.</summary>
    public static void Fight(string map)
    {
        FightController.Next = Leave;
        Views.ClearUI();
        SceneMgr.Instance.JoinFight("match", ChooseScene, map);
    }

    public static void ReturnToLobby()
    {
        FightController.Next = null;
        FlowScreens.GoTo(FlowPhase.Lobby);
    }

    /// <summary>Whoever is out early needn't see the end.</summary>
    static void Leave()
    {
        if (UISinglePlayerData.IsGameOver) GoTo(ResultScene, UINames.UIBalance);
        else Choose();
    }

    static void GoTo(string scene, string screen)
    {
        UICommonData.GameType = EGameType.LocalGame;
        Views.ClearUI();
        Views.OpenUI(UINames.UITutorialLoading);
        SceneMgr.Instance.GotoParty(scene, () =>
        {
            Views.ClearUI();
            Views.OpenUI(screen);
        });
    }
}
