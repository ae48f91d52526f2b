/*
 * Builds the props for hitting, throwing and hiding behind, each from a lambda that shapes a mesh
 * and, for most, an initializer that says where it is held. Mallet and Slice shape whole families
 * whose members differ in name and colour alone. In a product of matrices the leftmost acts first,
 * so a Scale or Stretch ahead of a Move resizes a part and leaves its place alone. Where Sized
 * follows, it multiplies the mesh and its points together, so all numbers before it belong to one
 * unscaled measure.
 */
using System.Numerics;
using static Knockabout.Toybox.Making.Clay;
using static Knockabout.Engine.Scenes.Place;
using static Knockabout.Toybox.Making.Solids;
using static Knockabout.Toybox.Making.Trimmings;

namespace Knockabout.Toybox.Props;

/// <summary>Things to hit with, to throw, and to hide behind.</summary>
public static class Handy
{
    /// <summary>A squeaky hammer for two hands.</summary>
    public static readonly Prop Hammer = Mallet("swing-hammer", Red), GiantHammer = Mallet("giant-hammer", Violet);

    /// <summary>
    /// Both hammers get the same measures here; a difference in size has to come from whoever uses
    /// them.
    /// </summary>
    static Prop Mallet(string name, Surface paint) => new(name, new(m =>
    {
        m.Drum(0.036f, 0.92f, 0.015f, Cream, paint, 9);
        m.Ball(0.055f, Gold);
        m.In(Move(0, 0.70f, 0)).Drum(0.07f, 0.46f, 0.02f, Gold, Gold, steps: 14);
        // The head is 0.62 * 1.22 = 0.756 long and starts at z -0.38, so its front face lies at
        // about 0.376, right behind the star at 0.38 and the GunPoint at 0.39. The 29 points in
        // the middle are bellows: the cosine repeats every 7 steps, which makes four folds, and
        // starts and ends in a groove. They follow six cap points, so they are rows 6 to 34;
        // adding a point means changing the bounds of the gold paint too.
        m.In(Scale(1.22f) * Ahead(0, 0.93f, -0.38f)).Lathe(
        [
            new(0, 0), new(0.15f, 0), new(0.195f, 0.02f), new(0.21f, 0.06f), new(0.21f, 0.14f), new(0.195f, 0.16f),
            .. Enumerable.Range(0, 29).Select(i => new Vector2(0.165f - 0.028f * MathF.Cos(i * MathF.Tau / 7), 0.17f + i * 0.01f)),
            new(0.195f, 0.46f), new(0.21f, 0.48f), new(0.21f, 0.56f), new(0.195f, 0.60f), new(0.15f, 0.62f), new(0, 0.62f)
        ], (row, _) => row is > 4 and < 35 ? Gold : paint);
        m.In(Move(0, 0.93f, 0.38f)).Cutout(Star(5, 0.14f, 0.07f), 0.03f, Cream);
    })) { Grip = new(0, 0.12f, 0), GunPoint = new(0, 0.93f, 0.39f) };

    /// <summary>Somebody's breakfast is still in it.</summary>
    public static readonly Prop Pan = new Prop("frying-pan", new(m =>
    {
        m.Drum(0.032f, 0.36f, 0.015f, Oak, Oak, steps: 14);
        // The shank ends at y 0.43, past the lower edge of the pan at 0.66 - 0.285 = 0.375, and so
        // joins handle and pan.
        m.In(Move(0, 0.31f, 0)).Drum(0.022f, 0.12f, 0.01f, Dark, Dark, steps: 14);
        // Runs up the outside to the rim and back down the inside, so the pan has a floor 0.028
        // thick and opens ahead, where the egg lies.
        m.In(Ahead(0, 0.66f, -0.03f)).Lathe([new(0, 0), new(0.22f, 0), new(0.25f, 0.02f), new(0.285f, 0.08f), new(0.28f, 0.09f), new(0.265f, 0.08f), new(0.235f, 0.03f), new(0, 0.028f)], Dark);
        m.Knead(0.016f, Surface.Lacquer(0xFFFDF6), Egg(-0.01f, 0.66f, 0.005f, 0.14f, 0.13f, 0.018f), Egg(0.09f, 0.74f, 0.005f, 0.08f, 0.07f, 0.016f),
            Egg(-0.09f, 0.58f, 0.005f, 0.08f, 0.06f, 0.016f), Egg(0.08f, 0.57f, 0.005f, 0.06f, 0.07f, 0.016f));
        m.In(Stretch(1, 1, 0.6f) * Move(0, 0.67f, 0.022f)).Ball(0.066f, Surface.Lacquer(0xFFB820));
    })) { Grip = new(0, 0.12f, 0), GunPoint = new(0, 0.66f, 0.06f) }.Sized(1.15f);

