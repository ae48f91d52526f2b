using Knockabout.Client.Link;
using Knockabout.Protocol.Wire;

namespace Knockabout.Client.Tools;

/// <summary>Feeds a lobby client with damaged messages and checks each time that the next good one gets through.</summary>
public sealed class LobbyFuzzer
{
    static readonly byte[] goodFrame = LobbyFrames.Wrap(nameof(SyncTimeResponse), new SyncTimeResponse { Time = "now" });

    readonly Random chance;
    readonly byte[][] frames;
    readonly ConnectListener receiver;
    readonly NetworkClient client = new();
    int heard;

    public LobbyFuzzer(int seed)
    {
        chance = new Random(seed);
        frames = [.. LobbyMessages.Names.Select(name => LobbyFrames.Wrap(name, LobbyMessages.Read(name, Filling())!))];
        receiver = client;
        receiver.OnConnectSuccess(SocketType.CLIENT);
        client.AddProtoListener<SyncTimeResponse>(answer => heard += answer.Time == "now" ? 1 : 0);
    }

    /// <returns>How many good messages were lost.</returns>
    public int Run(int count)
    {
        int lost = 0;
        for (int i = 0; i < count; i++)
        {
            Receive(Damage(frames[chance.Next(frames.Length)]));
            client.ExcuteMessages();
            heard = 0;
            Receive(goodFrame);
            client.ExcuteMessages();
            if (heard != 1) lost++;
        }
        return lost;
    }

    /// <summary>Through a new buffer, as on the connection that follows a broken one.</summary>
    void Receive(byte[] data)
    {
        var buffer = new FrameBuffer();
        try
        {
            for (int sent = 0; sent < data.Length;)
            {
                int count = Math.Min(chance.Next(1, data.Length + 1), Math.Min(data.Length - sent, buffer.Free.Length));
                data.AsMemory(sent, count).CopyTo(buffer.Free);
                buffer.Add(count);
                sent += count;
            }
        }
        catch (InvalidDataException)
        {
            return;
        }
        receiver.OnReceivedSuccess(null!, buffer.TakeFrames(), SocketType.CLIENT);
    }

    /// <summary>Fields 1 to 4, of which each message reads those that it knows.</summary>
    byte[] Filling() => [0x08, (byte)chance.Next(1, 128), 0x12, 0x02, 0x08, 0x01, 0x1A, 0x00, 0x20, 0x01];

    byte[] Damage(byte[] frame)
    {
        var damaged = frame.ToList();
        for (int left = chance.Next(1, 5); left > 0 && damaged.Count > 0; left--)
        {
            int place = chance.Next(damaged.Count);
            switch (chance.Next(4))
            {
                case 0: damaged[place] = (byte)chance.Next(256); break;
                case 1: damaged.Insert(place, (byte)chance.Next(256)); break;
                case 2: damaged.RemoveRange(place, Math.Min(damaged.Count - place, chance.Next(1, 8))); break;
                default: damaged.AddRange(damaged.GetRange(place, Math.Min(damaged.Count - place, chance.Next(1, 16)))); break;
            }
        }
        return [.. damaged];
    }
}
