using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>
/// A process that a lobby has started for a match and that does nothing there. It tells the test the secret by which the lobby
/// knows its host, and waits for its end.
/// </summary>
static class StandIn
{
    /// <summary>Before the tests would begin in that process, too.</summary>
    [ModuleInitializer]
    internal static void Wait()
    {
        if (Environment.GetCommandLineArgs() is not [_, "--match-host", "--lobby", var lobby, ..]) return;
        var note = NoteFor(lobby.Split(':')[1]);
        File.WriteAllText(note + ".half", $"{Environment.ProcessId} {Console.In.ReadLine()}");
        File.Move(note + ".half", note);
        Console.In.ReadToEnd();
        Environment.Exit(0);
    }

    /// <param name="lobby">The port at which that lobby awaits its players.</param>
    public static (Process Process, string Secret) Find(int lobby)
    {
        var note = NoteFor($"{lobby}");
        Assert.True(SpinWait.SpinUntil(() => File.Exists(note), 10000), "The lobby started nobody");
        var words = File.ReadAllText(note).Split(' ');
        File.Delete(note);
        return (Process.GetProcessById(int.Parse(words[0])), words[1]);
    }

    static string NoteFor(string lobby) => Path.Combine(Path.GetTempPath(), $"knockabout-host-{lobby}");
}
