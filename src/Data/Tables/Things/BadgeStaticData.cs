namespace Knockabout.Data.Tables;

/// <summary>Badges and what they add to a puppet.</summary>
public sealed class BadgeStaticData : BaseStaticData<BadgeStaticData, Badge>
{
    public override string TableName => "Badge";

    public static IReadOnlyList<Badge> BadgeList => Instance.Data;

    public static Badge? GetBadgeByID(int badgeID) => Instance.ById(badgeID);

    /// <summary>All badges of the same kind, which is their first digit.</summary>
    public static List<Badge> GetBadgeByStartWords(int badgeID) => [.. Instance.Data.Where(row => $"{row.ID}"[0] == $"{badgeID}"[0])];
}

public sealed class Badge : IRow
{
    public int ID { get; init; }
    [TextKey] public string badgeName = "";
    public string badgeType = "";
    public int badgeLevel;
    public float patk;
    public float hatk;
    public float crt;
    public float cdmg;
    public float skillGauge;
    public float hp;
    public float mspd;
    public float recover;
    public float acrt;
    public float acdmg;
    public float bombPower;
    public float trapPower;
    public float gunPower;
    public float equipPower;
    public float buffPower;
}
