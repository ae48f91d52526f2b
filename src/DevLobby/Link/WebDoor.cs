using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;

namespace Knockabout.DevLobby.Link;

/// <summary>
/// The port at which the web arrives. It is the platform's web server without all that sites need around it: it opens on every
/// system without an administrator, and ends visits by itself that take too long.
/// </summary>
sealed class WebDoor : IDisposable
{
    /// <summary>Visits at once from one address. Of more, the oldest ends.</summary>
    const int PlacesEach = 500;

    /// <summary>Bytes of questions that wait on a connection, and of an answer that nobody takes.</summary>
    const int Room = 16 << 10;

    /// <summary>For a question, and for silence between two.</summary>
    static readonly TimeSpan patience = TimeSpan.FromSeconds(10);

    readonly Dictionary<IPAddress, LinkedList<ConnectionContext>> visits = [];
    readonly Turns turns = new();
    readonly KestrelServer server;

    /// <param name="place">Port 0 chooses a free one.</param>
    /// <param name="answer">Called on threads of its own, for several visitors at once.</param>
    /// <exception cref="SocketException">The port is taken.</exception>
    public WebDoor(IPEndPoint place, long longestBody, Func<HttpContext, Task> answer)
    {
        var options = new KestrelServerOptions { AddServerHeader = false };
        options.Limits.MaxRequestBodySize = longestBody;
        options.Limits.RequestHeadersTimeout = options.Limits.KeepAliveTimeout = patience;
        options.Listen(place, door =>
        {
            door.Protocols = HttpProtocols.Http1;
            door.Use(next => visitor => LetIn(visitor, next));
        });
        server = new(Options.Create(options), new SocketTransportFactory(Options.Create(new SocketTransportOptions { MaxReadBufferSize = Room, MaxWriteBufferSize = Room }), NullLoggerFactory.Instance), NullLoggerFactory.Instance);
        try
        {
            server.StartAsync(new Visits(async visit =>
            {
                if (await turns.Await(visit.Connection.RemoteIpAddress!)) await answer(visit);
                else visit.Abort();
            }), CancellationToken.None).GetAwaiter().GetResult();
        }
        catch (IOException e) when (e.InnerException is AddressInUseException)
        {
            throw new SocketException((int)SocketError.AddressAlreadyInUse);
        }
        Port = new Uri(server.Features.GetRequiredFeature<IServerAddressesFeature>().Addresses.Single()).Port;
    }

    public int Port { get; }

    /// <summary>In portions, each as soon as the one before is on its way: who takes an answer slowly doesn't have all of it in memory.</summary>
    public static async Task Write(HttpContext visit, ReadOnlyMemory<byte> answer)
    {
        visit.Response.ContentLength = answer.Length;
        for (; answer.Length > Room; answer = answer[Room..]) await visit.Response.Body.WriteAsync(answer[..Room], visit.RequestAborted);
        await visit.Response.Body.WriteAsync(answer, visit.RequestAborted);
    }

    /// <summary>Straight from the disk.</summary>
    public static Task WriteFile(HttpContext visit, string file)
    {
        visit.Response.ContentLength = new FileInfo(file).Length;
        return visit.Response.SendFileAsync(file, visit.RequestAborted);
    }

    /// <summary>Whoever is in the middle of something is cut off.</summary>
    public void Dispose()
    {
        server.StopAsync(new CancellationToken(canceled: true)).GetAwaiter().GetResult();
        server.Dispose();
    }

    /// <summary>Whoever holds many places shuts out only those who come from where they do.</summary>
    async Task LetIn(ConnectionContext visitor, ConnectionDelegate next)
    {
        var address = ((IPEndPoint)visitor.RemoteEndPoint!).Address;
        if (!await turns.Await(address))
        {
            visitor.Abort();
            return;
        }
        var place = Enter(visitor, address);
        try
        {
            await next(visitor);
        }
        finally
        {
            lock (visits)
            {
                place.List?.Remove(place);
                if (visits.GetValueOrDefault(address)?.Count == 0) visits.Remove(address);
            }
        }
    }

    /// <summary>Whoever has just come is rather answered than those who have been sitting there for longest.</summary>
    LinkedListNode<ConnectionContext> Enter(ConnectionContext visitor, IPAddress address)
    {
        lock (visits)
        {
            if (!visits.TryGetValue(address, out var neighbours)) visits[address] = neighbours = [];
            if (neighbours.Count == PlacesEach)
            {
                neighbours.First!.Value.Abort();
                neighbours.RemoveFirst();
            }
            return neighbours.AddLast(visitor);
        }
    }

    sealed class Visits(Func<HttpContext, Task> answer) : IHttpApplication<HttpContext>
    {
        public HttpContext CreateContext(IFeatureCollection features) => new DefaultHttpContext(features);

        public Task ProcessRequestAsync(HttpContext visit) => answer(visit);

        public void DisposeContext(HttpContext visit, Exception? exception) { }
    }
}
