using Knockabout.Data.Helpers;

namespace Knockabout.Data.Tables;

/// <summary>Which maps take turns in a kind of match.</summary>
public sealed class MapPoolStaticData : BaseStaticData<MapPoolStaticData, MapPool>
{
    /// <summary>The row of rooms that friends open for themselves.</summary>
    public const int CustomRooms = 50001;

    const int Ranked = 50002, FirstMatches = 50003, FromTheFourth = 50005, FromTheSeventh = 50006;

    /// <summary>Party games may have arenas and robots of their own, in the row with this number and the game's.</summary>
    const int PartyGames = 50100;

    public override string TableName => "MapPool";

    public static MapPool? GetMapPoolByID(int id) => Instance.ById(id);

    /// <summary>Among which robots, and in which arenas, somebody plays who has played so many matches.</summary>
    /// <param name="type">The kind of match, as the lobby calls it.</param>
    public static (MapPool Pool, string Maps) For(int type, int matches)
    {
        if (GetMapPoolByID(PartyGames + type) is { } own) return (own, own.mapList);
        var pool = After(matches);
        return (pool, RookieLevelSeqMapStaticData.GetRookieLevelSeqMapData(matches + 1)?.mapList ?? pool.mapList);
    }

    /// <summary>The arenas of the game and of all packs take turns. What else a pack leaves out stays as it was.</summary>
    protected override void Join(MapPool earlier, MapPool later)
    {
        later.mapList = Util.Union(earlier.mapList, later.mapList);
        if (later.mapPool == "") later.mapPool = earlier.mapPool;
        if (later.robotLevel == 0) later.robotLevel = earlier.robotLevel;
        if (later.robotRole == "") later.robotRole = earlier.robotRole;
    }

    /// <summary>Robots get better in steps.</summary>
    static MapPool After(int matches) => GetMapPoolByID(matches switch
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
