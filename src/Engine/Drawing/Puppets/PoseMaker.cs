using System.Numerics;

namespace Knockabout.Engine.Drawing;

/// <summary>
/// Sets a puppet's parts by hand, for pictures and little plays. Directions and angles are the puppet's own: x to its
/// left, y up, z ahead; positive yaw turns it to its left, pitch makes it look down, roll leans it to its right.
/// </summary>
public sealed class PoseMaker
{
    readonly Quaternion?[] turns = new Quaternion?[Rig.Count];
    Vector3 place;
    Quaternion facing = Quaternion.Identity;

    /// <summary>Moves the whole puppet from the world's origin, where it looks along z, and turns it, in degrees.</summary>
    public PoseMaker At(Vector3 place, float yaw = 0, float pitch = 0, float roll = 0)
    {
        this.place = place;
        facing = Turn(yaw, pitch, roll);
        return this;
    }

    public PoseMaker Move(Vector3 by)
    {
        place += by;
        return this;
    }

    public PoseMaker Bend(Bone bone, float yaw = 0, float pitch = 0, float roll = 0)
    {
        turns[(int)bone] = Turn(yaw, pitch, roll);
        return this;
    }

    /// <summary>Points a limb, which hangs down at rest.</summary>
    public PoseMaker Point(Bone bone, Vector3 direction)
    {
        turns[(int)bone] = FromDown(Vector3.Normalize(direction));
        return this;
    }

    /// <summary>Left arm as given, right arm mirrored; the forearm follows the upper arm unless told.</summary>
    public PoseMaker Arms(Vector3 upper, Vector3? fore = null) => Arm(true, upper, fore).Arm(false, Flip(upper), fore is { } f ? Flip(f) : null);

    public PoseMaker Arm(bool left, Vector3 upper, Vector3? fore = null)
    {
        var first = left ? Bone.UpperArmLeft : Bone.UpperArmRight;
        return Point(first, upper).Point(first + 2, fore ?? upper).Point(first + 4, fore ?? upper);
    }

    public PoseMaker Legs(Vector3 upper, Vector3? lower = null) => Leg(true, upper, lower).Leg(false, Flip(upper), lower is { } l ? Flip(l) : null);

    public PoseMaker Leg(bool left, Vector3 upper, Vector3? lower = null)
    {
        var first = left ? Bone.ThighLeft : Bone.ThighRight;
        return Point(first, upper).Point(first + 2, lower ?? upper).Point(first + 4, lower ?? upper);
    }

    /// <summary>Becomes what lies between two others, from 0 to 1.</summary>
    public PoseMaker Blend(PoseMaker from, PoseMaker to, float part)
    {
        place = Vector3.Lerp(from.place, to.place, part);
        facing = Quaternion.Slerp(from.facing, to.facing, part);
        for (int i = 0; i < turns.Length; i++)
            turns[i] = from.turns[i] is null && to.turns[i] is null ? null
                : Quaternion.Slerp(from.turns[i] ?? Quaternion.Identity, to.turns[i] ?? Quaternion.Identity, part);
        return this;
    }

    public Pose Make() => Fill(new Pose());

    /// <summary>Writes into a pose that is used again.</summary>
    public Pose Fill(Pose pose)
    {
        pose.Turns[0] = facing * (turns[0] ?? Quaternion.Identity);
        for (int i = 1; i < Rig.Count; i++)
        {
            // A trunk, head, tail or ear bends from its parent; a limb points by the puppet's own directions.
            bool isLimb = (Bone)i is >= Bone.ThighLeft and < Bone.Tail;
            pose.Turns[i] = isLimb && turns[i] is { } pointed ? facing * pointed
                : pose.Turns[(int)Rig.Of((Bone)i).Parent] * (turns[i] ?? Quaternion.Identity);
        }
        pose.Join(place + Rig.Of(Bone.Hips).Centre);
        return pose;
    }

    static Quaternion Turn(float yaw, float pitch, float roll)
    {
        const float Degree = MathF.PI / 180;
        return ToWorld(Quaternion.CreateFromYawPitchRoll(yaw * Degree, pitch * Degree, roll * Degree));
    }

    /// <summary>The shortest turn from straight down; straight up goes round the side.</summary>
    static Quaternion FromDown(Vector3 direction)
    {
        if (direction.Y > 0.999f) return ToWorld(Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI));
        var axis = Vector3.Cross(-Vector3.UnitY, direction);
        return ToWorld(Quaternion.Normalize(new Quaternion(axis, 1 - direction.Y)));
    }

    /// <summary>The world has x on the puppet's right.</summary>
    static Quaternion ToWorld(Quaternion own) => new(own.X, -own.Y, -own.Z, own.W);

    static Vector3 Flip(Vector3 v) => v with { X = -v.X };
}
