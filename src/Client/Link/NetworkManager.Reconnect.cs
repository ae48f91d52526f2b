using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Link;

partial class NetworkManager
{
    /// <summary>The key of the text that says that the lobby can't be reached.</summary>
    public const string LostText = "MessageBox_100";

    public static string LobbyDoor => $"{UICommonData.LobbyServerIP}:{UICommonData.LobbyServerPort}";

    /// <summary>In a match on a game server, or on the way into it: the player must not be disturbed.</summary>
    public static bool IsInOnlineMatch =>
        UICommonData.IsConnectingGameServer || UICommonData.IsInGame && UIFightData.LoadState == UIFightData.FightLoadState.Connected;

    /// <summary>That match is over. Only the lobby knows how it ended, and leads out of it.</summary>
    public static bool AwaitsResult => IsInOnlineMatch && UIFightData.GameState is GameManager.GameState.PreResult or GameManager.GameState.Result;

    public static bool IsInOwnMatch => UIFightData.IsLocalGameOrTutorial && UIFightData.IsInGame;

    /// <summary>In a fight on this machine, or on the way there or back, which all go on by themselves. Only to count the fight the lobby is needed.</summary>
    public static bool CanDoWithoutLobby =>
        IsInOwnMatch || UICommonData.GameType > EGameType.SpecialFlow && UIFightData.GameState is not (GameManager.GameState.PreResult or GameManager.GameState.Result);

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
        if (IsReconnecting && (!disconnected || IsInOnlineMatch || CanDoWithoutLobby)) return;

        bool isBroken = socketError || deltaTime > RECONNECTINTERVAL || !client.ClientReady;
        if (IsInOnlineMatch) ReconnectSocket();
        else if (disconnected || deltaTime > MESSAGEMAXINTERVAL && !CanDoWithoutLobby) LogInAnew(disconnected);
        else if (isBroken)
        {
            // Lessons and practice go on, and tell of themselves afterwards.
            if (UIFightData.Kind is not (MatchKind.Lesson or MatchKind.Practice)) Screens.ShowWaiting();
            ReconnectSocket();
        }
    }

    /// <summary>Connects and presents the token of the last login.</summary>
    public void LoginWithToken() => LoginLobby(() => SendMessage(nameof(ReconnectRequest), new ReconnectRequest
    {
        Account = UIPlayerData.BaseData.UID,
        ReconnectToken = UICommonData.ReconnectToken,
    }));

    void ReconnectSocket()
    {
        IsReconnecting = true;
        CloseConnect();
        reachability = Reachability.Current;
        bool hasNetwork = reachability != NetworkReachability.None;
        if (hasNetwork) LoginWithToken();
        ReconnectComponent.Instance.StartReconnect(hasNetwork ? ReconnectComponent.ReconnetType.Reconnet : ReconnectComponent.ReconnetType.NotReachable);
    }

    void LogInAnew(bool atOnce)
    {
        IsReconnecting = true;
        ReconnectComponent.Instance.ResetReconnect();
        IsLogin = false;
        CloseConnect();
        client.LastMessageTime = Clock.RealTime;
        Screens.HideWaiting();
        if (atOnce) Screens.ReturnToAccount();
        else ReconnectComponent.Instance.AskPlayer(LobbyDoor, Screens.ReturnToAccount);
    }
}
