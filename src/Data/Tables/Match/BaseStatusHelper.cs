using Knockabout.Engine;

namespace Knockabout.Data.Tables;

public static class BaseStatusHelper
{
    static readonly Dictionary<string, BaseStatus> byName =
        Enum.GetNames<BaseStatus>().ToDictionary(name => name, Enum.Parse<BaseStatus>);

    /// <summary>The status that a design table names; none for an empty or unknown name.</summary>
    public static BaseStatus Parse(string? name)
    {
        if (string.IsNullOrEmpty(name)) return BaseStatus.bsNone;
        if (byName.TryGetValue(name, out var status)) return status;
        Log.Error("Failed to parse " + name);
        return BaseStatus.bsNone;
    }
}
