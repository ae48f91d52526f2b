using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Presentation;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>
/// Upright by forces alone: trunk and hips are turned up, the chest is lifted and the ball pressed down. The real damper
/// is that spins are stopped wherever the body already faces the right way.
/// </summary>
public partial class CharacterInteraction
{
    const float SettlesTo = 0.85f, BrakesTo = 0.65f, SecondsOfBraking = 0.25f, SecondsToCalmDown = 2;

    static readonly Pose upright = Pose.Named("upright"), support = Pose.Named("support"), supportLifting = Pose.Named("supportLifting"),
        standstill = Pose.Named("standstill"), duck = Pose.Named("duck"), faceWithLegs = Pose.Named("faceWithLegs"), crazyTrunk = Pose.Named("runCrazy"),
        breathe = Pose.Named("breathe");

    /// <summary>From there one looks at whoever cheers or sulks. A host has no camera; those of its players begin at the front.</summary>
    Vector3 ToViewers => CameraManager.Current is { } camera ? (camera.Owner.Position - hips.Position).Flat.Unit : -Vector3.UnitZ;

    /// <summary>Seconds since the last step; for the first one the body comes to rest.</summary>
    public float decayTime { get; private set; } = 1;

    /// <summary>How much of the breath is drawn, or let out; not begun below 0.</summary>
    float breath = -1, deepestBreath = 1, idleTime;

    bool breathesOut;

    public void UpdateStandPose()
    {
        ball.AngularVelocity = default; // or it would roll down every slope
        Settle();
        if (Has(bsDuck))
        {
            duck.Hold(this, direction, offGround);
            return;
        }
        if (Has(ssCrazy)) crazyTrunk.Hold(this);
        upright.Hold(this);
        if (Has(nsCastSkillAnimationDriven)) return;
        HoldHead(look, KeepsLookingFrom);
        FaceFromStand();
        support.Hold(this, aim: offGround);
        if (Has(bsLifting)) supportLifting.Hold(this, aim: offGround);
    }

    /// <summary>Who has nothing else to do for a while: the chest rises and sinks, each time a little differently.</summary>
    void Breathe()
    {
        const float SecondsIn = 3, SecondsOut = 3.5f, Shallowest = 0.7f, Held = 0.9f, Middle = 0.45f;
        idleTime += Clock.FrameTime;
        if (idleTime < SecondsToCalmDown) return;
        float full = Held * deepestBreath;
        if (breath < 0) (breathesOut, breath) = Chance.Source.Next(2) == 0 ? (false, Middle) : (true, full - Middle); // or all would breathe together
        breath += Clock.FrameTime / (breathesOut ? SecondsOut : SecondsIn);
        float drawn = MathF.Min(breath, full);
        breathe.Hold(this, aim: -spine.Right * ((breathesOut ? full - drawn : drawn) - Middle));
        if (breath < deepestBreath) return;
        (breath, breathesOut) = (0, !breathesOut);
        if (!breathesOut) deepestBreath = Chance.Between(Shallowest, 1);
    }

    /// <summary>In dances and skills the ball carries without rolling. Whoever danced at a run would glide on as if on ice.</summary>
    void KeepUpdateRightForce()
    {
        if (Has(bsDancing)) Settle();
        standstill.Hold(this);
        (ball.topSpin, ball.AngularVelocity) = (0, default);
    }

    void Settle()
    {
        decayTime = MathF.Min(decayTime + Clock.FrameTime, 1);
        bool isDancing = Has(bsDancing);
        if (decayTime >= 1 || !humanControl.IsGrounded(ignoreGroundCheckDelay: isDancing) || Has(bsHeadButting)) return;
        bool brakes = decayTime <= SecondsOfBraking;
        if (brakes) ball.Velocity *= BrakesTo;
        foreach (var part in (ReadOnlySpan<Muscle>)[head, hips, spine])
        {
            part.body.AngularVelocity *= SettlesTo;
            float slower = brakes ? BrakesTo : SettlesTo;
            part.body.Velocity *= new Vector3(slower, isDancing ? 1 : slower, slower); // dancers hop
        }
    }

