/*
 * Turns a table row into a ready condition: the concrete subclasses of ICondition are gathered by
 * reflection once, and Create looks one up by the row's kind, makes it and initialises it.
 */
using Knockabout.Data.Tables;

namespace Knockabout.Match.Skills;

/// <summary>Finds the class behind the kind that a row names: "Sphere" is <see cref="DetectTypeSphere"/>.</summary>
public static class ConditionKinds
{
    const string Prefix = "DetectType";

    /// <summary>
    /// The prefix is cut off by length alone, unchecked, and two equal remainders would throw here.
    /// </summary>
    static readonly Dictionary<string, Type> kinds = typeof(ConditionKinds).Assembly.GetTypes()
        .Where(t => t.IsSubclassOf(typeof(ICondition)) && !t.IsAbstract)
        .ToDictionary(t => t.Name[Prefix.Length..]);

    public static IEnumerable<string> Names => kinds.Keys;

    public static ICondition Create(SkillCondition row, PushSkillParameter cast)
    {
        if (!kinds.TryGetValue(row.detectType, out var kind)) throw new FormatException("there is no such condition");
        var condition = (ICondition)Activator.CreateInstance(kind)!;
        condition.Init(row, cast);
        return condition;
    }
}
