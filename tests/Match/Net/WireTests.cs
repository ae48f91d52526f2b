/*
 * Pins down the bytes that messages become and checks that they come back as they went. Written
 * sends a message through a NetworkWriter and returns the whole frame, Body skips its four leading
 * bytes, and Deserialize reads the rest. Frames holds exact bytes, while the other tests compare
 * values after a round trip, pack single bits or cut a body short.
 */
using System.Numerics;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Net;

namespace Knockabout.Match.Tests.Net;

/// <summary>What two programs of different makers would have to agree on.</summary>
public sealed class WireTests : FreshGame
{
    /// <summary>
    /// The first two bytes count the body, low byte first: 07000000 03 0000 is seven bytes long,
    /// hence 0700. Some numbers have a fixed width, others carry seven bits a byte, so that 200
    /// becomes C801.
    /// </summary>
    public static TheoryData<MessageBase, string> Frames => new()
    {
        { new C2SOnSceneLoaded { groupID = 7, playerSessionID = 3 }, "07006C00 07000000 03 0000" },
        { new C2SClientReady { groupID = 1, uniqueID = "10001", characterID = 3, username = "ab" }, "1D006400 01 00 053130303031 06 026162 00000000000000000000000000000000 01" },
        { new S2CPlayerRespawn { groupID = 200, playerSessionID = 3 }, "0400DD00 C801 03 01" },
        { Pose(), "0F001801 01 0180 6400FA000000 18FC50460C00" },
    };

    [Theory, MemberData(nameof(Frames))]
    public void Messages_travel_as_agreed(MessageBase message, string bytes) =>
        Assert.Equal(bytes.Replace(" ", ""), Convert.ToHexString(Written(message)));

    /// <summary>What stood behind it could not be read either.</summary>
    [Fact]
    public void A_message_that_fails_is_missing_alone()
    {
        // The middle message fails for want of a name, and the test only goes on if Write does not
        // throw then.
        Loop.IsStrict = false;
        var writer = new NetworkWriter();
        foreach (var message in new MessageBase[] { new S2CPlayerRespawn(), new S2CPostSoundEvent { soundEventName = null! }, new S2CPlayerRespawn() }) writer.Write(message);
        // Neither header nor half a body of the failed message may remain, or a reader would look
        // for the next frame in the wrong place.
        Assert.Equal([.. Written(new S2CPlayerRespawn()), .. Written(new S2CPlayerRespawn())], writer.Written.ToArray());
    }

    [Fact]
    public void Flags_and_numbers_share_bytes()
    {
        var packer = new BitPacker();
        packer.WriteBool(true);
        packer.WriteUInt(300);
        // Bits fill each byte from the lowest. The flag and the low seven bits of 300 (44) give
        // 0x59; a 1 for "more follows" and the remaining 2 give 0x05; a 0 for "no more" and a
        // closing 1 give 0x02. An empty packer holds that closing 1 alone.
        Assert.Equal([0x59, 0x05, 0x02], packer.Pack());
        Assert.Equal([0x01], new BitPacker().Pack());
    }

    /// <summary>More than a datagram takes go on in the next message, and none gets lost between them.</summary>
    [Fact]
    public void However_many_things_move_all_are_told()
    {
        var moved = new ObjectStates { serverTime = 2, states = [.. Enumerable.Range(0, 300).Select(i => new ObjectState { netID = (uint)(1000 + i), position = new(i / 10f, -3.25f, 0), rotation = new(0, 90, -45) })] };
        var told = new List<ObjectState>();
        while (moved.states.Count > 0)
        {
            // Writing takes out of moved.states what went into this frame; without that the loop
            // would not end.
            byte[] bytes = Written(moved);
            Assert.InRange(bytes.Length, 1, 1000);
            var news = new ObjectStates();
            news.Deserialize(Body(bytes));
            told.AddRange(news.states);
        }
        Assert.Equal(Enumerable.Range(1000, 300), told.Select(state => (int)state.netID));
        Assert.All(told, state => Assert.Equal((new Vector3((state.netID - 1000) / 10f, -3.25f, 0), new Vector3(0, 90, -45)), (state.position, state.rotation)));
    }

