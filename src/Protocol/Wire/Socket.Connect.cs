/*
 * Opens a Socket in one of two roles. Connect resolves the address, dials, awaits OpenCallback and
 * then reads until the connection ends; Listen binds a port, accepts one client and wraps it with
 * Serve in a second Socket, whose Begin starts the reading. Both are async void, so failures reach
 * OpenFailedCallback and not the caller. Close can run during an await and clears the listener,
 * which is why that is looked at again afterwards.
 */
using System.Net;
using System.Net.Sockets;
using TcpSocket = System.Net.Sockets.Socket;

namespace Knockabout.Protocol.Wire;

partial class Socket
{
    /// <summary>Begins to connect; the listener hears how it went.</summary>
    public async void Connect()
    {
        try
        {
            var address = await Resolve();
            // Closed while the name was being looked up: stop before making a system socket that
            // Close would no longer see.
            if (listenner is null) return;
            var opening = new TcpSocket(address.AddressFamily, System.Net.Sockets.SocketType.Stream, ProtocolType.Tcp);
            socket = opening;
            opening.NoDelay = true;
            line = LocalLine.Begin(opening, address, port);
            await opening.ConnectAsync(address, port);
            // If Close came during the connect, this stays false and the Receive below ends at
            // once.
            connected = listenner is not null;
            if (listenner is { } told) await told.OpenCallback(type);
        }
        catch (Exception e)
        {
            connected = false;
            line?.Close(isServerEnd);
            listenner?.OpenFailedCallback(e, type);
            return;
        }
        // Stands outside the try because Receive reports its own failures, as receive errors.
        await Receive();
    }

    /// <summary>Opens a port. It serves the first client that comes.</summary>
    public async void Listen()
    {
        try
        {
            var address = IPAddress.Parse(ip);
            var opening = new TcpSocket(address.AddressFamily, System.Net.Sockets.SocketType.Stream, ProtocolType.Tcp);
            socket = opening;
            opening.Bind(new IPEndPoint(address, port));
            opening.Listen(backlog);
            if (listenner is { } told) await told.OpenCallback(type);
            var accepted = await opening.AcceptAsync();
            if (listenner is { } served) Serve(served, accepted, receiveInterval: 200).Begin();
        }
        catch (Exception e)
        {
            listenner?.OpenFailedCallback(e, type);
        }
    }

    /// <summary>The server's end of a connection that a client has opened. It hears nothing until <see cref="Begin"/>.</summary>
    public static Socket Serve(SocketListener listener, TcpSocket accepted, int receiveInterval)
    {
        accepted.NoDelay = true;
        // This end never dials, so it has no address. The type only labels its callbacks;
        // isServerEnd decides which direction the LocalLine counts.
        return new Socket(listener, "", -1, SocketType.CLIENT, receiveInterval)
        {
            socket = accepted,
            line = LocalLine.Accept(accepted),
            isServerEnd = true,
            connected = true,
        };
    }

    public void Begin() => _ = Receive();

    /// <summary>Lobbies listen on addresses of the old kind only, and many names have both.</summary>
    async Task<IPAddress> Resolve()
    {
        var host = ip.Replace("http://", "", StringComparison.OrdinalIgnoreCase).Replace("https://", "", StringComparison.OrdinalIgnoreCase);
        if (IPAddress.TryParse(host, out var address)) return address;
        var addresses = await Dns.GetHostAddressesAsync(host);
        // InterNetwork has a lower value than InterNetworkV6, so IPv4 wins where both exist. An
        // empty list gives null and so the exception.
        return addresses.MinBy(one => one.AddressFamily) ?? throw new IOException("ip address is null");
    }
}
