using System.Numerics;

namespace Knockabout.Engine.Drawing;

/// <summary>Particles that rise from the surface of a mesh, wherever its bones have taken it.</summary>
public sealed partial class DrawList
{
    /// <summary>Places on one skin.</summary>
    public const int SkinPlaces = 96;

    /// <summary>Two rows for each place: where it is, and its normal with the digits of its colour.</summary>
    public List<Vector4> SkinRows { get; } = [];

    /// <param name="firstItem">The first of the meshes, each of which gets its share of the places; all hang on the same bones.</param>
    public void AddOnSkin(Effect effect, int firstItem, int meshes, in Matrix4x4 place, float time, float seed)
    {
        int firstRow = SkinRows.Count;
        for (int i = 0; i < SkinPlaces; i++)
        {
            var item = Items[firstItem + i % meshes];
            var vertices = item.Mesh.Vertices;
            AddSkinPlace(item, vertices[(int)(i * 0.618034 % 1 * vertices.Length)]);
        }
        Shows.Add(new(effect, place, time, seed, default) { FirstSkinRow = firstRow });
    }

    void AddSkinPlace(in Item item, in Vertex vertex)
    {
        Vector3 place = default, normal = default;
        for (int i = 0; i < 32; i += 8)
        {
            float weight = (vertex.Weights >> i & 255) / 255f;
            if (weight == 0) continue;
            int row = (item.FirstBone + (int)(vertex.Bones >> i & 255)) * 3;
            Vector4 x = BoneRows[row], y = BoneRows[row + 1], z = BoneRows[row + 2];
            place += weight * new Vector3(Vector4.Dot(x, new(vertex.Position, 1)), Vector4.Dot(y, new(vertex.Position, 1)), Vector4.Dot(z, new(vertex.Position, 1)));
            normal += weight * new Vector3(Vector4.Dot(x, new(vertex.Normal, 0)), Vector4.Dot(y, new(vertex.Normal, 0)), Vector4.Dot(z, new(vertex.Normal, 0)));
        }
        SkinRows.Add(new(place, 1));
        SkinRows.Add(new(Vector3.Normalize(normal), vertex.Colour.Digits));
    }
}
