using System.Numerics;

namespace Knockabout.Engine.Scenes;

/// <summary>Short names for placing things by hand; what stands left in a product happens first.</summary>
public static class Place
{
    static readonly Matrix4x4 acrossZ = Matrix4x4.CreateScale(1, 1, -1), acrossX = Matrix4x4.CreateScale(-1, 1, 1);

    public static Matrix4x4 Move(float x, float y, float z) => Matrix4x4.CreateTranslation(x, y, z);

    public static Matrix4x4 Scale(float size) => Matrix4x4.CreateScale(size);

    /// <summary>About x, then z, then y, in degrees.</summary>
    public static Matrix4x4 Turn(float aboutY, float aboutZ = 0, float aboutX = 0)
    {
        const float Degree = MathF.PI / 180;
        return Matrix4x4.CreateRotationX(aboutX * Degree) * Matrix4x4.CreateRotationZ(aboutZ * Degree) * Matrix4x4.CreateRotationY(aboutY * Degree);
    }

    /// <summary>The same place where z counts the other way. Arena files look from the seats onto the stage, with z towards the audience.</summary>
    public static Matrix4x4 AcrossZ(in Matrix4x4 place) => acrossZ * place * acrossZ;

    public static Vector3 AcrossZ(Vector3 point) => point with { Z = -point.Z };

    /// <summary>The same place where x counts the other way. Toys are sewn face to face, with x towards their left.</summary>
    public static Matrix4x4 AcrossX(in Matrix4x4 place) => acrossX * place * acrossX;

    public static Vector3 AcrossX(Vector3 point) => point with { X = -point.X };
}
