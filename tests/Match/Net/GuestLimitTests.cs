/*
 * Connects real transports over loopback and checks how a host bears floods, endless messages,
 * crowds of refused strangers and repeated requests. Waits on the shared host and guest go through
 * Until, which flushes and polls both in each round and fails after 20 seconds; further transports
 * and the match loop have to be driven by the condition that is passed in. The callbacks feed
 * heard, told and isGone, on which the conditions and assertions rest. Raw UDP sockets and a bare
 * LiteNetLib client play those who don't behave like the game.
 */
using System.Net;
using System.Net.Sockets;
using Knockabout.Engine;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Net;
using Knockabout.Protocol;
using LiteNetLib;
using LiteNetLib.Utils;

namespace Knockabout.Match.Tests.Net;

/// <summary>A guest with a program of their own can't keep a match's host busy.</summary>
public sealed class GuestLimitTests : FreshGame
{
    readonly MessageHandlers handlers;
    readonly NetworkTransport host, guest;
    readonly List<string> errors = [];
    int heard, told, ticks;
    bool isGone;

    public GuestLimitTests()
    {
        handlers = new(this);
        // Counts before it dispatches, so a message that no handler takes, or that can't be read,
        // is in heard as well.
        host = new((from, type, message) =>
        {
            heard++;
            handlers.Receive(from, type, message);
        });
        guest = new((_, _, message) => told += message.Left);
        host.Asked += request => request.Accept();
        guest.Disconnected += (_, _) => isGone = true;
        Log.Written += Hear;
        Assert.True(host.Listen(0, 0));
    }

    public override void Dispose()
    {
        // Comes off before the transports close, so that what they log on the way out no longer
        // reaches this test.
        Log.Written -= Hear;
        guest.Dispose();
        host.Dispose();
        base.Dispose();
    }

    [Theory]
    [InlineData(MessageType.C2SOnSceneLoaded, 500)] // nothing to object to but their number
    [InlineData(MessageType.C2SClientReady, 10)]    // an empty one can't be read
    [InlineData(32000, 10)]                         // nobody takes it
    public void Whoever_floods_a_host_is_heard_for_a_moment_and_thrown_out(int type, int most)
    {
        const int pace = 10;
        var line = Enter();
        // Enter has pumped some rounds itself; the allowance below must count only those of the
        // flood.
        ticks = 0;
        var flood = new NetworkWriter();
        // Each message is a ushort 0 and its type, 4 bytes in all, which makes 40,000 bytes. A
        // slice of 1000 thus holds 250 whole messages and the last of the 40 slices ends exactly
        // at the end.
        for (int i = 0; i < 10_000; i++)
        {
            flood.Write((ushort)0);
            flood.Write((short)type);
        }
        for (int sent = 0; sent < flood.Length; sent += 1000) line.Send(flood.Written.Slice(sent, 1000), Channel.Newest1);
        Until(() => isGone);
        // With 3 rounds, for example, a limit of 500 becomes 530. At least one message must get
        // through, or the test would pass on a host that hears nothing.
        Assert.InRange(heard, 1, most + pace * ticks); // on a busy machine the flood takes a few more
        // The flood mustn't fill the log either: one line about it is the most.
        Assert.True(errors.Count <= 1, string.Join('\n', errors));
    }

    [Fact]
    public void Long_messages_arrive_whole()
    {
        const int much = 60_000;
        Enter();
        host.Connections.Single().Send(new Speech(much));
        host.Connections.Single().Send(new Speech(5));
        // A Speech writes nothing but its body and told adds up unread bytes, so 60,005 means both
        // came complete. The sum is compared exactly: a byte too many would never match and the
        // wait would run out.
        Until(() => told == much + 5);
    }

    [Fact]
    public void Whoever_says_a_long_message_letter_by_letter_has_to_go()
    {
        using var stranger = new Stranger(host.Port);
        Until(() => stranger.Line.ConnectionState == ConnectionState.Connected);
        // Opens with the largest ushort, 65,535, where the flood above has 0. The 2000 packets of
        // one byte that follow come nowhere near that length, so the host has to lose patience
        // before the message is complete.
        stranger.Line.Send([255, 255, 1, 0], Channel.Reliable, DeliveryMethod.ReliableOrdered);
        for (int i = 0; i < 2000; i++) stranger.Line.Send([0], Channel.Reliable, DeliveryMethod.ReliableOrdered);
        Until(() => stranger.Line.ConnectionState == ConnectionState.Disconnected);
    }

