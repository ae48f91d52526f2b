using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Navigation;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Robots;

/// <summary>Where the robot goes.</summary>
public sealed partial class FirstAgent
{
    const float OffTheGround = 5, BackSearch = 10, TrackingTime = 2, LongestLeap = 4, Hesitation = 0.8f;

    /// <summary>Metres from a corner within which it counts as passed, at once and from its far side.</summary>
    const float OnTheSpot = 0.3f, AlmostThere = 0.8f;

    /// <summary>Seconds of running against something, and the metres that one would have come otherwise; then seconds of a way round it, and by which angle that leads aside.</summary>
    const float Held = 0.35f, Headway = 0.25f, WayRound = 0.45f, Aside = 1.1f;

    /// <summary>Seconds after a hop in which it has turned out whether it was high enough.</summary>
    const float OneHop = 1.6f;

    /// <summary>Seconds more for whoever isn't in reach yet.</summary>
    const float OneMoreStep = 0.4f;

    /// <summary>Metres at which one stops before a sleeper with the hands out.</summary>
    const float Stooping = 0.4f;

    /// <summary>Metres within which one runs round what lies there, and how wide that is.</summary>
    const float LooksAhead = 0.7f, Width = 0.6f;

    /// <summary>Metres within which one runs to help a friend.</summary>
    const float HelpsWithin = 6;

    /// <summary>Seconds for which one knows where one's mine is.</summary>
    const float RemembersMineFor = 8;

    /// <summary>Seconds in which one turns round.</summary>
    const float TurnsIn = 0.4f;

    int _navmeshLayerMask = Areas.All;

    /// <summary>Where the target can be reached.</summary>
    public AIVector3 posVector3 { get => plan.Goal; set => plan.Goal = value; }

    /// <summary>Under a rival on a shelf one can wait, under a box not.</summary>
    bool IsWayComplete => plan.Path.Count > 0 && Vector3.Distance(plan.Path[^1].Place, posVector3) < Near / 2;

    float WayLength
    {
        get
        {
            float length = 0;
            var last = Feet;
            foreach (var corner in plan.Path)
            {
                length += Vector3.Distance(last, corner.Place);
                last = corner.Place;
            }
            return length;
        }
    }

    /// <summary>More than a step from any brink.</summary>
    int InnerGround => _navmeshLayerMask & ~(1 << Areas.Rim);

    /// <summary>Where the ball rolls that carries the puppet.</summary>
    Vector3 Feet => _humanControl._interactionSystem.ball.Position - Vector3.UnitY * MuscleTable.All.Ball.Radius * Size;

    /// <summary>Killers grow with each kill.</summary>
    float Size => _humanControl._interactionSystem.ball.Owner.Scale.X;

    /// <summary>From a little above the feet, or the ground would be over them wherever they sink in.</summary>
    Vector3 Stand => Feet + Vector3.UnitY * 0.2f;

    /// <summary>
    /// Whoever was knocked off a ledge would run against it, or about below it, as the leap down from there comes first. And nobody climbs for a box that is gone,
    /// nor leaps after somebody who falls off the map, nor lands where it meant to with a jet pack that a jump has started.
    /// </summary>
    bool HasLostItsWay => plan.Climb.For == 0 && (memory.StuckFor > Hesitation || _humanControl.JetPackBoosting || (_humanControl.IsGrounded() && IsWayOver));

    bool IsWayOver => !plan.Target.Exists() || IsBelowItsWay || HasLostItsTarget || HasTargetComeDown;

    /// <summary>Nobody fetches a box while a friend is carried off or a rival sleeps nearby, nor a prop past one who stands in the way.</summary>
    bool IsNeededMoreThan(int box)
    {
        foreach (var rival in Rivals)
        {
            float distance = Vector3.Distance(PlaceOf(rival), Spine);
            bool isNeeded = !IsAwake(rival) ? distance < Near && Is(Sleeper, rival)
                : CanFight(rival) && !IsDown(rival) && (IsAfterSleepingFriend(rival) ? distance < HelpsWithin : box == PropBox && distance < 1);
            if (isNeeded) return true;
        }
        return false;
    }

    bool HasLostItsTarget => TargetCharacter is { } target && IsGone(target);

    /// <summary>From where one wanted to go up.</summary>
    bool HasTargetComeDown => TargetCharacter is { } target && (Vector3)posVector3 is var above && above.Y - Feet.Y > WalkGrid.HighestJump && PlaceOf(target).Y < above.Y;

