/*
 * Sew has SurfaceNet find the vertices of a lump, and dresses each in Skin before it goes into the
 * mesh builder. Skin first weighs the bones, because the strongest one decides in which rest
 * position the patches are measured for colour. Borders are then sewn on as separate strips, whose
 * vertices get their weights from the same lump through OnTop, so that they move with the skin
 * below.
 */
using System.Numerics;

namespace Knockabout.Toybox.Making;

/// <summary>Makes skin from lumps: mesh, colours, and weights from the distances to the shapes.</summary>
public static class Tailor
{
    /// <summary>How far a bone's pull reaches past its own shapes; more bends softer.</summary>
    const float Softness = 0.022f;

    /// <param name="coarse">For far puppets and slow machines: about a third of the triangles.</param>
    public static void Sew(Lump lump, MeshBuilder mesh, bool coarse = false)
    {
        // Thin tips get lost in large cells, so coarse meshes rather leave the surface.
        var (cell, tolerance) = coarse ? (lump.Cell * 1.4f, lump.Cell) : (lump.Cell, lump.Cell * 0.3f);
        // The indices that mesh.Add returns come back through WoundQuad, so the builder may
        // already hold other things. WoundQuad drops the collapsed triangles that merged cells
        // produce.
        SurfaceNet.Build(lump, cell, tolerance, (point, normal, near) => mesh.Add(Skin(lump, point, normal, near)), mesh.WoundQuad);
        foreach (Border border in lump.Borders.SelectMany(border => border.Both)) SewBorder(lump, border, mesh, coarse);
    }

    /// <summary>The outer half of a ring.</summary>
    static void SewBorder(Lump lump, Border border, MeshBuilder mesh, bool coarse)
    {
        int steps = border.Reach > 0.3f ? 28 : 14, bends = coarse ? 2 : 3;
        if (coarse) steps /= 2;
        Matrix4x4 bind = Dummy.ToSkin(border.Bone);
        int[,] corners = new int[steps + 1, bends + 1];
        for (int step = 0; step <= steps; step++)
        {
            Vector2 turn = Solids.Around(step * MathF.Tau / steps);
            Vector3 outward = new(turn.X, 0, turn.Y), edge = border.Middle + outward * border.Reach;
            // Walks in or out by the distance to the lump until the edge lies about on the skin;
            // the sign of the distance picks the direction.
            for (int i = 0; i < 20; i++) edge -= outward * lump.Distance(Vector3.Transform(edge, bind));
            for (int bend = 0; bend <= bends; bend++)
            {
                // Runs from -1.8 to 1.8 radians, a little more than half a circle, so that both
                // rims of the strip, where the cosine is -0.23, end up behind the edge and under
                // the skin.
                Vector2 around = Solids.Around((bend / (float)bends - 0.5f) * 3.6f);
                Vector3 point = edge + outward * around.X * border.Height / 2 + Vector3.UnitY * (around.Y * border.Height + border.Rise);
                // The section is an ellipse half as deep as it is high, so its normal leans
                // outwards and the upward part counts half.
                Vector3 normal = outward * around.X + Vector3.UnitY * around.Y * 0.5f;
                corners[step, bend] = mesh.Add(OnTop(lump, Vector3.Transform(point, bind), Vector3.TransformNormal(normal, bind), border.Surface));
                if (step > 0 && bend > 0) mesh.Quad(corners[step - 1, bend - 1], corners[step, bend - 1], corners[step, bend], corners[step - 1, bend]);
            }
        }
    }

    static Vertex Skin(Lump lump, Vector3 point, Vector3 normal, ulong near)
    {
        Vertex vertex = new(point, normal, lump.Surface);
        Bone nearest = Weigh(lump, point, ref vertex, near);
        Vector3 rest = Dummy.ToRest(nearest, point);
        Colour(lump, rest, nearest, ref vertex);
        // Comes after Colour, which may replace the whole colour and its alpha. Alpha is 0 inside
        // the patch and grows over 0.04 outside it: 0.02 away gives 127.
        foreach (Patch patch in lump.Shaved)
            vertex.Colour = vertex.Colour with { A = Math.Min(vertex.Colour.A, (byte)Math.Clamp(-patch.Depth(rest, nearest) / 0.04f * 255, 0, 255)) };
        return vertex;
    }