    /// <summary>The lid of a very big toy box.</summary>
    public static readonly Prop Shield = new Prop("shield", new(m =>
    {
        // Every four columns change colour. With 32 of them that gives eight wedges, an even
        // number, so blue meets cream at the seam as well.
        m.In(Ahead(0, 0.36f, -0.03f)).Lathe([new(0, 0), new(0.33f, 0), new(0.33f, 0.03f), new(0.22f, 0.075f), new(0.10f, 0.10f), new(0, 0.105f)], (_, column) => column / 4 % 2 == 0 ? Blue : Cream, 32);
        m.In(Ahead(0, 0.36f, -0.01f)).Hoop(0.33f, 0.032f, Gold);
        m.In(Stretch(1, 1, 0.5f) * Move(0, 0.36f, 0.07f)).Ball(0.115f, Gold);
        m.In(Move(0, 0.36f, 0.135f)).Cutout(Star(5, 0.075f, 0.036f), 0.03f, Red);
        // The strap stands off behind the board, and the Grip at y 0.36 is halfway along it.
        m.In(Matrix4x4.Identity).Tube(0.02f, _ => Rope, new(0, 0.50f, -0.03f), new(0, 0.44f, -0.09f), new(0, 0.28f, -0.09f), new(0, 0.22f, -0.03f));
    })) { Grip = new(0, 0.36f, -0.08f) }.Sized(1.1f);

    public static readonly Prop Fish = new Prop("fish", new(m =>
    {
        Surface skin = Surface.Lacquer(0x2FC0C8), fin = Surface.Lacquer(0xFF8A5C);
        // Spelled out as a Lump because the body needs Patches, here a cream one low down for the
        // belly.
        m.Knead(new Lump(skin, Egg(0, 0.20f, 0.03f, 0.115f, 0.17f, 0.23f), Cone(new(0, 0.20f, -0.1f), 0.10f, new(0, 0.21f, -0.27f), 0.035f))
        {
            Cell = 0.03f, Patches = [new(Palette.Cream, new(0, 0.06f, 0.08f), new(0.3f, 0.13f, 0.3f))]
        });
        // Tail and back fins lie on the middle plane. The side fin is given for one side, and Twin
        // supplies its mirror image.
        m.Knead(0.025f, fin,
            Cone(new(0, 0.22f, -0.27f), 0.035f, new(0, 0.35f, -0.38f), 0.06f).Flat(1, 0.5f), Cone(new(0, 0.20f, -0.27f), 0.035f, new(0, 0.09f, -0.38f), 0.055f).Flat(1, 0.5f),
            Cone(new(0, 0.34f, 0.08f), 0.05f, new(0, 0.41f, -0.08f), 0.045f).Flat(1, 0.45f), Cone(new(0.11f, 0.17f, 0.02f), 0.035f, new(0.19f, 0.13f, -0.10f), 0.045f).Flat(1, 0.5f).Twin);
        m.In(Stretch(1, 1.1f, 0.9f) * Ahead(0, 0.165f, 0.25f)).Hoop(0.042f, 0.026f, Pink, 16);
        foreach (int side in new[] { -1, 1 })
            m.Eye(Turn(side * 62) * Move(side * 0.085f, 0.265f, 0.145f), 0.058f, side * -0.2f);
    })) { Grip = new(0, 0.2f, -0.25f) }.Sized(1.3f);

