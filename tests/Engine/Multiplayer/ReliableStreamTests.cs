/*
 * Sends numbered messages from one stream to another over a simulated bad line and checks on each
 * tick that they come out in order, without gaps or repeats. The echo that Say returns arrives at
 * once unless the tick is lost, while the plain bytes wait in a queue for Hear. Both ways feed one
 * list, so a number let through twice would show.
 */
using System.Buffers.Binary;
using Knockabout.Engine.Multiplayer;

namespace Knockabout.Engine.Tests.Multiplayer;

public sealed class ReliableStreamTests
{
    /// <summary>A line that loses every third datagram and brings its repetition six ticks later, and all that came after it.</summary>
    [Fact]
    public void What_the_line_loses_is_heard_once_in_its_order_and_at_most_a_tick_late()
    {
        var (from, to) = (new ReliableStream(), new ReliableStream());
        var late = new Queue<(int Tick, byte[] Bytes)>();
        var heard = new List<int>();
        for (int tick = 0; tick < 60; tick++)
        {
            byte[] said = Message(tick);
            byte[] echo = from.Say(said);
            bool isLost = tick % 3 == 1;
            // Message 1 is lost and due at tick 7; message 2 is not lost, yet is due at tick 7
            // too, since nothing overtakes in this queue.
            late.Enqueue((isLost ? tick + 6 : Math.Max(tick, late.LastOrDefault().Tick), said));
            if (!isLost) heard.AddRange(NumbersIn(to.HearAgain(echo)));
            while (late.TryPeek(out var next) && next.Tick <= tick) heard.AddRange(NumbersIn(to.Hear(late.Dequeue().Bytes)));
            Assert.Equal(Enumerable.Range(0, heard.Count), heard);
            Assert.InRange(heard.Count, tick - 1, tick + 1);
        }
    }

    /// <summary>Its length, a kind, and a number.</summary>
    static byte[] Message(int number) => [4, 0, 7, 0, .. BitConverter.GetBytes(number)];

    static IEnumerable<int> NumbersIn(ReadOnlyMemory<byte> messages) =>
        Enumerable.Range(0, messages.Length / 8).Select(i => BinaryPrimitives.ReadInt32LittleEndian(messages.Span[(8 * i + 4)..]));
}
