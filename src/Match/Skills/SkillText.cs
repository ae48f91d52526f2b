using System.Globalization;

namespace Knockabout.Match.Skills;

/// <summary>
/// How a skill's row spells its steps: "1001&amp;1002:2001,2002;1003:2003" has two, the first with two conditions and two tasks.
/// </summary>
public static class SkillText
{
    public sealed record Step(uint[] Conditions, string Operators, uint[] Tasks);

    public static IEnumerable<string> Steps(string text) => text.Split(';');

    /// <exception cref="FormatException">The step isn't spelled like one.</exception>
    public static Step Read(string step)
    {
        if (step.Split(':') is not [var conditions, var tasks, ..]) throw new FormatException($"{step} has no tasks");
        return new Step(Ids(conditions, '&', '|'), string.Concat(conditions.Where(c => c is '&' or '|')), Ids(tasks, ','));
    }

    /// <summary>The pieces of a parameter text as numbers.</summary>
    public static float[] Numbers(string text) => [.. text.Split(',').Select(Number)];

    public static float Number(string text) => float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);

    static uint[] Ids(string text, params char[] separators) =>
        [.. text.Split(separators).Select(id => uint.Parse(id, CultureInfo.InvariantCulture))];
}
