using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Robots;

/// <summary>Aiming at the target, and running round it.</summary>
public sealed partial class FirstAgent
{
    /// <summary>How straight before a robot a friend has to be to stop it from firing, and how many metres behind the target.</summary>
    const float Wide = 0.9f, Behind = 1.2f;

    /// <summary>Metres that duels keep between them, if there is room.</summary>
    const float ElbowRoom = 2.2f;

    /// <summary>Seconds from the button until a shot, throw or skill has begun.</summary>
    const float GoesOff = 0.5f;

    /// <summary>Level, and nothing without a target.</summary>
    Vector3 Aim => TargetPlace is { } target ? (target - Spine).Flat.Unit : Vector3.Zero;

    public TreeStatus RotateSkillButton(float runningTime) => IsAiming(runningTime) ? TreeStatus.Running : TreeStatus.Success;

    public TreeStatus RotateAttackButton(float runningTime, bool isRandomDir)
    {
        if (!_humanControl.IsUsingItemAnalogStick)
        {
            plan.AimingFor = 0;
            return TreeStatus.Failure;
        }
        if (IsAiming(runningTime)) return TreeStatus.Running;
        if (!isRandomDir) return TreeStatus.Success;
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, Chance.Source.Next(-180, 180) * MathF.PI / 180);
        PointAt(Vector3.Transform(new Vector3(1, 0, 1).Unit, turn));
        return TreeStatus.Success;
    }

    bool IsAiming(float runningTime)
    {
        bool isAiming = plan.AimingFor < runningTime;
        if (isAiming) PointAt(Aim);
        plan.AimingFor = isAiming ? plan.AimingFor + Elapsed : 0;
        return isAiming;
    }

    void PointAt(Vector3 way)
    {
        _humanControl._interactionSystem.propDirection = way;
        plan.PointsUntil = Clock.Time + GoesOff;
    }

    /// <summary>As people let go of the stick once a shot, throw or skill is over: the next one would look for its victim there.</summary>
    void StopPointing()
    {
        bool isBusy = _humanControl.IsUsingItemAnalogStick || _humanControl.InCastPreparation || _humanControl.InCasting || HasBombInHand() == TreeStatus.Success;
        if (!isBusy && Clock.Time > plan.PointsUntil) _humanControl._interactionSystem.propDirection = default;
    }

    /// <summary>Walls and worktops stop whatever a gun fires, and so do friends. It fires level, and so over whoever is far below.</summary>
    public TreeStatus HasClearShot() => TargetPlace is { } target && MathF.Abs(target.Y - Spine.Y) < HighAbove
        ? If(!PhysicsQueries.Ray(Spine, (target - Spine).Flat, (target - Spine).Flat.Length(), Layers.Mask("Ground"), out _) && !IsFriendBefore(target) && !IsBoxBefore(target))
        : TreeStatus.Failure;

    bool IsBoxBefore(Vector3 target) => PowerBoxHere is { } box && IsBefore(target, box.Position);

    /// <summary>On the way to the target, or close behind it, where ice and blasts still reach them.</summary>
    bool IsFriendBefore(Vector3 target) => Friends.Exists(friend => IsBefore(target, PlaceOf(friend), Wide, Behind));

    /// <summary>On the way to the target, or so many metres behind it.</summary>
    bool IsBefore(Vector3 target, Vector3 place, float exactly = Straight, float behind = 0) =>
        (place - Spine).Flat is var way && way.Length() < (target - Spine).Flat.Length() + behind && Vector3.Dot(way.Unit, Aim) > exactly && MathF.Abs(place.Y - Spine.Y) < HighAbove;

    /// <summary>Round the target for as long as something else takes: people run while they aim, reload and wait.</summary>
    public TreeStatus Strafe(float distance)
    {
        if (TargetPlace is not { } target) return TreeStatus.Running;
        var toTarget = (target - Spine).Flat;
        var aside = Vector3.Cross(Vector3.UnitY, toTarget.Unit) * plan.CirclingSide;
        var way = FreeWay(aside + toTarget.Unit * Math.Clamp(toTarget.Length() - distance, -1, 1) + AwayFromOthers());
        if (Vector3.Dot(way, aside) < 0 || IsHeldUp(way)) (plan.CirclingSide, plan.HeldUpFor) = (-plan.CirclingSide, 0);
        plan.IsBoosting = false;
        MoveAtSpeed(way, MathF.Sqrt(Braking * distance)); // faster, one would be carried off
        return TreeStatus.Running;
    }

    /// <summary>Where several fight in one heap, nobody sees who strikes whom. Nobody gives way to the edge.</summary>
    Vector3 AwayFromOthers()
    {
        var way = Vector3.Zero;
        foreach (var other in Players)
        {
            if (other == _humanControl || other == TargetCharacter) continue;
            var apart = AsSeen(Spine - PlaceOf(other));
            if (apart.Length() < ElbowRoom) way += apart.Unit * 2 * (1 - apart.Length() / ElbowRoom);
        }
        return way == default || HasGroundAhead(way, ElbowRoom) ? way : Vector3.Zero;
    }

    /// <summary>Those who are only behind one another are one heap in the picture, too.</summary>
    static Vector3 AsSeen(Vector3 way) => way.Flat with { Z = way.Z / 2 };

    static Vector3 WayAt(float turn) => Vector3.Transform(Vector3.UnitX, Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn));

    /// <summary>The wanted way, or else the free one that turns least from where one runs already: along an edge, and out of a corner.</summary>
    Vector3 FreeWay(Vector3 wanted)
    {
        if (HasGroundAhead(wanted, FreeFor)) return wanted;
        var (best, least) = (Vector3.Zero, float.MinValue);
        for (int i = 0; i < Eighths; i++)
        {
            var way = WayAt(i * Eighth);
            float fits = Vector3.Dot(way, wanted.Unit) + Vector3.Dot(way, plan.Stick.Flat.Unit);
            if (fits > least && HasGroundAhead(way, FreeFor)) (best, least) = (way, fits);
        }
        return best;
    }
}
