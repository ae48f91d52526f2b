/*
 * Models a cactus in a flower pot. Eight upright cones, 45 degrees apart on a slightly flattened
 * circle, merge into a ribbed head, and five petals circle the ball at the flower's heart. The
 * cactus arms hang on the ear bones and are written out for both sides, without Twin, because they
 * differ in height and thickness. The pot is the Bell pattern plus a rim lump whose patch colours
 * the earth. Marks calls Thorn for the prickles once it is given an Applique.
 */
using static Knockabout.Toybox.Making.Shape;

namespace Knockabout.Toybox.Puppets;

public static partial class Cast
{
    /// <summary>Only wants a hug. Nobody has ever asked for a second one.</summary>
    public static readonly Species Hugs = new("Hugs")
    {
        Head =
        [
            new(Surface.Plush(0x2FA37C),
            [
                .. Enumerable.Range(0, 8).Select(i => Solids.Around(i * MathF.PI / 4)).Select(rib =>
                    Cone(Bone.Head, new(rib.X * 0.160f, 1.20f, rib.Y * 0.145f), 0.160f, new(rib.X * 0.125f, 1.50f, rib.Y * 0.110f), 0.150f).Soft(0.018f)),
                Cone(Bone.EarLeft, new(0.24f, 1.30f, 0), 0.085f, new(0.475f, 1.32f, 0), 0.082f).Soft(0.03f),
                Cone(Bone.EarLeft, new(0.475f, 1.32f, 0), 0.082f, new(0.490f, 1.60f, 0), 0.078f).Soft(0.02f),
                Cone(Bone.EarRight, new(-0.24f, 1.42f, 0), 0.075f, new(-0.430f, 1.42f, 0), 0.072f).Soft(0.03f),
                Cone(Bone.EarRight, new(-0.430f, 1.42f, 0), 0.072f, new(-0.440f, 1.56f, 0), 0.068f).Soft(0.02f)
            ]),
            new(Surface.Felt(0xFF6FA0),
            [
                .. Enumerable.Range(0, 5).Select(i => Solids.Around(i * MathF.Tau / 5 + 0.3f)).Select(petal =>
                    Egg(Bone.Head, -0.07f + petal.X * 0.082f, 1.695f + petal.Y * 0.082f, 0.07f, 0.066f, 0.066f, 0.036f).Soft(0.012f))
            ]) { Cell = 0.030f, UnderHat = true },
            new(Surface.Felt(0xFFD23F), Ball(Bone.Head, -0.07f, 1.695f, 0.095f, 0.050f)) { Cell = 0.024f, UnderHat = true }
        ],
        Face = new(Eye: new(0.125f, 1.400f), EyeSize: 0.086f, Mouth: new(0, 1.240f), MouthSize: 0.090f)
        {
            Smile = Smile.Open, Lid = 0x24866A, Frown = -0.25f, Brows = 1.0f, Pupil = new(1.15f), Blush = new(0.215f, 1.285f),
            Marks = sewn =>
            {
                // The pairs are x and height on the front of the head, in the same measure as Eye
                // and Mouth. They are placed by hand around the eyes at 1.400 and the mouth at
                // 1.240, so moving the face means checking them again.
                foreach (var (x, y) in new[] { (0f, 1.53f), (0.13f, 1.55f), (-0.12f, 1.56f), (0.25f, 1.42f), (-0.25f, 1.40f), (0.23f, 1.16f), (-0.23f, 1.17f), (0.07f, 1.10f), (-0.09f, 1.11f) })
                    Thorn(sewn, x, y);
            }
        },
        Build = new(Surface.Plush(0x2FA37C), Girth: 0.96f),
        Top = Patterns.Bare(0xA6E3B8, 0x2FA37C, Patterns.Collar(0xFF6FA0)),
        // A flower pot, with earth around the waist.
        Bottom = Patterns.Bell(Surface.Felt(0xD9703F), hem: 0.30f, wide: 0.215f, boots: Surface.Felt(0xB4552C), more:
            new Lump(Surface.Felt(0xE58350), Cone(Bone.Hips, new(0, 0.56f, 0), 0.318f, new(0, 0.72f, 0), 0.326f))
            { From = 0.585f, To = 0.695f, Patches = [new(0x6B4030, new(0, 0.72f, 0), new(0.285f, 0.06f, 0.285f))] }),
        Dyes = [(0x2FA37C, 0xE8C35A), (0x24866A, 0xC79B34), (0xA6E3B8, 0xFFF0BF), (0xD9703F, 0x4C8FD9), (0xE58350, 0x6FB0F0), (0xB4552C, 0x3A6FB0), (0xFF6FA0, 0xFF6B4A)],
        Hat = new(new(0, 1.645f, 0), 0.92f)
    };

    /// <summary>
    /// Sews a small V whose point is at (x, y) and whose arms rise 0.024 while spreading 0.017 to
    /// either side. From (0, 1.53) they end at (0.017, 1.554) and (-0.017, 1.554).
    /// </summary>
    static void Thorn(Applique sewn, float x, float y)
    {
        // Dyes has no pair for this colour, unlike the green of the skin around it.
        Surface white = Surface.Felt(0xFFF6E5);
        sewn.Stitch(0.008f, white, new(x, y), new(x + 0.017f, y + 0.024f));
        sewn.Stitch(0.008f, white, new(x, y), new(x - 0.017f, y + 0.024f));
    }
}
