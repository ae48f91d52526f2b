/*
 * Models a round, sleepy puppet with ball ears, a pale muzzle and heavy lids. The shapes are fixed
 * when the static field is set up, but Marks is a callback that sews the bags under the eyes only
 * when it is handed an Applique. Girth 1.20 gives a Breadth of 1.10 in Build, which the trunk and
 * legs follow.
 */
using static Knockabout.Toybox.Making.Shape;

namespace Knockabout.Toybox.Puppets;

public static partial class Cast
{
    /// <summary>Sleeps through every fight until someone touches the honey.</summary>
    public static readonly Species Bramble = new("Bramble")
    {
        Head =
        [
            new(Surface.Plush(0x8F6FE0),
                Egg(Bone.Head, 0, 1.32f, 0, 0.355f, 0.275f, 0.29f),
                Ball(Bone.EarLeft, 0.285f, 1.555f, -0.02f, 0.125f).Soft(0.03f).Twin)
            { Patches = [new(0xF3C6E8, new(0.290f, 1.560f, 0.100f), new(0.070f, 0.070f, 0.06f))] },
            new(Surface.Plush(0xF1E2FF), Egg(Bone.Head, 0, 1.20f, 0.21f, 0.175f, 0.12f, 0.15f)),
            new(Surface.Lacquer(0x3A2050), Egg(Bone.Head, 0, 1.265f, 0.345f, 0.055f, 0.038f, 0.030f)) { Cell = 0.017f }
        ],
        Face = new(Eye: new(0.140f, 1.395f), EyeSize: 0.086f, Mouth: new(0, 1.155f), MouthSize: 0.055f)
        {
            Smile = Smile.Open, Lid = 0x7354C6, Droop = 0.56f, Frown = -0.06f, Gaze = new(0, -0.28f),
            // Bags under the eyes.
            Marks = sewn =>
            {
                // The bags get no Twin, so the loop mirrors them by the sign of x. They sit at
                // height 1.352, just under the eyes at 1.395, and must move with them. Their
                // colour is also a key in Dyes.
                foreach (int side in new[] { -1, 1 })
                    sewn.Oval(new(side * 0.142f, 1.352f), new(0.080f, 0.068f), 0.004f, Surface.Felt(0x6A4CB8));
            }
        },
        Build = new(Surface.Plush(0x8F6FE0), Girth: 1.20f) { Feet = 0x6F50C0 },
        Top = Patterns.Bare(0xF1E2FF, 0x8F6FE0, Patterns.Collar(0x3DDC97)),
        Bottom = Patterns.Trousers(Surface.Felt(0x2FB98A), Surface.Felt(Palette.Cream)),
        Tail = [new(Surface.Plush(0x8F6FE0), Ball(Bone.Tail, 0, 0.60f, -0.29f, 0.08f))],
        Dyes = [(0x8F6FE0, 0xFFFAF0), (0x7354C6, 0x3B3350), (0x6A4CB8, 0x3B3350), (0x6F50C0, 0x3B3350), (0xF3C6E8, 0x3B3350), (0xF1E2FF, 0xFFFFFF), (0x2FB98A, 0x5FA83A)],
        Hat = new(new(0, 1.595f, 0.01f), 0.92f)
    };
}
