/*
 * Answers the link's questions from plain properties and writes its requests as short words into
 * Asked, in the order they come, for tests to compare. Sync messages leave no trace.
 */
using Knockabout.Game.Net;

namespace Knockabout.Game.Tests.Net;

/// <summary>Stands for the game around the link and notes what it is asked.</summary>
sealed class FakeHost : ILinkHost
{
    public List<string> Asked { get; } = [];
    public string LobbyAddress { get; set; } = "127.0.0.1";
    public int LobbyPort { get; set; }
    public string Account { get; set; } = "";
    public string ReconnectToken { get; set; } = "";
    public bool IsInOnlineMatch { get; set; }
    public Action LogIn { get; private set; } = () => { };

    public void HoldLocalMatch() => Asked.Add("hold match");
    public void ShowWaiting() => Asked.Add("show waiting");
    public void HideWaiting() => Asked.Add("hide waiting");

    public void AskAfterLoss(Action logIn, Action quit)
    {
        Asked.Add("ask");
        // Kept so that a test can press the button itself by calling LogIn; the quit action is
        // dropped.
        LogIn = logIn;
    }

    public void ReturnToAccount() => Asked.Add("account scene");
    public void Quit() => Asked.Add("quit");
    public void OnSendSyncMessage(string messageType) { }
    public void OnGetSyncMessage(string messageType) { }
}
