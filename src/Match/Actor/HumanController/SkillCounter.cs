using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Actor;

/// <summary>A number of uses that a skill gives for a while.</summary>
sealed class SkillCounter(uint skillTaskID, int totalCounterTimes, uint triggerSkillID, float duration, int showBtnID)
{
    /// <summary>Where it is shown: ammunition on the main button, or a ring on two others.</summary>
    public const int Ammunition = 1, JumpRing = 3, SkillRing = 8;

    const uint NoSkill = uint.MaxValue;

    readonly double endTime = Clock.Time + duration;

    public readonly uint skillTaskID = skillTaskID;
    public readonly float totalCounterTimes = totalCounterTimes;
    public readonly int showBtnID = showBtnID;
    public float recentCounterTimes = totalCounterTimes;
    public bool forceOutOfDate;

    /// <summary>Cast when the last use is spent.</summary>
    public uint? TriggerSkillID => triggerSkillID == NoSkill ? null : triggerSkillID;

    public bool IsOver => forceOutOfDate || Clock.Time > endTime;

    public bool IsUsable => !IsOver && recentCounterTimes > 0;

    public bool IsRing => showBtnID is JumpRing or SkillRing;
}
