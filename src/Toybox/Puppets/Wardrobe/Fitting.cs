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

    static readonly ConcurrentDictionary<(Thing, Species), Fit> found = [];

    public static Fit Of(Thing thing, Species species) =>
        found.GetOrAdd((thing, species), static pair => exceptions.TryGetValue(pair, out var own) ? own : Find(pair.Item1.Slot, pair.Item2));

    public static Bone BoneOf(Slot slot, bool left) => slot switch
    {
        Slot.Back => Bone.UpperTrunk,
        Slot.Foot => left ? Bone.FootLeft : Bone.FootRight,
        Slot.Hand => left ? Bone.HandLeft : Bone.HandRight,
        _ => Bone.Head
    };

    static Fit Find(Slot slot, Species species)
    {
        Face face = species.Face;
        Relief front = new(species.Head);
        float Front(float x, float y) => front.At(new(x, y)).Place.Z;
        switch (slot)
        {
            case Slot.Hat:
                return species.Hat;
            case Slot.WholeHead:
                return new(species.Hat.Offset with { X = 0, Z = 0 });
            case Slot.Eyes:
                float depth = MathF.Max(Front(face.Eye.X, face.Eye.Y), Front(0, face.Eye.Y));
                return new(new(0, face.Eye.Y, depth + 0.025f), Math.Clamp(face.Eye.X / 0.135f, 0.9f, 1.3f));
            case Slot.Nose:
                Vector2 lip = face.Mouth + new Vector2(0, face.MouthSize * 0.3f + 0.03f);
                return new(new(lip, Front(lip.X, lip.Y) + 0.01f));
            case Slot.Back:
                return new(new(0, 0.90f, -0.185f * species.Build.Girth));
            case Slot.Foot:
                return new(Dummy.Centre(Bone.FootLeft) with { Y = 0 }, 1.4f);
            default:
                return new(new(0.285f, 0.58f, 0), Pitch: 15, Roll: -40);
        }
    }
}
