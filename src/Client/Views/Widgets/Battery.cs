using System.Globalization;

namespace Knockabout.Client.Views;

public enum BatteryStatus { Unknown, Charging, Discharging, NotCharging, Full }

/// <summary>The machine's battery, if it has one and tells.</summary>
public static class Battery
{
    /// <summary>Where the system tells of it.</summary>
    public static string Folder { get; set; } = "/sys/class/power_supply";

    /// <summary>From 0 to 1, or -1 where nobody knows.</summary>
    public static float Level => int.TryParse(Read("capacity"), CultureInfo.InvariantCulture, out int percent) ? percent / 100f : -1;

    public static BatteryStatus Status => Enum.TryParse(Read("status")?.Replace(" ", ""), out BatteryStatus status) ? status : BatteryStatus.Unknown;

    static string? Read(string name)
    {
        try
        {
            var battery = Directory.Exists(Folder) ? Directory.GetDirectories(Folder, "BAT*").FirstOrDefault() : null;
            return battery is null ? null : File.ReadAllText(Path.Combine(battery, name)).Trim();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
