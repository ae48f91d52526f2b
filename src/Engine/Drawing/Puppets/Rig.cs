using System.Numerics;
using System.Text.Json;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Engine.Drawing;

/// <summary>Where a puppet's parts rest when it stands at the origin and looks along z. content/Puppets/Rig.json lists them; right limbs mirror the left ones.</summary>
public static class Rig
{
    public const int Count = (int)Bone.EarRight + 1;

    /// <param name="Centre">The part's own origin.</param>
    /// <param name="Joint">Where it hangs on its parent.</param>
    /// <param name="Sewn">Where a limb, which hangs down at rest, points while skin is sewn; nothing for trunk and head.</param>
    public readonly record struct Link(Bone Parent, Vector3 Centre, Vector3 Joint, Vector3 Sewn);

    sealed record Row(Bone Bone, Bone Parent, float[] Centre, float[] Joint, float[]? Sewn);

    static readonly Link[] links = Read();

    public static Link Of(Bone bone) => links[(int)bone];

    static Link[] Read()
    {
        var options = new JsonSerializerOptions(JsonSerializerDefaults.Web) { Converters = { new System.Text.Json.Serialization.JsonStringEnumConverter() } };
        var rows = AssetFiles.Json<Row[]>("Puppets/Rig", options) ?? throw new InvalidDataException("Puppets can't do without Puppets/Rig.json.");
        var read = new Link[Count];
        foreach (var row in rows)
        {
            var flip = new Vector3(-1, 1, 1);
            var link = new Link(row.Parent, new(row.Centre), new(row.Joint), row.Sewn is null ? default : Vector3.Normalize(new(row.Sewn)));
            read[(int)row.Bone.Mirror] = new(link.Parent.Mirror, link.Centre * flip, link.Joint * flip, link.Sewn * flip);
            read[(int)row.Bone] = link;
        }
        return read;
    }
}
