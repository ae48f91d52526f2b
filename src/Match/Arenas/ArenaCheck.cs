using System.Numerics;
using System.Xml;
using System.Xml.Linq;
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Navigation;
using Knockabout.Engine.Scenes;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Match.Arenas;

/// <summary>Names what is wrong in the arenas of all maps: pieces that can't be made, places without ground, and those that robots can't reach.</summary>
public static class ArenaCheck
{
    const float Reach = 12, Eyes = 0.4f, Near = 1;

    static readonly Lazy<HashSet<string>> known = new(() =>
        [.. Directory.GetFiles(Path.Combine(AssetFiles.Folder, "Arenas"), "*.xml").SelectMany(file => AttributesIn(Path.GetFileNameWithoutExtension(file))).Select(attribute => attribute.Name.LocalName)]);

    /// <summary>A line for each fault.</summary>
    public static IReadOnlyList<string> Run()
    {
        List<string> faults = [];
        void Note(string line, bool isError) => faults.Add(line);
        Log.Written += Note; // whoever reads the file says what is wrong in it
        foreach (var maps in SceneStaticData.Instance.Data.GroupBy(scene => ArenaOf(scene.mapID)))
            if (maps.Key is not { } name) continue; // the check of the tables misses that scene
            else if (Templates.RootOf($"Arenas/{name}") is null) faults.Add($"Scenes/{maps.First().mapID}.xml: there is no arena {name}, or it can't be read");
            else faults.AddRange(Misspelt(name).Concat(FaultsOf(new Arena(name)).Select(fault => $"Arenas/{name}.xml: {fault}")));
        Log.Written -= Note;
        return faults;
    }

    /// <summary>Attributes are passed over that nobody asks for. The game's own arenas use all that there are.</summary>
    static IEnumerable<string> Misspelt(string name) =>
        from attribute in AttributesIn(name)
        where !known.Value.Contains(attribute.Name.LocalName)
        select $"Arenas/{name}.xml:{((IXmlLineInfo)attribute).LineNumber}: <{attribute.Parent!.Name}>: nobody reads {attribute.Name}";

    static IEnumerable<XAttribute> AttributesIn(string name) => Templates.RootOf($"Arenas/{name}")?.DescendantsAndSelf().Attributes() ?? [];

    /// <summary>Tells places as they stand in the file, where z counts towards the audience.</summary>
    public static List<string> FaultsOf(Arena arena)
    {
        AssetFiles.Load<ISceneryMaker>("Arenas")?.Make(arena.Pieces, arena.Movers, arena.Light.ShadowArea).AddTo(new DrawList { Waits = true }, [.. arena.Movers.Select(mover => mover.Home)]);
        if (arena.Spawns.Length == 0) return ["nobody can begin there: <spawns> is missing"];

        var ways = new WalkGrid();
        ways.Measure([.. arena.Solids.Select(solid => new Block(solid.Form, solid.Size, PlaceOf(solid)))], Reach);
        List<string> faults = [.. arena.Movers.Where(IsOutOfOrder).Select(mover => $"the keys of the mover {mover.Name} don't follow each other in time")];
        faults.AddRange(arena.Movers.Where(mover => mover.Carries != 0 && !mover.Home.IsIdentity).Select(mover => $"the mover {mover.Name} carries places and has a place itself: give that to what is in it"));
        foreach (var place in arena.Spawns.Concat(arena.Teams).Concat(arena.Props))
            if (FaultAt(place, arena, ways) is { } fault) faults.Add(FormattableString.Invariant($"{place.X} {place.Y} {0 - place.Z}: {fault}"));
        return faults;
    }

    static bool IsOutOfOrder(Mover mover) => mover.Keys.Zip(mover.Keys.Skip(1)).Any(keys => keys.Second.Time < keys.First.Time);

    static string? FaultAt(Vector3 place, Arena arena, WalkGrid ways)
    {
        if (!arena.Solids.Exists(solid => Carries(solid, place))) return "there is no ground";
        if (arena.Solids.Exists(solid => solid.Mover is null && Holds(solid, place + Vector3.UnitY * Eyes))) return "something solid stands there";
        return arena.Props.Contains(place) || IsReached(place, arena.Spawns[0], ways) ? null : "robots find no way there"; // a box may be a reward for climbers
    }

    /// <summary>A way that ends before a gap leads as near as possible.</summary>
    static bool IsReached(Vector3 place, Vector3 from, WalkGrid ways)
    {
        List<Corner> path = [];
        return ways.FindPath(from + Vector3.UnitY * Eyes, place + Vector3.UnitY * Eyes, Areas.All, path) && Vector3.Distance(path[^1].Place, place) < Near;
    }

    static string? ArenaOf(string map) => Templates.RootOf($"Scenes/{map}")?.Descendants("ArenaStage").FirstOrDefault()?.Attribute("arena")?.Value;

    /// <summary>A ray from a little above goes down into it.</summary>
    static bool Carries(Solid solid, Vector3 place)
    {
        for (float down = -0.1f; down < 0.8f; down += 0.02f)
            if (Holds(solid, place - Vector3.UnitY * down)) return true;
        return false;
    }

    static bool Holds(Solid solid, Vector3 place)
    {
        Matrix4x4.Invert(PlaceOf(solid), out var inverse);
        var half = solid.Form == Form.Box ? solid.Size / 2 : new Vector3(solid.Size.X, solid.Size.Y / 2, solid.Size.X);
        var inside = Vector3.Abs(Vector3.Transform(place, inverse));
        return inside.X <= half.X && inside.Y <= half.Y && inside.Z <= half.Z;
    }

    static Matrix4x4 PlaceOf(Solid solid) => solid.Place * (solid.Mover?.Home ?? Matrix4x4.Identity);
}
