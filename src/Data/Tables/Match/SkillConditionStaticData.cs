/*
 * Holds the conditions of skill steps, looked up by an unsigned id that is cast to the signed one
 * of the rows.
 */
namespace Knockabout.Data.Tables;

/// <summary>Steps of skills: whom a step reaches, and when.</summary>
public sealed class SkillConditionStaticData : BaseStaticData<SkillConditionStaticData, SkillCondition>
{
    public override string TableName => "SkillCondition";

    public static SkillCondition? GetSkillConditionData(uint conditionID) => Instance.ById((int)conditionID);
}

public sealed class SkillCondition : IRow
{
    public int ID { get; init; }
    public string skillConditionName = "";
    public string detectType = "";
    public string detectParams = "";
    public string detectParamModifier = "";
    public string EntityPrefabName = "";
    public string particlePrefabName = "";
    public float particleSize;
    public string particleColor = "";
    public float duration;
    public string durationModification = "";
    public float effectInterval;
    public int maxTriggerTimes;
    public float delayEffectTime;
    /// <summary>
    /// Must be a JSON array of whole numbers; a null cell is a FormatException, unlike in a text
    /// column, where null becomes empty.
    /// </summary>
    public int[] removeTasks = [];
    public bool conditionCancel;

    /// <summary>
    /// Read it just where detectParams names a status: other text, even "704", logs an error and
    /// gives bsNone.
    /// </summary>
    public BaseStatus detectParamsEnum => BaseStatusHelper.Parse(detectParams);
}
