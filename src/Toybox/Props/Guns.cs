/*
 * Builds the guns, their shots and the pieces stretched between things as static props, each from
 * a lambda that shapes a mesh and, where needed, an initializer that sets its points, shot and
 * effect. The fields are initialized in the order they stand, so a grip or shot must come before
 * the prop that reads it; read too early, the shot would be null and the grip zero. Points in an
 * initializer are in unscaled measures, for Sized runs last and multiplies body, Grip, GunPoint
 * and Shot together. Freezer and Rocket each hold a shape that two props share.
 */
using System.Numerics;
using Knockabout.Toybox.Effects;
using static Knockabout.Toybox.Making.Clay;
using static Knockabout.Engine.Scenes.Place;
using static Knockabout.Toybox.Making.Solids;
using static Knockabout.Toybox.Making.Trimmings;

namespace Knockabout.Toybox.Props;

/// <summary>Things that shoot. They stand on their handles.</summary>
public static class Guns
{
    /// <summary>
    /// Sized multiplies this along with the body, so a gun at 1.4 is held at (0, 0.154, -0.028).
    /// BigLauncher has its handle further forward and sets a point of its own.
    /// </summary>
    static readonly Vector3 grip = new(0, 0.11f, -0.02f);

    /// <summary>Shoots cold air; a snow globe is its tank.</summary>
    public static readonly Prop FreezeGun = Freezer("freezing-gun", Blue), IceMachine = Freezer("ice-machine", Violet);

    static Prop Freezer(string name, Surface paint) => new Prop(name, new(m =>
    {
        Surface ice = Surface.Lacquer(0xBDEFFF);
        m.Handle(Move(0, 0.24f, -0.04f), Cream);
        m.Knead(0.03f, paint, Egg(0, 0.33f, -0.04f, 0.10f, 0.115f, 0.19f), Cone(new(0, 0.33f, 0.1f), 0.075f, new(0, 0.33f, 0.24f), 0.06f));
        // The barrel runs from z 0.22 to 0.38, so the GunPoint at 0.40 lies just outside its
        // mouth. Move both together.
        m.In(Ahead(0, 0.33f, 0.22f)).Pipe(0.062f, 0.16f, 0.055f, Cream, ice);
        // Low and far back, or it hides the eyes of whoever aims.
        m.In(Move(0, 0.39f, -0.12f)).Drum(0.075f, 0.05f, 0.015f, Gold, Gold, steps: 14);
        // The globe's lowest point is 0.475 - 0.085 = 0.39, the foot of the gold drum, which
        // therefore holds it like a collar.
        m.In(Move(0, 0.475f, -0.12f)).Ball(0.085f, ice);
        // Three bars rolled by 0, 60 and 120 degrees cross into a star of six arms, which Turn(90)
        // then faces sideways; one star goes on each flank.
        for (int i = 0; i < 3; i++)
            foreach (int side in new[] { -1, 1 })
                m.In(Turn(0, i * 60) * Turn(90) * Move(side * 0.102f, 0.335f, -0.05f)).Box(new(0.14f, 0.024f, 0.02f), 0.009f, Cream);
    })) { GunPoint = new(0, 0.33f, 0.40f), Grip = grip, Fire = AllEffects.Frost }.Sized(1.4f);

    /// <summary>
    /// Reaches from z -0.30 to 0.27, which keeps the origin near the middle, as a shot needs.
    /// </summary>
    public static readonly Prop Plunger = new("plunger", new(m =>
    {
        m.In(Ahead(0, 0, -0.30f)).Drum(0.022f, 0.46f, 0.01f, Oak, Oak, steps: 14);
        // The profile climbs the outside to the rim at 0.17, then turns back to 0.10 and 0.09.
        // Those last rows, 8 and 9, are the hollow inside and get the dark paint.
        m.In(Ahead(0, 0, 0.10f)).Lathe([new(0, 0), new(0.05f, 0), new(0.06f, 0.03f), new(0.08f, 0.055f), new(0.115f, 0.08f), new(0.125f, 0.15f), new(0.135f, 0.16f), new(0.12f, 0.17f),
            new(0.10f, 0.10f), new(0, 0.09f)], (row, _) => row > 7 ? Dark : Red);
    })) { Grip = new(0, 0, -0.2f) };

