using Knockabout.Data.Tables;
using Knockabout.Match.Skills;

namespace Knockabout.Match.Actor;

/// <summary>Where the character's casts meet those who carry them out.</summary>
public sealed partial class HumanController
{
    /// <summary>Hands the skill's conditions and tasks to those who run them.</summary>
    void PushSkill(SkillCast cast, bool isBSkill)
    {
        if (!SkillManager.Exists) return;
        SkillManager.Instance.PushSkill(new PushSkillParameter(GetActorGroupID(), GetActorUID(), cast.SkillID, isBSkill,
            _interactionSystem.spine.Position, cast.Direction, cast.HitType, cast.HitTypeParam) { extraParam = HeldRival?.GetActorUID() ?? "" });
    }

    /// <summary>Ends the skill that lived by this status.</summary>
    void OnActorRemoveSkill(BaseStatus status)
    {
        if (SkillManager.Exists) SkillManager.Instance.OnActorRemoveSkill(GetActorUID(), status);
    }

    /// <summary>Whatever the character has set going ends with it.</summary>
    void EndCasts()
    {
        if (SkillManager.Exists) SkillManager.Instance.RemoveConditionOfTargetCasterID(GetActorUID());
    }
}
