using System.Diagnostics;
using System.Net.Http.Json;
using System.Net.Sockets;
using Google.Protobuf;
using Knockabout.Client.Link;
using Knockabout.Protocol;
using Knockabout.Protocol.Wire;

namespace Knockabout.Bench;

/// <summary>A client of the lobby on a thread of its own, without the game's manners.</summary>
sealed class LobbyPeer : IDisposable
{
    static readonly HttpClient web = WebRequestManager.OpenWeb();

    readonly TcpClient line = new();
    readonly FrameBuffer buffer = new();
    readonly Queue<(string Name, IMessage Message)> heard = [];

    public AccountResponse Account { get; private set; } = null!;

    public string Token { get; private set; } = "";

    /// <param name="known">None for a new account.</param>
    public static async Task<LobbyPeer> LogIn(int port, AccountResponse? known = null)
    {
        var question = known is null ? "register=1" : $"account={known.account}&key={known.key}";
        using var answer = await web.PostAsync($"http://127.0.0.1:{port}/login", new StringContent(question));
        var account = (await answer.Content.ReadFromJsonAsync<AccountResponse>(new System.Text.Json.JsonSerializerOptions { IncludeFields = true }))!;
        var peer = new LobbyPeer();
        await peer.line.ConnectAsync(account.ip, account.port);
        var login = await peer.Ask<LoginResponse>(new LoginRequest { Account = account.account, Pwd = account.sessionId, SdkCode = "12" });
        (peer.Account, peer.Token) = (account, login.ReconnectToken);
        return peer;
    }

    public async Task<T> Ask<T>(IMessage request) where T : IMessage
    {
        await Send(request);
        while (true)
            if (await Hear() is T answer) return answer;
    }

    /// <summary>Seconds until the lobby answers. It keeps to the calling thread: others of this process may be busy.</summary>
    public double Wait()
    {
        var watch = Stopwatch.StartNew();
        line.GetStream().Write(LobbyFrames.Wrap(nameof(Ping), new Ping()));
        for (bool isAnswered = false; !isAnswered;)
        {
            int count = line.GetStream().Read(buffer.Free.Span);
            if (count == 0) throw new EndOfStreamException("The lobby has closed the connection");
            buffer.Add(count);
            LobbyFrames.Split(buffer.TakeFrames(), (name, _) => isAnswered |= name == nameof(Pong));
        }
        return watch.Elapsed.TotalSeconds;
    }

    public async Task Send(IMessage request) => await line.GetStream().WriteAsync(LobbyFrames.Wrap(request.Descriptor.Name, request));

    public async Task<IMessage> Hear()
    {
        while (heard.Count == 0)
        {
            int count = await line.GetStream().ReadAsync(buffer.Free);
            if (count == 0) throw new EndOfStreamException("The lobby has closed the connection");
            buffer.Add(count);
            LobbyFrames.Split(buffer.TakeFrames(), (name, message) => heard.Enqueue((name, message)));
        }
        return heard.Dequeue().Message;
    }

    public void Dispose() => line.Dispose();
}
