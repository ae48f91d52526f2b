/*
 * Builds the mesh of one species' face in one mood by laying flat pieces and threads on the relief
 * of its head. Make sews the species' own marks first, then blush and eye for either side, then
 * the mouth. Eye and Mouth choose shapes by mood, and Rest chooses by Smile when the mood is
 * normal. They share one Applique whose Lift says how high the next piece lies, so pieces go on
 * from back to front and their order matters. Shapes are written in eye or mouth sizes and turned
 * into head coordinates by a local At.
 */
using System.Numerics;

namespace Knockabout.Toybox.Puppets;

/// <summary>Sews one mood's face. The moods' meshes are swapped whole, since a face is small.</summary>
public static class FaceMaker
{
    /// <summary>Snouts bend so much that a mouth would sink into them here and there.</summary>
    const float ClearOfFur = 0.012f;

    static readonly Surface dark = new(Colour.Rgb(0x2A1B33), Gloss: 0.9f);
    static readonly Surface yarn = Surface.Felt(0x3A2434);
    static readonly Surface tooth = Surface.Glow(0xFFFFFF, 0.3f);
    static readonly Surface spark = Surface.Glow(0xFFFFFF, 0.6f);
    static readonly Surface tongue = Surface.Felt(0xFF6F7D);
    static readonly Surface gullet = Surface.Felt(0x6E1F33);

    public static Mesh Make(Species species, Mood mood, (uint, uint)[] dyes, bool coarse = false)
    {
        MeshBuilder mesh = new();
        Face face = species.Face;
        // The relief includes the ears, but every vertex is tied to the head bone, so the face
        // moves rigidly with the head.
        Applique sewn = new(new Relief(species.Head), (point, normal, surface) => new Vertex(point, normal, surface, (int)Bone.Head), mesh, coarse);
        face.Marks?.Invoke(sewn);
        // Read after the marks, so eyes and mouth start from whatever height those left. Going
        // back to it for each side keeps the second eye from lying higher than the first.
        float ground = sewn.Lift;
        foreach (int side in new[] { 1, -1 })
        {
            sewn.Lift = ground;
            if (face.Blush is { } blush) sewn.Oval(blush * new Vector2(side, 1), new(0.050f, 0.032f), 0.006f, Surface.Felt(0xFF9AA6));
            Eye(sewn, face, mood, side);
        }
        // Starts from the ground again and not from the height the eyes reached, so the mouth
        // doesn't float.
        sewn.Lift = ground + ClearOfFur;
        if (face.Smile != Smile.Bill) Mouth(sewn, face, mood); // a bill is a mouth already
        return mesh.Dye(dyes).BuildToy();
    }

