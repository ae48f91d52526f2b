using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;

namespace Knockabout.Bench;

enum Newcomers { StrikesAndThrows, RunsAndPunches, IsClumsy, MashesButtons, RunsAway }

/// <summary>Somebody who is new plays one match, in their way, and by the buttons that people have.</summary>
sealed class Newcomer(Newcomers kind, int seed)
{
    const float LooksAhead = 1.5f, ReachesFor = 0.9f, FistsLength = 1.1f, AtTheEdge = 1.2f, Ahead = 0.9f, ThrowsFrom = 6;
    const int Ways = 16;

    /// <summary>The clumsy one's seconds between two thoughts, degrees past the rival, and how often an edge is overlooked.</summary>
    const double Thinks = 0.8, Astray = 40, Overlooks = 0.5;

    const double PressesApart = 0.2;

    readonly Random chance = new(seed);
    double next;

    public void Play(HumanController me, double time)
    {
        RobotMatch.HammerAsleep(me, time);
        if (me._humanActor._isKnockedOut) return;
        var rivals = HumanData.GetAllHumanControllerInGroupID(1).Where(other => !other._humanActor._isDead && !other._humanActor.IsTeammateOf(me._humanActor));
        if (rivals.MinBy(rival => Vector3.Distance(rival.Position, me.Position)) is not { } nearest) return;
        if (kind != Newcomers.RunsAway && me.GetInBombMatch() && ThrowsBombs(me, nearest)) return;
        var ball = SceneTree.FindAny<Football>()?.Owner.Position;
        switch (kind)
        {
            case Newcomers.StrikesAndThrows: StrikeAndThrow(me, nearest); break;
            case Newcomers.RunsAndPunches when ball is not null: Steer(me, ball.Value - me.Position); break;
            case Newcomers.RunsAndPunches: DuelBench.RunAndPunch(me, nearest); break;
            case Newcomers.IsClumsy: Stumble(me, ball ?? nearest.Position, time); break;
            case Newcomers.MashesButtons: Mash(me, ball ?? nearest.Position, time); break;
            case Newcomers.RunsAway: Steer(me, FreeWay(me, me.Position - nearest.Position)); break;
        }
    }

    /// <summary>Until somebody sleeps; them over the nearest edge.</summary>
    static void StrikeAndThrow(HumanController me, HumanController rival)
    {
        if (me.HeldRival is not null)
        {
            me.HumanActorAction2Down(); // held, it lifts them
            if (!me.ContainStatus(BaseStatus.bsLifting)) return;
            var way = WayToTheEdge(me, out float far);
            bool looksThere = Vector3.Dot(me._interactionSystem.GetBodyFront().Flat.Unit, way) > Ahead;
            Steer(me, looksThere && far < AtTheEdge ? default : way);
            if (!looksThere || far > AtTheEdge) return;
            me.HumanActorAction2Up();
            me.HumanActorMainActionDown();
            me.HumanActorMainActionUp();
            return;
        }
        if (!rival._humanActor._isKnockedOut)
        {
            me.HumanActorAction2Up();
            DuelBench.RunAndPunch(me, rival);
            return;
        }
        me.HumanActorMainActionUp();
        var there = rival.Position - me.Position;
        Steer(me, there);
        if (there.Flat.Length() < ReachesFor) me.HumanActorAction2Down();
        else me.HumanActorAction2Up();
    }

    /// <summary>As soon as there is one, and as far as it flies.</summary>
    /// <returns>Whether one is in the hand.</returns>
    static bool ThrowsBombs(HumanController me, HumanController rival)
    {
        var there = rival.Position - me.Position;
        if (!me.ContainStatus(BaseStatus.bsPrepareThrowProp))
        {
            if (me.CanUseProp && there.Length() < ThrowsFrom) me.UseProp();
            return false;
        }
        Steer(me, HasGround(me, there, LooksAhead) ? there : default);
        bool isAimed = Vector3.Dot(me._interactionSystem.GetBodyFront().Flat.Unit, there.Flat.Unit) > Ahead;
        if (!isAimed || there.Length() > ThrowsFrom) return true;
        me.HumanActorAction10Down(); // what the main button does meanwhile
        me.HumanActorAction10Up();
        return true;
    }

    void Stumble(HumanController me, Vector3 aim, double time)
    {
        if (time < next) return;
        next = time + Thinks;
        var there = aim - me.Position;
        var way = Vector3.Transform(there.Flat, Quaternion.CreateFromAxisAngle(Vector3.UnitY, (float)((2 * chance.NextDouble() - 1) * Astray * Math.PI / 180)));
        Steer(me, HasGround(me, way, LooksAhead) || chance.NextDouble() < Overlooks ? way : default);
        if (there.Length() > FistsLength) return;
        me.HumanActorMainActionDown();
        me.HumanActorMainActionUp();
    }

    void Mash(HumanController me, Vector3 aim, double time)
    {
        var there = aim - me.Position;
        Steer(me, HasGround(me, there, LooksAhead) ? there : default);
        if (time < next) return;
        next = time + PressesApart;
        var (down, up) = chance.Next(8) switch
        {
            0 => (me.HumanActorAction1Down, me.HumanActorAction1Up),
            1 => (me.Action2Function, () => { }),
            2 => (me.CmdHumanActorAction3, () => { }),
            3 => (me.HumanActorAction9Up, () => { }),
            _ => ((Action)me.HumanActorMainActionDown, (Action)me.HumanActorMainActionUp),
        };
        down();
        up();
    }

    static void Steer(HumanController me, Vector3 way) => me.Inputindex = way == default ? (byte)0 : DirectionHelper.GetIndex(new(way.X, way.Z));

    static IEnumerable<Vector3> AllWays => Enumerable.Range(0, Ways).Select(i => Vector3.Transform(Vector3.UnitX, Quaternion.CreateFromAxisAngle(Vector3.UnitY, i * MathF.Tau / Ways)));

    static Vector3 FreeWay(HumanController me, Vector3 wanted) =>
        AllWays.Where(way => HasGround(me, way, LooksAhead)).OrderByDescending(way => Vector3.Dot(way, wanted)).FirstOrDefault();

    static Vector3 WayToTheEdge(HumanController me, out float far)
    {
        for (far = 0.6f; far < 12; far += 0.3f)
            foreach (var way in AllWays)
                if (!HasGround(me, way, far)) return way;
        return Vector3.UnitX;
    }

    static bool HasGround(HumanController me, Vector3 way, float distance) =>
        PhysicsQueries.Ray(me.Position + way.Flat.Unit * distance, -Vector3.UnitY, LooksAhead, Layers.Mask("Ground"), out _);
}
