using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Match.Actor;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Robots;

/// <summary>Steps that need no path: the last ones to the target, and some back from it.</summary>
public sealed partial class FirstAgent
{
    /// <summary>Metres from the wished place within which one falls back.</summary>
    const float BackSearch = 10;

    /// <summary>Seconds after somebody who flies, and more of them for whoever isn't in reach yet.</summary>
    const float TrackingTime = 2, OneMoreStep = 0.4f;

    /// <summary>Metres that the giant one reaches, and a step.</summary>
    const float HammersReach = 3.3f;

    /// <summary>Metres at which one stops before a sleeper with the hands out.</summary>
    const float Stooping = 0.4f;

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
        if (TargetPlace is not { } target || HasLostItsTarget) // nobody jumps after him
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

    /// <summary>The next leg of a way begins at a run. Only whoever has something else to do stops.</summary>
    void EndLeg(bool wasPassing)
    {
        if (wasPassing && plan.IsPassing) Stop();
    }

    void Stop()
    {
        plan.IsBoosting = false;
        Move(Vector3.Zero);
    }

    void Move(Vector3 way)
    {
        if (_humanControl.IsSpinningHammer && PlayerInReachOfHammers is { } friend) (way, plan.IsBoosting) = (FreeWay((Spine - PlaceOf(friend)).Flat), false);
        (plan.Wish, plan.IsPassing) = (way, false);
        Steer(way);
    }

    /// <summary>A hammer whirls as long as it is held, and would cost the player a life that is on the robot's side.</summary>
    HumanController? PlayerInReachOfHammers => Friends.Find(friend => friend.GetAIStage() == 0 && IsAwake(friend) && Vector3.Distance(PlaceOf(friend), Spine) < HammersReach);

    void Steer(Vector3 way)
    {
        plan.Stick = way;
        _humanControl.CmdHumanActorMove(way.Flat, AImove: true);
    }
}
