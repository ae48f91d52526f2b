using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Actor;

/// <summary>Whoever was struck down isn't asleep: they kick, push themselves up, and sway until they have found their feet.</summary>
public partial class CharacterInteraction
{
    const float LiesStillFor = 0.5f, LiesStillBelow = 1.5f, KicksApart = 0.3f;

    /// <summary>Seconds after which the arms have done their part, of reeling, and of its end.</summary>
    const float PushesFor = 1, ReelsFor = 1.6f, ComesRoundIn = 0.6f;

    /// <summary>How far they lean forward and all round, as a share of upright, and rounds a second.</summary>
    const float Stoop = 0.5f, Sway = 0.8f, SwaysPerSecond = 1.3f;

    static readonly Pose kickLying = Pose.Named("kickLying"), reachLying = Pose.Named("reachLying"), pushUp = Pose.Named("pushUp"),
        dizzy = Pose.Named("dizzy"), dangle = Pose.Named("dangle"), stumble = Pose.Named("stumble");

    /// <summary>Since when they are up again, and sway.</summary>
    double upSince = double.NegativeInfinity;

    /// <summary>Not while they still roll or fly.</summary>
    void Stir()
    {
        float lying = humanControl._ragdollControl.unbalanceTimer;
        if (lying > LiesStillFor && hips.body.Velocity.Length() < LiesStillBelow) Kick(lying);
    }

    void GetUp()
    {
        UpdateStandPose();
        float time = humanControl._ragdollControl.currentRebalanceTimer;
        if (time > PushesFor)
        {
            Reel();
            return;
        }
        upSince = Clock.Time;
        if (!selfRagdoll.isFrozen) pushUp.Hold(this);
        Kick(time);
    }

    /// <summary>One leg after the other, and the other side's arm.</summary>
    void Kick(float time)
    {
        if (selfRagdoll.isFrozen) return;
        bool isLeft = (int)(time / KicksApart) % 2 == 0;
        kickLying.HoldSide(this, isLeft);
        reachLying.HoldSide(this, !isLeft);
    }

    /// <summary>Bent over, head and arms hanging, from one foot to the other, until the feet carry again.</summary>
    void Reel()
    {
        float time = (float)(Clock.Time - upSince), dizziness = MathF.Min((ReelsFor - time) / ComesRoundIn, 1);
        if (dizziness <= 0 || selfRagdoll.isFrozen) return;
        var front = hips.Up.Flat.Unit;
        var (sin, cos) = MathF.SinCos(time * SwaysPerSecond * MathF.Tau);
        var lean = (front * (Stoop + Sway * cos) + Vector3.Cross(Vector3.UnitY, front) * (Sway * sin)) * dizziness;
        dizzy.Hold(this, aim: lean);
        dangle.Hold(this, front, lean, dizziness);
        stumble.HoldSide(this, isLeft: sin > 0, weight: dizziness);
    }
}
