/*
 * Models a rabbit whose ears are chains of three cones, in which a cone starts at the point and
 * radius where the one before it ended; a joint moved in one cone must be moved in its neighbour,
 * or the ear breaks open. The ears are written out separately because one hangs and the other
 * stands, while the bow's loop is mirrored by Twin. They form a lump of their own, with its own
 * patches and Cell, though their surface is that of the head.
 */
using static Knockabout.Toybox.Making.Shape;

namespace Knockabout.Toybox.Puppets;

public static partial class Cast
{
    /// <summary>Looks like a sweet and bites like a stapler.</summary>
    public static readonly Species Mochi = new("Mochi")
    {
        Head =
        [
            new(Surface.Plush(0xFFF1E0),
                Egg(Bone.Head, 0, 1.33f, 0, 0.325f, 0.285f, 0.29f),
                Egg(Bone.Head, 0, 1.23f, 0.05f, 0.355f, 0.190f, 0.265f),
                Egg(Bone.Head, 0, 1.195f, 0.25f, 0.125f, 0.095f, 0.085f).Soft(0.06f)),
            // One ear hangs, the other stands and has a kink.
            new(Surface.Plush(0xFFF1E0),
                Cone(Bone.EarLeft, new(0.13f, 1.57f, -0.02f), 0.06f, new(0.26f, 1.72f, -0.03f), 0.075f).Flat(0.5f),
                Cone(Bone.EarLeft, new(0.26f, 1.72f, -0.03f), 0.075f, new(0.46f, 1.62f, -0.02f), 0.10f).Flat(0.5f),
                Cone(Bone.EarLeft, new(0.46f, 1.62f, -0.02f), 0.10f, new(0.52f, 1.25f, 0.02f), 0.09f).Flat(0.45f),
                Cone(Bone.EarRight, new(-0.12f, 1.57f, -0.02f), 0.065f, new(-0.17f, 1.90f, -0.03f), 0.105f).Flat(0.5f),
                Cone(Bone.EarRight, new(-0.17f, 1.90f, -0.03f), 0.105f, new(-0.36f, 2.05f, 0.0f), 0.09f).Flat(0.5f),
                Cone(Bone.EarRight, new(-0.36f, 2.05f, 0.0f), 0.09f, new(-0.50f, 1.87f, 0.04f), 0.065f).Flat(0.5f))
            {
                // The pink lining follows the ears but lies 0.04 to 0.07 further forward and is
                // about half as thick, so that it colours the front and leaves a rim. The first
                // patch runs down the hanging stretch of the left ear; the other two follow the
                // lower two stretches of the right ear and share the joint at height 1.89. These
                // points are copied by hand, so an ear that moves needs its patches moved along.
                Patches =
                [
                    new(0xFF9FB6, Cone(default, new(0.475f, 1.58f, 0.05f), 0.045f, new(0.515f, 1.27f, 0.07f), 0.050f)),
                    new(0xFF9FB6, Cone(default, new(-0.135f, 1.66f, 0.02f), 0.034f, new(-0.170f, 1.89f, 0.03f), 0.056f)),
                    new(0xFF9FB6, Cone(default, new(-0.170f, 1.89f, 0.03f), 0.056f, new(-0.345f, 2.035f, 0.05f), 0.040f))
                ],
                Cell = 0.036f
            },
            new(Surface.Felt(0xFF6F93), Egg(Bone.Head, 0, 1.270f, 0.335f, 0.040f, 0.029f, 0.024f)) { Cell = 0.0145f }
        ],
        Face = new(Eye: new(0.140f, 1.360f), EyeSize: 0.096f, Mouth: new(0, 1.205f), MouthSize: 0.075f)
        {
            Smile = Smile.BuckTeeth, Lid = 0xF5D9C8, Pupil = new(1.12f), Blush = new(0.255f, 1.240f)
        },
        Build = new(Surface.Plush(0xFFF1E0)),
        Top = Patterns.Bare(0xFFC4D0, 0xFFF1E0, Patterns.Collar(0xFF7F9F),
            new Lump(Surface.Felt(0xFF7F9F),
                Ball(Bone.UpperTrunk, 0, 1.045f, 0.235f, 0.042f),
                Cone(Bone.UpperTrunk, new(0.02f, 1.045f, 0.235f), 0.025f, new(0.14f, 1.055f, 0.225f), 0.072f).Flat(0.5f).Soft(0.015f).Twin) { Cell = 0.024f }),
        Bottom = Patterns.Trousers(Surface.Felt(0xFF8FA8), Surface.Felt(0xFFFFFF)),
        Tail = [new(Surface.Plush(0xFFFFFF), Ball(Bone.Tail, 0, 0.60f, -0.28f, 0.12f))],
        Dyes = [(0xFFF1E0, 0x8A5A48), (0xFFFFFF, 0xFFE9C9), (0xFF9FB6, 0xFFC98F), (0xFF8FA8, 0x2FB9A6), (0xFF7F9F, 0xFFC93C), (0xFFC4D0, 0xFFE3BF), (0xF5D9C8, 0x6E4436)],
        Hat = new(new(0, 1.605f, 0.06f), 0.85f, Pitch: 8)
    };
}
