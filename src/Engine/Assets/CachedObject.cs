using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Assets;

/// <summary>A thing in the cache, or the place of one that is still on its way.</summary>
sealed class CachedObject<T> where T : class
{
    /// <summary>Seconds that each use adds; what is used all the time must not stay for hours afterwards.</summary>
    const double baseTime = 10, mostTime = 60;

    double aliveTime, startTime = Clock.RealTime;

    /// <summary>Null until it has come, and for good where nobody can make it.</summary>
    public T? Thing { get; set; }

    /// <summary>Somebody waits for it, and not only in case it should be needed.</summary>
    public bool IsWanted { get; set; }

    /// <summary>Has been handed to the one who makes it, who will answer.</summary>
    public bool IsOrdered { get; set; }

    /// <summary>It has come, or never will.</summary>
    public bool IsAnswered { get; set; }

    public int References { get; set; }

    public bool IsAlive => Thing is null || References > 0 || Clock.RealTime - startTime <= aliveTime;

    public void Use()
    {
        double left = Math.Max(0, aliveTime - (Clock.RealTime - startTime));
        (aliveTime, startTime) = (Math.Min(mostTime, left + baseTime), Clock.RealTime);
    }
}
