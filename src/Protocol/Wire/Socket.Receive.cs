namespace Knockabout.Protocol.Wire;

partial class Socket
{
    /// <summary>One delivery holds at most about so much, however fast the peer sends, or as much as its longest frame.</summary>
    const int LargestDelivery = 1 << 20;

    const int BetweenLooks = 20;

    readonly FrameBuffer arriving = new();

    /// <summary>Bytes; a peer that sends more loses its connection.</summary>
    public int LongestFrame { get; set; } = FrameBuffer.LongestFrame;

    /// <summary>Whether the listener can't take more now. The peer then has to wait, and costs nobody anything.</summary>
    public Func<bool> HasEnough { get; set; } = () => false;

    /// <summary>Waits on the loop's clock.</summary>
    public Pause Rest(int milliseconds)
    {
        if (!isServerEnd) line?.Rest(milliseconds);
        return Pause.For(milliseconds);
    }

    async Task Receive()
    {
        try
        {
            while (connected)
            {
                await Rest(receiveInterval);
                await AwaitRoom();
                await Gather();
                var frames = arriving.TakeFrames();
                listenner?.ReceivedCallback(this, frames, type);
                line?.Arrived(isServerEnd, frames.Length);
            }
        }
        catch (Exception e)
        {
            listenner?.ReceiveFailedCallback(e, type);
        }
    }

    async Task AwaitRoom()
    {
        while (connected && HasEnough())
        {
            line?.IsFull = true;
            await Task.Delay(BetweenLooks);
        }
        line?.IsFull = false;
    }

    /// <summary>Reads until there is a whole frame and nothing more waits.</summary>
    async Task Gather()
    {
        do
        {
            var from = socket ?? throw new IOException("The connection was closed here");
            int count = await from.ReceiveAsync(arriving.Free);
            if (count == 0) throw new EndOfStreamException("The other end closed the connection");
            arriving.Longest = LongestFrame;
            arriving.Add(count);
        }
        while (!arriving.HasFrames || socket is { Available: > 0 } && arriving.Size < Math.Min(LargestDelivery, LongestFrame));
    }
}
