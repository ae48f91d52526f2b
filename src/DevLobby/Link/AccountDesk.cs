using System.Net;
using System.Text.Json;
using Knockabout.Engine;
using Knockabout.Game.Net;

namespace Knockabout.DevLobby.Link;

/// <summary>The account login over HTTP: makes accounts and opens sessions for the lobby's own login.</summary>
sealed class AccountDesk : IDisposable
{
    const int LongestBody = 4096;

    readonly HttpListener listener = new();
    readonly Credentials credentials;
    readonly IPEndPoint place;
    readonly int lobbyPort;

    public AccountDesk(IPEndPoint place, int lobbyPort, Credentials credentials)
    {
        (this.place, this.lobbyPort, this.credentials) = (place, lobbyPort, credentials);
        foreach (var name in IsPublic ? ["*"] : new[] { "127.0.0.1", "localhost" }) listener.Prefixes.Add($"http://{name}:{place.Port}/");
        listener.Start();
        LocalLine.Serve(place.Port);
        _ = Serve();
    }

    bool IsPublic => place.Address.Equals(IPAddress.Any);

    public void Dispose()
    {
        LocalLine.StopServing(place.Port);
        listener.Close();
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
            visit.Response.StatusCode = visit.Request is { HttpMethod: "POST", Url.AbsolutePath: "/login" } ? 200 : 404;
            if (visit.Response.StatusCode == 200) await JsonSerializer.SerializeAsync(visit.Response.OutputStream, LogIn(await Fields(visit.Request), IsPublic ? visit.Request.LocalEndPoint.Address : place.Address));
            visit.Response.Close();
        }
        catch (Exception e)
        {
            Log.ErrorOnce($"Account login: {e.Message}");
            visit.Response.Abort();
        }
    }

    object LogIn(Dictionary<string, string> fields, IPAddress address)
    {
        var (account, key) = fields.ContainsKey("register")
            ? credentials.Register()
            : (fields.GetValueOrDefault("account", ""), fields.GetValueOrDefault("key", ""));
        return credentials.Open(account, key) is { } sessionId
            ? new { code = 0, errorMsg = "", account, key, sessionId, ip = address.ToString(), port = lobbyPort }
            : new { code = 1001, errorMsg = "Unknown account or wrong key" };
    }

    /// <summary>A form, or an object as JSON; the game's own web requests escape the latter.</summary>
    static async Task<Dictionary<string, string>> Fields(HttpListenerRequest request)
    {
        var buffer = new char[LongestBody];
        using var reader = new StreamReader(request.InputStream);
        int length = await reader.ReadBlockAsync(buffer);
        var text = Uri.UnescapeDataString(new string(buffer, 0, length));
        return text.StartsWith('{')
            ? JsonSerializer.Deserialize<Dictionary<string, string>>(text)!
            : text.Split('&', StringSplitOptions.RemoveEmptyEntries).Select(pair => pair.Split('=', 2)).ToDictionary(pair => pair[0], pair => pair.ElementAtOrDefault(1) ?? "");
    }
}
