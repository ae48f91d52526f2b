/*
 * Builds a library of small shapes as shared static Carvings, each wrapping a lambda that puts its
 * geometry into the m it is handed. Many come from ready solids, turned profiles or cut outlines.
 * Beam and Sunburst place their own vertices instead, because their alpha changes from vertex to
 * vertex. White and glow are shared, so a change to either reaches many shapes at once; Bee and
 * Flash bring colours of their own.
 */
using System.Numerics;
using static Knockabout.Toybox.Making.Clay;
using static Knockabout.Engine.Scenes.Place;
using static Knockabout.Toybox.Making.Solids;
using static Knockabout.Toybox.Making.Trimmings;

namespace Knockabout.Toybox.Effects;

/// <summary>The shapes of particles, about 1 m wide and white; emitters colour them.</summary>
public static class Particles
{
    const uint White = 0xFFFFFF;

    /// <summary>
    /// Static fields are set from top to bottom, so this stays above the carvings whose lambdas
    /// read it. Beam and Sunburst take copies through "with", which leaves the shared value as it
    /// is.
    /// </summary>
    static readonly Surface glow = Surface.Glow(White, 0.5f);

    /// <summary>Cotton wool; with Hollow −1 it is dust and smoke.</summary>
    public static readonly Carving Puff = new(m => m.Knead(0.13f, new Surface(Colour.Rgb(White), Fuzz: 0.85f),
        Ball(0, 0, 0, 0.34f), Ball(0.25f, 0.10f, 0.1f, 0.24f).Soft(0.06f), Ball(-0.24f, 0.15f, 0.05f, 0.25f).Soft(0.06f), Ball(0.03f, -0.22f, 0.16f, 0.25f).Soft(0.06f),
        Ball(-0.05f, 0.12f, -0.27f, 0.24f).Soft(0.06f), Ball(0.02f, 0.27f, 0.12f, 0.22f).Soft(0.06f)));

    public static readonly Carving Pearl = new(m => m.Ball(0.5f, Surface.Lacquer(White), 8));
    public static readonly Carving Spark = new(m => m.Ball(0.5f, glow, 4));
    public static readonly Carving Star = new(m => m.Cutout(Solids.Star(5, 0.55f, 0.28f), 0.22f, Surface.Glow(White, 0.3f)));
    /// <summary>
    /// The inner radius of 0.14 against an outer 0.6 makes needle-like points; Star, with 0.28
    /// against 0.55, stays plump.
    /// </summary>
    public static readonly Carving Twinkle = new(m => m.Cutout(Solids.Star(4, 0.6f, 0.14f), 0.08f, Surface.Glow(White, 1.2f)));

    /// <summary>A bent piece of paper.</summary>
    public static readonly Carving Paper = new(m =>
    {
        // Both passes lay the same points and flip only the normals, so that the paper is lit from
        // either side. The depth 0.12 * row * (2 - row) gives 0, 0.12 and 0 for rows 0, 1 and 2,
        // which is the bend.
        foreach (int side in new[] { -1, 1 })
            m.Sheet(2, 1, (row, column) => (new(column - 0.5f, (row - 1) * 0.35f, 0.12f * row * (2 - row)), new(0, (row - 1) * 0.4f * side, side)), (_, _) => new Surface(Colour.Rgb(White), Gloss: 0.2f));
    });

    /// <summary>
    /// The profile holds pairs of radius and height from the bottom up. It starts and ends at
    /// radius 0, which closes both tips.
    /// </summary>
    public static readonly Carving Drop = new(m => m.Lathe([new(0, -0.5f), new(0.22f, -0.42f), new(0.32f, -0.22f), new(0.26f, 0.02f), new(0.10f, 0.32f), new(0, 0.5f)], Surface.Lacquer(White), 10));

    public static readonly Carving Flame = new(m => m.Lathe([new(0, -0.5f), new(0.20f, -0.40f), new(0.28f, -0.20f), new(0.22f, 0.04f), new(0.09f, 0.32f), new(0, 0.5f)], Surface.Glow(White, 1), 10));

    /// <summary>A thin line along y for things that move fast.</summary>
    public static readonly Carving Streak = new(m => m.Lathe([new(0, -0.5f), new(0.05f, 0.2f), new(0.035f, 0.42f), new(0, 0.5f)], glow, 6));

