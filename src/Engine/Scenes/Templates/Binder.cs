using System.Collections;
using System.Reflection;

namespace Knockabout.Engine.Scenes;

/// <summary>Fills a component's empty reference fields with the nearest descendants of the same names.</summary>
public static class Binder
{
    public static void Bind(Component component)
    {
        foreach (var field in Fields.Of(component.GetType()).All)
        {
            if (field.GetValue(component) is not (null or ICollection { Count: 0 })) continue;
            if (Fields.IsReference(field.FieldType)) BindOne(component, field);
            else if (ItemType(field.FieldType) is { } item && Fields.IsReference(item)) BindRow(component, field, item);
        }
    }

    /// <summary>What stands for an object in a field of that type: itself, or its component of that kind.</summary>
    internal static object? Pick(SceneObject target, Type type) =>
        type == typeof(SceneObject) ? target : target.Components.FirstOrDefault(type.IsInstanceOfType) ?? Supply(target, type);

    /// <summary>Fields that must not stay empty and did; a test asks this of every template.</summary>
    public static IEnumerable<string> Unbound(Component component)
    {
        var nullability = new NullabilityInfoContext();
        foreach (var field in Fields.Of(component.GetType()).All)
            if (Fields.IsReference(field.FieldType) && field.GetValue(component) is null
                && nullability.Create(field).WriteState == NullabilityState.NotNull) yield return field.Name;
    }

    static Component? Supply(SceneObject target, Type type)
    {
        if (type.GetCustomAttribute<SuppliedAttribute>(inherit: false) is not { } supplied || !target.Components.Any(supplied.Needs.IsInstanceOfType)) return null;
        var made = target.Add((Component)Activator.CreateInstance(type)!);
        Bind(made);
        return made;
    }

    static void BindOne(Component component, FieldInfo field)
    {
        if (Find(component, Fields.Plain(field.Name), field.FieldType) is { } found) field.SetValue(component, found);
    }

    /// <summary>The array lamps takes lamps0 or lamp0, lamp1 and so on; gaps stay empty.</summary>
    static void BindRow(Component component, FieldInfo field, Type item)
    {
        const int largestGap = 8;
        var name = Fields.Plain(field.Name);
        var found = new List<object?>();
        for (int i = 0, missing = 0; missing < largestGap; i++)
        {
            var next = Find(component, name + i, item) ?? Find(component, name.TrimEnd('s') + i, item);
            missing = next is null ? missing + 1 : 0;
            found.Add(next);
        }
        found.RemoveRange(found.Count - largestGap, largestGap);
        if (found.Count == 0) return;

        var row = Array.CreateInstance(item, found.Count);
        for (int i = 0; i < found.Count; i++) row.SetValue(found[i], i);
        field.SetValue(component, field.FieldType.IsArray ? row : Activator.CreateInstance(field.FieldType, row));
    }

    static Type? ItemType(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0] : null;

    /// <summary>Breadth first, past branches whose own component has a field of that name: a row's texts are the row's.</summary>
    static object? Find(Component component, string name, Type type)
    {
        var queue = new Queue<SceneObject>(component.Owner.Children);
        while (queue.TryDequeue(out var next))
        {
            if (Carries(next, name) && Pick(next, type) is { } found) return found;
            if (next.Components.Any(c => Fields.Of(c.GetType()).Find(name) is { } field && Fields.IsReference(field.FieldType))) continue;
            foreach (var child in next.Children) queue.Enqueue(child);
        }
        return null;
    }

    static bool Carries(SceneObject thing, string name) =>
        thing.IsNamed(name) || thing.Name.Contains('_') && thing.Name.Split(' ').Any(own => Fields.Plain(own) == name);
}
