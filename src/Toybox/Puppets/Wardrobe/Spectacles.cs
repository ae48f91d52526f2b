/*
 * Shapes glasses, masks and a moustache around an origin between the eyes, or above the mouth for
 * Slot.Nose. Rims and Sides draw the frames that several glasses share. For eyes that are far
 * apart, Fitting.BodyOf moves the connected pieces of a finished mesh outward and stretches what
 * crosses the middle, so which parts touch each other matters here.
 */
using System.Numerics;
using static Knockabout.Toybox.Making.Clay;
using static Knockabout.Engine.Scenes.Place;
using static Knockabout.Toybox.Making.Solids;
using static Knockabout.Toybox.Making.Trimmings;

namespace Knockabout.Toybox.Puppets;

/// <summary>What is worn on faces. The eyes are 0.135 m to both sides of the origin.</summary>
public static class Spectacles
{
    /// <summary>
    /// Equals Fitting.UsualEye, from which scale and widening are reckoned. If only one of them
    /// changes, the rims miss the eyes.
    /// </summary>
    const float Eye = 0.135f;

    public static readonly Thing Round = new("round-glasses", Slot.Eyes, m => Rims(m, Gold));

    public static readonly Thing Stars = new("star-glasses", Slot.Eyes, m =>
    {
        foreach (int side in new[] { -1, 1 })
        {
            m.In(Turn(side * 8, side * 8) * Move(side * Eye, 0, 0.01f)).Cutout(Star(5, 0.165f, 0.092f), 0.04f, Pink);
            // The dark star is 0.01 thinner than the pink one but 0.016 further forward, so it
            // shows in front.
            m.In(Turn(side * 8, side * 8) * Move(side * Eye, 0, 0.026f)).Cutout(Star(5, 0.122f, 0.066f), 0.03f, Dark);
        }
        Sides(m, Pink);
    });

    public static readonly Thing Cinema = new("cinema-glasses", Slot.Eyes, m =>
    {
        foreach (int side in new[] { -1, 1 })
        {
            // Each card spans about 0.01 to 0.26 from the middle, and the bridge from Sides closes
            // the gap between them.
            m.In(Turn(side * 8) * Move(side * Eye, 0, 0.01f)).Box(new(0.25f, 0.19f, 0.03f), 0.014f, Cream);
            m.In(Turn(side * 8) * Move(side * Eye, 0, 0.022f)).Box(new(0.185f, 0.125f, 0.03f), 0.012f, side < 0 ? Red : Blue);
        }
        Sides(m, Cream);
    });

    /// <summary>Nobody will ever know.</summary>
    public static readonly Thing Disguise = new("disguise", Slot.Eyes, m =>
    {
        Rims(m, Dark);
        m.Knead(0.032f, Surface.Felt(0xF5B08A), Cone(new(0, -0.01f, 0.02f), 0.035f, new(0, -0.095f, 0.085f), 0.062f), Ball(0.045f, -0.10f, 0.05f, 0.036f).Soft(0.02f), Ball(-0.045f, -0.10f, 0.05f, 0.036f).Soft(0.02f));
        // The two halves overlap in the middle and form one piece that stays within 0.16 of it and
        // hangs low, so Fitting does not widen it. Beyond 1.5 * 0.135 = 0.2025 it would be pulled
        // apart like a frame.
        m.Knead(0.032f, Surface.Plush(0x4A3040), Cone(new(0.03f, -0.165f, 0.075f), 0.038f, new(0.135f, -0.185f, 0.045f), 0.020f), Cone(new(-0.03f, -0.165f, 0.075f), 0.038f, new(-0.135f, -0.185f, 0.045f), 0.020f));
        // Each brow is a piece of its own on one side of the middle, so it moves out along with
        // its eye.
        foreach (int side in new[] { -1, 1 }) m.Knead(0.03f, Surface.Plush(0x4A3040), Cone(new(side * 0.07f, 0.125f, 0.03f), 0.024f, new(side * 0.20f, 0.135f, 0.01f), 0.016f));
    });

