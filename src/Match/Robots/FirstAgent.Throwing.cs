using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Robots;

/// <summary>Up with sleepers, and off the map: over the nearest edge past which they fly from here, else from a throw point.</summary>
public sealed partial class FirstAgent
{
    /// <summary>Metres that one keeps from the edge with somebody overhead, and seconds after which they are thrown however they hang there: off the map, and on it.</summary>
    const float Brake = 1, LongestHold = 2, LongestAim = 1.2f;

    /// <summary>Metres from the edge at which one is at the brink.</summary>
    const float OneStep = 1.5f;

    /// <summary>Seconds in which whoever is held comes off the ground.</summary>
    const float TimeToLift = 0.6f;

    /// <summary>Seconds after which one turns to rivals on the way to a sleeper.</summary>
    const float ShouldBeOver = 1;

    /// <summary>Metres above the hips from which on somebody flies over ropes, half the width of who flies, and how exactly one has to look after them if they shall stay on the map.</summary>
    const float Overhead = 0.7f, Girth = 0.35f, Exactly = 0.985f;

    /// <summary>
    /// Metres within which a flight ends, how much one would rather go on than turn, in metres, rather throw to where viewers see the fall
    /// than behind the crowd, and rather hit a rival by it.
    /// </summary>
    const float ShortestThrow = 5.5f, LongestThrow = 9.5f, Turning = 1, InSight = 2, WorthOfAHit = 2;

    /// <summary>Metres by which a throw that stays on the map may go astray, and within which whoever flies there comes to rest.</summary>
    const float Astride = 0.8f, ShortestToss = 3, LongestToss = 6.5f;

    /// <summary>The part of its strength with which a robot throws whoever shall stay on the map.</summary>
    const float LightSwing = 0.5f;

    /// <summary>Metres aside within which hands get hold of whoever lies there, and from the end of the way.</summary>
    const float StretchedArms = 1, AtTheEnd = 0.4f;

    /// <summary>The path of somebody who is thrown: how far, and how much higher.</summary>
    static readonly (float Far, float Up)[] thrownPath = [(2, 0.5f), (4.5f, 0.4f), (6.5f, -0.3f)];

    static readonly Vector3[] allWays = [.. Enumerable.Range(0, 2 * Eighths).Select(i => WayAt(i * Eighth / 2))];

    /// <summary>
    /// Until the target is in reach, wherever it lies, or awake: a sleeper's middle may be on something onto which nobody can walk, or under ropes, to which no way
    /// leads all along. Whoever stands on him steps off first, as hands don't reach below the feet; whoever can't get down to him has other plans.
    /// </summary>
    public TreeStatus Approach(bool boosting, float runningTime)
    {
        bool isLost = TargetCharacter is not { } target || IsAwake(target) || IsPickedUp(target) || IsHeldBackByRivals;
        if (isLost || (HasGoneOn(Elbow) && !IsLeaping && !SetTargetPosition(TargetPlace!.Value, ArmsLength))) // he rolled on
        {
            LetGo();
            plan.MovingFor = 0;
            return TreeStatus.Failure;
        }
        var way = (TargetPlace!.Value - Spine) / Size;
        bool isNear = way.Flat.Length() < ArmsLength / 2, isBelow = way.Y < -ReachDown, isLevel = !isBelow && way.Y < ArmsLength;
        bool isOnHim = isNear && isBelow && way.Y > -ArmsLength, isBesideHim = !isNear && isLevel && Vector3.Distance(Feet, posVector3) < AtTheEnd;
        if ((isOnHim || isBesideHim) && (plan.MovingFor += Elapsed) < runningTime)
        {
            plan.IsBoosting = false;
            Move(isOnHim ? FreeWay(-way) : way);
            return TreeStatus.Running;
        }
        bool isThere = isNear && isLevel;
        var status = MoveTo(posVector3, boosting && !isThere, isThere ? float.PositiveInfinity : AtTheEnd, runningTime);
        if (status == TreeStatus.Running) return status;
        bool isOutOfReach = isBelow && Vector3.Distance(Feet, posVector3) <= ArmsLength / 2;
        if (isOutOfReach) GiveUp();
        return If(status == TreeStatus.Success && !isOutOfReach && way.Flat.Length() < StretchedArms);
    }

