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
        foreach (var (_, request) in Attacks) Tell(await Attack(port, request, crowd[0].Account, crowd[^1]));
        crowd.ForEach(client => client.Dispose());
    }

    static void Tell(double seconds) => Console.WriteLine(seconds.ToString(CultureInfo.InvariantCulture));

    static async Task<List<LobbyPeer>> LogIn(int port) => [.. await Task.WhenAll(Enumerable.Range(0, AtOnce).Select(_ => LobbyPeer.LogIn(port)))];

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
}
