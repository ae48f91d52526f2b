using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Actor;

public partial class CharacterInteraction
{
    const float DanceForesight = 0.1f, TrunkDances = 5, LimbsDance = 3.5f, Gravity = 9.81f;

    /// <summary>Also from a slide that no step began.</summary>
    public void BeginDance() => decayTime = 0;

    /// <summary>Where a dance faces, in degrees to the left of the world's z axis.</summary>
    public float Yaw
    {
        get
        {
            var front = facesViewers ? ToViewers : GetBodyFront();
            return MathF.Atan2(-front.X, front.Z) * 180 / MathF.PI;
        }
    }

    /// <summary>Turns every part to where a pose has it, for this frame.</summary>
    public void HoldPose(Engine.Drawing.Pose pose)
    {
        foreach (var muscle in selfRagdoll.muscles)
        {
            var goal = pose.Turns[(int)muscle.bone] * Muscle.AxesOf(muscle.detailGroup);
            float speed = muscle.group is MuscleGroup.Hips or MuscleGroup.Spine or MuscleGroup.Head ? TrunkDances : LimbsDance;
            muscle.body.AlignToVector(muscle.Right, Vector3.Transform(Vector3.UnitX, goal), DanceForesight, speed, muscle.body.AngularVelocity);
            muscle.body.AlignToVector(muscle.Up, Vector3.Transform(Vector3.UnitY, goal), DanceForesight, speed, muscle.body.AngularVelocity);
        }
    }

    /// <summary>Leaps on the spot, that many metres high.</summary>
    public void Hop(float height)
    {
        if (!humanControl.IsGrounded(ignoreGroundCheckDelay: true)) return;
        var leap = new Vector3(0, MathF.Sqrt(2 * Gravity * height), 0);
        Launch(2 * leap.Y / Gravity);
        foreach (var part in selfRagdoll.ActingBodies) part.AddForce2(leap, ForceMode.VelocityChange, onlyOnce: true);
        ball.AddForce2(leap, ForceMode.VelocityChange, onlyOnce: true);
    }
}
