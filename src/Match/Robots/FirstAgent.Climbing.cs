using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Navigation;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Robots;

/// <summary>Up a ledge by a player's buttons: arms up, hold on, pull up while walking on.</summary>
public sealed partial class FirstAgent
{
    /// <summary>Metres from the foot of the ledge at which one raises the arms, jumps, and was knocked off it.</summary>
    const float ReachesFrom = 1.2f, JumpsFrom = 0.35f, Astray = 1.5f;

    /// <summary>Metres up to which arms reach from the ground, and by which feet sink into it.</summary>
    const float OutOfReach = 1.5f, OnTheEdge = 0.1f;

    /// <summary>Metres within which a friend hangs on the same edge.</summary>
    const float OnTheSameEdge = 0.6f;

    /// <summary>By how much the way to a box may be longer than the straight one.</summary>
    const float Roundabout = 1.2f;

    /// <summary>Seconds after which one leaps off a hold that is too high to get over. Above nothing one tries for longer.</summary>
    const float LongestPull = 0.7f, LongestPullForLife = 1.5f;

    const float LongestClimb = 2.5f, LongestHang = 3.5f, BesideGround = 1, LongestReach = 1, Rest = 4, ShortRest = 1;

    bool IsClimbAt(int corner) => IsLeapAt(corner) && corner > 0 && plan.Path[corner].Place.Y - plan.Path[corner - 1].Place.Y > WalkGrid.HighestJump;

    /// <summary>From the place in front of the ledge on.</summary>
    void Climb(Vector3 from, Vector3 to)
    {
        bool isUp = Feet.Y > to.Y - OnTheEdge && _humanControl.IsGrounded() && !_humanControl.IsGrabbing();
        bool isCrowded = !_humanControl.IsGrabbing() && IsAnybodyWithin(OnTheSameEdge);
        if (isUp || WasKnockedOff(from) || isCrowded || HasTargetComeDown || (plan.Climb.For += Elapsed) > LongestClimb || !plan.Target.Exists())
        {
            if (!isUp && plan.Target.Exists()) memory.ClimbsAgainFrom = Clock.Time + (isCrowded ? ShortRest : Rest); // else one would jump at the same shelf again and again
            LetGo();
            if (isUp) plan.Path.RemoveAt(0);
            else GiveUp();
            return;
        }
        if (_humanControl.HoldsWeapon) _humanControl.Action2Function(); // it takes both hands
        Reach();
        var ahead = (to - from).Flat.Unit;
        if (!plan.Climb.HasJumped && (from - Feet).Flat.Length() > JumpsFrom)
        {
            MoveAtSpeed(from - Feet, EasySpeed); // or one would fly over a narrow shelf
            return;
        }
        Move(ahead - (Speed - ahead * Vector3.Dot(Speed, ahead)) / RunningSpeed); // whoever arrives running would jump past the ledge
        if (plan.Climb.HasJumped) PullUp();
        else if (!_humanControl.IsGrabbing() && to.Y - from.Y > OutOfReach) Jump();
        plan.Climb.HasJumped = true;
    }

    bool WasKnockedOff(Vector3 foot) => (Feet - foot).Flat.Length() > Astray || !IsAwake(_humanControl)
        || IsDown(_humanControl);

    /// <summary>Boxes on shelves are for people, and none is worth a way round.</summary>
    bool IsWorthTheWay => IsWayComplete && MathF.Abs(((Vector3)posVector3).Y - Feet.Y) < HighEnough && WayLength < Roundabout * Vector3.Distance(Feet, posVector3) + ArmsLength;

    /// <summary>
    /// Whoever has just failed to get up there leaves the rival on the shelf alone for a while, and robots come down by themselves, unless
    /// somebody fights them there: two would pass each other again and again.
    /// </summary>
    bool IsOutOfReach(HumanController rival)
    {
        bool canFlyThere = _humanControl.WearsJetPack && IsReadyToFly() == TreeStatus.Success;
        if (canFlyThere || Vector3.Distance(PlaceOf(rival), Spine) <= ArmsLength) return false;
        bool comesDown = rival.IsAIEnabled() && !IsFriendWith(rival);
        return comesDown ? HasToClimb || ((Vector3)posVector3).Y > Feet.Y + HighAbove : HasToClimb && Clock.Time < memory.ClimbsAgainFrom;
    }

