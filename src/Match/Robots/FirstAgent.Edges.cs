using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Navigation;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Arenas;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Robots;

/// <summary>Robots look where they are going, also when they were pushed there.</summary>
public sealed partial class FirstAgent
{
    /// <summary>Metres at which a runner has stopped before the edge, and metres a second at which nobody has to.</summary>
    const float KeepOff = 0.6f, Slow = 0.3f;

    /// <summary>Metres by which a blow carries whoever deals it, and whoever it hits.</summary>
    const float Lunge = 1.7f, Knockback = 3.2f;

    /// <summary>Metres from a rail, or the step of an engine, to the ground beside it.</summary>
    const float OnTheRail = 1.6f;

    /// <summary>Seconds without getting anywhere, and then on another way.</summary>
    const float LongestStuck = 2, Detour = 0.8f;

    /// <summary>Metres above the ground at which something that rolls is noticed, and seconds before it arrives.</summary>
    const float Shin = 0.3f, Foreseen = 1.2f, AlmostHere = 0.7f, LastMoment = 0.3f;

    /// <summary>Metres ahead at which one stops for it.</summary>
    const float IntoTheLane = 0.6f;

    /// <summary>Runs against its own speed where the ground ends before it can stop, for one step of the tree.</summary>
    void KeepOffTheEdge()
    {
        if (IsTakingOff || !_humanControl.IsGrounded()) return;
        var speed = Speed;
        if (speed.Length() < Slow || !_navmeshAgent.HasBrink(Feet, speed.Unit, speed.LengthSquared() / (2 * Braking) + KeepOff) || IsComingBack) return;
        plan.IsBoosting = false;
        Dodge(-speed);
    }

    /// <summary>From a rail, on which one can stand, though not for long.</summary>
    bool IsComingBack => !HasGroundBelow && _navmeshAgent.Sample(Stand, OnTheRail, Areas.All, out var inwards) && Vector3.Dot(plan.Stick, (inwards - Feet).Flat) > 0;

    /// <summary>Whoever would come down beside the arena makes for where one stood last, as people do: after a hop, a collision or a blow, with a balloon or a jet pack.</summary>
    void FlyBack()
    {
        if (_humanControl.IsGrounded())
        {
            memory.Footing = Feet;
            return;
        }
        if (_humanControl.ContainStatus(BaseStatus.ssBalloon) || _humanControl.WearsJetPack ? IsAboveGround : IsLeapAt(0) || WillComeDown) return;
        Dodge((_navmeshAgent.Sample(memory.Footing, FarFromTheBrink, InnerGround, out var inwards) ? inwards : memory.Footing) - Feet);
    }

    /// <summary>On ground, if nobody steers.</summary>
    bool WillComeDown
    {
        get
        {
            float rise = _humanControl._interactionSystem.hips.body.Velocity.Y, down = Math.Max(Feet.Y - memory.Footing.Y, 0);
            float time = (rise + MathF.Sqrt(rise * rise + 2 * Gravity * down)) / Gravity;
            return PhysicsQueries.Ray(Spine + Speed * time, -Vector3.UnitY, Deep, Layers.Mask("Ground"), out _);
        }
    }

    /// <summary>A second from now, too.</summary>
    bool IsAboveGround => IsGroundBelow(Spine + Speed);

    /// <summary>Whoever dodged for longer would run off the other side.</summary>
    void EndDodge()
    {
        if (plan.IsDodging) Steer(plan.Wish);
        plan.IsDodging = false;
    }

    /// <summary>
    /// Out of the lane of a rolling pin, and over it at the last moment: whoever jumped on before it would come down before it again. Nobody
    /// runs into that lane, either, but past it, to get on behind it.
    /// </summary>
    void MakeWay()
    {
        if (!_humanControl.IsGrounded())
        {
            if (plan.HopsOver != default) Dodge(-plan.HopsOver);
            return;
        }
        plan.HopsOver = default;
        var shin = Feet + Vector3.UnitY * Shin;
        if (plan.Climb.For > 0 || IsRiding() == TreeStatus.Success || ArenaStage.Current is not { } stage) return; // no bike turns so fast
        if (stage.WhatComesTo(shin, Foreseen) is not { } danger)
        {
            var next = shin + plan.Stick.Flat.Unit * IntoTheLane;
            if (plan.Stick == default || stage.WhatComesTo(next, AlmostHere) is not { } passing) return;
            Dodge(HasGroundAhead(-passing.Speed, KeepOff) ? -passing.Speed : Vector3.Zero);
            return;
        }
        var aside = Vector3.Cross(Vector3.UnitY, danger.Speed.Unit);
        if (Vector3.Dot(Feet - danger.Place, aside) < 0) aside = -aside;
        Dodge(HasGroundAhead(aside, KeepOff) ? aside : danger.Speed);
        bool isPushed = Vector3.Dot(Speed, danger.Speed.Unit) > EasySpeed / 2; // then one would come down before it again
        if (isPushed || stage.WhatComesTo(shin, LastMoment) is null || !HasRoomToLand) return;
        plan.HopsOver = danger.Speed;
        Jump();
    }

