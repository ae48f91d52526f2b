/*
 * Builds hats, packs, shoes, a bike, a cushion and bottles as static props. Rockets, Bottle and
 * Wheel shape what several of them share, while the rest of each mesh is written in its own
 * lambda. Slot says where a puppet has the prop, and the Hand default stands where none is set.
 * The bike alone has moving parts: its wheels are separate bodies in Hinges, built around their
 * own axle and set in place by a Joint, so frame and joints must be kept in step by hand. Sized
 * scales the joints as well.
 */
using System.Numerics;
using Knockabout.Toybox.Effects;
using Knockabout.Toybox.Puppets;
using static Knockabout.Toybox.Making.Clay;
using static Knockabout.Engine.Scenes.Place;
using static Knockabout.Toybox.Making.Solids;
using static Knockabout.Toybox.Making.Trimmings;

namespace Knockabout.Toybox.Props;

/// <summary>Things to put on, to ride, to drink and to fall onto.</summary>
public static class Wear
{
    /// <summary>A wobbly jelly that sits on a head and blinds its owner.</summary>
    public static readonly Prop StickyHat = new Prop("sticky-hat", new(m =>
    {
        Surface jelly = Surface.Lacquer(0xB06BFF);
        // At t = 0 the radius waves eight times around between 0.233 and 0.257; the waves fade
        // upwards, and at t = 1 the dome closes at height 0.29. The small exponent keeps the sides
        // steep until near the top.
        m.Mould(14, 48, (t, a) => new Vector2(0.245f * MathF.Pow(1 - t * t, 0.21f) * (1 - 0.22f * t) * (1 + 0.05f * MathF.Cos(a * 8) * (1 - t * t)), 0.03f + 0.26f * MathF.Sin(t * MathF.PI / 2)), jelly);
        m.Knead(0.03f, jelly, [Egg(0, 0.022f, 0, 0.27f, 0.03f, 0.27f), .. Enumerable.Range(0, 7).Select(i => Around(i * MathF.Tau / 7) * 0.25f).Select(p => Egg(p.X, 0.015f, p.Y, 0.055f, 0.022f, 0.055f))]);
        m.Eyes(Turn(0, 0, -8) * Move(0, 0.165f, 0.205f), 0.052f, 0.066f);
        m.Smile(Move(0, 0.085f, 0.245f), 0.09f, 0.04f, 0.009f, Dark);
        // Starts at 0.285, just under the top of the jelly, so that no gap shows.
        m.In(Move(0, 0.285f, 0)).Lathe([new(0.085f, 0), new(0.09f, 0.015f), new(0.06f, 0.05f), new(0.02f, 0.09f), new(0, 0.10f)], Cream, 16);
        m.In(Move(0, 0.395f, 0)).Ball(0.045f, Red);
    })) { Slot = Slot.Hat, Grip = new(0, 0.05f, 0) }.Sized(1.3f);

    public static readonly Prop JetPack = Rockets("jet-pack", Red), BomberPack = Rockets("bomber-pack", Violet);

    static Prop Rockets(string name, Surface paint) => new Prop(name, new(m =>
    {
        foreach (int side in new[] { -1, 1 })
        {
            // The profile begins inside the nozzle at height 0.05 and comes down to its rim at 0,
            // which leaves the nozzle hollow. Rows count these points: 0 to 4 are the dark nozzle,
            // 7 is a gold band and 9 onwards the gold nose, so a point added in between shifts the
            // colours.
            m.In(Move(side * 0.13f, 0, 0)).Lathe([new(0, 0.05f), new(0.06f, 0.05f), new(0.085f, 0), new(0.095f, 0.01f), new(0.06f, 0.09f), new(0.10f, 0.11f), new(0.115f, 0.16f),
                new(0.115f, 0.26f), new(0.115f, 0.34f), new(0.115f, 0.46f), new(0.10f, 0.50f), new(0.07f, 0.57f), new(0.03f, 0.62f), new(0, 0.63f)],
                (row, _) => row < 5 ? Dark : row is 7 or > 8 ? Gold : paint);
            m.In(Turn(0, side * -35) * Move(side * 0.285f, 0.20f, 0)).Cutout([new(-0.09f, -0.05f), new(0.09f, -0.07f), new(0.07f, 0.01f), new(-0.09f, 0.13f)], 0.03f, Cream);
            // Loops out on the +z side, where the wearer's back is, from shoulder height down to
            // the waist of the pack.
            m.In(Matrix4x4.Identity).Strap(Vector3.UnitX, _ => new(0.028f, 0.012f), Blue, Blue, new(side * 0.10f, 0.50f, 0.08f), new(side * 0.11f, 0.52f, 0.18f),
                new(side * 0.12f, 0.40f, 0.24f), new(side * 0.11f, 0.24f, 0.19f), new(side * 0.10f, 0.20f, 0.09f));
        }
        m.In(Move(0, 0.32f, 0)).Box(new(0.14f, 0.22f, 0.15f), 0.04f, Blue);
        m.In(Move(0, 0.33f, -0.08f)).Cutout(Star(5, 0.075f, 0.036f), 0.03f, Cream);
    })) { Slot = Slot.Back, Grip = new(0, 0.36f, 0.09f), Fire = AllEffects.Jet }.Sized(1.15f);

