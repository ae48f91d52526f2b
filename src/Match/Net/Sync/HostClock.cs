using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Net;

/// <summary>
/// Tells when something happened at the host by the clock of this device, as if all news took the shortest way. On a very uneven
/// line most would be overdue then, and puppets would run on and be called back: there all are taken to be later.
/// </summary>
sealed class HostClock
{
    /// <summary>Seconds after which a way counts no more: clocks drift apart, and lines change.</summary>
    const double Memory = 2;

    /// <summary>Seconds by which news may be late and still be there in time.</summary>
    const double Covered = 0.02;

    /// <summary>Seconds; later than that nobody hits whom they see.</summary>
    const double MostPatience = 0.1;

    /// <summary>Seconds by which the measure grows with late news. With others it shrinks by a ninth, so nine of ten are in time.</summary>
    const double Growth = 0.0018;

    double delay;
    double shortestBefore = double.PositiveInfinity, shortest = double.PositiveInfinity, forgetsAt;

    public double Here(float serverTime)
    {
        if (Clock.RealTime > forgetsAt) (shortestBefore, shortest, forgetsAt) = (shortest, double.PositiveInfinity, Clock.RealTime + Memory);
        double way = Clock.RealTime + Clock.Late - serverTime;
        shortest = Math.Min(shortest, way);
        double least = Math.Min(shortestBefore, shortest);
        delay = Math.Clamp(delay + (way - least > Covered + delay ? Growth : -Growth / 9), 0, MostPatience);
        return serverTime + least + delay;
    }
}
