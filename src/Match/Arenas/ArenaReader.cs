using System.Numerics;
using System.Xml;
using System.Xml.Linq;
using Knockabout.Engine;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using static Knockabout.Engine.Scenes.Place;

namespace Knockabout.Match.Arenas;

/// <summary>
/// Fills an arena from its file. Elements that it doesn't know are pieces to see. The files count z towards the audience,
/// the game away from it: whatever leaves this class is turned.
/// </summary>
sealed class ArenaReader(Arena arena, string path)
{
    /// <summary>The game's own have up to 150, copies included.</summary>
    const int MostElements = 5000;

    /// <summary>Metres. Physics stops for everybody where one thing is larger than it can reckon with, or has no size.</summary>
    const float Largest = 1000;

    /// <summary>Metres around which corners are darkened. A place is worked out for each fifth of a metre, and the game's own have up to 14.</summary>
    const float FarthestShadows = 50;

    public void Read(XElement file)
    {
        double all = 0;
        foreach (var element in file.Elements())
            if (all + PieceBook.Count(element) is <= MostElements and var sum)
            {
                all = sum;
                Read(element, Matrix4x4.Identity, null);
            }
            else Fault(element, $"copies can be {MostElements} at most in an arena, with those inside each other");
    }

    /// <param name="parent">The place of the group around it, in the file's own directions.</param>
    void Read(XElement element, in Matrix4x4 parent, Mover? mover)
    {
        try
        {
            var a = new Attributes(element);
            if (!ReadPlaces(element, a)) ReadThing(element, a, parent, mover);
        }
        catch (Exception e) when (e is FormatException or IndexOutOfRangeException or ArgumentException)
        {
            Fault(element, e.Message);
        }
    }

    void Fault(XElement element, string reason) => Log.Fault(path + ".xml", ((IXmlLineInfo)element).LineNumber, $"<{element.Name}>: {reason}");

    bool ReadPlaces(XElement element, Attributes a)
    {
        switch (element.Name.LocalName)
        {
            case "camera":
                arena.Camera = new View(AcrossZ(a.Vector("eye")), AcrossZ(a.Vector("target")), a.Number("angle"));
                return true;
            case "light": arena.Light = ReadLight(a); return true;
            case "spawns": arena.Spawns = Points(a); return true;
            case "teams": arena.Teams = Points(a); return true;
            case "props": arena.Props = Points(a); return true;
            case "throws" or "power": return true; // make/SpawnPoints.cs takes them into the list of places
            case "kickoff": arena.KickOff = AcrossZ(a.Vector("at")); return true;
            case "goal": arena.Goals.Add(new((int)a.Number("team"), AcrossZ(a.Vector("at")), a.Vector("size"))); return true;
            case "dead": arena.DeadZones.Add(ReadZone(a)); return true;
            case "push": arena.Pushes.Add(ReadZone(a)); return true;
            case "warning": arena.Warnings.Add(new(a.Text("sound") ?? "", AcrossZ(a.Vector("at")), a.Number("width", 2), ReadTiming(a))); return true;
            default: return false;
        }
    }

    void ReadThing(XElement element, Attributes a, in Matrix4x4 parent, Mover? mover)
    {
        switch (element.Name.LocalName)
        {
            case "effect": arena.Ambiences.Add(new(a.Text("use") ?? "", AcrossZ(PieceBook.Places(element).First() * parent), mover, ReadTiming(a))); break;
            case "volume": arena.Volumes.Add(new(a.Text("tag") ?? "", ReadSize(a), AcrossZ(PieceBook.Places(element).First() * parent), mover)); break;
            case "mover": ReadMover(element, a, parent); break;
            case "group":
                foreach (var place in PieceBook.Places(element))
                    foreach (var child in element.Elements()) Read(child, place * parent, mover);
                break;
            default:
                foreach (var place in PieceBook.Places(element)) AddPiece(element, place * parent, mover);
                break;
        }
    }

    void ReadMover(XElement element, Attributes a, in Matrix4x4 parent)
    {
        Mover.Key[] keys = [.. element.Elements("key").Select(k => ReadKey(new Attributes(k)))];
        var mover = new Mover(a.Text("name") ?? "", AcrossZ(PieceBook.Places(element).First() * parent), keys, a.Text("even") == "yes")
        {
            Hinge = a.Vector("hinge"), Hides = a.Pair("hides", default), Tag = a.Text("tag") ?? "", IsGround = a.Text("ground") == "yes", Carries = (int)a.Number("carries"),
        };
        if (!(mover.Home.Translation.Length() < Largest && float.IsFinite(mover.Home.GetDeterminant()))) throw new FormatException("it is too far away or too large");
        arena.Movers.Add(mover);
        foreach (var child in element.Elements())
            if (child.Name != "key") Read(child, Matrix4x4.Identity, mover);
    }

