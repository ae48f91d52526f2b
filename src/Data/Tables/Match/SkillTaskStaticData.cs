/*
 * Holds the effects of skill steps, looked up by an unsigned id that is cast to the signed one of
 * the rows.
 */
namespace Knockabout.Data.Tables;

/// <summary>Steps of skills: what happens to those reached.</summary>
public sealed class SkillTaskStaticData : BaseStaticData<SkillTaskStaticData, SkillTask>
{
    public override string TableName => "SkillTask";

    public static SkillTask? GetSkillTaskData(uint skillTaskID) => Instance.ById((int)skillTaskID);
}

public sealed class SkillTask : IRow
{
    public int ID { get; init; }
    public string skillTaskName = "";
    public string taskType = "";
    public string taskParam = "";
    public string taskParamModification = "";
    public string actorStatusType = "";
    public string actorStatusTypeParam = "";
    public string fxPrefabName = "";
    public string bindTarget = "";
    public float duration;
    public string statusDurationModifier = "";
    public bool bCancel;

    /// <summary>
    /// The name must match a BaseStatus member, case included; an unknown one logs an error and
    /// then looks just like an empty one, bsNone.
    /// </summary>
    public BaseStatus actorStatusTypeEnum => BaseStatusHelper.Parse(actorStatusType);
}
