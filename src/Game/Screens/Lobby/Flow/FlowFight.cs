/*
 * Leads from the lobby into a match and back again. EnterOnline and EnterLocal hide the change of
 * scene behind DrawCurtain, while EnterPractice opens the tutorial's curtain and lets
 * BeginPractice open the fight screens once the network client is ready. Leave takes the way back
 * and hands the result window on to the scene change. Progress is kept in the static UICommonData
 * and UIFightData, so the order of the assignments matters.
 */
using Knockabout.Engine.Input;
using Knockabout.Engine.Sound;
using Knockabout.Game.Actor;
using Knockabout.Game.App;
using Knockabout.Game.Match;
using Knockabout.Game.Net;

namespace Knockabout.Game.Screens;

/// <summary>The way from the choice of puppets into a match, and out of it.</summary>
static class FlowFight
{
    /// <summary>Squarer windows have a curtain of their own.</summary>
    const float Square = 0.67f;

    static UIViewManager Views => UIViewManager.Instance;

    public static void EnterOnline()
    {
        UICommonData.GameType = EGameType.FightLoading;
        UIFightData.LoadState = UIFightData.FightLoadState.SceneLoading;
        HumanData.SetCurrentPlayerGroupIDAndUID((uint)UIFightPrepareData.GroupID, UIPlayerData.BaseData.UID, (uint)UIFightPrepareData.TeamType);
        HumanData.currentCharactorID = UICommonData.CharacterID;
        DrawCurtain();
        SceneMgr.Instance.GotoFight(() =>
        {
            // Both states move on before OnStartClient is raised, so its listeners already read
            // Connecting and Fight.
            UIFightLoading.StaticOnLoadingProcessAdd(0.1f);
            (UIFightData.LoadState, UICommonData.GameType) = (UIFightData.FightLoadState.Connecting, EGameType.Fight);
            UIEvents.OnStartClient?.Invoke();
        });
    }

    public static void EnterLocal()
    {
        DrawCurtain();
        SceneMgr.Instance.GotoTutorial();
    }

    public static void EnterPractice()
    {
        Views.ClearUI();
        Views.OpenUI(UINames.UITutorialLoading);
        // Removing a handler that isn't there does nothing, so entering practice twice still
        // leaves one subscription and BeginPractice runs once.
        NetworkEventManager.OnClientReady -= BeginPractice;
        NetworkEventManager.OnClientReady += BeginPractice;
        SceneMgr.Instance.GotoTutorial(Audio.StopAll);
    }

    static void BeginPractice()
    {
        // Detached before the check below, so that a visit the player has left doesn't answer a
        // later ready signal.
        NetworkEventManager.OnClientReady -= BeginPractice;
        if (UICommonData.GameType != EGameType.LocalPractice) return; // the player has gone elsewhere meanwhile
        Views.ClearUI();
        FightScreens.Open();
    }

    /// <summary>Back on the lobby's stage, where the results are shown.</summary>
    public static void Leave(Action showResult)
    {
        UIEvents.OnDisconnetNet?.Invoke();
        Views.ClearUI();
        // The result goes along as a callback because a window opened before ClearUI would be
        // cleared with the rest.
        SceneMgr.Instance.AfterFightNew(showResult);
    }

    static void DrawCurtain()
    {
        Views.ClearUI();
        Audio.StopAll();
        UISounds.Play(SoundEvents.UISoundTypeEx.Stop_UI_Main);
        // Height over width: 1024x768 gives 0.75 and the PAD curtain, 1280x720 gives 0.56 and the
        // wide one.
        Views.OpenUI(Devices.ScreenSize.Y / Devices.ScreenSize.X > Square ? UINames.UIFightLoading_PAD : UINames.UIFightLoading);
        UIFightLoading.StaticOnLoadingProcessAdd(0.1f);
    }
}