    /// <summary>On a way that should be over by now: they come first.</summary>
    bool IsHeldBackByRivals => plan.MovingFor > ShouldBeOver && IsRivalWithin(1);

    /// <summary>Nobody leaps with a rival overhead.</summary>
    public TreeStatus SearchThrowPoint(float searchRadius)
    {
        plan.Throw = default;
        if (_throwPointManager?.FindCloestThrowPoint(Spine) is not { } point || Vector3.Distance(point.position, Spine) > searchRadius) return TreeStatus.Failure;
        plan.Throw.Point = point;
        return If(SetTargetPosition(point.position, Near) && !plan.Path.Exists(c => c.IsLeap));
    }

    public TreeStatus ResetThrowPoint()
    {
        plan.Throw.Point = null;
        return TreeStatus.Success;
    }

    /// <summary>Whether a throw from here ends off the map.</summary>
    public TreeStatus CanThrowOff()
    {
        if (plan.Throw.Way != default && FliesOff(plan.Throw.Way)) return TreeStatus.Success;
        plan.Throw.Way = default;
        float least = float.MaxValue;
        foreach (var way in allWays)
        {
            float effort = GroundAhead(way) - Turning * Vector3.Dot(way, _humanControl._interactionSystem.GetBodyFront()) - InSight * Vector3.Dot(way, toViewers);
            if (effort < least && FliesOff(way)) (plan.Throw.Way, least) = (way, effort);
        }
        return If(plan.Throw.Way != default);
    }

    bool IsAtTheBrink => allWays.Any(way => !HasGroundAhead(way, OneStep) && FliesOff(way));

    /// <summary>Whether a throw from here ends on the map: best among rivals, whom it floors.</summary>
    public TreeStatus CanToss()
    {
        plan.Throw = default;
        float most = float.MinValue;
        foreach (var way in allWays)
        {
            float worth = RivalsAhead(way) * WorthOfAHit + Vector3.Dot(way, _humanControl._interactionSystem.GetBodyFront());
            if (worth > most && StaysOn(way)) (plan.Throw.Way, most) = (way, worth);
        }
        plan.Throw.IsToss = plan.Throw.Way != default;
        return If(plan.Throw.IsToss);
    }

    /// <summary>Where most of the arena lies: from a narrow place nobody stays on it for sure, but perhaps.</summary>
    public TreeStatus TossInwards()
    {
        plan.Throw = default;
        int most = 0;
        foreach (var way in allWays)
        {
            var aside = Vector3.Cross(Vector3.UnitY, way) * Astride;
            int ground = 0;
            for (float far = ShortestToss * Size; far <= LongestToss * Size; far += WidthOfGaps)
            {
                if (IsGroundBelow(Spine + way * far + aside)) ground++;
                if (IsGroundBelow(Spine + way * far - aside)) ground++;
            }
            if (ground > most) (plan.Throw.Way, most) = (way, ground);
        }
        plan.Throw.IsToss = most > 0;
        return If(plan.Throw.IsToss);
    }

    int RivalsAhead(Vector3 way)
    {
        int count = 0;
        foreach (var rival in Rivals)
        {
            var there = PlaceOf(rival) - Spine;
            bool isOnTheWay = Vector3.Dot(there, way) is > 1 and < ShortestThrow && MathF.Abs(Vector3.Dot(there, Vector3.Cross(Vector3.UnitY, way))) < ArmsLength / 2;
            if (isOnTheWay && IsAwake(rival)) count++;
        }
        return count;
    }

    /// <summary>Whoever has grown throws farther.</summary>
    bool StaysOn(Vector3 way)
    {
        var aside = Vector3.Cross(Vector3.UnitY, way) * Astride;
        for (float far = ShortestToss * Size; far <= LongestToss * Size; far += WidthOfGaps)
            if (!IsGroundBelow(Spine + way * far + aside) || !IsGroundBelow(Spine + way * far - aside)) return false;
        return true;
    }

