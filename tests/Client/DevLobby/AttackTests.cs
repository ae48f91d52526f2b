/*
 * Lets guests and strangers overdo things against a running lobby and checks that the others don't
 * suffer. The tests open crowds of connections, pile up matches and robots, repeat requests or
 * send nonsense. Then they check that an ordinary guest still gets its answer, or that the excess
 * was refused, delayed or left out. Logging in, restarting and starting hosts come from LobbyGame.
 * An Ask for a Pong shows that a line still works, and comes before some counts so that earlier
 * news has arrived.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Google.Protobuf;
using Knockabout.Client.Link;
using Knockabout.Data.Packs;
using Knockabout.DevLobby;
using Knockabout.Engine;
using Knockabout.Protocol;
using LiteNetLib;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>What one person can't do to the others, however much they want to.</summary>
public sealed class AttackTests : LobbyGame
{
    /// <summary>
    /// The port is chosen beforehand, so three threads already knock at it while the lobby opens.
    /// Each of the ten restarts has to get the same port again, although connections to it have
    /// only just been closed.
    /// </summary>
    [Fact]
    public void The_lobby_opens_however_many_knock()
    {
        int port = PortThatNobodyGets();
        bool isOver = false;
        Thread[] crowd = [new(KnockOn), new(KnockOn), new(KnockOn)];
        foreach (var one in crowd) one.Start();
        for (int time = 0; time < 10; time++)
        {
            Restart(port: port);
        }
        // Has to be set before Join, which would otherwise wait for ever for threads that knock
        // until this is true.
        isOver = true;
        foreach (var one in crowd) one.Join();
        LogIn().Dispose();

        void KnockOn()
        {
            while (!isOver) Knock();
        }

        void Knock()
        {
            // Between two restarts nobody listens, so a refused or broken connection is expected.
            // Without the catch it would leave the thread and end the whole test run.
            try
            {
                using var door = new TcpClient("127.0.0.1", port);
                door.GetStream().Write("GET / HTTP/1.1\r\nHost: me\r\n\r\n"u8);
            }
            catch (Exception e) when (e is SocketException or IOException)
            {
                // Closed at the moment.
            }
        }
    }

    [Fact]
    public void A_crowd_at_the_door_keeps_nobody_else_out()
    {
        using var friend = LogIn();
        // Comes in before the crowd but asks nothing until all 1100 are there. If its line had
        // been given up for the crowd, the Ping at the end would show it.
        using var newcomer = new Guest(Server.Port).Enter(friend.Account);
        var crowd = new List<TcpClient>();
        for (int i = 0; i < 1100; i++)
        {
            crowd.Add(new TcpClient(new IPEndPoint(IPAddress.Parse("127.0.0.2"), 0)));
            crowd[^1].Connect("127.0.0.1", friend.Account.port);
            // Asks at i = 99, 199 and so on up to 1099, eleven times, so the friend is checked
            // while the crowd grows and not just at its end.
            if (i % 100 == 99) friend.Ask<Pong>(new Ping());
        }
        newcomer.Ask<Pong>(new Ping());
        crowd.ForEach(one => one.Dispose());
    }

    /// <summary>All of a house, a class or a provider may have the same address.</summary>
    [Fact]
    public void Whoever_holds_all_places_at_the_web_door_keeps_nobody_from_logging_in()
    {
        var crowd = new List<TcpClient>();
        for (int i = 0; i < 600; i++)
        {
            crowd.Add(new TcpClient("127.0.0.1", Server.Port));
            // Without the empty line that ends the headers the request stays unfinished, and each
            // of the 600 connections goes on waiting at the door.
            crowd[^1].GetStream().Write("POST /login HTTP/1.1\r\n"u8);
        }
        // The crowd is let go only after this, so the login has to succeed while all of its
        // connections are held.
        LogIn().Dispose();
        crowd.ForEach(one => one.Dispose());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_match_that_nobody_wants_ends_at_once(bool hasBegun)
    {
        using var guest = LogIn();
        using var host = StartHost(guest, out var process);
        var match = guest.Hear<MatchResultNotify>();
        if (hasBegun)
        {
            // Takes the match as far as InitPlayerNotify, the sign that it has begun. Only then
            // does the guest turn the room down, with Ok = false.
            guest.Send(new SelectBattlePuppetRequest { PuppetId = guest.Role.Puppets[0].TemplateId });
            guest.Send(new ReadyForBattleRequest { Ok = true });
            host.Send(new GameReadyRequest { GameId = match.GameId });
            guest.Hear<InitPlayerNotify>();
            guest.Send(new ReadyForRoomRequest { GameId = match.GameId, Ok = false });
        }
        guest.Ask<LeaveRoomResponse>(new LeaveRoomRequest());
        // Whether the match had begun or not, its process has five seconds to end by itself after
        // the guest has left.
        Assert.True(process.WaitForExit(5000), "It plays on for nobody");
    }

    [Fact]
    public void Many_accounts_at_one_address_leave_places_for_the_matches_of_others()
    {
        // Of three places two get taken by matches from this address. The third person has to wait
        // although a place is free, because that one is for other addresses.
        Server.Knobs.MostMatches = 3;
        Guest[] people = [LogIn(), LogIn(), LogIn()];
        using var host = StartHost(people[0], out _);
        using var other = StartHost(people[1], out _);
        people[2].Ask<CreateRoomResponse>(new CreateRoomRequest());
        people[2].Send(new MatchRoomRequest());
        Play.For(0.2);
        var begun = DateTime.Now;
        Thread.Sleep(1000);
        people[0].Ask<LeaveRoomResponse>(new LeaveRoomRequest());
        // A match that hadn't waited would have started before begun or right at it. One that
        // waited for the leave starts about a second later, so half a second tells the two apart.
        Assert.True(StandIn.Find(people[2].Account.port).Process.StartTime > begun.AddSeconds(0.5), "It didn't wait for a free place");
        foreach (var one in people) one.Dispose();
    }

    /// <summary>Each start takes a moment of the lobby's own, however soon somebody leaves the room again.</summary>
    [Fact]
    public void A_crowd_of_matches_begins_one_after_the_other()
    {
        int started = 0;
        // The match program is a path that doesn't exist, so each attempt to start one leaves a
        // line with these words. That counts the starts without a real match.
        void Count(string line, bool isError) => started += line.StartsWith("No match can be played", StringComparison.Ordinal) ? 1 : 0;
        (Server.Knobs.MatchProgram, Server.Knobs.IsOnline) = ("/nowhere", true);
        var people = Enumerable.Range(0, 6).Select(_ => LogIn()).ToList();
        foreach (var one in people) one.Ask<CreateRoomResponse>(new CreateRoomRequest());
        Log.Written += Count;
        foreach (var one in people) one.Send(new MatchRoomRequest());
        // Of six matches asked for at once just one may have been tried by now. After the longer
        // wait all six must have been, so they are spaced out but none is lost.
        Play.For(0.09);
        Assert.Equal(1, started);
        Play.For(1);
        // Log.Written outlives the test, so a handler left there would go on counting the lines of
        // others.
        Log.Written -= Count;
        Assert.Equal(people.Count, started);
        people.ForEach(one => one.Dispose());
    }

    /// <summary>They used to keep every processor busy.</summary>
    [Fact]
    public void Thousands_of_questions_at_the_door_wait_their_turn()
    {
        using var door = new TcpClient("127.0.0.1", Server.Port);
        var watch = Stopwatch.StartNew();
        // All requests go out in one write, without waiting for answers. Only the last one asks to
        // close the connection, which gives ReadToEnd its end.
        door.GetStream().Write(Encoding.ASCII.GetBytes(string.Concat(Enumerable.Repeat("GET / HTTP/1.1\r\nHost: me\r\n\r\n", 3000)) + "GET / HTTP/1.1\r\nHost: me\r\nConnection: close\r\n\r\n"));
        // Splitting at each "404" gives one piece more than there are answers: 3002 pieces for
        // 3001 answers.
        Assert.Equal(3001, new StreamReader(door.GetStream()).ReadToEnd().Split("404").Length - 1);
        // The lower bound is the point of the test: 3001 answers in less than 1.9 seconds would
        // mean that nobody was held back. The upper one makes sure that they still come.
        Assert.InRange(watch.Elapsed.TotalSeconds, 1.9, 30);
    }

    /// <summary>A slow line, or somebody who never reads.</summary>
    [Fact]
    public async Task Whoever_takes_a_pack_slowly_does_not_have_all_of_it_in_memory()
    {
        const int size = 8 << 20, visitors = 20;
        var folder = Directory.CreateTempSubdirectory("lobby").FullName;
        var texts = Directory.CreateDirectory(Path.Combine(folder, "packs", "large", "Texts")).FullName;
        // Each byte becomes two hex digits, so the text has 8 << 20 characters. As the digits are
        // random, packing can save only about half, which leaves a pack of some 4 MB.
        var noise = new byte[size / 2];
        new Random(1).NextBytes(noise);
        File.WriteAllText(Path.Combine(texts, "large.tsv"), Convert.ToHexString(noise));
        using (var lobby = DevLobbyServer.Start(0, folder, packs: Path.Combine(folder, "packs")))
        {
            using var web = WebRequestManager.OpenWeb();
            web.BaseAddress = new($"http://127.0.0.1:{lobby.Port}{Config.SERVER_ROOT}/AssetBundles/");
            var version = await web.GetStringAsync("AndroidVersion.txt", TestContext.Current.CancellationToken);
            long before = GC.GetTotalMemory(forceFullCollection: true);
            var crowd = new List<Stream>();
            // GetStreamAsync returns as soon as the headers are there. Nobody reads the body, so
            // the visitors look like very slow ones.
            for (int i = 0; i < visitors; i++) crowd.Add(await web.GetStreamAsync($"Android_{version}/large.7z", TestContext.Current.CancellationToken));
            // Gives the lobby time to load as much as it is going to.
            await Task.Delay(500, TestContext.Current.CancellationToken);
            // The lobby runs in this process, so its memory counts here. Twenty whole packs would
            // be about 80 MB, and the limit is 24 MB. There is no lower limit, because memory may
            // also have become free.
            Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, 3 * size);
            crowd.ForEach(one => one.Dispose());
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Nobody_holds_more_than_a_few_lines_with_one_account()
    {
        using var player = LogIn();
        var lines = Enumerable.Range(0, 10).Select(_ => new Guest(Server.Port)).ToList();
        foreach (var line in lines) line.LogIn(player.Account);
        // Ten more lines log in to the account, and four of them may stay. The player's own line
        // isn't in this count.
        Play.Until(() => lines.Count(line => !line.IsCutOff) == 4);
        // The latest line must be among those that stay, so that somebody whose old lines hang can
        // still come back.
        lines[^1].Ask<Pong>(new Ping());
        lines.ForEach(line => line.Dispose());
    }

    /// <summary>
    /// The last name has to pass: a rule that refused every name ending in a long number would fail
    /// here.
    /// </summary>
    [Theory]
    [InlineData("QR20001", 102)]
    [InlineData("20001", 102)]
    [InlineData("Player-20001", 102)]
    [InlineData("Leo20150612", 0)]
    public void Nobody_is_called_like_another_ones_number(string name, int code)
    {
        using var player = LogIn();
        Assert.Equal(code, player.Ask<ChangeNicknameResponse>(new ChangeNicknameRequest { Nickname = name }).Code);
    }

    /// <summary>
    /// The three are a key that occurs twice, the first half of a surrogate pair without its
    /// second, and a list where an object belongs.
    /// </summary>
    [Theory]
    [InlineData("""{"content":"hi","a":1,"a":2}""")]
    [InlineData("""{"content":"half an emoji \ud83c"}""")]
    [InlineData("""["content"]""")]
    public void Chat_that_makes_no_sense_is_refused(string content)
    {
        using var player = LogIn();
        Assert.NotEqual(0, player.Ask<SyncChatMsgResponse>(new SendChatMsgRequest { MsgContent = content, ChatChannel = ChatChannel.Publicchannel }).Code);
    }

    [Fact]
    public void However_many_robots_others_have_everybody_finds_rivals()
    {
        using var player = LogIn();
        // Six hoarders with five robots each take thirty robots before the player looks for
        // rivals.
        var hoarders = Enumerable.Range(0, 6).Select(_ => LogIn()).ToList();
        foreach (var hoarder in hoarders)
        {
            hoarder.Ask<CreateRoomResponse>(new CreateRoomRequest());
            for (int seat = 1; seat < 6; seat++) hoarder.Ask<AddRobotResponse>(new AddRobotRequest { Position = seat });
        }
        player.Send(new MatchRoomRequest { Type = WarType.Rank });
        Assert.Equal(6, player.Hear<LocalBattleNotify>().Players.Count);

        player.Ask<CreateRoomResponse>(new CreateRoomRequest());
        for (int seat = 1; seat < 6; seat++) Assert.Equal(0, player.Ask<AddRobotResponse>(new AddRobotRequest { Position = seat }).Code);
        // Six different accounts: the player and five robots, none of which sits there twice.
        Assert.Equal(6, player.Last<RoomChangeNotify>().RoomView.Members.DistinctBy(member => member.Account).Count());
        player.Ask<KickOutMemberResponse>(new KickOutMemberRequest { Position = 1 });
        Assert.Equal(5, player.Last<RoomChangeNotify>().RoomView.Members.Count);
        Server.Knobs.IsOnline = true;
        player.Send(new MatchRoomRequest());
        Assert.Equal(5, player.Hear<InitPlayerNotify>().Players.Count); // the free seat stays free
        player.Hear<GameOverNotify>(60);
        hoarders.ForEach(hoarder => hoarder.Dispose());
    }

    [Fact]
    public void Nobody_becomes_the_same_ones_friend_all_the_time()
    {
        using var nuisance = LogIn();
        using var player = LogIn();
        // The player already follows the nuisance, so each of the twenty follows below makes them
        // friends anew and each cancel ends it.
        player.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = nuisance.Account.account });
        for (int time = 0; time < 20; time++)
        {
            nuisance.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = player.Account.account });
            nuisance.Ask<CancelFollowResponse>(new CancelFollowRequest { Account = player.Account.account });
        }
        player.Ask<Pong>(new Ping());
        // Twenty pieces of news would be a nuisance and none would hide a real change, so a few
        // have to come through.
        Assert.InRange(player.All<FriendAddNotifyResponse>().Count(), 2, 5);
        Assert.InRange(player.All<FriendDelNotifyResponse>().Count(), 2, 5);
    }

    [Fact]
    public void Nobody_fills_another_ones_screen()
    {
        using var nuisance = LogIn();
        using var player = LogIn();
        string account = player.Account.account;
        for (int time = 0; time < 5; time++)
        {
            // Claims to follow after a match that they never played. The player has to hear of it
            // as Default, and just once for five rounds.
            nuisance.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = account, Source = FollowSource.GameOver });
            nuisance.Ask<CancelFollowResponse>(new CancelFollowRequest { Account = account });
        }
        nuisance.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        for (int time = 0; time < 5; time++) nuisance.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = account });
        nuisance.Ask<GoodJobResponse>(new GoodJobRequest { Target = account });
        for (int time = 0; time < 5; time++)
        {
            nuisance.Ask<PullToBlacklistResponse>(new PullToBlacklistRequest { Account = account });
            nuisance.Ask<RemoveBlacklistResponse>(new RemoveBlacklistRequest { Account = account });
        }
        player.Ask<Pong>(new Ping());

        Assert.Equal([FollowSource.Default], player.All<FansAddNotifyResponse>().Select(news => news.Source)); // only after a match it is a question
        Assert.Single(player.All<InvitePlayerNotify>());
        Assert.Single(player.All<FriendDelNotifyResponse>());
        // Neither the praise without a common match nor the end of a blacklisting may reach the
        // player.
        Assert.DoesNotContain(player.All<IMessage>(), news => news is GoodJobNotify or RemoveBlacklistNotify);
    }

    [Fact]
    public void Datagrams_that_mean_nothing_fill_no_log()
    {
        NetDebug.Logger = null; // as in a lobby that has just started
        Restart();
        var (console, said) = (Console.Out, new StringWriter());
        // The lobby's threads may write at the same time, which a StringWriter alone doesn't bear.
        Console.SetOut(TextWriter.Synchronized(said));
        using var guest = LogIn();
        using var stranger = new UdpClient("127.0.0.1", guest.Account.voicePort);
        for (int i = 0; i < 100; i++) stranger.Send([255, 255, 255]);
        // Datagrams get no answer that the test could wait for.
        Thread.Sleep(200);
        // Put back before the check, so that a failure doesn't leave the console redirected.
        Console.SetOut(console);
        Assert.DoesNotContain("bad", said.ToString());
    }

    [Fact]
    public void Nobody_speaks_with_a_voice_that_is_not_theirs()
    {
        using var guest = LogIn();
        guest.Ask<CreateRoomResponse>(new CreateRoomRequest());
        // The guest chooses the number 1 itself, and being in a room of its own doesn't entitle it
        // to that.
        Assert.NotEqual(0, guest.Ask<SetVoiceMemberIdResponse>(new SetVoiceMemberIdRequest { MemberId = 1 }).Code);
    }
}
