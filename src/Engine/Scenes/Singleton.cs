namespace Knockabout.Engine.Scenes;

/// <summary>The one object of its kind, made when somebody first asks for it, for as long as the program runs.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    static T? instance;

    public static T Instance => instance ??= new T();
}
