using System.Collections.Concurrent;
using System.Net;
using System.Net.Http.Headers;
using System.Text;
using System.Text.Json;
using Knockabout.Data.Helpers;
using Knockabout.DevLobby.Rules;
using Knockabout.Engine;
using Knockabout.Protocol.Wire;
using Microsoft.AspNetCore.Http;

namespace Knockabout.DevLobby.Link;

/// <summary>The lobby's side of the web: makes accounts, opens sessions for the lobby's own login and hands out packs.</summary>
sealed class AccountDesk : IDisposable
{
    const int LongestBody = 4096;
    static readonly TimeSpan longestVisit = TimeSpan.FromSeconds(10);

    /// <summary>Who is sending a greeting, which may take a while: a second one at the same time is of no use.</summary>
    readonly ConcurrentDictionary<string, bool> senders = [];
    readonly WebDoor door;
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
        door = new WebDoor(place, VoiceFile.LongestFile, Answer);
        LocalLine.Serve(Port);
    }

    public int Port => door.Port;

    bool IsPublic => address.Equals(IPAddress.Any);

    public void Dispose()
    {
        LocalLine.StopServing(Port);
        door.Dispose();
    }

    async Task Answer(HttpContext visit)
    {
        try
        {
            await ((visit.Request.Method, visit.Request.Path.Value) switch
            {
                ("POST", "/login") => WebDoor.Write(visit, await LogIn(visit)),
                ("POST", Greetings.Path) => WebDoor.Write(visit, await TakeGreeting(visit)),
                ("GET", { } path) when greetings.Find(path) is { } file => WebDoor.WriteFile(visit, file),
                ("GET", { } path) when (await shelf).Find(path) is { } pack => WebDoor.Write(visit, Part(visit, pack)),
                _ => WebDoor.Write(visit, Refuse(visit, 404)),
            });
        }
        catch (Exception e)
        {
            Log.ErrorOnce($"A visit at the web's door broke off ({e.GetType().Name})");
            visit.Abort();
        }
    }

    static byte[] Refuse(HttpContext visit, int status)
    {
        visit.Response.StatusCode = status;
        return [];
    }

    async Task<byte[]> LogIn(HttpContext visit)
    {
        if (await Fields(visit.Request) is not { } fields) return Refuse(visit, 400);
        return JsonSerializer.SerializeToUtf8Bytes(LogIn(await opening, fields, IsPublic ? visit.Request.Host.Host : $"{address}", visit.Connection.LocalPort));
    }

    /// <summary>Only from players; the answer is the name by which others ask for it.</summary>
    async Task<byte[]> TakeGreeting(HttpContext visit)
    {
        var credentials = await opening;
        if (visit.Request.Headers["Player"].ToString().Split(' ') is not [var account, var session] || !credentials.IsValid(account, session) || !credentials.IsKept(account)) return Refuse(visit, 403);
        if (visit.Request.ContentLength is not (> 0 and <= VoiceFile.LongestFile and var length)) return Refuse(visit, 413);
        if (!senders.TryAdd(account, true)) return Refuse(visit, 429);
        try
        {
            var words = new byte[length];
            await visit.Request.Body.ReadExactlyAsync(words).AsTask().WaitAsync(longestVisit);
            var name = await greetings.Add(account, words);
            if (!credentials.IsKept(account)) greetings.Forget(account); // had to make room meanwhile
            return name is not null ? Encoding.ASCII.GetBytes(name) : Refuse(visit, 400);
        }
        finally
        {
            senders.TryRemove(account, out _);
        }
    }

    /// <summary>All of it, or what is behind the bytes that the visitor has already.</summary>
    static ReadOnlyMemory<byte> Part(HttpContext visit, byte[] pack)
    {
        if (!RangeHeaderValue.TryParse(visit.Request.Headers["Range"], out var range) || range.Ranges.SingleOrDefault() is not { From: { } from, To: null }) return pack;
        if (from >= pack.Length)
        {
            visit.Response.StatusCode = 416;
            return default;
        }
        visit.Response.StatusCode = 206;
        visit.Response.Headers.ContentRange = $"bytes {from}-{pack.Length - 1}/{pack.Length}";
        return pack.AsMemory((int)from);
    }

    /// <param name="place">What the player calls this machine. Behind a router it has another name than its own.</param>
    object LogIn(Credentials credentials, Dictionary<string, string> fields, string place, int port)
    {
        if (fields.GetValueOrDefault("question") is { } question && credentials.Prove(fields.GetValueOrDefault("account", ""), question) is { } proof) return new { code = 0, proof };
        var (account, key) = fields.ContainsKey("register")
            ? credentials.Register()
            : (fields.GetValueOrDefault("account", ""), fields.GetValueOrDefault("key", ""));
        var greetingsUrl = $"http://{place}:{port}{Greetings.Path}";
        return credentials.Open(account, key) is { } sessionId
            ? new { code = 0, errorMsg = "", account, key, sessionId, ip = place, port = lobbyPort, voicePort, matchVersion = MatchVersion.Own, uploadFileUrl = greetingsUrl, downloadFileUrl = greetingsUrl }
            : new { code = 1001, errorMsg = "Unknown account or wrong key" };
    }

    /// <summary>A form, or an object of texts as JSON; the game's own web requests escape the latter. Null for anything else.</summary>
    static async Task<Dictionary<string, string>?> Fields(HttpRequest request)
    {
        var buffer = new char[LongestBody];
        using var reader = new StreamReader(request.Body);
        int length = await reader.ReadBlockAsync(buffer).AsTask().WaitAsync(longestVisit);
        var text = Uri.UnescapeDataString(new string(buffer, 0, length));
        if (text.StartsWith('{')) return Util.ToObject<Dictionary<string, string>>(text);
        return text.Split('&').Select(pair => pair.Split('=', 2)).DistinctBy(pair => pair[0]).ToDictionary(pair => pair[0], pair => pair.ElementAtOrDefault(1) ?? "");
    }
}
