/*
 * Makes Shapes for props and has Tailor sew them into a MeshBuilder as one Lump. The shapes all
 * hang on Bone.Hips, so one bone's transform holds for the whole prop.
 */
using System.Numerics;

namespace Knockabout.Toybox.Making;

/// <summary>Soft forms for props: eggs and cones that melt together, in the prop's own coordinates.</summary>
public static class Clay
{
    public static Shape Egg(float x, float y, float z, float radiusX, float radiusY, float radiusZ) =>
        Shape.Egg(Bone.Hips, x, y, z, radiusX, radiusY, radiusZ);

    public static Shape Ball(float x, float y, float z, float radius) => Egg(x, y, z, radius, radius, radius);

    public static Shape Box(float x, float y, float z, float halfX, float halfY, float halfZ, float round) => Shape.Box(Bone.Hips, x, y, z, halfX, halfY, halfZ, round);

    public static Shape Cone(Vector3 a, float radiusA, Vector3 b, float radiusB) => Shape.Cone(Bone.Hips, a, radiusA, b, radiusB);

    /// <summary>
    /// Lump keeps a bit of a ulong for each shape, so give at most 64, with twins counted twice.
    /// </summary>
    public static MeshBuilder Knead(this MeshBuilder mesh, float cell, Surface surface, params Shape[] shapes) =>
        mesh.Knead(new Lump(surface, shapes) { Cell = cell });

    public static MeshBuilder Knead(this MeshBuilder mesh, Lump lump)
    {
        Tailor.Sew(lump, mesh.In(Matrix4x4.Identity));
        // Returned so that calls can be chained.
        return mesh;
    }
}
