using System.Diagnostics;
using System.Globalization;
using Google.Protobuf;
using Knockabout.Client.Link;
using Knockabout.Protocol;

namespace Knockabout.Bench;

/// <summary>
/// The people of <see cref="LobbyCrowdBench"/>, in a process of their own, so that what they leave behind isn't the lobby's to clean up.
/// Each line that they write is how many seconds something took.
/// </summary>
static class LobbyCrowd
{
    public const string Switch = "lobby-crowd";
    public const int AtOnce = 300, All = 1800;

    const int Unanswered = 400;
    const double HostileSeconds = 3;

    public static readonly (string What, IMessage Request)[] Attacks =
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

    public static int Run(string[] words)
    {
        Visit(int.Parse(words[1], CultureInfo.InvariantCulture)).Wait();
        return 0;
    }

    static async Task Visit(int port)
    {
        var watch = Stopwatch.StartNew();
        var crowd = await LogIn(port);
        Tell(watch.Elapsed.TotalSeconds);
        while (crowd.Count < All) crowd.AddRange(await LogIn(port));

        // Whoever means harm has the longest lists.
        await Task.WhenAll(crowd.Skip(1).Select(fan => fan.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = crowd[0].Account.account })));
        Tell(watch.Elapsed.TotalSeconds);
        foreach (var (_, request) in Attacks) Tell(await WaitDuring((clock, end) => Ask(port, request, crowd[0].Account, clock, end), crowd[^1]));
        foreach (var (_, begin) in LobbyRaid.All) Tell(await WaitDuring((clock, end) => begin(new LobbyRaid(port, crowd, clock, end)), crowd[^1]));
        crowd.ForEach(client => client.Dispose());
    }

    static void Tell(double seconds) => Console.WriteLine(seconds.ToString(CultureInfo.InvariantCulture));

    static async Task<List<LobbyPeer>> LogIn(int port) => [.. await Task.WhenAll(Enumerable.Range(0, AtOnce).Select(_ => LobbyPeer.LogIn(port)))];

    /// <summary>Some do harm, another one asks now and then: how long does that one wait?</summary>
    static async Task<double> WaitDuring(Func<Stopwatch, double, Task> harm, LobbyPeer polite)
    {
        var clock = Stopwatch.StartNew();
        var harming = Task.Run(() => harm(clock, HostileSeconds));
        double longest = 0;
        var waiting = new Thread(() =>
        {
            for (; clock.Elapsed.TotalSeconds < HostileSeconds; Thread.Sleep(5)) longest = Math.Max(longest, polite.Wait());
        });
        waiting.Start();
        await harming;
        waiting.Join();
        return longest;
    }

    /// <summary>One asks as fast as the lobby bears.</summary>
    static async Task Ask(int port, IMessage request, AccountResponse hostile, Stopwatch clock, double end)
    {
        while (clock.Elapsed.TotalSeconds < end) await Flood(port, request, hostile, clock);
    }

    /// <summary>Until the time is over or the lobby has had enough.</summary>
    static async Task Flood(int port, IMessage request, AccountResponse account, Stopwatch end)
    {
        using var hostile = await LobbyPeer.LogIn(port, account);
        try
        {
            await Pour(hostile, request).WaitAsync(TimeSpan.FromSeconds(Math.Max(0, HostileSeconds - end.Elapsed.TotalSeconds)));
        }
        catch (Exception e) when (e is IOException or TimeoutException)
        {
            // It comes back, if there is time.
        }
    }

    /// <summary>The lobby may let it wait for minutes.</summary>
    static async Task Pour(LobbyPeer hostile, IMessage request)
    {
        while (true)
        {
            for (int i = 0; i < Unanswered; i++) await hostile.Send(request);
            await hostile.Ask<Pong>(new Ping());
        }
    }
}
