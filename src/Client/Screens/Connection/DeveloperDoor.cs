using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Net;

namespace Knockabout.Client.Screens;

/// <summary>Opens a screen by which developers connect past the usual way, and takes them there.</summary>
public sealed class DeveloperDoor : Component
{
    /// <summary>Of the only match on a host without a lobby.</summary>
    const int Group = 1;

    public string view = "";

    protected override void OnStart()
    {
        (UIEvents.OnStartClient, UIEvents.ConnectAccount) = (EnterMatch, LogIn);
        MatchClient.Refused += GoBack;
        MatchClient.Lost += OnMatchLost;
        UIViewManager.Instance.OpenUI(view);
    }

    protected override void OnDestroy()
    {
        (UIEvents.OnStartClient, UIEvents.ConnectAccount) = (null, null);
        MatchClient.Refused -= GoBack;
        MatchClient.Lost -= OnMatchLost;
    }

    static void EnterMatch()
    {
        FightScreens.Open();
        GameNetworkManager.Instance.StartClient(new(UICommonData.GameServerIP, UICommonData.GameServerPort, Group, MatchTicket.Visitor, UIPlayerData.BaseData.UserName, UICommonData.CharacterID)
        {
            Clothes = UIFightPrepareData.puppetSkinView,
        });
    }

    static void OnMatchLost() => GoBack("Network_NoHost");

    /// <summary>To the door, which may have been the wrong one.</summary>
    static void GoBack(string why)
    {
        UIViewManager.Instance.ClearUI();
        SceneTree.Load(SceneTree.ActiveScene);
        UIMessageBoxToast.Show(why);
    }

    static void LogIn(string url)
    {
        if (!Uri.TryCreate(url.Contains("://") ? url : $"http://{url}", UriKind.Absolute, out var place))
        {
            UIMessageBoxToast.Show("View_NoAnswer");
            return;
        }
        LoginDriver.AccountServer = place.Authority;
        UIViewManager.Instance.ClearUI();
        SceneTree.Load("Account");
    }
}
