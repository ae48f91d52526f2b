namespace Knockabout.Engine.Ui;

/// <summary>An element of a screen's template, with its parts put in place and its blanks filled.</summary>
sealed class UINode(string tag, string file, int line)
{
    public string Tag { get; set; } = tag;

    public Dictionary<string, string> Attributes { get; } = [];

    public List<UINode> Children { get; } = [];

    public string? this[string name] => Attributes.GetValueOrDefault(name);

    /// <summary>The method that an attribute names.</summary>
    public UICall? Call(string attribute) => this[attribute] is { } method ? new UICall(method) : null;

    public void Fault(string reason) => Log.Fault(file + ".xml", line, reason);

    /// <summary>Adds an element that comes with this one.</summary>
    public void Add(string tag, params (string Name, string Value)[] attributes)
    {
        var node = new UINode(tag, file, line);
        foreach (var (name, value) in attributes) node.Attributes[name] = value;
        Children.Add(node);
    }
}
