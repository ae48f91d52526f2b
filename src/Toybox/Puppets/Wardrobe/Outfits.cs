/*
 * Puts together whole sets of clothes: each Outfit joins its own name, the name of a Thing, a top
 * from Shirt and a bottom from Trousers or Coat. The Thing is given as text, which equals the name
 * in Hats, Luggage or Spectacles, so both must change together. Tops and bottoms take callbacks
 * that sew flat decoration in x and height, and lumps tied to bones for collars, bows and the
 * like. Lumps shaped for a left limb use Twin to serve the right one too.
 */
using System.Numerics;
using static Knockabout.Toybox.Puppets.Patterns;
using static Knockabout.Toybox.Making.Shape;

namespace Knockabout.Toybox.Puppets;

public static class Outfits
{
    /// <summary>
    /// Plain rgb numbers, so each use picks its own material: Yellow is paint on the raincoat and
    /// felt on the knight.
    /// </summary>
    const uint White = 0xFFFFFF, Navy = 0x2F4A9E, Red = 0xE8434A, Yellow = 0xFFC526, Steel = 0xA9C8F0;

    public static readonly Outfit Sailor = new("sailor", "diving-mask",
        Shirt(Surface.Felt(White), 0.72f, sewn =>
            {
                // An anchor.
                Surface blue = Surface.Felt(Navy);
                sewn.Thread(0.018f, blue, new(0, 0.835f), new(0, 0.715f));
                sewn.Thread(0.018f, blue, new(-0.034f, 0.805f), new(0.034f, 0.805f));
                // Nine points from 200 to 340 degrees put the fifth at 270, the lowest: 0.780 -
                // 0.065 = 0.715, just where the shank ends.
                sewn.Thread(0.018f, blue, Arc(9, Vector2.Zero with { Y = 0.780f }, 0.065f, 200, 340));
            },
            [Ring(Navy, 0.755f, 0.271f)],
            new Lump(Surface.Felt(Navy),
                Egg(Bone.UpperTrunk, 0, 1.035f, 0, 0.265f, 0.060f, 0.235f),
                Cone(Bone.UpperTrunk, new(0.135f, 1.01f, 0.175f), 0.062f, new(0.015f, 0.925f, 0.235f), 0.030f).Flat(0.5f).Twin,
                Cone(Bone.UpperTrunk, new(-0.13f, 1.00f, -0.185f), 0.060f, new(0.13f, 1.00f, -0.185f), 0.0601f).Flat(0.4f),
                Cone(Bone.UpperTrunk, new(-0.13f, 0.90f, -0.215f), 0.060f, new(0.13f, 0.90f, -0.215f), 0.0601f).Flat(0.4f)) { Cell = 0.036f },
            new Lump(Surface.Felt(Red),
                Ball(Bone.UpperTrunk, 0, 0.930f, 0.255f, 0.038f),
                Cone(Bone.UpperTrunk, new(0.01f, 0.92f, 0.255f), 0.020f, new(0.060f, 0.870f, 0.270f), 0.030f).Flat(0.5f).Soft(0.01f).Twin) { Cell = 0.028f }),
        Trousers(Surface.Felt(Navy), Surface.Felt(White), 0.17f));

    /// <summary>
    /// The apron in Trim is a box with round corners, made by cube roots: at 45 degrees it still
    /// reaches 0.89 of its half width of 0.165. Cbrt keeps the sign of a negative sine or cosine,
    /// where Pow would give NaN.
    /// </summary>
    public static readonly Outfit Chef = new("chef", "chefs-hat",
        Shirt(Surface.Felt(White), 0.68f, sewn =>
            {
                // Six buttons in two columns, as i / 2 drops the remainder: i = 5 gives x = 0.065
                // and height 0.93 - 2 * 0.085 = 0.76.
                for (int i = 0; i < 6; i++)
                    sewn.Oval(new((i % 2 - 0.5f) * 0.13f, 0.93f - i / 2 * 0.085f), new(0.019f), 0.009f, Surface.Lacquer(0x3B3050));
            }, null,
            Collar(Red),
            new Lump(Surface.Felt(Red),
                Ball(Bone.UpperTrunk, 0, 1.015f, 0.225f, 0.040f),
                Cone(Bone.UpperTrunk, new(0.02f, 1.01f, 0.225f), 0.022f, new(0.085f, 0.945f, 0.245f), 0.040f).Flat(0.5f).Soft(0.01f).Twin) { Cell = 0.028f }),
        Trousers(Surface.Felt(0x54618F), Surface.Felt(White), 0.16f, boots: Surface.Felt(0x3B3050))
            with { Trim = sewn => sewn.Fill(new(0, 0.51f), a => new(0.165f * MathF.Cbrt(MathF.Cos(a)), 0.51f + 0.15f * MathF.Cbrt(MathF.Sin(a))), 0.012f, Surface.Felt(White)) });

