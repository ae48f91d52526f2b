/*
 * Models a slice of toast with a pat of melting butter. A rounded box makes the slice and a
 * flattened cone lying across its top makes the crown; 0.185 times 0.70 is 0.1295, which keeps the
 * crown level with the box's depth of 0.130. The butter sits just in front of that, at 0.132 and
 * beyond.
 */
using static Knockabout.Toybox.Making.Shape;

namespace Knockabout.Toybox.Puppets;

public static partial class Cast
{
    /// <summary>Has been jumpy ever since the toaster.</summary>
    public static readonly Species Melba = new("Melba")
    {
        Head =
        [
            new(Surface.Plush(0xC98243),
                Box(Bone.Head, 0, 1.315f, 0, 0.315f, 0.275f, 0.130f, 0.09f),
                Cone(Bone.Head, new(-0.205f, 1.540f, 0), 0.185f, new(0.205f, 1.540f, 0), 0.1851f).Flat(0.70f).Soft(0.02f))
            {
                // The crumb repeats the box and the crown at a smaller size, leaving a crust about
                // 0.055 wide. Depth 1 and Flat(6) carry the colour through to the back, so
                // resizing the slice means resizing both patches.
                Patches =
                [
                    new(0xFBE3B0, Box(default, 0, 1.320f, 0, 0.258f, 0.222f, 1, 0.05f)),
                    new(0xFBE3B0, Cone(default, new(-0.205f, 1.540f, 0), 0.128f, new(0.205f, 1.540f, 0), 0.1281f).Flat(6))
                ],
                Cell = 0.036f
            },
            new(Surface.Lacquer(0xFFE25A),
                Box(Bone.Head, 0.015f, 1.625f, 0.132f, 0.085f, 0.055f, 0.030f, 0.018f),
                Cone(Bone.Head, new(0.055f, 1.58f, 0.135f), 0.022f, new(0.055f, 1.525f, 0.137f), 0.024f).Soft(0.02f)) { Cell = 0.024f }
        ],
        Face = new(Eye: new(0.130f, 1.400f), EyeSize: 0.096f, Mouth: new(0, 1.215f), MouthSize: 0.100f)
        {
            Smile = Smile.Wobble, Lid = 0xE2AE6A, Pupil = new(0.52f), Odd = 1.18f, Squint = 0.02f, Frown = -0.30f, Brows = 1.1f
        },
        Build = new(Surface.Plush(0xD8965A)) { Feet = 0xA8622E },
        Top = Patterns.Bare(0xFBE3B0, 0xC98243, Patterns.Collar(0xFF6B5E)),
        Bottom = Patterns.Trousers(Surface.Felt(0x4AA8E0), Surface.Felt(0xFFF6E5)),
        Dyes = [(0xC98243, 0x5E3A34), (0xFBE3B0, 0xB98252), (0xE2AE6A, 0x7A4B38), (0xD8965A, 0x7A4B38), (0xA8622E, 0x4A2C2A), (0x4AA8E0, 0xFF8A3D)],
        Hat = new(new(0, 1.715f, 0), 0.85f)
    };
}
