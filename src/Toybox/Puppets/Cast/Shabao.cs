using static Knockabout.Toybox.Making.Shape;

namespace Knockabout.Toybox.Puppets;

public static partial class Cast
{
    /// <summary>Only wants to play; nobody has ever stayed to find out.</summary>
    public static readonly Species Shabao = new("Shabao")
    {
        // A hammerhead: the eyes sit at the ends of the hammer.
        Head =
        [
            new(Surface.Plush(0x5F8FC0),
                Egg(Bone.Head, 0, 1.29f, 0, 0.315f, 0.275f, 0.28f),
                Cone(Bone.Head, new(-0.41f, 1.455f, 0.05f), 0.125f, new(0.41f, 1.455f, 0.05f), 0.1251f).Soft(0.07f),
                Cone(Bone.Head, new(0.02f, 1.54f, -0.02f), 0.14f, new(0.13f, 1.86f, -0.10f), 0.045f).Flat(1).Soft(0.05f))
            { Patches = [new(0xFFFFFF, new(0, 1.08f, 0.18f), new(0.33f, 0.235f, 0.33f))] }
        ],
        Face = new(Eye: new(0.402f, 1.460f), EyeSize: 0.079f, Mouth: new(0, 1.200f), MouthSize: 0.190f)
        {
            Smile = Smile.Teeth, Lid = 0x47729F, Squint = 0.22f, Pupil = new(0.85f), Gaze = new(0, -0.02f)
        },
        Build = new(Surface.Plush(0x5F8FC0))
        {
            Feet = 0x47729F,
            // Pointed flippers.
            Hand =
            [
                Egg(Bone.HandLeft, 0.285f, 0.60f, 0.005f, 0.068f, 0.085f, 0.095f),
                Cone(Bone.HandLeft, new(0.285f, 0.58f, 0.0f), 0.080f, new(0.355f, 0.42f, -0.03f), 0.022f).Soft(0.03f)
            ]
        },
        Top = Patterns.Bare(0xFFFFFF, 0x5F8FC0, Patterns.Collar(0xFF8A3D)),
        Bottom = Patterns.Trousers(Surface.Felt(0xFF8A3D), Surface.Felt(0xFFFFFF)),
        Tail =
        [
            new(Surface.Plush(0x5F8FC0),
                Cone(Bone.Tail, new(0, 0.60f, -0.16f), 0.12f, new(0.02f, 0.50f, -0.36f), 0.05f),
                Cone(Bone.Tail, new(0.02f, 0.50f, -0.35f), 0.06f, new(0.25f, 0.60f, -0.40f), 0.025f).Soft(0.03f),
                Cone(Bone.Tail, new(0.02f, 0.50f, -0.35f), 0.06f, new(-0.22f, 0.60f, -0.40f), 0.025f).Soft(0.03f)) { Cell = 0.034f }
        ],
        Dyes = [(0x5F8FC0, 0xFF7F6E), (0x47729F, 0xD6524A), (0xFF8A3D, 0x2FB9C6)],
        Hat = new(new(-0.20f, 1.575f, 0.03f), 0.72f, Roll: 10)
    };
}
