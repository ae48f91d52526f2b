/*
 * Models a ghost under a bed sheet, using one shared surface for the head, the skin and the skirt
 * so that they look like a single cloth. The head is split into two lumps, of which just the upper
 * one, with the bent tip, is marked UnderHat. Hand replaces the default mitten with two cones for
 * the left side, and Build.Arm mirrors them.
 */
using static Knockabout.Toybox.Making.Shape;

namespace Knockabout.Toybox.Puppets;

public static partial class Cast
{
    /// <summary>
    /// Has to stay above Linen: static fields are set in the order they are written, and Linen
    /// would otherwise read an unset surface.
    /// </summary>
    static readonly Surface sheet = Surface.Felt(0xF6F4FF);
    /// <summary>
    /// Needed before Linen for the same reason. Both heights lie above the skirt's hem at 0.17.
    /// </summary>
    static readonly Patch[] stripes = [Stripe(0x9FD8F5, 0.315f), Stripe(0xFFB3C4, 0.235f)];

    /// <summary>Haunts by daylight only, because of the dark.</summary>
    public static readonly Species Linen = new("Linen")
    {
        Head =
        [
            new(sheet,
                Egg(Bone.Head, 0, 1.34f, 0, 0.325f, 0.300f, 0.29f),
                Egg(Bone.Head, 0, 1.16f, 0.01f, 0.345f, 0.13f, 0.29f).Soft(0.08f)) { Cell = 0.042f },
            new(sheet,
                Egg(Bone.Head, 0, 1.46f, -0.01f, 0.255f, 0.178f, 0.222f),
                Cone(Bone.Head, new(0, 1.55f, 0), 0.130f, new(0.055f, 1.765f, -0.02f), 0.040f).Soft(0.12f),
                Cone(Bone.Head, new(0.055f, 1.765f, -0.02f), 0.040f, new(0.165f, 1.745f, -0.02f), 0.022f).Soft(0.03f)) { Cell = 0.042f, UnderHat = true }
        ],
        Face = new(Eye: new(0.120f, 1.385f), EyeSize: 0.088f, Mouth: new(0, 1.215f), MouthSize: 0.045f)
        {
            Smile = Smile.Open, White = 0x2A1B33, Lid = 0xDCD6F5, Frown = -0.5f, Brows = 0.95f, Squint = 0.05f, Gaze = new(0.05f, 0.05f), Blush = new(0.225f, 1.270f)
        },
        Build = new(sheet)
        {
            Feet = 0xFF8FA8,
            // Corners of the sheet instead of hands.
            Hand =
            [
                Cone(Bone.HandLeft, new(0.280f, 0.68f, 0), 0.070f, new(0.295f, 0.56f, 0.02f), 0.105f).Flat(0.8f),
                Cone(Bone.HandLeft, new(0.295f, 0.56f, 0.02f), 0.090f, new(0.370f, 0.42f, 0.05f), 0.020f).Flat(0.7f).Soft(0.03f)
            ]
        },
        Top = Patterns.Bare(0xE3DCFF, 0xA994E8, Patterns.Collar(0xB9A4F5)),
        Bottom = Patterns.Bell(sheet, hem: 0.17f, wide: 0.25f, belt: Surface.Felt(0xB9A4F5), folds: 9, pattern: stripes),
        Dyes = [(0xF6F4FF, 0x5A4FA3), (0xE3DCFF, 0xFFD76A), (0xDCD6F5, 0x463C86), (0x9FD8F5, 0xFFD76A), (0xFFB3C4, 0xFFD76A), (0x2A1B33, 0xFFF3B0)],
        Hat = new(new(0, 1.640f, 0), 0.88f)
    };

    /// <summary>
    /// The box measures 1 in width and depth, far more than the puppet, so only its height of 0.026
    /// limits the colour and the band runs all the way round.
    /// </summary>
    static Patch Stripe(uint rgb, float height) => new(rgb, Box(default, 0, height, 0, 1, 0.026f, 1, 0.01f));
}
