/*
 * Shapes the things held in a hand or worn on the back, as recipes that draw on a mesh builder
 * around an origin. Fitting puts that origin in the hand, tipped by 15 degrees and rolled by the
 * thing's Lean, or behind the upper trunk at a distance that grows with the build's Girth. So
 * sticks and strings pass through the origin, while luggage for the back reaches mostly towards
 * negative z and only straps and collars come forward.
 */
using System.Numerics;
using static Knockabout.Toybox.Making.Clay;
using static Knockabout.Engine.Scenes.Place;
using static Knockabout.Toybox.Making.Solids;
using static Knockabout.Toybox.Making.Trimmings;

namespace Knockabout.Toybox.Puppets;

/// <summary>What is held in a hand or carried on the back, for looks only.</summary>
public static class Luggage
{
    public static readonly Thing Umbrella = new("umbrella", Slot.Hand, m =>
    {
        m.In(Move(0, -0.10f, 0)).Drum(0.016f, 0.98f, 0.006f, Cream, Cream);
        // Eight points go through the lower half of a circle, from pi to two pi. The shift by 0.06
        // puts the first one at x = 0, on the foot of the stick, and the hook ends at x = 0.12.
        m.In(Matrix4x4.Identity).Tube(0.020f, _ => Oak, [.. Enumerable.Range(0, 8).Select(i => Around(MathF.PI + i * MathF.PI / 7) * 0.06f).Select(p => new Vector3(p.X + 0.06f, p.Y - 0.10f, 0))]);
        // Eight panels that hang in between their ribs.
        m.Mould(6, 32, (t, a) => new Vector2(0.38f * MathF.Cos(t * MathF.PI / 2) * (1 - 0.06f * (1 - t) * MathF.Abs(MathF.Sin(a * 4))), 0.64f + 0.22f * MathF.Sin(t * MathF.PI / 2) + 0.05f * (1 - t) * MathF.Abs(MathF.Sin(a * 4))), Surface.Paint(0xFF6B5E), Cream);
        // The lining lies 0.01 inside the canopy and runs from top to rim, against the canopy's
        // direction, so that its faces look inward. With 32 columns each panel has four: column 0
        // is on a rib, and at column 2 the rim is drawn in to 0.348 and raised to 0.68.
        m.Mould(6, 32, (t, a) => new Vector2(0.37f * MathF.Sin(t * MathF.PI / 2) * (1 - 0.06f * t * MathF.Abs(MathF.Sin(a * 4))), 0.63f + 0.21f * MathF.Cos(t * MathF.PI / 2) + 0.05f * t * MathF.Abs(MathF.Sin(a * 4))), Surface.Paint(0xFFC93C));
        m.In(Move(0, 0.88f, 0)).Ball(0.03f, Gold, 8);
    });

    public static readonly Thing Balloon = new("balloon", Slot.Hand, m =>
    {
        // The string ends at 0.38 - 0.05 = 0.33, inside the knot, which spans 0.305 to 0.34.
        m.Tube(0.006f, _ => Cream, [.. Enumerable.Range(0, 12).Select(i => i / 11f).Select(t => new Vector3(0.03f * MathF.Sin(t * 6), t * 0.38f - 0.05f, 0))]);
        m.In(Stretch(1, 1.14f, 1) * Move(0, 0.61f, 0)).Ball(0.245f, Surface.Lacquer(0x56C1FF), 10);
        m.In(Move(0, 0.305f, 0)).Lathe([new(0, 0), new(0.035f, 0), new(0.012f, 0.035f)], Surface.Lacquer(0x56C1FF), 12);
        // At this place the skin is about 0.229 from the middle, so beads at 0.225 are half sunk
        // in it. Another size of balloon needs other numbers here and for the smile.
        foreach (int side in new[] { -1, 1 }) m.Bead(Move(side * 0.075f, 0.66f, 0.225f), 0.050f);
        m.Smile(Move(0, 0.55f, 0.243f), 0.12f, 0.06f, 0.010f, Dark);
    }) { Lean = 22 }; // it floats beside the face

