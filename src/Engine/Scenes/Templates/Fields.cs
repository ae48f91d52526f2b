using System.Reflection;

namespace Knockabout.Engine.Scenes;

/// <summary>The public fields of a component class: what a template sets and a clone takes along.</summary>
sealed class Fields
{
    static readonly Dictionary<Type, Fields> known = [];

    readonly Dictionary<string, FieldInfo> byName = new(StringComparer.Ordinal);

    Fields(Type type)
    {
        foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public))
            if (!field.IsInitOnly) byName.TryAdd(Plain(field.Name), field);
    }

    public IEnumerable<FieldInfo> All => byName.Values;

    public static Fields Of(Type type)
    {
        lock (known)
        {
            if (!known.TryGetValue(type, out var fields)) known[type] = fields = new Fields(type);
            return fields;
        }
    }

    /// <summary>A leading underscore counts neither in the file nor in the class.</summary>
    public static string Plain(string name) => name.TrimStart('_');

    public static bool IsReference(Type type) =>
        type == typeof(SceneObject) || typeof(Component).IsAssignableFrom(type) || type.IsInterface && !type.IsGenericType;

    public FieldInfo? Find(string name) => byName.GetValueOrDefault(Plain(name));
}
