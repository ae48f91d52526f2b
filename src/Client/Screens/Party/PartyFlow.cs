using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>A party for one goes round: choose, fight, see who stood longest, choose again. The lobby has no say until it is over.</summary>
static class PartyFlow
{
    const string ChooseScene = "Party", ResultScene = "BattleBalance";

    /// <summary>Somebody wants to come along and shows what they can do, when the stage is free.</summary>
    public static bool ShowRewardAD { get; set; }

    /// <summary>After a party hangs a poster.</summary>
    public static bool ShowInterstitials { get; set; }

    static UIViewManager Views => UIViewManager.Instance;

    static bool hasBegun;

    /// <summary>Until the player is back in the lobby, whether they fight just now or not.</summary>
    public static bool IsOn => hasBegun && UICommonData.GameType == EGameType.LocalGame;

    public static void Choose() => GoTo(ChooseScene, UINames.UIMainChoose);

    /// <summary>The map is there already: the match joins it, and the chooser goes.</summary>
    public static void Fight(string map)
    {
        FightController.Next = Leave;
        Views.ClearUI();
        SceneMgr.Instance.JoinFight("match", ChooseScene, map);
    }

    /// <summary>Where the party was chosen, unless friends have called meanwhile.</summary>
    /// <param name="why">The text or its key that the player reads there.</param>
    public static void ReturnToModes(string why = "")
    {
        (FightController.Next, AdsManager.HandleGetRewards, hasBegun) = (null, null, false);
        FlowScreens.GoTo(FlowPhase.Lobby, why);
        SceneMgr.Instance.OnceThere(() =>
        {
            if (FlowScreens.Phase == FlowPhase.Lobby) FlowScreens.Switch(UINames.UIMain, UINames.UIFightChoose);
        });
    }

    /// <summary>Whoever is out early needn't see the end.</summary>
    static void Leave()
    {
        ShowInterstitials = true;
        if (UISinglePlayerData.IsGameOver) GoTo(ResultScene, UINames.UIBalance);
        else Choose();
    }

    static void GoTo(string scene, string screen)
    {
        (UICommonData.GameType, hasBegun) = (EGameType.LocalGame, true);
        Views.ClearUI();
        Views.OpenUI(UINames.UITutorialLoading);
        SceneMgr.Instance.GotoParty(scene, () =>
        {
            Views.ClearUI();
            Views.OpenUI(screen);
        });
    }

    /// <summary>What is due, once. The entrance comes before the poster, and one of them is enough.</summary>
    public static UIMessageBox? ShowPoster()
    {
        var (isEntrance, isPoster) = (ShowRewardAD, ShowInterstitials);
        ShowRewardAD = ShowInterstitials = false;
        AdsManager.HandleGetRewards = (_, _, _) => PartyProgress.UnlockSkin();
        return isEntrance ? AdsManager.ShowRewardedVideos() : isPoster ? AdsManager.ShowInterstitials(onlyNew: true) : null;
    }
}
