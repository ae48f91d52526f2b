namespace Knockabout.Engine.Scenes;

public sealed partial class SceneObject
{
    readonly List<SceneObject> children = [];

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => children;

    /// <summary>The name of the scene that a root object belongs to; null below a parent and outside all scenes.</summary>
    public string? SceneName { get; internal set; }

    internal bool IsRoot => SceneName is not null;

    public SceneObject Root => Parent?.Root ?? this;

    /// <summary>Place among its siblings; on screens the last one is drawn on top.</summary>
    public int SiblingIndex
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set
        {
            if (Parent is null) return;
            Parent.children.Remove(this);
            Parent.children.Insert(Math.Clamp(value, 0, Parent.children.Count), this);
            foreach (var component in components) component.FamilyChanged();
        }
    }

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    /// <summary>Makes and adds an empty child.</summary>
    public SceneObject AddChild(string name)
    {
        var child = new SceneObject(name) { Layer = Layer };
        child.SetParent(this, keepPlace: false);
        return child;
    }

    /// <summary>Moves the object below another one, or out to the scene's roots.</summary>
    public void SetParent(SceneObject? parent, bool keepPlace = true)
    {
        if (parent == Parent && (parent is not null || IsRoot)) return;
        var (position, rotation, scale) = (Position, Rotation, Scale);
        Detach();
        Parent = parent;
        if (parent is not null) parent.children.Add(this);
        else SceneTree.AddRoot(this);
        MarkMoved();
        if (keepPlace)
        {
            (Position, Rotation) = (position, rotation);
            LocalScale = parent is null ? scale : scale / parent.Scale;
        }
        Snap();
        RefreshActive();
        foreach (var component in components) component.FamilyChanged();
    }

    /// <summary>Lets the object outlive changes of scene.</summary>
    public void KeepAcrossScenes()
    {
        if (Parent is not null) SetParent(null);
        SceneName = SceneTree.Kept;
    }

    /// <summary>Follows names downwards, such as "Bg/Text".</summary>
    public SceneObject? Find(string path)
    {
        var found = this;
        foreach (var name in path.Split('/'))
        {
            found = found.children.Find(c => c.IsNamed(name));
            if (found is null) return null;
        }
        return found;
    }

    /// <summary>The nearest descendant of that name.</summary>
    public SceneObject? FindDeep(string name) => Descendants().FirstOrDefault(d => d.IsNamed(name));

    /// <summary>All below this object, the nearest first.</summary>
    public IEnumerable<SceneObject> Descendants()
    {
        var queue = new Queue<SceneObject>(children);
        while (queue.TryDequeue(out var next))
        {
            yield return next;
            foreach (var child in next.children) queue.Enqueue(child);
        }
    }

    public bool IsBelow(SceneObject other) => Parent is not null && (Parent == other || Parent.IsBelow(other));

    /// <summary>An object may serve several fields and then carries several names, with blanks between.</summary>
    public bool IsNamed(string name) =>
        Name == name || Name.Contains(' ') && Name.Split(' ').Contains(name);

    void Detach()
    {
        Parent?.children.Remove(this);
        Parent = null;
        SceneTree.RemoveRoot(this);
    }
}