    public static readonly Thing Lollipop = new("lollipop", Slot.Hand, m =>
    {
        m.In(Move(0, -0.12f, 0)).Drum(0.016f, 0.52f, 0.006f, Cream, Cream);
        m.In(Stretch(1, 1, 0.32f) * Move(0, 0.56f, 0)).Ball(0.195f, Surface.Lacquer(0xFFF1F4), 12);
        // One spiral for each face of the sweet. Thirteen radians are a little over two turns, and
        // the distance from the middle plane falls from 0.058 to 0.013 because the sweet gets
        // thinner towards its rim.
        foreach (int side in new[] { -1, 1 })
            m.In(Move(0, 0.56f, 0)).Tube(0.026f, _ => Red, [.. Enumerable.Range(0, 34).Select(i => i / 33f).Select(t => new Vector3(Around(t * 13) * 0.172f * t, side * (0.058f - 0.045f * t * t)))]);
    });

    public static readonly Thing PlushFish = new("plush-fish", Slot.Hand, m =>
    {
        // Both tail fins start at the origin, so the fish is held by its tail.
        m.Knead(new Lump(Surface.Plush(0xFF8A4D), Egg(0, 0.20f, 0, 0.150f, 0.225f, 0.095f), Cone(new(0, 0, 0), 0.050f, new(0.12f, -0.14f, 0), 0.060f).Flat(0.5f), Cone(new(0, 0, 0), 0.050f, new(-0.12f, -0.14f, 0), 0.060f).Flat(0.5f), Cone(new(0.12f, 0.17f, 0), 0.060f, new(0.20f, 0.10f, 0), 0.035f).Flat(0.4f).Soft(0.02f))
            { Patches = [new(0xFFF6E5, Clay.Box(0, 0.10f, 0, 1, 0.032f, 1, 0.01f)), new(0xFFF6E5, Clay.Box(0, 0.225f, 0, 1, 0.032f, 1, 0.01f))] });
        // The eye on the far side is turned by 180 degrees, so that it looks outward too.
        foreach (int side in new[] { -1, 1 }) m.Bead(Turn(side < 0 ? 180 : 0) * Move(-0.035f, 0.325f, side * 0.072f), 0.046f);
    });

    public static readonly Thing Backpack = new("backpack", Slot.Back, m =>
    {
        m.Knead(0.045f, Surface.Felt(0x3F8FE8), Clay.Box(0, -0.03f, -0.10f, 0.185f, 0.200f, 0.105f, 0.07f));
        m.Knead(0.042f, Surface.Felt(0xFFC93C), Clay.Box(0, -0.10f, -0.215f, 0.130f, 0.085f, 0.045f, 0.035f));
        // The lid is 0.192 to each side against the bag's 0.185, so it laps over the edges instead
        // of sharing a face with them.
        m.Knead(0.042f, Surface.Felt(0x2C6FC0), Clay.Box(0, 0.115f, -0.115f, 0.192f, 0.062f, 0.118f, 0.05f));
        m.In(Turn(0, 0, 90) * Move(0, 0.19f, -0.06f)).Hoop(0.038f, 0.012f, Red, 16);
        // Each strap goes over the shoulder, down the front and back under the arm. Both ends are
        // at z = -0.02, inside the bag, whose front is at 0.005.
        foreach (int side in new[] { -1, 1 })
            m.In(Matrix4x4.Identity).Strap(Vector3.UnitX, _ => new(0.030f, 0.012f), Red, Red, new(side * 0.12f, 0.12f, -0.02f), new(side * 0.145f, 0.170f, 0.12f), new(side * 0.155f, 0.130f, 0.30f), new(side * 0.165f, 0.0f, 0.395f), new(side * 0.205f, -0.11f, 0.36f), new(side * 0.265f, -0.16f, 0.16f), new(side * 0.14f, -0.17f, -0.02f));
    });

