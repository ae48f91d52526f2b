using System.Collections;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Match.Events;

namespace Knockabout.Client.Views;

/// <summary>The way back to the login, where everything begins anew: after a lost connection or a change of language.</summary>
public sealed partial class SceneMgr
{
    public void Reconnect(Action? afterSceneLoaded = null)
    {
        UIEvents.OnReconnectToAccount.RaiseAll();
        Begin(ReturnToLogin(afterSceneLoaded));
    }

    public void ReturnToAccount()
    {
        UIEvents.OnReconnectToAccount.RaiseAll();
        UIEvents.OnDisconnetNet.RaiseAll();
        Begin(ReturnToLogin(null));
    }

    static IEnumerator ReturnToLogin(Action? after)
    {
        yield return null;
        ForgetPlayer();
        yield return null;
        UIEvents.OnClearPuppet.RaiseAll();
        yield return null;
        FrameScheduler.KillAll(); // whatever the puppets of a fight were about to do
        yield return Load(Account, after);
        Views.DestroyUI(UINames.UIWaiting);
    }

    static void ForgetPlayer()
    {
        Views.ClearUI();
        UIViewManager.ReadLanguage();
        Views.OpenUI(UINames.UIWaiting);
        NetworkManager.Instance.IsLogin = false;
        Audio.StopAll();
        UIDataManager.ResetData();
        RewardQueue.Forget();
        Views.SetUISound(true);
        NetworkManager.Instance.CloseNet();
        SyncMessageWaitingManager.Instance.CloseView(clearAll: true);
    }
}
