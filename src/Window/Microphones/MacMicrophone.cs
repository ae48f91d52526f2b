/*
 * Records 16-bit mono sound through an audio queue and passes it on in packets of
 * IMicrophone.FramesAtOnce samples. Open creates the queue, gives it its buffers and starts it.
 * From then on the system calls Take with each filled buffer, and Take puts it back in the queue.
 * The receiver is shared by all instances, so only one recording at a time can be heard.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Knockabout.Engine.Sound;

namespace Knockabout.Window;

/// <summary>The system's recording queue, which fills a few buffers in turn.</summary>
sealed unsafe partial class MacMicrophone : IMicrophone
{
    const string Library = "/System/Library/Frameworks/AudioToolbox.framework/AudioToolbox";
    const uint LinearPcm = 0x6C70636D, SignedPacked = 4 | 8; // 'lpcm'
    const int Buffers = 3, Bytes = 2 * IMicrophone.FramesAtOnce;

    [StructLayout(LayoutKind.Sequential)]
    struct Format
    {
        public double Rate;
        public uint Id, Flags, BytesPerPacket, FramesPerPacket, BytesPerFrame, Channels, Bits, Reserved;
    }

    /// <summary>
    /// Only the beginning of the system's own struct, so it is used through the system's pointers
    /// and never created here. In a 64-bit process Data lies at byte 8, after four bytes of
    /// padding.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    struct QueueBuffer
    {
        public uint Capacity;
        public short* Data;
        public uint Size;
    }

    /// <summary>
    /// Static because Take is called without an instance: Open passes 0 as self.
    /// </summary>
    static Action<short[]>? heard;

    nint queue;

    public bool Open(Action<short[]> heard)
    {
        var format = new Format { Rate = IMicrophone.Rate, Id = LinearPcm, Flags = SignedPacked, BytesPerPacket = 2, FramesPerPacket = 1, BytesPerFrame = 2, Channels = 1, Bits = 16 };
        if (AudioQueueNewInput(&format, &Take, 0, 0, 0, 0, out queue) != 0) return false;
        MacMicrophone.heard = heard;
        for (int i = 0; i < Buffers; i++)
            if (AudioQueueAllocateBuffer(queue, Bytes, out var buffer) == 0) AudioQueueEnqueueBuffer(queue, buffer, 0, 0);
        if (AudioQueueStart(queue, 0) == 0) return true;
        Close();
        return false;
    }

    public void Close()
    {
        // Frees the queue's buffers too. The check lets Close be called twice, or without a
        // successful Open.
        if (queue != 0) AudioQueueDispose(queue, 1);
        (queue, heard) = (0, null);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Take(nint self, nint queue, QueueBuffer* buffer, nint time, uint packets, nint descriptions)
    {
        // Copied, because the system overwrites the buffer once it is queued again. A partly
        // filled one is dropped.
        if (buffer->Size == Bytes) heard?.Invoke(new Span<short>(buffer->Data, IMicrophone.FramesAtOnce).ToArray());
        AudioQueueEnqueueBuffer(queue, buffer, 0, 0);
    }

    [LibraryImport(Library)]
    private static partial int AudioQueueNewInput(Format* format, delegate* unmanaged[Cdecl]<nint, nint, QueueBuffer*, nint, uint, nint, void> take, nint self, nint loop, nint mode, uint flags, out nint queue);

    [LibraryImport(Library)]
    private static partial int AudioQueueAllocateBuffer(nint queue, uint size, out QueueBuffer* buffer);

    [LibraryImport(Library)]
    private static partial int AudioQueueEnqueueBuffer(nint queue, QueueBuffer* buffer, uint count, nint descriptions);

    [LibraryImport(Library)]
    private static partial int AudioQueueStart(nint queue, nint time);

    [LibraryImport(Library)]
    private static partial int AudioQueueDispose(nint queue, byte isImmediate);
}
