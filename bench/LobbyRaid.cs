using System.Diagnostics;
using System.Net.Sockets;
using System.Text;
using Google.Protobuf;
using Knockabout.Client.Link;
using Knockabout.Protocol;

namespace Knockabout.Bench;

/// <summary>What somebody does who only wants to spoil a lobby for the others, with as many lines as they like, until their time is over.</summary>
sealed class LobbyRaid(int port, IReadOnlyList<LobbyPeer> accounts, Stopwatch clock, double end)
{
    const int Lines = 40;

    static readonly HttpClient web = WebRequestManager.OpenWeb();

    public static readonly (string What, Func<LobbyRaid, Task> Begin)[] All =
    [
        ("40 strangers say thousands of nothings", raid => raid.Strangers(Frame(nameof(GetSocialUserListResponse), Nothings(1900)))),
        ("40 strangers say hello and never listen", raid => raid.Strangers([.. Enumerable.Repeat(Frame(nameof(Ping), []), 100).SelectMany(frame => frame)])),
        ("40 strangers come and go", raid => raid.Each(raid.ComeAndGo)),
        ("40 strangers ask for accounts that they don't have", raid => raid.Each(raid.GuessKeys)),
        ("40 strangers ask for pages and never listen", raid => raid.Each(raid.AskTheWeb)),
        ("40 lines say as much as fits", raid => raid.Each(raid.SayMuch)),
        ("40 lines ask for long lists and never listen", raid => raid.Each(raid.AskAndNeverRead)),
        ("40 lines log in again and again", raid => raid.Each(raid.LogInAgain)),
        ("greetings without end", raid => raid.Each(raid.SendGreetings)),
        ("reports with 200 of everything", raid => raid.Each(raid.Report)),
        ("notes about everybody and everything", raid => raid.Each(raid.KeepNotes)),
    ];

    bool IsOver => clock.Elapsed.TotalSeconds > end;

    static byte[] Nothings(int count) => [.. Enumerable.Repeat((byte[])[0x12, 0], count).SelectMany(field => field)];

    static byte[] Frame(string name, byte[] data)
    {
        var envelope = new QRunMsg { LogicType = name, LogicData = ByteString.CopyFrom(data) }.ToByteArray();
        return [.. BitConverter.GetBytes(envelope.Length), .. envelope];
    }

    /// <summary>Whoever is thrown out comes back.</summary>
    async Task Each(Func<int, Task> act)
    {
        await Task.WhenAll(Enumerable.Range(0, Lines).Select(line => Task.Run(async () =>
        {
            while (!IsOver)
            {
                try
                {
                    await act(line);
                }
                catch (Exception e) when (e is IOException or SocketException or HttpRequestException or OperationCanceledException or TimeoutException)
                {
                    await Task.Delay(1);
                }
            }
        })));
    }

    Task Strangers(byte[] words) => Each(async _ =>
    {
        using var line = new TcpClient();
        await line.ConnectAsync("127.0.0.1", accounts[0].Account.port);
        while (!IsOver) await line.GetStream().WriteAsync(words).AsTask().WaitAsync(TimeSpan.FromSeconds(1));
    });

    async Task ComeAndGo(int _)
    {
        using var line = new TcpClient();
        await line.ConnectAsync("127.0.0.1", accounts[0].Account.port);
    }

    async Task GuessKeys(int _) => (await web.PostAsync($"http://127.0.0.1:{port}/login", new StringContent($"account={accounts[0].Account.account}&key=guessed"))).Dispose();

    async Task AskTheWeb(int _)
    {
        using var line = new TcpClient();
        await line.ConnectAsync("127.0.0.1", port);
        var questions = Encoding.ASCII.GetBytes(string.Concat(Enumerable.Repeat("GET / HTTP/1.1\r\nHost: me\r\n\r\n", 1000)));
        while (!IsOver) await line.GetStream().WriteAsync(questions).AsTask().WaitAsync(TimeSpan.FromSeconds(1));
    }

    async Task SayMuch(int line)
    {
        using var peer = await LobbyPeer.LogIn(port, accounts[line].Account);
        while (!IsOver) await peer.Send(new ChangeSignatureRequest { Signature = new('a', 60_000) }).WaitAsync(TimeSpan.FromSeconds(1));
    }

    async Task AskAndNeverRead(int line)
    {
        using var peer = await LobbyPeer.LogIn(port, accounts[line].Account);
        while (!IsOver) await peer.Send(new FindFriendsRequest { SearchType = SocialSearchType.Nearbysearch, Sex = -1 }).WaitAsync(TimeSpan.FromSeconds(1));
    }

    async Task LogInAgain(int line) => (await LobbyPeer.LogIn(port, accounts[line].Account)).Dispose();

    async Task SendGreetings(int line)
    {
        using var peer = await LobbyPeer.LogIn(port, accounts[line].Account);
        var words = VoiceFile.Write(Enumerable.Repeat(new byte[120], 500));
        while (!IsOver)
        {
            using var request = new HttpRequestMessage(HttpMethod.Post, peer.Account.uploadFileUrl) { Content = new ByteArrayContent(words) };
            request.Headers.Add("Player", $"{peer.Account.account} {peer.Account.sessionId}");
            using var answer = await web.SendAsync(request);
            foreach (var greeting in (string[])[await answer.Content.ReadAsStringAsync(), ""]) await peer.Ask<ChangeMediaInfoResponse>(new ChangeMediaInfoRequest { MediaPath = greeting });
        }
    }

    async Task Report(int line)
    {
        using var peer = await LobbyPeer.LogIn(port, accounts[line].Account);
        while (!IsOver)
        {
            await peer.Send(new MatchRoomRequest { Type = WarType.Rank });
            while (await peer.Hear() is var answer and not GameOverNotify)
                if (answer is LocalBattleNotify order) await peer.Send(new LocalBattleCompleteRequest { Report = Boast(order) });
                else if (answer is BeginMatchNotify) await peer.Send(new CancelMatchRequest());
                else if (answer is CancelMatchResponse) break;
        }
    }

    static GameReport Boast(LocalBattleNotify order)
    {
        var report = new GameReport { WinCamp = Camp.Blue };
        foreach (var player in order.Players)
        {
            var record = report.RecordsMap[player.Account] = new() { Camp = player.Camp, KilledPuppetIdList = { Enumerable.Range(1, 200) }, Secrets = { Enumerable.Range(1, 200).Select(secret => $"{secret}") } };
            for (int kind = 0; kind < 200; kind++) record.PropHitTimesMap[kind] = record.SkillKilledTimesMap[kind] = record.ItemUsedTimesMap[kind] = int.MaxValue;
        }
        return report;
    }

    async Task KeepNotes(int line)
    {
        using var peer = await LobbyPeer.LogIn(port, accounts[line].Account);
        for (int step = 0; !IsOver; step++)
        {
            var other = accounts[step % accounts.Count].Account.account;
            await peer.Send(new SetGuideStepRequest { UnitId = int.MaxValue - step });
            await peer.Send(new ChangeRemarkRequest { Account = other, Remark = new('ü', 36) });
            await peer.Send(new PullToBlacklistRequest { Account = other });
            await peer.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = other });
        }
    }
}
