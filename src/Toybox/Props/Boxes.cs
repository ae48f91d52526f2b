/*
 * Builds presents, power boxes and chests from shared recipes that take a name, colours and sizes.
 * Present and Chest model an open body filled by Treasure, and hang the lid on a hinge as a model
 * of its own, built around the hinge's axis rather than the middle of the box. PowerBox has no
 * lid: the number of blows alone decides its name, face, cracks and plasters. Sizes of a chest
 * derive from its width, so one recipe serves small and big ones.
 */
using System.Numerics;
using Knockabout.Toybox.Effects;
using static Knockabout.Engine.Scenes.Place;
using static Knockabout.Toybox.Making.Solids;
using static Knockabout.Toybox.Making.Trimmings;

namespace Knockabout.Toybox.Props;

/// <summary>Boxes that hold something good.</summary>
public static class Boxes
{
    /// <summary>Falls from the sky with a prop inside.</summary>
    public static readonly Prop Surprise = Present("surprise-box", 0xFF7468, 0xFF5C50);

    public static readonly Prop Welcome = Present("welcome-box", 0x6FC8F2, 0x4FB2E6);

    /// <summary>Each punch changes its colour, from red to magenta, and cracks it more; then it gives its power away.</summary>
    public static readonly Prop[] Power = [PowerBox(0xFF04C4, -1), .. new uint[] { 0xFF4438, 0xFF8B26, 0xFFDC2E, 0x37D06A, 0x2ED3DC, 0x3B7BFF, 0xF04BD0 }.Select(PowerBox)];

    public static readonly Prop SmallChest = Chest("small-chest", 0.50f, 0xD99A55, Cream, 9);
    public static readonly Prop MediumChest = Chest("treasure-chest", 0.74f, 0x58A9E8, Cream, 16);
    public static readonly Prop SurpriseChest = Chest("surprise-chest", 0.74f, 0xFF7468, Gold, 20);
    public static readonly Prop LuckyChest = Chest("lucky-chest", 0.74f, 0x52C788, Gold, 20);
    public static readonly Prop BigChest = Chest("big-chest", 1.04f, 0x9A70E8, Gold, 28);

    /// <summary>
    /// The body reaches from 0 to 0.46, where the hinge sits. The lid is modelled 0.30 ahead of its
    /// own origin and the hinge is 0.30 behind the middle, so the closed lid is centred on the box;
    /// change both together.
    /// </summary>
    static Prop Present(string name, uint box, uint lid) => new(name, new(m =>
    {
        m.In(Move(0, 0.23f, 0)).Box(new(0.56f, 0.46f, 0.56f), 0.05f, Surface.Lacquer(box));
        // Moved first and turned after, the same ribbon and stars land on each of the four sides.
        foreach (float turn in new[] { 0f, 90f, 180f, 270f })
        {
            m.In(Move(0, 0.23f, 0.275f) * Turn(turn)).Box(new(0.13f, 0.465f, 0.03f), 0.012f, Gold);
            foreach (int side in new[] { -1, 1 })
                m.In(Move(side * 0.17f, 0.22f, 0.28f) * Turn(turn)).Cutout(Star(5, 0.07f, 0.035f), 0.025f, Cream);
        }
        Bow(m, Scale(0.6f) * Move(0, 0.33f, 0.31f)); // the lid's own is out of sight while it is open
        Treasure(m, 14, 0.54f, 0.54f, 0.46f);
    }))
    {
        GunPoint = new(0, 0.47f, 0), Fire = AllEffects.Glitter,
        Hinges = [new(new(m =>
        {
            m.In(Move(0, 0.035f, 0.30f)).Box(new(0.62f, 0.12f, 0.62f), 0.045f, Surface.Lacquer(lid));
            m.In(Move(0, 0.045f, 0.30f)).Box(new(0.13f, 0.125f, 0.635f), 0.02f, Gold);
            m.In(Move(0, 0.045f, 0.30f)).Box(new(0.635f, 0.125f, 0.13f), 0.02f, Gold);
            // The lining reaches 0.01 below the lid's underside, so it shows when the lid is open.
            m.In(Move(0, -0.02f, 0.30f)).Box(new(0.52f, 0.03f, 0.52f), 0.012f, Surface.Felt(0xF0566A));
            Bow(m, Move(0, 0.13f, 0.30f));
        }), new(0, 0.46f, -0.30f), -110)]
    };

