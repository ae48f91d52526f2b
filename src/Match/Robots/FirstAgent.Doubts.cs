using System.Numerics;
using Knockabout.Engine.Navigation;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Robots;

/// <summary>Whether there is still a point in the way that the robot is on.</summary>
public sealed partial class FirstAgent
{
    /// <summary>Metres within which one runs to help a friend.</summary>
    const float HelpsWithin = 6;

    bool IsWorthGoingOn => !HasLostItsTarget && !(IsBelowItsWay && _humanControl.IsGrounded()) && (targetType is not (PowerBox or PropBox) || IsBoxStillWanted);

    bool IsBoxStillWanted => plan.Target is { IsActive: true } box && box.Exists() && !IsNeededMoreThan(targetType);

    /// <summary>
    /// Whoever was knocked off a ledge would run against it, or about below it, as the leap down from there comes first. And nobody climbs for a box that is gone,
    /// nor leaps after somebody who falls off the map, nor lands where it meant to with a jet pack that a jump has started.
    /// </summary>
    bool HasLostItsWay => plan.Climb.For == 0 && (memory.StuckFor > Hesitation || _humanControl.JetPackBoosting || (_humanControl.IsGrounded() && IsWayOver));

    bool IsWayOver => !plan.Target.Exists() || IsBelowItsWay || HasLostItsTarget || HasTargetComeDown;

    bool IsBelowItsWay => plan.Path is [{ IsLeap: false } next, ..] && next.Place.Y - Feet.Y > WalkGrid.HighestJump;

    bool HasLostItsTarget => TargetCharacter is { } target && target._interactionSystem.IsGone;

    /// <summary>From where one wanted to go up.</summary>
    bool HasTargetComeDown => TargetCharacter is { } target && (Vector3)posVector3 is var above && above.Y - Feet.Y > WalkGrid.HighestJump && PlaceOf(target).Y < above.Y;

    /// <summary>Nobody fetches a box while a friend is carried off or a rival sleeps nearby, nor a prop past one who stands in the way.</summary>
    bool IsNeededMoreThan(int box)
    {
        foreach (var rival in Rivals)
        {
            float distance = Vector3.Distance(PlaceOf(rival), Spine);
            bool isNeeded = !IsAwake(rival) ? distance < Near && Is(Sleeper, rival)
                : CanFight(rival) && !IsDown(rival) && (IsAfterSleepingFriend(rival) ? distance < HelpsWithin : box == PropBox && distance < 1);
            if (isNeeded) return true;
        }
        return false;
    }
}
