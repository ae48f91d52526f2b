using System.Collections;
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

    /// <summary>For which a fight on this machine waits. Then it goes on, and the link tries again until its end.</summary>
    const int StepsHeld = 3;

    /// <summary>By then the winners have had their applause, and the player sees what is being waited for.</summary>
    const int StepsAtResult = 2;

    /// <summary>Seconds between two looks at a closed door. Where an open one leads nowhere, the player gets twice as long for an answer each time.</summary>
    const double FirstVigil = 5, LongestVigil = 60;

    ReconnetType type;
    int steps;
    double waitStart;
    double patience = FirstVigil;
    Routine? vigil;
    IDisposable? hold;

    static ILinkScreens Screens => NetworkManager.Screens;

    /// <summary>Tries, or waits for the next try; not while the player is asked.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>That goes on without the lobby. Patience begins at its end.</summary>
    static bool FightsOnline => NetworkManager.IsInOnlineMatch && !NetworkManager.AwaitsResult;

    /// <summary>Nobody may gain by a broken line.</summary>
    bool HoldsFight => IsRunning && steps < StepsHeld && NetworkManager.IsInOwnMatch && UIFightData.Kind is MatchKind.Party or MatchKind.Robots;

    public void StartReconnect(ReconnetType why)
    {
        (type, IsRunning, steps, waitStart) = (why, true, 0, Clock.RealTime);
    }

    /// <summary>The lobby has taken the player back.</summary>
    public void Reconnected()
    {
        (IsRunning, patience) = (false, FirstVigil);
        vigil?.Stop();
    }

    public void ResetReconnect() => (IsRunning, steps) = (false, 0);

    /// <summary>Whoever opened the lobby may only have started their machine anew: as soon as it is back, the question answers itself.</summary>
    /// <param name="door">Host and port of the lobby.</param>
    public void AskPlayer(string door, Action again)
    {
        vigil?.Stop();
        vigil = StartRoutine(Await(door, again));
        Screens.Ask(NetworkManager.LostText, () =>
        {
            vigil.Stop();
            again();
        }, Screens.Quit);
    }

    protected override void OnCreate()
    {
        Owner.KeepAcrossScenes();
        hold = Loop.HoldWhile(() => HoldsFight);
    }

    protected override void OnDestroy() => hold?.Dispose();

    protected override void OnUpdate()
    {
        if (!IsRunning || !NetworkManager.Instance.IsLogin || Clock.RealTime - waitStart < RETRYTIME) return;

        bool isInMatch = FightsOnline || NetworkManager.CanDoWithoutLobby;
        if (!isInMatch && steps >= (int)type) GiveUp();
        else Retry(isInMatch || type == ReconnetType.Reconnet);
    }

    void Retry(bool connects)
    {
        steps = FightsOnline ? 0 : steps + 1;
        waitStart = Clock.RealTime;
        if (steps == StepsAtResult && NetworkManager.AwaitsResult) Screens.ShowWaiting();
        if (connects) NetworkManager.Instance.LoginWithToken();
        if (steps == StepsHeld && NetworkManager.CanDoWithoutLobby) Screens.HideWaiting();
    }

    void GiveUp()
    {
        ResetReconnect();
        NetworkManager.Instance.CloseConnect();
        Screens.HideWaiting();
        AskPlayer(NetworkManager.LobbyDoor, LogIn);
    }

    IEnumerator Await(string door, Action again)
    {
        for (bool isOpen = false; !isOpen;)
        {
            double next = Clock.RealTime + patience;
            while (Clock.RealTime < next) yield return null;
            var look = Reachability.IsOpen(door);
            while (Loop.IsLive && !look.IsCompleted) yield return null;
            isOpen = look.GetAwaiter().GetResult();
        }
        patience = Math.Min(patience * 2, LongestVigil);
        Screens.HideWaiting();
        again();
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
