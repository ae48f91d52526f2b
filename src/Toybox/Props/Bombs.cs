/*
 * Builds six props, each from a callback that models its body on a MeshBuilder, with settings for
 * where it is held and where its effect belongs. Bodies rest near y = 0 and faces look along
 * positive z. Bomb and StickyBomb share Shell, whose rope ends at fuseEnd; both also give that
 * point as GunPoint, so the fuse's effect and the tip of the rope stay together.
 */
using System.Numerics;
using Knockabout.Toybox.Effects;
using static Knockabout.Toybox.Making.Clay;
using static Knockabout.Engine.Scenes.Place;
using static Knockabout.Toybox.Making.Solids;
using static Knockabout.Toybox.Making.Trimmings;

namespace Knockabout.Toybox.Props;

/// <summary>Things that go off, or that one steps into.</summary>
public static class Bombs
{
    /// <summary>
    /// Must stay above the props: static fields are set in the order of the text, and a GunPoint
    /// that reads it earlier would get zero.
    /// </summary>
    static readonly Vector3 fuseEnd = new(0.25f, 0.70f, 0.02f);

    public static readonly Prop Bomb = new("bomb", new(m =>
    {
        Shell(m, Dark);
        m.Eyes(Turn(0, 0, -8) * Move(0, 0.27f, 0.215f), 0.062f, 0.072f);
        // A bend of 0 makes Smile draw a straight bar, so these two are brows, tilted opposite
        // ways.
        m.Smile(Turn(0, -16) * Move(-0.07f, 0.350f, 0.215f), 0.11f, 0, 0.015f, Red);
        m.Smile(Turn(0, 16) * Move(0.07f, 0.350f, 0.215f), 0.11f, 0, 0.015f, Red);
        m.Smile(Move(0, 0.145f, 0.235f), 0.12f, 0.06f, 0.012f, Cream);
    })) { GunPoint = fuseEnd, Fire = AllEffects.Fuse, Grip = new(-0.24f, 0.24f, 0) };

    public static readonly Prop StickyBomb = new("sticky-bomb", new(m =>
    {
        Shell(m, Dark);
        Shape[] drips = [.. Enumerable.Range(0, 9).Select(i =>
        {
            Vector2 side = Around(i * MathF.Tau / 9 + 0.9f) * 0.235f;
            // The remainder makes the drips uneven without chance: i = 0, 1, 2, 3 gives 0, 5, 3,
            // 1, so they end at heights 0.25, 0.13, 0.178 and 0.226.
            return Cone(new(side.X * 0.9f, 0.34f, side.Y * 0.9f), 0.055f, new(side.X, 0.25f - i * 5 % 7 * 0.024f, side.Y), 0.036f).Soft(0.04f);
        })];
        // One call kneads the cap, the drips that start inside it, and a flat puddle on the
        // ground.
        m.Knead(0.028f, Surface.Lacquer(0x7FE04A), [Egg(0, 0.34f, 0, 0.235f, 0.165f, 0.235f), .. drips, Egg(0.03f, 0.012f, 0.05f, 0.29f, 0.035f, 0.27f)]);
        m.Eyes(Turn(0, 0, -22) * Move(0, 0.395f, 0.19f), 0.07f, 0.078f);
    })) { GunPoint = fuseEnd, Fire = AllEffects.Fuse, Grip = new(-0.24f, 0.24f, 0) };

    /// <summary>Those near it walk the wrong way.</summary>
    public static readonly Prop ConfusionBomb = new("confusion-bomb", new(m =>
    {
        m.In(Move(0, 0.24f, 0)).Ball(0.24f, Violet, 16);
        foreach (int side in new[] { -1, 1 })
        {
            Matrix4x4 eye = Turn(side * 26, 0, -6) * Move(side * 0.10f, 0.28f, 0.20f);
            m.In(Stretch(1, 1, 0.35f) * eye).Ball(0.098f, Cream, 12);
            // A spiral of more than two turns, mirrored by side. Its depth falls with the square
            // of i to follow the flattened eye: at i = 33 it is 0.086 from the middle and 0.018
            // ahead, where the eye's surface is at 0.017.
            m.In(eye).Tube(0.009f, _ => Dark, [.. Enumerable.Range(4, 30).Select(i => new Vector3(Around(i * 0.5f * side) * i * 0.0026f, 0.038f - i * i * 0.000018f))]);
        }
        // A wavy mouth whose ends lie 0.016 further back than its middle, as the ball curves away.
        m.In(Move(0, 0.135f, 0.225f)).Tube(0.012f, _ => Dark, [.. Enumerable.Range(0, 17).Select(i => new Vector3(i * 0.01f - 0.08f, MathF.Sin(i * 1.1f) * 0.016f, -MathF.Abs(i - 8) * 0.002f))]);
        m.In(Move(0, 0.46f, 0)).Drum(0.075f, 0.06f, 0.02f, Gold, Gold, steps: 14);
        m.In(Move(0, 0.50f, 0)).Coil(0.04f, 0.15f, 0.013f, 4, Pink);
        m.In(Move(0, 0.70f, 0)).Cutout(Star(5, 0.085f, 0.042f), 0.05f, Gold);
    })) { GunPoint = new(0, 0.70f, 0), Fire = AllEffects.Fuse, Grip = new(-0.24f, 0.24f, 0) };

