/*
 * Narrows the Notice table in two steps: ActiveNoticeList keeps the rows whose days fit the
 * lobby's clock, and NeedPopNoticeList picks from these. Both are worked out anew at each call,
 * while NoticeList and GetNoticeByID ignore the days.
 */
using Knockabout.Data.Helpers;

namespace Knockabout.Data.Tables;

/// <summary>News on the notice board.</summary>
public sealed class NoticeStaticData : BaseStaticData<NoticeStaticData, Notice>
{
    public override string TableName => "Notice";

    public static IReadOnlyList<Notice> NoticeList => Instance.Data;

    /// <summary>What hangs on the board today.</summary>
    public static List<Notice> ActiveNoticeList
    {
        get
        {
            // Read once, so that one moment decides for all rows.
            var now = LobbyTime.Now;
            return [.. Instance.Data.Where(row => TableDays.IsBetween(now, row.startTime, row.endTime))];
        }
    }

    /// <summary>Those that open by themselves, in their order.</summary>
    public static List<Notice> NeedPopNoticeList => [.. ActiveNoticeList.Where(row => row.autoDisplaySeq != 0).OrderBy(row => row.autoDisplaySeq)];

    public static Notice? GetNoticeByID(int noticeID) => Instance.ById(noticeID);
}

public sealed class Notice : IRow
{
    public int ID { get; init; }
    [Day] public int startTime;
    [Day] public int endTime;
    public int type;
    [TextKey] public string title = "";
    public int content;
    [Picture] public string img = "";
    [TextKey] public string text = "";
    public int jumpUI;
    [TextKey] public string url = "";
    /// <summary>
    /// 0 keeps a notice from opening by itself; the others go upwards, 2 before 5.
    /// </summary>
    public int autoDisplaySeq;
}
