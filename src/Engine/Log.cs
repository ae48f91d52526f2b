namespace Knockabout.Engine;

/// <summary>One line for each thing that a developer or a player should know of.</summary>
public static class Log
{
    static readonly HashSet<string> said = [];

    /// <summary>Raised for every line, with true for errors; the console shows them, tests count them.</summary>
    public static event Action<string, bool> Written = (line, isError) => (isError ? Console.Error : Console.Out).WriteLine(line);

    public static void Info(string line) => Written(line, false);

    public static void Error(string line) => Written(line, true);

    /// <summary>For what would otherwise repeat every tick.</summary>
    public static void ErrorOnce(string line)
    {
        lock (said)
            if (!said.Add(line)) return;
        Error(line);
    }

    /// <summary>What is wrong in a file that people edit.</summary>
    public static void Fault(string file, int line, string reason) => Error($"{file}:{line}: {reason}");
}
