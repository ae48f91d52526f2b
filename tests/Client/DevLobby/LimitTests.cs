/*
 * Sends the lobby requests that are too large, not finite or too early, and checks that the sender
 * is refused while others go on unharmed. The tests share one pattern: a guest misbehaves, a Ping
 * shows how far the lobby has come with that line, and a friend on another line must still get
 * answers. Limits are met from both sides, by sizes just under and well over them. Two tests look
 * at what stays behind instead: the memory of closed lines, and a line that talks but doesn't log
 * in.
 */
using Google.Protobuf;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>What a client without manners may do to the others: nothing.</summary>
public sealed class LimitTests : LobbyGame
{
    /// <summary>
    /// The code expected in the refusal of a breach whose answer type has one.
    /// </summary>
    const int TooMuch = 1104;

    /// <summary>
    /// The third value is the answer whose code is looked at; null where the test expects no coded
    /// answer and only checks that nothing was harmed.
    /// </summary>
    public static TheoryData<string, IMessage, Type?> Breaches => new()
    {
        { "a place that is no number", new SyncLocationRequest { Lng = float.NaN }, null },
        { "a place beyond the world", new FindFriendsRequest { Lat = float.PositiveInfinity, SearchType = SocialSearchType.Nearbysearch }, null },
        { "a greeting without end", new ChangeMediaInfoRequest { Duration = float.PositiveInfinity }, typeof(ChangeMediaInfoResponse) },
        { "a signature like a novel", new ChangeSignatureRequest { Signature = new('a', 37) }, typeof(ChangeSignatureResponse) },
        { "an address like a novel", new ChangeLocationRequest { Location = new('a', 30_000) }, typeof(ChangeLocationResponse) },
        { "much beside a chat line", new SendChatMsgRequest { MsgContent = $$"""{"content":"hi","more":"{{new string('a', 30_000)}}"}""" }, null },
        { "a long cart", new BuyGoodsRequest { GoodsMap = { Enumerable.Range(1, 1000).ToDictionary(id => id, _ => 1) } }, typeof(BuyGoodsResponse) },
        { "a number deep in a report", Report(float.NaN), null },
    };

    [Theory]
    [MemberData(nameof(Breaches))]
    public void Too_much_is_refused_and_costs_nobody_anything(string what, IMessage breach, Type? answer)
    {
        using var guest = LogIn();
        using var other = LogIn();
        guest.Send(breach);
        // The Pong comes after the refusal, and waiting for it moves the refusal into the list
        // that Code searches.
        guest.Ask<Pong>(new Ping());
        if (answer is not null) Assert.Equal(TooMuch, guest.Code(answer));

        guest.Send(new SendChatMsgRequest { MsgContent = """{"content":"still here"}""" });
        Assert.Contains("still here", other.Hear<SyncChatMsgResponse>().MsgContent, StringComparison.Ordinal);
        // What the lobby had stored is read anew, so a breach that had slipped into the player's
        // data would show in the role.
        Restart();
        using var again = new Guest(Server.Port);
        again.LogIn(guest.Account);
        Assert.True(again.Role.Equals(guest.Role), what);
    }

    [Theory]
    [InlineData(false, 3_000, false)]
    [InlineData(false, 5_000, true)]
    [InlineData(true, 5_000, false)]
    [InlineData(true, 35_000, true)]
    public void Whoever_has_not_logged_in_may_say_less(bool isKnown, int bytes, bool isCutOff)
    {
        using var friend = LogIn();
        using var guest = isKnown ? LogIn() : new Guest(Server.Port).Enter(friend.Account);
        guest.Send(new LoginRequest { Account = new('a', bytes) });
        guest.Send(new Ping());
        // A line that should stand has to deliver its Pong too, for not being cut off yet proves
        // nothing right after sending.
        Play.Until(() => guest.IsCutOff == isCutOff && (isCutOff || guest.Hear<Pong>() is not null));
        friend.Ask<Pong>(new Ping());
    }

    /// <summary>Each account used to keep a megabyte of it for ever.</summary>
    [Fact]
    public void What_a_line_had_still_to_say_goes_with_it()
    {
        var people = Enumerable.Range(0, 10).Select(_ => LogIn()).ToList();
        long before = GC.GetTotalMemory(forceFullCollection: true);
        foreach (var one in people)
        {
            var lines = Enumerable.Range(0, 4).Select(_ => new Guest(Server.Port)).ToList();
            foreach (var line in lines) line.LogIn(one.Account);
            // The Pings use up what this line may say at once, so that its long requests are still
            // waiting when it closes.
            for (int i = 0; i < 600; i++) lines[^1].Send(new Ping());
            lines[^1].Ask<Pong>(new Ping());
            foreach (var line in lines)
                for (int i = 0; i < 4; i++) line.Send(new ChangeLocationRequest { Location = new('a', 30_000) });
            Play.For(0.1);
            lines.ForEach(line => line.Dispose());
        }
        Play.For(1);
        // Ten people with four lines of four addresses make 4.8 million letters, far above the 2
        // MiB allowed here. The lower bound lets memory shrink.
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, 2 << 20);
        people.ForEach(one => one.Dispose());
    }

    [Fact]
    public void A_place_at_the_door_is_not_for_ever()
    {
        using var friend = LogIn();
        using var guest = new Guest(Server.Port).Enter(friend.Account);
        for (int i = 0; i < 10 && !guest.IsCutOff; i++)
        {
            // Talking doesn't buy more time: the guest pings in each round and must be cut off
            // within ten.
            guest.Send(new Ping());
            friend.Ask<Pong>(new Ping());
            Engine.Scenes.Loop.Run(5);
        }
        Assert.True(guest.IsCutOff);
    }

    static LocalBattleCompleteRequest Report(float score) =>
        new() { Report = new() { RecordsMap = { ["QR10001"] = new RoleBattleRecord { Score = score } } } };
}
