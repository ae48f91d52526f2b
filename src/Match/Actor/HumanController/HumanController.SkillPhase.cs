using Knockabout.Data.Tables;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>One of the three parts of a skill: how the character looks and sounds, and what that does to it.</summary>
    /// <param name="animation">"Physical,pose" by forces, or "Animation,pose,seconds,speed" by the animator.</param>
    readonly record struct SkillPhase(string animation, float time, BaseStatus status, string sound, string fx, string bind)
    {
        public static SkillPhase Before(Skill skill) => new(
            skill.bAnimation, skill.bTime, BaseStatusHelper.Parse(skill.bSkillStatus), skill.bSkillSoundEventName, skill.bfxPrefabName, skill.bbindTarget);

        public static SkillPhase Deed(Skill skill, float duration) => new(
            skill.oAnimation, duration, BaseStatusHelper.Parse(skill.oSkillStatus), skill.oSkillSoundEventName, skill.fxPrefabName, skill.bindTarget);

        public static SkillPhase After(Skill skill) => new(
            skill.aAnimation, skill.aTime, BaseStatusHelper.Parse(skill.aSkillStatus), skill.aSkillSoundEventName, "", "");
    }
}