    public static readonly Thing Guitar = new("guitar", Slot.Back, m =>
    {
        // The guitar is built upright with its strings towards positive z. This turns them away
        // from the wearer, leans the neck, and sets it on the back; parts put their own place to
        // the left of it.
        Matrix4x4 whole = Turn(180) * Turn(0, -38) * Move(0, -0.04f, -0.10f);
        // The width factor is 0.95 at the bottom and dips to 0.73 where sin(a) is 0.25, which
        // makes the waist. Above 0.3 it loses another 0.10, so the upper half is slimmer.
        m.In(whole).Cutout([.. Enumerable.Range(0, 32).Select(i => i * MathF.Tau / 32).Select(a => Around(a) * (0.205f - 0.05f * MathF.Cos(a * 2) * 0.2f) * new Vector2(0.95f - 0.22f * MathF.Exp(-MathF.Pow((MathF.Sin(a) - 0.25f) / 0.22f, 2)) - (MathF.Sin(a) > 0.3f ? 0.10f : 0), 1.12f))], 0.10f, Surface.Wood(0xF08A3C), 0.03f);
        m.In(Turn(0, 0, 90) * Move(0, 0.03f, 0.045f) * whole).Drum(0.062f, 0.012f, 0.004f, Dark, Dark);
        m.In(Move(0, 0.41f, 0.02f) * whole).Box(new(0.055f, 0.46f, 0.035f), 0.012f, Surface.Paint(0x7A4630));
        m.In(Move(0, 0.68f, 0.015f) * whole).Box(new(0.095f, 0.13f, 0.035f), 0.015f, Red);
        m.In(Move(0, -0.11f, 0.055f) * whole).Box(new(0.13f, 0.03f, 0.02f), 0.008f, Cream);
        foreach (int side in new[] { -1, 0, 1 }) m.In(whole).Tube(0.004f, _ => Cream, new(side * 0.014f, -0.11f, 0.070f), new(side * 0.014f, 0.66f, 0.048f));
        // Whole-number division makes two rows of two pegs: i = 3 gives x = 0.065 and y = 0.705.
        // The head is 0.0475 to each side, so the pegs stick out.
        for (int i = 0; i < 4; i++) m.In(Move(i % 2 * 0.13f - 0.065f, 0.655f + i / 2 * 0.05f, 0.015f) * whole).Ball(0.018f, Gold, 6);
    });

    public static readonly Thing Cape = new("cape", Slot.Back, m =>
    {
        Surface outside = Surface.Felt(0xE8434A);
        // The squares of i bend the cape round the back: at the hem the middle fold is at z =
        // -0.51 and the outer ones at -0.398.
        m.Knead(0.045f, outside, [.. Enumerable.Range(-2, 5).Select(i => Cone(new(i * 0.062f, 0.12f, -0.02f + i * i * 0.010f), 0.045f, new(i * 0.165f, -0.52f, -0.51f + i * i * 0.028f), 0.088f).Flat(0.45f).Soft(0.05f))]);
        // The tilt lowers the front of the collar to about 0.09, where the clasp closes it.
        m.In(Stretch(1.05f, 1, 0.98f) * Turn(0, 0, 12) * Move(0, 0.135f, 0.185f)).Hoop(0.215f, 0.030f, outside);
        m.In(Stretch(1, 1, 0.5f) * Move(0, 0.105f, 0.42f)).Ball(0.042f, Gold, 10);
    });

    public static readonly Thing Wings = new("wings", Slot.Back, m =>
    {
        Surface down = Surface.Plush(0xFFFFFF);
        // A tuple holds a feather's reach, the height of its tip and its radius there. The four
        // feathers of a side share one root, which keeps the wing in one piece.
        foreach (int side in new[] { -1, 1 })
            m.Knead(0.042f, down, [.. new[] { (0.50f, 0.34f, 0.092f), (0.58f, 0.14f, 0.082f), (0.52f, -0.05f, 0.072f), (0.38f, -0.18f, 0.060f) }
                .Select(tip => Cone(new(side * 0.07f, 0.03f, -0.05f), 0.062f, new(side * tip.Item1, tip.Item2, -0.13f), tip.Item3).Flat(0.55f).Soft(0.02f))]);
    });

    /// <summary>
    /// Keep this last, since it copies the fields above as they are at that moment.
    /// </summary>
    public static readonly Thing[] All = [Umbrella, Balloon, Lollipop, PlushFish, Backpack, Guitar, Cape, Wings];
}
