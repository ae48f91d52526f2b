/*
 * Shapes the hats: each Thing pairs a name and slot with a recipe that builds the hat on a mesh
 * builder from lathed profiles, kneaded lumps, tubes and cut-outs. Fitting sets the result on a
 * head at the place in Species.Hat, or at one from its own table for three kinds that wear
 * Headphones, so a recipe only has to be right around the origin. In a product of matrices the
 * left one acts first: stretch, then turn, then move. Where a profile is coloured by row, row n is
 * the strip between points n and n + 1, counted from 0.
 */
using System.Numerics;
using static Knockabout.Toybox.Making.Clay;
using static Knockabout.Engine.Scenes.Place;
using static Knockabout.Toybox.Making.Solids;
using static Knockabout.Toybox.Making.Trimmings;

namespace Knockabout.Toybox.Puppets;

/// <summary>What sits on heads. The head's top is the origin; at 0.2 m from the middle it has fallen by 0.05 m.</summary>
public static class Hats
{
    /// <summary>
    /// Static fields are filled from top to bottom, so these stand above the hats whose recipes
    /// read them. Coral and plum are shared: another coral changes the bands of both TopHat and
    /// StrawHat.
    /// </summary>
    static readonly Surface snow = Surface.Felt(0xFFFFFF), coral = Surface.Felt(Palette.Coral), plum = Surface.Felt(0x4B3A73), straw = Surface.Felt(0xF3CF78);

    public static readonly Thing Crown = new("crown", Slot.Hat, m =>
    {
        m.Lathe([new(0.180f, -0.06f), new(0.200f, -0.07f), new(0.212f, -0.05f), new(0.205f, 0), new(0.212f, 0.05f), new(0.200f, 0.06f), new(0.185f, 0.05f)], Gold);
        // The band's profile is open on its inner side, at 0.180 to 0.185 from the middle. The
        // cushion is 0.19 wide there and closes it.
        m.Knead(0.05f, Surface.Felt(0xC93A5B), Egg(0, 0.01f, 0, 0.19f, 0.14f, 0.19f));
        Circle(7, 0.200f, (i, place) =>
        {
            m.In(Move(0, 0.06f, 0) * place).Cutout([new(-0.085f, -0.02f), new(0.085f, -0.02f), new(0.045f, 0.06f), new(0, 0.17f), new(-0.045f, 0.06f)], 0.03f, Gold);
            // The tip of a spike is at 0.06 + 0.17 = 0.23, so the jewel sits right on it. Seven is
            // odd, so jewels 6 and 0 are neighbours and both red.
            m.In(Move(0, 0.235f, 0) * place).Ball(0.027f, i % 2 == 0 ? Red : Blue, 5);
        });
    });

    public static readonly Thing ChefHat = new("chefs-hat", Slot.Hat, m =>
    {
        m.In(Move(0, -0.08f, 0)).Drum(0.195f, 0.17f, 0.03f, snow, snow);
        // Seven balls in a ring, 0.17 out, puff up the rim. Neighbours are about 0.15 apart with a
        // radius of 0.105, so they merge, and they reach down to 0.075, below the band's top at
        // 0.09, so no gap shows.
        m.Knead(0.045f, snow, [Egg(0.02f, 0.22f, 0, 0.19f, 0.13f, 0.18f), .. Enumerable.Range(0, 7).Select(i => Around(i * MathF.Tau / 7)).Select(p => Ball(0.02f + p.X * 0.17f, 0.18f, p.Y * 0.17f, 0.105f))]);
    });

    public static readonly Thing PropellerCap = new("propeller-cap", Slot.Hat, m =>
    {
        Surface[] sectors = [Red, Gold, Blue, Green];
        // Four columns make a wedge, so 32 columns give eight wedges and the four colours go round
        // twice: column 17 is in wedge 4, which is red again. Keep the columns a multiple of 16,
        // or the pattern breaks where the ends meet.
        m.Lathe([new(0, -0.08f), new(0.24f, -0.08f), new(0.245f, -0.05f), new(0.225f, 0.04f), new(0.17f, 0.11f), new(0.09f, 0.15f), new(0, 0.16f)], (_, column) => sectors[column / 4 % 4], 32);
        m.Knead(0.035f, Blue, Egg(0, -0.075f, 0.26f, 0.17f, 0.022f, 0.13f));
        m.In(Move(0, 0.15f, 0)).Drum(0.014f, 0.11f, 0.005f, Gold, Gold);
        // A ball of radius 1 is stretched into a blade, then tilted, then moved. With the move
        // first, the stretch would shrink the distance from the post too.
        foreach (int side in new[] { -1, 1 }) m.In(Stretch(0.14f, 0.02f, 0.05f) * Turn(20, 0, side * 25) * Move(side * 0.135f, 0.25f, side * -0.05f)).Ball(1, side > 0 ? Red : Gold, 8);
        m.In(Move(0, 0.26f, 0)).Ball(0.03f, Cream, 8);
    });

