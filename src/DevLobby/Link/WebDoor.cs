using System.Collections.Concurrent;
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
    /// <summary>Visits at once from one address.</summary>
    const int PlacesEach = 500;

    /// <summary>For a question, and for silence between two.</summary>
    static readonly TimeSpan patience = TimeSpan.FromSeconds(10);

    readonly ConcurrentDictionary<IPAddress, int> visits = [];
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
        server = new(Options.Create(options), new SocketTransportFactory(Options.Create(new SocketTransportOptions()), NullLoggerFactory.Instance), NullLoggerFactory.Instance);
        try
        {
            server.StartAsync(new Visits(answer), CancellationToken.None).GetAwaiter().GetResult();
        }
        catch (IOException e) when (e.InnerException is AddressInUseException)
        {
            throw new SocketException((int)SocketError.AddressAlreadyInUse);
        }
        Port = new Uri(server.Features.GetRequiredFeature<IServerAddressesFeature>().Addresses.Single()).Port;
    }

    public int Port { get; }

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
        try
        {
            if (visits.AddOrUpdate(address, 1, (_, count) => count + 1) <= PlacesEach) await next(visitor);
            else visitor.Abort();
        }
        finally
        {
            visits.AddOrUpdate(address, 0, (_, count) => count - 1);
        }
    }

    sealed class Visits(Func<HttpContext, Task> answer) : IHttpApplication<HttpContext>
    {
        public HttpContext CreateContext(IFeatureCollection features) => new DefaultHttpContext(features);

        public Task ProcessRequestAsync(HttpContext visit) => answer(visit);

        public void DisposeContext(HttpContext visit, Exception? exception) { }
    }
}
