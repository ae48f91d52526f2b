using System.Numerics;
using System.Runtime.InteropServices;
using Knockabout.Engine.Drawing;

namespace Knockabout.Window.Rendering;

/// <summary>What lies on the graphics card. Meshes that nobody has drawn for a while go.</summary>
sealed partial class Depot : IDisposable
{
    const int KeptPictures = 2000;

    readonly Dictionary<Mesh, GpuMesh> meshes = [];
    readonly List<Mesh> unused = [];
    long picture;

    public GpuMesh Of(Mesh mesh)
    {
        if (!meshes.TryGetValue(mesh, out var copy)) meshes[mesh] = copy = new GpuMesh(mesh);
        copy.LastPicture = picture;
        return copy;
    }

    /// <summary>Call once a picture.</summary>
    public void Tidy()
    {
        if (++picture % KeptPictures != 0) return;
        foreach (var (mesh, copy) in meshes)
            if (copy.LastPicture < picture - KeptPictures) unused.Add(mesh);
        foreach (var mesh in unused)
        {
            meshes[mesh].Dispose();
            meshes.Remove(mesh);
        }
        unused.Clear();
    }

    /// <summary>All things without a tint, roughly from near to far, so that little is painted over.</summary>
    public void Draw(DrawList list, ShaderProgram shader, bool onlyPlush = false)
    {
        Draw(list, shader, Standing.Moving, onlyPlush);
        Draw(list, shader, Standing.Still, onlyPlush);
        Draw(list, shader, Standing.Far, onlyPlush);
    }

    public void DrawMoving(DrawList list, ShaderProgram shader) => Draw(list, shader, Standing.Moving, onlyPlush: false);

    /// <summary>Things in a tint; the shader has to know what to do with it.</summary>
    public void DrawTinted(DrawList list, ShaderProgram shader, Light light)
    {
        foreach (ref readonly var item in CollectionsMarshal.AsSpan(list.Items))
        {
            if (item.Tint == default || item.Tint.Clearness >= 1) continue;
            shader.Set("coat", [new(item.Tint.Colour, item.Tint.Strength)]);
            shader.Set("coatGloss", item.Tint.Gloss);
            shader.Set("clearness", item.Tint.Clearness);
            shader.Set("fog", item.Tint.IsUndazzled ? light.FogOnSelf ?? light.Fog : light.Fog);
            shader.Set("bones", RowsOf(list, item));
            Of(item.Mesh).Draw();
        }
    }

    /// <summary>Whatever throws a shadow.</summary>
    public void DrawShades(DrawList list, ShaderProgram shader, Standing standing)
    {
        int bones = -1;
        foreach (ref readonly var item in CollectionsMarshal.AsSpan(list.Items))
        {
            if (item.Standing != standing || item.Tint.Clearness > 0.5f) continue;
            if (item.FirstBone != bones) shader.Set("bones", RowsOf(list, item));
            bones = item.FirstBone;
            Of(item.Mesh).Draw();
        }
    }

    void Draw(DrawList list, ShaderProgram shader, Standing standing, bool onlyPlush)
    {
        int bones = -1;
        foreach (ref readonly var item in CollectionsMarshal.AsSpan(list.Items))
        {
            if (item.Standing != standing || item.Tint != default || (onlyPlush && item.Mesh.PlushIndices == 0)) continue;
            if (item.FirstBone != bones) shader.Set("bones", RowsOf(list, item));
            bones = item.FirstBone;
            Of(item.Mesh).Draw(onlyPlush);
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
