using System.Net;
using System.Net.Sockets;
using LiteNetLib;

namespace Knockabout.Engine.Multiplayer;

/// <summary>
/// One end of the lines between the processes of a match: it listens for others or calls one itself. All that arrives is
/// told while <see cref="Poll"/> runs, all that is sent leaves with <see cref="Flush"/>.
/// </summary>
public sealed class NetworkTransport : IDisposable
{
    const int PingInterval = 250, SilenceBeforeTheEnd = 5000, BetweenTries = 400, Tries = 8;

    static int open;

    static NetworkTransport() => NetDebug.Logger = new QuietLog();

    readonly EventBasedNetListener listener = new();
    readonly NetManager manager;

    /// <summary>The library takes two lines for the same if they lead to one place, also when the second follows the first.</summary>
    readonly Dictionary<NetPeer, NetworkConnection> connections = new(ReferenceEqualityComparer.Instance);

    readonly Action<NetworkConnection, short, NetworkReader> received;
    bool isClosed;

    /// <param name="received">Gets each message by its number, with a reader of its body.</param>
    public NetworkTransport(Action<NetworkConnection, short, NetworkReader> received)
    {
        open++;
        this.received = received;
        manager = new NetManager(listener)
        {
            ChannelsCount = Channel.Count, EnableStatistics = true, AutoRecycle = true, IPv6Enabled = false,
            MaxFragmentsCount = 1, PingInterval = PingInterval, DisconnectTimeout = SilenceBeforeTheEnd, ReconnectDelay = BetweenTries, MaxConnectAttempts = Tries,
        };
        listener.ConnectionRequestEvent += Ask;
        listener.PeerConnectedEvent += peer => Connected(Of(peer));
        listener.PeerDisconnectedEvent += Forget;
        listener.NetworkLatencyUpdateEvent += (peer, half) => connections.GetValueOrDefault(peer)?.NotePing(2 * half);
        listener.NetworkReceiveEvent += (peer, reader, channel, _) => Receive(peer, reader, channel);
    }

    /// <summary>Nobody gets in without an answer to this.</summary>
    public event Action<NetworkRequest> Asked = _ => { };
    public event Action<NetworkConnection> Connected = _ => { };

    /// <summary>With the key of a text that says why, if the other side gave one.</summary>
    public event Action<NetworkConnection, string> Disconnected = (_, _) => { };

    /// <summary>This process has to do with others, which live by the clock on the wall.</summary>
    public static bool IsAnyOpen => open > 0;

    public int Port => manager.LocalPort;
    public (long Sent, long Received) Bytes => (manager.Statistics.BytesSent, manager.Statistics.BytesReceived);
    public IReadOnlyCollection<NetworkConnection> Connections => connections.Values;

    /// <summary>Listens on the first free port of these, on any where the first is 0; tells whether there was one.</summary>
    public bool Listen(int firstPort, int lastPort)
    {
        for (int port = firstPort; port <= Math.Max(firstPort, lastPort); port++)
            if (manager.Start(port)) return true;
        return false;
    }

    /// <summary>Whether it worked is told later.</summary>
    public NetworkConnection? Connect(string host, int port, string version, string account, string proof)
    {
        if (!manager.IsRunning && !manager.Start()) return null;
        var words = new NetworkWriter();
        foreach (var word in new[] { version, account, proof }) words.Write(word);
        return manager.Connect(Find(host, port), words.Written) is NetPeer peer ? Of(peer) : null;
    }

    /// <summary>Hosts listen on addresses of the old kind only; the library would take one of the new kind where a name has both.</summary>
    public static IPEndPoint Find(string host, int port) =>
        new(Dns.GetHostAddresses(host, AddressFamily.InterNetwork).FirstOrDefault() ?? throw new SocketException((int)SocketError.HostNotFound), port);

    public void Poll()
    {
        foreach (var connection in connections.Values) connection.LetSpeak();
        manager.PollEvents();
    }

    public void Flush()
    {
        foreach (var connection in connections.Values) connection.Flush();
        manager.TriggerUpdate();
    }

    public void Dispose()
    {
        if (isClosed) return;
        isClosed = true;
        open--;
        manager.Stop(sendDisconnectMessages: true);
    }

    NetworkConnection Of(NetPeer peer)
    {
        if (!connections.TryGetValue(peer, out var connection)) connections[peer] = connection = new(peer);
        return connection;
    }

    void Ask(ConnectionRequest request)
    {
        try
        {
            Asked(new NetworkRequest(request, (peer, account) => (Of(peer).Account, Of(peer).IsGuest) = (account, true)));
        }
        catch (InvalidDataException)
        {
            request.RejectForce();
        }
    }

    void Forget(NetPeer peer, DisconnectInfo info)
    {
        var connection = Of(peer);
        connections.Remove(peer);
        Disconnected(connection, info.AdditionalData is { EndOfData: false } words && words.TryGetString(out string why) ? why : "");
    }

    /// <summary>Whoever was thrown out may still be heard for a moment.</summary>
    void Receive(NetPeer peer, NetPacketReader reader, byte channel)
    {
        if (!connections.TryGetValue(peer, out var from)) return;
        var messages = from.Open(reader.GetRemainingBytesSpan(), channel);
        if (messages.Length == 0) from.MaySpeak(); // pieces count, too
        else Unpack(from, messages);
    }

    /// <summary>What can't be read ends the datagram, not the connection.</summary>
    void Unpack(NetworkConnection from, ReadOnlyMemory<byte> datagram)
    {
        var reader = new NetworkReader(datagram);
        try
        {
            while (reader.Left > 0 && from.MaySpeak())
            {
                int size = reader.ReadUInt16();
                short type = reader.ReadInt16();
                received(from, type, reader.ReadPart(size));
            }
        }
        catch (InvalidDataException)
        {
            from.NoteNonsense();
            Log.ErrorOnce("A datagram of a match can't be read");
        }
    }
}