    [Fact]
    public void Nobody_keeps_the_host_waiting_for_the_rest_of_long_messages()
    {
        using var stranger = new Stranger(host.Port);
        var line = stranger.Line;
        Until(() => line.ConnectionState == ConnectionState.Connected);
        // Far too big for one datagram, so LiteNetLib sends it in fragments. The short message
        // behind it uses another channel and needn't wait for them.
        line.Send(new byte[60_000], Channel.Reliable, DeliveryMethod.ReliableOrdered);
        line.Send([0, 0, 1, 0], Channel.Newest1, DeliveryMethod.Sequenced);
        Until(() => heard > 0);
        Thread.Sleep(300);
        // A condition that is true at once makes this a single round of flushing and polling. It
        // picks up whatever came during the sleep, and anything heard beyond the one short message
        // shows in the count.
        Until(() => true);
        Assert.Equal(1, heard);
    }

    [Fact]
    public void Strangers_who_are_sent_away_leave_nothing_behind()
    {
        const int crowd = 3000;
        using var strict = new NetworkTransport((_, _, _) => { });
        int asked = 0;
        strict.Asked += request =>
        {
            asked++;
            request.Refuse("Match_018");
        };
        Assert.True(strict.Listen(0, 0));
        long before = GC.GetTotalMemory(forceFullCollection: true);
        Knock(strict.Port, crowd, strict.Poll, () => asked);
        // Some strangers may go unasked because their port was just in use, hence the wide range.
        // It also keeps the division below from dividing by zero.
        Assert.InRange(asked, crowd / 2, crowd);
        // Growth per stranger must stay within 1000 bytes, so 2000 of them may leave 2,000,000.
        // Memory may also have shrunk, which is why there is no lower bound.
        Assert.InRange((GC.GetTotalMemory(forceFullCollection: true) - before) / asked, long.MinValue, 1000);
    }

    /// <summary>Back in the lobby, a player may be at the host's door before the lobby's word is.</summary>
    [Fact]
    public void A_crowd_of_strangers_keeps_no_player_out_who_becomes_known_in_a_moment()
    {
        var order = new Order();
        using var match = MatchHost.Open(order);
        match.Begin(new());
        // These strangers bring the proof "old", which this order doesn't know, so each of them is
        // turned down before the player comes.
        Knock(match.Port, 1500, match.Transport.Poll, () => order.Asked);
        var line = guest.Connect("127.0.0.1", match.Port, MatchVersion.Own, "player", "new")!;
        int before = order.Asked;
        // Only the transport is polled, not the loop, until the player too has been asked about
        // and not recognised. Known changes after that, so they can get in only if the host
        // considers them again.
        Until(() =>
        {
            match.Transport.Poll();
            return order.Asked > before;
        });
        Clock.Skip(5); // a host that brings the puppets stands still for seconds
        Loop.Tick();
        order.Known = "new";
        Until(() =>
        {
            Loop.Tick();
            return line.IsConnected;
        });
    }

    [Fact]
    public void Each_player_has_one_line_as_soon_as_it_is_known_who_plays()
    {
        var order = new Order { Known = "new" };
        using var match = MatchHost.Open(order);
        using var again = new NetworkTransport((_, _, _) => { });
        var first = guest.Connect("127.0.0.1", match.Port, MatchVersion.Own, "player", "new")!;
        // Twenty rounds give the host ample time to let the player in too early, although their
        // proof is already the right one.
        for (int tick = 0; tick < 20; tick++) Until(() => TickTo(true));
        Assert.False(first.IsConnected); // nobody knows yet who plays
        match.Begin(new());
        // The argument is evaluated before TickTo runs, so the condition sees the state before
        // this round's tick and is met one round later.
        Until(() => TickTo(first.IsConnected));
        var second = again.Connect("127.0.0.1", match.Port, MatchVersion.Own, "player", "new")!;
        // The same account comes from a second transport: the first line must end, which sets
        // isGone, and exactly one may remain.
        Until(() => TickTo(isGone && second.IsConnected && match.Transport.Connections.Count == 1));

        bool TickTo(bool isDone)
        {
            again.Poll();
            Loop.Tick();
            return isDone;
        }
    }