    /// <summary>
    /// The angles run from 0 to 27/28 of a turn, so the outline does not repeat its first point at
    /// the end.
    /// </summary>
    public static readonly Carving Heart = new(m => m.Cutout([.. Enumerable.Range(0, 28).Select(i => i * MathF.Tau / 28).Select(HeartPoint)], 0.26f, Surface.Lacquer(White)));

    public static readonly Carving Plus = new(m =>
    {
        m.Box(new(0.9f, 0.32f, 0.26f), 0.1f, Surface.Glow(White, 0.25f));
        m.Box(new(0.32f, 0.9f, 0.26f), 0.1f, Surface.Glow(White, 0.25f));
    });

    public static readonly Carving Bolt = new(m => m.Bolt(Matrix4x4.Identity, Surface.Glow(White, 0.6f)));

    /// <summary>A ring that lies on the ground.</summary>
    public static readonly Carving Ring = new(m => m.In(Stretch(1, 0.6f, 1)).Hoop(0.45f, 0.05f, glow, 36));
    /// <summary>
    /// Has the measures of Ring, but painted instead of glowing.
    /// </summary>
    public static readonly Carving ThickRing = new(m => m.In(Stretch(1, 0.6f, 1)).Hoop(0.45f, 0.05f, Surface.Paint(White), 36));

    /// <summary>A ring that can look at the viewer.</summary>
    public static readonly Carving Halo = new(m => m.In(Stretch(1, 0.7f, 1) * Ahead(0, 0, 0)).Hoop(0.44f, 0.06f, glow, 36));

    /// <summary>An exclamation mark.</summary>
    public static readonly Carving Alarm = new(m =>
    {
        // Moved up by 0.17 the stroke reaches from -0.11 to 0.50, and the dot below ends at -0.23,
        // which leaves a gap of 0.12 between them.
        m.In(Move(0, 0.17f, 0)).Cutout([new(-0.11f, -0.28f), new(0.11f, -0.28f), new(0.17f, 0.33f), new(-0.17f, 0.33f)], 0.2f, glow);
        m.In(Move(0, -0.36f, 0)).Ball(0.13f, glow, 8);
    });

    /// <summary>The letter of whoever snores.</summary>
    public static readonly Carving Zed = new(m =>
    {
        // The slanted bar ends at heights -0.32 and 0.32, the middles of the two level bars, so
        // that its cut ends vanish inside them.
        m.Cutout([new(-0.4f, -0.32f), new(-0.06f, -0.32f), new(0.4f, 0.32f), new(0.06f, 0.32f)], 0.24f, Surface.Glow(White, 0.25f));
        m.In(Move(0, 0.32f, 0)).Box(new(0.8f, 0.24f, 0.24f), 0.06f, Surface.Glow(White, 0.25f));
        m.In(Move(0, -0.32f, 0)).Box(new(0.8f, 0.24f, 0.24f), 0.06f, Surface.Glow(White, 0.25f));
    });

    /// <summary>
    /// Lies 0.01 above the origin, so it does not coincide with a ground at height 0.
    /// </summary>
    public static readonly Carving Disc = new(m => m.Lathe([new(0, 0.01f), new(0.5f, 0.01f)], glow, 32));

    /// <summary>A column of light, 1 m high, that fades upward.</summary>
    public static readonly Carving Beam = new(m =>
    {
        const int Rows = 8, Steps = 28;
        for (int i = 0; i < (Rows + 1) * Steps; i++)
        {
            // The whole-number division comes first and gives the row: i = 59 is row 2, step 3, so
            // the height is 2 / 8 = 0.25.
            float height = (float)(i / Steps) / Rows;
            Vector2 side = Around(i % Steps * MathF.Tau / Steps);
            // Squaring the height keeps the lower part strong: alpha is 255 at the foot, 191
            // halfway up and 0 at the top.
            Colour colour = Colour.Rgb(White) with { A = (byte)(255 * (1 - height * height)) };
            m.Add(new Vertex(new(side.X * 0.5f, height, side.Y * 0.5f), new(side.X, 0, side.Y), glow with { Colour = colour }));
        }
        for (int i = 0; i < Rows * Steps; i++)
        {
            // Wraps within the row, so that the last step joins the first: i = 55 gives 28 + 0 =
            // 28, where a plain i + 1 would slip into the row above.
            int next = i / Steps * Steps + (i + 1) % Steps;
            // Uses i itself as the vertex number, which holds only while the loop above is the
            // first to add vertices to m.
            m.Quad(i, next, next + Steps, i + Steps);
        }
    });

