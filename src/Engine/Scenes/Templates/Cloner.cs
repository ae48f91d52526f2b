/*
 * Copies a branch in two passes that share one map from originals to copies. The first pass builds
 * the new objects and components and records them; the second fills the components' fields and
 * looks up references in that map. The fields must wait, since one may refer to an object that is
 * copied later.
 */
using System.Collections;
using System.Reflection;

namespace Knockabout.Engine.Scenes;

/// <summary>Marks a private field that a clone takes along like the public ones.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ClonedAttribute : Attribute;

/// <summary>Copies a branch of objects and then points references inside it at the copies.</summary>
sealed class Cloner
{
    readonly Dictionary<object, object> copies = [];

    public SceneObject Copy(SceneObject original)
    {
        var copy = CopyObjects(original);
        foreach (var (from, to) in copies.ToArray())
            if (from is Component component) CopyFields(component, (Component)to);
        return copy;
    }

    SceneObject CopyObjects(SceneObject original)
    {
        var copy = new SceneObject(original.Name)
        {
            Tag = original.Tag, Layer = original.Layer, Active = original.Active,
            LocalPosition = original.LocalPosition, LocalRotation = original.LocalRotation, LocalScale = original.LocalScale,
        };
        copies[original] = copy;
        // What no longer exists gets no entry in the map, so a reference to it still leads to the
        // original.
        foreach (var component in original.Components)
            if (component.Exists()) copies[component] = copy.Add(New(component));
        foreach (var child in original.Children)
            if (child.Exists()) CopyObjects(child).SetParent(copy, keepPlace: false);
        return copy;
    }

    static Component New(Component original)
    {
        var copy = (Component)Activator.CreateInstance(original.GetType())!;
        copy.Enabled = original.Enabled;
        return copy;
    }

    void CopyFields(Component from, Component to)
    {
        // Reflection does not list the private fields of base classes, so the walk takes one class
        // at a time and stops before Component.
        for (var type = from.GetType(); type != typeof(Component) && type is not null; type = type.BaseType)
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (field.IsPublic || field.IsDefined(typeof(ClonedAttribute))) field.SetValue(to, CopyValue(field.GetValue(from)));
    }

    /// <summary>
    /// Arrays of one dimension and generic lists are rebuilt item by item: a list of a lamp inside
    /// the branch and one outside becomes a new list of the copied lamp and the same outer one.
    /// Other values, such as a dictionary, are handed over as they are and shared by both.
    /// </summary>
    object? CopyValue(object? value)
    {
        if (value is null) return null;
        if (copies.TryGetValue(value, out var copy)) return copy;
        if (value is Array { Rank: 1 } array)
        {
            var copied = (Array)array.Clone();
            for (int i = 0; i < copied.Length; i++) copied.SetValue(CopyValue(array.GetValue(i)), i);
            return copied;
        }
        if (value is not IList list || !value.GetType().IsGenericType) return value;
        var row = (IList)Activator.CreateInstance(value.GetType())!;
        foreach (var item in list) row.Add(CopyValue(item));
        return row;
    }
}
