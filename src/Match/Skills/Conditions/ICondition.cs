using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Match.Skills;

/// <summary>Decides when a step of a skill takes effect, and on whom. A subclass is one way to find somebody.</summary>
public abstract class ICondition
{
    IReadOnlyList<string> lastActorIDList = [];
    float[] modifiers = [];
    float durationTime, accumulatedTime, lastEffectTime;
    int alreadyTriggeredTime;

    public SkillCondition Row { get; private set; } = null!;

    public uint groupID, effectUID;
    public string casterUID = "", extraParam = "";

    /// <summary>Where the condition works from; some move it.</summary>
    public Vector3 executePosition;

    /// <summary>Where the cast was aimed at, as a point or a direction.</summary>
    public Vector3 targetPosDir;

    public SceneObject? targetTransformToSyncPosition;
    public bool externalForceOutOfDate;

    /// <summary>Seconds since the cast.</summary>
    protected float Age => accumulatedTime;

    protected HumanController? Caster => HumanData.GetHumanController(groupID, casterUID);

    /// <summary>Whose body has been taken away is still in the match, but nowhere.</summary>
    protected IEnumerable<HumanController> Everybody => HumanData.GetAllHumanControllerInGroupID(groupID).Where(h => h.Owner.IsActive);

    protected IEnumerable<HumanController> Others => Everybody.Where(h => h.GetActorUID() != casterUID);

    /// <summary>For developers who want to see where it looks.</summary>
    protected Colour Ink => DetectTypeGizmo.ColourOf(Row.ID);

    public bool IsSpent => externalForceOutOfDate || IsUsedUp || durationTime >= 0 && accumulatedTime >= Row.delayEffectTime + durationTime;

    bool IsUsedUp => Row.maxTriggerTimes >= 1 && alreadyTriggeredTime >= Row.maxTriggerTimes;

    public void Init(SkillCondition row, PushSkillParameter cast)
    {
        Row = row;
        (groupID, casterUID, extraParam) = (cast.groupID, cast.casterID, cast.extraParam);
        (executePosition, targetPosDir) = (cast.executePosition, cast.targetPosDir);
        effectUID = HumanData.EffectUID;
        durationTime = row.duration * ModifierOf(row.durationModification);
        modifiers = row.detectParamModifier is "" ? [] : [.. row.detectParamModifier.Split(',').Select(ModifierOf)];
        PostInit();
    }

    /// <summary>Lets time pass, and the condition move.</summary>
    public void UpdateTime(float deltaTime)
    {
        accumulatedTime += deltaTime;
        UpdateConditionPosition(deltaTime);
        if (targetTransformToSyncPosition.Exists()) targetTransformToSyncPosition.Position = executePosition;
    }

    public void AddOneUsedTimes() => alreadyTriggeredTime++;

    public bool Evaluate(out Found found)
    {
        found = Found.Nothing;
        if (externalForceOutOfDate || !IsInEffect) return false;
        lastEffectTime = accumulatedTime;
        if (!EvaluateImpl(out found)) return false;
        RemoveStatus(found.Targets);
        return true;
    }

    /// <summary>Whoever was reached before and isn't any more loses the statuses that go with the place.</summary>
    public void RemoveStatus(IReadOnlyList<string> anyUIDNotInThisList)
    {
        if (Row.removeTasks.Length == 0) return;
        foreach (var left in lastActorIDList.Except(anyUIDNotInThisList))
            foreach (int taskID in Row.removeTasks)
                if (SkillTaskStaticData.GetSkillTaskData((uint)taskID) is { } task)
                    HumanData.GetHumanController(groupID, left)?.RemoveStatus(BaseStatusHelper.Parse(task.actorStatusType), task.actorStatusTypeParam);
        lastActorIDList = [.. anyUIDNotInThisList];
    }

    public virtual void OnConditionDestroy() { }

    protected virtual void PostInit() { }

    protected virtual void UpdateConditionPosition(float deltaTime) { }

    protected abstract bool EvaluateImpl(out Found found);

    /// <summary>How much the caster's badges enlarge a parameter.</summary>
    protected float GetDetectParamModifier(int index) => index < modifiers.Length ? modifiers[index] : 1;

    protected void PlayParticleEffect(Vector3 rotation = default) => PlayParticleEffect(executePosition, rotation);

    protected void PlayParticleEffect(Vector3 position, Vector3 rotation)
    {
        if (Row.particlePrefabName is "") return;
        var color = Row.particleColor.Split(',') is { Length: 4 } parts ? [.. parts.Select(SkillText.Number)] : Array.Empty<float>();
        EffectEvents.onCreateEffectAtPopsition?.Invoke(groupID, casterUID, new SkillParticleInfo
        {
            prefabName = "Fx/ExplosionParticle/" + Row.particlePrefabName,
            position = position,
            rotation = rotation,
            size = Row.particleSize > 0 ? Row.particleSize * GetDetectParamModifier(0) : Row.particleSize,
            setColor = color.Length == 4,
            color = color is [var r, var g, var b, var a] ? new Vector4(r, g, b, a) / 255 : default,
            effectUID = effectUID,
        });
    }

    /// <summary>The first time always counts, however late it comes; then once in each interval.</summary>
    bool IsInEffect
    {
        get
        {
            if (accumulatedTime < Row.delayEffectTime) return false;
            if (lastEffectTime == 0) return true;
            if (durationTime >= 0 && accumulatedTime > Row.delayEffectTime + durationTime) return false;
            return Row.effectInterval <= 0 || Slot(accumulatedTime) > Slot(lastEffectTime);
        }
    }

    int Slot(float time) => (int)((time - Row.delayEffectTime) / Row.effectInterval);

    float ModifierOf(string key) => Caster?.GetLevelModifier(key) ?? 1;
}
