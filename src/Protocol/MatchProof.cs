using System.Security.Cryptography;
using System.Text;

namespace Knockabout.Protocol;

/// <summary>Shows a match's host who a player is, without giving away the token that only player and lobby know.</summary>
public static class MatchProof
{
    public static string Of(string reconnectToken, string gameId) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(reconnectToken + gameId)));
}
