using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>Whom those touch who carry a tag of the caster's; once tagged, they stay dangerous.</summary>
public sealed class DetectTypeTagCollision : ContactCondition
{
    long lastAsked;

    /// <summary>However seldom the condition looks, no touch is lost.</summary>
    protected override long Since => lastAsked;

    protected override bool EvaluateImpl(out Found found)
    {
        foreach (var tagged in TagEvents.GetGameObjectsWithTag(TagEvents.TagOfGroup(Row.detectParams.Split(',')[0], groupID), casterUID))
            if (tagged.Exists()) Watch(tagged.Get<HumanController>());
        base.EvaluateImpl(out found);
        lastAsked = Clock.Frame;
        return found.Targets.Count > 0;
    }
}
