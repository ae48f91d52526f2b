using System.Collections.Concurrent;
using System.Numerics;
using Knockabout.Toybox.Props;
using static Knockabout.Engine.Scenes.Place;

namespace Knockabout.Toybox.Puppets;

/// <summary>Everything that can be hung on a puppet, by asset path: Puppets/Things/crown, props/jet-pack.</summary>
static class Things
{
    static readonly ConcurrentDictionary<string, Thing> found = [];

    public static IEnumerable<Thing> All => Hats.All.Concat(Spectacles.All).Concat(Luggage.All);

    public static Thing Find(string path) => found.GetOrAdd(path, static path =>
    {
        var name = Puppet.NameOf(path);
        if (path.StartsWith("props/", StringComparison.Ordinal)) return Wearable(AllProps.Find(name));
        return All.FirstOrDefault(thing => thing.Name == name) ?? throw new KeyNotFoundException($"Nothing to wear is called {path}.");
    });

    /// <summary>Props stand on the floor; worn ones have their origin where they touch the wearer.</summary>
    static Thing Wearable(Prop prop) =>
        new(prop.Name, prop.Slot, prop.Grips.Length == 0 ? prop.Body : prop.Body.Moved(-prop.Grips[0]));
}
