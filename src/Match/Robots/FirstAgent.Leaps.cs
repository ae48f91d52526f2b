using System.Numerics;
using Knockabout.Engine.Navigation;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Robots;

/// <summary>Over gaps and down from heights: fast enough to arrive, slow enough to stay there.</summary>
public sealed partial class FirstAgent
{
    /// <summary>Metres of a run-up and of its last steps, round the place to take off from, and beyond the far edge.</summary>
    const float RunUpLength = 1.2f, LastSteps = 1.5f, TakeOff = 0.35f, Beyond = 0.6f;

    /// <summary>Metres before a corner from which on one looks to one's speed, and metres a second: then, and aside. The part of the right speed that will do.</summary>
    const float SlowsDownFrom = 1, CarefulSpeed = 2, Askew = 1, FastEnough = 0.8f;

    /// <summary>Seconds in the air before one can have landed.</summary>
    const float LeastFlight = 0.4f;

    /// <summary>Metres by which somebody who is struck in the air may be carried off.</summary>
    const float RoomForAHop = 1.5f;

    /// <summary>Seconds that one takes at most.</summary>
    const float OneRunUp = 3;

    /// <summary>Off the edge on purpose, as long as there is ground at both ends: rafts drift apart.</summary>
    bool IsTakingOff => IsLeapAt(0) ? IsGround(plan.Path[0].Place)
        : IsLeapAt(1) && Vector3.Distance(Feet, plan.Path[0].Place) < LastSteps && IsGround(plan.Path[0].Place) && IsGround(plan.Path[1].Place);

    /// <summary>No rival at this height, nor a box to fetch, as on a shelf or a roof: whoever has a gun there shall join in, not lie in wait.</summary>
    public TreeStatus HasNobodyAround()
    {
        if (!_humanControl.IsGrounded() || IsBoxBeside) return TreeStatus.Failure;
        foreach (var rival in Rivals)
            if (Vector3.Distance(PlaceOf(rival), Spine) < Tempting && PlaceOf(rival).Y > Spine.Y - HighAbove) return TreeStatus.Failure;
        return TreeStatus.Success;
    }

    /// <summary>From where one stands, not only somewhere on the way.</summary>
    public TreeStatus HasToLeapDown()
    {
        int leap = plan.Path.FindIndex(corner => corner.IsLeap);
        if (leap < 1) return TreeStatus.Failure;
        float edge = plan.Path[leap - 1].Place.Y;
        return If(edge - plan.Path[leap].Place.Y > HighEnough && Feet.Y > edge - HighEnough / 2);
    }

    /// <summary>Where a jump from here would end.</summary>
    bool HasRoomToLand => HasGroundAhead(Speed, Speed.Length() * FallTime(JumpHeight) * 2 + KeepAway);

    bool HasRoomAround
    {
        get
        {
            for (int i = 0; i < Eighths; i++)
                if (!HasGroundAhead(WayAt(i * Eighth), RoomForAHop)) return false;
            return true;
        }
    }

    /// <summary>From the run-up to the landing.</summary>
    bool IsLeaping => IsLeapAt(0) || IsLeapAt(1) || IsLeapAt(2);

    /// <summary>Only a leap over something asks for it: to a ledge one comes from anywhere.</summary>
    bool NeedsRunUp => IsLeapAt(0) || IsLeapAt(1) || (IsLeapAt(2) && !IsClimbAt(2) && !WalkGrid.IsStepDown(plan.Path[1].Place, plan.Path[2].Place));

    /// <summary>In the air, or in the run-up.</summary>
    bool IsCommitted => IsLeapAt(0) || (IsLeaping && Vector3.Distance(Feet, plan.Path[0].Place) < LastSteps);

    bool IsLeapAt(int corner) => corner < plan.Path.Count && plan.Path[corner].IsLeap;

    void FollowLeap(Vector3 corner)
    {
        if (IsClimbAt(1) && (plan.Climb.For > 0 || (Feet - corner).Flat.Length() < ReachesFrom))
        {
            Climb(corner, plan.Path[1].Place);
            return;
        }
        if (IsLeapAt(1)) plan.LeapSpeed = SpeedFor(corner, plan.Path[1].Place, out _);
        bool isCareful = IsLeapAt(0) || ((corner - Feet).Flat.Length() < SlowsDownFrom && !IsDropAt(2) && !IsClimbAt(1));
        MoveAtSpeed(IsLeapAt(0) ? corner - Feet : PassBy(corner - Feet), !isCareful ? RunningSpeed : IsLeapAt(2) ? CarefulSpeed : plan.LeapSpeed);
        if (IsLeapAt(0) && IsHeldUp(corner - Feet)) Jump(); // by a rim
        bool hasLanded = IsLeapAt(0) && plan.MovingFor > LeastFlight && _humanControl.IsGrounded() && Feet.Y < corner.Y + HighEnough;
        if (!hasLanded && !IsAt(corner) && !IsBeyond(corner)) return;
        if (IsLeapAt(1)) LeapOrTryAgain(corner, plan.Path[1].Place);
        else plan.Path.RemoveAt(0);
    }

