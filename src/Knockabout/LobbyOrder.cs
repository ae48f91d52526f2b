using Google.Protobuf;
using Knockabout.Client.Link;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Net;
using Knockabout.Protocol;
using Knockabout.Window;

namespace Knockabout;

/// <summary>
/// A lobby has started this process to play one match: it tells who takes part and how they prove it, and counts the report.
/// When it closes the standard input, whatever its reason, the process ends.
/// </summary>
sealed class LobbyOrder : IMatchOrder
{
    /// <summary>So many matches of one lobby find a port in the range that it asks for.</summary>
    const int MostPorts = 100;

    const float SecondsForAnAnswer = 3;

    readonly NetworkClient lobby = new() { ConnectionLost = _ => Loop.End() };

    /// <summary>The lobby answers in the order in which it was asked.</summary>
    readonly Queue<Action<bool>> questions = new();

    /// <summary>By account. Whoever has a new token has other proofs, so the lobby tells them anew; and every few seconds, while their line to it stands.</summary>
    readonly Dictionary<string, (string[] Proofs, double Time)> players = [];

    readonly string secret;
    MatchHost? host;
    MatchResultNotify room = new();
    bool hasAsked, isCounted;

    LobbyOrder(string secret) => this.secret = secret;

    /// <param name="place">Where the lobby awaits its players.</param>
    /// <param name="firstPort">0 for any that is free.</param>
    public static void Open(string place, int firstPort)
    {
        var order = new LobbyOrder(Console.In.ReadLine() ?? "");
        order.host = MatchHost.Open(order, firstPort, firstPort == 0 ? 0 : firstPort + MostPorts);
        order.Call(new Uri($"http://{place}/"));
        new Thread(EndWithLobby) { IsBackground = true }.Start();
    }

    public double LastSignOf(string account) => players.GetValueOrDefault(account).Time;

    public bool Knows(string account, string proof) => players.TryGetValue(account, out var known) && known.Proofs.Contains(proof);

    public void Ready() => Send(new GameReadyRequest { GameId = room.GameId, RoomId = room.RoomId });

    public void Came(string account) => Send(new PlayerCameNotify { Account = account });

    public void Over(GameReport report)
    {
        if (isCounted) return;
        Ask(new GameOverRequest { Report = report }, isGranted => isCounted |= isGranted);
        FrameScheduler.CallAfter(SecondsForAnAnswer, () => Over(report));
    }

    void Call(Uri place)
    {
        lobby.AddProtoListener<CommonResponse>(answer => questions.Dequeue()(answer.Code == 0));
        lobby.AddProtoListener<VerifyRequest>(player =>
        {
            if (player.VerifyCode.Split(' ') is [var account, .. var proofs]) players[account] = (proofs, Clock.RealTime);
        });
        lobby.AddProtoListener<MatchResultNotify>(ordered => host!.Prepare(room = ordered));
        lobby.AddProtoListener<InitPlayerNotify>(start => host!.Begin(start));
        Loop.Add(Phase.Messages, Listen);
        lobby.StartClient(place.Host, place.Port);
    }

    void Listen()
    {
        if (lobby.GetErrorCount() > 0) lobby.PrintError();
        if (!lobby.ClientReady) return;
        if (!hasAsked) Introduce();
        lobby.ExcuteMessages();
    }

    void Introduce()
    {
        hasAsked = true;
        Ask(new VerifyRequest { VerifyCode = secret, Port = host!.Port }, isGranted =>
        {
            if (isGranted) return;
            Log.Error("The lobby has ordered no match here");
            Loop.End();
        });
    }

    void Ask(IMessage question, Action<bool> answer)
    {
        questions.Enqueue(answer);
        Send(question);
    }

    void Send(IMessage message) => lobby.SendMessage(message.Descriptor.Name, message);

    /// <summary>Also while an arena loads: nobody is left to end the process later.</summary>
    static void EndWithLobby()
    {
        while (Console.In.ReadLine() is not null) { }
        Machine.EndWithin(1);
        Environment.Exit(0);
    }
}
