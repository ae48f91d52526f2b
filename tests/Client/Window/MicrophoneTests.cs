using System.Diagnostics;
using System.Runtime.InteropServices;
using Knockabout.Window;

namespace Knockabout.Client.Tests.Window;

public sealed partial class MicrophoneTests
{
    const string Settings = "ALSA_CONFIG_PATH";

    /// <summary>The game stood still for ever as soon as its player let go of the button.</summary>
    [Fact]
    public void A_microphone_that_hands_out_nothing_can_be_closed() => Try("/dev/ptmx", microphone => // nobody writes there
    {
        Assert.True(microphone.Open(_ => { }));
        Thread.Sleep(100); // until it listens
        var closing = new Thread(microphone.Close) { IsBackground = true };
        closing.Start();
        Assert.True(closing.Join(TimeSpan.FromSeconds(20)));
    });

    /// <summary>What came in while the words were put together spoilt them, and the chat listened on for ten seconds.</summary>
    [Fact]
    public void Nothing_is_heard_after_the_end_however_busy_the_machine_is() => Try("/dev/zero", microphone =>
    {
        bool isClosed = false, isHeardLater = false;
        Assert.True(microphone.Open(_ =>
        {
            Thread.Sleep(500);
            isHeardLater |= Volatile.Read(ref isClosed);
        }));
        Thread.Sleep(100); // until it listens
        microphone.Close();
        Volatile.Write(ref isClosed, true);
        Thread.Sleep(600);
        Assert.False(isHeardLater);
    });

    /// <summary>Friends heard a player later and later: each time that the machine was busy was added, for as long as the microphone was on.</summary>
    [Fact]
    public void Whoever_was_held_up_catches_up_but_never_talks_faster_than_time() => Try("/dev/zero", microphone =>
    {
        const int hitch = 500; // ms
        int heard = 0;
        var clock = Stopwatch.StartNew();
        Assert.True(microphone.Open(_ =>
        {
            if (Interlocked.Increment(ref heard) == 10) Thread.Sleep(hitch);
        }));
        Assert.True(SpinWait.SpinUntil(() => heard > 10 && Late() < hitch / 2, TimeSpan.FromSeconds(20)));
        Assert.True(Late() >= 0);
        microphone.Close();

        double Late() => -heard * 20 + clock.Elapsed.TotalMilliseconds;
    });

    /// <param name="source">What the microphone hears.</param>
    static void Try(string source, Action<Microphone> use)
    {
        if (!OperatingSystem.IsLinux()) return;
        var file = Path.GetTempFileName();
        File.WriteAllText(file, $$"""pcm.!default { type file slave.pcm { type null } file "/dev/null" infile "{{source}}" format raw }""");
        Environment.SetEnvironmentVariable(Settings, file);
        _ = setenv(Settings, file, 1);
        try
        {
            use(new Microphone());
        }
        finally
        {
            Environment.SetEnvironmentVariable(Settings, null);
            _ = unsetenv(Settings);
            File.Delete(file);
        }
    }

    /// <summary>The sound library doesn't see what is only set in .NET.</summary>
    [LibraryImport("libc", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int setenv(string name, string value, int replaces);

    [LibraryImport("libc", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int unsetenv(string name);
}
