using System.Collections.Concurrent;
using System.Net;
using Knockabout.Engine.Scenes;
using TcpSocket = System.Net.Sockets.Socket;

namespace Knockabout.Protocol.Wire;

/// <summary>
/// What is under way on a connection whose two ends live in this process. A scripted run plays a minute in a second and
/// would outrun its own messages, so each end lets its tick wait for them.
/// </summary>
public sealed class LocalLine
{
    static readonly TimeSpan longestWait = TimeSpan.FromSeconds(1);
    static readonly ConcurrentDictionary<int, bool> servedPorts = [];
    static readonly ConcurrentDictionary<int, LocalLine> lines = [];

    readonly int clientPort;
    readonly int serverPort;
    volatile bool isAccepted, isOpen, isClosedByClient, isClosedByServer;
    double restEnd;
    long toServer, toClient;

    LocalLine(int clientPort, int serverPort) => (this.clientPort, this.serverPort) = (clientPort, serverPort);

    /// <summary>The server reads no more for now, so nobody waits for what the client still says.</summary>
    public bool IsFull { get; set; }

    public static void Serve(int port) => servedPorts[port] = true;

    public static void StopServing(int port) => servedPorts.TryRemove(port, out _);

    /// <summary>Lets a tick wait for a web server in this very process.</summary>
    public static void AwaitAnswer(Uri address, Task answer)
    {
        if (!Loop.IsLive && address.IsLoopback && servedPorts.ContainsKey(address.Port)) answer.Wait(longestWait);
    }

    /// <summary>Before connecting: gives the socket its port, by which the server finds the line.</summary>
    internal static LocalLine? Begin(TcpSocket socket, IPAddress address, int port)
    {
        if (!servedPorts.ContainsKey(port) || !IPAddress.IsLoopback(address)) return null;
        socket.Bind(new IPEndPoint(address, 0));
        int own = ((IPEndPoint)socket.LocalEndPoint!).Port;
        return lines[own] = new LocalLine(own, port);
    }

    internal static LocalLine? Accept(TcpSocket socket)
    {
        if (!lines.TryGetValue(((IPEndPoint)socket.RemoteEndPoint!).Port, out var line)) return null;
        line.isAccepted = true;
        return line;
    }

    /// <summary>Waits until everything that clients in this process sent to that port is there.</summary>
    public static void AwaitClients(int port)
    {
        foreach (var (_, line) in lines)
            if (line.serverPort == port) Await(() => line.isClosedByServer || line.IsFull || line is { isAccepted: true, isClosedByClient: false } && Interlocked.Read(ref line.toServer) == 0);
    }

    /// <summary>Waits until everything that the server sent is there, unless the client makes a pause anyway.</summary>
    internal void AwaitServer() =>
        Await(() => isClosedByClient || Clock.RealTime < Volatile.Read(ref restEnd) || isOpen && !isClosedByServer && Interlocked.Read(ref toClient) == 0);

    /// <summary>The client reads nothing for that long, on the loop's clock.</summary>
    internal void Rest(int milliseconds)
    {
        Volatile.Write(ref restEnd, Clock.RealTime + milliseconds / 1000.0);
        isOpen = true;
    }

    internal void Sent(bool byServer, int count) => Interlocked.Add(ref byServer ? ref toClient : ref toServer, count);

    internal void Arrived(bool atServer, int count) => Interlocked.Add(ref atServer ? ref toServer : ref toClient, -count);

    /// <summary>The other end still has to notice.</summary>
    internal void Close(bool byServer)
    {
        if (byServer) isClosedByServer = true;
        else isClosedByClient = true;
        if (isClosedByClient && (isClosedByServer || !isAccepted)) lines.TryRemove(new(clientPort, this));
    }

    static void Await(Func<bool> condition)
    {
        if (!Loop.IsLive && !condition()) SpinWait.SpinUntil(condition, longestWait);
    }
}
