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
    static long lastFilled = Environment.TickCount64;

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

    /// <summary>A sound server that was restarted never asks for sound again, and closing would wait for it for ever.</summary>
    static bool HasFallenSilent => Environment.TickCount64 - Interlocked.Read(ref lastFilled) > 1000;

    public void Dispose()
    {
        if (!Raylib.IsAudioDeviceReady() || HasFallenSilent) return;
        Raylib.UnloadAudioStream(stream);
        Raylib.CloseAudioDevice();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Fill(void* buffer, uint frames)
    {
        Interlocked.Exchange(ref lastFilled, Environment.TickCount64);
        desk.Fill(new Span<float>(buffer, (int)frames * 2));
    }
}