    static void Eye(Applique sewn, Face face, Mood mood, int side)
    {
        Vector2 eye = face.Eye * new Vector2(side, 1);
        float size = face.EyeSize * (side < 0 ? face.Odd : 1);
        Surface white = new(Colour.Rgb(face.White), Gloss: 0.5f);
        // Multiplying x by side makes positive x point away from the nose on both eyes. For an eye
        // at 0.148 of size 0.094, x = 0.75 lands at 0.2185 on the left and -0.2185 on the right.
        Vector2 At(float x, float y) => eye + new Vector2(x * side, y) * size;
        switch (mood)
        {
            // A closed, happy arch: the ends sit at -0.25 and the middle at -0.25 + 0.85 = 0.60.
            // Like the next two moods it returns early, without pupil, lid or brow.
            case Mood.Laughing:
                sewn.Thread(size * 0.24f, yarn, Arc(9, t => At(-0.75f + 1.5f * t, -0.25f + 0.85f * MathF.Sin(t * MathF.PI))));
                return;
            // The thread runs from the outer corner to a point near the nose and back, which makes
            // > and < of the two eyes.
            case Mood.Hit:
                sewn.Thread(size * 0.24f, yarn, At(0.75f, 0.62f), At(-0.15f, 0.31f), At(-0.62f, 0.05f), At(-0.15f, -0.22f), At(0.75f, -0.50f));
                return;
            case Mood.Unconscious:
                sewn.Oval(eye, new Vector2(0.92f, 1.02f) * size, 0.010f, white);
                // A spiral of 15.5 radians, about two and a half turns, mirrored by side. It
                // widens from 0.06 to 0.80 eye sizes and so stays on the eyeball. Dark eyeballs
                // get the light thread, or it would not show.
                sewn.Thread(size * 0.13f, face.White < 0x808080 ? tooth : dark, Arc(28, t => eye + Solids.Around(t * 15.5f * side) * size * (0.06f + 0.74f * t)));
                return;
        }

        // Anger and fright replace the face's own temper, so even a face without brows gets them
        // when angry. Frightened pupils shrink to 0.45 but not below 0.38 either way: (0.46, 0.95)
        // becomes (0.38, 0.4275).
        var (droop, frown, brows, pupilSize) = mood switch
        {
            Mood.Angry => (0.36f, 0.42f, 0.42f, face.Pupil),
            Mood.Scared => (0, -0.35f, face.Forehead, Vector2.Max(face.Pupil * 0.45f, new(0.38f))),
            _ => (face.Droop, face.Frown, face.Brows, face.Pupil)
        };
        bool scared = mood == Mood.Scared;
        Vector2 ball = (scared ? new Vector2(0.98f, 1.20f) : new Vector2(0.88f, 1.10f)) * size;
        sewn.Oval(eye, ball, 0.016f, white);

        // Gaze moves both pupils the same way, while Squint is mirrored and pulls them toward the
        // nose. Fright ignores both and stares straight ahead.
        Vector2 pupil = scared ? eye : eye + (face.Gaze + new Vector2(-face.Squint * side, -0.03f)) * size;
        sewn.Oval(pupil, new Vector2(0.62f, 0.80f) * size * pupilSize, 0.004f, dark);
        // Not mirrored, so both eyes catch the light on the same side. The floor of 0.4 below
        // keeps the glint visible on slit pupils.
        Vector2 glint = new Vector2(-0.22f, 0.34f) * size * pupilSize;
        sewn.Oval(pupil + glint, new Vector2(0.20f, 0.24f) * size * MathF.Max(pupilSize.X, 0.4f), 0.001f, spark);
        if (!scared) sewn.Oval(pupil - glint * 0.9f, new Vector2(0.10f, 0.11f) * size, 0.001f, spark);

        if (droop > 0)
        {
            // The part of the eye above a line; cross eyes have it fall toward the nose.
            float Line(float x) => 1.1f - 2.2f * droop + frown * x;
            // The middle of the fill must lie inside the lid, so it is halfway between the lid's
            // edge and the top of the eye. With droop 0.40 the edge is at 0.22 and the middle at
            // 0.685.
            sewn.Fill(At(0, (Line(0) + 1.15f) / 2), angle =>
            {
                // Follows the eyeball a tenth larger so that its rim is covered; points below the
                // line are raised to it, which gives the straight edge. At multiplies by side once
                // more, so the two cancel and the outline runs the same way round on both eyes.
                Vector2 edge = Solids.Around(angle) * ball / size * 1.10f;
                return At(edge.X * side, MathF.Max(edge.Y, Line(edge.X * side)));
            }, 0.008f, Surface.Felt(face.Lid));
            sewn.Thread(size * 0.13f, yarn, Arc(5, t => At(1.9f * t - 0.95f, Line(1.9f * t - 0.95f))));
        }
        // Frown tilts the brow and also flattens its arch. When angry it climbs from 0.504 at the
        // nose to 1.176 outside.
        if (brows > 0)
            sewn.Thread(size * 0.28f, yarn, Arc(6, t => At(1.7f * t - 0.85f, brows + 0.42f + frown * 1.6f * (t - 0.5f) + 0.25f * MathF.Sin(t * MathF.PI) * (1 - MathF.Abs(frown)))));
    }

