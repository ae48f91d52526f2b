/*
 * Keeps the rows that tell by unlockType, num and unlockLevel when badge seats open; callers take
 * the whole list or one row by ID, which may be null.
 */
namespace Knockabout.Data.Tables;

/// <summary>When the seats of a badge page open.</summary>
public sealed class BadgeUnlockStaticData : BaseStaticData<BadgeUnlockStaticData, BadgeUnlock>
{
    public override string TableName => "BadgeUnlock";

    public static IReadOnlyList<BadgeUnlock> BadgeUnlockList => Instance.Data;

    public static BadgeUnlock? GetBadgeUnlockByID(int id) => Instance.ById(id);
}

public sealed class BadgeUnlock : IRow
{
    public int ID { get; init; }
    public string unlockType = "";
    public int num;
    public int unlockLevel;
}
