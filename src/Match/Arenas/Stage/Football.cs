using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Arenas;

/// <summary>The ball of a match with goals. It remembers who played it last, and tells when it is in.</summary>
public sealed class Football : Component, ICollisionReceiver
{
    /// <summary>A touch gives it this share of the player's speed on top, and some height.</summary>
    const float Kick = 0.6f, Lift = 0.25f, ShotSpeed = 11, ShotHeight = 3, LowestPoint = -2;

    /// <summary>Between two fists it would fly off for seconds.</summary>
    const float Fastest = 12;

    /// <summary>Seconds in which a shot stays its shooter's, also when somebody in the goal grazes it. One that rolls on to the goal stays theirs all the way; it may turn so many seconds after they have met it.</summary>
    const double ShotLasts = 2, Turns = 0.3;

    /// <summary>Metres a second, above the grass and from a pocket, and seconds: on a rail or a rim nobody reaches it, beside a pocket few dare to, and whoever fights elsewhere may forget it.</summary>
    const float Still = 0.3f, OffTheGrass = 0.15f, BesideAPocket = 1.3f, LiesInVain = 3, IsForgotten = 10;

    /// <summary>Metres around the kick-off in which it lies where it would come back to.</summary>
    const float Middle = 1;

    /// <summary>Metres a second for each metre that it lies beside the middle of the net, and the share of its own speed that it loses in a step.</summary>
    const float NetDraws = 4, NetCatches = 0.2f;

    uint groupID;
    Arena pitch = null!;
    string lastPlayerUID = "";

    /// <summary>Who of each team played it last, and when.</summary>
    readonly Dictionary<uint, (string Player, double Time)> touches = [];

    /// <summary>The goal in whose net it stays until the next kick-off. Out on the grass everybody would play on, and nothing would count.</summary>
    Goal? net;

    /// <summary>To which it rolls, and since when.</summary>
    (Goal? Goal, double Since) way;

    double returnedAt, movedAt;

    /// <summary>Seconds in which it has been waiting for its first touch; none after that.</summary>
    public float RestsFor => lastPlayerUID == "" ? (float)(Clock.Time - returnedAt) : 0;

    Body Body => Get<Body>()!;

    public void Init(uint group, Arena arena)
    {
        (groupID, pitch) = (group, arena);
        Return();
    }

    public void OnCollisionEnter(Collision collision)
    {
        if (net is not null || collision.Body?.Get<Muscle>()?.puppet.humanControl is not { } player) return;
        Touch(player);
        player.ControlBall(this);
        var speed = collision.Body.Velocity;
        Body.AddForce(speed * Kick + new Vector3(0, speed.Length() * Lift, 0), ForceMode.VelocityChange);
    }

    public void KickAway(HumanController player, Vector3 way)
    {
        if (net is not null) return;
        Touch(player);
        Body.Velocity = way * ShotSpeed + new Vector3(0, ShotHeight, 0);
    }

    public void Touch(HumanController player)
    {
        lastPlayerUID = player.GetActorUID();
        touches[player.GetTeamID()] = (lastPlayerUID, Clock.Time);
    }

    protected override void OnEnable() => GameEvents.onStartKickBall += KickOff;

    protected override void OnDisable() => GameEvents.onStartKickBall -= KickOff;

    protected override void OnPhysicsStep()
    {
        if (net is not null)
        {
            StayIn(net);
            return;
        }
        if (Body.Velocity.Length() is > Fastest and var speed) Body.Velocity *= Fastest / speed;
        if (IsInTheMiddle || Body.Velocity.Length() > Still) movedAt = Clock.Time;
        if (pitch.Goals.Find(g => g.Holds(Position)) is { } goal) Score(goal);
        else if (Position.Y < LowestPoint || pitch.DeadZones.Exists(z => z.Holds(Position)) || LiesUseless) Return();
        else if (GoalAhead() is var ahead && ahead != way.Goal) way = (ahead, Clock.Time);
    }

    bool IsInTheMiddle => Vector3.Distance(Position.Flat, pitch.KickOff.Flat) < Middle;

    bool LiesUseless => Clock.Time - movedAt > (IsOutOfReach ? LiesInVain : IsForgotten);

    bool IsOutOfReach => Position.Y > Get<SphereCollider>()!.radius + OffTheGrass || pitch.DeadZones.Exists(hole => hole.Middle.Y > LowestPoint && Vector3.Distance(hole.Middle.Flat, Position.Flat) < BesideAPocket);

    void Score(Goal goal)
    {
        if (lastPlayerUID == "") Return();
        else
        {
            net = goal;
            uint side = (uint)goal.Team;
            bool isShot = touches.TryGetValue(side, out var shot) && (Clock.Time - shot.Time < ShotLasts || way.Goal == goal && shot.Time > way.Since - Turns);
            GameEvents.onPlayerFootballMatchScoreAGoal?.Invoke(groupID, isShot ? shot.Player : lastPlayerUID, side);
        }
    }

    Goal? GoalAhead() => Body.Velocity.Length() > Still ? pitch.Goals.Find(goal => Vector3.Dot(Body.Velocity, (goal.Middle - Position).Flat) > 0) : null;

    void StayIn(Goal goal)
    {
        var back = (goal.Middle - Position).Flat * NetDraws;
        Body.Velocity = Vector3.Lerp(Body.Velocity, back with { Y = Body.Velocity.Y }, NetCatches);
    }

    void KickOff(uint group)
    {
        if (group == groupID) Return();
    }

    void Return()
    {
        (net, lastPlayerUID, returnedAt, movedAt) = (null, "", Clock.Time, Clock.Time);
        touches.Clear();
        Owner.Position = pitch.KickOff + Vector3.UnitY;
        Owner.Snap();
        Body.Halt(); // somebody may just have kicked it
    }
}
