using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Robots;

/// <summary>Robots give up what they don't get at, for a while.</summary>
public sealed partial class FirstAgent
{
    /// <summary>Seconds without getting any nearer after which one gives up a box, which something else may take in between, and for which one leaves alone what one gave up.</summary>
    const float LongestSearch = 4, Distracted = 6, OtherPlans = 10;

    readonly Dictionary<SceneObject, double> givenUpUntil = [];
    SceneObject? sought;
    double soughtSince, soughtLast;
    float leftToGo;

    /// <summary>Else two who want the same box from a shelf would stand in each other's way for ever.</summary>
    void GiveUp()
    {
        _calculatedPath.Clear();
        if (_currentTargetTransform is { } thing) givenUpUntil[thing] = Clock.Time + OtherPlans;
    }

    /// <summary>Whoever doesn't get any nearer to a box goes back to the fight.</summary>
    public TreeStatus HasPatience()
    {
        bool isNew = _currentTargetTransform != sought || Clock.Time - soughtLast > Distracted;
        if (isNew || WayLength < leftToGo - Progress) (sought, soughtSince, leftToGo) = (_currentTargetTransform, Clock.Time, WayLength);
        soughtLast = Clock.Time;
        if (Clock.Time - soughtSince < LongestSearch) return TreeStatus.Success;
        GiveUp();
        return TreeStatus.Failure;
    }

    bool HasGivenUp(SceneObject thing) => givenUpUntil.GetValueOrDefault(thing) > Clock.Time;
}
