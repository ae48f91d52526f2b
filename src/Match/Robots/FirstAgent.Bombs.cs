using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Match.Props;

namespace Knockabout.Match.Robots;

/// <summary>Bombs are held until they go off where they land: anybody would run away from them.</summary>
public sealed partial class FirstAgent
{
    /// <summary>Metres that a bomb flies from somebody who stands, and for each metre a second of their run.</summary>
    const float StandingThrow = 4.7f, FartherByRunning = 1.2f;

    /// <summary>Seconds from the button until a bomb comes down, and in which one gets to the right speed for it.</summary>
    const float SecondsOfFlight = 1.2f, SecondsOfRunUp = 0.4f;

    /// <summary>Still, as some spell or blow kept it from being thrown.</summary>
    public TreeStatus HasBombInHand() => If(_humanControl.ContainStatus(BaseStatus.bsPrepareThrowProp));

    /// <summary>Until it would go off as it lands. What only ticks later needs no more than the run-up.</summary>
    public TreeStatus HoldBomb()
    {
        float left = _humanControl.GetPropControllerBaseNewList() is [.., BombPropController bomb] ? bomb.SecondsLeft - SecondsOfFlight : 0;
        bool isOver = HasBombInHand() == TreeStatus.Failure || (left <= 0 && plan.RunningUpFor >= SecondsOfRunUp);
        if (isOver || TargetPlace is not { } target)
        {
            plan.RunningUpFor = 0;
            return TreeStatus.Success;
        }
        PointAt(Aim);
        if (left > SecondsOfRunUp) return Strafe(StandingThrow);
        plan.RunningUpFor += Elapsed;
        plan.IsBoosting = false;
        MoveAtSpeed(FreeWay(Aim), ((target - Spine).Flat.Length() - StandingThrow) / FartherByRunning);
        return TreeStatus.Running;
    }
}
