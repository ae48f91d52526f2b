using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Match.Tools;

namespace Knockabout.Client.Screens;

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
        DrawCurtain();
        SceneMgr.Instance.GotoFight(() =>
        {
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
        DressForPractice();
        Views.ClearUI();
        Views.OpenUI(UINames.UITutorialLoading);
        NetworkEventManager.OnClientReady -= BeginPractice;
        NetworkEventManager.OnClientReady += BeginPractice;
        SceneMgr.Instance.GotoTutorial(Audio.StopAll);
    }

    /// <summary>No lobby has ordered this fight, and clothes and dances are looked up among those whom it sends.</summary>
    public static void DressForPractice()
    {
        if (FightTape.Current is { IsReplay: true }) return; // they come as they were
        int role = UISinglePlayerData.localPracticePlayerCharacterID;
        var puppet = UIPlayerData.GetUIPlayerPuppetByRoleID(role);
        UIFightData.Players = [new() { Account = UIPlayerData.BaseData.UID, PuppetId = role, SkinView = Clothes.PuppetSkinViewToFullSkinDic(puppet?.skins), ActionId = puppet?.animID ?? 0 }];
    }

    static void BeginPractice()
    {
        NetworkEventManager.OnClientReady -= BeginPractice;
        if (UICommonData.GameType != EGameType.LocalPractice) return; // the player has gone elsewhere meanwhile
        Views.ClearUI();
        FightScreens.Open();
    }

    /// <summary>Back on the lobby's stage, where the results are shown. The winners cheer until it is there: whoever has left a match sees its arena empty.</summary>
    public static void Leave(Action showResult)
    {
        bool hasSeenTheEnd = NetworkManager.AwaitsResult;
        if (!hasSeenTheEnd) UIEvents.OnDisconnetNet.RaiseAll(); // who still looks for the way back would be asked about it over the results
        Loop.Guard(PreloadManager.GiveBackFight);
        Views.ClearUI();
        SceneMgr.Instance.AfterFightNew(() =>
        {
            if (hasSeenTheEnd) UIEvents.OnDisconnetNet.RaiseAll();
            showResult();
        });
    }

    /// <summary>Whoever gives up a party game that needs no team is back at its page: in the lobby the same spot starts a ranked match.</summary>
    public static void GiveUp()
    {
        var type = UIFightPrepareData.FightType;
        if (LocalMatch.IsOn) LocalMatch.Cancel();
        else FlowScreens.GoBack();
        if (!type.IsEachAlone()) return;
        SceneMgr.Instance.OnceThere(() =>
        {
            if (FlowScreens.Phase == FlowPhase.Lobby) UIEntertainment.ReturnFrom(type);
        });
    }

    static void DrawCurtain()
    {
        Views.ClearUI();
        Audio.StopAll();
        Audio.Wake(); // in a match one hears the game even while one speaks
        UISounds.Play(SoundEvents.UISoundTypeEx.Stop_UI_Main);
        Views.OpenUI(Devices.ScreenSize.Y / Devices.ScreenSize.X > Square ? UINames.UIFightLoading_PAD : UINames.UIFightLoading);
        UIFightLoading.StaticOnLoadingProcessAdd(0.1f);
    }
}
