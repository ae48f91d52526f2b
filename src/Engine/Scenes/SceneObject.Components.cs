/*
 * Keeps the object's components in the order they were added and finds them by class or interface,
 * here, below or above. The other ways of adding end in Add(Component), which sets the owner and,
 * on an active object, creates the component at once. Searches pass over destroyed components that
 * are still listed.
 */
namespace Knockabout.Engine.Scenes;

public sealed partial class SceneObject
{
    readonly List<Component> components = [];

    public IReadOnlyList<Component> Components => components;

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    /// <summary>Sets the component's fields before its first callback.</summary>
    public T Add<T>(Action<T> setUp) where T : Component, new()
    {
        // The owner is set this early so that setUp can already reach the object.
        var component = new T { Owner = this };
        setUp(component);
        return (T)Add(component);
    }

    public Component Add(Component component)
    {
        component.Owner = this;
        components.Add(component);
        // On an inactive object the component is only listed here, without Create or RefreshOn. On
        // an active one it is listed before Create, so code that runs there can find it with Get.
        if (!IsActive) return component;
        component.Create();
        component.RefreshOn();
        return component;
    }

    /// <summary>The first living component of that class or interface on this very object.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T { } found && !component.IsDestroyed) return found;
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>
    /// Evaluated lazily over the live list: adding or removing a component during the loop makes it
    /// throw, so copy the result first.
    /// </summary>
    public IEnumerable<T> GetAll<T>() where T : class => components.Where(c => !c.IsDestroyed).OfType<T>();

    /// <summary>Looks here, then below; inactive branches only on request.</summary>
    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        // An inactive object ends the search for its whole branch. Otherwise it goes depth first:
        // a grandchild under the first child is found before the second child.
        if (!includeInactive && !IsActive) return null;
        if (Get<T>() is { } here) return here;
        foreach (var child in children)
            if (child.GetInChildren<T>(includeInactive) is { } below) return below;
        return null;
    }

    public List<T> GetAllInChildren<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        Collect(found, includeInactive);
        return found;
    }

    /// <summary>Looks here, then upwards.</summary>
    public T? GetInParents<T>() where T : class => Get<T>() ?? Parent?.GetInParents<T>();

    internal void Remove(Component component) => components.Remove(component);

    void Collect<T>(List<T> found, bool includeInactive) where T : class
    {
        if (!includeInactive && !IsActive) return;
        foreach (var component in components)
            if (component is T wanted && !component.IsDestroyed) found.Add(wanted);
        foreach (var child in children) child.Collect(found, includeInactive);
    }
}