    /// <summary>
    /// The red shorts are a pattern on the trousers, not a garment. Their egg is 0.60 wide, far
    /// wider than the body, so it colours the cloth all round, roughly between heights 0.45 and
    /// 0.75.
    /// </summary>
    public static readonly Outfit Hero = new("super-hero", "cape",
        Shirt(Surface.Felt(0x2F7FE6), 0.645f, sewn =>
            {
                sewn.Fill(new(0, 0.855f), a => new Vector2(0, 0.855f) + Solids.Around(a) * new Vector2(0.125f, 0.112f), 0.004f, Surface.Felt(Red));
                // The star's tips reach 0.105, which stays inside the red badge, 0.112 high at its
                // smaller radius.
                sewn.Fill(new(0, 0.855f), Star(new(0, 0.855f), 0.105f), 0.004f, Surface.Felt(Yellow));
            }, null, Collar(Yellow)),
        Trousers(Surface.Felt(0x2F7FE6), Surface.Lacquer(Yellow), 0.20f, boots: Surface.Lacquer(Red), pattern: [new(Red, Egg(default, 0, 0.60f, 0, 0.60f, 0.150f, 0.60f))]));

    public static readonly Outfit Raincoat = new("raincoat", "umbrella",
        Shirt(Surface.Paint(Yellow), 0.69f, sewn =>
            {
                sewn.Thread(0.012f, Surface.Felt(0xE09A10), new(0, 0.98f), new(0, 0.86f), new(0, 0.74f));
                // The buttons sit beside the seam at x = 0, at heights 0.935, 0.85 and 0.765.
                for (int i = 0; i < 3; i++) sewn.Oval(new(0.045f, 0.935f - i * 0.085f), new(0.021f), 0.010f, Surface.Lacquer(0x2F7FE6));
            }, null,
            // The hood lies on the shoulders.
            new Lump(Surface.Paint(Yellow), Egg(Bone.UpperTrunk, 0, 1.03f, -0.03f, 0.285f, 0.075f, 0.265f), Egg(Bone.UpperTrunk, 0, 0.97f, -0.20f, 0.17f, 0.11f, 0.085f))),
        Coat(Surface.Paint(Yellow), hem: 0.40f, wide: 0.275f, belt: Surface.Paint(0xE9A81A), boots: Surface.Lacquer(0x2F7FE6)));

    public static readonly Outfit Pyjamas = new("pyjamas", "plush-fish",
        Shirt(Surface.Felt(0x9FB8FF), 0.675f, sewn =>
            {
                // A moon is a disc with a bite of cloth.
                sewn.Oval(new(-0.02f, 0.855f), new(0.095f), 0.002f, Surface.Felt(0xFFE38A));
                // The bite has to be the colour of the shirt. It reaches to x = 0.103, past the
                // disc's edge at 0.075, and so leaves a crescent open to that side.
                sewn.Oval(new(0.025f, 0.875f), new(0.078f), 0.002f, Surface.Felt(0x9FB8FF));
                // The first star lies wholly in the bite, so it shows in the hollow of the moon.
                foreach (var (x, y, size) in new[] { (0.045f, 0.885f, 0.040f), (0.125f, 0.790f, 0.032f), (-0.135f, 0.945f, 0.032f) })
                    sewn.Fill(new(x, y), Star(new(x, y), size), 0.003f, Surface.Felt(White));
            }, null, Collar(White)),
        // Slippers with ears.
        Trousers(Surface.Felt(0x9FB8FF), Surface.Felt(White), 0.15f, boots: Surface.Felt(0xFF8FA8), more:
            new Lump(Surface.Felt(0xFFC9D4), Cone(Bone.FootLeft, new(0.085f, 0.13f, 0.17f), 0.034f, new(0.045f, 0.235f, 0.13f), 0.042f).Flat(0.7f).Twin, Cone(Bone.FootLeft, new(0.160f, 0.13f, 0.17f), 0.034f, new(0.205f, 0.235f, 0.13f), 0.042f).Flat(0.7f).Twin) { Cell = 0.038f }));

