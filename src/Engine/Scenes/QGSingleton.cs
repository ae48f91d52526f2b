namespace Knockabout.Engine.Scenes;

/// <summary>The one component of its kind that a scene brings along. Ask <see cref="Exists"/> before reading it where it may be missing.</summary>
public abstract class QGSingleton<T> : Component where T : QGSingleton<T>
{
    static T? instance;

    /// <summary>A second one takes itself off its object.</summary>
    public bool deleteOtherInstances = true;

    public static bool Exists => instance.Exists();

    public static T Instance => instance.Exists() ? instance : throw new InvalidOperationException(
        $"No instance of {typeof(T).Name} has been created, please DO NOT USE != null or == null with Instance, Check Availability through the .Exists property.");

    protected override void OnCreate()
    {
        if (!Exists) instance = (T)this;
        else if (deleteOtherInstances) Destroy();
    }

    protected override void OnDestroy()
    {
        if (instance == this) instance = null;
    }
}