    /// <summary>Another stuff that moves with the lump below it.</summary>
    public static Vertex OnTop(Lump lump, Vector3 point, Vector3 normal, Surface surface)
    {
        Vertex vertex = new(point, normal, surface);
        Weigh(lump, point, ref vertex);
        return vertex;
    }

    /// <summary>Sets the four strongest bones and returns the first.</summary>
    static Bone Weigh(Lump lump, Vector3 point, ref Vertex vertex, ulong near = ulong.MaxValue)
    {
        Span<float> pull = stackalloc float[Rig.Count];
        for (int i = 0; i < lump.Shapes.Length; i++)
        {
            if ((near >> i & 1) == 0) continue;
            Shape shape = lump.Shapes[i];
            float distance = shape.Distance(Dummy.ToRest(shape.Bone, point));
            ref float best = ref pull[(int)shape.Bone];
            // The pull is 1 on a shape's surface, 0.37 at one Softness outside, and stops growing
            // at 0.06 inside, at about 15. Only a bone's best shape counts, so many small shapes
            // do not add up.
            best = MathF.Max(best, MathF.Exp(-MathF.Max(distance, -0.06f) / Softness));
        }
        Span<int> bones = stackalloc int[4];
        Span<float> weights = stackalloc float[4];
        float sum = 0;
        for (int i = 0; i < 4; i++)
        {
            int strongest = 0;
            for (int bone = 1; bone < pull.Length; bone++)
                if (pull[bone] > pull[strongest]) strongest = bone;
            (bones[i], weights[i]) = (strongest, pull[strongest]);
            sum += pull[strongest];
            pull[strongest] = 0;
        }
        uint left = 255;
        vertex.Bones = vertex.Weights = 0;
        // Goes from weakest to strongest, so that the strongest takes what rounding leaves and the
        // bytes always add up to 255. Shares of 0.6, 0.3, 0.1 and 0 become 154, 76, 25 and 0, the
        // strongest in the lowest byte.
        for (int i = 3; i >= 0; i--)
        {
            uint weight = i == 0 ? left : (uint)(weights[i] / sum * 255);
            left -= weight;
            vertex.Bones |= (uint)bones[i] << 8 * i;
            vertex.Weights |= weight << 8 * i;
        }
        return (Bone)bones[0];
    }

    /// <summary>
    /// Near a border a vertex keeps both colours and its distance to it, and the shader cuts crisply between them.
    /// </summary>
    static void Colour(Lump lump, Vector3 rest, Bone bone, ref Vertex vertex)
    {
        // Finish.X is the depth in Paint: negative on the side of Colour, positive on that of
        // Paint, 0 when there is no border to keep.
        float near = lump.Cell * 2.5f;
        foreach (Patch patch in lump.Patches)
        {
            float depth = patch.Depth(rest, bone);
            bool same = patch.Rgb == vertex.Paint.Digits;
            if (same && vertex.Finish.X == 0) continue;
            // Patches of one colour join into one area, so the greater depth counts.
            if (same) depth = MathF.Max(depth, vertex.Finish.X);
            bool closerBorder = vertex.Finish.X != 0 && depth < -MathF.Abs(vertex.Finish.X);
            if (depth < -near || closerBorder) continue;
            // The vertex lies in the earlier patch, so that colour becomes the ground on which the
            // new one is painted.
            if (vertex.Finish.X > 0 && !same) vertex.Colour = vertex.Paint;
            vertex.Paint = patch.Colour;
            vertex.Finish.X = depth;
            // Deep inside there is no border to draw, so the patch takes both colours, covering
            // what earlier patches left.
            if (depth < near) continue;
            vertex.Colour = patch.Colour;
            vertex.Finish.X = 0;
        }
    }
}
