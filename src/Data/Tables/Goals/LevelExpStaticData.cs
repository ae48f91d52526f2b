namespace Knockabout.Data.Tables;

/// <summary>Account levels, and what opens with them.</summary>
public sealed class LevelExpStaticData : BaseStaticData<LevelExpStaticData, LevelExp>
{
    public override string TableName => "LevelExp";

    public const int TopLevel = 30;

    public static LevelExp? GetLevelExpData(int level) => Instance.ById(level);

    public static int GetCurrentLevelExp(int level) => Instance.Data.Where(row => row.level <= level).Sum(row => row.exp);

    public static int GetNextLevelExp(int level) => level + 1 > TopLevel ? -1 : GetCurrentLevelExp(level + 1);

    /// <summary>Whether a player of that level may use a part of the lobby, and from which level on.</summary>
    public static bool CheckUnlockedColumnWithLevel(int level, LimitedFunctions func, out int openedLevel)
    {
        var opening = Instance.Data.Where(row => row.level is >= 1 and <= TopLevel && row.unlock.Split(',').Contains($"{(int)func}"));
        openedLevel = opening.Select(row => row.level).DefaultIfEmpty(int.MaxValue).Min();
        return level >= openedLevel;
    }

    public static bool CheckIsSeniorPlayer(int level) => level > 2;
}

public sealed class LevelExp : IRow
{
    int IRow.ID => level;
    public int level;
    public int exp;
    public string unlock = "";
}