    public static readonly Thing PirateHat = new("pirate-hat", Slot.Hat, m =>
    {
        // The first seven points run along the upper edge from left to right, and the gold piping
        // below takes just those with edge[..7]. Keep them in front when changing the outline.
        Vector2[] edge = [new(-0.40f, 0.03f), new(-0.33f, 0.13f), new(-0.18f, 0.22f), new(0, 0.29f), new(0.18f, 0.22f), new(0.33f, 0.13f), new(0.40f, 0.03f), new(0.22f, -0.05f), new(0, -0.08f), new(-0.22f, -0.05f)];
        m.Knead(0.05f, plum, Egg(0, 0.0f, 0, 0.24f, 0.13f, 0.20f));
        foreach (int side in new[] { -1, 1 })
        {
            Matrix4x4 flap = Turn(0, 0, side * -14) * Move(0, 0, side * 0.165f);
            m.In(flap).Cutout(edge, 0.05f, plum, 0.02f);
            m.In(flap).Tube(0.014f, _ => Gold, [.. edge[..7].Select(p => new Vector3(p, 0))]);
        }
        // The badge leans by the same 14 degrees as the front flap. Bones, skull and eyes are
        // placed around the badge's own middle and then carried along by this matrix, so moving it
        // moves them together.
        Matrix4x4 badge = Turn(0, 0, -14) * Move(0, 0.10f, 0.225f);
        foreach (int side in new[] { -1, 1 }) m.In(Turn(0, side * 32) * Move(0, -0.03f, -0.01f) * badge).Box(new(0.20f, 0.028f, 0.02f), 0.009f, Cream);
        m.In(Stretch(1, 0.9f, 0.5f) * badge).Ball(0.06f, Cream, 10);
        foreach (int side in new[] { -1, 1 }) m.In(Stretch(1, 1.2f, 0.6f) * Move(side * 0.022f, 0.0f, 0.026f) * badge).Ball(0.015f, Dark, 6);
    });

    public static readonly Thing PartyHat = new("party-hat", Slot.Hat, m =>
    {
        Surface[] bands = [Red, Cream, Blue, Cream, Gold, Cream];
        // Eight points give seven rows: row 0 is the underside and rows 1 to 6 take bands[0] to
        // bands[5]. One more ring needs one more band, or the index runs past the end.
        m.In(Turn(0, -8)).Lathe([new(0, -0.04f), .. Enumerable.Range(0, 7).Select(i => new Vector2(0.165f - i * 0.0255f, -0.04f + i * 0.075f))], (row, _) => row == 0 ? Cream : bands[row - 1]);
        // The tilt of 8 degrees carries the tip from (0, 0.41) to about (0.057, 0.406). The pompom
        // is placed there by hand, so it must follow if tilt or height change.
        m.In(Move(0.06f, 0.42f, 0)).Ball(0.055f, Surface.Plush(0xFFC93C), 8);
        m.In(Turn(0, -8) * Move(0, -0.035f, 0)).Hoop(0.165f, 0.016f, Gold);
    });

    public static readonly Thing FlowerPot = new("flower-pot", Slot.Hat, m =>
    {
        Surface clay = Surface.Paint(0xDC7846), leaf = Surface.Felt(0x3DB36B);
        // Row 9, from the inner wall to the middle, is the soil. The stalk starts at 0.15, just
        // under the soil's middle at 0.20 - 0.04 = 0.16.
        m.In(Move(0, -0.04f, 0)).Lathe([new(0, 0), new(0.125f, 0), new(0.135f, 0.01f), new(0.165f, 0.15f), new(0.19f, 0.155f), new(0.195f, 0.17f), new(0.20f, 0.21f), new(0.19f, 0.22f), new(0.165f, 0.215f), new(0.16f, 0.19f), new(0, 0.20f)],
            (row, _) => row == 9 ? Surface.Felt(0x6B4030) : clay);
        m.In(Matrix4x4.Identity).Tube(0.014f, _ => leaf, new(0, 0.15f, 0), new(0.02f, 0.26f, 0), new(0.01f, 0.36f, 0.01f));
        foreach (int side in new[] { -1, 1 }) m.In(Stretch(0.075f, 0.016f, 0.035f) * Turn(0, side * 28) * Move(0.02f + side * 0.07f, 0.255f, 0)).Ball(1, leaf, 8);
        // The cosine repeats every four points, so 32 points draw eight petals: point 0 is a tip
        // at 0.113 and point 2 a notch at 0.057.
        m.In(Move(0.01f, 0.41f, 0.03f)).Cutout([.. Enumerable.Range(0, 32).Select(i => Around(i * MathF.Tau / 32) * (0.085f + 0.028f * MathF.Cos(i * MathF.Tau / 4)))], 0.03f, Gold);
        m.In(Stretch(1, 1, 0.5f) * Move(0.01f, 0.41f, 0.045f)).Ball(0.046f, Surface.Felt(0x8A4F2E), 10);
    });

