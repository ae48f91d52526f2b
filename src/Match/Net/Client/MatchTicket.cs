namespace Knockabout.Match.Net;

/// <summary>What somebody needs to enter a match that is played elsewhere.</summary>
/// <param name="Proof">Only the player and the lobby know it; see the lobby's order to the host. Whoever was away from the lobby has another one than before.</param>
public sealed record MatchTicket(string Host, int Port, uint GroupID, string Account, string UserName, int CharacterID, Func<string>? Proof = null)
{
    /// <summary>The account of whoever has none, as long as the program runs: two who were called alike would throw each other out.</summary>
    public static string Visitor { get; } = $"{Random.Shared.Next(99999)}";

    /// <summary>Only a developer's host takes them; else the lobby has told it who wears what.</summary>
    public PuppetSkinView? Clothes { get; init; }
}
