using static Knockabout.Toybox.Making.Shape;

namespace Knockabout.Toybox.Puppets;

public static partial class Cast
{
    /// <summary>Jumps first and thinks in the air, if there is time.</summary>
    public static readonly Species Plop = new("Plop")
    {
        Head =
        [
            new(Surface.Plush(0x46C455),
                Egg(Bone.Head, 0, 1.26f, 0, 0.410f, 0.225f, 0.29f),
                Ball(Bone.Head, 0.195f, 1.485f, 0.03f, 0.140f).Soft(0.04f),
                Ball(Bone.Head, -0.200f, 1.500f, 0.03f, 0.155f).Soft(0.04f))
            { Patches = [new(0xD9F5B0, new(0, 1.035f, 0.16f), new(0.48f, 0.155f, 0.34f))] }
        ],
        Face = new(Eye: new(0.195f, 1.500f), EyeSize: 0.095f, Mouth: new(0, 1.225f), MouthSize: 0.215f)
        {
            Smile = Smile.Tongue, Lid = 0x34A544, Squint = -0.20f, Odd = 1.14f, Pupil = new(0.72f), Gaze = new(0.02f, 0.08f), Blush = new(0.305f, 1.275f), Forehead = 0
        },
        Build = new(Surface.Plush(0x46C455))
        {
            Feet = 0x2FA244,
            // Three fingers with round tips.
            Hand =
            [
                Egg(Bone.HandLeft, 0.285f, 0.595f, 0.005f, 0.070f, 0.075f, 0.080f),
                Cone(Bone.HandLeft, new(0.285f, 0.57f, 0.03f), 0.030f, new(0.295f, 0.49f, 0.095f), 0.046f).Soft(0.02f),
                Cone(Bone.HandLeft, new(0.285f, 0.57f, 0.0f), 0.030f, new(0.315f, 0.465f, 0.0f), 0.046f).Soft(0.02f),
                Cone(Bone.HandLeft, new(0.285f, 0.57f, -0.03f), 0.030f, new(0.295f, 0.49f, -0.095f), 0.046f).Soft(0.02f)
            ]
        },
        Top = Patterns.Bare(0xD9F5B0, 0x46C455, Patterns.Collar(0xFFC93C)),
        Bottom = Patterns.Trousers(Surface.Felt(0x7A5BE0), Surface.Felt(0xFFC93C)),
        Dyes = [(0x46C455, 0x2E8BE6), (0x2FA244, 0x2B2F63), (0x34A544, 0x1F6CBD), (0xD9F5B0, 0xFFD98A), (0x7A5BE0, 0xFF8A3D), (0xFFC93C, 0x2B2F63)],
        Hat = new(new(0.01f, 1.635f, 0.03f), 0.92f, Roll: 3)
    };
}
