using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using static Knockabout.Engine.Scenes.Place;

namespace Knockabout.Engine.Scenes;

/// <summary>
/// The ready-made pieces of content/Arenas/Pieces.xml, and where an element's copies stand, z towards the audience. These attributes place any element:
/// at="x y z", turn="degrees about y, z, x" and scale; copies="n" with step="x y z", around="degrees about y" or
/// wheel="degrees about z"; or copies with scatter="width height depth", which spreads them from near to far, with
/// fan (how much wider when far), grow (how much larger when far) and vary (how much larger by chance).
/// </summary>
public static class PieceBook
{
    static readonly string[] placing = ["at", "turn", "scale", "copies", "step", "around", "wheel", "scatter", "fan", "grow", "vary"];

    static readonly Dictionary<string, XElement> pieces = Read();

    /// <summary>The basic forms that an element consists of, each with its place.</summary>
    public static IEnumerable<(XElement Form, Matrix4x4 Place)> Forms(XElement element)
    {
        if (pieces.TryGetValue(element.Name.LocalName, out var piece))
            foreach (var form in Inside(Fill(piece, element))) yield return form;
        else if (element.Name != "group") yield return (element, Matrix4x4.Identity);
        foreach (var form in Inside(element)) yield return form;
    }

    public static IEnumerable<Matrix4x4> Places(XElement element)
    {
        Attributes a = new(element);
        Matrix4x4 place = Matrix4x4.CreateScale(a.Vector("scale", Vector3.One)) * Turned(a.Degrees("turn")) * Matrix4x4.CreateTranslation(a.Vector("at"));
        int copies = a.Count("copies", 1);
        if (copies == 1) return [place];
        if (a.Text("scatter") != null) return Scatter(a, place, copies);
        Vector3 step = a.Vector("step");
        float around = a.Number("around"), wheel = a.Number("wheel");
        return Enumerable.Range(0, copies).Select(i => place * Matrix4x4.CreateTranslation(step * i) * Turn(around * i, wheel * i));
    }

    /// <summary>How many elements one stands for: copies of copies grow beyond all measure.</summary>
    public static double Count(XElement element) =>
        Math.Max(1, float.TryParse(element.Attribute("copies")?.Value, CultureInfo.InvariantCulture, out float copies) ? copies : 1) * (1 + element.Elements().Sum(Count));

    /// <summary>An element's name and looks without its place: equal ones share their mesh.</summary>
    public static string Looks(XElement element) =>
        element.Name + string.Concat(element.Attributes().Where(a => !placing.Contains(a.Name.LocalName)).Select(a => $" {a}")) + string.Concat(element.Elements());

    static Dictionary<string, XElement> Read() =>
        (Templates.RootOf("Arenas/Pieces")?.Elements() ?? []).ToDictionary(p => p.Name.LocalName);

    static IEnumerable<(XElement, Matrix4x4)> Inside(XElement element) =>
        from child in element.Elements() from place in Places(child) from form in Forms(child) select (form.Form, form.Place * place);

    /// <summary>Copies a piece and puts the attributes of its use, or else its own, where it says $name.</summary>
    static XElement Fill(XElement piece, XElement use)
    {
        XElement copy = new(piece);
        foreach (XAttribute own in piece.Attributes())
            foreach (XAttribute attribute in copy.Descendants().Attributes().Where(a => a.Value.Contains('$')))
                attribute.Value = attribute.Value.Replace("$" + own.Name, use.Attribute(own.Name)?.Value ?? own.Value);
        return copy;
    }

    static IEnumerable<Matrix4x4> Scatter(Attributes a, Matrix4x4 place, int copies)
    {
        Random random = new(copies);
        Vector3 area = a.Vector("scatter");
        float fan = a.Number("fan"), grow = a.Number("grow"), vary = a.Number("vary");
        for (int i = 0; i < copies; i++)
        {
            float far = (float)i / copies, depth = far * far * area.Z;
            float x = (i * 0.618f % 1 * 2 - 1) * (area.X + depth * fan);
            float size = 1 + random.NextSingle() * vary + depth * grow;
            float y = -random.NextSingle() * area.Y;
            yield return Scale(size) * Turn(random.NextSingle() * 50 - 25) * place * Move(x, y, -depth);
        }
    }

    static Matrix4x4 Turned(Vector3 degrees) => Turn(degrees.X, degrees.Y, degrees.Z);
}
