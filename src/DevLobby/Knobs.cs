using Knockabout.DevLobby.Rules;

namespace Knockabout.DevLobby;

/// <summary>What tests and developers turn to see how the game takes it.</summary>
public sealed class Knobs
{
    readonly Dictionary<string, int> codes = [];
    readonly HashSet<string> lost = [];

    /// <summary>Seconds by which everything that the lobby says comes late.</summary>
    public double AnswerDelay { get; set; }

    /// <summary>Seconds until opponents are found. While others are about who could join, it takes longer.</summary>
    public double MatchSeconds { get; set; } = 5;

    public double ConfirmSeconds { get; set; } = 15;

    /// <summary>Seconds that robots take to confirm and to pick.</summary>
    public double RobotSeconds { get; set; } = 2;

    public double PickSeconds { get; set; } = 20;

    /// <summary>Plays matches between people when it is started with --match-host. Without one the lobby makes their results up.</summary>
    public string? MatchProgram { get; set; }

    /// <summary>At the same time. Each takes some 100 MB, of which half of the machine is for them, and up to a fifth of a processor.</summary>
    public int MostMatches { get; set; } = (int)Math.Clamp(Math.Min(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / (200 << 20), 4 * Environment.ProcessorCount), 4, 100);

    /// <summary>Matches take free ports from here on; 0 takes any.</summary>
    public int FirstMatchPort { get; set; }

    /// <summary>Seconds after which a match without a host ends.</summary>
    public double FightSeconds { get; set; } = 10;

    /// <summary>Seconds from the order of a match against robots to the earliest end that counts; the quickest ever played took 16 from the bell, for which one waits 4 at least.</summary>
    public double ShortestMatch { get; set; } = 20;

    /// <summary>Matches go through all stages here; otherwise the client plays alone against robots at once.</summary>
    public bool IsOnline { get; set; }

    /// <summary>The map of the next matches; 0 lets the tables choose.</summary>
    public int Scene { get; set; }

    /// <summary>The winner of matches without a host; none lets chance decide.</summary>
    public Camp Winner { get; set; }

    /// <summary>New players know nothing yet, and begin with the first lesson.</summary>
    public bool TeachesNewcomers { get; set; }

    /// <summary>Those who only live here speak, invite, follow and sleep by themselves.</summary>
    public bool IsLively { get; set; }

    /// <summary>Of one address. Those who have been here least make room for more; see <see cref="Newcomers"/>.</summary>
    public int MostNewcomers { get; set; } = 300;

    /// <summary>Newcomers may speak to everybody at once, not only after a few matches.</summary>
    public bool LetsNewcomersSpeak { get; set; }

    /// <summary>Coins that new players have from the start, and as many gems.</summary>
    public int Purse { get; set; }

    /// <summary>New players also get the letters that a load test looks for, and another one later.</summary>
    public bool WritesTestMails { get; set; }

    /// <summary>The next answer to that request carries this code and nothing happens.</summary>
    public void RefuseNext(string request, int code) => codes[request] = code;

    /// <summary>The next such request never arrives.</summary>
    public void LoseNext(string request) => lost.Add(request);

    internal bool IsLost(string request) => lost.Remove(request);

    internal void ThrowIfRefused(string request)
    {
        if (codes.Remove(request, out int code)) throw new Refusal(code);
    }
}
