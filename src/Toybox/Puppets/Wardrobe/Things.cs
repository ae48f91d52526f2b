using System.Collections.Concurrent;
using System.Numerics;
using Knockabout.Toybox.Props;

namespace Knockabout.Toybox.Puppets;

/// <summary>Everything that can be hung on a puppet, by asset path: Puppets/Things/crown, props/jet-pack.</summary>
static class Things
{
    static readonly ConcurrentDictionary<string, Thing> found = [];

    public static IEnumerable<Thing> All => Hats.All.Concat(Spectacles.All).Concat(Luggage.All);

    public static Thing Find(string path) => found.GetOrAdd(path, static path =>
    {
        var name = Puppet.NameOf(path);
        if (IsProp(path)) return new(name, AllProps.Find(name).Slot, AllProps.Find(name).Body.Moved(-GripOf(path)));
        return All.FirstOrDefault(thing => thing.Name == name) ?? throw new KeyNotFoundException($"Nothing to wear is called {path}.");
    });

    /// <summary>Where it touches its wearer. Props have their origin on the floor, things to wear at that very point.</summary>
    public static Vector3 GripOf(string path) =>
        IsProp(path) ? AllProps.Find(Puppet.NameOf(path)).Grip : default;

    static bool IsProp(string path) => path.StartsWith("props/", StringComparison.Ordinal);
}
