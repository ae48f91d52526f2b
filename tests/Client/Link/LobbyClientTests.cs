/*
 * Feeds raw bytes to a NetworkClient, with no socket, and checks which messages reach its
 * listeners. A frame is a four-byte length, lowest byte first, and then an envelope that names the
 * message and carries its data. The tests that deliver frames first report a connection, then hand
 * over bytes, call ExcuteMessages and compare what the listeners have written into the shared
 * list. FrameBuffer is the step before the client: it collects bytes until whole frames can be
 * handed on.
 */
using Google.Protobuf;
using Knockabout.Client.Link;
using Knockabout.Client.Tools;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;
using Knockabout.Protocol.Wire;

namespace Knockabout.Client.Tests.Link;

public sealed class LobbyClientTests : FreshGame
{
    /// <summary>
    /// The first four bytes give the length of what follows: 6 bytes here, and 0x17, which is 23,
    /// in the next one. The blanks are only for reading and are taken out before conversion.
    /// </summary>
    const string Pong = "06000000 0A04506F6E67";
    const string Time = "17000000 0A1053796E6354696D65526573706F6E7365 1A030A0174";

    readonly List<string> heard = [];
    readonly NetworkClient client = new();

    /// <summary>
    /// One listener is added by name and the other by type, so both ways of listening are covered.
    /// Their notes show which messages came through and in which order.
    /// </summary>
    public LobbyClientTests()
    {
        client.AddProtoListener(nameof(Protocol.Pong), _ => heard.Add("pong"));
        client.AddProtoListener<SyncTimeResponse>(answer => heard.Add(answer.Time));
    }

    ConnectListener Receiver => client;

    /// <summary>
    /// Four bytes of length and six of envelope make the ten.
    /// </summary>
    [Fact]
    public void The_keep_alive_has_its_ten_bytes() => Assert.Equal("060000000A0450696E67", Convert.ToHexString(LobbyFrames.Wrap("Ping", new Ping())));

    [Theory]
    [InlineData(Pong + Time, "pong t")]  // two at once
    [InlineData("00000000" + Time, "t")]  // an empty envelope
    [InlineData("07000000 0A05577265636B" + Time, "t")]  // a name that nobody knows
    [InlineData("08000000 0A06536F636B6574" + Time, "t")]  // a class of ours that is no message
    [InlineData("06000000 0A04506F6E" + "0E" + Time, "t")]  // a broken envelope
    [InlineData("15000000 0A1053796E6354696D65526573706F6E7365 1A010A" + Time, "t")]  // a broken message
    [InlineData("18000000 0A1053796E6354696D65526573706F6E7365 1A040A02C328" + Time, "t")]  // text that is no text
    [InlineData(Pong + "FCFFFFFF" + Time, "pong")]  // a length below zero ends the delivery
    [InlineData(Pong + "17000000 0A10", "pong")]  // the rest is still under way
    public void Good_messages_survive_bad_ones(string delivery, string expected)
    {
        // After each bad delivery a good one follows, which must be heard as usual. In the last
        // case 23 bytes are announced and two are there; the client must not join that rest to the
        // next delivery.
        Receiver.OnConnectSuccess(SocketType.CLIENT);
        Receive(delivery);
        client.ExcuteMessages();
        Assert.Equal(expected, string.Join(' ', heard));

        heard.Clear();
        Receive(Time);
        client.ExcuteMessages();
        Assert.Equal(["t"], heard);
    }

    [Fact]
    public void Frames_are_put_together_again()
    {
        var sent = Convert.FromHexString((Pong + Time + Pong).Replace(" ", ""));
        var buffer = new FrameBuffer();
        Receiver.OnConnectSuccess(SocketType.CLIENT);
        // The bytes come one at a time, the worst way a stream can cut them. HasFrames turns true
        // only when a frame is complete, and TakeFrames empties the buffer for the next one.
        foreach (byte b in sent)
        {
            buffer.Free.Span[0] = b;
            buffer.Add(1);
            if (buffer.HasFrames) Receiver.OnReceivedSuccess(null!, buffer.TakeFrames(), SocketType.CLIENT);
        }
        client.ExcuteMessages();
        Assert.Equal(["pong", "t", "pong"], heard);
    }

