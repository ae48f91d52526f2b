/*
 * Maps class names without their namespace to component classes. The map is collected once, on the
 * first call of Find or All, so an assembly that is loaded later adds nothing to it.
 */
using System.Reflection;

namespace Knockabout.Engine.Scenes;

/// <summary>Finds component classes by the short names that templates use.</summary>
public static class ComponentTypes
{
    static readonly Lazy<Dictionary<string, Type>> byName = new(Collect);

    public static IEnumerable<Type> All => byName.Value.Values;

    public static Type? Find(string name) => byName.Value.GetValueOrDefault(name);

    static Dictionary<string, Type> Collect()
    {
        var found = new Dictionary<string, Type>();
        // TryAdd stands last in the condition, so that only real component classes enter the map
        // and only they can clash.
        foreach (var type in OwnAssemblies().SelectMany(a => a.GetTypes()))
            if (!type.IsAbstract && !type.IsGenericType && type.IsSubclassOf(typeof(Component)) && !found.TryAdd(type.Name, type))
                Log.Error($"Two components are called {type.Name}: templates find only the first");
        return found;
    }

    /// <summary>The program's own libraries, those included that nothing has touched yet.</summary>
    static HashSet<Assembly> OwnAssemblies()
    {
        var found = new HashSet<Assembly>();
        var queue = new Queue<Assembly>(AppDomain.CurrentDomain.GetAssemblies().Where(a => IsOwn(a.GetName())));
        // Assemblies may refer to the same library; Add is false for one already seen, which keeps
        // its references from being queued again.
        while (queue.TryDequeue(out var next))
            if (found.Add(next))
                foreach (var name in next.GetReferencedAssemblies().Where(IsOwn)) queue.Enqueue(Assembly.Load(name));
        return found;
    }

    static bool IsOwn(AssemblyName name) => name.Name!.StartsWith("Knockabout", StringComparison.Ordinal);
}