    public static readonly Thing TrafficCone = new("traffic-cone", Slot.Hat, m =>
    {
        Surface orange = Surface.Paint(0xFF7A2B);
        // The plate is 0.04 thick around -0.03, so its top is at -0.01, where the cone's profile
        // starts.
        m.In(Move(0, -0.03f, 0)).Box(new(0.50f, 0.04f, 0.50f), 0.018f, orange);
        m.Lathe([new(0.165f, -0.01f), new(0.155f, 0.03f), new(0.125f, 0.14f), new(0.125f, 0.14f), new(0.095f, 0.25f), new(0.095f, 0.25f), new(0.075f, 0.325f), new(0.075f, 0.325f), new(0.050f, 0.42f), new(0.035f, 0.44f), new(0, 0.44f)],
            (row, _) => row is 3 or 6 ? Cream : orange);
    });

    /// <summary>The teapot is still in it.</summary>
    public static readonly Thing TeaCosy = new("tea-cosy", Slot.Hat, m =>
    {
        Surface mint = Surface.Felt(0x37C98E), cream = Surface.Felt(Palette.Cream);
        // Here t climbs from hem to top and a goes round. The power of 0.55 keeps the sides steep,
        // and cos(a * 8) makes eight ribs of three columns each. Max is needed because the cosine
        // of a rounded quarter turn can fall just below zero, and a fractional power of that is
        // NaN.
        m.Mould(7, 24, (t, a) => new Vector2((0.25f + 0.008f * MathF.Cos(a * 8)) * MathF.Pow(MathF.Max(0, MathF.Cos(t * MathF.PI / 2)), 0.55f), -0.08f + 0.29f * MathF.Sin(t * MathF.PI / 2)), mint);
        // The radii follow the dome: at 0.07 it is about 0.23 wide. Change them together with the
        // mould.
        foreach (float y in new[] { -0.055f, 0.07f }) m.In(Move(0, y, 0)).Hoop(y < 0 ? 0.245f : 0.232f, 0.024f, cream);
        m.In(Matrix4x4.Identity).Tube(0.036f, _ => Cream, new(0.22f, 0.0f, 0), new(0.30f, 0.02f, 0), new(0.35f, 0.09f, 0), new(0.40f, 0.13f, 0));
        m.In(Turn(0, 0, 90) * Move(-0.26f, 0.045f, 0)).Hoop(0.075f, 0.022f, Cream, 20);
        m.In(Move(0, 0.24f, 0)).Ball(0.062f, Surface.Plush(0xFF6B5E), 10);
    });

    public static readonly Thing TopHat = new("top-hat", Slot.Hat, m =>
    {
        // Row 5, from height 0 to 0.085, is the hat band. A point added before it shifts the
        // number.
        m.In(Turn(0, -7)).Lathe([new(0, -0.045f), new(0.27f, -0.040f), new(0.295f, -0.015f), new(0.28f, 0), new(0.20f, -0.015f), new(0.175f, 0), new(0.170f, 0.085f), new(0.170f, 0.085f), new(0.185f, 0.31f), new(0.175f, 0.33f), new(0.16f, 0.335f), new(0, 0.33f)],
            (row, _) => row == 5 ? coral : plum);
    });

