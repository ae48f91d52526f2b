using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;

namespace Knockabout.Match.Puppet;

/// <summary>A puppet that is simulated elsewhere: its parts go where they are put.</summary>
public sealed partial class PuppetRig
{
    /// <summary>Parents before children.</summary>
    Muscle[] outward = [];

    public void BecomeShown()
    {
        foreach (var part in Parts()) part.Kinematic = true;
        foreach (var joint in Owner.GetAllInChildren<Joint>(includeInactive: true)) joint.Enabled = false;
        foreach (var collider in Owner.GetAllInChildren<Collider>(includeInactive: true)) collider.Enabled = false;
        outward = [.. muscles.OrderBy(m => m.bone)];
    }

    /// <summary>Puts every part at its joint, from the hips outward, as the parts are turned now.</summary>
    public void JoinAt(Vector3 hips)
    {
        float scale = muscles[0].Owner.LocalScale.X;
        muscles[0].Position = hips;
        foreach (var muscle in outward)
        {
            var link = Rig.Of(muscle.bone);
            if (link.Parent == muscle.bone) continue;
            var parent = Array.Find(muscles, m => m.bone == link.Parent)!;
            var joint = parent.Position + Vector3.Transform((link.Joint - Rig.Of(parent.bone).Centre) * scale, TurnOf(parent));
            muscle.Position = joint + Vector3.Transform((link.Centre - link.Joint) * scale, TurnOf(muscle));
        }
        ball.Position = hips + muscles[0].Right * MuscleTable.All.Ball.Highest * scale;
    }

    static Quaternion TurnOf(Muscle muscle) => muscle.Rotation * Quaternion.Inverse(Muscle.AxesOf(muscle.detailGroup));
}
