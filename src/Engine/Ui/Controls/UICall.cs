using System.Globalization;
using System.Reflection;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>
/// A method that a template names for an event, such as OnClickBuy(0). It belongs to the nearest component upwards that has
/// it, which is looked up at the first call, so that a clone finds its own.
/// </summary>
sealed class UICall(string text)
{
    const BindingFlags Any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    readonly string name = text.Split('(')[0];
    readonly string? constant = text.Contains('(') ? text.Split('(', ')')[1] : null;

    public string Name => name;

    /// <summary>Calls it, unless one of the listeners is that very method: what is bound twice runs once.</summary>
    public void Run(SceneObject from, Delegate? listeners, object? value)
    {
        if (Find(from, constant is not null || value is not null) is not var (target, method)) return;
        if (listeners?.GetInvocationList().Any(l => l.Method == method && l.Target == target) == true) return;
        var wanted = method.GetParameters();
        Loop.Guard(() => method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, wanted.Length == 0 ? [] : [Argument(wanted[0].ParameterType, value)], null));
    }

    /// <summary>Of two methods with the name, the one that takes a value goes first where there is one.</summary>
    public (Component Target, MethodInfo Method)? Find(SceneObject from, bool hasValue = false)
    {
        for (var thing = from; thing is not null; thing = thing.Parent)
            foreach (var component in thing.Components)
                if (MethodOf(component.GetType(), hasValue) is { } method) return (component, method);
        return null;
    }

    MethodInfo? MethodOf(Type type, bool hasValue)
    {
        for (; type != typeof(Component); type = type.BaseType!)
            if (type.GetMethods(Any | BindingFlags.DeclaredOnly).Where(m => m.Name == name && m.GetParameters().Length <= 1)
                .MinBy(m => m.GetParameters().Length == 1 == hasValue ? 0 : 1) is { } found) return found;
        return null;
    }

    object? Argument(Type type, object? value)
    {
        if (constant is null) return type.IsInstanceOfType(value) ? value : null;
        return type == typeof(string) ? constant : type.IsEnum ? Enum.Parse(type, constant) : Convert.ChangeType(constant, type, CultureInfo.InvariantCulture);
    }
}
