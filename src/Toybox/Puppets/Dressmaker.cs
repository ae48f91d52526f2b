using System.Numerics;

namespace Knockabout.Toybox.Puppets;

/// <summary>Sews heads and dressed bodies from their patterns.</summary>
public static class Dressmaker
{
    public static Mesh SewHead(Species species, (uint, uint)[] dyes, bool coarse = false, bool hat = false)
    {
        MeshBuilder mesh = new();
        // No hair where the face will be sewn on.
        Face face = species.Face;
        static Patch Bare(Vector2 middle, float width, float height) => new(0, new(middle, 0.25f), new(width, height, 0.3f));
        Patch[] shaved =
        [
            Bare(face.Eye, face.EyeSize, face.EyeSize * 1.2f),
            Bare(face.Mouth, face.MouthSize * 1.05f, face.MouthSize * 0.6f),
            .. face.Blush is { } blush ? [Bare(blush, 0.05f, 0.035f)] : Array.Empty<Patch>()
        ];
        foreach (Lump lump in species.Head.Where(lump => !(hat && lump.UnderHat))) Tailor.Sew(lump with { Shaved = shaved }, mesh, coarse);
        return mesh.Dye(dyes).BuildToy();
    }

    /// <summary>Clothes for an upper or lower body, the bare skin around them, and what hangs on it.</summary>
    public static Mesh SewBody(Build build, Garment garment, Lump[] tail, (uint, uint)[] dyes, bool coarse = false)
    {
        MeshBuilder mesh = new();
        Lump[] lumps = garment.Cut(build);
        if (garment.Badge is { } badge)
        {
            lumps[0] = lumps[0] with { Shaved = [new(0, new(0, 0.845f, 0.25f), new(0.155f, 0.135f, 0.3f))] };
            badge(Front(lumps[0]));
        }
        garment.Trim?.Invoke(Front(lumps));
        foreach (Lump lump in lumps.Concat(tail)) Tailor.Sew(lump, mesh, coarse);
        return mesh.Dye(dyes).BuildToy();

        Applique Front(params Lump[] ground) =>
            new(new Relief(ground), (point, normal, surface) => Tailor.OnTop(lumps[0], point, normal, surface), mesh, coarse);
    }
}
