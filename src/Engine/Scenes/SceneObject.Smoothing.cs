using System.Numerics;

namespace Knockabout.Engine.Scenes;

public sealed partial class SceneObject
{
    Vector3 positionBefore;
    Quaternion rotationBefore = Quaternion.Identity;
    bool smooth;

    /// <summary>Drawn between its last two ticks. Set it for what the solver, a tween or a following camera moves.</summary>
    public bool Smooth
    {
        get => smooth;
        set
        {
            if (smooth == value) return;
            smooth = value;
            Smoothing.Set(this, value);
            Snap();
        }
    }

    /// <summary>Forgets the last tick, so that the object jumps instead of gliding: after a respawn or out of a pool.</summary>
    public void Snap() => (positionBefore, rotationBefore) = (localPosition, localRotation);

    /// <summary>The place to draw it at: 0 is the last tick, 1 this one.</summary>
    public Matrix4x4 DrawnMatrix(float blend)
    {
        if (!Smoothing.IsNeeded(this)) return WorldMatrix;
        var place = smooth
            ? Turns.Place(Vector3.Lerp(positionBefore, localPosition, blend), Quaternion.Slerp(rotationBefore, localRotation, blend), localScale)
            : Turns.Place(localPosition, localRotation, localScale);
        return Parent is null ? place : place * Parent.DrawnMatrix(blend);
    }
}
