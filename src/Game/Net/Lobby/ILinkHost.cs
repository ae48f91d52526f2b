namespace Knockabout.Game.Net;

/// <summary>What the link must know of the game around it, and what it asks of it when the connection is lost.</summary>
public interface ILinkHost
{
    string LobbyAddress { get; }
    int LobbyPort { get; }
    string Account { get; }
    string ReconnectToken { get; }

    /// <summary>In a match on a game server, or on the way into it: the player must not be disturbed.</summary>
    bool IsInOnlineMatch { get; }

    /// <summary>Lets everybody in a match that this process runs stand still until the lobby is back.</summary>
    void HoldLocalMatch();

    /// <summary>Blocks input and shows that the game waits for the lobby.</summary>
    void ShowWaiting();

    /// <summary>Also forgets every answer that is still awaited.</summary>
    void HideWaiting();

    /// <summary>Says that the connection is lost; the player logs in again or quits.</summary>
    void AskAfterLoss(Action logIn, Action quit);

    /// <summary>Back to the account scene, where the login begins anew.</summary>
    void ReturnToAccount();

    void Quit();

    void OnSendSyncMessage(string messageType);
    void OnGetSyncMessage(string messageType);
}