    /// <summary>The plunger sticks to whom it hits and pulls him in by the rope.</summary>
    public static readonly Prop PlungerLauncher = new Prop("plunger-launcher", new(m =>
    {
        m.Handle(Move(0, 0.24f, -0.10f), Oak);
        m.In(Ahead(0, 0.32f, -0.26f)).Pipe(0.085f, 0.50f, 0.02f, Green, Gold);
        // Turned on its side, the drum starts at x 0.05 and ends at -0.05, so it sits centred
        // under the barrel, and the four hoops of rope lie evenly on it.
        m.In(Turn(0, 90) * Move(0.05f, 0.20f, 0.10f)).Drum(0.085f, 0.10f, 0.015f, Oak, Oak, steps: 14);
        for (int i = 0; i < 4; i++) m.In(Turn(0, 90) * Move(0.03f - i * 0.02f, 0.20f, 0.10f)).Hoop(0.078f, 0.015f, Rope, 20);
        // The rope leaves the underside of the drum at y 0.125 and climbs to 0.30 at the loaded
        // plunger. The last term makes it sag, by 0.03 at t = 0.5, and is zero at both ends.
        m.In(Matrix4x4.Identity).Tube(0.013f, _ => Rope, [.. Steps(12, 0, 1).Select(t => new Vector3(0, 0.125f + 0.175f * t * t - 0.12f * t * (1 - t), 0.10f + 0.30f * t))]);
    })) { GunPoint = new(0, 0.32f, 0.34f), Grip = grip, Shot = Plunger }.Sized(1.4f);

    /// <summary>A metre of it, to be stretched between the two.</summary>
    public static readonly Prop PlungerRope = new("plunger-rope", new(m => m.Tube(0.018f, _ => Rope, [.. Steps(4, 0, 1).Select(t => Vector3.UnitZ * t)])));

    /// <summary>From a balloon to what it lifts, a metre along z.</summary>
    public static readonly Prop BalloonString = new("balloon-string", new(m => m.Tube(0.008f, _ => Surface.Paint(0xFFFFFF), [.. Steps(4, 0, 1).Select(t => Vector3.UnitZ * t)])));

    public static readonly Prop SmallRocket = new("small-rocket", new(m => Rocket(m, 0.62f, Blue)));
    public static readonly Prop BigRocket = new("big-rocket", new(m => Rocket(m, 0.98f, Green)));

    public static readonly Prop SmallLauncher = new Prop("small-rocket-launcher", new(m =>
    {
        m.Handle(Move(0, 0.24f, -0.02f), Cream);
        // The pipe ends at z 0.26, while the rocket loaded at 0.22 reaches 0.27 * 0.62 further, to
        // about 0.39, so its nose looks out.
        m.In(Ahead(0, 0.33f, -0.28f)).Pipe(0.115f, 0.54f, 0.022f, Red, Gold);
        m.In(Move(0, 0.45f, 0.06f)).Box(new(0.03f, 0.06f, 0.05f), 0.012f, Cream);
        m.In(Ahead(0, 0.50f, 0.05f)).Hoop(0.035f, 0.010f, Gold, 16);
        m.Key(Turn(0, -90) * Move(0.11f, 0.33f, -0.12f));
    })) { GunPoint = new(0, 0.33f, 0.22f), Grip = grip, Shot = SmallRocket, Fire = AllEffects.Smoke }.Sized(1.35f);

    /// <summary>Rests on the shoulder and wants both hands.</summary>
    public static readonly Prop BigLauncher = new Prop("big-rocket-launcher", new(m =>
    {
        m.Handle(Move(0, 0.23f, 0.06f), Cream);
        // The second handle tops out at 0.25, above the pipe's underside at 0.215, so no gap shows
        // between them.
        m.In(Move(0, 0.10f, 0.36f)).Drum(0.04f, 0.15f, 0.02f, Cream, Cream, steps: 14);
        m.In(Ahead(0, 0.40f, -0.46f)).Pipe(0.185f, 0.92f, 0.04f, Violet, Gold, 32);
        // A profile that touches the axis at neither end leaves the funnel open. Its lip is at z
        // -0.60 and its inner end at -0.44, just inside the pipe that starts at -0.46.
        m.In(Ahead(0, 0.40f, -0.60f)).Lathe([new(0.12f, 0.16f), new(0.19f, 0), new(0.21f, 0.01f), new(0.18f, 0.17f)], Gold);
        foreach (int side in new[] { -1, 1 })
            m.In(Turn(90) * Move(side * 0.185f, 0.40f, 0.02f)).Cutout(Star(5, 0.085f, 0.042f), 0.04f, Cream);
        m.Key(Move(0, 0.58f, -0.12f));
    })) { GunPoint = new(0, 0.40f, 0.40f), Grip = new(0, 0.11f, 0.12f), Shot = BigRocket, Fire = AllEffects.Smoke }.Sized(1.15f);

