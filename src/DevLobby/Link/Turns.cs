using System.Net;

namespace Knockabout.DevLobby.Link;

/// <summary>A thousand may come at once from one address, then a thousand a second: whoever comes without a pause waits for themselves, instead of keeping all processors busy.</summary>
sealed class Turns
{
    /// <summary>Milliseconds. Nobody waits longer than the last, as each who does takes up room.</summary>
    const int Pace = 1, Burst = 1000, Longest = 3000;

    readonly Dictionary<IPAddress, long> taken = [];

    /// <returns>False for one too many.</returns>
    public async ValueTask<bool> Await(IPAddress visitor)
    {
        long now = Environment.TickCount64, turn;
        lock (taken)
        {
            turn = Math.Max(now, taken.GetValueOrDefault(visitor) + Pace);
            if (turn > now + Burst + Longest) return false;
            taken[visitor] = turn;
        }
        if (turn > now + Burst) await Task.Delay((int)(turn - now) - Burst);
        return true;
    }
}
