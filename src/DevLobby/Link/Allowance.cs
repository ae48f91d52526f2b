using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Link;

/// <summary>How much somebody may say or have: so many at once, and so many a second after that.</summary>
sealed class Allowance(double burst, double pace)
{
    readonly double burst = burst;
    double left = burst, time = Clock.RealTime;

    /// <returns>False for one too many: it has to wait.</returns>
    public bool Take(int count = 1)
    {
        left = Math.Min(burst, left + (Clock.RealTime - time) * pace);
        time = Clock.RealTime;
        if (left < count) return false;
        left -= count;
        return true;
    }
}
