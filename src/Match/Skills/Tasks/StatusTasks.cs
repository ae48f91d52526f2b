using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Skills;

/// <summary>Tasks that change how somebody behaves or looks, or that tell others of the hit.</summary>
[SkillTasks]
static class StatusTasks
{
    public static void Blind(ITask task)
    {
        foreach (var human in task.Susceptible) human.SetPlayerBlind(task.duration);
    }

    public static void Bubble(ITask task)
    {
        foreach (var human in task.Susceptible)
            if (NetworkEntityManager.ManualGenerateItem(task.Text(0), human.Position, Quaternion.Identity, task.groupID) is { } bubble)
                human.SetPlayerBubble(bubble);
    }

    /// <summary>Takes off what other rows' tasks put on, such as a changed button.</summary>
    public static void ButtonRecover(ITask task)
    {
        foreach (var id in task.Row.taskParam.Split(','))
            if (SkillTaskStaticData.GetSkillTaskData(uint.Parse(id)) is { } row)
                foreach (var human in task.Targets) human.RemoveStatus(BaseStatusHelper.Parse(row.actorStatusType), row.actorStatusTypeParam);
    }

    /// <summary>Statuses with ";" between, each with its own parameter behind a comma where only that one is meant.</summary>
    public static void CancelStatus(ITask task)
    {
        foreach (var status in task.Row.taskParam.Split(';'))
        {
            var words = status.Split(',');
            foreach (var human in task.Targets) human.RemoveStatus(BaseStatusHelper.Parse(words[0]), words.Length > 1 ? words[1] : "");
        }
    }

    public static void ChangeFriction(ITask task)
    {
        foreach (var human in task.Susceptible) human.StartChangeFriction(task.Number(0));
    }

    public static void Enlarge(ITask task)
    {
        foreach (var human in task.Targets) human.ExecuteEnlargeEffect(task.Number(0), task.Number(1), task.duration);
    }

    /// <summary>The harder the swing, the longer they lie.</summary>
    public static void HammerOffBalance(ITask task)
    {
        float factor = UIFightData.Kind == MatchKind.Lesson ? 1 : DamageTasks.ImpactFactor(task.conditionParam, slowest: 12, full: 15);
        if (factor <= 0) return;
        foreach (var human in task.Targets) human.SetIsOffBalance(factor * task.duration, forceTransition: false);
    }

    public static void OffBalance(ITask task)
    {
        foreach (var human in task.Targets) human.SetIsOffBalance(task.duration, forceTransition: false);
    }

    public static void Headbutt(ITask task)
    {
        foreach (var human in task.Targets) FrameScheduler.Run(human.DoHeadButtAction(task.targetPosDir.Flat.Unit));
    }

    /// <summary>Tells a lesson whom something has reached.</summary>
    public static void TutorialEvent(ITask task)
    {
        foreach (var uid in task.targetActors) TutorialEvents.OnSkillTaskEvent?.Invoke(uid, task.Row.taskParam);
    }

    /// <summary>What a step wanted has been done.</summary>
    public static void TutorialEventSuccess(ITask task) => TutorialEvents.OnEventSuccess?.Invoke((int)task.Number(0));

    /// <summary>
    /// Tells the match's statistics who was hit with what. Rivals remember it, also where it didn't hurt: they may be on their way off the stage.
    /// Whoever has just come back isn't moved by anything.
    /// </summary>
    public static void HitInfo(ITask task)
    {
        foreach (var human in task.Targets.Where(human => !human.ContainStatus(BaseStatus.ssImmunity)))
            if (task.Caster?._humanActor.IsTeammateOf(human._humanActor) != true) human._humanActor.SetHitter(task.casterID, "", task.hitType, task.hitTypeParam);
        var told = task.Row.taskParam.Split(';')[0].Split(',')[0] switch
        {
            "prop" => ActorEvents.OnActorGetPropHit,
            "skill" => ActorEvents.OnActorGetSkillHit,
            _ => null,
        };
        told?.Invoke(task.casterID, task.Row.taskParam, [.. task.targetActors]);
    }

    public static void Invisible(ITask task)
    {
        foreach (var human in task.Susceptible) human.SetPlayerToInvisible();
    }

    public static void SetFall(ITask task)
    {
        foreach (var human in task.Targets) human.AddStatus(BaseStatus.bsFall);
    }

    public static void SlowAction(ITask task)
    {
        foreach (var human in task.Targets) human.DoPetrified(task.casterID, task.duration, task.hitType, task.hitTypeParam);
    }

    /// <summary>Whoever is awake has to dance, but for the caster.</summary>
    public static void SkillDance(ITask task)
    {
        foreach (var human in task.Susceptible)
        {
            bool canDance = !human.ContainStatus(BaseStatus.ssFrozen) && !human.ContainStatus(BaseStatus.bsUnconcious) && !human.ContainStatus(BaseStatus.bsDead);
            if (human.GetActorUID() == task.casterID || !canDance) continue;
            human.DoAnimationSkillPose("ReWu", 1);
            human.ExtraSkillDanceDamage = task.Scaled(0);
        }
    }

    public static void ShakeCamera(ITask task)
    {
        foreach (var human in task.Targets) GameEvents.onSendShakeCamera?.Invoke(task.groupID, human.GetActorUID(), task.Number(0));
    }

    public static void PlaySound(ITask task) => SoundEvents.onServerPostSoundEvent?.Invoke(task.groupID, task.Row.taskParam, task.casterID);

    public static void PlaySoundWithTargetUID(ITask task)
    {
        if (task.targetActors.Count > 0) SoundEvents.onServerPostSoundEvent?.Invoke(task.groupID, task.Row.taskParam, task.targetActors[0]);
    }

    /// <summary>Effects with ";" between: name, body part, x, y, z, whether it follows, and whether an authority without a screen makes it too.</summary>
    public static void PlayParticle(ITask task)
    {
        foreach (var effect in task.Row.taskParam.Split(';'))
        {
            var words = effect.Split(',');
            foreach (var uid in task.targetActors)
                EffectEvents.onCreateSkillTaskEffect?.Invoke(task.groupID, task.casterID, new SkillTaskParticleInfo
                {
                    prefabName = "Fx/" + words[0],
                    playerUID = uid,
                    bindMuscleName = words[1],
                    position = new Vector3(SkillText.Number(words[2]), SkillText.Number(words[3]), SkillText.Number(words[4])),
                    setParent = bool.Parse(words[5]),
                    effectUID = HumanData.EffectUID,
                }, words.Length > 6 && bool.Parse(words[6]));
        }
    }
}
