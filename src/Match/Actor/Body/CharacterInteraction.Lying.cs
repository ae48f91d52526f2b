using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Actor;

/// <summary>Whoever was struck down isn't asleep: they kick, push themselves up, and sway until they have found their feet.</summary>
public partial class CharacterInteraction
{
    const float LiesStillFor = 0.5f, LiesStillBelow = 1.5f, KicksApart = 0.3f;

    /// <summary>Seconds after which the arms have done their part, and the sway at first, as a share of upright; rounds and head shakes a second.</summary>
    const float PushesFor = 1, ReelsFor = 1.6f, Sway = 0.8f, SwaysPerSecond = 1.3f, ShakesPerSecond = 2.5f;

    static readonly Pose kickLying = Pose.Named("kickLying"), reachLying = Pose.Named("reachLying"), pushUp = Pose.Named("pushUp"),
        dizzy = Pose.Named("dizzy"), dizzyArms = Pose.Named("dizzyArms"), shakeHead = Pose.Named("shakeHead");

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

    /// <summary>Less and less, until the feet carry again.</summary>
    void Reel()
    {
        float time = (float)(Clock.Time - upSince), left = 1 - time / ReelsFor;
        if (left <= 0 || selfRagdoll.isFrozen) return;
        var (sin, cos) = MathF.SinCos(time * SwaysPerSecond * MathF.Tau);
        var lean = new Vector3(sin, 0, cos) * (Sway * left);
        dizzy.Hold(this, aim: lean);
        dizzyArms.Hold(this, aim: lean);
        var front = spine.Up.Flat.Unit;
        var aside = Vector3.Cross(Vector3.UnitY, front) * MathF.Sin(time * ShakesPerSecond * MathF.Tau);
        shakeHead.Hold(this, front + aside);
    }
}
