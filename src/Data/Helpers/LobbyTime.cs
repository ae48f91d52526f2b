using System.Globalization;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;

namespace Knockabout.Data.Helpers;

/// <summary>The lobby's time, by which everything runs that has a date. As long as it wasn't heard, this machine's.</summary>
public static class LobbyTime
{
    /// <summary>The lobby's clock when it was last heard, and ours at that moment.</summary>
    public static DateTime ServerTime { get; set; }
    public static DateTime GetServerTime { get; set; }

    public static DateTime Now => ServerTime == default ? Clock.Now : Clock.Now + (ServerTime - GetServerTime);

    /// <summary>Takes the time out of the lobby's answer. Ours may lag while much is loaded, and catches up soon.</summary>
    public static void SetServerTime(string time)
    {
        if (DateTime.TryParse(time, CultureInfo.InvariantCulture, out var server)) (ServerTime, GetServerTime) = (server, Clock.Now.AddSeconds(Clock.Late));
        else Log.Error("Can't get server time");
    }
}
