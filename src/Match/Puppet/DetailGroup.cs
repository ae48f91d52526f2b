namespace Knockabout.Match.Puppet;

/// <summary>The parts of a puppet, one by one. "Spine" is the lower trunk, "Spine2" the chest.</summary>
public enum DetailGroup
{
    Ball, Hips, Spine, Spine2, Head,
    LeftUpperArm, LeftLowerArm, LeftHand, RightUpperArm, RightLowerArm, RightHand,
    LeftUpperLeg, LeftLowerLeg, LeftFoot, RightUpperLeg, RightLowerLeg, RightFoot,
    Tail, Prop,
}

/// <summary>The same by kind. The whole trunk is "Spine", or a chest could be neither aimed at nor hurt.</summary>
public enum MuscleGroup { Ball, Hips, Spine, Spine2, Head, Arm, Hand, Leg, Foot, Tail, Prop }

public static class DetailGroups
{
    extension(DetailGroup part)
    {
        public MuscleGroup Kind => part switch
        {
            DetailGroup.Ball => MuscleGroup.Ball,
            DetailGroup.Hips => MuscleGroup.Hips,
            DetailGroup.Spine or DetailGroup.Spine2 => MuscleGroup.Spine,
            DetailGroup.Head => MuscleGroup.Head,
            DetailGroup.LeftHand or DetailGroup.RightHand => MuscleGroup.Hand,
            DetailGroup.LeftFoot or DetailGroup.RightFoot => MuscleGroup.Foot,
            DetailGroup.Tail => MuscleGroup.Tail,
            DetailGroup.Prop => MuscleGroup.Prop,
            <= DetailGroup.RightLowerArm => MuscleGroup.Arm,
            _ => MuscleGroup.Leg,
        };

        public bool IsLeft => part is >= DetailGroup.LeftUpperArm and <= DetailGroup.LeftHand or >= DetailGroup.LeftUpperLeg and <= DetailGroup.LeftFoot;

        /// <summary>The same limb on the other side.</summary>
        public DetailGroup Mirror => part switch
        {
            >= DetailGroup.LeftUpperArm and <= DetailGroup.RightFoot => part.IsLeft ? part + 3 : part - 3,
            _ => part,
        };
    }
}