    /// <summary>Floors rise and sink, and take their corners along.</summary>
    bool IsAt(Vector3 corner) => (Feet - corner).Flat.Length() < TakeOff && MathF.Abs(Feet.Y - corner.Y) < HighEnough;

    /// <summary>On the very edge, from which one steps down: nobody goes back for that.</summary>
    bool IsBeyond(Vector3 corner) => IsLeapAt(1) && !IsLeapAt(0) && plan.Path[1].Place is var landing && corner.Y - landing.Y > WalkGrid.Stride && MathF.Abs(Feet.Y - corner.Y) < HighEnough
        && (Feet - landing).Flat.Length() < (corner - landing).Flat.Length();

    /// <summary>Whoever comes to a gap too slowly or askew goes back for another run-up, from a height only once: up there one would be seen dithering.</summary>
    void LeapOrTryAgain(Vector3 from, Vector3 to)
    {
        var way = (to - from).Flat.Unit;
        var speed = Speed;
        float along = Vector3.Dot(speed, way);
        plan.LeapSpeed = SpeedFor(from, to, out bool needsJump);
        bool willArrive = HasFloor((from + to) / 2) || WalkGrid.IsStepDown(from, to) || IsDrop(from, to) || WillArrive(to, speed, needsJump);
        bool isAskew = !willArrive && (speed - way * along).Length() > Askew, isSlow = !willArrive && along < plan.LeapSpeed * FastEnough;
        bool isImpatient = from.Y - to.Y > HighEnough && Clock.Time - memory.LastRunUp < OneRunUp;
        if ((isAskew || isSlow) && !isImpatient && _navmeshAgent.Sample(from - way * RunUpLength, TakeOff, _navmeshLayerMask, out var start))
        {
            memory.LastRunUp = Clock.Time;
            plan.Path.Insert(0, new Corner(start, IsLeap: false));
            return;
        }
        if (isAskew && !isImpatient)
        {
            Stop();
            return;
        }
        plan.Path.RemoveAt(0);
        plan.MovingFor = 0;
        if (needsJump) Jump();
    }

    /// <summary>From a shelf one comes far enough without much of a run-up: to ground on which one can also stop.</summary>
    bool WillArrive(Vector3 to, Vector3 speed, bool jumps)
    {
        float down = Feet.Y - to.Y;
        if (down < HighEnough) return false;
        var landing = (Feet + speed * FlightTime(down, jumps)) with { Y = to.Y };
        return IsGround(landing) && IsGround(landing + speed.Unit * Beyond);
    }

    bool IsDropAt(int corner) => IsLeapAt(corner) && IsDrop(plan.Path[corner - 1].Place, plan.Path[corner].Place);

    /// <summary>Where wide ground begins right below the edge one just runs on: wherever one lands is right.</summary>
    bool IsDrop(Vector3 from, Vector3 to)
    {
        float down = from.Y - to.Y;
        if (down < HighEnough) return false;
        var way = (to - from).Flat.Unit;
        float end = RunningSpeed * FallTime(down) + RunningSpeed * RunningSpeed / (2 * Braking);
        for (float far = WidthOfGaps; far < end; far += WidthOfGaps)
            if (!HasFloor((from + way * far) with { Y = to.Y })) return false;
        return true;
    }

    float SpeedFor(Vector3 from, Vector3 to, out bool needsJump)
    {
        needsJump = false;
        if (IsDrop(from, to)) return RunningSpeed;
        float down = from.Y - to.Y;
        float distance = (to - from).Flat.Length() + Beyond;
        needsJump = down < HighEnough || distance > FallTime(down) * EasySpeed;
        return distance / FlightTime(down, needsJump);
    }

    static float FlightTime(float down, bool jumps) => jumps ? FallTime(JumpHeight) + FallTime(Math.Max(JumpHeight + down, 0)) : FallTime(down);

    void MoveAtSpeed(Vector3 way, float speed)
    {
        float now = Vector3.Dot(Speed, way.Flat.Unit);
        Move(now < speed ? way : Vector3.Zero);
    }

    /// <summary>Also where nobody could walk, as on a rail, but nobody falls either.</summary>
    static bool HasFloor(Vector3 place) => PhysicsQueries.Ray(place + Vector3.UnitY * HighEnough, -Vector3.UnitY, 2 * HighEnough, Layers.Mask("Ground"), out _);

    bool IsGround(Vector3 place) => _navmeshAgent.Sample(place, TakeOff, _navmeshLayerMask, out _);

    static float FallTime(float height) => MathF.Sqrt(2 * height / Gravity);
}
