using System.Globalization;
using Knockabout.Data.Texts;

namespace Knockabout.Data.Helpers;

public static partial class Util
{
    public static int ToUnixSeconds(DateTime time) => (int)SinceEpoch(time).TotalSeconds;

    public static long ToUnixMilliseconds(DateTime time) => (long)SinceEpoch(time).TotalMilliseconds;

    public static DateTime ToDateTime(int unixSeconds) => DateTime.UnixEpoch.AddSeconds(unixSeconds).ToLocalTime();

    /// <summary>Ten digits are seconds, anything else milliseconds. What lies beyond the calendar is its last day.</summary>
    public static DateTime ToDateTime2(long time)
    {
        long milliseconds = time is >= 1_000_000_000 and < 10_000_000_000 ? time * 1000 : time;
        return DateTime.UnixEpoch.AddMilliseconds(Math.Clamp(milliseconds, 0, SinceEpoch(DateTime.MaxValue).TotalMilliseconds - 1)).ToLocalTime();
    }

    public static bool IsSameDay(DateTime one, DateTime other) => one.Date == other.Date;

    public static bool IsSameMonth(DateTime one, DateTime other) => (one.Year, one.Month) == (other.Year, other.Month);

    public static bool IsSameWeek(DateTime one, DateTime other) => Monday(one) == Monday(other);

    /// <summary>Weeks begin on Monday at midnight.</summary>
    public static DateTime Monday(DateTime time) => time.Date.AddDays(1 - DayNumber(time.DayOfWeek));

    /// <summary>From 1 for Monday to 7 for Sunday, as tables count them.</summary>
    public static int DayNumber(DayOfWeek day) => day == DayOfWeek.Sunday ? 7 : (int)day;

    /// <summary>When something was, for lists: a time for today, "yesterday" and a time, else a day, with its year if that isn't clear.</summary>
    public static string CustomConverTime(DateTime dateTime, DateTime currentTime) => (currentTime.Date - dateTime.Date).Days switch
    {
        > 300 => dateTime.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture),
        > 1 => dateTime.ToString("MM-dd", CultureInfo.InvariantCulture),
        1 => LanguageStaticData.GetInformationByCode("UI_Yesterday") + dateTime.ToString("HH:mm", CultureInfo.InvariantCulture),
        _ => dateTime.ToString("HH:mm", CultureInfo.InvariantCulture),
    };

    /// <summary>What is no UTC counts as local time, with the hour by which clocks were changed on that day.</summary>
    static TimeSpan SinceEpoch(DateTime time) => time.ToUniversalTime() - DateTime.UnixEpoch;
}
