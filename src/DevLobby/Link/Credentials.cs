using System.Security.Cryptography;
using System.Text;

namespace Knockabout.DevLobby.Link;

/// <summary>Who may log in. The one thing that the web desk's threads and the lobby's rules share.</summary>
sealed class Credentials(Dictionary<string, string> keyHashes, int nextNumber)
{
    readonly Lock gate = new();
    readonly Dictionary<string, string> sessions = [];

    /// <summary>Makes a new account; its key is told once and only its hash is kept.</summary>
    public (string Account, string Key) Register()
    {
        var key = Secret();
        lock (gate)
        {
            var account = $"QR{nextNumber++}";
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

    public Dictionary<string, string> Copy()
    {
        lock (gate) return new(keyHashes);
    }

    public static string Secret() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));

    static string Hash(string key) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(key)));
}
