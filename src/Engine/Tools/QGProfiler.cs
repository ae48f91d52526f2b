/*
 * Adds up running times under names and writes them to a text once a window. Times come in two
 * ways: code puts Begin and End around a block, and Laps reports the end of each part of a tick or
 * picture. Both add to a Block, made when its name first turns up; OnUpdate closes the window in
 * every block and prints it.
 */
using System.Diagnostics;
using System.Globalization;
using System.Text;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Engine.Tools;

/// <summary>Measures named blocks of code, and shows where the last second went.</summary>
public sealed class QGProfiler : QGSingleton<QGProfiler>
{
    const double Window = 1;

    public UIText blockText = null!;

    readonly Dictionary<string, Block> blocks = [];
    readonly StringBuilder line = new();
    double windowStart, lapStart;

    static double Now => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    public IReadOnlyDictionary<string, Block> Blocks => blocks;

    public void Begin(string name) => BlockOf(name).Begin();

    /// <summary>
    /// A name without a block is ignored.
    /// </summary>
    public void End(string name) => blocks.GetValueOrDefault(name)?.End();

    protected override void OnEnable()
    {
        windowStart = Clock.RealTime;
        // Otherwise the first lap would reach back to before it was enabled.
        lapStart = Now;
        Laps.Ended += NoteLap;
    }

    /// <summary>
    /// The event is static and would go on calling this object.
    /// </summary>
    protected override void OnDisable() => Laps.Ended -= NoteLap;

    protected override void OnUpdate()
    {
        if (Clock.RealTime - windowStart < Window) return;
        windowStart = Clock.RealTime;
        var page = new StringBuilder();
        foreach (var block in blocks.Values)
        {
            block.Update();
            block.BuildString(line);
            page.Append(line).Append('\n');
        }
        blockText.Text = page.ToString().TrimEnd();
    }

    Block BlockOf(string name) => blocks.TryGetValue(name, out var block) ? block : blocks[name] = new Block(name);

    void NoteLap(string part)
    {
        double now = Now;
        // The empty name just sets the start, so the pause since the last part isn't counted.
        // Parts that end 2 ms and 5 ms after it get 2 ms and 3 ms.
        if (part != "") BlockOf(part).Add(now - lapStart);
        lapStart = now;
    }

    public sealed class Block(string name)
    {
        public readonly string name = name;
        public int iterations, lastIterations;

        /// <summary>In seconds.</summary>
        public double startTime, totalTime, lastTotalTime;

        public bool begun;

        public void Begin() => (startTime, begun) = (Now, true);

        public void End()
        {
            Add(Now - startTime);
            begun = false;
        }

        public void Add(double seconds)
        {
            totalTime += seconds;
            iterations++;
        }

        /// <summary>Closes a measuring window.</summary>
        public void Update()
        {
            (lastTotalTime, lastIterations) = (totalTime, iterations);
            (totalTime, iterations) = (0, 0);
        }

        /// <summary>The mean of a run, the share of a window of one second, and how often it ran.</summary>
        public void BuildString(StringBuilder text)
        {
            text.Clear();
            // A total of 0.12 s in 60 runs reads 2.000ms 12.00% (60). The percentage takes the
            // window as one second, so it has to change along with Window.
            if (lastIterations > 0) text.Append(CultureInfo.InvariantCulture, $"{name}: {lastTotalTime * 1000 / lastIterations:f3}ms {lastTotalTime * 100:f2}% ({lastIterations})");
            else text.Append(CultureInfo.InvariantCulture, $"{name}: ({lastIterations})");
        }
    }
}
