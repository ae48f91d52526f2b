namespace Knockabout.Engine.Scenes;

/// <summary>A thing in a scene: a name, a place, children, and the components that make it do something.</summary>
public sealed partial class SceneObject : IMortal
{
    static int lastId;

    bool active = true;

    /// <summary>Makes an object that stands in no scene yet: nothing on it runs until it gets a parent or joins the <see cref="SceneTree"/>.</summary>
    public SceneObject(string name) => Name = name;

    public string Name { get; set; }

    public int Id { get; } = Interlocked.Increment(ref lastId);

    public string Tag { get; set; } = "";

    /// <summary>Decides what collides with it, which rays find it and which cameras show it; see <see cref="Layers"/>.</summary>
    public int Layer { get; set; }

    public bool IsDestroyed { get; private set; }

    /// <summary>Its own switch.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value) return;
            active = value;
            RefreshActive();
        }
    }

    /// <summary>In a scene, and switched on like all its parents.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Counts as absent at once; its components say goodbye at the end of the tick.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        MarkDestroyed();
        Graveyard.Add(this);
    }

    public void Destroy(float seconds) => FrameScheduler.CallAfter(seconds, Destroy);

    public override string ToString() => Name;

    void MarkDestroyed()
    {
        IsDestroyed = true;
        foreach (var component in components)
        {
            component.IsDestroyed = true;
            RoutineRunner.StopAll(component); // it must not find its parts gone
        }
        foreach (var child in children) child.MarkDestroyed();
    }

    internal void Bury()
    {
        MarkDestroyed();
        BuryBranch();
        Detach();
    }

    void BuryBranch()
    {
        foreach (var component in components.ToArray()) component.Bury();
        IsActive = false;
        Smooth = false;
        foreach (var child in children.ToArray()) child.BuryBranch();
    }

    /// <summary>Creates all newly active components before it enables the first, so that they find each other ready.</summary>
    internal void RefreshActive()
    {
        var changed = new List<Component>();
        CollectChanged(changed);
        foreach (var component in changed)
            if (component.Owner.IsActive) component.Create();
        foreach (var component in changed) component.RefreshOn();
        foreach (var component in changed) RoutineRunner.OwnerChanged(component);
    }

    void CollectChanged(List<Component> changed)
    {
        bool isActive = active && !IsDestroyed && (Parent?.IsActive ?? IsRoot);
        if (isActive == IsActive) return;
        IsActive = isActive;
        changed.AddRange(components);
        foreach (var child in children) child.CollectChanged(changed);
    }
}
