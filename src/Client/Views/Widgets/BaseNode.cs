/*
 * Builds a tree in which a lit dot lights its ancestors. SetValue and AddChild both end in
 * Refresh, which works out one node and then climbs to the root. The tree must have no cycles, or
 * that climb wouldn't end.
 */
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Views;

/// <summary>A red dot that is lit when it has news itself or any dot below it has.</summary>
public sealed class BaseNode(string urlKey, bool value)
{
    readonly List<BaseNode> children = [];

    SceneObject? ui;
    bool localValue;

    public string key => urlKey;

    public BaseNode? parent { get; private set; }

    public bool nodeValue { get; private set; } = value;

    public IReadOnlyList<BaseNode> childNode_list => children;

    public void AddChild(BaseNode node)
    {
        if (children.Contains(node)) return;
        children.Add(node);
        node.parent = this;
        Refresh();
    }

    public void SetValue(bool vals)
    {
        localValue = vals;
        Refresh();
    }

    public void BindUI(SceneObject ui)
    {
        this.ui = ui;
        UpdateUI();
    }

    public void UpdateUI()
    {
        if (ui.Exists()) ui.Active = nodeValue;
    }

    public void Refresh()
    {
        // Set before the parent refreshes, since the parent reads it. Switching off one of two lit
        // children leaves the parent lit.
        nodeValue = localValue || children.Exists(child => child.nodeValue);
        UpdateUI();
        parent?.Refresh();
    }
}
