namespace Knockabout.Engine.Scenes;

/// <summary>What was marked for destruction and goes at the end of the tick.</summary>
static class Graveyard
{
    static readonly List<SceneObject> objects = [];
    static readonly List<Component> components = [];

    public static void Add(SceneObject thing) => objects.Add(thing);

    public static void Add(Component component) => components.Add(component);

    /// <summary>Buries also what is marked while others say goodbye.</summary>
    public static void Bury()
    {
        for (int i = 0; i < components.Count; i++)
        {
            components[i].Bury();
            components[i].Owner.Remove(components[i]);
        }
        components.Clear();
        for (int i = 0; i < objects.Count; i++) objects[i].Bury();
        objects.Clear();
    }
}
