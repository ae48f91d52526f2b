using System.Diagnostics;
using Google.Protobuf;
using Knockabout.Client.Link;
using Knockabout.DevLobby;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;

namespace Knockabout.Bench;

/// <summary>A crowd comes into the lobby at once, and then somebody in it means harm.</summary>
static class LobbyCrowdBench
{
    const int Crowd = 300, Players = 1800, Unanswered = 400;
    const double HostileSeconds = 3;

    static readonly (string What, IMessage Request)[] attacks =
    [
        ("nothing", new Ping()),
        ("fans' ranking", new RankListRequest { RankId = 36, Size = 100 }),
        ("all fans", new GetSocialUserListRequest { SocialType = SocialType.Socialfun, PageSize = -1, Sex = -1 }),
        ("all recent", new GetSocialUserListRequest { SocialType = SocialType.Socialfollow, PageSize = -1, Sex = -1 }),
        ("who is near", new FindFriendsRequest { SearchType = SocialSearchType.Nearbysearch, Sex = -1 }),
        ("radar", new FindFriendsRequest { SearchType = SocialSearchType.Startradarsearch, Sex = -1 }),
        ("chat", new SendChatMsgRequest { MsgContent = $$"""{"content":"hi","more":"{{new string('a', 3900)}}"}""" }),
        ("new matches", new MatchRoomRequest { Type = WarType.Rank }),
    ];

    static double longestTick;

    public static void Run(BenchTable table)
    {
        var folder = Directory.CreateTempSubdirectory("lobby").FullName;
        Loop.IsLive = true;
        using (var lobby = DevLobbyServer.Start(0, folder))
        {
            var watch = Stopwatch.StartNew();
            var crowd = Play(LogIn(lobby.Port, Crowd));
            table.AtMost($"{Crowd} clients log in at once", watch.Elapsed.TotalSeconds, 10, "s");
            while (crowd.Count < Players) crowd.AddRange(Play(LogIn(lobby.Port, Crowd)));

            // Whoever means harm has the longest lists.
            Play(Task.WhenAll(crowd.Skip(1).Select(fan => fan.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = crowd[0].Account.account }))));
            double longest = 0, tick = 0;
            foreach (var (what, request) in attacks)
            {
                Play(AskOnce(crowd[^1], request)); // everything is slow at first
                longestTick = 0;
                double wait = Play(Attack(lobby.Port, request, crowd[0].Account, crowd[^1]));
                table.Note($"{what}: others wait {wait * 1000:0} ms at most, the longest tick {longestTick * 1000:0} ms");
                (longest, tick) = (Math.Max(longest, wait), Math.Max(tick, longestTick));
            }
            table.AtMost($"longest wait of others in a lobby of {crowd.Count}", longest, 0.2, "s");
            table.AtMost("longest tick there", tick * 1000, 20, "ms");
            crowd.ForEach(client => client.Dispose());
        }
        Loop.IsLive = false;
        Directory.Delete(folder, recursive: true);
    }

    static async Task<List<LobbyPeer>> LogIn(int port, int count) => [.. await Task.WhenAll(Enumerable.Range(0, count).Select(_ => LobbyPeer.LogIn(port)))];

    static async Task<Pong> AskOnce(LobbyPeer polite, IMessage request)
    {
        await polite.Send(request);
        return await polite.Ask<Pong>(new Ping());
    }

    /// <summary>One asks as fast as the lobby bears, another now and then: how long does that one wait?</summary>
    static async Task<double> Attack(int port, IMessage request, AccountResponse hostile, LobbyPeer polite)
    {
        var end = Stopwatch.StartNew();
        var flood = Task.Run(async () =>
        {
            while (end.Elapsed.TotalSeconds < HostileSeconds) await Flood(port, request, hostile, end);
        });
        double longest = 0;
        while (end.Elapsed.TotalSeconds < HostileSeconds)
        {
            var watch = Stopwatch.StartNew();
            await polite.Ask<Pong>(new Ping());
            longest = Math.Max(longest, watch.Elapsed.TotalSeconds);
            await Task.Delay(5);
        }
        await flood;
        return longest;
    }

    /// <summary>Until the time is over or the lobby has had enough.</summary>
    static async Task Flood(int port, IMessage request, AccountResponse account, Stopwatch end)
    {
        using var hostile = await LobbyPeer.LogIn(port, account);
        try
        {
            for (int i = 0; end.Elapsed.TotalSeconds < HostileSeconds; i++)
            {
                await hostile.Send(request);
                if (i % Unanswered == Unanswered - 1) await hostile.Ask<Pong>(new Ping());
            }
        }
        catch (IOException)
        {
            // It comes back.
        }
    }

    /// <summary>Ticks as a lobby of its own does, until that has ended.</summary>
    static T Play<T>(Task<T> crowd)
    {
        var watch = Stopwatch.StartNew();
        double start = Clock.RealTime;
        while (!crowd.IsCompleted)
        {
            double begun = watch.Elapsed.TotalSeconds;
            Loop.Tick();
            longestTick = Math.Max(longestTick, watch.Elapsed.TotalSeconds - begun);
            Thread.Sleep(TimeSpan.FromSeconds(Clock.Step));
            Clock.Skip(Math.Max(0, start + watch.Elapsed.TotalSeconds - Clock.RealTime));
        }
        return crowd.Result;
    }
}
