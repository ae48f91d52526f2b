using System.Globalization;
using Knockabout.Data.Helpers;

namespace Knockabout.Data.Tables;

/// <summary>
/// The days in tables are those of one year, which lasts 52 weeks and comes back for ever. So there is a season with
/// its news, sales and challenges whenever somebody starts the game.
/// </summary>
public static class TableDays
{
    const int DaysOfYear = 52 * 7;

    static readonly DateTime firstDay = new(2026, 1, 5);

    /// <summary>As tables write it.</summary>
    public static int FirstDay => Number(firstDay);

    /// <summary>How many times the tables' year has come back by then.</summary>
    public static int Year(DateTime date) => (int)Math.Floor((date - firstDay).TotalDays / DaysOfYear);

    public static DateTime ThisYear(DateTime date) => Move(date, Year(LobbyTime.Now));

    public static int ThisYear(int day) => Number(ThisYear(Date(day)));

    public static string ThisYear(string time) => $"{ThisYear(DateTime.Parse(time, CultureInfo.InvariantCulture)):yyyy-MM-dd HH:mm:ss}";

    /// <summary>The last days of the calendar stay where they are: whoever writes them means for ever.</summary>
    public static DateTime Move(DateTime date, int years) =>
        (DateTime.MaxValue - date).TotalDays < years * DaysOfYear ? date : date.AddDays(years * DaysOfYear);

    public static int Move(int day, int years) => Number(Move(Date(day), years));

    /// <summary>Tables write the third of July 2026 as 20260703.</summary>
    public static int Number(DateTime date) => (date.Year * 100 + date.Month) * 100 + date.Day;

    public static DateTime Date(int day) => new(day / 10_000, day / 100 % 100, day % 100);

    /// <summary>From the first moment of the first day to the first moment of the last.</summary>
    public static bool IsBetween(DateTime now, int first, int last) => Date(first) <= now && now <= Date(last);
}
