namespace Knockabout.Data.Tables;

/// <summary>Which maps take turns in a kind of match.</summary>
public sealed class MapPoolStaticData : BaseStaticData<MapPoolStaticData, MapPool>
{
    /// <summary>The row of rooms that friends open for themselves.</summary>
    public const int CustomRooms = 50001;

    const int Ranked = 50002, FirstMatches = 50003, FromTheFourth = 50005, FromTheSeventh = 50006;

    public override string TableName => "MapPool";

    public static MapPool? GetMapPoolByID(int id) => Instance.ById(id);

    /// <summary>Robots get better in steps with the matches that somebody has played.</summary>
    public static MapPool After(int matches) => GetMapPoolByID(matches switch
    {
        < RookieLevelSeqMapStaticData.EasyMatches => FirstMatches,
        < 6 => FromTheFourth,
        < 10 => FromTheSeventh,
        _ => Ranked,
    })!;
}

public sealed class MapPool : IRow
{
    public int ID { get; init; }
    public string mapPool = "";
    [RowOf("Scene")] public string mapList = "";
    public int robotLevel;
    public int robotProp;
    [RowOf("Role")] public string robotRole = "";
}
