using System.Numerics;
using static Knockabout.Engine.Scenes.Place;

namespace Knockabout.Toybox.Making;

/// <summary>
/// The standing puppet on which everything is sewn. Whoever sews looks it in the face: here x counts towards its left.
/// Finished meshes are turned to the game's directions.
/// </summary>
public static class Dummy
{
    static readonly Matrix4x4[] toRest = [.. Enumerable.Range(0, Rig.Count).Select(i => AcrossX(Pose.ToRest((Bone)i)))];
    static readonly Matrix4x4[] toSkin = [.. Enumerable.Range(0, Rig.Count).Select(i => AcrossX(Pose.Sewn.FromRest((Bone)i)))];

    /// <summary>Takes a point of the skin, which is sewn with its limbs spread, back to the standing puppet.</summary>
    public static Vector3 ToRest(Bone bone, Vector3 skin) => Vector3.Transform(skin, toRest[(int)bone]);

    public static Matrix4x4 ToSkin(Bone bone) => toSkin[(int)bone];

    public static Vector3 Centre(Bone bone) => AcrossX(Rig.Of(bone).Centre);
}