    /// <summary>Where the host is slow to answer, guests ask again, also in the moment in which they are let in.</summary>
    [Fact]
    public void Whoever_asks_twice_for_one_line_keeps_it()
    {
        const int guests = 40;
        int gone = 0;
        using var match = MatchHost.Open(new Order { Known = "old" });
        match.Begin(new());
        match.Transport.Disconnected += (_, _) => gone++;
        var question = QuestionOf("old");
        for (int time = 0; time < guests; time++)
        {
            using var asker = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
            bool isOver = false;
            // Sends from its own thread because the test thread is busy ticking the host; the same
            // question thus also arrives while the host is letting the asker in.
            var knocking = new Thread(() =>
            {
                while (!Volatile.Read(ref isOver)) asker.Send(question, "127.0.0.1", match.Port);
            });
            knocking.Start();
            for (int tick = 0; tick < 10; tick++) Until(() => TickTo(true));
            Volatile.Write(ref isOver, true);
            // The socket is disposed at the end of this round, so the thread must have stopped
            // sending by then.
            knocking.Join();
        }
        // All askers share one account, so each newcomer ends the line before: 40 guests account
        // for 39 ended lines. One more means that a repeated question cost somebody their own
        // line.
        Assert.True(gone < guests, $"{gone} lines ended: more than those that gave way to the next");

        bool TickTo(bool isDone)
        {
            Loop.Tick();
            return isDone;
        }
    }

    /// <summary>As so many strangers would, from another address: a host takes whoever comes from a port that one of them has just had for the same.</summary>
    static void Knock(int port, int times, Action poll, Func<int> asked)
    {
        const int handful = 20;
        var words = QuestionOf("old");
        for (int sent = 0; sent < times; sent += handful)
        {
            int before = asked();
            for (int i = 0; i < handful; i++)
            {
                using var stranger = new UdpClient(new IPEndPoint(IPAddress.Parse("127.0.0.2"), 0));
                stranger.Send(words, "127.0.0.1", port);
            }
            // Lets the host take each handful before the next is sent. The result is ignored,
            // since a handful that falls short only costs its 100 milliseconds; callers look at
            // the total.
            SpinWait.SpinUntil(() => HaveAsked(before + handful), 100); // a few have a port that another has just had, and ask nothing
        }

        bool HaveAsked(int count)
        {
            poll();
            return asked() >= count;
        }
    }

    /// <summary>What a player with this proof sends who wants to be let in.</summary>
    static byte[] QuestionOf(string proof)
    {
        // A plain socket stands where the host would be and catches the first datagram of a real
        // transport, so the question has the true format without being built by hand.
        using var trap = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        using var one = new NetworkTransport((_, _, _) => { });
        one.Connect("127.0.0.1", ((IPEndPoint)trap.Client.LocalEndPoint!).Port, MatchVersion.Own, "player", proof);
        IPEndPoint? from = null;
        return trap.Receive(ref from);
    }

    /// <summary>
    /// Speech reads nothing from its body, so even the empty messages of the flood are handled
    /// without an error. C2SClientReady does read, and fails on them.
    /// </summary>
    [NetworkMessageHandler(MessageType.C2SOnSceneLoaded)]
    void OnLoaded(Speech _) { }

    [NetworkMessageHandler(MessageType.C2SClientReady)]
    void OnReady(C2SClientReady _) { }

    NetworkConnection Enter()
    {
        var line = guest.Connect("127.0.0.1", host.Port, "", "", "")!;
        Until(() => line.IsConnected && host.Connections.Count == 1);
        return line;
    }

    /// <summary>Datagrams live by the clock on the wall.</summary>
    void Until(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(() =>
    {
        // Counts rounds for the flood test, whose allowance grows with them.
        ticks++;
        foreach (var end in new[] { guest, host })
        {
            end.Flush();
            end.Poll();
        }
        return condition();
    }, 20_000));

    void Hear(string line, bool isError)
    {
        if (isError) errors.Add(line);
    }

    sealed class Order : IMatchOrder
    {
        public int Asked { get; private set; }
        public string Known { get; set; } = "";
        public double LastSignOf(string account) => 0;

        public bool Knows(string account, string proof)
        {
            Asked++;
            return proof == Known;
        }

        public void Ready() { }

        public void Over(GameReport report) { }
    }

    /// <summary>Comes with the library itself, which sends whatever it is told.</summary>
    sealed class Stranger : IDisposable
    {
        /// <summary>
        /// LiteNetLib opens a single channel by default; the tests also send on higher ones.
        /// </summary>
        readonly NetManager manager = new(new EventBasedNetListener()) { ChannelsCount = 4, IPv6Enabled = false };

        public Stranger(int port)
        {
            manager.Start();
            var words = new NetDataWriter();
            words.Put(new byte[6]);
            Line = manager.Connect("127.0.0.1", port, words);
        }

        public NetPeer Line { get; }

        public void Dispose() => manager.Stop();
    }

    sealed class Speech(int length) : MessageBase
    {
        public Speech() : this(0) { }

        public override short msgType => MessageType.C2SOnSceneLoaded;

        public override void Serialize(NetworkWriter writer) => writer.Write(new byte[length]);

        public override void Deserialize(NetworkReader reader) { }
    }
}
