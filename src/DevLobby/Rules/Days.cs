namespace Knockabout.DevLobby.Rules;

/// <summary>Days as the rules count them: weeks begin on Monday, and Sunday is day 7.</summary>
static class Days
{
    public static int Number(DateTime date) => date.DayOfWeek == DayOfWeek.Sunday ? 7 : (int)date.DayOfWeek;

    public static DateTime WeekStart(DateTime date) => date.Date.AddDays(1 - Number(date));
}
