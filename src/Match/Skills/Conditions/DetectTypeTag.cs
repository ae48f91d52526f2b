/*
 * Looks up what holds the tag in the first entry of detectParams and sorts it into characters, by
 * id, and other bodies below the mass limit.
 */
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>Characters and light things that carry a tag of the caster's.</summary>
public sealed class DetectTypeTag : ICondition
{
    protected override bool EvaluateImpl(out Found found)
    {
        var tag = Row.detectParams.Split(',')[0];
        var tagged = TagEvents.GetGameObjectsWithTag(TagEvents.TagOfGroup(tag, groupID), casterUID).Where(o => o.Exists()).ToList();
        // An object with a controller counts as a character only, so its body is not listed a
        // second time.
        found = new Found(
            [.. tagged.Select(o => o.Get<HumanController>()).OfType<HumanController>().Select(h => h.GetActorUID())],
            [.. tagged.Where(o => o.Get<HumanController>() is null).Select(o => o.Get<Body>()).OfType<Body>().Where(b => b.Mass < PhysicsCollisionSetting.MAX_DYNAMIC_MASS_INFLUENCE)]);
        // An empty result still returns true, so that RemoveStatus sees who has lost the tag.
        return tag is not "";
    }
}
