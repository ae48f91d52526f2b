using Knockabout.Engine.Scenes;

namespace Knockabout.Game.Net;

partial class NetworkManager
{
    /// <summary>
    /// Decides how to get back: on a new socket with the token, which keeps the player where they are,
    /// or after too long a silence through a new login.
    /// </summary>
    /// <param name="deltaTime">Seconds of silence.</param>
    /// <param name="disconnected">The lobby does not take this login back.</param>
    public void Reconnect(float deltaTime, bool socketError, bool disconnected)
    {
        // Before the login there is nothing to go back to; whoever logs in hears of the error.
        if (!IsLogin) return;

        // In a match the retries go on at their own pace; a refusal must not start them again at once.
        if (IsReconnecting && (!disconnected || Host.IsInOnlineMatch)) return;

        bool isBroken = socketError || deltaTime > RECONNECTINTERVAL || !client.ClientReady;
        if (Host.IsInOnlineMatch) ReconnectSocket();
        else if (disconnected || deltaTime > MESSAGEMAXINTERVAL) LogInAnew(disconnected);
        else if (isBroken)
        {
            Host.HoldLocalMatch();
            Host.ShowWaiting();
            ReconnectSocket();
        }
    }

    /// <summary>Connects and presents the token of the last login.</summary>
    public void LoginWithToken() => LoginLobby(() => SendMessage(nameof(ReconnectRequest), new ReconnectRequest
    {
        Account = Host.Account,
        ReconnectToken = Host.ReconnectToken,
    }));

    void ReconnectSocket()
    {
        IsReconnecting = true;
        CloseConnect();
        bool hasNetwork = Reachability.Of(Host.LobbyAddress) != NetworkReachability.None;
        if (hasNetwork) LoginWithToken();
        ReconnectComponent.Instance.StartReconnect(hasNetwork ? ReconnectComponent.ReconnetType.Reconnet : ReconnectComponent.ReconnetType.NotReachable);
    }

    void LogInAnew(bool atOnce)
    {
        IsReconnecting = true;
        ReconnectComponent.Instance.ResetReconnect();
        IsLogin = false;
        CloseConnect();
        client.LastGetMessageDateTime = Clock.Now;
        Host.HideWaiting();
        if (atOnce) Host.ReturnToAccount();
        else Host.AskAfterLoss(Host.ReturnToAccount, Host.Quit);
    }
}
