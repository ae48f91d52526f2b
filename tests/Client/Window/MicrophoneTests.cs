using System.Runtime.InteropServices;
using Knockabout.Window;

namespace Knockabout.Client.Tests.Window;

public sealed partial class MicrophoneTests
{
    const string Settings = "ALSA_CONFIG_PATH";

    /// <summary>The game stood still for ever as soon as its player let go of the button.</summary>
    [Fact]
    public void A_microphone_that_hands_out_nothing_can_be_closed()
    {
        if (!OperatingSystem.IsLinux()) return;
        var file = Path.GetTempFileName();
        File.WriteAllText(file, """pcm.!default { type file slave.pcm { type null } file "/dev/null" infile "/dev/ptmx" format raw }"""); // nobody writes there
        Environment.SetEnvironmentVariable(Settings, file);
        _ = setenv(Settings, file, 1);
        try
        {
            var microphone = new Microphone();
            Assert.True(microphone.Open(_ => { }));
            Thread.Sleep(100); // until it listens
            var closing = new Thread(microphone.Close) { IsBackground = true };
            closing.Start();
            Assert.True(closing.Join(TimeSpan.FromSeconds(20)));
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
