using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Net;

/// <summary>Tells when something happened at the host by the clock of this device, as if all news took the shortest way.</summary>
sealed class HostClock
{
    /// <summary>Seconds after which a way counts no more: clocks drift apart, and lines change.</summary>
    const double Memory = 2;

    double shortestBefore = double.PositiveInfinity, shortest = double.PositiveInfinity, forgetsAt;

    public double Here(float serverTime)
    {
        if (Clock.RealTime > forgetsAt) (shortestBefore, shortest, forgetsAt) = (shortest, double.PositiveInfinity, Clock.RealTime + Memory);
        shortest = Math.Min(shortest, Clock.RealTime + Clock.Late - serverTime);
        return serverTime + Math.Min(shortestBefore, shortest);
    }
}
