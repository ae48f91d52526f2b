using static Knockabout.Toybox.Making.Shape;

namespace Knockabout.Toybox.Puppets;

public static partial class Cast
{
    /// <summary>Is afraid of mice, balloons and Tuesdays.</summary>
    public static readonly Species Tuba = new("Tuba")
    {
        Head =
        [
            new(Surface.Plush(0xFF93A6),
                Egg(Bone.Head, 0, 1.34f, 0, 0.315f, 0.285f, 0.28f),
                Egg(Bone.Head, 0, 1.20f, 0.04f, 0.27f, 0.15f, 0.24f),
                // The trunk swings to the side and leaves room for the mouth.
                Cone(Bone.Head, new(0, 1.29f, 0.22f), 0.110f, new(-0.04f, 1.17f, 0.46f), 0.086f).Soft(0.06f),
                Cone(Bone.Head, new(-0.04f, 1.17f, 0.46f), 0.086f, new(-0.20f, 1.07f, 0.54f), 0.076f).Soft(0.02f),
                Cone(Bone.Head, new(-0.20f, 1.07f, 0.54f), 0.076f, new(-0.37f, 1.12f, 0.53f), 0.070f).Soft(0.02f),
                Cone(Bone.Head, new(-0.37f, 1.12f, 0.53f), 0.070f, new(-0.42f, 1.28f, 0.52f), 0.080f).Soft(0.02f)) { Cell = 0.036f },
            new(Surface.Plush(0xFF93A6),
                Egg(Bone.EarLeft, 0.50f, 1.40f, -0.05f, 0.255f, 0.245f, 0.060f).Twin,
                Egg(Bone.EarLeft, 0.44f, 1.20f, -0.05f, 0.170f, 0.170f, 0.055f).Soft(0.06f).Twin)
            { Patches = [new(0xFFD3D6, new(0.51f, 1.39f, 0.02f), new(0.185f, 0.180f, 0.06f)), new(0xFFD3D6, new(0.455f, 1.22f, 0.02f), new(0.115f, 0.120f, 0.06f))] }
        ],
        Face = new(Eye: new(0.125f, 1.420f), EyeSize: 0.082f, Mouth: new(0.125f, 1.130f), MouthSize: 0.052f)
        {
            Smile = Smile.Pout, Lid = 0xEE7A92, Droop = 0.12f, Frown = -0.42f, Brows = 1.05f, Pupil = new(0.8f), Gaze = new(0.10f, -0.05f)
        },
        Build = new(Surface.Plush(0xFF93A6), Girth: 1.20f) { Feet = 0xEE7A92 },
        Top = Patterns.Bare(0xFFD3D6, 0xFF93A6, Patterns.Collar(0xFFC93C)),
        Bottom = Patterns.Trousers(Surface.Felt(0x1FA6A0), Surface.Felt(0xFFC93C)),
        Tail = [new(Surface.Plush(0xFF93A6), Cone(Bone.Tail, new(0, 0.66f, -0.24f), 0.028f, new(0.05f, 0.46f, -0.38f), 0.045f)) { Cell = 0.032f }],
        Dyes = [(0xFF93A6, 0x5FC9C4), (0xEE7A92, 0x36A3A0), (0xFFD3D6, 0xFFE7B0), (0x1FA6A0, 0xFF7F6E)],
        Hat = new(new(0, 1.615f, 0), 0.90f)
    };
}
