/*
 * Connects both ends of the socket layer inside one process, over the local address and a port
 * chosen anew for each test. An Ear listens at each end and writes what happens into a queue of
 * strings, for which the tests wait and which they compare. The tests of the stubborn client use
 * the shared Client and Server instances instead and follow them through the log, so they must
 * close the client and take their log handler off again.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;
using Knockabout.Protocol.Wire;
using Socket = Knockabout.Protocol.Wire.Socket;
using SocketError = Knockabout.Protocol.Wire.SocketError;
using SocketType = Knockabout.Protocol.Wire.SocketType;

namespace Knockabout.Match.Tests.Protocol;

/// <summary>Two ends of a connection, without a lobby.</summary>
public sealed class TransportTests : FreshGame
{
    readonly int port = FreePort();
    readonly Ear server = new();
    readonly Ear client = new();

    sealed class Ear : ConnectListener
    {
        /// <summary>
        /// Holds "open", the name of an error code, or the received bytes in hex, in the order they
        /// came.
        /// </summary>
        public ConcurrentQueue<string> Heard { get; } = [];

        /// <summary>Whoever spoke last; there as soon as the words are heard.</summary>
        public Socket? Peer { get; private set; }

        public void OnConnectSuccess(SocketType type) => Heard.Enqueue("open");

        public void OnError(Exception e, SocketError errorCode, SocketType type) => Heard.Enqueue($"{errorCode}");

        public void OnReceivedSuccess(Socket from, byte[] data, SocketType type)
        {
            // Set before the words are queued: the other way round, a test that waits for the
            // words could find no peer yet.
            Peer = from;
            Heard.Enqueue(Convert.ToHexString(data));
        }
    }

    [Fact]
    public void A_keep_alive_leaves_every_eight_seconds()
    {
        var listening = new NCServer();
        listening.Connect("127.0.0.1", port, server, backlog: 1);
        double pinged = 0;
        var connection = new NCClient { Pinged = () => pinged = Clock.RealTime };
        connection.SetPingData(LobbyFrames.Wrap("Ping", new Ping()));
        connection.Connect("http://127.0.0.1", port, client, receiveInterval: 200, pingInterval: 8000);
        Wait(() => client.Heard.Contains("open"));

        double start = Clock.RealTime;
        Loop.Run(7.5); // nothing to wait for yet
        Assert.Equal(0, pinged);
        Wait(() => server.Heard.Contains("060000000A0450696E67"));
        // The start is read when the opening has been heard, a little after the connection was
        // made, so slightly less than 8 s may be left until the ping.
        Assert.InRange(pinged - start, 7.8, 8);

        server.Peer!.Send([4, 0, 0, 0, 1, 2, 3, 4], closedAfterSend: true);
        Wait(() => client.Heard.Contains("ReceivedFailed"));
        Assert.Equal(["open", "0400000001020304", "ReceivedFailed"], client.Heard);
        // After the other side has closed, sending must report failure rather than throw.
        Assert.False(connection.SendSync([1]));
    }

    [Fact]
    public void Who_stops_reading_is_let_go()
    {
        new NCServer().Connect("127.0.0.1", port, server, backlog: 1);
        var connection = new NCClient();
        // With a minute between its reads, this client takes practically nothing from the line
        // while the test lasts.
        connection.Connect("127.0.0.1", port, client, receiveInterval: 60_000, pingInterval: 8000);
        Wait(() => client.Heard.Contains("open"));
        // The server learns its peer from the first data it receives, so the client has to speak
        // first.
        connection.Send(LobbyFrames.Wrap("Ping", new Ping()));
        Wait(() => server.Peer is not null);

        var much = new byte[1 << 20];
        // Up to 64 blocks of 1 MiB. Buffers take in some of them, so the failure is expected after
        // several and not at the first.
        for (int sent = 0; sent < 64 && server.Peer!.Connected && !server.Heard.Contains("SendFailed"); sent++) server.Peer.Send(much);
        Assert.Contains("SendFailed", server.Heard);
    }

    /// <summary>As whoever plays from a train: what is large takes long, but it comes.</summary>
    [Fact]
    public void A_slow_line_gets_everything()
    {
        new NCServer().Connect("127.0.0.1", port, server, backlog: 1);
        Wait(() => server.Heard.Contains("open"));
        // A plain socket with a small buffer, so that the sender has to wait for the reader again
        // and again.
        using var line = new System.Net.Sockets.Socket(System.Net.Sockets.SocketType.Stream, ProtocolType.Tcp) { ReceiveBufferSize = 4096 };
        line.Connect("127.0.0.1", port);
        line.Send(LobbyFrames.Wrap("Ping", new Ping()));
        Wait(() => server.Peer is not null);
        var much = new byte[1 << 20];
        server.Peer!.Send(much);
        int read = 0;
        // At most 8192 bytes at a time with a pause after each, so the 1 MiB takes at least 128
        // reads.
        for (var bytes = new byte[8192]; read < much.Length; Thread.Sleep(1)) read += line.Receive(bytes);
        Assert.DoesNotContain("SendFailed", server.Heard);
    }

    [Fact]
    public void A_stubborn_client_waits_for_its_server()
    {
        var lines = new ConcurrentQueue<string>();
        void Note(string line, bool isError) => lines.Enqueue(line);
        Log.Written += Note;
        SocketLog.IsOpen = true;
        // The client starts before there is a server, and the first try is awaited, so that the
        // later success must come from a retry.
        Client.getInstance().Connect("127.0.0.1", port, retryConnectInterval: 500);
        Wait(() => lines.Any(line => line.EndsWith("尝试连接服务器")));
        Server.getInstance().Connect("127.0.0.1", port, backlog: 1);
        Wait(() => lines.Any(line => line.EndsWith(" 连接服务器成功")));
        Client.getInstance().Close();
        SocketLog.IsOpen = false;
        Log.Written -= Note;
    }

    /// <summary>It went on to knock for as long as the program ran.</summary>
    [Fact]
    public void A_stubborn_client_gives_up_when_it_is_closed()
    {
        int tries = 0;
        void Note(string line, bool isError) => tries += line.EndsWith("尝试连接服务器") ? 1 : 0;
        Log.Written += Note;
        SocketLog.IsOpen = true;
        Client.getInstance().Connect("127.0.0.1", port, retryConnectInterval: 500);
        Wait(() => tries == 2);
        Client.getInstance().Close();
        // Ten times 0.2 s is four retry intervals of 500 ms: a client that went on would be
        // counted again.
        for (int i = 0; i < 10; i++)
        {
            Loop.Run(0.2);
            Thread.Sleep(10); // a refusal takes its time
        }
        SocketLog.IsOpen = false;
        Log.Written -= Note;
        Assert.Equal(2, tries);
    }

    /// <summary>Below those that systems give to outgoing connections: nobody takes it before the test does.</summary>
    static int FreePort()
    {
        while (true)
        {
            // The upper end is exclusive, so 29999 is the highest. Starting the listener proves
            // that the port is free, and leaving the scope gives it back for the test.
            using var listener = new TcpListener(IPAddress.Loopback, Random.Shared.Next(15000, 30000));
            try
            {
                listener.Start();
                return ((IPEndPoint)listener.LocalEndpoint).Port;
            }
            catch (SocketException)
            {
                // Taken: another one.
            }
        }
    }
}