    bool IsBelowItsWay => plan.Path is [{ IsLeap: false } next, ..] && next.Place.Y - Feet.Y > WalkGrid.HighestJump;

    public void SetAILayer(int layerMask) => _navmeshLayerMask = layerMask;

    bool SetTargetPosition(Vector3 position, float searchRadius)
    {
        if (!_navmeshAgent.Sample(position, searchRadius, _navmeshLayerMask, out var goal)) return false;
        if (!FindPath(goal) && !FindPathFromOffTheGround(goal)) return false;
        (posVector3, plan.SeenIn) = (goal, position);
        return true;
    }

    bool FindPath(Vector3 goal) => _navmeshAgent.FindPath(Stand, goal, _navmeshLayerMask, plan.Path, Speed * TurnsIn);

    /// <summary>Whoever was thrown onto a rail first has to get back to where one can walk.</summary>
    bool FindPathFromOffTheGround(Vector3 goal)
    {
        if (!_navmeshAgent.Sample(Stand, OffTheGround, _navmeshLayerMask, out var way)) return false;
        _navmeshAgent.FindPath(way, goal, _navmeshLayerMask, plan.Path);
        plan.Path.Insert(0, new Corner(way, IsLeap: false));
        return true;
    }

    public TreeStatus SetTarget(AIVector3 targetPos)
    {
        if (!_navmeshAgent.Sample(targetPos, 1, _navmeshLayerMask, out var goal) || !FindPath(goal)) return TreeStatus.Failure;
        posVector3 = goal;
        return TreeStatus.Success;
    }

    /// <summary>Beside a sleeper whom others hold, or below somebody out of reach, there is nothing to walk to: that leaves time for something else.</summary>
    public TreeStatus MoveToTarget(bool boosting, float error, float runningTime)
    {
        bool isThere = plan.MovingFor == 0 && Vector3.Distance(Feet, posVector3) < error && TargetCharacter is { } target && (!IsAwake(target) || PlaceOf(target).Y > Spine.Y + HighAbove);
        if (isThere || _humanControl.ContainStatus(BaseStatus.bsDead)) return TreeStatus.Failure;
        if (HasGoneOn(ArmsLength) && !IsLeaping && plan.Climb.For == 0 && HasToLeapDown() == TreeStatus.Failure) SetTargetPosition(TargetPlace!.Value, ArmsLength);
        bool canStrikeTheBox = targetType == PowerBox && IsAtTheBox() == TreeStatus.Success;
        return MoveTo(posVector3, boosting, error, canStrikeTheBox ? 0 : runningTime);
    }

    /// <summary>By so many metres: people don't wait where they were seen.</summary>
    bool HasGoneOn(float distance) => TargetCharacter is { } target && (PlaceOf(target) - plan.SeenIn).Flat.Length() > distance;

    /// <summary>Until they can be thrown off from where one is.</summary>
    public TreeStatus MoveToThrowPoint(bool boosting, float error, float runningTime) =>
        plan.Throw.Point is { } point ? MoveTo(point.position, boosting, error, IsHeldUpWithHim || CanThrowOff() == TreeStatus.Success ? 0 : runningTime) : TreeStatus.Failure;

    /// <summary>Then he is thrown from there, if he hasn't slipped out of the hands.</summary>
    bool IsHeldUpWithHim => _humanControl.HeldRival is null || (plan.MovingFor > Hesitation && memory.StuckFor > Hesitation);

    /// <summary>Follows the path, until the time is up at the latest. Nobody turns back in the middle of a leap.</summary>
    TreeStatus MoveTo(Vector3 goal, bool boosting, float error, float runningTime)
    {
        plan.MovingFor += Elapsed;
        bool hasArrived = plan.Climb.For == 0 && (Vector3.Distance(Feet, goal) < error || (IsAtTheEnd(error) && Vector3.Distance(plan.Path[0].Place, goal) < WalkGrid.Cell));
        bool isBoxWorthIt = targetType is not (PowerBox or PropBox) || (plan.Target is { IsActive: true } box && box.Exists() && !IsNeededMoreThan(targetType));
        bool isWorthIt = !HasLostItsTarget && isBoxWorthIt && !(IsBelowItsWay && _humanControl.IsGrounded());
        bool mayFinishLeap = IsCommitted && !HasLostItsWay && plan.MovingFor <= runningTime + LongestLeap;
        if (!hasArrived && plan.Path.Count > 0 && (plan.Climb.For > 0 || (isWorthIt && plan.MovingFor <= runningTime) || mayFinishLeap))
        {
            FollowPath(boosting, error);
            return TreeStatus.Running;
        }
        var status = If(hasArrived || plan.Path.Count > 0);
        LetGo();
        plan.MovingFor = 0;
        plan.Path.Clear();
        plan.IsPassing = true;
        return status;
    }

