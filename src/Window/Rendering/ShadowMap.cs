/*
 * Draws the depths of the scene as the sun sees them into a square texture. Draw renews the
 * picture of the still things only when the sun's matrix or the still set has changed, copies its
 * depths into the map and then draws the moving things among them. Depth and Sun belong together
 * and are to be read after Draw.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;

namespace Knockabout.Window.Rendering;

/// <summary>How far the sun sees. What never moves is drawn once and copied from then on.</summary>
sealed class ShadowMap(int size, Depot depot) : IDisposable
{
    readonly Target map = new(size, size, Raylib_cs.PixelFormat.UncompressedGrayscale, depth: true);
    readonly Target still = new(size, size, Raylib_cs.PixelFormat.UncompressedGrayscale, depth: true);
    readonly ShaderProgram depthOnly = depot.Shader("toy.vs", "depth.fs");
    int drawnStill;

    public uint Depth => map.Depth;

    /// <summary>From places to the map, with depths −1 to 1.</summary>
    public Matrix4x4 Sun { get; private set; }

    public void Draw(DrawList list, Light light)
    {
        Matrix4x4 sun = Look(light);
        int stillNow = HashCode.Combine(sun, list.StillSet);
        if (stillNow != drawnStill) Draw(list, still, sun, Standing.Still);
        (Sun, drawnStill) = (sun, stillNow);
        still.CopyTo(map, colours: false);
        Draw(list, map, sun, Standing.Moving);
    }

    public void Dispose()
    {
        map.Dispose();
        still.Dispose();
    }

    void Draw(DrawList list, Target target, Matrix4x4 sun, Standing standing)
    {
        target.Begin();
        // The map isn't cleared here: the copy has just replaced all its depths, and clearing
        // would wipe out the still things.
        if (standing == Standing.Still) Raylib_cs.Rlgl.ClearScreenBuffers();
        depthOnly.Use();
        depthOnly.Set("camera", sun);
        depot.DrawShades(list, depthOnly, standing);
    }

    static Matrix4x4 Look(Light light)
    {
        Vector3 centre = light.ShadowArea.AsVector3();
        float radius = light.ShadowArea.W;
        // With a ToSun of length 1 the eye stands two radii from the centre, so the sphere lies
        // between one and three radii away, well within near and far.
        Matrix4x4 look = Matrix4x4.CreateLookAtLeftHanded(centre + light.ToSun * radius * 2, centre, Vector3.UnitY);
        float near = 0, far = radius * 4;
        // Vectors are rows here, so the shift stands in the last row. For a radius of 10, far is
        // 40, and the distances 0, 20 and 40 become −1, 0 and 1.
        return look * new Matrix4x4(
            1 / radius, 0, 0, 0,
            0, 1 / radius, 0, 0,
            0, 0, 2 / (far - near), 0,
            0, 0, -(far + near) / (far - near), 1);
    }
}
