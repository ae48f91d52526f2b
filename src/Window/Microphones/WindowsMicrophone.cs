/*
 * Records 16-bit mono sound with NAudio, whose event hands each filled buffer to the receiver as
 * samples, from Open until Close disposes of the recorder.
 */
using System.Runtime.InteropServices;
using System.Runtime.Versioning;
using Knockabout.Engine.Sound;
using NAudio;
using NAudio.Wave;

namespace Knockabout.Window;

/// <summary>The system's recorder.</summary>
[SupportedOSPlatform("windows")]
sealed class WindowsMicrophone : IMicrophone
{
    WaveIn? recorder;

    public bool Open(Action<short[]> heard)
    {
        try
        {
            recorder = new WaveIn { WaveFormat = new WaveFormat(IMicrophone.Rate, 16, 1), BufferMilliseconds = 20 };
            recorder.DataAvailable += (_, news) =>
            {
                // Two bytes make one sample. The 20 ms buffer has to hold exactly FramesAtOnce
                // samples at this rate, or nothing is ever heard.
                if (news.BytesRecorded == 2 * IMicrophone.FramesAtOnce) heard(MemoryMarshal.Cast<byte, short>(news.Buffer.AsSpan(0, news.BytesRecorded)).ToArray());
            };
            recorder.StartRecording();
            return true;
        }
        catch (MmException)
        {
            Close();
            return false;
        }
    }

    public void Close()
    {
        recorder?.Dispose();
        recorder = null;
    }
}
