using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Arenas;

namespace Knockabout.Match.Robots;

/// <summary>Where there is a ball, robots play it.</summary>
public sealed partial class FirstAgent
{
    const float Foresight = 0.2f, BehindBall = 0.8f, BesideBall = 1.1f;

    /// <summary>Seconds in which people may be the first at the ball; from weak robots they get more, by their respect.</summary>
    const float PatienceAtKickOff = 3;

    Football? Ball => plan.Ball.Exists() ? plan.Ball : plan.Ball = SceneTree.FindAny<Football>();

    /// <summary>After a kick-off, until somebody plays the ball or takes too long. Whoever lies there needn't be waited for.</summary>
    public TreeStatus LeavesKickOff() => If(ArenaStage.Current is { Plan.Goals.Count: > 0 } && Ball is { RestsFor: > 0 and var time }
        && time < PatienceAtKickOff * level.Respect && Players.Exists(player => player.GetAIStage() == 0 && !player._humanActor._isKnockedOut && !player.ContainStatus(BaseStatus.bsDead)));

    /// <summary>Round the ball first, then through it towards the goal.</summary>
    public TreeStatus PlayBall(float runningTime)
    {
        if (ArenaStage.Current is not { Plan.Goals: { Count: > 0 } goals }) return TreeStatus.Failure;
        if (Ball is not { } ball || goals.Find(g => g.Team == _humanControl.GetTeamID()) is not { } goal) return TreeStatus.Failure;
        if ((plan.PlayingBallFor += Elapsed) > runningTime)
        {
            plan.PlayingBallFor = 0;
            return TreeStatus.Success;
        }
        var place = ball.Position + ball.Get<Body>()!.Velocity * Foresight;
        var kick = (goal.Middle - place).Flat.Unit;
        var fromBall = (Spine - place).Flat;
        float ahead = Vector3.Dot(fromBall, kick);
        bool isBehind = ahead < -BehindBall / 2;
        var side = (fromBall - kick * ahead).Unit;
        plan.IsBoosting = isBehind;
        Move(isBehind ? place + kick - Spine : place + side * BesideBall - kick * BehindBall - Spine);
        return TreeStatus.Running;
    }
}
