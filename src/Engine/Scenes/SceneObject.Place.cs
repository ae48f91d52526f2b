/*
 * Keeps where an object stands relative to its parent and works out from that where it stands in
 * the world. The local position, rotation and scale are what is stored; the world setters convert
 * into the parent's frame and write those. The world matrix and its inverse are computed when
 * first read and dropped by MarkMoved, which the local setters call.
 */
using System.Numerics;

namespace Knockabout.Engine.Scenes;

public sealed partial class SceneObject
{
    Vector3 localPosition;
    Quaternion localRotation = Quaternion.Identity;
    Vector3 localScale = Vector3.One;
    Matrix4x4 world = Matrix4x4.Identity, inverse;
    bool isWorldKnown, isInverseKnown, hasInverse;

    public Vector3 LocalPosition { get => localPosition; set { localPosition = value; MarkMoved(); } }

    public Quaternion LocalRotation { get => localRotation; set { localRotation = value; MarkMoved(); } }

    public Vector3 LocalScale { get => localScale; set { localScale = value; MarkMoved(); } }

    /// <summary>Degrees about x, y and z, from 0 to 360.</summary>
    public Vector3 LocalAngles { get => Turns.ToAngles(localRotation); set => LocalRotation = Turns.FromAngles(value); }

    public Vector3 Position
    {
        get => Parent is null ? localPosition : WorldMatrix.Translation;
        set => LocalPosition = Parent?.ToLocal(value) ?? value;
    }

    public Quaternion Rotation
    {
        // A quaternion product applies its right factor first, so the object's own turn comes
        // before the parent's; matrices multiply the other way round, own place first.
        get => Parent is null ? localRotation : Quaternion.Normalize(Parent.Rotation * localRotation);
        set => LocalRotation = Parent is null ? value : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * value);
    }

    public Vector3 Angles { get => Turns.ToAngles(Rotation); set => Rotation = Turns.FromAngles(value); }

    /// <summary>
    /// Multiplied axis by axis, without regard to turns: a parent of 2 1 1 and a child of 1 3 1
    /// give 2 3 1.
    /// </summary>
    public Vector3 Scale => Parent is null ? localScale : Parent.Scale * localScale;

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Matrix4x4 WorldMatrix
    {
        get
        {
            if (isWorldKnown) return world;
            world = Turns.Place(localPosition, localRotation, localScale);
            if (Parent is not null) world *= Parent.WorldMatrix;
            isWorldKnown = true;
            return world;
        }
    }

    public void SetPlace(Vector3 position, Quaternion rotation) => (Rotation, Position) = (rotation, position);

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, WorldMatrix);

    public Vector3 ToLocal(Vector3 point)
    {
        if (!isInverseKnown) (hasInverse, isInverseKnown) = (Matrix4x4.Invert(WorldMatrix, out inverse), true);
        // A scale of zero on an axis leaves no inverse; the point then comes back unchanged.
        return hasInverse ? Vector3.Transform(point, inverse) : point;
    }

    public Vector3 DirectionToWorld(Vector3 local) => Vector3.Transform(local, Rotation);

    public Vector3 DirectionToLocal(Vector3 direction) => Vector3.Transform(direction, Quaternion.Inverse(Rotation));

    /// <summary>Grows with each change of a place that somebody has read.</summary>
    internal int Moves { get; private set; }

    void MarkMoved()
    {
        Moves++;
        // Reading a child's matrix reads its parent's too, so where this one is unknown none below
        // is known, and the walk can stop.
        if (!isWorldKnown) return;
        isWorldKnown = isInverseKnown = false;
        foreach (var child in children) child.MarkMoved();
    }
}
