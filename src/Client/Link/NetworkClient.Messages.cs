using Google.Protobuf;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol.Wire;

namespace Knockabout.Client.Link;

partial class NetworkClient
{
    readonly Dictionary<string, List<Listener>> listeners = [];
    readonly List<(Listener Listener, IMessage Message)> arrived = [];
    readonly List<string> sentNames = [];
    readonly List<string> answeredNames = [];

    /// <summary>A function, and how to call it with a message of its kind.</summary>
    readonly record struct Listener(Delegate Function, Action<object> Call);

    /// <summary>Raised in the pump for every message that was sent since the last one.</summary>
    public Action<string>? OnSendSyncMessage { get; set; }

    /// <summary>Raised in the pump for every message that arrived, and for requests that could not leave.</summary>
    public Action<string>? OnGetSyncMessage { get; set; }

    public void SendMessage(string messageType, IMessage message)
    {
        if (!isReady || client is null) return;
        lock (gate) sentNames.Add(messageType);
        if (client.SendSync(LobbyFrames.Wrap(messageType, message))) return;

        // Nobody has to wait for an answer to what never left.
        lock (gate)
        {
            sentNames.Remove(messageType);
            answeredNames.Add(messageType);
        }
    }

    public void SendPing()
    {
        SendMessage(nameof(Ping), new Ping());
        PingSendTime = Clock.RealTime;
    }

    public void AddProtoListener(string messageType, FunctionCallback function) => Add(messageType, new(function, message => function(message)));

    public void AddProtoListener<T>(Action<T> function) where T : IMessage => Add(typeof(T).Name, new(function, message => function((T)message)));

    /// <summary>Takes one registration away; a function that was added twice still hears once.</summary>
    public void RemoveProtoListener(string messageType, FunctionCallback function) => Remove(messageType, function);

    public void RemoveProtoListener<T>(Action<T> function) where T : IMessage => Remove(typeof(T).Name, function);

    /// <summary>Forgets all listeners and everything that waits for the pump.</summary>
    public void Reset()
    {
        lock (gate)
        {
            listeners.Clear();
            arrived.Clear();
            sentNames.Clear();
            answeredNames.Clear();
            errors.Clear();
        }
    }

    /// <summary>Calls the listeners of everything that has arrived, in order.</summary>
    public void ExcuteMessages()
    {
        foreach (var (listener, message) in Take(arrived)) Call(listener, message);
        foreach (var name in Take(sentNames)) OnSendSyncMessage?.Invoke(name);
        foreach (var name in Take(answeredNames)) OnGetSyncMessage?.Invoke(name);
    }

    void ConnectListener.OnReceivedSuccess(Socket from, byte[] data, SocketType type)
    {
        if (isReady) LobbyFrames.Split(data, Dispatch);
    }

    void Dispatch(string name, IMessage message)
    {
        if (message is Pong) DelayMeasured?.Invoke((int)((Clock.RealTime - PingSendTime) * 1000));
        lock (gate)
        {
            if (listeners.TryGetValue(name, out var list))
                foreach (var listener in list) arrived.Add((listener, message));
            LastMessageTime = Clock.RealTime;
            answeredNames.Add(name);
        }
    }

    void Add(string messageType, Listener listener)
    {
        lock (gate)
        {
            if (!listeners.TryGetValue(messageType, out var list)) listeners[messageType] = list = [];
            list.Add(listener);
        }
    }

    void Remove(string messageType, Delegate function)
    {
        lock (gate)
        {
            var list = listeners.GetValueOrDefault(messageType);
            int place = list?.FindIndex(l => l.Function.Equals(function)) ?? -1;
            if (place >= 0) list!.RemoveAt(place);
        }
    }

    T[] Take<T>(List<T> waiting)
    {
        lock (gate)
        {
            if (waiting.Count == 0) return [];
            var taken = waiting.ToArray();
            waiting.Clear();
            return taken;
        }
    }

    static void Call(Listener listener, IMessage message)
    {
        try
        {
            listener.Call(message);
        }
        catch (Exception e) when (!Loop.IsStrict)
        {
            Log.Error($"{e.Message}\n\n{e.StackTrace}");
        }
    }
}
