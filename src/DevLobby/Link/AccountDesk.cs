using System.Diagnostics;
using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using Knockabout.Data.Helpers;
using Knockabout.Engine;
using Knockabout.Protocol;
using Knockabout.Protocol.Wire;

namespace Knockabout.DevLobby.Link;

/// <summary>The lobby's side of the web: makes accounts, opens sessions for the lobby's own login and hands out packs.</summary>
sealed class AccountDesk : IDisposable
{
    const int LongestBody = 4096;
    static readonly TimeSpan longestVisit = TimeSpan.FromSeconds(10);

    readonly Dictionary<IPAddress, int> newcomers = [];
    readonly Stopwatch hour = Stopwatch.StartNew();
    readonly HttpListener listener;
    readonly Task<Credentials> opening;
    readonly Task<PackShelf> shelf;
    readonly IPAddress address;
    readonly Greetings greetings;
    readonly int lobbyPort, voicePort;

    /// <param name="place">Port 0 chooses a free one.</param>
    /// <param name="opening">Whoever comes before the players are read waits for them.</param>
    public AccountDesk(IPEndPoint place, int lobbyPort, int voicePort, Task<Credentials> opening, Task<PackShelf> shelf, Greetings greetings)
    {
        (address, this.lobbyPort, this.voicePort, this.opening, this.shelf, this.greetings) = (place.Address, lobbyPort, voicePort, opening, shelf, greetings);
        (listener, Port) = place.Port == 0 ? OpenAnywhere() : (Open(place.Port), place.Port);
        LocalLine.Serve(Port);
        _ = Serve();
    }

    public int Port { get; }

    bool IsPublic => address.Equals(IPAddress.Any);

    public void Dispose()
    {
        LocalLine.StopServing(Port);
        Task.Run(listener.Abort); // it waits for every visitor who has said only half of what they want
    }

    HttpListener Open(int port)
    {
        var opening = new HttpListener();
        foreach (var name in IsPublic ? ["*"] : new[] { "127.0.0.1", "localhost" }) opening.Prefixes.Add($"http://{name}:{port}/");
        opening.Start();
        return opening;
    }

    /// <summary>A web server can't ask the system for a port, and another program may take the one that was free a moment ago.</summary>
    (HttpListener, int) OpenAnywhere()
    {
        while (true)
        {
            using var probe = new TcpListener(address, 0);
            probe.Start();
            int port = ((IPEndPoint)probe.LocalEndpoint).Port;
            probe.Stop();
            try
            {
                return (Open(port), port);
            }
            catch (Exception e) when (e is HttpListenerException or SocketException { SocketErrorCode: System.Net.Sockets.SocketError.AddressAlreadyInUse })
            {
                Log.Info($"Port {port} was taken in the meantime");
            }
        }
    }

