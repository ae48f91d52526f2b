using System.Xml;
using System.Xml.Linq;

namespace Knockabout.Engine.Scenes;

/// <summary>One template on its way to becoming objects.</summary>
public sealed class TemplateBuild(string path)
{
    readonly Stack<string> files = new();
    readonly List<Action<SceneObject>> later = [];

    /// <summary>The file that is being read; parts have files of their own.</summary>
    public string Path => files.TryPeek(out var file) ? file : path;

    /// <summary>For what needs the whole tree, such as references by name.</summary>
    public void Later(Action<SceneObject> step) => later.Add(step);

    public void Fault(XObject place, string reason) => Log.Fault(Path + ".xml", ((IXmlLineInfo)place).LineNumber, reason);

    /// <summary>Builds another template in this one's place.</summary>
    public SceneObject Use(string otherPath) => Templates.BuildPart(otherPath, this);

    /// <summary>Sets the component's field of that name from the text in the file; references wait for the whole tree.</summary>
    public void SetField(Component component, XAttribute attribute)
    {
        var field = Fields.Of(component.GetType()).Find(attribute.Name.LocalName);
        if (field is null)
        {
            Fault(attribute, $"{component.GetType().Name} has no field {attribute.Name}");
            return;
        }
        if (Fields.IsReference(field.FieldType)) Later(root => Refer(root, component, field.Name, attribute));
        else if (Values.TryRead(attribute.Value, field.FieldType, out var value)) field.SetValue(component, value);
        else Fault(attribute, $"\"{attribute.Value}\" is no {field.FieldType.Name}");
    }

    internal bool IsInside(string file) => files.Contains(file);

    internal void Enter(string file) => files.Push(file);

    internal void Leave() => files.Pop();

    internal void Finish(SceneObject root)
    {
        foreach (var step in later) step(root);
        foreach (var component in root.GetAllInChildren<Component>(includeInactive: true)) Binder.Bind(component);
    }

    void Refer(SceneObject root, Component component, string fieldName, XAttribute attribute)
    {
        var field = Fields.Of(component.GetType()).Find(fieldName)!;
        var target = component.Owner.FindDeep(attribute.Value) ?? (root.IsNamed(attribute.Value) ? root : root.FindDeep(attribute.Value));
        var value = target is null ? null : Binder.Pick(target, field.FieldType);
        if (value is null) Fault(attribute, $"no {field.FieldType.Name} is called {attribute.Value}");
        else field.SetValue(component, value);
    }
}