    static void Mouth(Applique sewn, Face face, Mood mood)
    {
        float size = face.MouthSize;
        bool teeth = face.Smile == Smile.Teeth;
        Vector2 At(float x, float y) => face.Mouth + new Vector2(x, y) * size;
        switch (mood)
        {
            case Mood.Normal:
                Rest(sewn, face.Smile, At, size);
                break;
            case Mood.Laughing:
                Open(sewn, At(0, -0.05f), a => new Vector2(1.0f * MathF.Cos(a), MathF.Sin(a) > 0 ? 0.18f * MathF.Sin(a) : 0.85f * MathF.Sin(a)) * size, teeth);
                break;
            case Mood.Angry:
                // Bends the grin downward: its corners, normally 0.22 up, come to 0.9 * 0.22 - 0.2
                // = -0.002, below the middle at 0.05.
                Grin(sewn, (x, y) => At(x * 0.8f, y * 0.9f + 0.25f * (1 - x * x) - 0.2f), size);
                break;
            case Mood.Scared:
                Open(sewn, At(0, -0.15f), a => new Vector2(0.75f * MathF.Cos(a), 0.42f * MathF.Sin(a) + 0.07f * MathF.Sin(a * 5)) * size, false);
                break;
            case Mood.Hit:
                Open(sewn, At(0, -0.1f), a => Solids.Around(a) * new Vector2(0.5f, 0.55f) * size, false);
                break;
            case Mood.Unconscious:
                sewn.Thread(0.013f, yarn, Arc(12, t => At(1.6f * t - 0.8f, 0.12f * MathF.Sin(t * 12))));
                sewn.Oval(At(0.25f, -0.42f), new Vector2(0.26f, 0.45f) * size, 0.008f, tongue);
                break;
        }
    }

    static void Rest(Applique sewn, Smile smile, Func<float, float, Vector2> at, float size)
    {
        const float Thin = 0.014f;
        switch (smile)
        {
            case Smile.Teeth:
                Grin(sewn, at, size);
                break;
            case Smile.Open:
                Open(sewn, at(0, 0), a => new Vector2(MathF.Cos(a), MathF.Sin(a) > 0 ? 0.15f * MathF.Sin(a) : 0.75f * MathF.Sin(a)) * size, false);
                break;
            case Smile.Smirk:
                sewn.Thread(Thin, yarn, Arc(10, t => at(1.9f * t - 0.8f, 0.62f * t * t - 0.45f * MathF.Sin(t * MathF.PI) - 0.1f)));
                sewn.Thread(Thin, yarn, at(0.98f, 0.68f), at(1.12f, 0.50f), at(1.16f, 0.30f));
                break;
            case Smile.Pout:
                sewn.Thread(Thin, yarn, Arc(9, t => at(2 * t - 1, 0.5f * MathF.Sin(t * MathF.PI) - 0.25f)));
                break;
            case Smile.Fang:
                sewn.Thread(Thin, yarn, Arc(9, t => at(2 * t - 1, 0.34f * MathF.Sin(t * MathF.PI) - 0.15f)));
                // Hangs just under the line, which is at about 0.07 where x is 0.55.
                Tooth(sewn, at(0.55f, 0.02f), size * 0.17f, size * 0.48f);
                break;
            case Smile.Wobble:
                sewn.Thread(Thin, yarn, Arc(15, t => at(2 * t - 1, 0.17f * MathF.Sin(t * 14) - 0.1f)));
                break;
            case Smile.BuckTeeth:
                // The teeth go on before the thread, so the mouth line crosses over their tops.
                foreach (int side in new[] { -1, 1 })
                    sewn.Fill(at(side * 0.24f, -0.55f), a => at(side * 0.24f + 0.235f * Soft(MathF.Cos(a)), -0.55f + 0.40f * Soft(MathF.Sin(a))), 0.004f, tooth);
                sewn.Thread(Thin, yarn, Arc(11, t => at(2 * t - 1, -0.42f * MathF.Sin(t * MathF.PI) + 0.15f)));
                break;
            case Smile.Tongue:
                sewn.Oval(at(0.42f, -0.48f), new Vector2(0.17f, 0.30f) * size, 0.010f, tongue);
                sewn.Thread(Thin, yarn, Arc(15, t => at(2 * t - 1, -0.42f * MathF.Sin(t * MathF.PI) + 0.15f)));
                break;
            default:
                sewn.Thread(Thin, yarn, Arc(13, t => at(2 * t - 1, -0.42f * MathF.Sin(t * MathF.PI) + 0.15f)));
                break;
        }

        // Rounds a square's corners.
        static float Soft(float x) => MathF.CopySign(MathF.Pow(MathF.Abs(x), 0.5f), x);
    }