    public static readonly Prop Cake = new Prop("cake", new(m =>
    {
        Surface icing = Surface.Lacquer(0xFF94B8), cream = Surface.Paint(0xFFFBF2);
        m.Drum(0.27f, 0.03f, 0.012f, Blue, Blue);
        m.In(Move(0, 0.025f, 0)).Drum(0.215f, 0.20f, 0.02f, Surface.Felt(0xF6CB86), Surface.Felt(0xFFF3DC), 3);
        // The drips hang at ten even angles, and i * 3 % 5 runs 0, 3, 1, 4, 2 and repeats, so
        // their lower ends lie between 0.17 and 0.098 with no two neighbours alike.
        m.Knead(0.026f, icing, [Egg(0, 0.225f, 0, 0.228f, 0.045f, 0.228f), .. Enumerable.Range(0, 10).Select(i =>
        {
            Vector2 side = Around(i * MathF.Tau / 10 + 0.3f) * 0.212f;
            return Cone(new(side.X, 0.21f, side.Y), 0.036f, new(side.X, 0.17f - i * 3 % 5 * 0.018f, side.Y), 0.027f).Soft(0.03f);
        })]);
        for (int i = 0; i < 7; i++)
        {
            Vector2 side = Around(i * MathF.Tau / 7) * 0.155f;
            m.In(Move(side.X, 0.26f, side.Y)).Lathe([new(0.045f, 0), new(0.05f, 0.015f), new(0.03f, 0.045f), new(0, 0.075f)], cream, 12);
        }
        m.In(Move(0, 0.25f, 0)).Drum(0.042f, 0.15f, 0.012f, Red, cream, 4);
        // The flame's profile starts 0.02 below its place, at y 0.40, which is the top of the
        // candle.
        m.In(Move(0, 0.42f, 0)).Lathe([new(0, -0.02f), new(0.055f, 0.03f), new(0.05f, 0.07f), new(0.02f, 0.14f), new(0, 0.19f)], Surface.Glow(0xFFB23A, 2));
    })) { Grip = new(0, 0.02f, 0) }.Sized(1.2f);

    /// <summary>Thrown by one who bakes. Its middle is at the origin.</summary>
    public static readonly Prop Toast = Slice("toast", Cream), JamToast = Slice("jam-toast", Surface.Lacquer(0xD93A5B)), BurntToast = Slice("burnt-toast", Dark);

    public static readonly Prop Duck = new Prop("rubber-duck", new(m =>
    {
        m.Knead(0.03f, Gold, Egg(0, 0.145f, -0.01f, 0.175f, 0.145f, 0.215f), Ball(0, 0.355f, 0.085f, 0.13f), Cone(new(0, 0.19f, -0.17f), 0.075f, new(0, 0.30f, -0.27f), 0.022f),
            Egg(0.165f, 0.175f, -0.03f, 0.035f, 0.075f, 0.115f).Soft(0.02f).Twin);
        m.Knead(0.02f, Surface.Lacquer(0xFF7A2E), Egg(0, 0.345f, 0.225f, 0.065f, 0.022f, 0.06f), Egg(0, 0.318f, 0.212f, 0.048f, 0.02f, 0.045f).Soft(0.01f));
        m.Eyes(Turn(0, 0, -6) * Move(0, 0.395f, 0.185f), 0.038f, 0.062f);
    })) { Grip = new(0, 0.2f, 0) }.Sized(1.2f);

    /// <summary>Carries a small puppet away, or slows its fall.</summary>
    public static readonly Prop Balloon = new("balloon", new(m =>
    {
        // A half circle from bottom to top, with its lower half drawn out to 0.29 and its upper
        // half to 0.235. The sine makes it fuller above than below, and the cosine closes it on
        // the axis at both ends.
        Vector2[] skin = [.. Steps(16, -MathF.PI / 2, MathF.PI / 2).Select(a => Around(a) * new Vector2(0.235f + 0.03f * MathF.Sin(a), a < 0 ? 0.29f : 0.235f))];
        m.In(Move(0, 0.93f, 0)).Lathe(skin, Red);
        m.In(Move(0, 0.60f, 0)).Lathe([new(0, 0), new(0.045f, 0), new(0.04f, 0.015f), new(0.015f, 0.05f)], Red, 12);
        // Seventeen points lead the wavy string from the knot at y 0.60 down to 0.088, where it
        // meets the top of the ring in the hand.
        m.In(Matrix4x4.Identity).Tube(0.009f, _ => Cream, [.. Enumerable.Range(0, 17).Select(i => new Vector3(MathF.Sin(i * 0.6f) * 0.03f, 0.60f - i * 0.032f, 0))]);
        m.In(Ahead(0, 0.05f, 0)).Hoop(0.04f, 0.016f, Oak, 16);
        m.Eyes(Turn(0, 0, -4) * Move(0, 0.97f, 0.235f), 0.045f, 0.06f);
        m.Smile(Move(0, 0.87f, 0.255f), 0.10f, 0.05f, 0.009f, Dark);
    })) { Grip = new(0, 0.05f, 0) };