    /// <summary>A whoopee cushion; lies hidden until someone sits down or steps on it.</summary>
    public static readonly Prop Cushion = new("whoopee-cushion", new(m =>
    {
        Surface rubber = Surface.Lacquer(0xFF7C93);
        m.Knead(0.03f, rubber, Egg(0, 0.10f, 0, 0.31f, 0.10f, 0.27f), Cone(new(0, 0.10f, 0.20f), 0.085f, new(0, 0.10f, 0.35f), 0.055f).Soft(0.06f));
        // From the fifth row on, the profile folds back towards the axis; dark there, the mouth
        // looks hollow.
        m.In(Ahead(0, 0.10f, 0.36f)).Lathe([new(0.03f, 0), new(0.055f, 0), new(0.07f, 0.04f), new(0.105f, 0.075f), new(0.10f, 0.095f), new(0.065f, 0.06f), new(0, 0.04f)], (row, _) => row > 3 ? Dark : rubber);
        // The seam follows the egg's oval: 0.302 across, and 0.302 * 0.88 = 0.266 ahead.
        m.In(Stretch(1, 1, 0.88f) * Move(0, 0.10f, 0)).Hoop(0.302f, 0.016f, Surface.Lacquer(0xE2506F));
        foreach (int side in new[] { -1, 1 })
            m.Smile(Turn(0, 0, -78) * Move(side * 0.12f, 0.195f, 0.03f), 0.11f, -0.07f, 0.014f, Dark);
        foreach (int side in new[] { -1, 1 })
            m.In(Stretch(1, 0.25f, 0.7f) * Turn(0, side * -14) * Move(side * 0.19f, 0.165f, 0.11f)).Ball(0.05f, Surface.Felt(0xF0486A), 6);
    })) { GunPoint = new(0, 0.10f, 0.46f), Fire = AllEffects.Smoke };

    public static readonly Prop BananaPeel = new("banana-peel", new(m =>
    {
        Surface yellow = Surface.Paint(0xFFD23C), inside = Surface.Paint(0xFFF1C4);
        for (int i = 0; i < 4; i++)
        {
            Vector2 side = Around(i * MathF.Tau / 4 + 0.5f);
            // Each strip falls from 0.26 at the middle to about 0.06 near t = 0.8, then its tip
            // curls up to 0.08.
            Vector3[] path = [.. Steps(12, 0, 1).Select(t => new Vector3(side.X * (0.02f + 0.34f * t), 0.03f + 0.23f * MathF.Pow(1 - t, 2.2f) + 0.05f * t * t * t, side.Y * (0.02f + 0.34f * t)))];
            // The sine starts and stops short of its zeros, so the half width goes from 0.045
            // through 0.105 to 0.02 and the ends stay blunt.
            m.In(Matrix4x4.Identity).Strap(Vector3.UnitY, t => new(0.105f * MathF.Sin(MathF.PI * (0.14f + 0.80f * t)), 0.018f), yellow, inside, path);
        }
        m.Knead(0.02f, yellow, Cone(new(0, 0.24f, 0), 0.05f, new(0.02f, 0.36f, 0), 0.026f));
        m.In(Turn(0, -10) * Move(0.018f, 0.36f, 0)).Drum(0.030f, 0.045f, 0.012f, Surface.Wood(0x8A5A34), Surface.Wood(0x8A5A34));
    })) { Grip = new(0, 0.3f, 0) };

    public static readonly Prop BeeHive = new("bee-hive", new(m =>
    {
        float[] widths = [0.17f, 0.225f, 0.25f, 0.235f, 0.19f, 0.12f];
        for (int i = 0; i < widths.Length; i++)
        {
            // Half a circle that bulges outward. Flattened to 0.099 high and set 0.082 apart, the
            // rolls overlap and leave no gaps.
            Vector2[] roll = [.. Steps(8, -MathF.PI / 2, MathF.PI / 2).Select(a => new Vector2(widths[i] - 0.05f, 0) + Around(a) * 0.055f)];
            m.In(Stretch(1, 0.9f, 1) * Move(0, 0.055f + i * 0.082f, 0)).Lathe([new(0, -0.055f), .. roll, new(0, 0.055f)], Surface.Felt(i % 2 == 0 ? 0xF6B535u : 0xFFCB52u));
        }
        m.In(Stretch(1, 1, 0.3f) * Move(0, 0.20f, 0.235f)).Ball(0.078f, Surface.Felt(0x4A2E3C));
        m.In(Ahead(0, 0.20f, 0.24f)).Hoop(0.08f, 0.018f, Oak);
        m.In(Turn(0, 0, 90) * Move(0, 0.57f, 0)).Hoop(0.05f, 0.016f, Rope, 16);
    })) { GunPoint = new(0, 0.3f, 0), Fire = AllEffects.Bees, Grip = new(-0.25f, 0.25f, 0) };

    /// <summary>An iron ball with a cap and a fuse.</summary>
    static void Shell(MeshBuilder m, Surface iron)
    {
        m.In(Move(0, 0.24f, 0)).Ball(0.24f, iron, 16);
        m.In(Turn(0, -22) * Move(0.08f, 0.44f, 0)).Drum(0.078f, 0.09f, 0.02f, Gold, Gold, steps: 14);
        // The rope starts inside the tilted cap, which hides its lower end.
        m.In(Matrix4x4.Identity).Tube(0.026f, _ => Rope, new(0.12f, 0.50f, 0), new(0.145f, 0.58f, 0), new(0.18f, 0.65f, 0.01f), fuseEnd);
    }
}
