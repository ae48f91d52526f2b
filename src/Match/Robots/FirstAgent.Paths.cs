using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Navigation;
using Knockabout.Engine.Physics;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Robots;

/// <summary>Where the robot goes: it finds a path, and follows it from corner to corner.</summary>
public sealed partial class FirstAgent
{
    /// <summary>Metres from which one gets back to where one can walk.</summary>
    const float OffTheGround = 5;

    /// <summary>Seconds in which one turns round, and for which a leap may go on after the time is up.</summary>
    const float TurnsIn = 0.4f, LongestLeap = 4;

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

    public void SetAILayer(int layerMask) => _navmeshLayerMask = layerMask;

    public TreeStatus SetTarget(AIVector3 targetPos)
    {
        if (!_navmeshAgent.Sample(targetPos, 1, _navmeshLayerMask, out var goal) || !FindPath(goal)) return TreeStatus.Failure;
        posVector3 = goal;
        return TreeStatus.Success;
    }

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

    public TreeStatus MoveToTarget(bool boosting, float error, float runningTime)
    {
        if (IsAsNearAsCanBe(error) || _humanControl.ContainStatus(BaseStatus.bsDead)) return TreeStatus.Failure;
        bool mayTurn = !IsLeaping && plan.Climb.For == 0;
        if (HasGoneOn(ArmsLength) && mayTurn && HasToLeapDown() == TreeStatus.Failure) SetTargetPosition(TargetPlace!.Value, ArmsLength);
        bool canStrikeTheBox = targetType == PowerBox && IsAtTheBox() == TreeStatus.Success;
        return MoveTo(posVector3, boosting, error, canStrikeTheBox ? 0 : runningTime);
    }

    /// <summary>Beside a sleeper whom others hold, or below somebody out of reach, there is nothing to walk to: that leaves time for something else.</summary>
    bool IsAsNearAsCanBe(float error) => plan.MovingFor == 0 && Vector3.Distance(Feet, posVector3) < error
        && TargetCharacter is { } target && (!IsAwake(target) || PlaceOf(target).Y > Spine.Y + HighAbove);

    /// <summary>By so many metres: people don't wait where they were seen.</summary>
    bool HasGoneOn(float distance) => TargetCharacter is { } target && (PlaceOf(target) - plan.SeenIn).Flat.Length() > distance;

    /// <summary>Until they can be thrown off from where one is.</summary>
    public TreeStatus MoveToThrowPoint(bool boosting, float error, float runningTime) =>
        plan.Throw.Point is { } point ? MoveTo(point.position, boosting, error, IsHeldUpWithHim || CanThrowOff() == TreeStatus.Success ? 0 : runningTime) : TreeStatus.Failure;

    /// <summary>Then he is thrown from there, if he hasn't slipped out of the hands.</summary>
    bool IsHeldUpWithHim => _humanControl.HeldRival is null || (plan.MovingFor > Hesitation && memory.StuckFor > Hesitation);

    /// <summary>Follows the path, until the time is up at the latest.</summary>
    TreeStatus MoveTo(Vector3 goal, bool boosting, float error, float runningTime)
    {
        plan.MovingFor += Elapsed;
        bool hasArrived = HasArrived(goal, error), hasWay = plan.Path.Count > 0;
        if (!hasArrived && hasWay && GoesOn(runningTime))
        {
            FollowPath(boosting, error);
            return TreeStatus.Running;
        }
        LetGo();
        plan.MovingFor = 0;
        plan.Path.Clear();
        plan.IsPassing = true;
        return If(hasArrived || hasWay);
    }

    bool HasArrived(Vector3 goal, float error) => plan.Climb.For == 0
        && (Vector3.Distance(Feet, goal) < error || (IsAtTheEnd(error) && Vector3.Distance(plan.Path[0].Place, goal) < WalkGrid.Cell));

    bool IsAtTheEnd(float error) => plan.Path is [{ IsLeap: false } end] && Vector3.Distance(Feet, end.Place) < error;

    /// <summary>Nobody turns back in the middle of a leap, nor lets go of a ledge.</summary>
    bool GoesOn(float runningTime) => plan.Climb.For > 0
        || (plan.MovingFor <= runningTime && IsWorthGoingOn)
        || (plan.MovingFor <= runningTime + LongestLeap && IsCommitted && !HasLostItsWay);

    void FollowPath(bool boosting, float error)
    {
        while (!NeedsRunUp && plan.Path.Count > 1 && HasPassed(plan.Path[0].Place, plan.Path[1].Place)) plan.Path.RemoveAt(0);
        var corner = plan.Path[0].Place;
        plan.IsBoosting = boosting && !IsLeaping;
        if (IsLeaping)
        {
            FollowLeap(corner);
            return;
        }
        Move(PassBy(RoundWhatLiesThere(corner - Feet)));
        if (IsAtTheEnd(error)) plan.Path.Clear();
    }

    /// <summary>Whoever turned sooner would run against what the corner leads round.</summary>
    bool HasPassed(Vector3 corner, Vector3 next)
    {
        var way = (Feet - corner).Flat;
        return way.Length() < OnTheSpot || (way.Length() < AlmostThere && Vector3.Dot(way, next - corner) > 0);
    }
}