    /// <summary>Worth as much as K.O.s to whoever touches it.</summary>
    public static readonly Prop TreasureBall = new("treasure-ball", new(m =>
    {
        // Lifting the centre by the radius makes the ball rest on the origin.
        const float Radius = 0.5f;
        m.In(Move(0, Radius, 0)).Ball(Radius, Gold, 24);
        for (int i = 0; i < 5; i++)
            m.In(Move(0, 0, Radius - 0.02f) * Turn(0, i * 72) * Move(0, Radius, 0)).Cutout(Star(5, 0.2f, 0.1f), 0.08f, Cream);
    }));

    /// <summary>For matches with goals: a metre of plush, with paw prints where others have pentagons.</summary>
    public static readonly Prop PawBall = new("paw-ball", new(m =>
    {
        // A const, so that the static local function Out may use it. The pad offsets and the
        // factor 115 below are fitted to this radius and must change with it.
        const float Radius = 0.5f;
        Surface pad = Surface.Felt(0x4B3A78);
        m.Knead(new Lump(Surface.Plush(0xFFF3DC), Ball(0, Radius, 0, Radius)) { Cell = 0.05f });
        // Two of them at the poles, five around each.
        for (int i = 0; i < 12; i++)
        {
            // The tangent of 26.57 degrees is one half; at that height two rings of five and the
            // two poles are spaced like the corners of an icosahedron.
            float height = i < 2 ? 90 : 26.57f;
            // Even and odd i tilt opposite ways. Each ring steps by 72 degrees and is shifted by
            // 36 against the other, so the paws interlock.
            Matrix4x4 side = Turn(i * 36, 0, i % 2 == 0 ? -height : height) * Move(0, Radius, 0);
            Pad(side, 0, -0.045f, 0.095f);
            // The toes sit at x -0.1275, -0.0425, 0.0425 and 0.1275, and the inner two reach
            // higher, which makes the arch of a paw.
            for (int toe = 0; toe < 4; toe++) Pad(side, (toe - 1.5f) * 0.085f, toe is 1 or 2 ? 0.105f : 0.06f, 0.042f);
        }

        // Flattens the pad, tilts it to the curve, sets it on the surface and then carries it to
        // its side of the ball. On a radius of 0.5 one unit of length is about 115 degrees, so a
        // toe at y 0.105 tilts by 12.
        void Pad(Matrix4x4 side, float x, float y, float radius) =>
            m.In(Stretch(1.1f, 1, 0.5f) * Turn(x * 115, 0, -y * 115) * Out(x, y) * side).Ball(radius, pad, 7);

        // Finds the depth at which (x, y) lies on the sphere. It needs x and y within the radius,
        // or the root is NaN; the farthest toe is about 0.14 out.
        static Matrix4x4 Out(float x, float y) => Move(x, y, MathF.Sqrt(Radius * Radius - x * x - y * y));
    })) { Grip = new(-0.5f, 0.5f, 0) };

    /// <summary>Burns; the hand holds its lower end.</summary>
    public static readonly Prop Match = new("match", new(m =>
    {
        // Reaches from y -0.06 to 0.30, so the origin, where the Grip stays by default, is near
        // the lower end.
        m.In(Move(0, 0.12f, 0)).Box(new(0.035f, 0.36f, 0.035f), 0.01f, Oak);
        m.In(Move(0, 0.31f, 0)).Ball(0.035f, Red);
        m.In(Move(0, 0.33f, 0)).Lathe([new(0, -0.03f), new(0.05f, 0.02f), new(0.045f, 0.06f), new(0.02f, 0.13f), new(0, 0.18f)], Surface.Glow(0xFFB23A, 2));
    }));

    static Prop Slice(string name, Surface spread) => new(name, new(m =>
    {
        m.Box(new(0.36f, 0.36f, 0.07f), 0.03f, Oak);
        // Narrower than the bread but 0.01 thicker, so the spread stands out by 0.005 on both
        // faces and leaves a crust around it.
        m.Box(new(0.30f, 0.30f, 0.08f), 0.02f, spread);
    })) { Grip = new(0, 0, 0) };
}
