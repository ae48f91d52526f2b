namespace Knockabout.Protocol;

/// <summary>Shows a match's host who a player is, without giving away the token that only player and lobby know.</summary>
public static class MatchProof
{
    public static string Of(string reconnectToken, string gameId) => Digest.Of(reconnectToken + gameId);
}
