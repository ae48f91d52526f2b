using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using AssetFiles = Knockabout.Engine.Assets.Assets;
using Blanks = System.Collections.Generic.Dictionary<string, string>;

namespace Knockabout.Engine.Ui;

/// <summary>Reads the templates of screens: puts parts in place, makes copies and, to design a screen, fills it with samples.</summary>
static partial class UISheets
{
    const string Folder = "Screens";

    static readonly Lazy<Dictionary<string, string>> paths = new(() => AssetFiles.Below(Folder)
        .Where(path => AssetFiles.File(path, ".xml") is not null).GroupBy(path => path[(path.LastIndexOf('/') + 1)..]).ToDictionary(group => group.Key, FirstOf));
    static readonly Dictionary<string, (XElement? Root, HashSet<string> Blanks)> sheets = [];

    /// <summary>Lists and texts show what the program would fill in.</summary>
    public static bool ShowsSamples { get; set; }

    public static IEnumerable<string> Names => paths.Value.Keys;

    /// <summary>Where the template of that name lies; no two have one name.</summary>
    public static string? PathOf(string name) => paths.Value.GetValueOrDefault(name);

    /// <summary>Whoever asks for one of the others gets a stranger.</summary>
    static string FirstOf(IEnumerable<string> namesakes)
    {
        var first = namesakes.First();
        foreach (var other in namesakes.Skip(1)) Log.Fault(other + ".xml", 1, $"{first}.xml has the same name and is shown in its place: rename one of them");
        return first;
    }

    public static UINode Read(XElement root, string path) => Read(root, path, [], 0);

    static UINode Read(XElement xml, string file, Blanks values, int depth)
    {
        int line = ((IXmlLineInfo)xml).LineNumber;
        var given = new Blanks();
        foreach (var attribute in xml.Attributes())
        {
            var value = Fill(attribute.Value, values);
            // A text that the program fills in later has its place already.
            if (value.Trim() != "" || attribute.Value == "" || attribute.Name == "text") given[attribute.Name.LocalName] = value;
        }
        var node = given.Remove("use", out var part) ? Use(part, given, values, file, line, depth) : new UINode(xml.Name.LocalName, file, line);
        node.Tag = xml.Name.LocalName;
        foreach (var (name, value) in given) node.Attributes[name] = value;
        if (ShowsSamples) ShowSample(node);
        else if (node["on"] == "sample") node.Attributes.Remove("on");
        foreach (var child in xml.Elements()) Repeat(node, child, file, values, depth);
        if (ShowsSamples && node["shows"] is { } page && Sheet(page).Root is { } shown) node.Children.Add(Read(shown, PathOf(page)!, [], depth + 1));
        if (node.Tag == "dialog") Frame(node);
        if (node.Tag == "stick") AddKnob(node);
        return node;
    }

    /// <summary>A part fills its blanks with the attributes of the element that uses it; the others go to its root.</summary>
    static UINode Use(string part, Blanks given, Blanks values, string file, int line, int depth)
    {
        var (root, blanks) = Sheet(part);
        if (root is null || depth > 20)
        {
            Log.Fault(file + ".xml", line, root is null ? $"no template is called {part}" : $"{part} contains itself");
            return new UINode("layer", file, line);
        }
        var inner = new Blanks(values);
        foreach (var (name, value) in given)
            if (name != "name") inner[name] = value;
        var node = Read(root, PathOf(part)!, inner, depth + 1);
        foreach (var blank in blanks)
            if (blank != "name") given.Remove(blank);
        return node;
    }

    /// <summary>copies="4" makes real copies with the numbers {i}. With repeat="players 8" a list shows samples; in the game its first row waits to be filled.</summary>
    static void Repeat(UINode parent, XElement child, string file, Blanks values, int depth)
    {
        if (!ShowsSamples && (string?)child.Attribute("preview") == "true") return;
        int? copies = (int?)child.Attribute("copies");
        var rows = ShowsSamples && child.Attribute("repeat") is { } repeat ? UISamples.Rows(Fill(repeat.Value, values), file) : [[]];
        for (int i = 0; i < (copies ?? rows.Count); i++)
        {
            var row = new Blanks(values);
            foreach (var (name, value) in rows[i % rows.Count]) row[name] = value;
            row["i"] = i.ToString();
            var node = Read(child, file, row, depth);
            if (copies is null && i > 0) node.Attributes.Remove("on");
            parent.Children.Add(node);
        }
    }

    static void ShowSample(UINode node)
    {
        if (node["on"] == "sample") node.Attributes["on"] = "true";
        if (node["sample"] is not { } sample) return;
        var shown = node.Tag is "icon" or "image" or "avatar" or "item" ? "icon" : node.Tag == "dialog" ? "title" : "text";
        if (string.IsNullOrEmpty(node[shown])) node.Attributes[shown] = sample;
    }

    /// <summary>
    /// Every dialog has its ribbon, which is the text title, and the button closeButton. That one is hidden where the program
    /// asks for no buttons: there close="METHOD" makes a button of its own, without the name.
    /// </summary>
    static void Frame(UINode node)
    {
        if (node["title"] is { } title && node.Children.TrueForAll(child => child.Tag != "ribbon"))
            node.Add("ribbon", ("name", "title"), ("text", title), ("tone", node["tone"] ?? "coral"), ("anchor", "top"), ("at", "0 26"));
        if (node["close"] is { } close)
            node.Add("button", close == "true" ? ("name", "closeButton") : ("click", close), ("icon", "Cross"), ("size", "58"), ("anchor", "top right"), ("at", "7 9"));
    }

    /// <summary>The knob of a stick moves by itself; the stick's iconName is its name.</summary>
    static void AddKnob(UINode node)
    {
        node.Add("knob", ("name", node["iconName"] ?? "knob"), ("anchor", "center"), ("size", "48%"));
        node.Attributes.Remove("iconName");
    }

    static (XElement? Root, HashSet<string> Blanks) Sheet(string name)
    {
        if (sheets.TryGetValue(name, out var sheet)) return sheet;
        if (PathOf(name) is not { } path || AssetFiles.Text(path, ".xml") is not { } text) return sheets[name] = (null, []);
        try
        {
            return sheets[name] = (XDocument.Parse(text, LoadOptions.SetLineInfo).Root, [.. Blank().Matches(text).Select(match => match.Groups[1].Value)]);
        }
        catch (XmlException e)
        {
            Log.Fault(path + ".xml", e.LineNumber, e.Message);
            return sheets[name] = (null, []);
        }
    }

    static string Fill(string value, Blanks values) =>
        value.Contains('{') ? Blank().Replace(value, match => values.GetValueOrDefault(match.Groups[1].Value, "")) : value;

    [GeneratedRegex(@"\{([a-zA-Z]\w*)\}")]
    private static partial Regex Blank();
}