    /// <summary>Rays around a middle, which fade outward.</summary>
    public static readonly Carving Sunburst = new(m =>
    {
        const int Rays = 14, Pieces = 10;
        Vertex Point(Vector2 at, byte strength) => new(new(at, 0), Vector3.UnitZ, glow with { Colour = Colour.Rgb(White) with { A = strength } });
        for (int i = 0; i < Rays; i++)
        {
            // The rays stand 25.7 degrees apart and half is 6.4 degrees, so a ray is 12.9 degrees
            // wide and the gap beside it is equally wide.
            float middle = i * MathF.Tau / Rays, half = MathF.PI / Rays / 2;
            for (int piece = 0; piece <= Pieces; piece++)
            {
                float part = (float)piece / Pieces;
                byte strength = (byte)(255 * (1 - part));
                int left = m.Add(Point(Around(middle - half) * part / 2, strength)), right = m.Add(Point(Around(middle + half) * part / 2, strength));
                // The pair before this one has numbers two lower, as long as nothing else is added
                // in between: left = 2 and right = 3 join 0 and 1. Piece 0 has no pair before it.
                if (piece > 0) m.Quad(left - 2, right - 2, right, left);
            }
        }
    });

    public static readonly Carving Bubble = new(m => m.Ball(0.5f, Surface.Lacquer(White), 20));

    /// <summary>Flies along y.</summary>
    public static readonly Carving Bee = new(m =>
    {
        // Five balls from y = -0.26 to 0.26 with radii 0.16, 0.215, 0.27, 0.215 and 0.16; the even
        // ones are gold, so both ends are too.
        for (int i = 0; i < 5; i++)
            m.In(Move(0, i * 0.13f - 0.26f, 0)).Ball(0.27f - MathF.Abs(i - 2) * 0.055f, i % 2 == 0 ? Gold : Dark, 6);
        foreach (int side in new[] { -1, 1 })
            m.In(Stretch(1, 0.6f, 0.3f) * Turn(0, side * 30) * Move(side * 0.30f, 0.08f, 0.18f)).Ball(0.26f, Surface.Paint(0xEAF8FF), 6);
    });

    /// <summary>A spiky flash that looks at the viewer, in three layers.</summary>
    public static readonly Carving Flash = new(m =>
    {
        // Each further layer is smaller and stands 0.04 nearer in z, so that it shows in front of
        // the larger one behind it.
        m.Cutout(Solids.Star(11, 0.62f, 0.38f), 0.05f, Surface.Glow(0xFF5A4F, 0.3f));
        m.In(Turn(0, 14) * Move(0, 0, 0.04f)).Cutout(Solids.Star(11, 0.48f, 0.29f), 0.05f, Surface.Glow(0xFFC93C, 0.6f));
        m.In(Turn(0, 5) * Move(0, 0, 0.08f)).Cutout(Solids.Star(9, 0.30f, 0.17f), 0.05f, Surface.Glow(0xFFFBEA, 1));
    });

    public static readonly Carving Shard = new(m => m.Box(new(0.9f, 0.6f, 0.5f), 0.14f, Surface.Lacquer(White)));

    /// <summary>A block that a standing puppet fits in, its bottom at the origin.</summary>
    public static readonly Carving IceBlock = new(m => m.In(Move(0, 0.8f, 0)).Box(new(1.14f, 1.66f, 0.9f), 0.16f, Surface.Lacquer(White)));

    /// <summary>A round plate with a soft edge.</summary>
    public static readonly Carving Slab = new(m => m.Lathe([new(0.5f, 0), new(0.5f, 0.07f), new(0.46f, 0.11f), new(0, 0.12f)], Surface.Lacquer(White), 24));

    /// <summary>
    /// Dividing by 34 brings the curve to size: x reaches 16 / 34 = 0.47 to either side, and the
    /// tip at half a turn lies at y = -17 / 34 = -0.5.
    /// </summary>
    static Vector2 HeartPoint(float a) =>
        new Vector2(16 * MathF.Pow(MathF.Sin(a), 3), 13 * MathF.Cos(a) - 5 * MathF.Cos(2 * a) - 2 * MathF.Cos(3 * a) - MathF.Cos(4 * a)) / 34;
}