    static void Bow(MeshBuilder m, Matrix4x4 place)
    {
        foreach (int side in new[] { -1, 1 })
        {
            // A closed loop that starts and ends at x = 0, where the knot covers the joint, and
            // reaches 0.23 to its side.
            Vector3[] loop = [.. Steps(24, 0, MathF.Tau).Select(a => new Vector3(side * 0.115f * (1 - MathF.Cos(a)), 0.03f + 0.09f * MathF.Sin(a) - 0.045f * MathF.Cos(a), 0))];
            m.In(place).Strap(Vector3.UnitZ, _ => new(0.055f, 0.016f), Gold, Gold, loop);
        }
        m.In(place).Ball(0.045f, Gold);
    }

    /// <summary>
    /// Blows run from -1 to 6 and the name is one higher, so -1 makes power-box-0. That one has the
    /// same unhurt face as power-box-1, and neither has cracks.
    /// </summary>
    static Prop PowerBox(uint colour, int blows) => new($"power-box-{blows + 1}", new(m =>
    {
        Surface side = Surface.Glow(colour, 0.28f), frame = Surface.Lacquer(colour);
        m.In(Move(0, 0.32f, 0)).Box(new(0.58f, 0.58f, 0.58f), 0.07f, side);
        // Two by two places in three directions give the twelve edges. Each beam is set off from
        // the middle, turned to its direction and only then lifted; the lowest ones reach down to
        // y = 0.
        foreach (int x in new[] { -1, 1 })
            foreach (int y in new[] { -1, 1 })
                for (int axis = 0; axis < 3; axis++)
                    m.In(Move(x * 0.275f, 0, y * 0.275f) * (axis == 0 ? Turn(0) : axis == 1 ? Turn(0, 90) : Turn(0, 0, 90)) * Move(0, 0.32f, 0)).Box(new(0.09f, 0.62f, 0.09f), 0.04f, frame);
        Face(m, Math.Max(blows, 0));
        // Seeded by the blows, so a box gets the same cracks each time it is built, while the next
        // box gets others.
        Random random = new(Math.Max(blows, 0));
        // Two cracks for each blow, dealt to the four sides in turn: six blows make twelve, three
        // on each side.
        for (int i = 0; i < blows * 2; i++) Crack(m, random, i % 4 * 90);
        if (blows > 3) Plaster(m, Turn(0, 14) * Move(0.02f, 0.545f, 0.295f));
        if (blows > 5) Plaster(m, Turn(0, -38) * Move(0.16f, 0.20f, 0.295f));
    }));

    /// <summary>It takes the blows worse and worse.</summary>
    static void Face(MeshBuilder m, int blows)
    {
        Matrix4x4 front = Move(0, 0.36f, 0.285f);
        m.Eyes(front, 0.062f + blows * 0.003f, 0.105f);
        // The brows' tilt changes direction as blows add up: -22 degrees at none, -1 at three, 20
        // at six.
        float worry = blows * 7 - 22;
        foreach (int side in new[] { -1, 1 })
            m.Smile(Turn(0, side * -worry) * Move(side * 0.105f, 0.10f + blows * 0.004f, 0.01f) * front, 0.11f, 0, 0.014f, Dark);
        m.Smile(Move(0, -0.13f, 0.01f) * front, 0.15f, blows < 3 ? 0.05f : -0.05f, 0.014f, Dark);
    }