    bool IsAtTheEnd(float error) => plan.Path is [{ IsLeap: false } end] && Vector3.Distance(Feet, end.Place) < error;

    void FollowPath(bool boosting, float error)
    {
        while (!NeedsRunUp && plan.Path.Count > 1 && HasPassed(plan.Path[0].Place, plan.Path[1].Place)) plan.Path.RemoveAt(0);
        var corner = plan.Path[0].Place;
        plan.IsBoosting = boosting && !IsLeaping;
        if (IsLeaping) FollowLeap(corner);
        else
        {
            Move(PassBy(RoundWhatLiesThere(corner - Feet)));
            if (IsAtTheEnd(error)) plan.Path.Clear();
        }
    }

    /// <summary>Whoever turned sooner would run against what the corner leads round.</summary>
    bool HasPassed(Vector3 corner, Vector3 next)
    {
        var way = (Feet - corner).Flat;
        return way.Length() < OnTheSpot || (way.Length() < AlmostThere && Vector3.Dot(way, next - corner) > 0);
    }

    /// <summary>Nobody gets past sleepers or a power box by running against them, nor unharmed over their own mine.</summary>
    Vector3 RoundWhatLiesThere(Vector3 way)
    {
        if (Clock.Time < memory.MinedUntil && IsInTheWay(memory.Mine, way, out var round)) return round;
        if (PowerBoxHere is { } box && box != plan.Target && IsInTheWay(box.Position, way, out round, BoxInReach)) return round;
        foreach (var other in Players)
        {
            bool isLyingThere = other != _humanControl && other != TargetCharacter && (!IsAwake(other) || IsDown(other)) && !other.ContainStatus(BaseStatus.bsBeenGrabbed);
            if (isLyingThere && IsInTheWay(PlaceOf(other), way, out round)) return round;
        }
        return way;
    }

    /// <summary>And whether there is a way round it.</summary>
    bool IsInTheWay(Vector3 place, Vector3 way, out Vector3 round, float width = Width)
    {
        var (there, ahead, length) = (place - Feet, way.Flat.Unit, way.Flat.Length());
        float far = Vector3.Dot(there, ahead);
        var aside = there.Flat - ahead * far;
        round = (ahead - aside.Unit).Unit * length;
        return far > 0 && far < Math.Min(LooksAhead + width, length) && aside.Length() < width && MathF.Abs(there.Y) < ArmsLength && HasGroundAhead(round, FreeFor);
    }

    /// <summary>Whoever gets nowhere hops over what is in the way, and then goes round it. Up a step one always hops.</summary>
    Vector3 PassBy(Vector3 way)
    {
        if (IsHeldUp(way))
        {
            plan.HeldUpFor = 0;
            if (plan.Path.Count > 1 && !IsLeaping && way.Flat.Length() < AlmostThere) plan.Path.RemoveAt(0); // a post stands on the corner
            bool mayHop = !_humanControl.WearsJetPack && _humanControl.HeldRival is null; // with somebody in the hands one would climb the next rail
            if (mayHop && (way.Y > WalkGrid.Stride || (Clock.Time > Math.Max(memory.HoppedAt, plan.RoundUntil) + OneHop && HasRoomToLand)))
            {
                (memory.HoppedAt, plan.RoundUntil) = (Clock.Time, 0);
                Jump();
                return way;
            }
            plan.RoundFor = Clock.Time < plan.RoundUntil + Hesitation ? plan.RoundFor + WayRound : WayRound; // it is wide, or on this side there is no way
            (plan.RoundUntil, plan.RoundBy) = (Clock.Time + plan.RoundFor, plan.RoundBy < 0 ? Aside : -Aside);
        }
        return Clock.Time < plan.RoundUntil ? Vector3.Transform(way.Flat, Quaternion.CreateFromAxisAngle(Vector3.UnitY, plan.RoundBy)) : way;
    }

