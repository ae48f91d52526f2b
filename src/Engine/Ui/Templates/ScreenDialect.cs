using System.Reflection;
using System.Xml.Linq;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Screens, dialogs and their parts: an element for each thing on them, with children inside.</summary>
sealed partial class ScreenDialect : ITemplateDialect
{
    static readonly Dictionary<string, string> aliases = new() { ["layer"] = "UILayer" };

    /// <summary>The classes that come with an element, by its name.</summary>
    static readonly Lazy<ILookup<string, Type>> companions = new(() => ComponentTypes.All
        .Where(type => type.IsDefined(typeof(ComesWithAttribute), inherit: false))
        .ToLookup(type => type.GetCustomAttribute<ComesWithAttribute>(inherit: false)!.Element));

    public bool Reads(XElement root) => UIKinds.Find(root.Name.LocalName) is not null;

    public SceneObject Build(XElement root, TemplateBuild build) => Build(UISheets.Read(root, build.Path));

    static SceneObject Build(UINode node)
    {
        if (UIKinds.Find(node.Tag) is not { } kind)
        {
            node.Fault($"there is no element <{node.Tag}>");
            kind = UIKind.Plain;
        }
        var thing = new SceneObject(node["name"] ?? Nameless(node)) { Layer = Layers.Number("UI"), Active = node["active"] != "false" };
        var rect = thing.Add<RectTransform>(rect => rect.Kind = kind);
        Try(node, () => Place(rect, node));
        Try(node, () => AddFlow(thing, node, kind));
        AddGraphic(thing, node, kind);
        AddComponent(thing, node);
        AddCompanions(thing, kind);
        AddControl(thing, node, kind);
        AddParts(thing, node);
        NameSlips(thing, node);
        foreach (var child in node.Children) Build(child).SetParent(thing, keepPlace: false);
        rect.Fasten();
        return thing;
    }

    /// <summary>For logs only: no field has such a name, so an element is found by the name that its file gives it, or not at all.</summary>
    static string Nameless(UINode node) => $"<{node.Tag}>";

    /// <summary>A number that can't be read costs what it belongs to, and not the element.</summary>
    static void Try(UINode node, Action read)
    {
        try
        {
            read();
        }
        catch (FormatException e)
        {
            node.Fault(e.Message);
        }
    }

    static void AddGraphic(SceneObject thing, UINode node, UIKind kind)
    {
        if (!kind.IsSeen) return;
        UIGraphic graphic = kind.IsText ? new UIText() : new UIImage();
        thing.Add(graphic);
        var given = new Dictionary<string, string>(node.Attributes);
        foreach (var spoken in (string[])["text", "hint"])
            if (given.TryGetValue(spoken, out var key)) given[spoken] = UITexts.Say(key);
        graphic.Give(given);
    }

    /// <summary>The class that the element stands for. Its fields take the attributes of their names.</summary>
    static void AddComponent(SceneObject thing, UINode node)
    {
        if (node["component"] is not { } name) return;
        if (ComponentTypes.Find(name) is not { } type)
        {
            node.Fault($"no class is called {name}");
            return;
        }
        var component = (Component)Activator.CreateInstance(type)!;
        thing.Add(component);
        foreach (var (attribute, value) in node.Attributes) SetField(component, aliases.GetValueOrDefault(attribute, attribute), value, node);
    }

    static void SetField(Component component, string name, string value, UINode node)
    {
        if (Fields.Of(component.GetType()).Find(name) is not { } field || Fields.IsReference(field.FieldType)) return;
        if (Values.TryRead(value, field.FieldType, out var read)) field.SetValue(component, read);
        else node.Fault($"\"{value}\" is no {field.FieldType.Name} for {name}");
    }

    static void AddCompanions(SceneObject thing, UIKind kind)
    {
        foreach (var type in companions.Value[kind.Name])
            if (!type.IsSubclassOf(typeof(UIControl))) thing.Add((Component)Activator.CreateInstance(type)!);
    }

    /// <summary>An element's own text, picture and light under names of their own.</summary>
    static void AddParts(SceneObject thing, UINode node)
    {
        if (node["textName"] is { } text) AddPart(thing, text, new UIText());
        if (node["iconName"] is { } icon) AddPart(thing, icon, new UIImage());
        if (node["onName"] is { } light) AddPart(thing, light, new UIImage { IsLight = true, Enabled = node["on"] == "true" });
    }

    static void AddPart(SceneObject whole, string name, UIGraphic graphic)
    {
        var part = new SceneObject(name);
        part.Add(new RectTransform { Kind = UIKind.Part });
        part.Add(graphic);
        part.SetParent(whole, keepPlace: false);
    }
}
