using System.Net;
using System.Net.Sockets;
using Knockabout.Game.Net;

namespace Knockabout.DevLobby.Link;

/// <summary>The port at which clients arrive. Its threads only queue what they say.</summary>
sealed class Door : IDisposable
{
    readonly TcpListener listener;
    readonly Action<Session> onArrival;

    public Door(int port, Action<Session> onArrival)
    {
        this.onArrival = onArrival;
        listener = new TcpListener(IPAddress.Any, port);
        listener.Start(backlog: 1024);
        Port = ((IPEndPoint)listener.LocalEndpoint).Port;
        LocalLine.Serve(Port);
        _ = Accept();
    }

    public int Port { get; }

    public void Dispose()
    {
        LocalLine.StopServing(Port);
        listener.Dispose();
    }

    async Task Accept()
    {
        try
        {
            while (true)
            {
                var session = new Session(await listener.AcceptSocketAsync());
                onArrival(session);
                session.Begin();
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException)
        {
            // Closed from here: the lobby ends.
        }
    }
}
