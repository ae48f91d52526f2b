using System.Collections;
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Views;

/// <summary>The ways between lobby, matches and lessons, one at a time: a new way replaces the one under way.</summary>
public sealed partial class SceneMgr : ComponentSingleton<SceneMgr>
{
    public const string LobbyScene = "LobbyBgDisplay";

    const string Transit = "Empty", Fight = "Map000", Account = "Account";

    /// <summary>What a frame of loading adds to the bar of the match's curtain, for each part that is loaded.</summary>
    const float BarSpeed = 0.08f;

    Routine? current;

    /// <summary>Raised while a scene loads, with what the loading bar gains.</summary>
    public static event Action<float>? Loading;

    static UIViewManager Views => UIViewManager.Instance;

    public void LoadScene(string sceneName, Action? afterLoad = null) => current = StartRoutine(Load(sceneName, afterLoad));

    public void GotoFight(Action? afterSceneLoaded = null)
    {
        LeaveLobby();
        Views.HudRoot.Active = true;
        Begin(EnterFight(afterSceneLoaded));
    }

    /// <summary>Into a lesson, a local game or practice.</summary>
    public void GotoTutorial(Action? afterSceneLoaded = null)
    {
        LeaveLobby();
        Begin(Through(Transit, () => EnterFight(afterSceneLoaded)));
    }

    /// <summary>From a match. Whatever it had running on the frame scheduler ends.</summary>
    public void AfterFight(Action? afterSceneLoaded = null)
    {
        FrameScheduler.KillAll();
        Begin(Through(Transit, () => ReturnFrom(afterSceneLoaded, keepsResult: false)));
    }

    /// <summary>From a match that is over, without the empty scene between. The result stays until the next match.</summary>
    public void AfterFightNew(Action afterSceneLoaded)
    {
        FrameScheduler.KillAll();
        Begin(ReturnFrom(afterSceneLoaded, keepsResult: true));
    }

    /// <summary>From a lesson, whose puppets have as much running.</summary>
    public void AfterTutorial(Action? afterSceneLoaded = null) => AfterFight(afterSceneLoaded);

    /// <summary>From the lobby or a match to one of the screens of a party for one.</summary>
    public void GotoParty(string scene, Action afterSceneLoaded)
    {
        FrameScheduler.KillAll();
        Begin(ReturnFrom(afterSceneLoaded, keepsResult: true, scene));
    }

    /// <summary>Into a match on a map that is loaded already.</summary>
    public void JoinFight(string fightScene, string closeScene, string map)
    {
        LeaveLobby();
        Loop.Guard(() => RenderGraphicsManager.instance.EnterGame(true, true));
        Knockabout.Client.Views.LoadScene.Instance.Load(fightScene, closeScene, map);
    }

    /// <summary>At once, or when the way under way has ended, as that sweeps all screens away.</summary>
    public void OnceThere(Action act)
    {
        StartRoutine(Await());

        IEnumerator Await()
        {
            while (current is { IsOver: false }) yield return null;
            act();
        }
    }

    protected override void OnCreate() => Owner.KeepAcrossScenes();

    void Begin(IEnumerator way)
    {
        current?.Stop();
        current = StartRoutine(way);
    }

    void LeaveLobby()
    {
        current?.Stop();
        UICommonData.IsInGameScene = true;
        Views.SetUISound(false);
        Views.ForgetPlaces();
        UIEvents.OnClearPuppet.RaiseAll();
    }

    static IEnumerator Load(string name, Action? afterLoad, Wait? pause = null)
    {
        var load = SceneTree.LoadAsync(name);
        while (!load.IsOver)
        {
            Loading?.Invoke(load.Progress * BarSpeed);
            yield return pause;
        }
        afterLoad?.Invoke();
    }

    static IEnumerator Through(string transit, Func<IEnumerator> next)
    {
        yield return Load(transit, null);
        yield return next();
    }

    static IEnumerator EnterFight(Action? after)
    {
        Loop.Guard(() => RenderGraphicsManager.instance.EnterGame(true, false));
        yield return Load(Fight, after);
    }

    /// <summary>What only sounds or looks wrong keeps nobody from the lobby.</summary>
    static IEnumerator ReturnFrom(Action? after, bool keepsResult, string scene = LobbyScene)
    {
        Views.HudRoot.Active = true;
        Loop.GuardEach(
            Audio.StopAll, Views.ClearHud, () => Views.SetUISound(true), () => UISounds.Play(SoundEvents.UISoundTypeEx.Play_UI_Main),
            () => RenderGraphicsManager.instance.EnterGame(false, UICommonData.GameType == EGameType.LocalGame));
        yield return Load(scene, null, Wait.TickEnd); // in the next tick a slow window would have shown the stage bare
        UICommonData.IsInGameScene = false;
        // Who comes back still wants to know how the match went.
        after?.Invoke();
        if (keepsResult) yield break;
        UIFightData.ResetData();
        UIResultData.ResetData();
    }
}
