/*
 * Passes this character's casts on to the SkillManager: a new cast with its direction and hit
 * type, the removal of a status, and the end of all casts under the character's UID. Without a
 * manager each of these does nothing.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Game.Skills;

namespace Knockabout.Game.Actor;

/// <summary>Where the character's casts meet those who carry them out.</summary>
public sealed partial class HumanController
{
    partial void PushSkill(SkillCast cast, bool isBSkill)
    {
        if (!SkillManager.Exists) return;
        // The spine's position is read now, at the push, and travels with the parameter as the
        // place the cast started from.
        SkillManager.Instance.PushSkill(new PushSkillParameter(GetActorGroupID(), GetActorUID(), cast.SkillID, isBSkill,
            _interactionSystem.spine.Position, cast.Direction, cast.HitType, cast.HitTypeParam));
    }

    partial void OnActorRemoveSkill(BaseStatus status)
    {
        if (SkillManager.Exists) SkillManager.Instance.OnActorRemoveSkill(GetActorUID(), status);
    }

    partial void EndCasts()
    {
        if (SkillManager.Exists) SkillManager.Instance.RemoveConditionOfTargetCasterID(GetActorUID());
    }
}
