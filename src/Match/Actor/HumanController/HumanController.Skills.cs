using System.Collections;
using System.Globalization;
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>The skill that needs somebody in the arms; all others begin with free hands.</summary>
    const uint Squeeze = 10410;

    /// <summary>Skills whose deed is under way. One that is cast twice is there twice.</summary>
    readonly List<uint> executingSkillIDList = [];

    /// <summary>How many casts wind up, act and recover.</summary>
    int preparing, casting, recovering;

    /// <summary>Whose pose the body holds. A later skill takes the body over, and gives it back if the earlier one still lasts.</summary>
    SkillPhase posing;

    /// <summary>The uses that skills have given it for a while.</summary>
    public SkillCounters Counters { get; }

    /// <summary>In the midst of a great skill that lasts, or big by one.</summary>
    public bool IsUsingSkill => ContainStatus(ssEnlarge) || Counters.HasGreatSkill;

    public bool InCastPreparation => preparing > 0;
    public bool InCasting => casting > 0;
    public bool InCastBackSwing => recovering > 0;

    public bool IsCastingSkill()
    {
        foreach (var held in targetStatusCached)
            if (held.targetStatus is ssCastSkill1 or ssCastSkill2 or ssCastSkill3 or ssCastSkillQuan or ssCastSkillReWu) return true;
        return false;
    }

    /// <summary>Begins a skill, unless what the character does or suffers forbids it.</summary>
    public bool CastSkill(uint skillID, Vector3 targetPosDir, int hitType, string hitTypeParam)
    {
        if (SkillStaticData.GetSkillData(skillID) is not { } skill || !AllowCastingCommand(SkillPhase.Before(skill).status)) return false;
        if (skillID != Squeeze) LetGoOfEverything();
        RemoveStatus(bsDancing); // its hops would take back what the skill begins
        FrameScheduler.Run(Cast(skill, new SkillCast(skillID, targetPosDir, hitType, hitTypeParam)));
        GameEvents.onPlayerCastSkill?.Invoke(GetActorGroupID(), GetActorUID());
        return true;
    }

    /// <summary>The skill system has nothing left to do for it.</summary>
    public void OnSkillExecutionEnd(uint skillID, bool isBSkill)
    {
        if (!isBSkill) executingSkillIDList.Remove(skillID);
    }

    internal bool CastOwnSkill(int skillID, Vector3 direction) =>
        CastSkill((uint)skillID, direction, GameSettings.KILL_TYPE_SKILL, skillID.ToString(CultureInfo.InvariantCulture));

    internal bool CastPropSkill(int skillID, Vector3 direction, int propID) =>
        CastSkill((uint)skillID, direction, GameSettings.KILL_TYPE_PROP, propID.ToString(CultureInfo.InvariantCulture));

    IEnumerator Cast(Skill skill, SkillCast cast)
    {
        var windUp = SkillPhase.Before(skill);
        preparing++;
        Enter(windUp, spareTime: 2 * Clock.Step); // it has to outlast the wind-up to prove that nothing broke it
        PushSkill(cast, isBSkill: true);
        for (float time = Clock.FrameTime; time < windUp.time && Holds(windUp); time += Clock.FrameTime) yield return null;
        bool isBroken = !Holds(windUp);
        Leave(windUp);
        preparing--;
        if (isBroken)
        {
            if (cast.SkillID == Role.skillID && this.Exists() && !_humanActor._isDead) TellBrokenSkill();
            yield break;
        }

        RemoveStatus(ssImmunity); // it would keep off one's own pushes, too
        if (cast.HitType == GameSettings.KILL_TYPE_SKILL) _interactionSystem.Launch();
        var deed = SkillPhase.Deed(skill, skill.oTime * _humanActor.GetModifier(skill.oTimeModifier));
        casting++;
        executingSkillIDList.Add(cast.SkillID);
        Enter(deed);
        PushSkill(cast, isBSkill: false);
        for (float time = 0; time < deed.time && Holds(deed) && executingSkillIDList.Contains(cast.SkillID); time += Clock.FrameTime)
        {
            if (posing == default && deed.animation is not "") StartPose(deed);
            yield return null;
        }
        executingSkillIDList.Remove(cast.SkillID);
        StopPose(deed);
        casting--;

        var backSwing = SkillPhase.After(skill);
        recovering++;
        Enter(backSwing);
        yield return Wait.Seconds(backSwing.time);
        Leave(backSwing);
        recovering--;
    }

    /// <summary>Whoever has a new body leaves behind what the old one has begun.</summary>
    bool Holds(SkillPhase phase) => this.Exists() && Owner.IsActive && (phase.status == bsNone || ContainStatus(phase.status));

    void Enter(SkillPhase phase, float spareTime = 0)
    {
        if (phase.status != bsNone) // before the pose, which speaks against small skills
            AddStatus(new AddStatusObject(GetActorUID(), phase.status, phase.time + spareTime, true, 0, "", "", phase.fx, phase.bind));
        StartPose(phase);
        if (phase.sound is not "") PostSound(phase.time > 0 ? "Play_" + phase.sound : phase.sound);
    }

    void Leave(SkillPhase phase)
    {
        StopPose(phase);
        RemoveStatus(phase.status);
    }

    void StartPose(SkillPhase phase)
    {
        string[] items = phase.animation.Split(',');
        if (items[0] == "Physical")
        {
            posing = phase;
            DoPhysicalSkillPose(items[1], phase.time);
        }
        if (items[0] == "Animation") DoAnimationSkillPose(items[1], float.Parse(items[3], CultureInfo.InvariantCulture));
    }

    void StopPose(SkillPhase phase)
    {
        string[] items = phase.animation.Split(',');
        if (items[0] == "Physical" && phase == posing)
        {
            posing = default;
            DoPhysicalSkillPose("", 0);
        }
        if (items[0] == "Animation") DoStopSkillAnimationPose();
        if (phase is { sound: not "", time: > 0 }) PostSound("Stop_" + phase.sound);
    }

    void PostSound(string name) => SoundEvents.onServerPostSoundEvent?.Invoke(GetActorGroupID(), name, GetActorUID());

    /// <summary>One use of a skill: where it aims, and how its victims remember it.</summary>
    public readonly record struct SkillCast(uint SkillID, Vector3 Direction, int HitType, string HitTypeParam);
}
