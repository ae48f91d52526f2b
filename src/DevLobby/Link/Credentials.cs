using System.Security.Cryptography;
using System.Text;

namespace Knockabout.DevLobby.Link;

/// <summary>
/// Who may log in. The one thing that the web desk's threads and the lobby's rules share. Each player's file keeps
/// the hash of its key; an account that nobody has ever entered is forgotten with the lobby.
/// </summary>
/// <param name="keyHashes">By account.</param>
/// <param name="lastNumber">Of all accounts that there have ever been: nobody inherits another one's friends.</param>
sealed class Credentials(Dictionary<string, string> keyHashes, int lastNumber)
{
    readonly Lock gate = new();
    readonly Dictionary<string, string> sessions = [];

    /// <summary>Makes a new account; its key is told once and only its hash is kept.</summary>
    public (string Account, string Key) Register()
    {
        var key = Secret();
        lock (gate)
        {
            var account = $"QR{++lastNumber}";
            keyHashes[account] = Hash(key);
            return (account, key);
        }
    }

    /// <summary>A session id for the lobby's login, or null for a wrong key.</summary>
    public string? Open(string account, string key)
    {
        lock (gate)
            return keyHashes.GetValueOrDefault(account) == Hash(key) ? sessions[account] = Secret() : null;
    }

    public bool IsValid(string account, string session)
    {
        lock (gate) return session.Length > 0 && sessions.GetValueOrDefault(account) == session;
    }

    public string KeyHashOf(string account)
    {
        lock (gate) return keyHashes[account];
    }

    public static string Secret() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));

    public static string Hash(string key) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(key)));
}
