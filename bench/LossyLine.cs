using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Knockabout.Bench;

/// <summary>Stands between a match and its players, hands every datagram on a little later, some later than others, and loses some.</summary>
sealed class LossyLine : IDisposable
{
    readonly UdpClient door;
    readonly IPEndPoint host;
    readonly TimeSpan delay, unevenness;
    readonly double loss;
    readonly Random chance = new(1);
    readonly ConcurrentDictionary<IPEndPoint, UdpClient> lines = [];

    public LossyLine(int port, int hostPort, TimeSpan delay, TimeSpan unevenness, double loss)
    {
        (door, host) = (new UdpClient(port), new IPEndPoint(IPAddress.Loopback, hostPort));
        (this.delay, this.unevenness, this.loss) = (delay, unevenness, loss);
        _ = Listen(door, from => data => LineOf(from).SendAsync(data, host));
    }

    public void Dispose()
    {
        door.Dispose();
        foreach (var line in lines.Values) line.Dispose();
    }

    UdpClient LineOf(IPEndPoint player) => lines.GetOrAdd(player, key =>
    {
        var line = new UdpClient(0);
        _ = Listen(line, back => data => door.SendAsync(data, key));
        return line;
    });

    async Task Listen(UdpClient from, Func<IPEndPoint, Func<byte[], ValueTask<int>>> handOn)
    {
        try
        {
            while (true)
            {
                var news = await from.ReceiveAsync();
                bool isLost;
                TimeSpan way;
                lock (chance) (isLost, way) = (chance.NextDouble() < loss, delay + unevenness * chance.NextDouble());
                if (!isLost) _ = Later(handOn(news.RemoteEndPoint), news.Buffer, way);
            }
        }
        catch (Exception e) when (e is ObjectDisposedException or SocketException) { }
    }

    async Task Later(Func<byte[], ValueTask<int>> send, byte[] data, TimeSpan way)
    {
        await Task.Delay(way);
        try
        {
            await send(data);
        }
        catch (Exception e) when (e is ObjectDisposedException or SocketException) { }
    }
}