    public static readonly Thing CrashHelmet = new("crash-helmet", Slot.Hat, m =>
    {
        // The patch colours the stripe: 0.065 to each side of the middle, but 1 in height and
        // depth, far more than the shell, so it crosses the whole helmet.
        m.Knead(new Lump(Red, Egg(0, -0.17f, -0.01f, 0.395f, 0.285f, 0.365f)) { From = -0.145f, Cell = 0.05f, Patches = [new(0xFFF6E5, Clay.Box(0, 0, 0, 0.065f, 1, 1, 0.01f))] });
        m.In(Move(0, -0.135f, -0.01f)).Hoop(0.385f, 0.032f, Gold, 24);
        m.Knead(0.045f, Blue, Egg(0, -0.045f, 0.265f, 0.23f, 0.045f, 0.125f));
    });

    public static readonly Thing StrawHat = new("straw-hat", Slot.Hat, m =>
    {
        Surface dark = Surface.Felt(0xE3B65A);
        Vector2[] profile = [new(0, -0.06f), new(0.40f, -0.105f), new(0.425f, -0.09f), new(0.40f, -0.075f), new(0.34f, -0.055f), new(0.27f, -0.035f), new(0.215f, -0.03f), new(0.205f, 0.035f), new(0.205f, 0.035f), new(0.195f, 0.10f), new(0.15f, 0.135f), new(0.08f, 0.145f), new(0, 0.147f)];
        // The doubled point makes row 7 empty, yet it counts: rows 6 and 8 are the coral band and
        // the first straw ring above it. Removing the double would swap straw and dark on the
        // crown.
        m.Lathe(profile, (row, _) => row == 6 ? coral : row % 2 == 0 ? straw : dark, 32);
    });

    public static readonly Thing Headphones = new("headphones", Slot.Hat, m =>
    {
        // Seventeen points cover half a turn, so the bow ends at 0.395 on both sides and at
        // -0.275, level with the ear cups.
        m.Tube(0.026f, _ => Violet, [.. Enumerable.Range(0, 17).Select(i => Around(i * MathF.PI / 16) * new Vector2(0.395f, 0.315f)).Select(p => new Vector3(p.X, p.Y - 0.275f, 0))]);
        foreach (int side in new[] { -1, 1 })
        {
            // The quarter turn points each drum outward. Cushion, shell and button reach from
            // 0.335 to 0.395, 0.385 to 0.455 and 0.445 to 0.467, so each is sunk 0.01 into the one
            // before.
            m.In(Turn(0, side * -90) * Move(side * 0.335f, -0.285f, 0)).Drum(0.118f, 0.06f, 0.028f, Dark, Dark, steps: 16);
            m.In(Turn(0, side * -90) * Move(side * 0.385f, -0.285f, 0)).Drum(0.105f, 0.07f, 0.03f, Violet, Violet, steps: 16);
            m.In(Turn(0, side * -90) * Move(side * 0.445f, -0.285f, 0)).Drum(0.050f, 0.022f, 0.01f, Gold, Gold, steps: 16);
        }
    });

    public static readonly Thing Fish = new("fish", Slot.Hat, m =>
    {
        // It lies in front of the ears.
        Vector3 head = new(-0.23f, 0.02f, 0.10f), back = new(0.02f, 0.095f, 0.11f), root = new(0.27f, 0.02f, 0.10f);
        // The two body cones share the point back and its radius of 0.125, so the outline has no
        // step. Both tail fins grow from root.
        m.Knead(new Lump(Surface.Felt(0x35B6D6), Cone(head, 0.098f, back, 0.125f), Cone(back, 0.125f, root, 0.040f), Cone(root, 0.035f, root + new Vector3(0.16f, 0.08f, 0), 0.055f).Flat(0.4f).Soft(0.02f), Cone(root, 0.035f, root + new Vector3(0.14f, -0.10f, 0), 0.055f).Flat(0.4f).Soft(0.02f))
            { Patches = [new(0xFFF1D6, Cone(new(-0.24f, -0.10f, 0.1f), 0.11f, new(0.16f, -0.04f, 0.1f), 0.09f).Flat(3))] });
        m.Knead(0.045f, Surface.Felt(0xFF8A5C), Cone(new(-0.04f, 0.19f, 0.11f), 0.055f, new(0.12f, 0.23f, 0.11f), 0.035f).Flat(0.4f));
        m.Bead(Move(-0.19f, 0.06f, 0.190f), 0.044f);
        // The snout ends at -0.23 - 0.098 = -0.328, so the ring of the mouth lies on its tip.
        m.In(Turn(0, 90) * Move(-0.320f, 0.01f, 0.10f)).Hoop(0.030f, 0.018f, Pink, 10);
    });