    /// <summary>Against something, for a moment already. Counts the time with each step.</summary>
    bool IsHeldUp(Vector3 way)
    {
        if (!IsRunningInto(way) || Vector3.Distance(Feet, plan.HeldUpAt) > Headway) (plan.HeldUpAt, plan.HeldUpFor) = (Feet, 0);
        return (plan.HeldUpFor += Elapsed) > Held;
    }

    /// <summary>And not still turning there, nor slow because of something else: a nap, a spell, a blow.</summary>
    bool IsRunningInto(Vector3 way)
    {
        bool isSlowed = Clock.Time <= memory.SteadyFrom || _humanControl.ContainStatus(BaseStatus.ssChangeVelocity);
        return !isSlowed && _humanControl.IsGrounded() && _humanControl.ContainStatus(BaseStatus.bsRun) && Looks(way);
    }

    bool Looks(Vector3 way) => Vector3.Dot(_humanControl._interactionSystem.GetBodyFront().Flat.Unit, way.Flat.Unit) > Ahead;

    /// <summary>The next leg of a way begins at a run. Only whoever has something else to do stops.</summary>
    void EndLeg(bool wasPassing)
    {
        if (wasPassing && plan.IsPassing) Stop();
    }

    /// <summary>Picks a place to fall back to, away from the target.</summary>
    public TreeStatus SearchMoveBackPoint(float distance)
    {
        var away = (Spine - posVector3).Flat.Unit is var way && way == default ? Vector3.UnitZ : way;
        var aside = Quaternion.CreateFromAxisAngle(Vector3.UnitY, Chance.Source.Next(-90, 90) * MathF.PI / 180);
        return If(_navmeshAgent.Sample(Spine + Vector3.Transform(away, aside) * distance, BackSearch, InnerGround, out plan.Retreat));
    }

    public TreeStatus MoveBack(float runningTime, float error, bool boosting)
    {
        if (_humanControl.ContainStatus(BaseStatus.bsDead)) return TreeStatus.Failure;
        if (Vector3.Distance(Feet, plan.Retreat) > error && runningTime > plan.RetreatingFor)
        {
            plan.IsBoosting = boosting;
            Move(FreeWay(plan.Retreat - Feet));
            plan.RetreatingFor += Elapsed;
            return TreeStatus.Running;
        }
        plan.RetreatingFor = 0;
        Stop();
        return TreeStatus.Success;
    }

    /// <summary>Straight after the target, as those who fly do.</summary>
    public TreeStatus TrackTarget() => CloseIn(TrackingTime);

    /// <summary>The last step, for which no path is fine enough, and another one if that wasn't enough. It also turns the robot towards whatever it wants to strike or take.</summary>
    public TreeStatus CloseIn(float runningTime)
    {
        if (TargetPlace is not { } target || (TargetCharacter is { } fallen && IsGone(fallen))) // nobody jumps after him
        {
            plan.ClosingInFor = 0;
            Stop();
            return TreeStatus.Failure;
        }
        bool isFar = (target - Spine).Flat.Length() > ArmsLength, isThrown = isFar && TargetCharacter is { } rival && IsFlying(rival);
        if (isThrown || plan.ClosingInFor >= runningTime + (isFar ? OneMoreStep : 0))
        {
            plan.ClosingInFor = 0;
            return TreeStatus.Success;
        }
        plan.IsBoosting = false;
        Move(IsOverSleeper && ComesDownOnHeads() == TreeStatus.Failure ? Vector3.Zero : target - Spine);
        plan.ClosingInFor += Elapsed;
        return TreeStatus.Running;
    }

    /// <summary>Whoever went on would stand on him, and hands don't reach one's own feet. They don't reach behind one's back, either.</summary>
    bool IsOverSleeper
    {
        get
        {
            if (TargetCharacter is not { } sleeper || IsAwake(sleeper)) return false;
            var way = (PlaceOf(sleeper) - Spine).Flat;
            float reach = _humanControl.ContainStatus(BaseStatus.bsTryGrab) ? Stooping : Elbow;
            return way.Length() < reach * Size && (way.Length() < OnTheSpot * Size || Looks(way));
        }
    }

    void Move(Vector3 way)
    {
        (plan.Wish, plan.IsPassing) = (way, false);
        Steer(way);
    }

    void Steer(Vector3 way)
    {
        plan.Stick = way;
        _humanControl.CmdHumanActorMove(way.Flat, AImove: true);
    }

    void Stop()
    {
        plan.IsBoosting = false;
        Move(Vector3.Zero);
    }
}
