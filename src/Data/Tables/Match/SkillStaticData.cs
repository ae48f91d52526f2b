/*
 * Holds the skills and finds them by id, signed or unsigned, with the same result. Each row keeps
 * its phase statuses as names, and the three Enum properties turn them into BaseStatus through
 * BaseStatusHelper at every call.
 */
namespace Knockabout.Data.Tables;

/// <summary>What puppets and props can cast, in three phases: b before, o the deed, a after it.</summary>
public sealed class SkillStaticData : BaseStaticData<SkillStaticData, Skill>
{
    public override string TableName => "Skill";

    public static Skill? GetSkillData(uint skillID) => Instance.ById((int)skillID);

    public static Skill? S_GetSkillData(int skillID) => Instance.ById(skillID);
}

public sealed class Skill : IRow
{
    public int ID { get; init; }
    [TextKey] public string SkillName = "";
    public string skillPre = "";
    public string skillDirType = "";
    public string dirRadius = "";
    public string needs = "";
    [Picture] public string skillIcon = "";
    [TextKey] public string skillText = "";

    /// <summary>Metres past whoever is in the way: robots look for the edge before they do it.</summary>
    public float carriesCaster;

    /// <summary>
    /// Whole numbers only: RowReader refuses 1.5 here with a FormatException that names the column,
    /// while a float such as cEnergy takes it.
    /// </summary>
    public int energyRiseSpeed;
    public float cEnergy;
    public string bAnimation = "";
    public float bTime;
    public string bSkillStatus = "";
    public string bSkillSoundEventName = "";
    public string bfxPrefabName = "";
    public string bbindTarget = "";
    public string bSkillConditionTaskString = "";
    public string oAnimation = "";
    public float oTime;
    public string oTimeModifier = "";
    public string oSkillStatus = "";
    public string oSkillSoundEventName = "";
    public string fxPrefabName = "";
    public string bindTarget = "";
    public string aAnimation = "";
    public float aTime;
    public string aSkillStatus = "";
    public string aSkillSoundEventName = "";
    public string skillConditionTaskString = "";

    /// <summary>
    /// "ssFrozen" gives 704, and an empty name gives bsNone without a word. An unknown name gives
    /// bsNone too but logs an error at each read, so keep the result if it is needed often.
    /// </summary>
    public BaseStatus bSkillStatusEnum => BaseStatusHelper.Parse(bSkillStatus);
    public BaseStatus oSkillStatusEnum => BaseStatusHelper.Parse(oSkillStatus);
    public BaseStatus aSkillStatusEnum => BaseStatusHelper.Parse(aSkillStatus);
}