    /// <summary>One for each foot.</summary>
    public static readonly Prop SpringShoe = new("spring-shoe", new(m =>
    {
        m.Drum(0.095f, 0.025f, 0.01f, Dark, Dark, steps: 20);
        // The coil spans y 0.02 to 0.18 and so bites 0.005 into the foot plate below and into the
        // sole above.
        m.In(Move(0, 0.02f, 0)).Coil(0.068f, 0.16f, 0.018f, 4, Gold);
        m.In(Move(0, 0.20f, 0.03f)).Box(new(0.22f, 0.05f, 0.38f), 0.024f, Cream);
        m.Knead(0.028f, Red, Egg(0, 0.255f, 0.09f, 0.118f, 0.088f, 0.135f), Cone(new(0, 0.27f, -0.03f), 0.108f, new(0, 0.37f, -0.04f), 0.102f));
        m.In(Move(0, 0.42f, -0.042f)).Hoop(0.092f, 0.024f, Cream, 20);
        // Three shallow curves make the laces, each 0.028 higher and 0.034 further back than the
        // last, to follow the slope of the shoe.
        for (int i = 0; i < 3; i++)
            m.Smile(Turn(0, 0, -48) * Move(0, 0.315f + i * 0.028f, 0.145f - i * 0.034f), 0.11f, -0.02f, 0.012f, Cream);
    })) { Slot = Slot.Foot, Grip = new(0, 0.22f, 0.02f) };