    /// <summary>Lets go of whom it holds; with a direction, only once they are up, after a run-up where they shall fly.</summary>
    public TreeStatus Throw(bool throwDirection)
    {
        if (!throwDirection)
        {
            Stop();
            return Press(_humanControl.Action2Function);
        }
        SetGrabTarget();
        if (grabTarget != Enemy) return TreeStatus.Failure;
        if (!plan.Throw.IsToss && CanThrowOff() == TreeStatus.Failure) plan.Throw.Way = UsualWay;
        plan.Throw.For += Elapsed;
        bool isAimed = Vector3.Dot(_humanControl._interactionSystem.Heading.Flat.Unit, plan.Throw.Way) > (plan.Throw.IsToss ? Exactly : Straight);
        bool isReady = IsOverhead;
        if (plan.Throw.For < MostPatience && !(isAimed && isReady))
        {
            bool isAtTheEdge = isAimed && !HasGroundAhead(plan.Throw.Way, Brake);
            if (RestsSomewhere) Move(FreeWay(-plan.Throw.Way)); // off it: nobody flies who stands
            else if (isAtTheEdge || (isAimed && plan.Throw.IsToss)) Stop(); // a run-up would carry them off, and whoever is dragged along never gets up
            else Move(plan.Throw.Way);
            return TreeStatus.Running;
        }
        if (plan.Throw.IsToss && plan.Stick == default)
        {
            Move(plan.Throw.Way); // or he would fly where the belly points, which is up, and too far
            return TreeStatus.Running;
        }
        (_humanControl._humanActor.Earnest, _humanControl._humanActor.Swing) = plan.Throw.IsToss ? (Toss, LightSwing) : (Blow, 1);
        plan.Throw = default;
        _humanControl.Action2Function();
        Stop();
        return If(isReady);
    }

    /// <summary>As the map says, or else straight on.</summary>
    Vector3 UsualWay => plan.Throw.Point is { } point ? Vector3.Transform(Vector3.UnitZ, Turns.FromAngles(point.rotation)) : _humanControl._interactionSystem.GetBodyFront().Flat.Unit;

    /// <summary>The same rival as a friend. The first of the list keeps hold.</summary>
    public TreeStatus IsSecondToHold()
    {
        if (_humanControl.HeldRival is not { } held) return TreeStatus.Failure;
        foreach (var player in Players)
        {
            if (player == _humanControl) break;
            if (IsTeamMate(player) && player.HeldRival == held) return TreeStatus.Success;
        }
        return TreeStatus.Failure;
    }

    /// <summary>Whoever still touches the ground would only be let go. Some hang askew and never get all the way up: the longer it takes, the lower will do.</summary>
    bool IsOverhead
    {
        get
        {
            var body = _humanControl._interactionSystem;
            return body.grabToThrowDelay <= 0 && _humanControl.ContainStatus(BaseStatus.bsLifting) && _humanControl.HeldRival is { } held && !held.IsGrounded()
                && held._interactionSystem.hips.Position.Y - body.hips.Position.Y > Overhead * (1 - plan.Throw.For / MostPatience);
        }
    }

    /// <summary>On ropes, or on what stands there.</summary>
    bool RestsSomewhere => plan.Throw.For > TimeToLift && _humanControl.HeldRival?.IsGrounded() == true;

    float MostPatience => plan.Throw.IsToss ? LongestAim : LongestHold;

    float GroundAhead(Vector3 way)
    {
        float far = WidthOfGaps;
        while (far < ShortestThrow && HasGroundAhead(way, far)) far += WidthOfGaps;
        return far;
    }

    /// <summary>Past all that stands in the way, to where nothing is below. Gaps are flown over.</summary>
    bool FliesOff(Vector3 way)
    {
        var from = Spine + Vector3.UnitY * Overhead / 2;
        var aside = Vector3.Cross(Vector3.UnitY, way) * Girth;
        if (IsBlocked(from + aside, way) || IsBlocked(from - aside, way)) return false;
        for (float far = ShortestThrow; far <= LongestThrow; far++)
            if (PhysicsQueries.Ray(from + way * far, -Vector3.UnitY, Deep, Layers.Mask("Ground"), out _)) return false;
        return true;
    }

    static bool IsBlocked(Vector3 from, Vector3 way)
    {
        var last = from;
        foreach (var (far, up) in thrownPath)
        {
            var next = from + way * far + Vector3.UnitY * up;
            if (PhysicsQueries.Ray(last, next - last, Vector3.Distance(last, next), Layers.Mask("Ground"), out _)) return true;
            last = next;
        }
        return false;
    }
}
