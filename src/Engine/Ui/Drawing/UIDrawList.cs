using System.Numerics;
using System.Runtime.InteropServices;

namespace Knockabout.Engine.Ui;

/// <summary>A corner of a quad: window pixels from the upper left, place in the texture from 0 to 1, and a tint that is multiplied by its alpha.</summary>
public readonly record struct UIVertex(Vector2 Position, Vector2 Texture, byte Red, byte Green, byte Blue, byte Alpha);

/// <summary>Quads that share a texture: <paramref name="Count"/> corners, four for each.</summary>
public readonly record struct UIBatch(UITexture Texture, int First, int Count);

/// <summary>
/// All screens as textured quads, back to front. They are cut to their windows already: to draw them, blend
/// "one, one minus source alpha" without depth test and culling.
/// </summary>
public sealed class UIDrawList
{
    readonly List<UIVertex> vertices = [];
    readonly List<UIBatch> batches = [];

    public IReadOnlyList<UIVertex> Vertices => vertices;

    /// <summary>The same without a copy, for the graphics card.</summary>
    public ReadOnlySpan<UIVertex> Corners => CollectionsMarshal.AsSpan(vertices);

    public IReadOnlyList<UIBatch> Batches => batches;

    public void Clear()
    {
        vertices.Clear();
        batches.Clear();
    }

    public void Add(UITexture texture, UIVertex a, UIVertex b, UIVertex c, UIVertex d)
    {
        if (batches.Count > 0 && batches[^1].Texture == texture) batches[^1] = batches[^1] with { Count = batches[^1].Count + 4 };
        else batches.Add(new UIBatch(texture, vertices.Count, 4));
        vertices.Add(a);
        vertices.Add(b);
        vertices.Add(c);
        vertices.Add(d);
    }
}
