using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Link;

/// <summary>Tries again every few seconds after the connection was lost, and in the end asks the player what to do.</summary>
public sealed class ReconnectComponent : ComponentSingleton<ReconnectComponent>
{
    /// <summary>Why it runs; the number is how many steps it takes before it gives up.</summary>
    public enum ReconnetType
    {
        NotReachable = 1,
        Reconnet = 3,
    }

    const double RETRYTIME = 5;

    /// <summary>A match goes on without the lobby, so nothing is asked there.</summary>
    const int StepsInMatch = 6;

    /// <summary>For which a fight on this machine waits. Then it goes on, and the link tries again until its end.</summary>
    const int StepsHeld = 3;

    ReconnetType type;
    bool isRunning;
    int steps;
    double waitStart;
    IDisposable? hold;

    static ILinkScreens Screens => NetworkManager.Screens;

    /// <summary>Nobody may gain by a broken line.</summary>
    bool HoldsFight => isRunning && steps < StepsHeld && NetworkManager.IsInOwnMatch && UIFightData.Kind is MatchKind.Party or MatchKind.Robots;

    public void StartReconnect(ReconnetType why)
    {
        (type, isRunning, steps, waitStart) = (why, true, 0, Clock.RealTime);
    }

    /// <summary>The lobby has taken the player back.</summary>
    public void Reconnected() => isRunning = false;

    public void ResetReconnect() => (isRunning, steps) = (false, 0);

    protected override void OnCreate()
    {
        Owner.KeepAcrossScenes();
        hold = Loop.HoldWhile(() => HoldsFight);
    }

    protected override void OnDestroy() => hold?.Dispose();

    protected override void OnUpdate()
    {
        if (!isRunning || !NetworkManager.Instance.IsLogin || Clock.RealTime - waitStart < RETRYTIME) return;

        if (NetworkManager.IsInOnlineMatch && steps >= StepsInMatch) return;
        bool isInMatch = NetworkManager.IsInOnlineMatch || NetworkManager.CanDoWithoutLobby;
        if (!isInMatch && steps >= (int)type) GiveUp();
        else Retry(isInMatch || type == ReconnetType.Reconnet);
    }

    void Retry(bool connects)
    {
        steps++;
        waitStart = Clock.RealTime;
        if (connects) NetworkManager.Instance.LoginWithToken();
        if (steps == StepsHeld && NetworkManager.CanDoWithoutLobby) Screens.HideWaiting();
    }

    void GiveUp()
    {
        ResetReconnect();
        NetworkManager.Instance.CloseConnect();
        Screens.HideWaiting();
        Screens.Ask(NetworkManager.LostText, LogIn, Screens.Quit);
    }

    void LogIn()
    {
        if (Reachability.Current != NetworkReachability.None)
        {
            Screens.ReturnToAccount();
            return;
        }
        Screens.ShowWaiting();
        StartReconnect(ReconnetType.NotReachable);
    }
}
