using System.Numerics;
using System.Xml;
using Knockabout.Engine;

namespace Knockabout.Toybox.Arenas;

/// <summary>An arena's meshes. Every piece hangs on a bone, so that one draw moves and places many.</summary>
sealed class Scenery(IReadOnlyList<Piece> pieces, IReadOnlyList<Mover> movers, Vector4 shadowArea) : IScenery
{
    const int MostBones = 24, MostVertices = 60_000;

    /// <summary>Milliseconds that the first picture waits for the builders: without its stage it would flash up.</summary>
    const int Patience = 150;

    /// <summary>Vertices of a whole arena. The game's own have up to 60,000.</summary>
    const int MostInAll = 1_000_000;

    /// <param name="Movers">The number of each piece's mover, -1 for none.</param>
    /// <param name="Fading">The number of a mover that may fade, and lies alone in its batches; else -1.</param>
    readonly record struct Batch(Mesh Mesh, Standing Standing, Matrix4x4[] Places, int[] Movers, int Fading);

    readonly Task<List<Batch>> work = Task.Run(() => Build(pieces, [.. movers], shadowArea));

    /// <summary>Water that mirrors what stands above it, and the number of its mover, -1 for none.</summary>
    readonly (Matrix4x4 Place, int Mover)? water = FindWater(pieces, [.. movers]);

    /// <summary>The number of the mover on which most of the scenery stands, -1 for none.</summary>
    readonly int ground = movers.ToList().FindIndex(mover => mover.IsGround);

    BakedLight? light;
    bool wasAwaited;

    public bool IsBuilt => work.IsCompleted;

    public void AddTo(DrawList list, ReadOnlySpan<Matrix4x4> movers, ReadOnlySpan<float> clearness)
    {
        if (!list.Waits && !IsBuilt && !IsBuiltSoon()) return;
        list.Baked ??= light ??= new(shadowArea, () => LightBaker.Get(pieces.Where(IsBaked), shadowArea, BakedCorners));
        if (ground >= 0 && Matrix4x4.Invert(movers[ground], out var back)) list.ToBaked = back * Home(ground);
        if (water is var (place, mover)) list.Mirror = mover < 0 ? place : place * movers[mover];
        Span<Matrix4x4> bones = stackalloc Matrix4x4[MostBones];
        foreach (var batch in work.Result)
        {
            for (int i = 0; i < batch.Places.Length; i++)
                bones[i] = batch.Movers[i] < 0 ? batch.Places[i] : batch.Places[i] * movers[batch.Movers[i]];
            if (batch.Fading >= 0 && batch.Fading < clearness.Length && clearness[batch.Fading] > 0) list.Tint = new(default, 0, Clearness: clearness[batch.Fading]);
            list.Add(batch.Standing, bones[..batch.Places.Length], batch.Mesh);
            list.Tint = default;
        }
    }

    bool IsBuiltSoon()
    {
        if (wasAwaited) return false;
        wasAwaited = true;
        return work.Wait(Patience);
    }

    static (Matrix4x4, int)? FindWater(IReadOnlyList<Piece> pieces, List<Mover> movers)
    {
        foreach (var piece in pieces)
            if (IsWater(piece)) return (piece.Place, piece.Mover is null ? -1 : movers.IndexOf(piece.Mover));
        return null;
    }

    static bool IsWater(Piece piece) => piece.Element.Name == "pool";

    bool IsBaked(Piece piece) => StandingOf(piece, shadowArea) == Standing.Still || piece.Mover?.IsGround == true;

    Matrix4x4 Home(int mover) => mover < 0 ? Matrix4x4.Identity : movers[mover].Home;

    /// <summary>The corners of all triangles that never move, or only with the ground.</summary>
    IEnumerable<Vector3> BakedCorners() =>
        from batch in work.Result
        where batch.Standing != Standing.Far
        from index in batch.Mesh.Indices
        let vertex = batch.Mesh.Vertices[index]
        let bone = (int)(vertex.Bones & 255)
        where batch.Movers[bone] == (batch.Standing == Standing.Still ? -1 : ground)
        select Vector3.Transform(vertex.Position, batch.Places[bone] * Home(batch.Movers[bone]));

    static List<Batch> Build(IReadOnlyList<Piece> pieces, List<Mover> movers, Vector4 shadowArea)
    {
        var made = new Dictionary<string, MeshBuilder>();
        var batches = new List<Batch>();
        var inBatch = new List<Piece>();
        var mesh = new MeshBuilder();
        Standing standing = default;
        int fading = -1, all = 0;
        bool isWater = false;
        foreach (var piece in pieces.OrderBy(p => StandingOf(p, shadowArea)).ThenBy(FadingOf).ThenBy(IsWater))
        {
            var looks = PieceBook.Looks(piece.Element);
            if (!made.TryGetValue(looks, out var form)) made[looks] = form = Workshop.Make(piece.Element);
            if (form.Triangles == 0) continue;
            if (all + form.Vertices > MostInAll)
            {
                Log.Fault(piece.Element.BaseUri, ((IXmlLineInfo)piece.Element).LineNumber, $"<{piece.Element.Name}>: there is too much to see in this arena");
                continue;
            }
            all += form.Vertices;
            if (inBatch.Count == MostBones || mesh.Vertices + form.Vertices > MostVertices || standing != StandingOf(piece, shadowArea) || fading != FadingOf(piece) || isWater != IsWater(piece)) Finish();
            (standing, fading, isWater) = (StandingOf(piece, shadowArea), FadingOf(piece), IsWater(piece));
            mesh.Add(form, inBatch.Count);
            inBatch.Add(piece);
        }
        Finish();
        return batches;

        int FadingOf(Piece piece) => piece.Mover is { } mover && mover.Hides != default ? movers.IndexOf(mover) : -1;

        void Finish()
        {
            if (inBatch.Count > 0)
                batches.Add(new(mesh.BuildScenery(), standing, [.. inBatch.Select(p => p.Place)], [.. inBatch.Select(p => p.Mover is null ? -1 : movers.IndexOf(p.Mover))], fading));
            mesh = new();
            inBatch.Clear();
        }
    }

    static Standing StandingOf(Piece piece, Vector4 shadowArea) =>
        piece.Mover is not null ? Standing.Moving
        : Vector3.Distance(piece.Place.Translation, shadowArea.AsVector3()) > shadowArea.W * 1.6f ? Standing.Far
        : Standing.Still;
}

sealed class SceneryMaker : ISceneryMaker
{
    public IScenery Make(IReadOnlyList<Piece> pieces, IReadOnlyList<Mover> movers, Vector4 shadowArea) => new Scenery(pieces, movers, shadowArea);
}
