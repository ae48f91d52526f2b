using static Knockabout.Toybox.Making.Shape;

namespace Knockabout.Toybox.Puppets;

public static partial class Cast
{
    /// <summary>Bows before he has done anything, for the applause can only be his.</summary>
    public static readonly Species Quiff = new("Quiff")
    {
        Head =
        [
            new(Surface.Plush(0xFFD02E),
                Egg(Bone.Head, 0, 1.35f, 0, 0.305f, 0.28f, 0.285f),
                Egg(Bone.Head, 0, 1.22f, 0.02f, 0.345f, 0.18f, 0.27f)),
            new(Surface.Plush(0xFFB01F),
                Cone(Bone.Head, new(0, 1.58f, 0.02f), 0.055f, new(0.03f, 1.83f, 0.0f), 0.075f),
                Cone(Bone.Head, new(0.03f, 1.83f, 0.0f), 0.075f, new(0.20f, 1.94f, 0.05f), 0.020f),
                Cone(Bone.Head, new(-0.03f, 1.58f, 0.0f), 0.045f, new(-0.14f, 1.74f, 0.0f), 0.058f).Soft(0.02f),
                Cone(Bone.Head, new(-0.14f, 1.74f, 0.0f), 0.058f, new(-0.11f, 1.90f, 0.05f), 0.015f).Soft(0.02f),
                Cone(Bone.Head, new(0.04f, 1.58f, 0.04f), 0.045f, new(0.18f, 1.69f, 0.05f), 0.052f).Soft(0.02f),
                Cone(Bone.Head, new(0.18f, 1.69f, 0.05f), 0.052f, new(0.31f, 1.71f, 0.08f), 0.014f).Soft(0.02f)) { Cell = 0.031f, UnderHat = true },
            new(Surface.Felt(0xFF8420),
                Egg(Bone.Head, 0, 1.262f, 0.34f, 0.175f, 0.042f, 0.185f),
                Egg(Bone.Head, 0, 1.290f, 0.27f, 0.085f, 0.055f, 0.10f).Soft(0.04f)) { Cell = 0.026f },
            new(Surface.Felt(0xDD5F10), Egg(Bone.Head, 0, 1.200f, 0.29f, 0.115f, 0.032f, 0.13f)) { Cell = 0.026f }
        ],
        Face = new(Eye: new(0.122f, 1.425f), EyeSize: 0.092f, Mouth: new(0, 1.228f), MouthSize: 0.085f)
        {
            Smile = Smile.Bill, Lid = 0xF2AE12, Droop = 0.30f, Frown = -0.12f, Brows = 1.0f, Gaze = new(0, -0.12f)
        },
        Build = new(Surface.Plush(0xFFD02E))
        {
            // Wings: a flat hand with three feathers.
            Hand =
            [
                Egg(Bone.HandLeft, 0.290f, 0.585f, 0.005f, 0.062f, 0.105f, 0.115f),
                Cone(Bone.HandLeft, new(0.295f, 0.56f, 0.05f), 0.050f, new(0.340f, 0.46f, 0.11f), 0.026f).Soft(0.02f),
                Cone(Bone.HandLeft, new(0.295f, 0.56f, 0.0f), 0.052f, new(0.360f, 0.43f, 0.01f), 0.028f).Soft(0.02f),
                Cone(Bone.HandLeft, new(0.295f, 0.57f, -0.05f), 0.050f, new(0.340f, 0.47f, -0.10f), 0.026f).Soft(0.02f)
            ]
        },
        Top = Patterns.Bare(0xFFF1B8, 0xFFD02E, Patterns.Collar(0x2D7DD2)),
        Bottom = Patterns.Trousers(Surface.Felt(0x2D7DD2), Surface.Felt(0xFFFFFF), boots: Surface.Lacquer(0xE8352F)),
        Tail =
        [
            new(Surface.Plush(0xFFD02E),
                Cone(Bone.Tail, new(0, 0.60f, -0.16f), 0.13f, new(0, 0.75f, -0.37f), 0.035f),
                Cone(Bone.Tail, new(0, 0.60f, -0.16f), 0.10f, new(0.13f, 0.68f, -0.38f), 0.025f).Twin)
        ],
        Dyes = [(0xFFD02E, 0x2E9E6B), (0xFFB01F, 0x1C7A58), (0xF2AE12, 0x1C7A58), (0xFFF1B8, 0xE9DCC4), (0x2D7DD2, 0x8A5A3C), (0xE8352F, 0xFFB01F)],
        Hat = new(new(0, 1.682f, 0.01f), 0.92f)
    };
}