    static void Open(Applique sewn, Vector2 centre, Func<float, Vector2> outline, bool teeth)
    {
        // Outline gives offsets from the centre, already scaled. Its lowest, side and highest
        // points place tongue and teeth, so any mouth shape works if angle 0 is its side.
        Vector2 low = outline(-MathF.PI / 2), side = outline(0), high = outline(MathF.PI / 2);
        sewn.Fill(centre, a => centre + outline(a) * 1.10f + new Vector2(0, -0.004f), 0.002f, yarn);
        sewn.Fill(centre, a => centre + outline(a), 0.001f, gullet);
        // low.Y is negative, hence the minus. For a laugh the tongue reaches down to -0.782 mouth
        // sizes, inside the lip at -0.85.
        sewn.Fill(centre + low * 0.62f, a => centre + low * 0.62f + Solids.Around(a) * new Vector2(side.X * 0.52f, low.Y * -0.30f), 0.004f, tongue);
        // Five teeth or none. They are 0.31 apart and 0.30 wide, which leaves a thin gap.
        for (int i = -2; i <= 2 && teeth; i++)
            Tooth(sewn, centre + new Vector2(i * side.X * 0.31f, high.Y * 0.7f), side.X * 0.15f, side.X * 0.24f);
    }

    /// <summary>Bared teeth: a white band with a dark border and gaps.</summary>
    static void Grin(Applique sewn, Func<float, float, Vector2> at, float size)
    {
        Vector2 Band(float angle, float grow)
        {
            float x = MathF.Cos(angle), y = MathF.Sin(angle);
            // The power below 1 squares off the band's ends. It is taken of the absolute value and
            // the sign put back, since a fractional power of a negative number is NaN.
            return at(x * (1 + grow), 0.22f * x * x + MathF.CopySign(MathF.Pow(MathF.Abs(y), 0.6f), y) * (0.24f + grow));
        }
        sewn.Fill(at(0, 0), a => Band(a, 0.09f), 0.003f, yarn);
        sewn.Fill(at(0, 0), a => Band(a, 0), 0.003f, tooth);
        // One zigzag thread draws all the gaps; its swing shrinks from 0.11 in the middle to 0.044
        // at the ends, where the band narrows.
        sewn.Thread(size * 0.055f, yarn, [.. Enumerable.Range(-6, 13).Select(i => at(i / 6f * 0.95f, 0.22f * i * i / 36f + (i % 2 == 0 ? 0.11f : -0.11f) * (1 - i * i / 60f)))]);
    }

    /// <summary>A pointed tooth that hangs from its root.</summary>
    static void Tooth(Applique sewn, Vector2 root, float half, float height) =>
        sewn.Fill(root - new Vector2(0, height * 0.3f), a =>
        {
            // Zero over the upper half, which keeps the root flat, and 1 at the tip; the sides
            // draw in as it grows.
            float down = MathF.Max(-MathF.Sin(a), 0);
            return root + new Vector2(half * MathF.Cos(a) * (1 - 0.5f * down), -height * down);
        }, 0.002f, tooth);

    /// <summary>
    /// Points from t = 0 to t = 1 with both ends included, so count must be at least 2: a single
    /// point would divide zero by zero.
    /// </summary>
    static Vector2[] Arc(int count, Func<float, Vector2> at) => [.. Enumerable.Range(0, count).Select(i => at(i / (count - 1f)))];
}
