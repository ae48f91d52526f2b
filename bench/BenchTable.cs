/*
 * Turns each measurement into a row of text: the goal methods compare with bounds included and
 * pass the verdict to one private method, which prints the row and counts misses in Short.
 */
using System.Globalization;

namespace Knockabout.Bench;

/// <summary>Prints what was measured, a row each: name, value, goal, ok or short.</summary>
public sealed class BenchTable(TextWriter output)
{
    public int Short { get; private set; }

    public void AtMost(string name, double value, double goal, string unit = "") => Row(name, value, $"<= {Show(goal)}", value <= goal, unit);

    public void AtLeast(string name, double value, double goal, string unit = "") => Row(name, value, $">= {Show(goal)}", value >= goal, unit);

    public void Between(string name, double value, double low, double high, string unit = "") =>
        Row(name, value, $"{Show(low)} to {Show(high)}", value >= low && value <= high, unit);

    /// <summary>For the reader, without a goal.</summary>
    public void Note(string text) => output.WriteLine($"  {text}");

    void Row(string name, double value, string goal, bool isReached, string unit)
    {
        // NaN fails every comparison, so a measurement that came to nothing counts as short too.
        if (!isReached) Short++;
        output.WriteLine($"{name,-52} {Show(value) + " " + unit,12}   {goal,-14} {(isReached ? "ok" : "short")}");
    }

    /// <summary>
    /// Decimals go from 100 upwards: 100.4 against a goal of 100 prints as 100, yet is short.
    /// </summary>
    static string Show(double value) => value.ToString(Math.Abs(value) >= 100 ? "0" : "0.##", CultureInfo.InvariantCulture);
}
