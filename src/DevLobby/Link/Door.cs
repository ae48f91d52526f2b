/*
 * Listens for clients and makes a Session of each socket that it accepts. The constructor opens
 * the port and starts the accept loop; each visitor then passes through LetIn on its own, where
 * the turns may refuse it. Dispose ends the loop by closing the listener, and leaves sessions
 * already handed over as they are.
 */
using System.Net;
using System.Net.Sockets;
using Knockabout.Engine;
using Knockabout.Protocol.Wire;

namespace Knockabout.DevLobby.Link;

/// <summary>The port at which clients arrive. Its threads only queue what they say.</summary>
sealed class Door : IDisposable
{
    readonly TcpListener listener;
    readonly Action<Session> onArrival;
    readonly Turns turns = new();

    public Door(IPEndPoint place, Action<Session> onArrival)
    {
        this.onArrival = onArrival;
        listener = new TcpListener(place);
        listener.Start(backlog: 1024);
        // Read back after the start, since for port 0 the system chooses one only then.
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
        while (true)
        {
            try
            {
                // Not awaited, so a visitor who waits for its turn holds up nobody behind it.
                _ = LetIn(await listener.AcceptSocketAsync());
            }
            catch (Exception e) when (e is InvalidOperationException or SocketException { SocketErrorCode: System.Net.Sockets.SocketError.OperationAborted })
            {
                // Closed from here: the lobby ends.
                return;
            }
            catch (SocketException e)
            {
                // Too many at once: the next may come in.
                Log.ErrorOnce($"The lobby's door: {e.Message}");
                // Without a pause a lasting failure would keep the loop spinning; so it tries at
                // most some 100 times a second.
                await Task.Delay(10);
            }
        }
    }

    async Task LetIn(System.Net.Sockets.Socket visitor)
    {
        try
        {
            if (!await turns.Await(((IPEndPoint)visitor.RemoteEndPoint!).Address))
            {
                visitor.Dispose();
                return;
            }
            var session = new Session(visitor);
            // Before Begin, so that the receiver knows the session before its first message can
            // come in.
            onArrival(session);
            session.Begin();
        }
        catch (SocketException)
        {
            // Left while entering.
            visitor.Dispose();
        }
    }
}