    public static readonly Thing Monocle = new("monocle", Slot.Eyes, m =>
    {
        m.In(Ahead(-Eye, 0, 0.02f)).Hoop(0.108f, 0.015f, Gold);
        // The chain starts 0.10 out and 0.04 down from the eye, which is 0.108 away and so on the
        // rim. The square of t lets it swing back only gradually.
        m.In(Matrix4x4.Identity).Tube(0.006f, _ => Gold, [.. Enumerable.Range(0, 9).Select(i => i / 8f).Select(t => new Vector3(-Eye - 0.10f - 0.06f * t, -0.04f - 0.34f * t, 0.02f - 0.05f * t * t))]);
    });

    public static readonly Thing EyePatch = new("eye-patch", Slot.Eyes, m =>
    {
        m.Knead(0.035f, Surface.Felt(0x3B3050), Egg(Eye, -0.005f, -0.005f, 0.105f, 0.110f, 0.045f));
        // Point 20 is a full turn after point 0, so the strap closes. The phase of 2.6 makes it
        // pass low, near 0.005, at the patch and high, near 0.10, at the opposite side of the
        // head.
        m.In(Matrix4x4.Identity).Tube(0.011f, _ => Dark, [.. Enumerable.Range(0, 21).Select(i => i * MathF.Tau / 20 + 0.4f).Select(a => new Vector3(MathF.Sin(a) * 0.325f, 0.055f + 0.06f * MathF.Sin(a - 2.6f), -0.285f + MathF.Cos(a) * 0.29f))]);
    });

    public static readonly Thing DivingMask = new("diving-mask", Slot.Eyes, m =>
    {
        // The stretch acts while the ring still lies flat, so its third factor becomes the height:
        // about 0.268 to each side and 0.174 up and down, enough for both eyes.
        m.In(Stretch(1.85f, 1, 1.2f) * Ahead(0, 0, 0.01f)).Hoop(0.145f, 0.024f, Gold, 24);
        m.In(Stretch(1.85f, 1, 1.2f) * Ahead(0, 0, -0.03f)).Hoop(0.150f, 0.026f, Blue, 24);
        // Rows count from the mouthpiece, so the last part, the top of the snorkel, is red.
        m.In(Matrix4x4.Identity).Tube(0.027f, row => row > 5 ? Red : Gold, new(-0.05f, -0.20f, 0.06f), new(-0.20f, -0.22f, 0.04f), new(-0.31f, -0.16f, -0.02f), new(-0.345f, -0.02f, -0.07f), new(-0.35f, 0.12f, -0.09f), new(-0.35f, 0.24f, -0.09f), new(-0.35f, 0.30f, -0.09f), new(-0.35f, 0.37f, -0.09f));
    });

    /// <summary>
    /// Worn in Slot.Nose, so it never gets wider with the eyes.
    /// </summary>
    public static readonly Thing Moustache = new("moustache", Slot.Nose, m =>
    {
        foreach (int side in new[] { -1, 1 })
            m.Knead(0.03f, Surface.Plush(0x5A3426), Cone(new(side * 0.035f, 0, 0.015f), 0.044f, new(side * 0.135f, -0.035f, -0.01f), 0.034f), Cone(new(side * 0.135f, -0.035f, -0.01f), 0.034f, new(side * 0.215f, 0.035f, -0.05f), 0.013f).Soft(0.03f));
    });

    /// <summary>
    /// Filled from the fields above, so it has to come after them.
    /// </summary>
    public static readonly Thing[] All = [Round, Stars, Cinema, Disguise, Monocle, EyePatch, DivingMask, Moustache];

    static void Rims(MeshBuilder m, Surface frame)
    {
        // A rim's outer edge is at 0.135 + 0.108 = 0.243, and the temples in Sides start at 0.24.
        // Change radius and temples together.
        foreach (int side in new[] { -1, 1 }) m.In(Ahead(side * Eye, 0, 0.02f)).Hoop(0.108f, 0.016f, frame);
        Sides(m, frame);
    }

    /// <summary>Bridge and temples.</summary>
    static void Sides(MeshBuilder m, Surface frame)
    {
        // The ends at 0.035 lie within the rims, which begin about 0.027 from the middle.
        m.In(Matrix4x4.Identity).Tube(0.013f, _ => frame, new(-0.035f, 0.02f, 0.02f), new(0, 0.035f, 0.03f), new(0.035f, 0.02f, 0.02f));
        foreach (int side in new[] { -1, 1 }) m.Tube(0.012f, _ => frame, new(side * 0.24f, 0.03f, 0.01f), new(side * 0.315f, 0.03f, -0.10f), new(side * 0.335f, 0.02f, -0.26f));
    }
}