    [Theory, InlineData(1, 1), InlineData(0.26f, 0.3f), InlineData(12, 10), InlineData(-1, 0)]
    public void A_number_within_bounds_takes_few_bits(float value, float arrives)
    {
        var (packer, compressor) = (new BitPacker(), new CompressorFloat(0, 10, 0.1f));
        compressor.Write(packer, value);
        // From 0 to 10 in steps of 0.1 there are 101 values, and seven bits hold 128. 0.26 arrives
        // as 0.3, and 12 and -1 are drawn to the bounds.
        Assert.Equal(7, packer.PackedBits);
        Assert.Equal(arrives, compressor.Read(packer), 0.001f);
    }

    /// <summary>Every message of the game, each field with a value of its own kind, comes back as it went.</summary>
    [Fact]
    public void Every_message_comes_back_as_it_went()
    {
        var kinds = typeof(MessageType).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(CustomMessageBase)) && !t.IsAbstract).ToList();
        Assert.True(kinds.Count > 65);
        foreach (var kind in kinds)
        {
            var message = (CustomMessageBase)Activator.CreateInstance(kind)!;
            int number = 1;
            // The number grows with every field, so that two swapped number fields show. Where
            // Sample returns null, the field stays as the constructor left it.
            foreach (var field in kind.GetFields().Where(f => f.Name != "createTime")) // an age, which passes
                if (Sample(field.FieldType, number++) is { } value) field.SetValue(message, value);
            byte[] bytes = Written(message);
            var back = (CustomMessageBase)Activator.CreateInstance(kind)!;
            back.Deserialize(Body(bytes));
            foreach (var field in kind.GetFields().Where(f => f.FieldType.IsPrimitive && f.Name != "createTime" || f.FieldType == typeof(string) || f.FieldType == typeof(Vector3)))
                Assert.Equal(field.GetValue(message), field.GetValue(back));
        }
    }

    /// <summary>Whatever somebody sends, it ends in an error that the receiver survives, never in half a message that looks whole.</summary>
    [Fact]
    public void Cut_messages_are_refused()
    {
        byte[] whole = Written(new S2CSpecialKillEvent { killerInfoList = [new("someone", 1, "else")], killedUID = "victim" });
        // The body starts behind the four header bytes and grows from one byte to two short of the
        // whole.
        for (int length = 5; length < whole.Length - 1; length++)
            Assert.ThrowsAny<Exception>(() => new S2CSpecialKillEvent().Deserialize(new(whole.AsMemory(4, length - 4))));
        Assert.Throws<InvalidDataException>(() => new S2CPlayerRespawn().Deserialize(new(new byte[] { 1, 0, 0 })));
    }

    static object? Sample(Type type, int number) => type.Name switch
    {
        "Int32" => -number, "UInt32" => (uint)number, "Int16" => (short)-number, "Byte" => (byte)number, "Single" => number / 2f, "Boolean" => true,
        "String" => "text" + number, "Vector3" => new Vector3(number, 0.5f, -1), _ => null,
    };

    static S2C_PosMsg Pose()
    {
        // Positions travel in hundredths: 2.5 is 250, or FA00, and -0.004 vanishes. Angles do too,
        // but turned into -180 to 180 first, so that 350 becomes -1000, or 18FC, and fits into two
        // bytes.
        var pose = new S2C_PosMsg { playerSessionID = 1, sysc_Bits_bool = 0x8001, father_Pos = new(1.005f, 2.5f, -0.004f) };
        pose.ALl_Rot[0] = new(350, 180, 0.125f);
        return pose;
    }

    static byte[] Written(MessageBase message)
    {
        var writer = new NetworkWriter();
        writer.Write(message);
        return writer.Written.ToArray();
    }

    static NetworkReader Body(byte[] frame) => new(frame.AsMemory(4));
}
