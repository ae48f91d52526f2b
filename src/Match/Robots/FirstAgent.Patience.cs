using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Robots;

/// <summary>Robots give up what they don't get at, for a while.</summary>
public sealed partial class FirstAgent
{
    /// <summary>Seconds without getting any nearer after which one gives up a box, which something else may take in between, and for which one leaves alone what one gave up.</summary>
    const float LongestSearch = 4, Distracted = 6, OtherPlans = 10;

    /// <summary>Else two who want the same box from a shelf would stand in each other's way for ever.</summary>
    void GiveUp()
    {
        plan.Path.Clear();
        if (plan.Target is { } thing) memory.GivenUpUntil[thing] = Clock.Time + OtherPlans;
    }

    /// <summary>Whoever doesn't get any nearer to a box goes back to the fight.</summary>
    public TreeStatus HasPatience()
    {
        bool isNew = plan.Target != memory.Sought || Clock.Time - memory.SoughtLast > Distracted;
        if (isNew || WayLength < memory.LeftToGo - Progress) (memory.Sought, memory.SoughtSince, memory.LeftToGo) = (plan.Target, Clock.Time, WayLength);
        memory.SoughtLast = Clock.Time;
        if (Clock.Time - memory.SoughtSince < LongestSearch) return TreeStatus.Success;
        GiveUp();
        return TreeStatus.Failure;
    }

    bool HasGivenUp(SceneObject thing) => memory.GivenUpUntil.GetValueOrDefault(thing) > Clock.Time;
}
