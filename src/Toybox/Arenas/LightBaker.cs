/*
 * Produces a byte picture that holds, for each point of a grid over the arena, the distance to the
 * nearest triangle, capped at BakedLight.Farthest. Get first looks for a kept file, whose name is
 * a hash of the area and the pieces; failing that, it has a new LightBaker measure the triangles
 * and Keep store the result. Measuring lowers the squared distances triangle by triangle and then
 * turns them into bytes. The squares only ever fall, so an instance serves one measurement.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Knockabout.Engine;
using Knockabout.Engine.Settings;

namespace Knockabout.Toybox.Arenas;

/// <summary>Measures how near an arena's scenery is to each place of it, once: the result is kept as a file.</summary>
sealed class LightBaker(Vector4 area)
{
    readonly int side = BakedLight.SideOf(area);
    readonly Vector3 low = BakedLight.LowOf(area);
    /// <summary>
    /// Squared distances, with x running fastest, then z, then the layer. They start at the cap, so
    /// a place that no triangle reaches ends up as 255.
    /// </summary>
    readonly float[] squares = [.. Enumerable.Repeat(BakedLight.Farthest * BakedLight.Farthest, BakedLight.SideOf(area) * BakedLight.SideOf(area) * BakedLight.Layers)];

    /// <param name="pieces">What never moves; the file bears a name that follows from it.</param>
    /// <param name="triangles">Three corners each, in the arena.</param>
    public static byte[] Get(IEnumerable<Piece> pieces, Vector4 area, Func<IEnumerable<Vector3>> triangles)
    {
        var file = Path.Combine(BuildCache.Folder("light", typeof(LightBaker).Assembly), NameOf(pieces, area) + ".light");
        int length = BakedLight.SideOf(area) * BakedLight.SideOf(area) * BakedLight.Layers;
        if (File.Exists(file) && File.ReadAllBytes(file) is var kept && kept.Length == length && kept.ContainsAnyExcept((byte)0)) return kept; // zeros are what a failing machine leaves
        // The triangles come as a function so that they are built only when no usable file exists.
        var made = new LightBaker(area).Measure(triangles());
        Keep(file, made);
        return made;
    }

    /// <summary>
    /// Order counts: the same pieces in another sequence give another name. Twelve bytes of the
    /// hash make 24 hex digits.
    /// </summary>
    internal static string NameOf(IEnumerable<Piece> pieces, Vector4 area)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(MemoryMarshal.AsBytes([area]));
        foreach (var piece in pieces)
        {
            hash.AppendData(Encoding.UTF8.GetBytes(PieceBook.Looks(piece.Element)));
            hash.AppendData(MemoryMarshal.AsBytes([piece.Place]));
        }
        return Convert.ToHexStringLower(hash.GetHashAndReset().AsSpan(0, 12));
    }

    static void Keep(string file, byte[] made)
    {
        try
        {
            // Written under a name of this process's own and then moved, so that another process
            // doesn't read a half-written file. If that fails, Get still returns the bytes.
            var aside = $"{file}.{Environment.ProcessId}";
            File.WriteAllBytes(aside, made);
            File.Move(aside, file, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.ErrorOnce($"Baked light can't be kept: {e.Message}");
        }
    }

    byte[] Measure(IEnumerable<Vector3> corners)
    {
        // The number of corners must be a multiple of three, or the last chunk is too short and
        // indexing it throws.
        foreach (var triangle in corners.Chunk(3)) Measure(triangle[0], triangle[1], triangle[2]);
        var picture = new byte[squares.Length];
        for (int i = 0; i < squares.Length; i++)
        {
            // Lays the layers out as tiles, Columns to a row. With side 10 and Columns 4, i = 523
            // is x 3, z 2, layer 5; that goes to column 13, row 12, which is byte 493.
            int x = i % side, z = i / side % side, layer = i / side / side;
            int column = layer % BakedLight.Columns * side + x, row = layer / BakedLight.Columns * side + z;
            // 0 means touching and 255 the cap. Adding a half rounds: half of Farthest gives 127.5
            // and is stored as 128.
            picture[row * side * BakedLight.Columns + column] = (byte)(MathF.Sqrt(squares[i]) / BakedLight.Farthest * 255 + 0.5f);
        }
        return picture;
    }

    /// <summary>Tells all places around a triangle how near it is.</summary>
    void Measure(Vector3 a, Vector3 b, Vector3 c)
    {
        var reach = new Vector3(BakedLight.Farthest);
        var last = new Vector3(side - 1, BakedLight.Layers - 1, side - 1);
        // The triangle's bounds, widened by the cap and counted in cells; points outside couldn't
        // get below the cap. From 2.3 to 5.8 the loops visit 3, 4 and 5, and a triangle too far
        // off the grid visits none.
        Vector3 from = Vector3.Max((Vector3.Min(a, Vector3.Min(b, c)) - reach - low) / BakedLight.Cell, Vector3.Zero);
        Vector3 to = Vector3.Min((Vector3.Max(a, Vector3.Max(b, c)) + reach - low) / BakedLight.Cell, last);
        for (int y = (int)MathF.Ceiling(from.Y); y <= to.Y; y++)
            for (int z = (int)MathF.Ceiling(from.Z); z <= to.Z; z++)
                for (int x = (int)MathF.Ceiling(from.X); x <= to.X; x++)
                {
                    ref float square = ref squares[(y * side + z) * side + x];
                    square = MathF.Min(square, SquareTo(low + new Vector3(x, y, z) * BakedLight.Cell, a, b, c));
                }
    }

    /// <summary>The square of a point's distance to a triangle.</summary>
    static float SquareTo(Vector3 p, Vector3 a, Vector3 b, Vector3 c)
    {
        Vector3 normal = Vector3.Cross(b - a, c - a);
        bool isAbove = IsInside(a, b) && IsInside(b, c) && IsInside(c, a);
        // Above the face, the distance to the plane counts. A triangle without area passes every
        // IsInside test with a zero normal, so the length check keeps it from dividing by zero and
        // sends it to the edges.
        if (isAbove && normal.LengthSquared() > 1e-12f) return MathF.Pow(Vector3.Dot(normal, p - a), 2) / normal.LengthSquared();
        return MathF.Min(ToLine(a, b), MathF.Min(ToLine(b, c), ToLine(c, a)));

        bool IsInside(Vector3 from, Vector3 to) => Vector3.Dot(Vector3.Cross(to - from, p - from), normal) >= 0;

        float ToLine(Vector3 from, Vector3 to)
        {
            Vector3 along = to - from;
            // Clamped to stay on the edge: from (0,0,0) to (4,0,0), the point (6,3,0) gives 1.5,
            // cut to 1, and a square of 13. An edge without length gives 0, its own start.
            float part = Math.Clamp(Vector3.Dot(p - from, along) / MathF.Max(along.LengthSquared(), 1e-12f), 0, 1);
            return Vector3.DistanceSquared(p, from + along * part);
        }
    }
}
