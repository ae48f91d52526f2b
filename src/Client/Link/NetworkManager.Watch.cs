using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Link;

partial class NetworkManager
{
    const int RECONNECTINTERVAL = 16;
    const int MESSAGEMAXINTERVAL = 25;
    const double ReachabilityInterval = 2;

    NetworkReachability reachability;
    double reachabilityTime;
    Task<NetworkReachability>? look;

    /// <summary>Raised when the machine moves to another network, with true for a local one and false for mobile data.</summary>
    public event Action<bool> OnConnectTypeChanged = _ => { };

    /// <summary>Set from the loss of the connection until the lobby has taken the player back.</summary>
    public bool IsReconnecting { get; private set; }

    public void Reconnected()
    {
        IsReconnecting = false;
        ReconnectComponent.Instance.Reconnected();
    }

    /// <summary>Each tick, after all updates: troubles first, then what has arrived, then silence.</summary>
    void Watch()
    {
        client.AwaitArrivals();
        if (IsLogin && HasNetworkChanged()) return;
        if (client.GetErrorCount() > 0)
        {
            client.PrintError();
            return;
        }
        if (!client.ClientReady) return;

        client.ExcuteMessages();
        if (!IsLogin || IsReconnecting) return;

        int silence = (int)(Clock.RealTime - client.LastMessageTime);
        if (silence > RECONNECTINTERVAL) Reconnect(silence, socketError: false, disconnected: false);
    }

    /// <summary>A connection does not survive a change of network, so a new one is made at once.</summary>
    bool HasNetworkChanged()
    {
        if (Look() is not { } now || now == reachability) return false;
        reachability = now;
        if (now == NetworkReachability.None) return false;

        OnConnectTypeChanged(now == NetworkReachability.LocalArea);
        if (IsReconnecting && ReconnectComponent.Instance.IsRunning) ReconnectSocket(); // what was tried before led nowhere
        else Reconnect(DeltaSinceLastMessage, socketError: true, disconnected: false);
        return true;
    }

    /// <summary>Every other second. Some machines take longer to tell than a picture may, so the game goes on meanwhile.</summary>
    NetworkReachability? Look()
    {
        if (look is null)
        {
            if (Clock.RealTime - reachabilityTime < ReachabilityInterval) return null;
            reachabilityTime = Clock.RealTime;
            look = Task.Run(() => Reachability.Current);
        }
        if (Loop.IsLive && !look.IsCompleted) return null;
        var seen = look;
        look = null;
        return seen.GetAwaiter().GetResult();
    }
}
