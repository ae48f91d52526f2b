using System.Globalization;

namespace Knockabout.Client.Stores;

/// <summary>Until when something is lent. A text that is no time means: for good.</summary>
static class Expiry
{
    public static bool IsLimited(string expiry) => Parse(expiry) is not null;

    public static bool IsOver(string expiry) => Parse(expiry) < UICommonData.GetCurrentDateTime;

    /// <summary>Lends it for longer, from now on if the time was over. False for what isn't lent.</summary>
    public static bool Extend(ref string expiry, int seconds)
    {
        if (Parse(expiry) is not { } end) return false;
        var now = UICommonData.GetCurrentDateTime;
        expiry = ToText((now > end ? now : end).AddSeconds(seconds));
        return true;
    }

    public static DateTime? Parse(string time) => DateTime.TryParse(time, CultureInfo.InvariantCulture, out var date) ? date : null;

    /// <summary>As the lobby writes times.</summary>
    public static string ToText(DateTime time) => time.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
}