    [Fact]
    public void A_huge_frame_breaks_the_connection_instead_of_filling_the_memory()
    {
        var buffer = new FrameBuffer();
        // Read lowest byte first this is 0x7F000000, more than two billion bytes. Add has to throw
        // on the four length bytes alone, before any of the content has come.
        new byte[] { 0, 0, 0, 0x7F }.CopyTo(buffer.Free);
        Assert.Throws<InvalidDataException>(() => buffer.Add(4));
    }

    [Fact]
    public void A_frame_that_would_fill_the_memory_is_not_read()
    {
        var nobodies = new byte[15 << 20];
        // Each pair is 0x12 and 0, in protobuf's wire format an empty field number 2. The 15 MiB
        // hold 7,864,320 of them, and an object for each would take far more memory than the bytes
        // themselves.
        for (int start = 0; start < nobodies.Length; start += 2) nobodies[start] = 0x12;
        var envelope = new QRunMsg { LogicType = nameof(GetSocialUserListResponse), LogicData = ByteString.CopyFrom(nobodies) }.ToByteArray();
        Receiver.OnConnectSuccess(SocketType.CLIENT);
        // Counted after the envelope is built, so its making is left out. The frame put together
        // in the call below still counts, and fits well within the 64 MiB allowed.
        long before = GC.GetAllocatedBytesForCurrentThread();
        Receiver.OnReceivedSuccess(null!, [.. BitConverter.GetBytes(envelope.Length), .. envelope], SocketType.CLIENT);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 64 << 20);
        Receive(Pong);
        client.ExcuteMessages();
        Assert.Equal(["pong"], heard);
    }

    [Fact]
    public void A_listener_hears_what_came_while_it_listened()
    {
        void Again(object message) => heard.Add("again");
        Receiver.OnConnectSuccess(SocketType.CLIENT);
        client.AddProtoListener("Pong", Again);
        client.AddProtoListener("Pong", Again);
        Receive(Pong);
        // Takes away one of the two registrations. Both still hear the first Pong, which came
        // before, and one is left for the second. The listener added after the second Pong does
        // not hear it.
        client.RemoveProtoListener("Pong", Again);
        client.ExcuteMessages();
        Assert.Equal(["pong", "again", "again"], heard);

        heard.Clear();
        Receive(Pong);
        client.AddProtoListener("Pong", Again);
        client.ExcuteMessages();
        Assert.Equal(["pong", "again"], heard);
    }

    [Fact]
    public void A_failing_listener_harms_nobody_else()
    {
        // With the strict loop switched off, the listener's exception is expected to end up in the
        // log, where Note collects it.
        Loop.IsStrict = false;
        var errors = new List<string>();
        void Note(string line, bool isError) => errors.Add(line);
        Log.Written += Note;
        Receiver.OnConnectSuccess(SocketType.CLIENT);
        // Removing a listener that was never added must do no harm either.
        client.RemoveProtoListener("Pong", _ => { });
        client.AddProtoListener("SyncTimeResponse", _ => throw new InvalidOperationException("no clock"));
        Receive(Time + Pong);
        client.ExcuteMessages();
        // Log.Written is static, so the handler would otherwise outlive this test.
        Log.Written -= Note;

        Assert.Equal(["t", "pong"], heard);
        Assert.StartsWith("no clock\n\n", Assert.Single(errors));
    }

    [Fact]
    public void Damaged_messages_never_block_the_next_good_one() => Assert.Equal(0, new LobbyFuzzer(seed: 7).Run(20_000));

    void Receive(string hex) => Receiver.OnReceivedSuccess(null!, Convert.FromHexString(hex.Replace(" ", "")), SocketType.CLIENT);
}
