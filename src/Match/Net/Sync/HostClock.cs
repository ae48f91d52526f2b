using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Net;

/// <summary>Tells when something happened at the host by the clock of this device, as if all news took the shortest way.</summary>
sealed class HostClock
{
    /// <summary>Clocks drift apart; so much is allowed for with each news.</summary>
    const double Drift = 0.0002;

    double ahead = double.PositiveInfinity;

    public double Here(float serverTime)
    {
        ahead = Math.Min(ahead + Drift, Clock.RealTime - serverTime);
        return serverTime + ahead;
    }
}
