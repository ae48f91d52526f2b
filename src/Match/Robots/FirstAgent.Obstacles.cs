using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Navigation;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Robots;

/// <summary>Round what lies in the way, and over or past what one runs against.</summary>
public sealed partial class FirstAgent
{
    /// <summary>Metres within which one runs round what lies there, and how wide that is.</summary>
    const float LooksAhead = 0.7f, Width = 0.6f;

    /// <summary>Seconds of running against something, and the metres that one would have come otherwise.</summary>
    const float Held = 0.35f, Headway = 0.25f;

    /// <summary>Seconds after a hop in which it has turned out whether it was high enough.</summary>
    const float OneHop = 1.6f;

    /// <summary>Seconds of a way round it, and by which angle that leads aside.</summary>
    const float WayRound = 0.45f, Aside = 1.1f;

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

    /// <summary>Whoever gets nowhere hops over what is in the way, and then goes round it.</summary>
    Vector3 PassBy(Vector3 way)
    {
        if (IsHeldUp(way))
        {
            plan.HeldUpFor = 0;
            if (plan.Path.Count > 1 && !IsLeaping && way.Flat.Length() < AlmostThere) plan.Path.RemoveAt(0); // a post stands on the corner
            if (WouldHopOver(way))
            {
                (memory.HoppedAt, plan.RoundUntil) = (Clock.Time, 0);
                Jump();
                return way;
            }
            TurnAside();
        }
        return Clock.Time < plan.RoundUntil ? Vector3.Transform(way.Flat, Quaternion.CreateFromAxisAngle(Vector3.UnitY, plan.RoundBy)) : way;
    }

    /// <summary>Up a step always, over anything else if neither a hop nor a way round it has just failed.</summary>
    bool WouldHopOver(Vector3 way)
    {
        if (_humanControl.WearsJetPack || _humanControl.HeldRival is not null) return false; // with somebody in the hands one would climb the next rail
        return way.Y > WalkGrid.Stride || (Clock.Time > Math.Max(memory.HoppedAt, plan.RoundUntil) + OneHop && HasRoomToLand);
    }

    /// <summary>Each time to the other side, and farther if it is still there: it is wide, or on this side there is no way.</summary>
    void TurnAside()
    {
        bool isStillThere = Clock.Time < plan.RoundUntil + Hesitation;
        plan.RoundFor = isStillThere ? plan.RoundFor + WayRound : WayRound;
        plan.RoundUntil = Clock.Time + plan.RoundFor;
        plan.RoundBy = plan.RoundBy < 0 ? Aside : -Aside;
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
}
