namespace Knockabout.Data.Tables;

/// <summary>Badges and what they add to a puppet.</summary>
public sealed class BadgeStaticData : BaseStaticData<BadgeStaticData, Badge>
{
    public override string TableName => "Badge";

    public static IReadOnlyList<Badge> BadgeList => Instance.Data;

    public static Badge? GetBadgeByID(int badgeID) => Instance.ById(badgeID);

    /// <summary>What several badges add together, in the order in which a match counts it: punch, head-butt, luck and so on.</summary>
    public static float[] Sum(IEnumerable<int> badges)
    {
        var sums = new float[15];
        foreach (var row in badges.Select(GetBadgeByID).OfType<Badge>())
        {
            float[] own =
            [
                row.patk, row.hatk, row.crt, row.cdmg, row.skillGauge, row.hp, row.mspd, row.recover,
                row.acrt, row.acdmg, row.bombPower, row.trapPower, row.gunPower, row.equipPower, row.buffPower,
            ];
            for (int i = 0; i < sums.Length; i++) sums[i] += own[i];
        }
        return sums;
    }

    /// <summary>The same as whole levels, as matches are told of them; the last number is the player's own level. Half a level counts as one: the first badge of all has no more.</summary>
    public static string Levels(IEnumerable<int> badges) => string.Join('_', Sum(badges).Append(0).Select(sum => (int)MathF.Round(sum, MidpointRounding.AwayFromZero)));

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
