using System.Globalization;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

/// <summary>Times as text, in the form that also sorts by time.</summary>
static class Stamp
{
    const string Form = "yyyy-MM-dd HH:mm:ss";

    public static string Now => Of(Clock.Now);

    public static string Of(DateTime time) => time.ToString(Form, CultureInfo.InvariantCulture);

    public static DateTime? Read(string text) =>
        DateTime.TryParseExact(text, Form, CultureInfo.InvariantCulture, DateTimeStyles.None, out var time) ? time : null;
}
