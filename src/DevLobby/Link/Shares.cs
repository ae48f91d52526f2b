using System.Collections.Concurrent;
using System.Net;

namespace Knockabout.DevLobby.Link;

/// <summary>What all who come from one address may say or have together, however many accounts they are.</summary>
/// <param name="first">Of an address that comes for the first time.</param>
sealed class Shares(Func<IPAddress, Allowance> first)
{
    readonly ConcurrentDictionary<IPAddress, Allowance> known = [];

    /// <returns>False for one too many.</returns>
    public bool Take(IPAddress address)
    {
        var allowance = known.GetOrAdd(address, first);
        lock (allowance) return allowance.Take();
    }
}
