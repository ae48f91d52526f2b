using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Robots;

/// <summary>Robots give up what they don't get at, for a while.</summary>
public sealed partial class FirstAgent
{
    /// <summary>Seconds for which one is after a box, which something else may take in between, and for which one leaves alone what one gave up.</summary>
    const float LongestSearch = 4, Distracted = 1.5f, OtherPlans = 10;

    SceneObject? sought, givenUp;
    double soughtSince, soughtLast, givenUpUntil;

    /// <summary>Else two who want the same box from a shelf would stand in each other's way for ever.</summary>
    void GiveUp()
    {
        _calculatedPath.Clear();
        (givenUp, givenUpUntil) = (_currentTargetTransform, Clock.Time + OtherPlans);
    }

    /// <summary>Whoever has been after the same box for long, without another thing to do, goes back to the fight.</summary>
    public TreeStatus HasPatience()
    {
        if (_currentTargetTransform != sought || Clock.Time - soughtLast > Distracted) (sought, soughtSince) = (_currentTargetTransform, Clock.Time);
        soughtLast = Clock.Time;
        if (Clock.Time - soughtSince < LongestSearch) return TreeStatus.Success;
        GiveUp();
        return TreeStatus.Failure;
    }

    bool HasGivenUp(SceneObject thing) => thing == givenUp && Clock.Time < givenUpUntil;
}
