namespace Knockabout.Protocol.Wire;

partial class Socket
{
    /// <summary>A peer that has left so much unread has stopped reading.</summary>
    const int LargestBacklog = 2 << 20;

    /// <summary>On a slow line each of these has time to leave, not only the whole.</summary>
    const int Portion = 16 << 10;

    static readonly TimeSpan longestWait = TimeSpan.FromSeconds(5);

    readonly SemaphoreSlim writing = new(1);
    readonly Queue<(byte[] Data, bool ClosedAfterSend)> outbox = new();
    int waitingBytes;

    /// <summary>Bytes that the peer hasn't taken yet.</summary>
    public int Unsent => waitingBytes;

    /// <summary>Bytes that are under way in either direction.</summary>
    public int Held => waitingBytes + arriving.Room;

    /// <summary>Sends on the calling thread and tells whether the data left.</summary>
    public bool SendSync(byte[] data)
    {
        if (!CanSend(data)) return false;
        line?.Sent(isServerEnd, data.Length);
        return Write(data).GetAwaiter().GetResult();
    }

    /// <summary>Sends in the background, in the order of the calls.</summary>
    public void Send(byte[] data, bool closedAfterSend = false)
    {
        if (!CanSend(data)) return;
        line?.Sent(isServerEnd, data.Length);
        bool isIdle;
        lock (outbox)
        {
            isIdle = outbox.Count == 0;
            outbox.Enqueue((data, closedAfterSend));
            waitingBytes += data.Length;
        }
        if (isIdle) ThreadPool.UnsafeQueueUserWorkItem(_ => _ = Empty(), null);
    }

    async Task Empty()
    {
        while (true)
        {
            (byte[] Data, bool ClosedAfterSend) next;
            lock (outbox) next = outbox.Peek();
            bool isSent = await Write(next.Data);
            if (isSent) listenner?.SendCallback(type);
            if (isSent && next.ClosedAfterSend) Close();
            lock (outbox)
            {
                outbox.Dequeue();
                waitingBytes -= next.Data.Length;
                if (outbox.Count == 0) return;
            }
        }
    }

    bool CanSend(byte[] data)
    {
        var fault = !connected ? "未连接Socket"
            : data.Length == 0 ? "发送数据失败, data length is 0!"
            : waitingBytes > LargestBacklog ? "The other end has stopped reading"
            : null;
        if (fault is not null) listenner?.SendFailedCallback(new IOException(fault), type);
        return fault is null;
    }

    async Task<bool> Write(byte[] data)
    {
        try
        {
            await writing.WaitAsync().ConfigureAwait(false);
            try
            {
                for (int start = 0; start < data.Length; start += Portion) await Write(data.AsMemory(start, Math.Min(Portion, data.Length - start))).ConfigureAwait(false);
            }
            finally
            {
                writing.Release();
            }
            return true;
        }
        catch (Exception e)
        {
            listenner?.SendFailedCallback(e, type);
            return false;
        }
    }

    /// <summary>Keeps no thread waiting: a few who don't read would take them all.</summary>
    async ValueTask Write(ReadOnlyMemory<byte> portion)
    {
        var sending = (socket ?? throw new IOException("未连接客户端")).SendAsync(portion);
        if (sending.IsCompletedSuccessfully) sending.GetAwaiter().GetResult();
        else await sending.AsTask().WaitAsync(longestWait).ConfigureAwait(false);
    }
}