    void Dodge(Vector3 way)
    {
        plan.IsDodging = true;
        Steer(way);
    }

    /// <summary>Whoever has run against something for a while jumps off somewhere else.</summary>
    void FreeItself()
    {
        if (Vector3.Distance(Spine, memory.StuckAt) > Progress) (memory.StuckAt, memory.StuckFor) = (Spine, 0);
        if (_humanControl.ContainStatus(BaseStatus.bsRun)) memory.StuckFor += Elapsed;
        if (memory.StuckFor < LongestStuck)
        {
            plan.WayOut = default;
            return;
        }
        if (plan.WayOut == default)
        {
            plan.WayOut = WayAt(Chance.Between(0, MathF.Tau));
            if (!HasGroundAhead(plan.WayOut, 1)) plan.WayOut = -plan.WayOut;
            plan.Path.Clear();
            if (Hop() == TreeStatus.Failure && Speed.Length() < Slow && HasRoomToLand && !_humanControl.WearsJetPack) Jump();
        }
        Move(plan.WayOut);
        if (memory.StuckFor > LongestStuck + Detour) memory.StuckFor = 0;
    }

    /// <summary>A blow carries whoever deals it along, at most into the ropes, or down from a box; and whoever it hits, who may have just come.</summary>
    bool CanLunge()
    {
        if (TargetCharacter is not { } rival) return true;
        if (IsWelcome(rival) && !HasGroundBehind(PlaceOf(rival), Knockback)) return false;
        var way = (rival.Position - Feet).Flat;
        if (HasGroundAhead(way, Lunge)) return true;
        bool wouldLand = IsGroundBelow(Spine + way.Unit * Lunge) && IsGroundBelow(Spine + way.Unit * 2 * Lunge);
        return wouldLand || PhysicsQueries.Ray(Feet + Vector3.UnitY * Shin, way, Lunge, Layers.Mask("Ground"), out _);
    }

    /// <summary>Whatever bursts pushes back.</summary>
    public TreeStatus HasFooting(float distance) => If(HasGroundAhead(-Aim, distance));

    /// <summary>
    /// Whoever would be swept off by it is spared, less and less as the fight warms up: or narrow arenas would be empty after half a minute.
    /// Matches of bombs are about just that, and spare only whoever has just come. Friends in the way are spared in all.
    /// </summary>
    public TreeStatus LeavesRoom()
    {
        if (TargetPlace is not { } target) return TreeStatus.Failure;
        float room = !_humanControl.GetInBombMatch() ? Knockback * (1 - Boldness) : TargetCharacter is { } rival && IsWelcome(rival) ? Knockback : 0;
        return If(!IsFriendBefore(target) && HasGroundBehind(target, room));
    }

    bool HasGroundBehind(Vector3 target, float far)
    {
        float distance = (target - Spine).Flat.Length();
        return HasGroundAllAlong(distance, distance + far);
    }

    /// <summary>Some quick tricks carry whoever does them along, past the rival, and over the edge.</summary>
    public TreeStatus HasRunOut() => If(HasGroundAllAlong(WidthOfGaps, QuickTrick?.carriesCaster ?? 0));

    Skill? QuickTrick => SkillStaticData.S_GetSkillData(PlayerConstSettings.GetRole(_humanControl.GetCharacterID()).smallSkillID);

    /// <summary>Towards the target.</summary>
    bool HasGroundAllAlong(float from, float to)
    {
        for (float distance = from; distance < to; distance += WidthOfGaps)
            if (!HasGroundAhead(Aim, distance)) return false;
        return true;
    }

    /// <summary>Of the whole puppet: its hips alone swing with each step.</summary>
    Vector3 Speed
    {
        get
        {
            var body = _humanControl._interactionSystem;
            return (body.hips.body.Velocity + body.spine.body.Velocity + body.ball.Velocity).Flat / 3;
        }
    }

    /// <summary>Whoever flies only needs some to land on.</summary>
    bool HasGroundAhead(Vector3 way, float distance) => _humanControl.JetPackBoosting
        ? IsGroundBelow(Spine + way.Flat.Unit * distance)
        : _navmeshAgent.Sample(Stand + way.Flat.Unit * distance, 0.1f, Areas.All, out _);

    static bool IsGroundBelow(Vector3 place) => PhysicsQueries.Ray(place, -Vector3.UnitY, Deep, Layers.Mask("Ground"), out _);
}