    void FaceFromStand()
    {
        float strength = Posture * Strength(PoseGain.Body);
        if (facesViewers) Face(ToViewers, strength);
        else if (humanControl.IsPunchingProcess() && !punchTargetNull) Face(keptFront = targetIsEnemy ? (punchTarget - spine.Position).Flat.Unit : direction, strength);
        else if (humanControl.IsUsingItemAnalogStick && !Has(ssControlBall)) FaceAimed();
        else KeepFacing(strength);
    }

    /// <summary>Lifting takes all the strength, stepping back leaves less.</summary>
    float Posture => !Has(bsLifting) && stepBackEffect ? 0.6f : 1;

    void Face(Vector3 target, float strength)
    {
        bool chestFaces = Vector3.Dot(spine.Up, target.Unit) > 0.5f, hipsFace = Vector3.Dot(hips.Up, target.Unit) > 0.5f;
        if (chestFaces) hips.body.AngularVelocity = default;
        Turn(spine, target, chestFaces, strength, 3 * strength);
        if (hipsFace) spine.body.AngularVelocity = default;
        Turn(hips, target, hipsFace, strength, 3 * strength);
    }

    void FaceAimed()
    {
        var target = keptFront = (propDirection != default ? propDirection : direction).Unit;
        float facing = Vector3.Dot(hips.Up, target);
        float haste = facing > 0.8f ? 0.1f : facing > 0.5f ? 0.2f : Build.AimingHaste;
        Face(spine, target, 0.001f, 3 * haste * Strength(PoseGain.Body));
        Face(hips, target, 0.001f, 3 * haste * Strength(PoseGain.Body));
        faceWithLegs.Hold(this, target, vigour: haste);
    }

    /// <summary>Legs that come to rest would turn the hips along. Whoever is turned round by somebody stays so.</summary>
    void KeepFacing(float strength)
    {
        bool isTurned = decayTime >= 1 && Vector3.Dot(hips.Up, keptFront) < 0.5f;
        if (isTurned || keptFront == default) keptFront = hips.Up.Flat.Unit;
        if (Has(nsCastSkillPhysicalDriven)) keptFront = default; // the skill turns the body
        else Face(hips, keptFront, 0.001f, 3 * strength);
        FaceOwnHips(strength);
    }

    void FaceOwnHips(float strength)
    {
        bool isTwisted = Vector3.Dot(spine.Up, hips.Up) <= 0;
        if (!isTwisted) spine.body.AngularVelocity = default;
        Turn(spine, hips.Up, !isTwisted, 3 * strength, 8 * strength);
        if (MathF.Abs(hips.Up.Y) < 0.2f) hips.body.AngularVelocity = default;
    }

    /// <summary>Straight there when it is near, else by way of the side.</summary>
    static void Turn(Muscle part, Vector3 target, bool isNear, float speed, float speedFromAfar)
    {
        if (isNear) Face(part, target, 0.001f, speed);
        else Face(part, SideTowards(part.Up, target), 0.01f, speedFromAfar);
    }

    /// <summary>As strong for what is right behind, where the two directions cancel each other.</summary>
    static Vector3 SideTowards(Vector3 front, Vector3 target)
    {
        const float Opposite = 0.3f;
        var between = front + target.Unit;
        return between.Length() > Opposite ? between.Unit : Vector3.Cross(Vector3.UnitY, front).Unit;
    }

    /// <summary>Hardly any force turns a body that has half a turn to go, and a pursuer is right behind: it goes by way of the side.</summary>
    static Vector3 WayRound(Vector3 front, Vector3 aim)
    {
        const float Behind = -0.87f, ToTheSide = MathF.PI / 4;
        if (Vector3.Dot(front.Flat.Unit, aim) > Behind) return aim;
        float side = Vector3.Cross(front, aim).Y < 0 ? 1 : -1;
        return Vector3.Transform(aim, Quaternion.CreateFromAxisAngle(Vector3.UnitY, side * ToTheSide));
    }
}
