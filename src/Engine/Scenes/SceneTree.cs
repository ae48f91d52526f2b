namespace Knockabout.Engine.Scenes;

/// <summary>All loaded scenes: the objects that the game consists of at the moment.</summary>
public static class SceneTree
{
    /// <summary>The name under which objects stand that outlive changes of scene.</summary>
    internal const string Kept = "(kept)";

    static readonly List<SceneObject> roots = [];
    static readonly List<SceneLoad> loads = [];

    /// <summary>Raised when a scene's objects are there, before their first update.</summary>
    public static event Action<string> Loaded = _ => { };

    public static IReadOnlyList<SceneObject> Roots => roots;

    /// <summary>The scene that new objects join.</summary>
    public static string ActiveScene { get; set; } = "Empty";

    /// <summary>Nobody sees the window.</summary>
    public static bool IsPaused { get; private set; }

    public static SceneObject Create(string name)
    {
        var thing = new SceneObject(name);
        Add(thing);
        return thing;
    }

    /// <summary>Brings an object that was made outside into the active scene; its components wake up.</summary>
    public static void Add(SceneObject thing) => thing.SetParent(null);

    /// <summary>Replaces all scenes at the end of this tick; outside a tick at once.</summary>
    public static SceneLoad Load(string name) => Begin(new SceneLoad(name, isAdditive: false), mayTakeTime: false);

    public static SceneLoad LoadAdditive(string name) => Begin(new SceneLoad(name, isAdditive: true), mayTakeTime: false);

    /// <summary>Reads the scene on a worker while the game goes on.</summary>
    public static SceneLoad LoadAsync(string name, bool isAdditive = false) => Begin(new SceneLoad(name, isAdditive), mayTakeTime: true);

    public static void Unload(string name)
    {
        foreach (var root in roots.ToArray())
            if (root.SceneName == name) root.Destroy();
    }

    /// <summary>The first active component of that kind.</summary>
    public static T? FindAny<T>() where T : class
    {
        foreach (var root in roots)
            if (root.GetInChildren<T>() is { } found) return found;
        return null;
    }

    public static List<T> FindAll<T>(bool includeInactive = false) where T : class =>
        [.. roots.ToArray().SelectMany(r => r.GetAllInChildren<T>(includeInactive))];

    /// <summary>The first active object of that name.</summary>
    public static SceneObject? FindObject(string name) =>
        roots.Where(r => r.Exists()).SelectMany(r => r.Descendants().Prepend(r)).FirstOrDefault(o => o.IsActive && o.Exists() && o.IsNamed(name));

    public static void Clear()
    {
        loads.Clear();
        foreach (var root in roots.ToArray()) root.Destroy();
        Graveyard.Bury();
        ActiveScene = "Empty";
    }

    /// <summary>Tells everybody that the window was left or entered again.</summary>
    public static void Pause(bool isPaused)
    {
        IsPaused = isPaused;
        Tell(c => c.CallPause(isPaused));
    }

    public static void Quit() => Tell(c => c.CallQuit());

    internal static string PathOf(string scene) => $"Scenes/{scene}";

    internal static void AddRoot(SceneObject thing)
    {
        roots.Add(thing);
        thing.SceneName = ActiveScene;
    }

    internal static void RemoveRoot(SceneObject thing)
    {
        if (!thing.IsRoot) return;
        roots.Remove(thing);
        thing.SceneName = null;
    }

    internal static void ChangeScenes()
    {
        while (loads.Count > 0 && (loads[0].IsReady || !Loop.IsLive))
        {
            var load = loads[0];
            loads.RemoveAt(0);
            load.WaitUntilRead();
            Change(load);
        }
    }

    static SceneLoad Begin(SceneLoad load, bool mayTakeTime)
    {
        loads.Add(load);
        if (!mayTakeTime) load.WaitUntilRead();
        if (!Loop.IsTicking && !mayTakeTime) ChangeScenes();
        return load;
    }

    static void Change(SceneLoad load)
    {
        if (!load.IsAdditive)
        {
            foreach (var root in roots.ToArray())
                if (root.SceneName != Kept) root.Destroy();
            Graveyard.Bury();
            ActiveScene = load.Name;
        }
        var scene = Templates.Create(PathOf(load.Name));
        scene.SceneName = load.Name;
        Loaded(load.Name);
        load.Finish();
    }

    static void Tell(Action<Component> call)
    {
        foreach (var component in FindAll<Component>()) Loop.Guard(() => call(component));
    }
}
