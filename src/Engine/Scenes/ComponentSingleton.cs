namespace Knockabout.Engine.Scenes;

/// <summary>The one component of its kind: found in the loaded scenes, else made on an object of its own.</summary>
public abstract class ComponentSingleton<T> : Component where T : ComponentSingleton<T>, new()
{
    static T? instance;

    public static T Instance => instance.Exists() ? instance : instance = SceneTree.FindAny<T>() ?? SceneTree.Create(typeof(T).FullName!).Add<T>();
}
