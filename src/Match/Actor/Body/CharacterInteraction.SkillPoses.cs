/*
 * Turns the name of a skill pose into forces and velocities on the puppet. StartSkillPose comes
 * first and returns the aim, which the caller hands back to HoldSkillPose with the elapsed time
 * for each frame; EndSkillPose undoes the wider bend. HoldSkillPose picks a small helper by name
 * and time, and most helpers first brake some bodies, then hold one or more poses, and often
 * finish with UpdateStandPose to stay upright. The stages of a skill share skillDirection, so a
 * later stage keeps the line an earlier one took. DrinkOn runs outside this path, on its own
 * timer.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Actor;

/// <summary>The poses in which skills are cast, as the table of skills names them.</summary>
public partial class CharacterInteraction
{
    /// <summary>Metres in a second, given to chest and hips alone; the rest of the body hangs on them.</summary>
    const float LeapsWith = 35;

    /// <summary>Radians in a second, and metres of who hangs in the whirlwind.</summary>
    const float Whirl = 15, HoverSpeed = 1.4f;

    /// <summary>A blow swings freely at first, then flies along its line, and stops before it ends.</summary>
    const float BlowSwings = 0.11f, BlowStops = 0.2f;

    const float BowsTo = 90;

    /// <summary>Seconds into a gulp until which somebody is drawn into the mouth, and from which on they are spat out; and bites a second between.</summary>
    const float Snaps = 0.5f, Spits = 1.3f, Bites = 4;

    /// <summary>In a second.</summary>
    const float Beckons = 2.5f;

    static readonly Pose castFace = Pose.Named("castFace"), castFaceCalm = Pose.Named("castFaceCalm"), castGather = Pose.Named("castGather"), castDraw = Pose.Named("castDraw"), castThrust = Pose.Named("castThrust"),
        castBow = Pose.Named("castBow"), blowCoil = Pose.Named("blowCoil"), blow = Pose.Named("blow"), blowAfter = Pose.Named("blowAfter"),
        stareDown = Pose.Named("stareDown"), stareUp = Pose.Named("stareUp"), quakeCrouch = Pose.Named("quakeCrouch"), quakeRise = Pose.Named("quakeRise"),
        ride = Pose.Named("ride"), whirl = Pose.Named("whirl"), whirlTurn = Pose.Named("whirlTurn"), whirlArms = Pose.Named("whirlArms"),
        drink = Pose.Named("drink"), drinkArm = Pose.Named("drinkArm"), leapArms = Pose.Named("leapArms"), leapTrunk = Pose.Named("leapTrunk"), armsOut = Pose.Named("armsOut"),
        forceArms = Pose.Named("forceArms"), forceAfter = Pose.Named("forceAfter"), crowReady = Pose.Named("crowReady"), crow = Pose.Named("crow"),
        turnLimbs = Pose.Named("turnLimbs"), turnTrunk = Pose.Named("turnTrunk"), dive = Pose.Named("dive"), charge = Pose.Named("charge"), jumpLegs = Pose.Named("jumpLegs");

    /// <summary>How fast the body turns to its aim: the more, the farther it has to.</summary>
    float turning;

    /// <summary>
    /// Counted up by DrinkOn alone among the drinking methods here; Drink gets its time from the
    /// pose.
    /// </summary>
    float drinkTime;

    /// <summary>Takes aim for a pose, and leaps if it begins with that.</summary>
    /// <returns>Where the pose goes until it ends.</returns>
    public Vector3 StartSkillPose(string pose)
    {
        // Fixed before the aim is chosen below, since several aims read it. Later stages such as
        // SingleBlow, ForcePose and Crow do not set it again, so they keep this direction even if
        // the player steers elsewhere.
        if (pose is "bSingleBlow" or "bForcePose" or "QiGong" or "QiZhan" or "bLeiShenZhiNu" or "bDengYan" or "bCrow") skillDirection = direction;
        if (pose is "aQiGong") direction = skillDirection;
        if (pose is "Duck") Bow(true);
        if (pose is "QiZhan") Leap();
        // A blow follows the look up to 90 degrees away from skillDirection: at 60 it goes where
        // the puppet looks, at 120 it keeps to skillDirection. Names without a case aim along
        // direction.
        var aim = pose switch
        {
            "ThrowItem" => smallSkillDirection,
            "bSingleBlow" or "SingleBlow" => Directions.DegreesBetween(skillDirection, lookDirection) > 90 ? skillDirection : lookDirection,
            "aSingleBlow" or "bAbsorb" or "Absorb" or "bQuakePush" or "QuakePush" or "Duck" => GetBodyFront(),
            "aQiGong" or "bForcePose" or "ForcePose" or "aForcePose" or "Gulp" or "bLeiShenZhiNu" or "LeiShenZhiNu2" or "Ride" or "bCrow" or "Crow" => skillDirection,
            _ => direction,
        };
        // From 5 when already facing the aim to 20 for half a turn; 90 degrees gives 90 / 180 * 15
        // + 5 = 12.5. Only TurnTo uses it, as vigour.
        turning = Directions.DegreesBetween(aim, GetBodyFront()) / 180 * 15 + 5;
        return aim;
    }

    /// <summary>For this frame.</summary>
    /// <param name="time">Since the pose began.</param>
    public void HoldSkillPose(string pose, Vector3 aim, float time, float duration)
    {
        // Worked out anew from the present front each frame, so the detour by the side ends by
        // itself once the aim is no longer almost behind.
        aim = WayRound(GetBodyFront(), aim);
        // The order of cases counts: those with a time limit stand before the open one of the same
        // name. QiGong gathers at 0.1 seconds, draws at 0.2 and thrusts from 0.24 on. An unknown
        // name just stands.
        switch (pose)
        {
            case "QiGong" when time < 0.12f: Gather(aim, holdsArms: false); break;
            case "QiGong" when time < 0.24f: Draw(aim); break;
            case "QiGong" or "aQiGong": Thrust(aim); break;
            case "ThrowItem" when time < 0.3f: Gather(aim, holdsArms: true); break;
            case "ThrowItem" when time < 0.7f: Draw(aim); break;
            case "ThrowItem": Thrust(aim); break;
            case "bForcePose": Gather(aim, holdsArms: false); break;
            case "ForcePose": RaiseArms(aim, hasStopped: time >= 0.05f); break;
            case "aForcePose": LowerArms(aim); break;
            case "Gulp" when time is < Snaps or > Spits: Thrust(aim); break;
            case "Gulp": Munch(aim, time); break;
            case "bAbsorb": Thrust(aim); break;
            case "Absorb": Draw(aim); break;
            // Changes between up and down every 0.2 seconds, as 2.5 beckons have two halves each:
            // up at 0.1, down at 0.3.
            case "Hug": Beckon(isUp: (int)(time * Beckons * 2) % 2 == 0); break;
            case "Duck": castBow.Hold(this, aim: aim); break;
            case "bSingleBlow": Coil(aim, time); break;
            case "SingleBlow": Blow(aim, time, duration); break;
            case "aSingleBlow": Recover(aim); break;
            case "bDengYan": Stare(aim, isDown: time < 0.3f); break;
            case "aDengYan": Stare(aim, isDown: false); break;
            case "bLeiShenZhiNu": TurnTo(aim); break;
            case "LeiShenZhiNu": dive.Hold(this, aim: aim); break;
            case "LeiShenZhiNu2": Dive(aim, calmsDown: time < 0.5f); break;
            case "bCrow" when time < 0.3f: Gather(aim, holdsArms: true); break;
            case "bCrow": Haunt(aim, crowReady); break;
            case "Crow": Haunt(aim, crow); break;
            case "bQuakePush" when time < 0.1f: Halt(); break;
            // The crouch lasts until half the duration, counted from the start of the pose, so the
            // halt of 0.1 seconds is taken out of it.
            case "bQuakePush": Quake(aim, time < duration / 2 ? quakeCrouch : quakeRise); break;
            case "QuakePush": Quake(aim, quakeRise); break;
            case "Ride": Face(inputDirection == default ? aim : direction, ride); break;
            case "Charge": charge.Hold(this, aim: direction); break;
            case "bTornado": Spin(); break;
            case "Tornado" when time < 0.8f: Spin(); break;
            // The arms change every 0.4 seconds: at 0.9 the count is 2 and they point up, at 1.3
            // it is 3 and they point down.
            case "Tornado": Hover((int)(time / 0.4f) % 2 == 0 ? Vector3.UnitY : -Vector3.UnitY); break;
            // The cap ends the growth of lean and arm strength after half a second; the pose is
            // then held as it is.
            case "DrinkSoda": Drink(aim, MathF.Min(time, 0.5f)); break;
            case "QiZhan": FlyAt(aim); break;
            case "QiZhan2": StretchOut(aim); break;
            case "AutoJumpUp": ComeDownOnSomebody(); break;
            default: UpdateStandPose(); break;
        }
    }

    /// <summary>Whatever interrupted it.</summary>
    public void EndSkillPose() => Bow(false);

    /// <summary>Neck and waist bend further than they otherwise do.</summary>
    void Bow(bool isOn)
    {
        // The wider limit stays on the joints until this is called with false, so a Duck that is
        // started has to be ended through EndSkillPose.
        foreach (var part in (ReadOnlySpan<Muscle>)[head, spine]) part.joint.AngularYLimit = isOn ? BowsTo : part.DefaultYLimit;
    }

    void Leap()
    {
        // Takes away the present speed first, or a fall would eat up part of the leap and a rise
        // would add to it.
        Halt();
        foreach (var part in (ReadOnlySpan<Muscle>)[spine, hips]) part.ActingBody.AddForce2(new(0, LeapsWith, 0), ForceMode.VelocityChange, onlyOnce: true);
    }

    void Face(Vector3 aim, Pose pose)
    {
        castFace.Hold(this, aim: aim);
        pose.Hold(this, aim: aim);
    }

    void Gather(Vector3 aim, bool holdsArms)
    {
        // Arms still swinging from a run would carry their speed into the pose, so they are
        // stopped before it is held.
        if (holdsArms)
            foreach (var part in (ReadOnlySpan<Muscle>)[leftUpperArm, leftForeArm, rightUpperArm, rightForeArm]) (part.body.Velocity, part.body.AngularVelocity) = (default, default);
        (holdsArms ? castFaceCalm : castFace).Hold(this, aim: aim);
        castGather.Hold(this, aim: aim);
        UpdateStandPose();
    }

    void Draw(Vector3 aim)
    {
        // Clears the vertical speed too, so hips in the air are held back from falling while this
        // is repeated.
        hips.body.Velocity = default;
        Face(aim, castDraw);
    }

    void Thrust(Vector3 aim)
    {
        hips.body.Velocity = default;
        Face(aim, castThrust);
        UpdateStandPose();
    }

    /// <summary>Stands its ground: it only rises and falls.</summary>
    void RaiseArms(Vector3 aim, bool hasStopped)
    {
        // Multiplying by UnitY leaves only the vertical part. Before that, for the first 0.05
        // seconds, every body is stopped altogether.
        foreach (var body in selfRagdoll.ActingBodies) body.Velocity = hasStopped ? body.Velocity * Vector3.UnitY : default;
        Face(aim, forceArms);
        UpdateStandPose();
    }

    /// <summary>With the whole head, on its feet.</summary>
    void Munch(Vector3 aim, float time)
    {
        StopInPlace(spine, hips);
        // The head changes between down and up eight times a second, every 0.125 seconds, which
        // makes four bites.
        Face(aim, (int)(time * Bites * 2) % 2 == 0 ? stareDown : stareUp);
        UpdateStandPose();
    }

    /// <summary>With both arms, on the way.</summary>
    void Beckon(bool isUp)
    {
        castFace.Hold(this, aim: direction);
        armsOut.Hold(this, aim: direction + Vector3.UnitY * (isUp ? 1.2f : -0.4f));
    }

    /// <summary>Towards what it aims a prop at, or to the ground.</summary>
    void LowerArms(Vector3 aim)
    {
        castFace.Hold(this, aim: aim);
        forceAfter.Hold(this, aim: aim, ahead: propDirection == default ? -Vector3.UnitY : propDirection);
    }

    void TurnTo(Vector3 aim)
    {
        Face(aim, turnLimbs);
        // The trunk gets the strength computed at the start, so it does not weaken as the
        // remaining angle shrinks.
        turnTrunk.Hold(this, aim: aim, vigour: turning);
        UpdateStandPose();
    }

    void Dive(Vector3 aim, bool calmsDown)
    {
        // Halved at each call, so spin falls off fast: after three frames an eighth is left.
        if (calmsDown)
            foreach (var body in selfRagdoll.ActingBodies) body.AngularVelocity /= 2;
        dive.Hold(this, aim: aim);
    }

    /// <summary>Hangs where it is.</summary>
    void Haunt(Vector3 aim, Pose pose)
    {
        foreach (var part in (ReadOnlySpan<Muscle>)[spine, hips]) part.body.Velocity = default;
        pose.Hold(this, aim: aim);
        UpdateStandPose();
    }

    void Halt()
    {
        foreach (var body in selfRagdoll.ActingBodies) body.Velocity = default;
    }

    void Coil(Vector3 aim, float time)
    {
        // For the first 0.1 seconds the whole body is stopped and gathers; after that only spin is
        // taken away and the bodies may move again.
        if (time < 0.1f)
        {
            Halt();
            Gather(aim, holdsArms: true);
            return;
        }
        foreach (var body in selfRagdoll.ActingBodies) body.AngularVelocity = default;
        Face(aim, blowCoil);
    }

    void Blow(Vector3 aim, float time, float duration)
    {
        // Keeps only the speed along skillDirection, which has to be of unit length or the speed
        // would be scaled. With (1, 0, 0), a velocity of (3, 1, 0) becomes (3, 0, 0). In a blow of
        // 0.5 seconds this lasts from 0.11 to 0.3, then everything stops. The pose itself is
        // turned to aim, which may differ.
        if (time > BlowSwings)
            foreach (var body in selfRagdoll.ActingBodies)
                (body.Velocity, body.AngularVelocity) = (time < duration - BlowStops ? Vector3.Dot(body.Velocity, skillDirection) * skillDirection : default, default);
        Face(aim, blow);
    }

    void Recover(Vector3 aim)
    {
        foreach (var body in selfRagdoll.ActingBodies) body.AngularVelocity = default;
        Face(aim, blowAfter);
    }

    void Stare(Vector3 aim, bool isDown)
    {
        if (isDown)
        {
            head.body.AngularVelocity = default;
            stareDown.Hold(this, aim: aim);
        }
        else Face(aim, stareUp);
        UpdateStandPose();
    }

    void Quake(Vector3 aim, Pose pose)
    {
        StopInPlace(hips);
        pose.Hold(this, aim: aim);
        UpdateStandPose();
    }

    void Spin()
    {
        StopInPlace(spine, hips);
        whirl.Hold(this);
        // Set rather than added, so the spin stays at 15 radians a second, about 2.4 turns,
        // however long it lasts.
        foreach (var part in (ReadOnlySpan<Muscle>)[head, spine, hips]) part.body.AngularVelocity = new(0, Whirl, 0);
    }

    /// <summary>Hangs in the air, flaps, and goes where the stick points.</summary>
    void Hover(Vector3 arms)
    {
        // With the stick at rest this is zero, which holds chest and hips where they are.
        foreach (var part in (ReadOnlySpan<Muscle>)[spine, hips]) part.body.Velocity = inputDirection.Flat * HoverSpeed;
        whirl.Hold(this);
        whirlTurn.Hold(this);
        whirlArms.Hold(this, aim: arms);
        UpdateStandPose();
    }

    void Drink(Vector3 aim, float time)
    {
        // Over the half second that the caller allows, the push ahead grows from 0 to 2 and the
        // vigour of the arm from 0.8 to 2.4.
        drink.Hold(this, ahead: 4 * time * aim, aim: aim);
        drinkArm.Hold(this, vigour: 0.8f + 3.2f * time);
        UpdateStandPose();
    }

    /// <summary>Turns to its aim on the way, and calms down once it faces it.</summary>
    void FlyAt(Vector3 aim)
    {
        // The vector ahead is the aim turned by a quarter in the horizontal plane: (0, 0, 1)
        // becomes (-1, 0, 0).
        leapArms.Hold(this, ahead: new(-aim.Z, 0, aim.X), aim: aim);
        float facing = Vector3.Dot(hips.Up.Flat, aim);
        if (facing > 0.8f)
            foreach (var part in (ReadOnlySpan<Muscle>)[spine, hips, head]) part.body.AngularVelocity *= 0.2f;
        StopInPlace(spine, hips);
        // Full strength of 4 up to a facing of 0.75, then less: 2.8 at 0.9 and 2 when it faces the
        // aim exactly.
        leapTrunk.Hold(this, aim: aim, vigour: MathF.Min(10 - 8 * facing, 4));
    }

    /// <summary>Gulp after gulp, until there is enough.</summary>
    void DrinkOn()
    {
        drinkTime += Clock.FrameTime;
        // Runs from 2 down to 1 and back: 2 at 0 seconds, 1.5 at 0.25, 1 at 0.5, and 2 again at 1.
        float lean = 1 + MathF.Abs(1 - drinkTime * 2 % 2); // forth and back once a second
        drink.Hold(this, ahead: lean * spine.Up, aim: direction);
        // Grows from 1.2 to 2.4 within the first 1.5 seconds and stays there.
        drinkArm.Hold(this, vigour: 0.8f * MathF.Min(drinkTime + 1.5f, 3));
        UpdateStandPose();
    }

    void StretchOut(Vector3 aim)
    {
        StopInPlace(spine, hips);
        Face(aim, armsOut);
        UpdateStandPose();
    }

    /// <summary>They only rise and fall.</summary>
    static void StopInPlace(params ReadOnlySpan<Muscle> parts)
    {
        foreach (var part in parts) part.body.Velocity *= Vector3.UnitY;
    }
}
