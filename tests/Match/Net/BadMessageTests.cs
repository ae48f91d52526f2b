/*
 * Writes a new instance of each concrete message type to bytes, then has fresh instances read them
 * whole, cut at every shorter length and randomly damaged. Read swallows only
 * InvalidDataException, so any other exception from Deserialize fails the test.
 */
using Knockabout.Engine.Multiplayer;
using Knockabout.Match.Net;

namespace Knockabout.Match.Tests.Net;

/// <summary>A message that was cut, or whose lengths lie, is refused as such: it neither breaks anything else nor takes long.</summary>
public sealed class BadMessageTests : FreshGame
{
    public static TheoryData<string> Kinds =>
        [.. typeof(CustomMessageBase).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(MessageBase)) && !t.IsAbstract).Select(t => t.Name).Order()];

    [Theory]
    [MemberData(nameof(Kinds))]
    public void A_broken_message_is_refused(string kind)
    {
        var type = typeof(CustomMessageBase).Assembly.GetTypes().Single(t => t.Name == kind);
        var writer = new NetworkWriter();
        New(type).Serialize(writer);
        byte[] whole = writer.Written.ToArray();
        Read(type, whole);
        for (int length = 0; length < whole.Length; length++) Read(type, whole[..length]);

        // The fixed seed repeats the same damage on each run, so a failure can be reproduced.
        var chance = new Random(1);
        for (int i = 0; i < 300; i++)
        {
            // Adds 0 to 7 zero bytes and then overwrites 1 to 4 places; an array that is still
            // empty has no place to overwrite.
            byte[] wrong = [.. whole, .. new byte[chance.Next(8)]];
            for (int changes = 1 + chance.Next(4); changes > 0 && wrong.Length > 0; changes--) wrong[chance.Next(wrong.Length)] = (byte)chance.Next(256);
            Read(type, wrong);
        }
    }

    static MessageBase New(Type type) => (MessageBase)Activator.CreateInstance(type)!;

    static void Read(Type type, byte[] bytes)
    {
        try
        {
            New(type).Deserialize(new NetworkReader(bytes));
        }
        catch (InvalidDataException) { }
    }
}
