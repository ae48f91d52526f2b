/*
 * Reports the group's players minus those whose objects hold the tag in the first entry of
 * detectParams.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>The players who carry no tag of the caster's.</summary>
public sealed class DetectTypeNotTag : ICondition
{
    protected override bool EvaluateImpl(out Found found)
    {
        var tag = Row.detectParams.Split(',')[0];
        var tagged = TagEvents.GetGameObjectsWithTag(TagEvents.TagOfGroup(tag, groupID), casterUID)
            .Where(o => o.Exists()).Select(o => o.Get<HumanController>()?.GetActorUID());
        // An empty tag finds nobody rather than everybody. Except also folds duplicate ids into
        // one.
        found = tag is "" ? Found.Nothing : new Found([.. HumanData.GetPlayers(groupID).Select(p => p._uniqueID).Except(tagged).OfType<string>()], []);
        return found.Targets.Count > 0;
    }
}
