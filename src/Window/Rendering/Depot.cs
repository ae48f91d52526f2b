using System.Numerics;
using System.Runtime.InteropServices;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Raylib_cs;
using Mesh = Knockabout.Engine.Drawing.Mesh;

namespace Knockabout.Window.Rendering;

/// <summary>What lies on the graphics card. Meshes that nobody has drawn for a while go.</summary>
sealed partial class Depot : IDisposable
{
    const double SecondsKept = 30, SecondsBetweenChecks = 5;

    readonly Dictionary<Mesh, GpuMesh> meshes = [];
    readonly List<Mesh> unused = [];
    double nextCheck;

    public GpuMesh Of(Mesh mesh)
    {
        if (!meshes.TryGetValue(mesh, out var copy)) meshes[mesh] = copy = new GpuMesh(mesh);
        copy.LastUse = Clock.RealTime;
        return copy;
    }

    /// <summary>Call once a picture.</summary>
    public void Tidy()
    {
        if (Clock.RealTime < nextCheck) return;
        nextCheck = Clock.RealTime + SecondsBetweenChecks;
        foreach (var (mesh, copy) in meshes)
            if (copy.LastUse < Clock.RealTime - SecondsKept) unused.Add(mesh);
        foreach (var mesh in unused)
        {
            meshes[mesh].Dispose();
            meshes.Remove(mesh);
        }
        unused.Clear();
    }

    public enum Part { All, Dry, Water, Plush }

    /// <summary>Things without a tint, roughly from near to far, so that little is painted over.</summary>
    public void Draw(DrawList list, ShaderProgram shader, Part part)
    {
        Draw(list, shader, Standing.Moving, part);
        Draw(list, shader, Standing.Still, part);
        Multisampling.DrawMeanwhile();
        Draw(list, shader, Standing.Far, part);
    }

    /// <summary>Solid things in a tint; the shader has to know what to do with it.</summary>
    public void DrawTinted(DrawList list, ShaderProgram shader, Light light)
    {
        foreach (ref readonly var item in CollectionsMarshal.AsSpan(list.Items))
            if (item.Tint != default && item.Tint.Clearness == 0) DrawTinted(list, item, shader, light);
    }

    /// <summary>
    /// Things that one sees through: first the depth of all parts of a thing, so that only its front shows, then its colours.
    /// What comes first in the list comes last: scenery is clear because it stands before somebody.
    /// </summary>
    public void DrawClear(DrawList list, ShaderProgram shader, ShaderProgram depthOnly, Matrix4x4 camera, Light light)
    {
        var items = CollectionsMarshal.AsSpan(list.Items);
        for (int end = items.Length, start; end > 0; end = start)
        {
            var tint = items[end - 1].Tint;
            for (start = end - 1; start > 0 && items[start - 1].Tint == tint;) start--;
            if (tint.Clearness is <= 0 or >= 1) continue;

            var seen = tint.ShinesFrom > 0 ? camera * Nearer(tint.ShinesFrom) : camera;
            Rlgl.ColorMask(false, false, false, false);
            depthOnly.Use();
            depthOnly.Set("camera", seen);
            foreach (ref readonly var item in items[start..end])
            {
                depthOnly.Set("bones", RowsOf(list, item));
                Of(item.Mesh).Draw();
            }
            Rlgl.ColorMask(true, true, true, true);
            shader.Use();
            shader.Set("camera", seen);
            foreach (ref readonly var item in items[start..end]) DrawTinted(list, item, shader, light);
        }
    }

    /// <summary>Depths as if at that part of the distance.</summary>
    static Matrix4x4 Nearer(float part) => new(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1 / part, 0, 0, 0, 1 - 1 / part, 1);

    void DrawTinted(DrawList list, in DrawList.Item item, ShaderProgram shader, Light light)
    {
        shader.Set("coat", [new(item.Tint.Colour, item.Tint.Strength)]);
        shader.Set("coatGloss", item.Tint.Gloss);
        shader.Set("clearness", item.Tint.Clearness);
        shader.Set("fog", item.Tint.IsUndazzled ? light.FogOnSelf ?? light.Fog : light.Fog);
        shader.Set("bones", RowsOf(list, item));
        Of(item.Mesh).Draw();
    }

    /// <summary>Whatever throws a shadow.</summary>
    public void DrawShades(DrawList list, ShaderProgram shader, Standing standing)
    {
        int bones = -1;
        foreach (ref readonly var item in CollectionsMarshal.AsSpan(list.Items))
        {
            if (item.Standing != standing || item.Tint.Clearness > 0.5f || item.Shade is not { } shade) continue;
            if (item.FirstBone != bones) shader.Set("bones", RowsOf(list, item));
            bones = item.FirstBone;
            Of(shade).Draw();
        }
    }

    /// <summary>The insides of slightly larger copies, of which only the rims show.</summary>
    /// <param name="tone">Instead of each one's own colour.</param>
    public void DrawOutlines(DrawList list, ShaderProgram shader, Vector3? tone = null)
    {
        var items = CollectionsMarshal.AsSpan(list.Items);
        foreach (var outline in list.Outlines)
        {
            int bones = -1;
            shader.Set("tone", tone ?? outline.Colour);
            foreach (ref readonly var item in items.Slice(outline.FirstItem, outline.Count))
            {
                if (item.Shade is not { } coarse) continue;
                if (item.FirstBone != bones) shader.Set("bones", RowsOf(list, item));
                bones = item.FirstBone;
                Of(coarse).Draw();
            }
        }
    }

    static bool Has(Mesh mesh, Part part) => part switch
    {
        Part.Dry => !mesh.IsWater,
        Part.Water => mesh.IsWater,
        Part.Plush => mesh.PlushIndices > 0,
        _ => true,
    };

    public void Draw(DrawList list, ShaderProgram shader, Standing standing, Part part)
    {
        int bones = -1;
        shader.Set("toBaked", standing == Standing.Moving ? list.ToBaked : Matrix4x4.Identity);
        foreach (ref readonly var item in CollectionsMarshal.AsSpan(list.Items))
        {
            if (item.Standing != standing || item.Tint != default || !Has(item.Mesh, part)) continue;
            if (item.FirstBone != bones) shader.Set("bones", RowsOf(list, item));
            bones = item.FirstBone;
            Of(item.Mesh).Draw(onlyPlush: part == Part.Plush);
        }
    }

    static ReadOnlySpan<Vector4> RowsOf(DrawList list, in DrawList.Item item) =>
        CollectionsMarshal.AsSpan(list.BoneRows).Slice(item.FirstBone * 3, item.BoneCount * 3);

    public void Dispose()
    {
        foreach (var copy in meshes.Values) copy.Dispose();
        meshes.Clear();
        DisposeShaders();
        DisposeBaked();
    }
}