    public static readonly Outfit Knight = new("felt-knight", "saucepan",
        Shirt(Surface.Felt(Steel), 0.70f, sewn =>
            {
                Vector2 heart = new(0, 0.85f);
                // Here a is the parameter of a heart curve, not the direction from its middle. At
                // a = 0 the sum is 5, which is the dent 0.0375 above the middle; at pi it is -17,
                // the point 0.1275 below. The half width is 16 * 0.0075 = 0.12.
                sewn.Fill(heart, a => heart + new Vector2(0.0075f * 16 * MathF.Pow(MathF.Sin(a), 3), 0.0075f * (13 * MathF.Cos(a) - 5 * MathF.Cos(2 * a) - 2 * MathF.Cos(3 * a) - MathF.Cos(4 * a))), 0.008f, Surface.Felt(Red));
            },
            [Ring(Yellow, 0.735f, 0.273f)],
            Collar(Yellow),
            new Lump(Surface.Felt(Yellow), Egg(Bone.UpperArmLeft, 0.250f, 0.930f, 0, 0.118f, 0.036f, 0.122f).Twin) { Cell = 0.036f },
            new Lump(Surface.Felt(Steel), Egg(Bone.UpperArmLeft, 0.240f, 0.975f, 0, 0.120f, 0.085f, 0.125f).Twin)),
        Trousers(Surface.Felt(Steel), Surface.Felt(Yellow), 0.20f, boots: Surface.Felt(0x7F9FD8), more:
            new Lump(Surface.Felt(Yellow), Egg(Bone.LegLeft, 0.112f, 0.330f, 0.100f, 0.072f, 0.066f, 0.054f).Twin)));

    /// <summary>
    /// Stands below the outfits because static fields are filled in the order of the text.
    /// </summary>
    public static readonly Outfit[] All = [Sailor, Chef, Hero, Raincoat, Pyjamas, Knight];

    /// <summary>A coloured band around each sleeve.</summary>
    static Patch Ring(uint rgb, float height, float x) => new(rgb, Egg(Bone.ForearmLeft, x, height, 0, 0.10f, 0.034f, 0.12f).Twin);

    /// <summary>
    /// Gives the outline of a five-pointed star as a function of the angle, for Fill to follow.
    /// </summary>
    static Func<float, Vector2> Star(Vector2 centre, float size) => angle =>
    {
        // Each fifth of a turn goes from tip to notch to tip. At a quarter turn the sum is 1.25 +
        // 10.75 = 12, the remainder 0 and tip 1, so one point looks straight up; 36 degrees on,
        // tip is 0. The whole 10 only keeps the remainder positive for angles down to two turns
        // below zero.
        float fifth = (angle / MathF.Tau * 5 + 10.25f + 0.5f) % 1, tip = MathF.Abs(fifth * 2 - 1);
        return centre + Solids.Around(angle) * size * float.Lerp(0.48f, 1, tip);
    };

    /// <summary>
    /// Angles are in degrees, and both ends are included. That takes a division by count - 1, so
    /// count must be at least 2.
    /// </summary>
    static Vector2[] Arc(int count, Vector2 centre, float radius, float from, float to) =>
        [.. Enumerable.Range(0, count).Select(i => centre + Solids.Around((from + (to - from) * i / (count - 1)) * MathF.PI / 180) * radius)];
}
