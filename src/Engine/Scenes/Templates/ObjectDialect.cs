/*
 * Turns an object element into a SceneObject, calling itself for nested objects. Attributes set
 * the object's own properties, and child elements other than objects are looked up as components,
 * whose attributes go to TemplateBuild.SetField. Mistakes in names or numbers are reported through
 * Fault, and the build goes on with the rest.
 */
using System.Xml.Linq;

namespace Knockabout.Engine.Scenes;

/// <summary>
/// Puppets, props and scenes. An <c>object</c> holds further objects, and capitalised elements that are its components:
/// <c>&lt;object name="Bomb" at="0 1 0"&gt;&lt;Body mass="2"/&gt;&lt;object use="Props/Fuse"/&gt;&lt;/object&gt;</c>.
/// </summary>
sealed class ObjectDialect : ITemplateDialect
{
    public bool Reads(XElement root) => root.Name == "object";

    public SceneObject Build(XElement element, TemplateBuild build)
    {
        // A used template is built first, so the attributes and children written here come on top
        // of it and override its name or place.
        var thing = element.Attribute("use") is { } use ? build.Use(use.Value) : new SceneObject("object");
        foreach (var attribute in element.Attributes()) Set(thing, attribute, build);
        foreach (var child in element.Elements())
        {
            if (child.Name == "object") Build(child, build).SetParent(thing, keepPlace: false);
            else AddComponent(thing, child, build);
        }
        return thing;
    }

    static void AddComponent(SceneObject thing, XElement element, TemplateBuild build)
    {
        if (ComponentTypes.Find(element.Name.LocalName) is not { } type)
        {
            build.Fault(element, $"no component is called {element.Name}");
            return;
        }
        // A component that the used template brought along is set further instead of doubled: if
        // its Body has mass 2, a Body element with mass 3 here changes that one. A derived class
        // counts as well.
        var component = thing.Components.FirstOrDefault(type.IsInstanceOfType) ?? thing.Add((Component)Activator.CreateInstance(type)!);
        foreach (var attribute in element.Attributes()) build.SetField(component, attribute);
    }

    static void Set(SceneObject thing, XAttribute attribute, TemplateBuild build)
    {
        // The value is parsed before it is assigned, so after a bad one the object keeps what it
        // had, and the next attribute is still read.
        try
        {
            Set(thing, attribute.Name.LocalName, attribute.Value, () => build.Fault(attribute, $"an object has no {attribute.Name}"));
        }
        catch (FormatException e)
        {
            build.Fault(attribute, e.Message);
        }
    }

    static void Set(SceneObject thing, string name, string value, Action refuse)
    {
        switch (name)
        {
            // Build has already dealt with it; the case only keeps it from being refused.
            case "use": break;
            case "name": thing.Name = value; break;
            case "tag": thing.Tag = value; break;
            case "layer": thing.Layer = Layers.Number(value); break;
            case "active": thing.Active = bool.Parse(value); break;
            case "at": thing.LocalPosition = Vector(value); break;
            case "turn": thing.LocalAngles = Vector(value); break;
            case "scale": thing.LocalScale = Vector(value); break;
            default: refuse(); break;
        }
    }

    static System.Numerics.Vector3 Vector(string text)
    {
        var numbers = Values.Numbers(text, 3);
        // Thrown as a FormatException so that the caller reports it at the attribute, like text
        // that is no number.
        if (numbers.Any(number => MathF.Abs(number) > Attributes.Largest)) throw new FormatException($"{text} is too large for a scene");
        return new(numbers[0], numbers[1], numbers[2]);
    }
}
