using System.Numerics;

namespace Knockabout.Engine.Drawing;

/// <summary>Where each part of a puppet is in the world. The game fills it from the physics, pictures from made-up poses.</summary>
public sealed class Pose
{
    /// <summary>Limbs are spread a little while skin is sewn, or arms and belly would melt together.</summary>
    public static readonly Pose Sewn = MakeSewn();

    static readonly Matrix4x4[] fromSewn = [.. Enumerable.Range(0, Rig.Count).Select(i => Invert(Sewn.FromRest((Bone)i)))];

    public Vector3[] Positions { get; } = new Vector3[Rig.Count];
    public Quaternion[] Turns { get; } = new Quaternion[Rig.Count];

    /// <summary>Presses the whole puppet out of shape, as plush does when it lands.</summary>
    public Matrix4x4 Squash { get; set; } = Matrix4x4.Identity;

    /// <summary>Places all parts at their joints, from the hips outward, by their turns.</summary>
    public void Join(Vector3 hips)
    {
        Positions[0] = hips;
        for (int i = 1; i < Rig.Count; i++)
        {
            var link = Rig.Of((Bone)i);
            int parent = (int)link.Parent;
            var joint = Positions[parent] + Vector3.Transform(link.Joint - Rig.Of(link.Parent).Centre, Turns[parent]);
            Positions[i] = joint + Vector3.Transform(link.Centre - link.Joint, Turns[i]);
        }
    }

    /// <summary>Takes a point of the standing puppet to where the part has moved it.</summary>
    public Matrix4x4 FromRest(Bone bone)
    {
        var turn = Matrix4x4.CreateFromQuaternion(Turns[(int)bone]);
        return Matrix4x4.CreateTranslation(-Rig.Of(bone).Centre) * turn * Matrix4x4.CreateTranslation(Positions[(int)bone]) * Squash;
    }

    /// <summary>The same for points of the skin.</summary>
    public void FillSkinBones(Span<Matrix4x4> bones)
    {
        for (int i = 0; i < Rig.Count; i++) bones[i] = fromSewn[i] * FromRest((Bone)i);
    }

    /// <summary>Takes a point of the skin back to the standing puppet.</summary>
    public static Matrix4x4 ToRest(Bone bone) => fromSewn[(int)bone];

    static Pose MakeSewn()
    {
        var pose = new Pose();
        for (int i = 0; i < Rig.Count; i++)
            pose.Turns[i] = Rig.Of((Bone)i).Sewn is var limb && limb == default ? Quaternion.Identity : Scenes.Turns.Between(-Vector3.UnitY, limb);
        pose.Join(Rig.Of(Bone.Hips).Centre);
        return pose;
    }

    static Matrix4x4 Invert(Matrix4x4 matrix) => Matrix4x4.Invert(matrix, out var inverse) ? inverse : Matrix4x4.Identity;
}
