using System.Collections;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Net;

/// <summary>Comes back into a match after the line was lost. After a few tries the player is asked, and it goes on until they have answered.</summary>
public sealed partial class MatchClient
{
    const int Tries = 3;
    const float SecondsForATry = 4;

    Routine? retrying;

    bool HasBegun => clientGameManager is { RecentGameState: > GameManager.GameState.Preparation };

    /// <summary>The player has to wait while the way back is looked for; false when it is found, and before they are asked.</summary>
    public static event Action<bool> Reconnecting = _ => { };

    /// <summary>The host can't be reached any more. Whoever listens asks the player or the lobby what to do.</summary>
    public static event Action Lost = () => { };

    void OnClientDisconnect(string why)
    {
        if (IsDestroyed) return;
        line = null;
        if (why != "")
        {
            StopRetrying();
            Refused(why);
            return;
        }
        bool isOver = clientGameManager.Exists() && clientGameManager.IsOver;
        if (isOver || SceneTree.IsPaused && HasBegun || retrying is { IsOver: false }) return;
        retrying = StartRoutine(Retry());
    }

    /// <summary>While nobody looks, a robot plays for the player. Until the match begins their device goes on loading, or all others would wait for it.</summary>
    protected override void OnPause(bool isPaused)
    {
        if (isPaused)
        {
            if (!HasBegun) return;
            StopRetrying();
            line?.Disconnect();
        }
        else if (line is null) OnClientDisconnect("");
    }

    /// <summary>Else the puppet would stand about until the host misses its player.</summary>
    protected override void OnQuit() => line?.Disconnect();

    IEnumerator Retry()
    {
        Log.Info("The match is out of reach; trying again");
        Reconnecting(true);
        for (int tried = 1; ; tried++)
        {
            if (line is null) Connect();
            for (double until = Clock.RealTime + SecondsForATry; !IsConnected && Clock.RealTime < until;) yield return null;
            if (IsConnected) break;
            line?.Disconnect();
            line = null;
            if (tried != Tries) continue;
            Reconnecting(false);
            Lost();
            yield return null; // whoever heard it may have left the match, and this ends here
        }
        StopRetrying();
    }

    void StopRetrying()
    {
        if (retrying is null) return;
        retrying.Stop();
        retrying = null;
        Reconnecting(false);
    }
}
