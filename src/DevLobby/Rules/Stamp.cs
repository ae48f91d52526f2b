using System.Globalization;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

/// <summary>Times as text, in the form that also sorts by time.</summary>
static class Stamp
{
    const string Form = "yyyy-MM-dd HH:mm:ss";

    static readonly string[] forms = [Form, Form + ".fffffff"];

    static int number;

    public static string Now => Of(Clock.Now);

    /// <summary>For what may happen several times in a moment: the last four digits are a number.</summary>
    public static string Unique() => Clock.Now.ToString(Form + ".fff", CultureInfo.InvariantCulture) + $"{number++ % 10_000:0000}";

    public static string Of(DateTime time) => time.ToString(Form, CultureInfo.InvariantCulture);

    public static DateTime? Read(string text) =>
        DateTime.TryParseExact(text, forms, CultureInfo.InvariantCulture, DateTimeStyles.None, out var time) ? time : null;

    /// <summary>After that much time, however clocks are changed meanwhile.</summary>
    public static string In(TimeSpan time) => Of((Clock.UtcNow + time).ToLocalTime());

    /// <summary>For what is lent or works for a while, and may be prolonged. Nobody loses the hour that is left out in spring; the one that comes twice in autumn is a gift.</summary>
    public static string Prolong(string end, TimeSpan time)
    {
        var start = Read(end) is { } running && running > Clock.Now ? running : Clock.Now;
        var (onTheClock, exactly) = (start + time, (start.ToUniversalTime() + time).ToLocalTime());
        return Of(onTheClock > exactly ? onTheClock : exactly);
    }

    /// <summary>How long it is until then; below zero for what is over.</summary>
    public static TimeSpan? Until(string text) => Read(text) is { } time ? ToUtc(time) - Clock.UtcNow : null;

    /// <summary>Whether it has just been. What lies ahead was written by a clock that was wrong.</summary>
    public static bool IsWithin(TimeSpan time, string text) => Clock.Now - Read(text) is { } passed && passed >= TimeSpan.Zero && passed < time;

    /// <summary>In autumn an hour comes twice. The first counts, so that nobody waits for the second.</summary>
    static DateTime ToUtc(DateTime time) =>
        TimeZoneInfo.Local.IsAmbiguousTime(time) ? time - TimeZoneInfo.Local.GetAmbiguousTimeOffsets(time).Max() : time.ToUniversalTime();
}