    /// <summary>A dark zigzag that gets thinner, from an edge of one side inward.</summary>
    static void Crack(MeshBuilder m, Random random, float turn)
    {
        // Each crack draws seven numbers from the shared random, so one draw more or less here
        // also changes the cracks that follow.
        float angle = random.NextSingle() * MathF.Tau;
        Vector2 at = Around(angle) * 0.33f;
        // Pulls the start in from the edge: straight to the side, 0.33 becomes 0.27, while a
        // diagonal start at 0.233 each way stays.
        at = Vector2.Clamp(at, new(-0.27f), new(0.27f));
        Vector3[] path = new Vector3[6];
        for (int i = 0; i < path.Length; i++)
        {
            // 0.29 is half the box's width, so the path runs right on the wall and half of the
            // strap's thickness stands out.
            path[i] = new(at, 0.29f);
            // Heads back across the middle, swinging to alternate sides, which makes the zigzag.
            Vector2 inward = Around(angle + MathF.PI + (i % 2 == 0 ? 0.65f : -0.65f) + random.NextSingle() * 0.5f);
            at += inward * 0.068f;
        }
        m.In(Turn(turn) * Move(0, 0.32f, 0)).Strap(Vector3.UnitZ, t => new(0.018f * (1 - t) + 0.002f, 0.006f), Dark, Dark, path);
    }

    static void Plaster(MeshBuilder m, Matrix4x4 place)
    {
        m.In(place).Box(new(0.19f, 0.07f, 0.018f), 0.008f, Surface.Felt(0xFFD9AE));
        // Shifted before it is placed, the pad rises along the plaster's own front, even when that
        // is tilted.
        m.In(Move(0, 0, 0.006f) * place).Box(new(0.06f, 0.06f, 0.018f), 0.008f, Cream);
    }

    /// <summary>
    /// Depth, height and bands are shares of the width: 0.50 gives 0.31, 0.21 and 0.05. Plank gaps,
    /// rims and roundings keep fixed sizes.
    /// </summary>
    static Prop Chest(string name, float width, uint wood, Surface bands, int coins)
    {
        float depth = width * 0.62f, height = width * 0.42f, band = width * 0.10f;
        return new(name, new(m =>
        {
            // Three planks, each 0.006 lower than its share, so that a groove stays between them.
            for (int i = 0; i < 3; i++)
                m.In(Move(0, height * (i + 0.5f) / 3, 0)).Box(new(width, height / 3 - 0.006f, depth), 0.025f, Surface.Wood(wood));
            foreach (int side in new[] { -1, 1 })
                m.In(Move(side * width * 0.40f, height / 2, 0)).Box(new(band, height + 0.01f, depth + 0.03f), 0.014f, bands);
            foreach (int side in new[] { -1, 1 })
            {
                m.In(Move(0, height - 0.02f, side * (depth / 2 - 0.02f))).Box(new(width + 0.02f, 0.05f, 0.06f), 0.02f, bands);
                m.In(Move(side * (width / 2 - 0.02f), height - 0.02f, 0)).Box(new(0.06f, 0.05f, depth + 0.02f), 0.02f, bands);
            }
            Treasure(m, coins, width, depth, height);
        }))
        {
            // Vault puts its back lower edge on the x axis, and the hinge puts that axis just
            // above the body's back edge, so the lid turns there.
            Hinges = [new(new(m =>
            {
                Vault(m, Matrix4x4.Identity, width, depth, Surface.Wood(wood));
                foreach (int side in new[] { -1, 1 }) Vault(m, Move(side * width * 0.40f, 0, 0), band, depth + 0.03f, bands);
                m.In(Move(0, 0.01f, depth / 2)).Box(new(width + 0.02f, 0.045f, depth + 0.02f), 0.018f, bands);
                m.In(Move(0, -0.012f, depth / 2)).Box(new(width * 0.90f, 0.02f, depth * 0.86f), 0.009f, Surface.Felt(0xF0566A));
                m.In(Move(0, -0.01f, depth + 0.01f)).Box(new(width * 0.19f, width * 0.20f, 0.045f), 0.018f, Gold);
                m.In(Move(0, -0.005f, depth + 0.025f)).Ball(width * 0.035f, Dark, 8);
            }), new(0, height + 0.012f, -depth / 2), -78)],
            GunPoint = new(0, height, 0), Fire = AllEffects.Glitter, Grip = new(-width / 2, height / 2, 0)
        };
    }