    bool IsFriendWith(HumanController rival)
    {
        foreach (var friend in Friends)
            if (IsAwake(friend) && Vector3.Distance(PlaceOf(friend), PlaceOf(rival)) < ArmsLength) return true;
        return false;
    }

    public TreeStatus IsRivalOutOfReach() => If(TargetCharacter is { } rival && IsAwake(rival) && IsOutOfReach(rival));

    bool HasToClimb
    {
        get
        {
            for (int corner = 1; corner < plan.Path.Count; corner++)
                if (IsClimbAt(corner)) return true;
            return false;
        }
    }

    bool IsAnybodyWithin(float distance)
    {
        foreach (var other in Players)
            if (other != _humanControl && Vector3.Distance(PlaceOf(other), Spine) < distance) return true;
        return false;
    }

    /// <summary>Whoever goes over the edge reaches for it, and pulls up again.</summary>
    void CatchTheEdge()
    {
        bool isAwake = !_humanControl.ContainStatus(BaseStatus.bsUnconcious) && !_humanControl.ContainStatus(BaseStatus.ssFrozen);
        if (!plan.IsCatching && (!isAwake || plan.Climb.For > 0 || !IsFallingOff())) return;
        bool isOver = Feet.Y > plan.Edge.Y, isStanding = _humanControl.IsGrounded();
        bool isBack = _humanControl.IsGrabbing()
            ? isStanding && (HasGroundBelow || isOver) // or a see-saw would tip them off
            : isStanding || (isOver && IsGroundBelow(Spine));
        if (!isAwake || isBack || plan.Climb.For > LongestHang)
        {
            LetGo();
            Stop(); // or the stick would go on pointing over the next edge
            plan = new();
            return;
        }
        if (!plan.IsCatching)
        {
            plan = new() { IsCatching = true, Edge = plan.Edge }; // what one was about would lead over the same edge again
            _humanControl.Action2Function();
            if (!_navmeshAgent.Sample(plan.Edge, FarFromTheBrink, InnerGround, out plan.Inland)) plan.Inland = plan.Edge;
        }
        plan.Climb.For += Elapsed;
        Steer(plan.Inland - Spine);
        Reach();
        PullUp();
    }

    /// <summary>Nothing below, and something to hold on to beside.</summary>
    bool IsFallingOff() => !_humanControl.IsGrounded() && !IsLeapAt(0) && _humanControl._interactionSystem.hips.body.Velocity.Y < 0
        && !HasGroundBelow && _navmeshAgent.Sample(Spine, ArmsLength, Areas.All, out plan.Edge) && Feet.Y < plan.Edge.Y && !WillLand;

    bool HasGroundBelow => _navmeshAgent.Sample(Stand, 0.1f, Areas.All, out _);

    /// <summary>Who falls past a shelf, and not off the map, stays in the fight below, also under a see-saw, where nobody can walk.</summary>
    bool WillLand => PhysicsQueries.Ray(Spine, -Vector3.UnitY, Deep, Layers.Mask("Ground"), out var ground) && _navmeshAgent.Sample(ground.Point, BesideGround, _navmeshLayerMask, out _);

    void Reach()
    {
        plan.WantsNobodyUntil = Clock.Time + LongestReach;
        _humanControl.HumanActorAction2Down();
    }

    /// <summary>Whoever holds the button before the hands have found the edge goes up at once.</summary>
    void PullUp()
    {
        plan.Climb.HangingFor = _humanControl.IsGrabbing() ? plan.Climb.HangingFor + Elapsed : 0;
        if (plan.Climb.HangingFor < (plan.IsCatching ? LongestPullForLife : LongestPull)) _humanControl.HumanActorAction1Down();
        else Jump();
    }

    void LetGo()
    {
        if (plan.Climb.For == 0) return;
        plan.Climb = default;
        _humanControl.HumanActorAction2Up();
        _humanControl.HumanActorAction1Up();
        if (_humanControl.IsGrabbing()) LetGoAtOnce();
    }
}
