using System.Numerics;
using Knockabout.Engine.Drawing;
using Raylib_cs;

namespace Knockabout.Window.Rendering;

/// <summary>What water mirrors: the scene from below its surface, without what lies under it.</summary>
sealed class MobileReflector(int reflectionTextureSize) : IDisposable
{
    const int Front = 0, Back = 1;

    /// <summary>Waves would show up in their own mirror.</summary>
    const float ReflClipPlaneOffset = 0.06f;

    readonly Target reflection = new(reflectionTextureSize, reflectionTextureSize, PixelFormat.UncompressedR16G16B16A16, depth: true);

    public uint ReflectionTexture => reflection.Colour;

    /// <summary>Whatever is drawn until the end, with this camera and eye, is in the mirror.</summary>
    /// <param name="water">Its y is up.</param>
    public (Matrix4x4 Camera, Vector3 Eye) Begin(Matrix4x4 water, View view, float aspect)
    {
        Vector3 up = Vector3.Normalize(new(water.M21, water.M22, water.M23));
        var plane = new Plane(up, -Vector3.Dot(up, water.Translation));
        var mirror = Matrix4x4.CreateReflection(plane);
        reflection.Begin();
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
        Rlgl.SetCullFace(Front);
        return (CutAt(plane with { D = plane.D - ReflClipPlaneOffset }, mirror * view.Matrix(aspect), view, aspect), Vector3.Transform(view.Eye, mirror));
    }

    public static void End() => Rlgl.SetCullFace(Back);

    public void Dispose() => reflection.Dispose();

    /// <summary>Moves the near end of the camera's depths to a plane; the far end follows from the steepest look down at it.</summary>
    static Matrix4x4 CutAt(Plane plane, Matrix4x4 camera, View view, float aspect)
    {
        Vector3 up = plane.Normal;
        float steepest = -Vector3.Dot(up, view.Forward) + view.Slope * (MathF.Abs(Vector3.Dot(up, Vector3.Cross(view.Forward, view.Right))) + aspect * MathF.Abs(Vector3.Dot(up, view.Right)));
        float part = 2 / MathF.Max(steepest, 0.01f);
        camera.M13 = up.X * part - camera.M14;
        camera.M23 = up.Y * part - camera.M24;
        camera.M33 = up.Z * part - camera.M34;
        camera.M43 = plane.D * part - camera.M44;
        return camera;
    }
}