    /// <summary>
    /// The count includes gems. The mound below fills the gaps between the coins, so few of them
    /// are enough.
    /// </summary>
    static void Treasure(MeshBuilder m, int coins, float width, float depth, float height)
    {
        Surface coin = Surface.Glow(0xFFCE3F, 0.15f), edge = Surface.Lacquer(0xE08E1B);
        m.In(Stretch(width * 0.44f, width * 0.13f, depth * 0.42f) * Move(0, height - 0.01f, 0)).Ball(1, Surface.Lacquer(0xB96A1C), 8);
        for (int i = 0; i < coins; i++)
        {
            // About the golden angle from one to the next, with the root of the share as distance,
            // spreads them evenly: of 9, the first lies at 0.24 and the last at 0.97, always
            // inside 1.
            Vector2 side = Around(i * 2.4f) * MathF.Sqrt((i + 0.5f) / coins);
            // Coins lean outward, and 20 degrees more to the front. They lie lower towards the
            // rim, from about 0.15 of the width above the box down to 0.04.
            Matrix4x4 place = Turn(0, -side.X * 45, 20 + side.Y * 45) * Turn(i * 37 % 30) * Move(side.X * width * 0.36f, height + width * 0.15f * (1 - 0.75f * side.LengthSquared()), side.Y * depth * 0.34f);
            // Places 3, 8, 13 and so on hold gems, pink at odd and blue at even ones; 14 coins
            // thus hold three gems.
            if (i % 5 == 3) m.In(Turn(0, 45, 45) * place).Box(new(0.075f), 0.02f, i % 2 == 0 ? Blue : Pink);
            else
            {
                m.In(place).Drum(0.062f, 0.022f, 0.008f, edge, edge, steps: 10);
                m.In(Move(0, 0.010f, 0) * place).Drum(0.046f, 0.016f, 0.005f, coin, coin, steps: 10);
            }
        }
    }

    /// <summary>Half a barrel, its back lower edge on the x axis.</summary>
    static void Vault(MeshBuilder m, Matrix4x4 place, float width, float depth, Surface surface)
    {
        const int Steps = 12;
        // The width must exceed twice the rounding, 0.04, or the columns cross; the narrowest band
        // is 0.05.
        float half = width / 2, round = 0.02f;
        (float X, float Inset, Vector2 Normal)[] columns =
        [
            (-half, 1, new(-1, 0)), (-half, round, new(-1, 0)), (-half + round * 0.3f, round * 0.3f, new(-0.7f, 0.7f)), (-half + round, 0, new(0, 1)),
            (half - round, 0, new(0, 1)), (half - round * 0.3f, round * 0.3f, new(0.7f, 0.7f)), (half, round, new(1, 0)), (half, 1, new(1, 0))
        ];
        m.In(place).Sheet(columns.Length - 1, Steps, (row, step) =>
        {
            var (x, inset, normal) = columns[row];
            Vector2 around = Around(step * MathF.PI / Steps);
            // The outermost columns have an inset of 1, more than half of any depth used here, so
            // their radius becomes 0 and the end walls close in a point.
            float radius = MathF.Max(depth / 2 - inset, 0);
            return (new(x, around.Y * radius * 0.85f, depth / 2 - around.X * radius), new(normal.X, normal.Y * around.Y, -normal.Y * around.X));
        }, (_, _) => surface);
    }
}
