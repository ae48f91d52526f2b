using System.Diagnostics;
using System.Runtime.InteropServices;
using Knockabout.Engine.Sound;

namespace Knockabout.Window;

/// <summary>The system's own sound library, behind which every sound server stands.</summary>
sealed partial class LinuxMicrophone : IMicrophone
{
    const string Library = "libasound.so.2";
    const int Capture = 1, SixteenBits = 2, Interleaved = 3, Buffer = 60_000; // µs

    /// <summary>Some sound servers open a microphone that isn't there and never hand out anything: whoever closes it doesn't wait for that.</summary>
    const int LongestWait = 200; // ms

    /// <summary>Held while somebody hears: on a busy machine that may take longer than the wait for the sound server.</summary>
    readonly Lock hearing = new();

    CancellationTokenSource end = new();
    Thread? listening;

    public bool Open(Action<short[]> heard)
    {
        if (!SoundOutput.HasCard || snd_pcm_open(out nint device, "default", Capture, 0) < 0) return false;
        if (snd_pcm_set_params(device, SixteenBits, Interleaved, 1, IMicrophone.Rate, 1, Buffer) < 0)
        {
            snd_pcm_close(device);
            return false;
        }
        end = new();
        var isOver = end.Token;
        listening = new Thread(() => Listen(device, heard, isOver)) { IsBackground = true, Name = "Microphone" };
        listening.Start();
        return true;
    }

    public void Close()
    {
        lock (hearing) end.Cancel();
        listening?.Join(LongestWait);
        listening = null;
    }

    /// <summary>
    /// Never faster than time itself: some sources hand out all that they have at once. What the sound server has kept while
    /// the machine was busy is caught up with, or the player would speak later and later.
    /// </summary>
    void Listen(nint device, Action<short[]> heard, CancellationToken isOver)
    {
        const double packet = 1000.0 * IMicrophone.FramesAtOnce / IMicrophone.Rate;
        var clock = Stopwatch.StartNew();
        for (double due = packet; !isOver.IsCancellationRequested && Read(device) is { } frames; due += packet)
        {
            double early = due - clock.Elapsed.TotalMilliseconds;
            if (early > 1) Thread.Sleep((int)early);
            lock (hearing)
                if (!isOver.IsCancellationRequested) heard(frames);
        }
        snd_pcm_close(device);
    }

    /// <summary>Null if the microphone has been pulled out.</summary>
    static short[]? Read(nint device)
    {
        var frames = new short[IMicrophone.FramesAtOnce];
        for (int there = 0; there < frames.Length;)
        {
            long read = snd_pcm_readi(device, ref frames[there], (nuint)(frames.Length - there));
            if (read > 0) there += (int)read;
            else if (read == 0 || snd_pcm_recover(device, (int)read, 1) < 0) return null;
        }
        return frames;
    }

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial int snd_pcm_open(out nint device, string name, int stream, int mode);

    [LibraryImport(Library)]
    private static partial int snd_pcm_set_params(nint device, int format, int access, uint channels, uint rate, int resamples, uint latency);

    [LibraryImport(Library)]
    private static partial nint snd_pcm_readi(nint device, ref short buffer, nuint frames);

    [LibraryImport(Library)]
    private static partial int snd_pcm_recover(nint device, int error, int isSilent);

    [LibraryImport(Library)]
    private static partial int snd_pcm_close(nint device);
}
