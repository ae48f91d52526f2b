using Knockabout.Data.Tables;

namespace Knockabout.Match.Setup;

/// <summary>What one of a puppet's prop slots holds: nothing, a wait for the next bomb, or a prop with uses left.</summary>
public sealed class PackagePropData(int propID, string propUID = "", int propTimes = 0)
{
    const int Nothing = -1, Refreshing = 0;

    public static readonly PackagePropData Empty = new(Nothing);

    public readonly int propID = propID;
    public readonly string propUID = propUID;
    public readonly int propTimes = propTimes;
    public int restTimes = propTimes;
    public float restWaitingForRefreshTime;

    public static PackagePropData Waiting(float seconds) => new(Refreshing) { restWaitingForRefreshTime = seconds };

    /// <summary>As a player's device hears of it: by the name of the object that the next use brings. Hosts that are older than this game leave the uses out of it, and it ends in any number.</summary>
    public static PackagePropData Heard(int propID, string nextUse) =>
        new(propID, nextUse, Math.Max(1, Math.Min(nextUse.LastOrDefault() - '0', PropStaticData.GetProp(propID)?.propTimes ?? 1)));

    public bool IsEmpty() => propID < Refreshing;

    public bool IsWaitingForRefresh() => propID == Refreshing;

    public bool IsEmptyOrWaitingRefresh() => propID <= Refreshing;

    /// <summary>True when that was the last use.</summary>
    public bool ConsumeOnce() => --restTimes < 1;

    /// <summary>The name of the object that the next use brings into the world.</summary>
    public string GetPrefabPropUID() => propUID + restTimes;

    /// <summary>True when the wait is over.</summary>
    public bool UpdateWaitingForRefreshTime(float deltaTime) => (restWaitingForRefreshTime -= deltaTime) <= 0;
}
