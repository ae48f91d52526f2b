using System.Numerics;
using System.Xml;
using System.Xml.Linq;
using Knockabout.Engine;
using static Knockabout.Toybox.Making.Solids;

namespace Knockabout.Toybox.Arenas;

/// <summary>Makes the basic forms that arenas are built from; an element's name says which, its attributes how.</summary>
public static class Workshop
{
    static readonly Dictionary<string, Action<MeshBuilder, Attributes>> forms = new()
    {
        // Rounded box around its middle.
        ["box"] = (m, a) => m.Box(a.Vector("size"), a.Number("round", 0.05f), a.Surface),
        // Upright cylinder on its foot; bands are stripes around it, or along it when upright="yes".
        ["drum"] = (m, a) => m.Drum(a.Number("radius"), a.Number("height"), a.Number("round", 0.04f), a.Surface, a.Second, a.Count("bands", 1), a.Text("upright") == "yes", a.Count("steps", 24)),
        ["ball"] = (m, a) => m.Ball(a.Number("radius"), a.Surface, a.Count("rings", 8)),
        // Points "radius height, …" turned about the y axis; stripes run down it, bands around it.
        ["lathe"] = Lathe,
        ["pipe"] = (m, a) => m.Tube(a.Number("radius"), row => row % 2 == 0 ? a.Surface : a.Second, Curve(a.Points("path"), a.Count("smooth", 1))),
        // A shape "x y, …" or star="points outer inner" around its middle, cut from a board; with round, a thick block.
        ["cutout"] = (m, a) => m.Cutout(Outline(a), a.Number("thick", 0.05f), a.Surface, a.Number("round")),
        // Eggs "x y z radius" or "x y z radiusX radiusY radiusZ" that melt into one: clouds, trees, foam.
        ["blob"] = (m, a) => Tailor.Sew(Blob(a.Rows("eggs"), a.Number("melt", 0.05f), a.Surface) with { Cell = a.Number("cell", 0.08f) }, m),
        ["deck"] = (m, a) => m.Deck(a.Vector("size"), a),
        ["skirt"] = (m, a) => m.Skirt(a.Number("width"), a.Surface, a.Second),
        ["bunting"] = (m, a) => m.Bunting(a.Vector("from"), a.Vector("to"), a.Number("sag"), a.Count("flags")),
        // Hangs down from the origin, to the right or, with side="-1", to the left; gathered at its middle unless tied="no".
        ["curtain"] = (m, a) => m.Curtain(a.Number("width"), a.Number("height"), (int)a.Number("side", 1), a.Text("tied") != "no"),
        ["checks"] = (m, a) => m.Checks(a.Vector("size"), a.Vector("cell", new(0.5f)), a.Surface, a.Second),
        ["pool"] = (m, a) => m.Pool(a.Vector("size"), a.Number("cell", 0.4f), a.Surface, a.Second),
        // A net in the form of a stocking along "x y, …", with "half height, half depth" at each point.
        ["stocking"] = (m, a) => m.Stocking(Curve(a.Points("path"), 3), Curve(a.Points("sizes"), 3), a.Surface, a.Second),
        ["net"] = (m, a) => m.Net(a.Vector("size"), a.Number("cell", 0.3f), a.Surface)
    };

    /// <summary>Everything that an element consists of, in one piece around its own origin.</summary>
    public static MeshBuilder Make(XElement element) => Try(element, element, () => Join(element));

    static MeshBuilder Join(XElement element)
    {
        MeshBuilder all = new(), one = new();
        string? last = null;
        foreach (var (form, place) in PieceBook.Forms(element))
        {
            if (form.Name == "solid") continue;
            string looks = PieceBook.Looks(form);
            if (looks != last) one = MakeForm(form, element);
            last = looks;
            all.In(place).Add(one);
        }
        return all;
    }

    static MeshBuilder MakeForm(XElement form, XElement user) => Try(form, user, () =>
    {
        if (!forms.TryGetValue(form.Name.LocalName, out var make)) throw new FormatException("there is no such piece");
        var mesh = new MeshBuilder();
        make(mesh, new Attributes(form));
        return mesh;
    });

    /// <summary>What can't be made is a pink box, so that its author sees where.</summary>
    static MeshBuilder Try(XElement form, XElement user, Func<MeshBuilder> make)
    {
        try
        {
            return make();
        }
        catch (Exception e) when (e is FormatException or ArgumentException or IndexOutOfRangeException or OverflowException or InvalidOperationException)
        {
            var written = form.BaseUri != "" ? form : user; // the forms of a ready-made piece are copies, which lie in no file
            Log.Fault(written.BaseUri, ((IXmlLineInfo)written).LineNumber, $"<{form.Name}>: {e.Message}");
            return MakeForm(XElement.Parse("<box size='1 1 1' felt='D05CC0'/>"), user);
        }
    }

    static void Lathe(MeshBuilder mesh, Attributes a)
    {
        Vector2[] profile = [.. Curve(a.Points("profile"), a.Count("smooth", 1)).Select(p => new Vector2(p.X, p.Y))];
        int steps = a.Count("steps", 24), stripes = a.Count("stripes"), bands = a.Count("bands");
        Surface first = a.Surface, second = a.Second;
        mesh.Lathe(profile, (row, column) => (stripes > 0 ? column * stripes / steps : bands > 0 ? row * bands / (profile.Length - 1) : 0) % 2 == 0 ? first : second, steps);
    }

    static Lump Blob(float[][] eggs, float melt, Surface surface) =>
        new(surface, [.. eggs.Select(e => Shape.Egg(Bone.Hips, e[0], e[1], e[2], e[3], e[e.Length > 4 ? 4 : 3], e[e.Length > 4 ? 5 : 3]).Soft(melt))]);

    static Vector2[] Outline(Attributes a) =>
        a.Text("star") != null && a.Vector("star") is var star ? Star(Attributes.Counted("star", star.X), star.Y, star.Z) : a.FlatPoints("outline");

    /// <summary>Rounds a line of points by putting more between them.</summary>
    static Vector3[] Curve(Vector3[] points, int smooth)
    {
        if (smooth < 2) return points;
        Vector3 At(int i) => points[Math.Clamp(i, 0, points.Length - 1)];
        return [.. Enumerable.Range(0, (points.Length - 1) * smooth + 1).Select(i => Between(i / smooth, (float)(i % smooth) / smooth))];

        Vector3 Between(int i, float t)
        {
            Vector3 a = At(i - 1), b = At(i), c = At(i + 1), d = At(i + 2);
            return b + t * 0.5f * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
        }
    }
}