    async Task Serve()
    {
        while (listener.IsListening)
        {
            try
            {
                _ = Answer(await listener.GetContextAsync());
            }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException)
            {
                return;
            }
        }
    }

    async Task Answer(HttpListenerContext visit)
    {
        try
        {
            var answer = (visit.Request.HttpMethod, visit.Request.Url?.AbsolutePath) switch
            {
                ("POST", "/login") => await LogIn(visit),
                ("POST", Greetings.Path) => await TakeGreeting(visit),
                ("GET", { } path) when (greetings.Find(path) ?? (await shelf).Find(path)) is { } file => Part(visit, file),
                _ => Refuse(visit, 404),
            };
            // In one piece: a second one would wait 40 ms for the first to be acknowledged.
            visit.Response.Close(answer, willBlock: false);
        }
        catch (Exception e)
        {
            Log.ErrorOnce($"An account login broke off ({e.GetType().Name})");
            visit.Response.Abort();
        }
    }

    static byte[] Refuse(HttpListenerContext visit, int status)
    {
        visit.Response.StatusCode = status;
        return [];
    }

    async Task<byte[]> LogIn(HttpListenerContext visit)
    {
        if (await Fields(visit.Request) is not { } fields) return Refuse(visit, 400);
        if (fields.ContainsKey("register") && !MayRegister(visit.Request.RemoteEndPoint.Address)) return Refuse(visit, 429);
        return JsonSerializer.SerializeToUtf8Bytes(LogIn(await opening, fields, IsPublic ? visit.Request.Url!.Host : $"{address}"));
    }

    /// <summary>Only from players; the answer is the name by which others ask for it.</summary>
    async Task<byte[]> TakeGreeting(HttpListenerContext visit)
    {
        if (visit.Request.Headers["Player"]?.Split(' ') is not [var account, var session] || !(await opening).IsValid(account, session)) return Refuse(visit, 403);
        if (visit.Request.ContentLength64 is <= 0 or > VoiceFile.LongestFile) return Refuse(visit, 413);
        var words = new byte[visit.Request.ContentLength64];
        await visit.Request.InputStream.ReadExactlyAsync(words).AsTask().WaitAsync(longestVisit);
        return greetings.Add(account, words) is { } name ? Encoding.ASCII.GetBytes(name) : Refuse(visit, 400);
    }

    /// <summary>All of it, or what is behind the bytes that the visitor has already.</summary>
    static byte[] Part(HttpListenerContext visit, byte[] pack)
    {
        if (!RangeHeaderValue.TryParse(visit.Request.Headers["Range"], out var range) || range.Ranges.SingleOrDefault() is not { From: { } from, To: null }) return pack;
        if (from >= pack.Length)
        {
            visit.Response.StatusCode = 416;
            return [];
        }
        visit.Response.StatusCode = 206;
        visit.Response.AddHeader("Content-Range", $"bytes {from}-{pack.Length - 1}/{pack.Length}");
        return pack[(int)from..];
    }

    /// <summary>Each account costs a file, so that nobody gets as many as they like.</summary>
    bool MayRegister(IPAddress visitor)
    {
        lock (newcomers)
        {
            if (hour.Elapsed.TotalHours >= 1)
            {
                newcomers.Clear();
                hour.Restart();
            }
            return (newcomers[visitor] = newcomers.GetValueOrDefault(visitor) + 1) <= Limits.AccountsAnHour;
        }
    }

    /// <param name="place">What the player calls this machine. Behind a router it has another name than its own.</param>
    object LogIn(Credentials credentials, Dictionary<string, string> fields, string place)
    {
        var (account, key) = fields.ContainsKey("register")
            ? credentials.Register()
            : (fields.GetValueOrDefault("account", ""), fields.GetValueOrDefault("key", ""));
        var greetingsUrl = $"http://{place}:{Port}{Greetings.Path}";
        return credentials.Open(account, key) is { } sessionId
            ? new { code = 0, errorMsg = "", account, key, sessionId, ip = place, port = lobbyPort, voicePort, uploadFileUrl = greetingsUrl, downloadFileUrl = greetingsUrl }
            : new { code = 1001, errorMsg = "Unknown account or wrong key" };
    }

    /// <summary>A form, or an object of texts as JSON; the game's own web requests escape the latter. Null for anything else.</summary>
    static async Task<Dictionary<string, string>?> Fields(HttpListenerRequest request)
    {
        var buffer = new char[LongestBody];
        using var reader = new StreamReader(request.InputStream);
        int length = await reader.ReadBlockAsync(buffer).AsTask().WaitAsync(longestVisit);
        var text = Uri.UnescapeDataString(new string(buffer, 0, length));
        if (text.StartsWith('{')) return Util.ToObject<Dictionary<string, string>>(text);
        return text.Split('&').Select(pair => pair.Split('=', 2)).DistinctBy(pair => pair[0]).ToDictionary(pair => pair[0], pair => pair.ElementAtOrDefault(1) ?? "");
    }
}
