/*
 * Builds a name for a puppet's part from whatever sets it apart, and looks the model up by it.
 * Only a new name gets a new model, whose mesh is asked of MeshStore under that same name. So
 * whatever alters the mesh must alter the name too, or different parts would share one model.
 */
using System.Collections.Concurrent;

namespace Knockabout.Toybox.Puppets;

/// <summary>All parts of all puppets by what they are; each is made at first use and then shared.</summary>
static class Wardrobe
{
    /// <summary>
    /// Two threads may both build a model for a new name, but both get the one that was stored.
    /// </summary>
    static readonly ConcurrentDictionary<string, Model> made = [];

    public static Model Head(Species species, bool isUnderHat, bool isDyed, bool isCoarse) =>
        Get($"head-{species.Name}{(isUnderHat ? "-hat" : "")}", isDyed, isCoarse, () => Dressmaker.SewHead(species, Dyes(species, isDyed), isCoarse, isUnderHat));

    public static Model Face(Species species, Mood mood, bool isDyed, bool isCoarse) =>
        Get($"face-{species.Name}-{mood}", isDyed, isCoarse, () => FaceMaker.Make(species, mood, Dyes(species, isDyed), isCoarse));

    /// <param name="cut">Whose own top it is, or the name of an outfit.</param>
    public static Model Top(Species wearer, string cut, bool isDyed, bool isCoarse) =>
        Get($"top-{cut}-{wearer.Name}", isDyed, isCoarse, () => Dressmaker.SewBody(wearer.Build, Clothes(cut).Top, [], Dyes(wearer, isDyed), isCoarse));

    /// <summary>
    /// The tail comes from the wearer, even when the cut is another's.
    /// </summary>
    public static Model Bottom(Species wearer, string cut, bool isDyed, bool isCoarse) =>
        Get($"bottom-{cut}-{wearer.Name}", isDyed, isCoarse, () => Dressmaker.SewBody(wearer.Build, Clothes(cut).Bottom, wearer.Tail, Dyes(wearer, isDyed), isCoarse));

    static Model Get(string name, bool isDyed, bool isCoarse, Func<Mesh> sew)
    {
        // With all flags set, a head ends in "-hat-dyed-coarse".
        var full = $"{name}{(isDyed ? "-dyed" : "")}{(isCoarse ? "-coarse" : "")}";
        return made.GetOrAdd(full, _ => new Model(() => MeshStore.Get(full, sew), full));
    }

    static (uint, uint)[] Dyes(Species species, bool isDyed) => isDyed ? species.Dyes : [];

    static (Garment Top, Garment Bottom) Clothes(string cut)
    {
        // Outfits come first, so one named like a species would hide that species' clothes.
        if (Outfits.All.FirstOrDefault(o => o.Name == cut) is { } outfit) return (outfit.Top, outfit.Bottom);
        var species = Cast.Find(cut);
        return (species.Top, species.Bottom);
    }
}