    /// <summary>Carries one rider. The hinges are its wheels.</summary>
    public static readonly Prop Bike = new Prop("toy-bike", new(m =>
    {
        // The points where the tubes of the frame meet. The Joint of the rear wheels repeats rear
        // in numbers, since Hinges can't see this local; change both together.
        Vector3 head = new(0, 0.50f, 0.27f), seat = new(0, 0.40f, -0.17f), rear = new(0, 0.15f, -0.30f);
        m.In(Matrix4x4.Identity).Tube(0.036f, _ => Blue, head, new(0, 0.36f, 0.12f), new(0, 0.27f, -0.05f), rear);
        m.Tube(0.030f, _ => Blue, new(0, 0.25f, -0.1f), seat);
        foreach (int side in new[] { -1, 1 })
        {
            m.In(Matrix4x4.Identity).Tube(0.022f, _ => Cream, head, new(side * 0.065f, 0.44f, 0.30f), new(side * 0.065f, 0.21f, 0.37f));
            m.Tube(0.020f, _ => Gold, new(0, 0.62f, 0.22f), new(side * 0.12f, 0.66f, 0.22f), new(side * 0.25f, 0.63f, 0.15f));
            m.In(Turn(side * 60) * Move(side * 0.25f, 0.63f, 0.15f)).Ball(0.036f, Red);
            // The paint lambda captures i, which a for loop shares among its turns, so the middle
            // ribbon is cream only if the lambda is called before i moves on.
            for (int i = 0; i < 3; i++)
                m.In(Matrix4x4.Identity).Tube(0.008f, _ => i == 1 ? Cream : Pink, new(side * 0.27f, 0.62f, 0.13f), new(side * (0.31f + i * 0.01f), 0.57f, 0.10f + i * 0.03f),
                    new(side * (0.32f + i * 0.015f), 0.48f, 0.08f + i * 0.04f));
        }
        m.In(Turn(0, 0, -18) * Move(0, 0.48f, 0.27f)).Drum(0.035f, 0.15f, 0.01f, Cream, Cream, steps: 14);
        m.Knead(0.028f, Dark, Egg(0, 0.425f, -0.20f, 0.095f, 0.045f, 0.10f), Cone(new(0, 0.43f, -0.15f), 0.05f, new(0, 0.43f, -0.04f), 0.032f));
        // The axle runs from x 0.16 to -0.16 and so sticks out a little beyond the middles of the
        // rear wheels at 0.14.
        m.In(Turn(0, 90) * Move(0.16f, 0.15f, -0.30f)).Drum(0.02f, 0.32f, 0.008f, Cream, Cream, steps: 14);
        m.In(Move(0.09f, 0.68f, 0.24f)).Ball(0.042f, Red);
        m.In(Matrix4x4.Identity).Tube(0.007f, _ => Cream, new(0, 0.15f, -0.36f), new(0, 0.60f, -0.42f), new(0, 0.95f, -0.46f));
        // Turned so that its broad edge lies at z -0.44 by the pole and its tip points backwards,
        // to -0.65.
        m.In(Turn(90) * Move(0, 0.86f, -0.54f)).Cutout([new(-0.10f, 0.08f), new(-0.10f, -0.08f), new(0.11f, 0)], 0.02f, Surface.Felt(0xFFC93C));
    }))
    {
        // The rear wheels turn further because they are smaller: 360 degrees at radius 0.20 and
        // 500 at 0.145 both roll about 1.26, so neither seems to slip. A new radius needs a new
        // angle, and a new joint height to stay on the ground.
        Hinges = [new(new(m => Wheel(m, 0.20f, 0.042f)), new(0, 0.20f, 0.375f), 360), new(new(m => Wheel(m, 0.145f, 0.038f, 0.14f)), new(0, 0.15f, -0.30f), 500)],
        Grip = new(-0.22f, 0.64f, 0.17f)
    }.Sized(1.15f);

    /// <summary>Whoever falls onto it bounces.</summary>
    public static readonly Prop AirBag = new("air-bag", new(m =>
    {
        const float Width = 0.40f, Height = 0.29f, Thick = 0.15f;
        // Within this lambda the name means the number 20 and hides the Steps function that other
        // props call.
        const int Steps = 20;
        foreach (int side in new[] { -1, 1 })
        {
            // Takes fractions of a column or row, since the normals are measured between the
            // points of the grid.
            Vector3 At(float column, float row)
            {
                // Maps 0 to 20 onto -1 to 1. The normals ask for points 0.4 beyond the edge, and
                // without the clamp the power below would get a negative base there and return
                // NaN.
                float u = Math.Clamp(column / Steps * 2 - 1, -1, 1), v = Math.Clamp(row / Steps * 2 - 1, -1, 1);
                // Is zero along all four edges, so the front and back halves meet at z 0 without a
                // gap.
                float bulge = MathF.Pow((1 - u * u * u * u) * (1 - v * v * v * v), 0.45f) * (1 - 0.12f * MathF.Cos(u * 9));
                // Falls from 1 in the middle to 0.9 along the edges; the further factors below
                // draw in the middle of each edge more than its corners.
                float pinch = 1 - 0.10f * (u * u + v * v - u * u * v * v);
                return new(u * Width * pinch * (1 - 0.06f * (1 - v * v)), Height + 0.02f + v * Height * pinch * (1 - 0.06f * (1 - u * u)), side * Thick * bulge);
            }
            m.In(Matrix4x4.Identity).Sheet(Steps, Steps, (row, column) =>
            {
                // The cross product of the two slopes points to +z for either half, so side turns
                // it outwards for the back one. The tiny addition keeps Normalize from dividing
                // zero by zero.
                Vector3 normal = Vector3.Cross(At(column + 0.4f, row) - At(column - 0.4f, row), At(column, row + 0.4f) - At(column, row - 0.4f));
                return (At(column, row), Vector3.Normalize(normal * side + new Vector3(0, 0, side * 1e-6f)));
            }, (_, column) => column / 4 % 2 == 0 ? Green : Cream);
        }
        m.In(Turn(0, -40) * Move(0.33f, 0.54f, 0)).Drum(0.035f, 0.08f, 0.012f, Red, Red, steps: 14);
        m.Eyes(Move(0, 0.36f, 0.135f), 0.05f, 0.07f);
        m.Smile(Move(0, 0.24f, 0.155f), 0.13f, 0.05f, 0.011f, Dark);
    })) { Grip = new(-0.34f, 0.3f, 0) };

