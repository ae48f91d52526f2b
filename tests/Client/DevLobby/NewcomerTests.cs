/*
 * Checks how many accounts the lobby lets in from one address and which of them it forgets. Guests
 * log in, play, stay or leave, the game's loop runs through the seconds in between, and a restart
 * comes before the players' files are looked at to see who was kept. Numbers and times are worked
 * out from the four constants, which have to agree with the lobby's own rules: change one side and
 * the other must follow.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Knockabout.Client.Link;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;
using Knockabout.Protocol.Wire;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>A school, a house or a whole provider may come from one address, and somebody there may have a program that registers.</summary>
public sealed class NewcomerTests : LobbyGame
{
    /// <summary>
    /// The knob is set to 1 and the lobby's own machine gets ten times that, so 10 newcomers keep
    /// their accounts; at three times as many, 30, the next login is refused with 105.
    /// </summary>
    const int Usual = 10, Most = 3 * Usual;

    /// <summary>Seconds.</summary>
    const int Lesson = 80, Break = 2300;

    /// <summary>The lobby's own machine may have ten times as many.</summary>
    public NewcomerTests() => Server.Knobs.MostNewcomers = Usual / 10;

    [Fact]
    public void Accounts_that_nobody_uses_make_room_for_newcomers()
    {
        using var player = LogIn();
        PlayMatch(player);
        using var pupil = LogIn();
        using var late = LogIn();
        Stay([player, pupil, late]);
        Leave([player, pupil]);
        Restart();
        Server.Knobs.MostNewcomers = Usual / 10;
        var crowd = Enumerable.Range(0, Usual).Select(_ => LogIn()).ToList();
        Loop.Run(Lesson / 4);
        Leave(crowd);
        crowd.AddRange(Come(5 * Usual));

        Loop.Run(Break);
        Restart();
        Assert.True(IsKept(player) && IsKept(pupil) && IsKept(late));
        // The crowd is 10 + 50 = 60 guests. Pupil and late have stayed without a match and take
        // two of the ten places, which leaves 8.
        Assert.Equal(Usual - 2, crowd.Count(IsKept)); // whoever has played counts no more
        using var again = new Guest(Server.Port);
        again.LogIn(pupil.Account);
        Assert.Equal(pupil.Role, again.Role);
    }

    /// <summary>However long the others have stayed, to seem to be people.</summary>
    [Fact]
    public void Whoever_is_here_or_has_a_break_loses_nothing()
    {
        using var pupil = LogIn();
        Stay([pupil]);
        Leave([pupil]);
        // Pupil and these 29 make 30, so late is refused although pupil has already left.
        var crowd = Enumerable.Range(1, Most - 1).Select(_ => LogIn()).ToList();
        using var late = new Guest(Server.Port);
        Assert.Equal(105, late.TryToLogIn());
        Stay(crowd);
        Stay(crowd);
        Leave(crowd);
        // Pupil has been away for two lessons, 160 s, and now for 2300 - 240 = 2060 s more: 2220
        // s, still within the break. The next 240 s make it 2460, and the place is free.
        Loop.Run(Break - 3 * Lesson);
        Assert.Equal(105, late.TryToLogIn());

        Loop.Run(3 * Lesson);
        Assert.Equal(0, late.TryToLogIn());
        Restart();
        Assert.False(IsKept(pupil));
    }

    /// <summary>Matches against robots cost only time, so somebody behind the same router may have a crowd that has played for longer.</summary>
    [Fact]
    public void Whoever_has_played_comes_back_in_the_evening()
    {
        var crowd = Enumerable.Range(0, 2 * Usual).Select(_ => LogIn()).ToList();
        crowd.ForEach(PlayMatch);
        Stay(crowd);
        using var pupil = LogIn();
        PlayMatch(pupil);
        // The crowd has now stayed for 160 s and pupil for 80, so going by time alone would drop
        // pupil first.
        Stay([pupil, .. crowd]);
        Leave([pupil, .. crowd]);

        Loop.Run(2 * Break);
        Come(2 * Usual);
        Restart();
        Assert.True(IsKept(pupil));
        // All twenty have played, but no more than ten may stay for good. The lower bound makes
        // sure that pupil wasn't kept at the cost of the whole crowd.
        Assert.InRange(crowd.Count(StaysForGood), 1, Usual);
    }

    /// <summary>Whoever is in the same network as the lobby takes as many addresses as they like.</summary>
    [Fact]
    public void Many_addresses_have_no_more_accounts_than_a_crowd()
    {
        using var pupil = LogIn();
        var passers = Enumerable.Range(0, 2 * Most).Select(_ => new Guest(Server.Port)).ToList();
        foreach (var (i, passer) in passers.Index())
        {
            passer.Register();
            using var line = new TcpClient(new IPEndPoint(IPAddress.Parse($"127.0.1.{1 + i % Usual}"), 0));
            line.Connect("127.0.0.1", passer.Account.port);
            line.GetStream().Write(LobbyFrames.Wrap(nameof(LoginRequest), new LoginRequest { Account = passer.Account.account, Pwd = passer.Account.sessionId }));
            // The line closes at the end of the round, so the lobby must have answered by then.
            Play.Until(() => line.Available > 0);
        }
        pupil.Ask<Pong>(new Ping());
        Restart();
        Assert.True(IsKept(pupil));
        Assert.InRange(passers.Count(IsKept), Usual, Most);
    }

    /// <summary>Or others' files would grow with everybody who has ever come and gone.</summary>
    [Fact]
    public void Nobody_keeps_anything_of_an_account_that_is_gone()
    {
        const int neighbours = 6; // make friends with everybody who comes
        using var star = LogIn();
        string account = star.Account.account;
        // Each fan leaves before the next one comes. Of 30 only those whose accounts are left may
        // show on the card: up to 10 supporters, and up to 16 friends with the neighbours.
        for (int i = 0; i < Most; i++)
        {
            using var fan = LogIn();
            fan.Ask<SupportResponse>(new SupportRequest { Account = account });
            fan.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = account });
            star.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = fan.Account.account });
        }
        var card = star.Ask<GetSocialUserInfoResponse>(new GetSocialUserInfoRequest { Account = account }).UserInfo;
        Assert.InRange(card.OwnSupportedCount, 1, Usual);
        Assert.InRange(card.FunsNum, 1, Usual + neighbours);
        Assert.InRange(card.FollowNum, 1, Usual + neighbours);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Whoever_has_no_place_in_the_lobby_leaves_no_greeting(bool hasHadOne)
    {
        using var web = WebRequestManager.OpenWeb();
        web.BaseAddress = new($"http://127.0.0.1:{Server.Port}");
        using var answer = await web.PostAsync("login", new StringContent("register=1"), TestContext.Current.CancellationToken);
        var account = Util.ToObject<AccountResponse>(await answer.Content.ReadAsStringAsync(TestContext.Current.CancellationToken))!;
        using var guest = new Guest(Server.Port);
        if (hasHadOne) guest.LogIn(account);

        var words = VoiceFile.Write([new byte[100], new byte[100]]);
        using var line = new TcpClient("127.0.0.1", Server.Port);
        line.GetStream().Write(Encoding.ASCII.GetBytes($"POST /greetings HTTP/1.1\r\nHost: x\r\nPlayer: {account.account} {(hasHadOne ? guest.Account : account).sessionId}\r\nContent-Length: {words.Length}\r\nConnection: close\r\n\r\n"));
        // Lets the lobby read the headers while the account still has its place. Ten newcomers
        // then take the places, and only after that do the words arrive.
        Thread.Sleep(200);
        Leave([guest]);
        var crowd = Enumerable.Range(0, Usual).Select(_ => LogIn()).ToList();
        line.GetStream().Write(words);
        Assert.Contains(hasHadOne ? "200" : "403", new StreamReader(line.GetStream()).ReadLine(), StringComparison.Ordinal);
        Assert.True(SpinWait.SpinUntil(() => !Directory.Exists(Greetings) || Directory.GetFiles(Greetings).Length == 0, 10_000));
        crowd.ForEach(one => one.Dispose());
    }

    string Greetings => Path.Combine(Players, "greetings");

    /// <summary>
    /// One at a time, so never more than one of them is connected. The guests returned are already
    /// disposed and serve only to look up their accounts.
    /// </summary>
    List<Guest> Come(int count)
    {
        var crowd = new List<Guest>();
        for (; count > 0; count--)
        {
            crowd.Add(LogIn());
            Leave(crowd[^1..]);
        }
        return crowd;
    }

    static void PlayMatch(Guest player)
    {
        var match = player.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        player.Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = ProgressTests.Won(match, player) });
    }

    /// <summary>
    /// One lesson in quarters of 20 s, with a ping after each, so nobody is silent for a whole
    /// lesson.
    /// </summary>
    static void Stay(List<Guest> crowd)
    {
        for (int i = 0; i < 4; i++)
        {
            Loop.Run(Lesson / 4);
            foreach (var one in crowd) one.Ask<Pong>(new Ping());
        }
    }

    /// <summary>
    /// Disposes the guests and lets the lobby notice. Many of them are declared with using and are
    /// disposed again when the test ends, so Guest.Dispose has to bear a second call.
    /// </summary>
    static void Leave(List<Guest> crowd)
    {
        crowd.ForEach(one => one.Dispose());
        Play.For(0.1);
    }

    /// <summary>
    /// Callers restart the lobby first, so that the folder shows what it has decided to keep.
    /// </summary>
    bool IsKept(Guest guest) => File.Exists(FileOf(guest));

    /// <summary>
    /// Compares text, so the space after the colon matters: a file written without it would count
    /// as new.
    /// </summary>
    bool StaysForGood(Guest guest) => IsKept(guest) && File.ReadAllText(FileOf(guest)).Contains("\"IsNew\": false", StringComparison.Ordinal);

    string FileOf(Guest guest) => Path.Combine(Players, $"{guest.Account.account}.json");
}
