using Knockabout.Data.Helpers;

namespace Knockabout.Data.Tables;

/// <summary>What opens for new players with the matches they have played, and where these take place.</summary>
public sealed class RookieLevelSeqMapStaticData : BaseStaticData<RookieLevelSeqMapStaticData, RookieLevelSeqMap>
{
    /// <summary>In so many first matches the rules are easier.</summary>
    public const int EasyMatches = 3;

    public override string TableName => "RookieLevelSeqMap";

    public static int MaxCombatCount => Instance.Data.MaxBy(row => row.ID)?.endLevel ?? 0;

    public static RookieLevelSeqMap? GetRookieLevelSeqMapData(int combatCount) =>
        Instance.Data.FirstOrDefault(row => combatCount > 0 && row.startLevel <= combatCount && combatCount <= row.endLevel);

    /// <summary>Whether a part of the lobby is open after so many matches, and after how many it opens.</summary>
    public static bool CheckUnlockedColumnWithLevel(int combatCount, LimitedFunctions func, out int openedCombatCount)
    {
        var opening = Instance.Data.FirstOrDefault(row => row.unlock.Contains($"{(int)func}", StringComparison.Ordinal));
        openedCombatCount = opening?.startLevel ?? MaxCombatCount;
        return combatCount >= openedCombatCount;
    }

    /// <summary>The arenas of the game and of all packs take turns. A pack that names no matches leaves them, and what they open, as they were.</summary>
    protected override void Join(RookieLevelSeqMap earlier, RookieLevelSeqMap later)
    {
        later.mapList = Util.Union(earlier.mapList, later.mapList);
        if (later.endLevel == 0) (later.map, later.unlock, later.startLevel, later.endLevel) = (earlier.map, earlier.unlock, earlier.startLevel, earlier.endLevel);
    }
}

public sealed class RookieLevelSeqMap : IRow
{
    public int ID { get; init; }
    [RowOf("Scene")] public int map;
    public string unlock = "";
    public int startLevel;
    public int endLevel;
    [RowOf("Scene")] public string mapList = "";
}
