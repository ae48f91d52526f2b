/*
 * Measures the way of a lobby message from received bytes to its listener. Deliver hands the
 * client the bytes directly, as a connection would, and then has it execute its messages, so no
 * network time is in the figures. A separate run of LobbyFuzzer gives the number for damaged
 * messages.
 */
using System.Diagnostics;
using Knockabout.Client.Link;
using Knockabout.Client.Tools;
using Knockabout.Protocol;
using Knockabout.Protocol.Wire;

namespace Knockabout.Bench;

/// <summary>How fast lobby messages get from the socket to their listeners, and whether damaged ones do any harm.</summary>
static class LobbyBench
{
    const int Messages = 1_000_000;
    const int MessagesInDelivery = 100;
    const int DamagedMessages = 1_000_000;

    public static void Run(BenchTable table)
    {
        var client = new NetworkClient();
        ConnectListener receiver = client;
        receiver.OnConnectSuccess(SocketType.CLIENT);
        int heard = 0;
        client.AddProtoListener<ReadyForRoomNotify>(message => heard += message.Ok ? 1 : 0);

        var frame = LobbyFrames.Wrap(nameof(ReadyForRoomNotify), new ReadyForRoomNotify { Account = "QR10001", Ok = true });
        byte[] delivery = [.. Enumerable.Repeat(frame, MessagesInDelivery).SelectMany(bytes => bytes)];
        // A tenth of the messages goes first, so that compiling and first allocations fall outside
        // the measurement.
        Deliver(receiver, client, delivery, Messages / 10);
        // The listener counted those too; left in, they would raise the rate by a tenth.
        heard = 0;

        long before = GC.GetTotalMemory(forceFullCollection: true);
        var watch = Stopwatch.StartNew();
        Deliver(receiver, client, delivery, Messages);
        double seconds = watch.Elapsed.TotalSeconds;
        long after = GC.GetTotalMemory(forceFullCollection: true);

        // Divides what was heard, not what was sent, so messages that get lost lower the rate.
        table.AtLeast("messages decoded and dispatched a second", heard / seconds, 500_000);
        table.AtMost("memory kept after a million", (after - before) / 1024.0, 64, "KB");
        table.AtMost("good messages lost among a million damaged ones", new LobbyFuzzer(seed: 1).Run(DamagedMessages), 0);
    }

    static void Deliver(ConnectListener receiver, NetworkClient client, byte[] delivery, int messages)
    {
        // A million messages make 10,000 deliveries of 100; a number that doesn't divide evenly is
        // rounded up to a whole delivery.
        for (int left = messages; left > 0; left -= MessagesInDelivery)
        {
            receiver.OnReceivedSuccess(null!, delivery, SocketType.CLIENT);
            client.ExcuteMessages();
        }
    }
}
