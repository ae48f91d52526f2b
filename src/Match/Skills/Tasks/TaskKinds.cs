using System.Reflection;

namespace Knockabout.Match.Skills;

/// <summary>Marks a class whose methods are kinds of tasks: the row's "OffBalance" runs the method of that name.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SkillTasksAttribute : Attribute;

/// <summary>Finds the method behind the kind of task that a row names.</summary>
public static class TaskKinds
{
    static readonly Dictionary<string, Action<ITask>> kinds = typeof(TaskKinds).Assembly.GetTypes()
        .Where(t => t.IsDefined(typeof(SkillTasksAttribute)))
        .SelectMany(t => t.GetMethods(BindingFlags.Static | BindingFlags.Public))
        .ToDictionary(m => m.Name, m => m.CreateDelegate<Action<ITask>>());

    public static IEnumerable<string> Names => kinds.Keys;

    public static void Run(ITask task)
    {
        if (!kinds.TryGetValue(task.Row.taskType, out var run)) throw new FormatException("there is no such task");
        run(task);
    }
}
