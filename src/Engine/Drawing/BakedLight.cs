using System.Numerics;

namespace Knockabout.Engine.Drawing;

/// <summary>
/// How near the scenery is, known for every place of an arena, so that its corners get less light from the sky.
/// It is worked out when somebody first asks; until then an arena goes without.
/// </summary>
public sealed class BakedLight(Vector4 area, Func<byte[]> bake)
{
    /// <summary>Metres between two places that are known, and the largest distance that is told apart.</summary>
    public const float Cell = 0.2f, Farthest = 1;

    /// <summary>Layers lie one above the other in space, and side by side in rows in a flat picture.</summary>
    public const int Layers = 40, Columns = 8, Rows = Layers / Columns;

    const float Below = 3;

    readonly Lazy<Task<byte[]?>> work = new(() => Task.Factory.StartNew(() => Bake(bake), TaskCreationOptions.LongRunning));

    /// <summary>Places along a layer's sides.</summary>
    public int Side { get; } = SideOf(area);

    /// <summary>The first place of the lowest layer.</summary>
    public Vector3 Low { get; } = LowOf(area);

    public int Width => Side * Columns;
    public int Height => Side * Rows;

    /// <summary>Distances as parts of the farthest, 0 to 255; null until they are known.</summary>
    public byte[]? Ready => work.Value is { IsCompleted: true } done ? done.Result : null;

    /// <summary>The same for pictures that are kept: waits until it is worked out.</summary>
    public byte[]? Distances => work.Value.Result;

    /// <summary>Where a row of a layer begins in the flat picture.</summary>
    public int PlaceOf(int layer, int row) => (layer / Columns * Side + row) * Width + layer % Columns * Side;

    public static int SideOf(Vector4 area) => (int)(area.W * 2 / Cell) + 1;

    public static Vector3 LowOf(Vector4 area) => new(area.X - area.W, area.Y - Below, area.Z - area.W);

    static byte[]? Bake(Func<byte[]> bake)
    {
        try
        {
            return bake();
        }
        catch (Exception e)
        {
            Log.Error($"Lightmap loading failed: {e.Message}");
            return null;
        }
    }
}
