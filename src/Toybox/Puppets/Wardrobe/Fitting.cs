using System.Collections.Concurrent;
using System.Numerics;

namespace Knockabout.Toybox.Puppets;

/// <summary>Finds the place of each thing on each puppet.</summary>
public static class Fitting
{
    /// <summary>Where a head asks for another place than its slot gives.</summary>
    static readonly Dictionary<(Thing, Species), Fit> exceptions = new()
    {
        [(Hats.Headphones, Cast.Plop)] = new(new(0, 1.600f, 0), 1.12f),
        [(Hats.Headphones, Cast.Shabao)] = new(new(0, 1.590f, 0.02f), 1.25f),
        [(Hats.Headphones, Cast.Melba)] = new(new(0, 1.700f, 0), 1.04f)
    };

    /// <summary>How far from the middle glasses expect an eye, how much more shows, and half the bridge between the rims.</summary>
    const float UsualEye = 0.135f, Noticed = 0.02f, Bridge = 0.012f;

    static readonly ConcurrentDictionary<(Thing, Species), Fit> found = [];
    static readonly ConcurrentDictionary<(Thing, Species), Model> widened = [];

    public static Fit Of(Thing thing, Species species) =>
        found.GetOrAdd((thing, species), static pair => exceptions.TryGetValue(pair, out var own) ? own : Find(pair.Item1, pair.Item2));

    /// <summary>The thing itself, wider where eyes are far apart: the halves of glasses move out, and their bridge grows.</summary>
    public static Model BodyOf(Thing thing, Species species)
    {
        float apart = species.Face.Eye.X / Of(thing, species).Scale - UsualEye;
        return thing.Slot != Slot.Eyes || apart < Noticed ? thing.Body : widened.GetOrAdd((thing, species), _ => new Model(() => Widen(thing.Body.Mesh, apart), thing.Name));
    }

    static Mesh Widen(Mesh mesh, float apart)
    {
        var vertices = mesh.Vertices.ToArray();
        foreach (var piece in Pieces(mesh))
        {
            if (HangsBetweenEyes([.. piece.Select(i => vertices[i].Position)])) continue;
            foreach (int i in piece) vertices[i].Position.X += Math.Clamp(vertices[i].Position.X / Bridge, -1, 1) * apart;
        }
        return new Mesh(vertices, [.. mesh.Indices]);
    }

    /// <summary>Such as a false nose: it is no wider between eyes that are far apart.</summary>
    static bool HangsBetweenEyes(Vector3[] piece) =>
        piece.Min(p => p.X) < -Bridge && piece.Max(p => p.X) > Bridge && piece.Max(p => MathF.Abs(p.X)) < UsualEye * 1.5f && piece.Min(p => p.Y) < -UsualEye / 2;

    /// <summary>The vertices of all that hangs together.</summary>
    static IEnumerable<IEnumerable<int>> Pieces(Mesh mesh)
    {
        int[] leader = [.. Enumerable.Range(0, mesh.Vertices.Length)];
        int Find(int i)
        {
            while (leader[i] != i) i = leader[i] = leader[leader[i]];
            return i;
        }
        for (int i = 0; i < mesh.Indices.Length; i++) leader[Find(mesh.Indices[i])] = Find(mesh.Indices[i - i % 3]);
        return Enumerable.Range(0, leader.Length).GroupBy(Find);
    }

    public static Bone BoneOf(Slot slot, bool left) => slot switch
    {
        Slot.Back => Bone.UpperTrunk,
        Slot.Foot => left ? Bone.FootLeft : Bone.FootRight,
        Slot.Hand => left ? Bone.HandLeft : Bone.HandRight,
        _ => Bone.Head
    };

    static Fit Find(Thing thing, Species species)
    {
        Face face = species.Face;
        Relief front = new(species.Head);
        float Front(float x, float y) => front.At(new(x, y)).Place.Z;
        switch (thing.Slot)
        {
            case Slot.Hat:
                return species.Hat;
            case Slot.WholeHead:
                return new(species.Hat.Offset with { X = 0, Z = 0 });
            case Slot.Eyes:
                float depth = MathF.Max(Front(face.Eye.X, face.Eye.Y), Front(0, face.Eye.Y));
                return new(new(0, face.Eye.Y, depth + 0.025f), Math.Clamp(face.Eye.X / UsualEye, 0.9f, 1.3f));
            case Slot.Nose:
                Vector2 lip = face.Mouth + new Vector2(0, face.MouthSize * 0.3f + 0.03f);
                return new(new(lip, Front(lip.X, lip.Y) + 0.01f));
            case Slot.Back:
                return new(new(0, 0.90f, -0.185f * species.Build.Girth));
            case Slot.Foot:
                return new(Dummy.Centre(Bone.FootLeft) with { Y = 0 }, 1.4f);
            default:
                return new(new(0.285f, 0.58f, 0), Pitch: 15, Roll: -thing.Lean);
        }
    }
}
