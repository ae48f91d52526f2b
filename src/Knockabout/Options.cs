/*
 * Turns the words of the command line into one object that the rest of the program can only read.
 * Read puts the words into a queue and Take handles one switch at a time, pulling the values it
 * needs from that same queue. The small readers at the end check form and range, and the first
 * word that doesn't fit stops everything with a FormatException. Switches aren't weighed against
 * each other here, and one that is given twice keeps its later value.
 */
using System.Globalization;

namespace Knockabout;

/// <summary>What the command line asks for.</summary>
public sealed class Options
{
    public const int UsualPort = 7700;

    /// <summary>
    /// Only text: Take doesn't consult it, so a new switch needs both a line here and a case there.
    /// </summary>
    public const string Help = """
        ./play                        the game, with a lobby of its own
        ./play --port N               the same, and others may join its lobby: TCP N and N+1, UDP N and from N+2 on
        ./play --lobby HOST:PORT      the game on another lobby
               --invited-by CODE      with the code of the player who told you of it: for your first time there
        ./play --lobby-only --port N  only the lobby: account login on N, players on N+1
        ./play --match-host --port N  plays a match without a window for whoever comes to the port; --scene 502:Football chooses map and kind
        ./play --load-test -ip HOST -port N -num CLIENTS -type WORK -seconds S    tries a lobby with many clients; -text FILE says where they stand
        ./play --scene NAME           opens content/Scenes/NAME.xml; tool-… are developers' benches
        ./play --table NAME [ID]      prints rows of a table, without a name checks all; --text KEY a text, --prices the price list

        --write-config                writes debug.ini into the data folder: figures of a match, read at each start
        --record FILE                 keeps the next match on this machine; --replay FILE plays it again, to the last bit

        --test NAME                   lets --scene tool-playmode play a recorded walk, or record it the first time
        --script FILE                 plays timed keys and clicks, then ends: see src/Knockabout/Script.cs
        --screenshot FILE --at S      writes a picture after S seconds
        --quit-at S                   ends after S seconds
        --size WIDTHxHEIGHT           the window's size
        --quality low|medium|high
        --language en|zh              is kept for later starts
        --no-lessons                  new players of your own lobby know everything already and begin there
        --no-visitors                 the lobby's own people keep to themselves, so that a script meets no surprise
        --test-mails                  newcomers get the letters that the load test's works 9 and 17 look for
        --data DIR                    keeps settings and progress there, for a second player on one machine
        --content DIR                 reads that folder in place of content/, and packs/ beside it
        """;

    public string? Scene { get; private set; }
    public string? Script { get; private set; }
    public string? Test { get; private set; }
    public bool WritesConfig { get; private set; }
    public string? Record { get; private set; }
    public string? Replay { get; private set; }
    public string? Screenshot { get; private set; }
    /// <summary>
    /// With --screenshot alone the picture is taken after one second. GameRun raises a smaller
    /// value to at least one clock step, so 0 means the first tick.
    /// </summary>
    public double At { get; private set; } = 1;
    /// <summary>
    /// Null means no set end, except that a scripted run with a screenshot then ends at the time of
    /// the picture.
    /// </summary>
    public double? QuitAt { get; private set; }
    public string? Data { get; private set; }
    public string? Content { get; private set; }
    public string? Lobby { get; private set; }

    /// <summary>The code of the player who has brought this one.</summary>
    public string? Inviter { get; private set; }

    /// <summary>None lets the game choose.</summary>
    public int? Port { get; private set; }

    public bool IsLobbyOnly { get; private set; }
    public bool IsMatchHost { get; private set; }

    /// <summary>The load test reads the words behind the switch itself.</summary>
    public bool IsLoadTest { get; private set; }

    /// <summary>Developers have learnt to walk long ago.</summary>
    public bool TeachesNewcomers { get; private set; } = true;

    public bool HasVisitors { get; private set; } = true;
    public bool WritesTestMails { get; private set; }

    /// <summary>
    /// Null leaves the choice to GameRun, which then opens 1280x720.
    /// </summary>
    public (int Width, int Height)? Size { get; private set; }
    /// <summary>
    /// Null lets the player's settings decide and allows the window to adapt the quality; a value
    /// here overrides both.
    /// </summary>
    public string? Quality { get; private set; }
    public string? Language { get; private set; }

    /// <summary>A question to the tables instead of a game, with its words.</summary>
    public string[] Question { get; private set; } = [];

    public bool WantsHelp { get; private set; }

    /// <summary>Runs that a script steers or that end in a picture count ticks instead of waiting for the clock.</summary>
    public bool IsScripted => Script is not null || Screenshot is not null;

    /// <summary>
    /// Throws a FormatException for an unknown switch or an unfit value, so the caller gets either
    /// a complete object or none.
    /// </summary>
    public static Options Read(string[] words)
    {
        var options = new Options();
        // Shared with Take, which removes the values behind a switch, so the loop below meets only
        // words that no switch has claimed.
        var queue = new Queue<string>(words);
        while (queue.TryDequeue(out var word)) options.Take(word, queue);
        return options;
    }

