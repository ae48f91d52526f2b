namespace Knockabout.Engine.Drawing;

/// <summary>
/// The parts of a puppet that carry skin, in the order of the shader's bones. Tail and ears are no bodies: springs
/// swing them, or they stay at rest. Left is the puppet's own left.
/// </summary>
public enum Bone
{
    Hips, LowerTrunk, UpperTrunk, Head,
    ThighLeft, ThighRight, LegLeft, LegRight, FootLeft, FootRight,
    UpperArmLeft, UpperArmRight, ForearmLeft, ForearmRight, HandLeft, HandRight,
    Tail, EarLeft, EarRight,
}

public static class BoneNames
{
    extension(Bone bone)
    {
        public bool IsArm => bone is >= Bone.UpperArmLeft and <= Bone.HandRight;

        /// <summary>The same limb on the other side; parts in the middle are their own mirror.</summary>
        public Bone Mirror => bone switch
        {
            < Bone.ThighLeft or Bone.Tail => bone,
            < Bone.Tail => (Bone)((int)bone ^ 1),
            Bone.EarLeft => Bone.EarRight,
            _ => Bone.EarLeft,
        };
    }
}