    public static readonly Prop GrowBottle = new("growing-potion", new(m => Bottle(m, 1, Green, up: true))) { Grip = new(0, 0.2f, 0) };
    /// <summary>
    /// Bottle scales the mesh but not the Grip, which is therefore written out: 0.2 * 0.68 is about
    /// 0.14.
    /// </summary>
    public static readonly Prop ShrinkBottle = new("shrinking-potion", new(m => Bottle(m, 0.68f, Pink, up: false))) { Grip = new(0, 0.14f, 0) };

    static void Bottle(MeshBuilder m, float size, Surface juice, bool up)
    {
        Matrix4x4 whole = Scale(size);
        // Rows up to 6, the shoulder, take the colour of the juice; the neck from row 7 on is pale
        // glass.
        m.In(whole).Lathe([new(0, 0), new(0.14f, 0), new(0.175f, 0.03f), new(0.19f, 0.10f), new(0.185f, 0.20f), new(0.15f, 0.28f), new(0.075f, 0.33f), new(0.06f, 0.36f),
            new(0.06f, 0.41f), new(0.08f, 0.42f), new(0.08f, 0.45f), new(0.055f, 0.455f), new(0, 0.455f)], (row, _) => row > 6 ? Surface.Lacquer(0xDFF6FF) : juice);
        m.In(Move(0, 0.44f, 0) * whole).Drum(0.056f, 0.10f, 0.018f, Oak, Oak, steps: 14);
        m.In(Stretch(1, 1, 0.45f) * Move(0, 0.155f, 0.14f) * whole).Ball(0.125f, Cream);
        // Both parts of the arrow are placed relative to this, so one half turn points the whole
        // of it down for shrinking. The shaft ends at 0.005, exactly where the head begins.
        Matrix4x4 sign = Turn(0, up ? 0 : 180) * Move(0, 0.155f, 0.20f) * whole;
        m.In(Move(0, 0.025f, 0) * sign).Cutout([new(-0.075f, -0.02f), new(0.075f, -0.02f), new(0, 0.065f)], 0.03f, Red);
        m.In(Move(0, -0.035f, 0) * sign).Box(new(0.05f, 0.08f, 0.03f), 0.008f, Red);
    }

    /// <summary>About the x axis; two of them when apart.</summary>
    static void Wheel(MeshBuilder m, float radius, float thick, float apart = 0)
    {
        // With apart at zero the single side 0 puts one wheel in the middle; otherwise apart is
        // the distance of each wheel from the middle, so 0.14 sets them 0.28 from each other.
        foreach (int side in apart > 0 ? new[] { -1, 1 } : [0])
        {
            // The parts are built around the y axis, and this lays that axis along x. It has to
            // come last, or the bolts below would not circle the axle.
            Matrix4x4 place = Turn(0, 90) * Move(side * apart, 0, 0);
            m.In(place).Hoop(radius - thick, thick, Red);
            m.In(Move(0, -0.02f, 0) * place).Drum(radius - thick * 1.5f, 0.04f, 0.015f, Cream, Cream, steps: 20);
            m.In(Move(0, -0.035f, 0) * place).Drum(radius * 0.26f, 0.07f, 0.015f, Gold, Gold, steps: 14);
            for (int i = 0; i < 5; i++)
                foreach (int face in new[] { -1, 1 })
                    m.In(Move(radius * 0.5f, face * 0.02f, 0) * Turn(i * 72) * place).Ball(radius * 0.12f, Blue, 4);
        }
    }
}