    public static readonly Prop GloveGun = new Prop("boxing-glove-gun", new(m =>
    {
        m.Handle(Move(0, 0.24f, -0.16f), Dark);
        m.In(Move(0, 0.33f, -0.14f)).Box(new(0.17f, 0.18f, 0.28f), 0.05f, Blue);
        m.In(Ahead(0, 0.33f, -0.02f)).Drum(0.085f, 0.04f, 0.015f, Gold, Gold, steps: 14);
        // The spring ends at z 0.18, inside the cuff of the loaded glove, which begins at 0.26 -
        // 0.12 = 0.14.
        m.In(Ahead(0, 0.33f, 0.01f)).Coil(0.055f, 0.17f, 0.015f, 4, Gold);
        m.Key(Move(0, 0.41f, -0.16f));
    }))
    {
        GunPoint = new(0, 0.33f, 0.26f), Grip = grip,
        Shot = new("boxing-glove", new(m =>
        {
            m.In(Ahead(0, 0, -0.12f)).Drum(0.092f, 0.09f, 0.025f, Cream, Cream, steps: 14);
            m.Knead(0.03f, Red, Egg(0, 0.015f, 0.08f, 0.135f, 0.14f, 0.145f), Egg(0, 0, -0.01f, 0.10f, 0.105f, 0.08f), Cone(new(0.11f, 0.02f, -0.01f), 0.045f, new(0.125f, 0.055f, 0.11f), 0.052f).Soft(0.015f));
        }))
    }.Sized(1.4f);

    /// <summary>A lightning toy: a glowing ball on a tower of rings.</summary>
    public static readonly Prop ArcGun = new Prop("arc-gun", new(m =>
    {
        m.Handle(Move(0, 0.24f, -0.10f), Dark);
        m.Knead(0.03f, Gold, Egg(0, 0.34f, -0.10f, 0.115f, 0.125f, 0.16f));
        m.In(Ahead(0, 0.34f, 0)).Drum(0.035f, 0.30f, 0.01f, Dark, Dark, steps: 14);
        // The rings shrink from 0.085 to 0.049 towards the muzzle, and the last, at z 0.215, stays
        // clear of the ball, which begins at about 0.26.
        for (int i = 0; i < 4; i++) m.In(Ahead(0, 0.34f, 0.05f + i * 0.055f)).Hoop(0.085f - i * 0.012f, 0.02f, i % 2 == 0 ? Violet : Pink, 20);
        m.In(Move(0, 0.34f, 0.32f)).Ball(0.062f, Surface.Glow(0xCFE9FF, 0.9f));
        foreach (int side in new[] { -1, 1 })
            m.Bolt(Scale(0.2f) * Turn(side * 90) * Move(side * 0.115f, 0.345f, -0.10f), Dark);
        m.Knead(0.02f, Gold, Cone(new(0, 0.44f, -0.14f), 0.03f, new(0, 0.53f, -0.24f), 0.012f));
    })) { GunPoint = new(0, 0.34f, 0.38f), Grip = grip, Fire = AllEffects.Arcs }.Sized(1.4f);

    /// <summary>A metre of lightning, likewise.</summary>
    public static readonly Prop Lightning = new("lightning", new(m => m.Tube(0.05f, _ => Surface.Glow(0xFFF06A, 1),
        [new(0, 0, 0), new(0.07f, 0.05f, 0.16f), new(-0.09f, 0.02f, 0.3f), new(0.05f, -0.08f, 0.47f), new(-0.06f, 0.09f, 0.62f), new(0.08f, -0.03f, 0.81f), new(0, 0, 1)])));

    /// <summary>A firework that looks where it flies, its tail at the back.</summary>
    static void Rocket(MeshBuilder m, float size, Surface tone)
    {
        // Comes last in each product, so it scales the offsets of fins and eyes as well as their
        // shapes, and the rocket keeps its proportions at 0.62 and 0.98.
        Matrix4x4 whole = Scale(size);
        // Stretch acts first, in the profile's own axes: it slims the widest radius from 0.135 to
        // 0.108 and leaves the length at 0.55.
        m.In(Stretch(0.8f, 1, 0.8f) * Ahead(0, 0, -0.28f) * whole).Lathe([new(0, 0), new(0.07f, 0), new(0.09f, 0.04f), new(0.125f, 0.14f), new(0.135f, 0.26f), new(0.12f, 0.38f),
            new(0.12f, 0.38f), new(0.085f, 0.47f), new(0.04f, 0.53f), new(0, 0.55f)], (row, _) => row < 2 ? Gold : row < 5 ? Cream : tone);
        // Each fin is moved out from the axis and laid along the rocket before it is rolled to 45,
        // 135, 225 or 315 degrees; rolled first, all four would be moved out the same way.
        for (int i = 0; i < 4; i++)
            m.In(Move(0.12f, 0, 0) * Turn(0, 0, 90) * Turn(0, 45 + i * 90) * Move(0, 0, -0.19f) * whole).Cutout([new(-0.06f, -0.07f), new(0.05f, -0.13f), new(0.06f, -0.05f), new(-0.04f, 0.12f)], 0.035f, tone);
        foreach (int side in new[] { -1, 1 })
            m.Eye(Turn(0, 0, -20) * Turn(side * 76) * Move(side * 0.088f, 0.035f, 0.05f) * whole, 0.058f, side * -0.2f);
    }
}
