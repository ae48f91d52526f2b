using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>Whom the cast is about, once it wears three sticky hats.</summary>
public sealed class DetectTypeTargetPlayerUIDContainsStatus : ICondition
{
    const int TooManyHats = 3;

    protected override bool EvaluateImpl(out Found found)
    {
        int hats = HumanData.GetHumanController(groupID, extraParam)?.StickyHats ?? 0;
        found = hats >= TooManyHats ? new Found([extraParam], []) : Found.Nothing;
        return true;
    }
}