    public static readonly Thing Lampshade = new("lampshade", Slot.Hat, m =>
    {
        Surface cloth = Surface.Glow(0xFFD57E, 0.25f), trim = Surface.Felt(0xE8566A);
        m.Lathe([new(0, -0.12f), new(0.345f, -0.125f), new(0.35f, -0.12f), new(0.31f, -0.04f), new(0.26f, 0.06f), new(0.20f, 0.17f), new(0.19f, 0.175f), new(0, 0.16f)], cloth, 32);
        m.In(Move(0, -0.125f, 0)).Hoop(0.348f, 0.018f, trim, 32);
        m.In(Move(0, 0.17f, 0)).Hoop(0.198f, 0.016f, trim);
        // The bobbles reach up to -0.138 and the trim down to -0.143, so they hang on it without a
        // gap.
        Circle(16, 0.348f, (_, place) => m.In(Move(0, -0.16f, 0) * place).Ball(0.022f, trim, 3));
        m.In(Move(0, 0.16f, 0)).Drum(0.016f, 0.06f, 0.006f, Gold, Gold);
        m.In(Move(0, 0.24f, 0)).Ball(0.032f, Gold, 8);
    });

    public static readonly Thing WizardHat = new("wizards-hat", Slot.Hat, m =>
    {
        // Each cone starts with the end point and radius of the one before. Change such a pair
        // together, or the bent tip gets a step.
        m.Knead(0.042f, Surface.Felt(0x6A4FD0), Egg(0, -0.045f, 0, 0.375f, 0.034f, 0.345f), Cone(new(0, 0.0f, 0), 0.175f, new(0.02f, 0.22f, -0.01f), 0.105f), Cone(new(0.02f, 0.22f, -0.01f), 0.105f, new(0.10f, 0.38f, -0.03f), 0.058f).Soft(0.03f), Cone(new(0.10f, 0.38f, -0.03f), 0.058f, new(0.25f, 0.40f, 0), 0.020f).Soft(0.03f));
        m.In(Move(0, 0.015f, 0)).Hoop(0.182f, 0.022f, Gold);
        // The star turns with its x to follow the round cone: x = 0.085 gives 0.085 * 260, about
        // 22 degrees, and x = -0.055 about -14.
        foreach (var (x, y, z, size) in new[] { (-0.055f, 0.125f, 0.150f, 0.050f), (0.085f, 0.205f, 0.095f, 0.036f), (0.105f, 0.085f, 0.145f, 0.030f), (-0.02f, 0.285f, 0.085f, 0.030f) })
            m.In(Turn(x * 260, 12, -18) * Move(x, y, z)).Cutout(Star(5, size, size * 0.48f), 0.02f, Gold);
    });

    public static readonly Thing Saucepan = new("saucepan", Slot.Hat, m =>
    {
        Surface enamel = Surface.Lacquer(0x35BFA0);
        m.In(Turn(0, 6)).Lathe([new(0, -0.07f), new(0.25f, -0.085f), new(0.265f, -0.075f), new(0.25f, -0.06f), new(0.238f, -0.05f), new(0.238f, 0.05f), new(0.238f, 0.15f), new(0.225f, 0.175f), new(0.20f, 0.185f), new(0, 0.188f)], (row, _) => row is 1 or 2 ? Cream : enamel);
        // The handle starts at 0.23 from the middle, inside the wall at 0.238, so the joint is
        // closed.
        m.In(Matrix4x4.Identity).Tube(0.022f, row => row == 0 ? Gold : Oak, new(-0.23f, 0.0f, 0.02f), new(-0.31f, 0.01f, 0.03f), new(-0.42f, 0.04f, 0.04f), new(-0.54f, 0.06f, 0.05f));
        m.In(Move(-0.55f, 0.062f, 0.05f)).Ball(0.027f, Oak, 8);
    });

    /// <summary>
    /// This must stay below the hats: an array filled before them would hold nulls.
    /// </summary>
    public static readonly Thing[] All =
    [
        Crown, ChefHat, PropellerCap, PirateHat, PartyHat, FlowerPot, TrafficCone, TeaCosy,
        TopHat, CrashHelmet, StrawHat, Headphones, Fish, Lampshade, WizardHat, Saucepan
    ];

    /// <summary>Places things around the y axis, each facing outward.</summary>
    static void Circle(int count, float radius, Action<int, Matrix4x4> place)
    {
        // Moving out before turning spreads the places round the circle. The other way round, all
        // would land on one spot and only face different ways.
        for (int i = 0; i < count; i++) place(i, Move(0, 0, radius) * Turn(i * 360f / count));
    }
}
