/*
 * Models a stout, horned puppet as one static value: head lumps, face, build, clothes, tail, dyes
 * and the hat's place. Paired parts such as ears and horns are written for the left side and
 * mirrored by Twin, while Ring strings cones into the loop below the nostrils. Girth acts through
 * Build, where Breadth becomes (1 + 1.34) / 2 = 1.17, so the belly grows more in depth than in
 * width. Dyes pairs colours used above it with others, so a colour changed above must be changed
 * there too.
 */
using System.Numerics;
using static Knockabout.Toybox.Making.Shape;

namespace Knockabout.Toybox.Puppets;

public static partial class Cast
{
    /// <summary>Says sorry before each punch, and again after it.</summary>
    public static readonly Species Adun = new("Adun")
    {
        Head =
        [
            new(Surface.Plush(0x9C5C38),
                Egg(Bone.Head, 0, 1.32f, 0, 0.345f, 0.27f, 0.29f),
                Cone(Bone.EarLeft, new(0.27f, 1.38f, -0.02f), 0.055f, new(0.53f, 1.27f, 0), 0.085f).Flat(0.5f).Soft(0.03f).Twin)
            { Patches = [new(0xF0B7A0, Cone(default, new(0.42f, 1.315f, 0.05f), 0.038f, new(0.535f, 1.27f, 0.05f), 0.050f).Twin)] },
            new(Surface.Plush(0x5E3324),
                Egg(Bone.Head, 0, 1.585f, 0.07f, 0.13f, 0.065f, 0.12f),
                Ball(Bone.Head, 0.07f, 1.565f, 0.17f, 0.060f).Soft(0.03f),
                Ball(Bone.Head, -0.05f, 1.550f, 0.19f, 0.068f).Soft(0.03f)) { Cell = 0.038f, UnderHat = true },
            new(Surface.Plush(0xF6D7B5), Egg(Bone.Head, 0, 1.175f, 0.18f, 0.255f, 0.145f, 0.19f)) { Cell = 0.048f },
            new(Surface.Paint(0xFFF3DC),
                Cone(Bone.Head, new(0.20f, 1.50f, 0), 0.085f, new(0.43f, 1.56f, 0.01f), 0.075f).Twin,
                Cone(Bone.Head, new(0.43f, 1.56f, 0.01f), 0.075f, new(0.51f, 1.78f, 0.04f), 0.034f).Soft(0.03f).Twin) { Cell = 0.036f },
            new(Surface.Lacquer(0x5E3324), Egg(Bone.Head, 0.085f, 1.250f, 0.342f, 0.029f, 0.021f, 0.018f).Twin) { Cell = 0.015f },
            new(Surface.Lacquer(0xFFC93C), Ring(new(0, 1.205f, 0.384f), 0.050f, 0.0145f)) { Cell = 0.015f }
        ],
        Face = new(Eye: new(0.130f, 1.405f), EyeSize: 0.074f, Mouth: new(0, 1.105f), MouthSize: 0.080f)
        {
            Smile = Smile.Wobble, Lid = 0x85492B, Droop = 0.16f, Frown = -0.38f, Brows = 1.0f, Gaze = new(0, 0.05f)
        },
        Build = new(Surface.Plush(0x9C5C38), Girth: 1.34f) { Feet = 0x5E3324 },
        Top = Patterns.Bare(0xEBC299, 0x9C5C38, Patterns.Collar(0xE5483F)),
        Bottom = Patterns.Trousers(Surface.Felt(0xE5483F), Surface.Felt(0xFFC93C)),
        Tail = [new(Surface.Plush(0x5E3324), Cone(Bone.Tail, new(0, 0.66f, -0.24f), 0.03f, new(0.05f, 0.46f, -0.38f), 0.06f)) { Cell = 0.032f }],
        Dyes = [(0x9C5C38, 0xFFB3C4), (0x85492B, 0xF08FA6), (0x5E3324, 0xE8657F), (0xF0B7A0, 0xFFF1E6), (0xF6D7B5, 0xFFF1E6), (0xEBC299, 0xFFF1E6), (0xE5483F, 0x3FBF8F)],
        Hat = new(new(0, 1.610f, 0.04f), 0.85f)
    };

    /// <summary>
    /// Lies upright and faces front, because only x and y vary around the centre. The radius runs
    /// to the middle of the tube: 0.050 with a thickness of 0.0145 reaches about 0.0645 outwards.
    /// </summary>
    static Shape[] Ring(Vector3 centre, float radius, float thickness)
    {
        // Cone i runs from At(i) to At(i + 1) in steps of 36 degrees, so neighbours share an end
        // and the last, ending at At(10), closes the loop. Another count must replace both tens.
        Vector3 At(int i) => centre + new Vector3(Solids.Around(i * MathF.Tau / 10) * radius, 0);
        return [.. Enumerable.Range(0, 10).Select(i => Cone(Bone.Head, At(i), thickness, At(i + 1), thickness * 1.001f).Soft(0.004f))];
    }
}
