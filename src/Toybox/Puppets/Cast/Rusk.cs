/*
 * Models a fox with cheek tufts, a pointed muzzle, a scarf and a big curling tail. Cheeks and ears
 * are mirrored by Twin, while the scarf's knot and two ends hang on one side only and are passed
 * to Patterns.Bare as a lump in place of a collar. The tail is a chain of five cones, each taking
 * over the end point and radius of the last, so a joint has to be changed in both its cones. The
 * nose reaches 0.408 + 0.036 = 0.444, just past the muzzle's 0.36 + 0.058 = 0.418, and must move
 * with it.
 */
using static Knockabout.Toybox.Making.Shape;

namespace Knockabout.Toybox.Puppets;

public static partial class Cast
{
    /// <summary>Always has a plan, and the plan is always to run off with your hat.</summary>
    public static readonly Species Rusk = new("Rusk")
    {
        Head =
        [
            new(Surface.Plush(0xF57F2A),
                Egg(Bone.Head, 0, 1.34f, 0, 0.325f, 0.275f, 0.28f),
                Egg(Bone.Head, 0, 1.22f, 0.03f, 0.31f, 0.17f, 0.25f),
                Cone(Bone.Head, new(0.16f, 1.25f, 0.03f), 0.15f, new(0.45f, 1.22f, 0.0f), 0.026f).Twin,
                Cone(Bone.Head, new(0, 1.265f, 0.16f), 0.135f, new(0, 1.255f, 0.36f), 0.058f).Soft(0.07f),
                Cone(Bone.EarLeft, new(0.200f, 1.51f, -0.01f), 0.135f, new(0.330f, 1.835f, -0.02f), 0.050f).Flat(0.62f).Soft(0.03f).Twin)
            {
                // Patches colour the fur where they overlap it and add no shape. The first two
                // give cream cheeks and chin. The dark one is centred at height 1.93, above the
                // ear's end at 1.835 + 0.050 = 1.885, so just its lower part catches the tip. The
                // last is a slim cone set forward of the ear, which lines its front and is
                // mirrored by Twin. The dark colour is also that of the feet, and one pair in Dyes
                // names it for both.
                Patches =
                [
                    new(Palette.Cream, new(0.22f, 1.12f, 0.10f), new(0.30f, 0.150f, 0.42f)),
                    new(Palette.Cream, new(0, 1.08f, 0.25f), new(0.24f, 0.165f, 0.40f)),
                    new(0x5A2E2A, new(0.35f, 1.93f, 0), new(0.16f, 0.165f, 0.3f)),
                    new(Palette.Cream, Cone(default, new(0.225f, 1.590f, 0.09f), 0.054f, new(0.268f, 1.680f, 0.06f), 0.022f).Twin)
                ],
                Cell = 0.042f
            },
            new(Surface.Lacquer(0x3A2030), Egg(Bone.Head, 0, 1.300f, 0.408f, 0.054f, 0.040f, 0.036f)) { Cell = 0.017f }
        ],
        Face = new(Eye: new(0.135f, 1.415f), EyeSize: 0.088f, Mouth: new(0.01f, 1.185f), MouthSize: 0.095f)
        {
            Smile = Smile.Smirk, Lid = 0xD9651A, Droop = 0.24f, Frown = 0.10f, Brows = 0.82f, Gaze = new(0.13f, 0), Squint = 0.06f
        },
        Build = new(Surface.Plush(0xF57F2A)) { Feet = 0x5A2E2A },
        Top = Patterns.Bare(Palette.Cream, 0xF57F2A,
            new Lump(Surface.Felt(0x1FB377),
                Egg(Bone.UpperTrunk, 0, 1.03f, 0.005f, 0.27f, 0.070f, 0.245f),
                Egg(Bone.UpperTrunk, 0.14f, 1.00f, 0.215f, 0.062f, 0.058f, 0.055f).Soft(0.015f),
                Cone(Bone.UpperTrunk, new(0.13f, 0.98f, 0.235f), 0.040f, new(0.075f, 0.76f, 0.285f), 0.066f).Flat(0.42f).Soft(0.012f),
                Cone(Bone.UpperTrunk, new(0.16f, 0.98f, 0.225f), 0.040f, new(0.27f, 0.80f, 0.225f), 0.062f).Flat(0.42f).Soft(0.012f))
            { Cell = 0.039f, Patches = [new(0xE9F7C8, new(0.17f, 0.70f, 0.27f), new(0.30f, 0.085f, 0.3f))] }),
        Bottom = Patterns.Trousers(Surface.Felt(0x2C6FC0), Surface.Felt(0x8A5230)),
        // Low and wide, so that sky shows between tail and arm.
        Tail =
        [
            new(Surface.Plush(0xF57F2A),
                Cone(Bone.Tail, new(0.04f, 0.54f, -0.18f), 0.065f, new(0.28f, 0.34f, -0.32f), 0.095f),
                Cone(Bone.Tail, new(0.28f, 0.34f, -0.32f), 0.095f, new(0.52f, 0.34f, -0.36f), 0.135f).Soft(0.08f),
                Cone(Bone.Tail, new(0.52f, 0.34f, -0.36f), 0.135f, new(0.68f, 0.50f, -0.36f), 0.145f).Soft(0.08f),
                Cone(Bone.Tail, new(0.68f, 0.50f, -0.36f), 0.145f, new(0.69f, 0.74f, -0.35f), 0.080f).Soft(0.08f),
                Cone(Bone.Tail, new(0.69f, 0.74f, -0.35f), 0.080f, new(0.61f, 0.92f, -0.34f), 0.018f).Soft(0.04f))
            { Patches = [new(Palette.Cream, Ball(default, 0.68f, 0.88f, -0.34f, 0.24f))], Cell = 0.048f }
        ],
        Dyes = [(0xF57F2A, 0xEAF2FF), (0xFFF6E5, 0xFFFFFF), (0x5A2E2A, 0x8FA6D6), (0xD9651A, 0xB9CBEF), (0x1FB377, 0xE8434A), (0x2C6FC0, 0x5A4FB5)],
        Hat = new(new(0, 1.605f, 0.02f), 0.88f)
    };
}
