/*
 * Looks up check-in days by id, and from one day finds its whole series.
 */
namespace Knockabout.Data.Tables;

/// <summary>Gifts for coming back each day.</summary>
public sealed class CheckinStaticData : BaseStaticData<CheckinStaticData, Checkin>
{
    public override string TableName => "Checkin";

    public static IReadOnlyList<Checkin> CheckinList => Instance.Data;

    public static Checkin? GetCheckinByID(int checkinID) => Instance.ById(checkinID);

    /// <summary>All days of the series that this day belongs to.</summary>
    public static List<Checkin> GetCheckinListByID(int checkinID) =>
        GetCheckinByID(checkinID) is { } day ? [.. Instance.Data.Where(row => row.loginType == day.loginType)] : [];
}

public sealed class Checkin : IRow
{
    public int ID { get; init; }
    [TextKey] public string text = "";
    public int days;
    public string giftType = "";
    /// <summary>
    /// The table that this id points into depends on giftType in the same row, so change both
    /// together.
    /// </summary>
    [RowOfKind(nameof(giftType))] public int giftID;
    public int giftNum;
    [Picture] public string img = "";
    /// <summary>
    /// Rows with the same number make up one series; GetCheckinListByID gathers them, or gives an
    /// empty list for an unknown day.
    /// </summary>
    public int loginType;
}