    /// <summary>With z the other way round, turns about y and x go the other way, too.</summary>
    static Mover.Key ReadKey(Attributes a) => new(a.Number("time"), AcrossZ(a.Vector("at")), a.Degrees("turn") * new Vector3(-1, 1, -1));

    void AddPiece(XElement element, in Matrix4x4 place, Mover? mover)
    {
        foreach (var (form, inside) in PieceBook.Forms(element))
            if (SolidOf(new Attributes(form), form.Name.LocalName, inside * place, mover) is { } solid) arena.Solids.Add(solid);
        arena.Pieces.Add(new(Dyed(element), AcrossZ(place), mover)); // only what could be read to its end: nothing would be seen of any piece
    }

    /// <summary>A side's things are blue for its own players and red for their rivals, like the players themselves: else half of them would take the other goal for their own.</summary>
    static XElement Dyed(XElement element)
    {
        if (!element.Attributes().Any(a => a.Value is "team1" or "team2")) return element;
        var own = HumanData.currentPlayerTeamID == (int)Camp.Red ? "team2" : "team1";
        var dyed = new XElement(element);
        foreach (var colour in dyed.Attributes().Where(a => a.Value is "team1" or "team2")) colour.Value = colour.Value == own ? "2F9BF0" : "FF5A4F";
        return dyed;
    }

    /// <summary>Decks are solid, and whatever says solid="yes".</summary>
    static Solid? SolidOf(Attributes a, string form, in Matrix4x4 place, Mover? mover)
    {
        if (a.Text("solid") != "yes" && form is not ("deck" or "solid")) return null;
        var size = a.Vector("size");
        float radius = a.Number("radius"), height = a.Number("height");
        var (kind, measure, up) = form switch
        {
            "deck" => (Form.Box, size with { Y = 0.6f }, -0.3f),
            "drum" when height > radius * 2 => (Form.Capsule, new(radius, height + radius, 0), (height - radius) / 2), // from below the floor: feet would be caught under a round edge
            "drum" => (Form.Box, new(radius * 1.78f, height, radius * 1.78f), height / 2),
            _ when radius == 0 => (Form.Box, size, 0),
            _ => (height == 0 ? Form.Ball : Form.Capsule, new Vector3(radius, height, 0), 0f),
        };
        Matrix4x4.Decompose(place, out var scale, out var turn, out _);
        var middle = Vector3.Transform(new(0, up, 0), place);
        var turned = AcrossZ(Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(middle));
        var whole = measure * scale;
        float least = kind switch { Form.Ball => whole.X, Form.Capsule => MathF.Min(whole.X, whole.Y), _ => MathF.Min(whole.X, MathF.Min(whole.Y, whole.Z)) };
        if (!(least > 0 && whole.Length() + middle.Length() < Largest)) throw new FormatException("nothing solid is that small, that large or that far away");
        float slip = a.Number("slip");
        if (slip is not (>= 0 and <= 1)) throw new FormatException("slip goes from 0 to 1"); // ground that pushes keeps physics busy for ever
        return new(kind, whole, turned, mover, slip, a.Number("bounce")) { IsUnholdable = a.Text("hold") == "no" };
    }

    static Vector3 ReadSize(Attributes a) =>
        a.Vector("size") is { X: > 0, Y: > 0, Z: > 0 } size ? size : throw new FormatException("it has no size");

    static Zone ReadZone(Attributes a) => new(a.Text("name") ?? "", AcrossZ(a.Vector("at")), a.Vector("size"), AcrossZ(a.Vector("speed")), ReadTiming(a));

    static Timing ReadTiming(Attributes a) => new(a.Number("from"), a.Number("to"), a.Number("period"));

    static Vector3[] Points(Attributes a) => [.. a.PointsInside().Select(AcrossZ)];

    static Light ReadLight(Attributes a)
    {
        Light usual = new();
        var shadows = a.Four("shadows", usual.ShadowArea);
        if (shadows.W is not (> 0 and <= FarthestShadows)) throw new FormatException($"shadows reach {FarthestShadows} m at most");
        return new()
        {
            ToSun = Vector3.Normalize(AcrossZ(a.Vector("toSun", AcrossZ(usual.ToSun)))), Sun = a.Vector("sun", usual.Sun),
            SkyFill = a.Vector("skyFill", usual.SkyFill), GroundFill = a.Vector("groundFill", usual.GroundFill), Rim = a.Vector("rim", usual.Rim),
            Zenith = a.Vector("zenith", usual.Zenith), Horizon = a.Vector("horizon", usual.Horizon), Below = a.Vector("below", usual.Below),
            Fog = a.Pair("fog", usual.Fog), Blur = a.Pair("blur", usual.Blur), ShadowArea = shadows * new Vector4(1, 1, -1, 1),
            Bokeh = a.Number("bokeh"), Exposure = a.Number("exposure", usual.Exposure),
        };
    }
}
