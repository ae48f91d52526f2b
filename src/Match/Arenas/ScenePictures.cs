/*
 * Registers loaders that turn scene XML into portraits, so that screens can ask for an arena or
 * fight picture by name. Register must run before such a name is asked for; each request then goes
 * through Picture, which finds the scene and names a cache path by its digest. Compose is handed
 * over as a callback that reads the XML again and fills a draw list with scenery, puppets, toys
 * and effects. No scene objects are created, and the static fields are only read.
 */
using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Match.Arenas;

/// <summary>
/// Pictures of arenas and fights for the screens, taken from the scenes that one looks at them with: arena-yard is
/// content/Scenes/fight-yard.xml. They are read without the scene tree, since workers set them up.
/// </summary>
public static class ScenePictures
{
    const int Width = 960, Height = 540;
    const string Arenas = "arena-";

    /// <summary>Posters in the shop's window, which shows them from close by: they are painted in twice the size.</summary>
    static readonly string[] posters = ["wardrobe", "bramble", "chests"];

    /// <summary>Seconds at which a blow looks best, and after which snow is everywhere.</summary>
    const float Moment = 0.12f, Settled = 10;

    /// <summary>
    /// Picture name to scene file. Two names may share a scene: "shows/dressed" and "wardrobe" do,
    /// but only the latter is a poster, so they come out at 960x540 and 1920x1080.
    /// </summary>
    static readonly Dictionary<string, string> scenes = new()
    {
        ["match-scene"] = "fight-sky", ["lobby-stage"] = "lobby-stage", ["shows/dressed"] = "wardrobe", ["wardrobe"] = "wardrobe", ["bramble"] = "bramble", ["props"] = "props", ["chests"] = "chests",
    };

    public static void Register()
    {
        // The loader gets the name with its prefix still on, hence the slice: "arena-yard" becomes
        // "fight-yard".
        AssetFiles.Register<Portrait>(Arenas, name => Picture(name, "fight-" + name[Arenas.Length..]));
        foreach (var (name, scene) in scenes) AssetFiles.Register<Portrait>(name, _ => Picture(name, scene));
    }

    static Portrait? Picture(string name, string scene)
    {
        if (!AssetFiles.Exists("Scenes/" + scene, ".xml")) return null;
        int size = posters.Contains(name) ? 2 : 1;
        return new(size * Width, size * Height, () => Compose(scene), Path.Combine(BuildCache.Folder("pictures", typeof(ScenePictures).Assembly), $"{name}-{Digest(scene):x8}")) { HasSky = true };
    }

    /// <summary>An arena that has changed gets a new picture.</summary>
    static uint Digest(string scene)
    {
        // Parsing drops the white space between elements, so indenting a scene anew keeps its
        // digest, while the arena's text counts letter by letter.
        var file = Read(scene);
        uint digest = 0;
        foreach (var text in new[] { file.ToString(), AssetFiles.Text("Arenas/" + ArenaOf(file), ".xml") ?? "" })
            foreach (char letter in text) digest = digest * 31 + letter;
        // Overflow just wraps round in 32 bits. The letters "ab" alone would give 97 * 31 + 98 =
        // 3105, which ends the file name as 00000c21.
        return digest;
    }

    static XElement Read(string scene) => XElement.Parse(AssetFiles.Text("Scenes/" + scene, ".xml") ?? "<object/>");

    static string ArenaOf(XElement scene) => scene.Element("ArenaLook") is { } look ? Text(look, "arena") : "";

    static Portrait.Scene Compose(string scene)
    {
        var file = Read(scene);
        var list = new DrawList { Waits = true };
        var look = file.Element("ArenaLook") ?? throw new InvalidDataException($"{scene} has no arena");
        var arena = new Arena(Text(look, "arena"));
        // Moving parts are frozen at the look's "time", or at 0 without one.
        Matrix4x4[] movers = [.. arena.Movers.Select(mover => mover.At(Number(look, "time")))];
        AssetFiles.Load<ISceneryMaker>("Arenas")?.Make(arena.Pieces, arena.Movers, arena.Light.ShadowArea).AddTo(list, movers);
        // Only objects directly under the root are drawn, not those nested in them.
        foreach (var thing in file.Elements("object")) Add(list, thing, PlaceOf(thing));
        return new(list, arena.Camera, arena.Light);
    }

    static void Add(DrawList list, XElement thing, in Matrix4x4 place)
    {
        if (thing.Element("PuppetView") is { } puppet) AddPuppet(list, puppet, place);
        if (thing.Element("ToyView") is { } toy) AddToy(list, toy, place);
        if (thing.Element("EffectView") is { } effect && AssetFiles.Load<Effect>("Effects/" + Text(effect, "effect")) is { } particles)
            list.Add(particles, place, particles.Loops ? Settled : Moment);
    }

    static void AddToy(DrawList list, XElement view, in Matrix4x4 place)
    {
        if (AssetFiles.Load<Toy>(Text(view, "toy")) is not { } toy) return;
        toy.AddTo(list, place, Number(view, "open"), Text(view, "loaded") == "true");
        // The gun point is in the toy's own space, so its translation comes first and the toy's
        // place second; swapped, the fire would ignore the toy's turn.
        if (Text(view, "burning") == "true" && toy.Fire is { } fire) list.Add(fire, Matrix4x4.CreateTranslation(toy.GunPoint) * place, Moment);
    }

    static void AddPuppet(DrawList list, XElement view, in Matrix4x4 place)
    {
        WornThing[] things = [.. Text(view, "wears").Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(path => new WornThing(path))];
        var pose = PoseBook.Find(Text(view, "pose", "Stand")).Make();
        // The pose carries the puppet's place in the scene, since AddTo takes no matrix for it.
        pose.Squash = place;
        AssetFiles.Load<IPuppetMaker>("Puppets")?.Make(PuppetLook.Of(Text(view, "puppet", "Rusk")) with { Things = things })
            .AddTo(list, pose, Enum.Parse<Mood>(Text(view, "mood", "Normal")));
    }

    static Matrix4x4 PlaceOf(XElement thing) =>
        Turns.Place(Vector(Text(thing, "at", "0 0 0")), Turns.FromAngles(Vector(Text(thing, "turn", "0 0 0"))), Vector3.One);

    static Vector3 Vector(string text) => new(Values.Numbers(text, 3));

    /// <summary>
    /// The fallback is for a missing attribute only; one that is there but empty stays empty.
    /// </summary>
    static string Text(XElement element, string name, string otherwise = "") => element.Attribute(name)?.Value ?? otherwise;

    /// <summary>
    /// Scenes write decimals with a point, whatever the machine's language. Text that is no number
    /// throws.
    /// </summary>
    static float Number(XElement element, string name) => float.Parse(Text(element, name, "0"), CultureInfo.InvariantCulture);
}
