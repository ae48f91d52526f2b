/*
 * Reads the static fields of the two assemblies that hold `Bout` and `UIFight` into short texts by
 * name, so that two readings can be compared.
 */
using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using Knockabout.Client.Screens;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Tests.Screens;

/// <summary>What the static fields of the game hold, a line for each: names of listeners, numbers of things, texts.</summary>
static class Statics
{
    const BindingFlags All = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// Fields of open generic types have no value to read, and constants never change, so both are
    /// left out.
    /// </summary>
    static readonly FieldInfo[] fields =
    [
        .. from type in typeof(Bout).Assembly.GetTypes().Concat(typeof(UIFight).Assembly.GetTypes())
           where !type.ContainsGenericParameters && !type.IsDefined(typeof(CompilerGeneratedAttribute))
           from field in type.GetFields(All)
           where !field.IsLiteral
           select field,
    ];

    public static Dictionary<string, string> Read() => fields.ToDictionary(NameOf, field => Describe(field.GetValue(null)));

    /// <summary>
    /// Expects a full name that begins with `Knockabout.`, and turns `&lt;Level&gt;k__BackingField`
    /// into `Level`.
    /// </summary>
    static string NameOf(FieldInfo field) =>
        $"{field.DeclaringType!.FullName!["Knockabout.".Length..]}.{field.Name.Replace("<", "").Replace(">k__BackingField", "")}";

    /// <summary>
    /// Listeners are sorted, so the order in which they signed up makes no difference. Collections
    /// give only their count: a swapped element goes unnoticed.
    /// </summary>
    static string Describe(object? value) => value switch
    {
        null => "nothing",
        string or ValueType => value.ToString()!,
        Delegate listeners => string.Join(", ", listeners.GetInvocationList().Select(l => $"{l.Method.DeclaringType!.Name}.{l.Method.Name}").Order()),
        SceneObject thing => thing.IsDestroyed ? "a thing that is gone" : "a thing",
        Component part => part.Exists() ? part.GetType().Name : $"{part.GetType().Name} that is gone",
        ICollection many => $"{many.Count} of them",
        _ => value.GetType().Name,
    };
}
