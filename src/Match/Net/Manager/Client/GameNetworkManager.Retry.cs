using System.Collections;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Net;

/// <summary>Comes back into a match after the line was lost, and gives up after a few tries.</summary>
public sealed partial class GameNetworkManager
{
    const int Tries = 3;
    const float SecondsForATry = 4;

    Routine? retrying;

    /// <summary>The way back is being looked for; false when it is found or given up.</summary>
    public static event Action<bool> Reconnecting = _ => { };

    /// <summary>The host can't be reached any more. Whoever listens asks the player or the lobby what to do.</summary>
    public static event Action Lost = () => { };

    void OnClientDisconnect(string why)
    {
        client = null;
        if (why != "")
        {
            StopRetrying();
            Refused(why);
            return;
        }
        bool isOver = clientGameManager.Exists() && clientGameManager.IsOver;
        if (ticket is null || isOver || SceneTree.IsPaused || retrying is { IsOver: false }) return;
        retrying = StartRoutine(Retry());
    }

    /// <summary>While nobody looks, a robot plays for the player.</summary>
    protected override void OnPause(bool isPaused)
    {
        if (ticket is null) return;
        if (isPaused)
        {
            StopRetrying();
            client?.Disconnect();
        }
        else if (client is null) OnClientDisconnect("");
    }

    IEnumerator Retry()
    {
        Log.Info("The match is out of reach; trying again");
        Reconnecting(true);
        for (int tried = 0; tried < Tries; tried++)
        {
            if (client is null) Connect();
            for (double until = Clock.RealTime + SecondsForATry; Clock.RealTime < until;)
            {
                if (client is { IsConnected: true })
                {
                    StopRetrying();
                    yield break;
                }
                yield return null;
            }
            client?.Disconnect();
            client = null;
        }
        StopRetrying();
        Lost();
    }

    void StopRetrying()
    {
        if (retrying is null) return;
        retrying.Stop();
        retrying = null;
        Reconnecting(false);
    }
}
