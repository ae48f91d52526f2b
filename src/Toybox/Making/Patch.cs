using System.Numerics;

namespace Knockabout.Toybox.Making;

/// <summary>
/// The skin inside a shape has this colour. A shape's twin colours the other side too; a shape on an arm leaves the trunk alone.
/// </summary>
public readonly record struct Patch(uint Rgb, Shape Area)
{
    public Colour Colour => Colour.Rgb(Rgb);

    /// <summary>An egg, and its mirror image.</summary>
    public Patch(uint rgb, Vector3 centre, Vector3 radii) : this(rgb, Shape.Egg(default, centre.X, centre.Y, centre.Z, radii.X, radii.Y, radii.Z).Twin) { }

    /// <summary>Positive inside, in metres near the border, for a point of the standing puppet that a bone moves.</summary>
    public float Depth(Vector3 point, Bone bone)
    {
        if (Area.Bone.IsArm && !bone.IsArm) return -1;
        if (Area.IsTwin) point.X = MathF.Abs(point.X);
        return -Area.Distance(point);
    }
}
