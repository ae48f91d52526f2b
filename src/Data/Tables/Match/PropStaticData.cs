using Knockabout.Protocol;

namespace Knockabout.Data.Tables;

/// <summary>Everything that can be picked up and used in a match.</summary>
public sealed class PropStaticData : BaseStaticData<PropStaticData, Prop>
{
    public override string TableName => "Prop";

    public static IReadOnlyList<Prop> PropList => Instance.Data;

    public static Prop? GetProp(int propID) => Instance.ById(propID);

    public static Prop? GetPropByPrefabName(string prefabName) => Instance.Data.FirstOrDefault(p => p.propPrefab == prefabName);
}

public sealed class Prop : IRow
{
    public int ID { get; init; }
    [TextKey] public string propName = "";
    [TextKey] public string propDescription = "";
    public bool AvailableInGame;
    public int UIPropType;
    public int propType;
    public int quality;
    public int AIPropType;
    public string propPrefab = "";
    [Picture("props/")] public string propIcon = "";
    [RowOf("Skill")] public int skillID;
    public int propTimes;
    public int Duration;
    public string DurationModifier = "";
    public string SoundEventName = "";
    public string CheckStatus = "";
    public string unlockType = "";
    public string unlockParameter = "";

    /// <summary>Where everybody gets bombs, one's own stays in the pocket: it would be paid for, and gone without a bang.</summary>
    public bool IsGivenIn(WarType type) => type == WarType.Bomb && propPrefab == "Bomb";
}
