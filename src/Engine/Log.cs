using System.Diagnostics;

namespace Knockabout.Engine;

public enum LogLevel { Error, Assert, Warning, Log, Exception }

/// <summary>A line of the log with where it came from.</summary>
public readonly record struct LogEntry(string Message, string StackTrace, LogLevel Level);

/// <summary>One line for each thing that a developer or a player should know of.</summary>
public static class Log
{
    static readonly HashSet<string> said = [];

    /// <summary>Raised for every line, with true for errors; tests count them.</summary>
    public static event Action<string, bool> Written = (line, isError) => (isError ? Console.Error : Console.Out).WriteLine(line);

    /// <summary>The same with stack traces, for whoever shows them. Raised on the thread that has something to say.</summary>
    public static event Action<LogEntry>? Entered;

    public static void Info(string line)
    {
        Written(line, false);
        Entered?.Invoke(new(line, "", LogLevel.Log));
    }

    public static void Error(string line)
    {
        Written(line, true);
        Entered?.Invoke(new(line, new StackTrace(1, fNeedFileInfo: true).ToString().TrimEnd(), LogLevel.Error));
    }

    /// <summary>For what would otherwise repeat every tick.</summary>
    public static void ErrorOnce(string line)
    {
        if (IsNew(line)) Error(line);
    }

    /// <summary>
    /// Something of the game's broke off, and the rest goes on. The same again is not worth another line, whatever the message
    /// says of it: others could fill the log with words of theirs.
    /// </summary>
    public static void Failure(string place, Exception e)
    {
        if (!IsNew($"{place}: {e.GetType()}{e.StackTrace}")) return;
        Written($"{place}: {e}", true);
        Entered?.Invoke(new($"{place}: {e.GetType().Name}: {e.Message}", e.StackTrace ?? "", LogLevel.Exception));
    }

    /// <summary>What is wrong in a file that people edit. It may be read many times.</summary>
    public static void Fault(string file, int line, string reason) => ErrorOnce($"{file}:{line}: {reason}");

    /// <summary>What was said once may be said again: each test hears of its own faults.</summary>
    public static void Forget()
    {
        lock (said) said.Clear();
    }

    static bool IsNew(string line)
    {
        lock (said) return said.Add(line);
    }
}
