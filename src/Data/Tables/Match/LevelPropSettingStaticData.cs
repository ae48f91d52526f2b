namespace Knockabout.Data.Tables;

/// <summary>Which props fall from the sky on a map, how often, and what wins there.</summary>
public sealed class LevelPropSettingStaticData : BaseStaticData<LevelPropSettingStaticData, LevelPropSetting>
{
    public override string TableName => "LevelPropSetting";

    /// <summary>The map's row for that kind of match, else any row of the map.</summary>
    public static LevelPropSetting? GetLevelPropSetting(string mapID, int gameType) =>
        Instance.Data.FirstOrDefault(s => s.mapID == mapID && s.gameType == gameType)
        ?? Instance.Data.FirstOrDefault(s => s.mapID == mapID);
}

public sealed class LevelPropSetting : IRow
{
    public int ID { get; init; }
    public string mapID = "";
    public int gameType;
    public float PropSpawnInterval;
    public int ScoreGoal;
    public float EffectiveKillTimeThreshold;
    public int ScoreGoalInFreeForAll;
    [RowOf("PropLot")] public int PowerPropLot;
    public string MaxPoint = "";
    public string MaxTime = "";
    public string MinGenCD = "";
    [RowOf("PropLot")] public int RareProp;
    public float RareGenProb;
    public int RareMaxNum;
    [RowOf("PropLot")] public int NormalPropLot1;
    public float NormalGenProb1;
    [RowOf("PropLot")] public int NormalPropLot2;
    public float NormalGenProb2;
    [RowOf("PropLot")] public int NormalPropLot3;
    public float NormalGenProb3;
    [RowOf("Prop")] public string ForbidProp = "";
}
