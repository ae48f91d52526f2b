using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Engine.Input;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Views;

/// <summary>What opens by itself when the stores, the settings or the link have news.</summary>
public sealed partial class UIViewManager
{
    static void ListenToNews()
    {
        NetworkManager.Screens = new LinkScreens();
        Hook(false);
        Hook(true);
        UIControl.Used -= TellWhatWrites;
        UIControl.Used += TellWhatWrites;
    }

    /// <summary>A gamepad has no letters, and a caret that blinks doesn't say so.</summary>
    static void TellWhatWrites(UIControl control)
    {
        if (control is UIInput && Devices.InUse == DeviceKind.Pad) UIMessageBoxToast.Show("View_Letters");
    }

    static void Hook(bool isOn)
    {
        HubExtensions.Hook(ref UIEvents.OnLanguageChanged, StartAnew, isOn);
        HubExtensions.Hook(ref UIEvents.OnShowRewards, RewardQueue.Add, isOn);
        HubExtensions.Hook(ref UIEvents.OnGetRewards, RewardQueue.Add, isOn);
        HubExtensions.Hook(ref UIEvents.OnShowNewPuppets, RewardQueue.ShowPuppets, isOn);
    }

    /// <summary>Texts are read when a screen is made, so a new language begins at the login.</summary>
    static void StartAnew()
    {
        bool isGreeted = UICommonData.IsPopUp;
        SceneMgr.Instance.Reconnect(() => UICommonData.IsPopUp = isGreeted); // nobody wants to close the same news again
    }

    /// <summary>They have the stage to themselves. Whoever comes while others are on it waits for their turn.</summary>
    internal static void ShowNewPuppets()
    {
        if (Instance.IsViewOpen(UINames.UIGetNewRole)) return;
        Instance.SetAllShowUIVisible(false, false);
        if (Instance.OpenUI(UINames.UIGetNewRole) is null) Instance.SetAllShowUIVisible(true, false);
    }
}