    void Take(string word, Queue<string> rest)
    {
        switch (word)
        {
            case "--scene": Scene = Next(); break;
            // The file has to exist already while the words are read, so a mistyped name fails
            // before a window opens. Names of files to be written, as for --record and
            // --screenshot, aren't checked.
            case "--script": Script = ReadFile(Next()); break;
            case "--test": Test = Next(); break;
            case "--write-config": WritesConfig = true; break;
            case "--record": Record = Next(); break;
            case "--replay": Replay = ReadFile(Next()); break;
            case "--screenshot": Screenshot = Next(); break;
            case "--at": At = Number(Next()); break;
            case "--quit-at": QuitAt = Number(Next()); break;
            case "--data": Data = Next(); break;
            case "--content": Content = Next(); break;
            case "--lobby": Lobby = ReadPlace(Next()); break;
            case "--invited-by": Inviter = Next(); break;
            case "--port": Port = ReadPort(Next()); break;
            case "--lobby-only": IsLobbyOnly = true; break;
            case "--match-host": IsMatchHost = true; break;
            case "--no-lessons": TeachesNewcomers = false; break;
            case "--no-visitors": HasVisitors = false; break;
            case "--test-mails": WritesTestMails = true; break;
            case "--load-test":
                IsLoadTest = true;
                // Emptying the queue ends the loop in Read. Otherwise the load test's own words,
                // such as -ip, would be refused as unknown. Switches in front of --load-test have
                // been taken by then and stay in force.
                rest.Clear();
                break;
            case "--size": Size = ReadSize(Next()); break;
            // Each word allowed here must also be a key of the qualities in GameRun, which looks
            // it up without a fallback and would throw.
            case "--quality": Quality = OneOf(Next(), "low", "medium", "high", "picture"); break;
            case "--language": Language = OneOf(Next(), "en", "zh"); break;
            case "--help": WantsHelp = true; break;
            case "--table" or "--text" or "--prices":
                // The switch without its dashes comes first, then its words up to the next switch:
                // "--table NAME 5 --data DIR" gives table, NAME, 5 and leaves --data in the queue.
                // A second question replaces the first.
                Question = [word[2..]];
                while (rest.TryPeek(out var next) && !next.StartsWith("--", StringComparison.Ordinal)) Question = [.. Question, rest.Dequeue()];
                break;
            default: throw new FormatException($"{word} is no switch of the game; --help lists them");
        }

        // A missing value and an empty one are refused alike, and the message names the switch
        // that wanted it.
        string Next() => rest.TryDequeue(out var value) && value != "" ? value : throw new FormatException($"{word} wants a value behind it");
    }

    /// <summary>
    /// The invariant culture makes 0.5 mean one half whatever the machine's language. Negative
    /// numbers are refused, and so is NaN, since it fails the comparison with zero.
    /// </summary>
    static double Number(string text) =>
        double.TryParse(text, CultureInfo.InvariantCulture, out double number) && number >= 0 ? number : throw new FormatException($"{text} is no number of seconds");

    /// <summary>
    /// Compares exactly, capitals included: "High" is refused where "high" is known. The message
    /// lists the words that would do.
    /// </summary>
    static string OneOf(string text, params string[] known) =>
        known.Contains(text) ? text : throw new FormatException($"{text} is none of {string.Join(", ", known)}");

    static string ReadFile(string text) => File.Exists(text) ? text : throw new FormatException($"{text}: there is no such file");

    /// <summary>The port behind it has to exist, too.</summary>
    static int ReadPort(string text) =>
        int.TryParse(text, out int port) && port is > 0 and < ushort.MaxValue ? port : throw new FormatException($"{text} is no port");

    /// <summary>Without its port it would be looked for where web pages are.</summary>
    static string ReadPlace(string text)
    {
        // The text is tried as the host part of a web address. A path or query of its own shows up
        // in PathAndQuery: "host:7700/x" gives "/x/" and is refused.
        bool isPlace = Uri.TryCreate($"http://{text}/", UriKind.Absolute, out var place) && place.PathAndQuery == "/";
        // Uri fills in port 80 when none is written, so the text itself must end with the port:
        // "host" fails, "host:80" passes.
        return isPlace && text.EndsWith($":{place!.Port}", StringComparison.Ordinal) ? text : throw new FormatException($"{text} is no place with a port, such as 127.0.0.1:7700");
    }

    /// <summary>
    /// Wants exactly two whole numbers around a small x, each within IsSide's range: 1280x720
    /// passes, while 1280, 1280x720x2 and 50x720 are refused.
    /// </summary>
    static (int, int) ReadSize(string text) =>
        text.Split('x') is [var width, var height] && int.TryParse(width, out int wide) && int.TryParse(height, out int high) && IsSide(wide) && IsSide(high)
            ? (wide, high)
            : throw new FormatException($"{text} is no size, such as 1280x720");

    /// <summary>Graphics cards draw no larger pictures, and a window without an inside crashes its library.</summary>
    static bool IsSide(int pixels) => pixels is >= 100 and <= 8192;
}
