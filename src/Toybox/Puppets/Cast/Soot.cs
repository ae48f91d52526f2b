/*
 * Describes one species purely as data: lumps for head and tail, a face, a build, a top, a bottom
 * and the fit of its hat. Dressmaker sews the lumps and garments, while FaceMaker lays the face on
 * the relief of the head lumps, so moving the head means moving Eye and Mouth with it. Tail cones
 * form a chain in which each starts at the point and radius where the one before ended. The first
 * colour of a pair in Dyes must equal a colour used above it, such as 0x453A63 for the fur, or
 * that part keeps its colour when dyed.
 */
using static Knockabout.Toybox.Making.Shape;

namespace Knockabout.Toybox.Puppets;

public static partial class Cast
{
    /// <summary>Isn't angry; that is just the face.</summary>
    public static readonly Species Soot = new("Soot")
    {
        Head =
        [
            new(Surface.Plush(0x453A63),
                Egg(Bone.Head, 0, 1.325f, 0, 0.345f, 0.255f, 0.28f),
                Egg(Bone.Head, 0, 1.19f, 0.06f, 0.25f, 0.13f, 0.225f),
                Cone(Bone.Head, new(0.20f, 1.22f, 0.02f), 0.12f, new(0.43f, 1.20f, 0.0f), 0.020f).Twin,
                Cone(Bone.EarLeft, new(0.225f, 1.48f, -0.01f), 0.125f, new(0.335f, 1.745f, -0.02f), 0.044f).Flat(0.60f).Soft(0.03f),
                // The right ear has seen some fights.
                Cone(Bone.EarRight, new(-0.225f, 1.48f, -0.01f), 0.125f, new(-0.290f, 1.66f, -0.02f), 0.070f).Flat(0.55f).Soft(0.03f),
                Cone(Bone.EarRight, new(-0.290f, 1.66f, -0.02f), 0.062f, new(-0.425f, 1.625f, 0.04f), 0.040f).Flat(0.75f).Soft(0.02f))
            { Patches = [new(0xFF8FA8, Cone(default, new(0.250f, 1.560f, 0.08f), 0.058f, new(0.300f, 1.660f, 0.05f), 0.026f)), new(0xFF8FA8, Cone(default, new(-0.250f, 1.560f, 0.08f), 0.058f, new(-0.270f, 1.620f, 0.06f), 0.040f))], Cell = 0.039f },
            new(Surface.Plush(0xFFF6E5), Egg(Bone.Head, 0.060f, 1.232f, 0.265f, 0.074f, 0.052f, 0.062f).Twin) { Cell = 0.032f },
            new(Surface.Felt(0xFF8FA8), Egg(Bone.Head, 0, 1.275f, 0.318f, 0.037f, 0.026f, 0.022f)) { Cell = 0.0145f }
        ],
        Face = new(Eye: new(0.148f, 1.395f), EyeSize: 0.094f, Mouth: new(0, 1.155f), MouthSize: 0.078f)
        {
            Smile = Smile.Fang, Lid = 0x372D52, Droop = 0.40f, Frown = 0.10f, White = 0xF6E04C, Pupil = new(0.46f, 0.95f), Squint = 0.08f
        },
        Build = new(Surface.Plush(0x453A63), Girth: 0.84f) { Feet = 0xFFF6E5 },
        Top = Patterns.Bare(0x7A6A9E, 0x453A63,
            new Lump(Surface.Felt(0xE8434A),
                Egg(Bone.UpperTrunk, 0, 1.045f, 0.005f, 0.250f, 0.060f, 0.230f),
                Cone(Bone.UpperTrunk, new(-0.13f, 1.015f, 0.205f), 0.045f, new(0.13f, 1.015f, 0.205f), 0.0451f).Flat(0.6f),
                Cone(Bone.UpperTrunk, new(0, 0.985f, 0.225f), 0.120f, new(0, 0.830f, 0.275f), 0.022f).Flat(0.22f).Soft(0.02f))
            { Cell = 0.033f }) with
        {
            Trim = sewn =>
            {
                // White dots for the scarf, two on the middle line and three mirrored pairs. They
                // belong in Trim because Dressmaker hands it the relief of all the garment's
                // lumps, scarf included, whereas a badge gets the trunk alone and would end up
                // beneath the scarf. The places follow the scarf's shapes: y 0.915 lies on the
                // hanging tip, which runs from 0.985 down to 0.830. White has no entry in Dyes, so
                // the dots stay white when the scarf turns from 0xE8434A to 0x2FB98A.
                foreach (var (x, y) in new[] { (0f, 0.995f), (0f, 0.915f), (0.085f, 0.965f), (-0.085f, 0.965f), (0.15f, 1.03f), (-0.15f, 1.03f), (0.07f, 1.045f), (-0.07f, 1.045f) })
                    sewn.Oval(new(x, y), new(0.020f), 0.002f, Surface.Felt(0xFFFFFF));
            }
        },
        Bottom = Patterns.Trousers(Surface.Felt(0xFFC93C), Surface.Felt(0xE8434A)),
        Tail =
        [
            new(Surface.Plush(0x453A63),
                Cone(Bone.Tail, new(0, 0.58f, -0.18f), 0.050f, new(-0.26f, 0.46f, -0.35f), 0.054f),
                Cone(Bone.Tail, new(-0.26f, 0.46f, -0.35f), 0.054f, new(-0.50f, 0.48f, -0.38f), 0.056f).Soft(0.08f),
                Cone(Bone.Tail, new(-0.50f, 0.48f, -0.38f), 0.056f, new(-0.66f, 0.64f, -0.38f), 0.058f).Soft(0.08f),
                Cone(Bone.Tail, new(-0.66f, 0.64f, -0.38f), 0.058f, new(-0.70f, 0.88f, -0.36f), 0.058f).Soft(0.08f),
                Cone(Bone.Tail, new(-0.70f, 0.88f, -0.36f), 0.058f, new(-0.58f, 1.07f, -0.33f), 0.050f).Soft(0.08f))
            { Cell = 0.038f, Patches = [new(0xFFF6E5, Ball(default, -0.56f, 1.10f, -0.33f, 0.15f))] }
        ],
        Dyes = [(0x453A63, 0xF2A24A), (0x372D52, 0xD9812B), (0x7A6A9E, 0xFFE6BD), (0xF6E04C, 0xB8E86B), (0xFFC93C, 0x3F7FD0), (0xE8434A, 0x2FB98A)],
        Hat = new(new(0.01f, 1.575f, 0.01f), 0.82f, Roll: -5)
    };
}
