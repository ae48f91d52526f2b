/*
 * Builds two large props for puppets' skills: a toaster put together from boxes, and a sheet
 * moulded from a formula and worn over the whole head. Neither goes through Sized, so their
 * numbers are final, and neither sets a Grip, which leaves it at the origin.
 */
using System.Numerics;
using Knockabout.Toybox.Puppets;
using static Knockabout.Engine.Scenes.Place;
using static Knockabout.Toybox.Making.Solids;
using static Knockabout.Toybox.Making.Trimmings;

namespace Knockabout.Toybox.Props;

/// <summary>What puppets bring along for their great and small skills.</summary>
public static class Stunts
{
    /// <summary>With room for a slice of toast that has arms and legs.</summary>
    public static readonly Prop Toaster = new("toaster", new(m =>
    {
        Surface steel = Surface.Lacquer(0xBFE6F2), slot = Surface.Felt(0x3B2E4A), glow = Surface.Glow(0xFF7A2E, 1);
        m.In(Move(0, 0.04f, 0)).Box(new(0.98f, 0.08f, 0.74f), 0.03f, Dark);
        m.In(Move(0, 0.34f, 0)).Box(new(0.94f, 0.56f, 0.70f), 0.14f, steel);
        m.In(Move(0, 0.34f, 0)).Box(new(0.97f, 0.10f, 0.73f), 0.04f, Red);
        // The body's top is at y 0.62. The dark slot rises to 0.63 and the glow to 0.635, so each
        // shows above the one below it without a hole being cut.
        foreach (int side in new[] { -1, 1 })
        {
            m.In(Move(0, 0.605f, side * 0.15f)).Box(new(0.68f, 0.05f, 0.17f), 0.02f, slot);
            m.In(Move(0, 0.625f, side * 0.15f)).Box(new(0.60f, 0.02f, 0.04f), 0.008f, glow);
        }
        m.In(Move(0.49f, 0.46f, 0)).Box(new(0.12f, 0.07f, 0.18f), 0.03f, Gold);
        m.Eyes(Move(0, 0.48f, 0.335f), 0.07f, 0.12f);
        m.Smile(Move(0, 0.20f, 0.355f), 0.16f, 0.07f, 0.014f, Dark);
    }));

    /// <summary>Over somebody's head. Who looks at it sees a ghost; who is under it sees nothing.</summary>
    public static readonly Prop Bedsheet = new Prop("bedsheet", new(m =>
    {
        Surface linen = Surface.Felt(0xFFFDF8), hole = Surface.Felt(0x3B2E4A);
        // Gives radius and height for t from 0 at the hem to 1 at the crown. Seven folds fade out
        // as t grows, and the radius reaches zero at height 0.18, which closes the top. Beyond t =
        // 1 the power would be NaN.
        m.Mould(18, 56, (t, a) => new Vector2(
            (0.50f + 0.14f * MathF.Sin(a) * MathF.Sin(a)) * MathF.Pow(1 - t * t * t, 0.4f) * (1 + 0.09f * MathF.Cos(a * 7) * (1 - t) * (1 - t)),
            -0.80f + 0.05f * MathF.Cos(a * 7 + 1) * (1 - t) + 0.98f * MathF.Sin(t * MathF.PI / 2)), linen);
        foreach (int side in new[] { -1, 1 })
            m.In(Stretch(0.75f, 1.15f, 0.25f) * Turn(side * 17) * Move(side * 0.13f, -0.24f, 0.49f)).Ball(0.075f, hole);
        m.In(Stretch(1, 1.3f, 0.25f) * Move(0, -0.44f, 0.52f)).Ball(0.05f, hole);
    })) { Slot = Slot.WholeHead };
}
