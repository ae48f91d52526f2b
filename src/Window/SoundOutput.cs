using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Knockabout.Engine;
using Knockabout.Engine.Sound;
using Raylib_cs;

namespace Knockabout.Window;

/// <summary>Plays the game's sound on this machine's sound card, if it has one.</summary>
public sealed unsafe class SoundOutput : IDisposable
{
    const int Frames = 1024; // 21 ms: less than a tick

    static MixingDesk desk = null!;

    readonly AudioStream stream;

    public SoundOutput()
    {
        if (HasCard) Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
        {
            Log.Info("There is no sound card: the game plays silently.");
            return;
        }
        desk = Audio.Open();
        Raylib.SetAudioStreamBufferSizeDefault(Frames);
        stream = Raylib.LoadAudioStream(Samples.Rate, 32, 2);
        Raylib.SetAudioStreamCallback(stream, &Fill);
        Raylib.PlayAudioStream(stream);
    }

    /// <summary>Asking without a card would fill the log with the system's complaints.</summary>
    internal static bool HasCard => !OperatingSystem.IsLinux() || Directory.Exists("/dev/snd")
        || Environment.GetEnvironmentVariable("PULSE_SERVER") is not null || Environment.GetEnvironmentVariable("ALSA_CONFIG_PATH") is not null;

    public void Dispose()
    {
        if (!Raylib.IsAudioDeviceReady()) return;
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(void* buffer, uint frames) => desk.Fill(new Span<float>(buffer, (int)frames * 2));
}
