using System.Diagnostics;
using System.Globalization;

namespace Knockabout.Bench;

/// <summary>One game through an evening of matches that other processes play: whatever belongs to a match has to go with it.</summary>
static class EveningBench
{
    const int Port = 7813, Matches = 12, WarmUp = 3;

    /// <summary>Matches of a few seconds: what they leave behind doesn't depend on how long they last.</summary>
    const string Quick = """
        [Knockabout.Match.Setup.GameSettings]
        GAME_TIME_FOR_TEAMLIFE=3
        SUDDEN_DEATH_TIME_FOR_TEAMLIFE=2
        """;

    public static void Run(BenchTable table)
    {
        var folder = Directory.CreateTempSubdirectory("evening").FullName;
        double[] memory = PlayAll(folder);
        Directory.Delete(folder, recursive: true);
        table.AtMost($"memory after {Matches} matches, of that after {WarmUp}", memory[^1] / memory[WarmUp - 1], 1.05);
        table.Note(string.Join(", ", memory.Select(size => size.ToString("0", CultureInfo.InvariantCulture))) + " MB");
    }

    static double[] PlayAll(string folder)
    {
        var data = Directory.CreateDirectory(Path.Combine(folder, "lobby")).FullName;
        File.WriteAllText(Path.Combine(data, "debug.ini"), Quick);
        using var lobby = new Helper("Knockabout", folder, "--lobby-only", "--port", $"{Port}", "--no-lessons", "--no-visitors", "--data", data);
        using var friend = Enter("friend");
        using var guest = Enter("guest"); // whoever is alone plays on their own machine
        friend.Await(" Lobby ");
        friend.Say("room");
        friend.Await(" Teaming None ");
        friend.Say($"invite {guest.Await(" Lobby ").Split(' ')[2]}");
        guest.Await(" Teaming None ");
        return [.. Enumerable.Range(0, Matches).Select(_ => PlayMatch(friend, guest))];

        Helper Enter(string name) => new("Knockabout.Bench", folder, Friend.Switch, $"127.0.0.1:{Port}", Path.Combine(folder, name));
    }

    /// <returns>Megabytes in use when the room is there again.</returns>
    static double PlayMatch(Helper friend, Helper guest)
    {
        friend.Say("start");
        foreach (var player in (Helper[])[friend, guest]) player.Await(" Combat ");
        foreach (var player in (Helper[])[friend, guest]) player.Await(" Teaming None ");
        friend.Say("memory");
        return double.Parse(friend.Await(" memory ").Split(' ')[^1], CultureInfo.InvariantCulture);
    }

    /// <summary>A program that ends with the bench, whatever happens.</summary>
    sealed class Helper : IDisposable
    {
        static readonly TimeSpan longestWait = TimeSpan.FromMinutes(1);

        readonly Process process;

        /// <summary>The lobby starts itself once more for each match, so it has to be a program of its own.</summary>
        public Helper(string program, string folder, params string[] words)
        {
            var order = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, program + (OperatingSystem.IsWindows() ? ".exe" : "")), words)
            {
                RedirectStandardOutput = true, RedirectStandardInput = true,
            };
            order.Environment["XDG_DATA_HOME"] = folder;
            process = Process.Start(order)!;
        }

        public void Say(string order) => process.StandardInput.WriteLine(order);

        public string Await(string news)
        {
            while (true)
            {
                var next = process.StandardOutput.ReadLineAsync();
                if (!next.Wait(longestWait)) throw new TimeoutException($"Nothing has happened, and{news}never came");
                var line = next.Result ?? throw new EndOfStreamException($"The game has ended before{news}came");
                if (line.Contains(news)) return line;
            }
        }

        public void Dispose()
        {
            process.Kill();
            process.WaitForExit();
            process.Dispose();
        }
    }
}
