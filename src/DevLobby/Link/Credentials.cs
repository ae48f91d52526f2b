using System.Security.Cryptography;

namespace Knockabout.DevLobby.Link;

/// <summary>
/// Who may log in. The one thing that the web desk's threads and the lobby's rules share. Each player's file keeps
/// the hash of its key; an account that nobody has ever entered is forgotten with the lobby.
/// </summary>
/// <param name="keyHashes">By account.</param>
/// <param name="lastNumber">Of all accounts that there have ever been: nobody inherits another one's friends.</param>
sealed class Credentials(Dictionary<string, string> keyHashes, int lastNumber)
{
    /// <summary>Accounts that nobody has entered. Of more, the oldest number goes to the next who comes: whoever only registers fills no memory.</summary>
    const int MostUnused = 50_000;

    readonly Lock gate = new();
    readonly Queue<string> made = [];
    readonly HashSet<string> unused = [];
    readonly Dictionary<string, string> sessions = [];

    /// <summary>Makes a new account; its key is told once and only its hash is kept.</summary>
    public (string Account, string Key) Register()
    {
        var key = Secret();
        lock (gate)
        {
            var account = FreeAccount();
            keyHashes[account] = Digest.Of(key);
            unused.Add(account);
            made.Enqueue(account);
            return (account, key);
        }
    }

    /// <summary>A session id for the lobby's login, or null for a wrong key.</summary>
    public string? Open(string account, string key)
    {
        lock (gate)
            return keyHashes.GetValueOrDefault(account) == Digest.Of(key) ? sessions[account] = Secret() : null;
    }

    /// <summary>For whoever wants to know whether this is the lobby that they have been in before.</summary>
    public string? Prove(string account, string question)
    {
        lock (gate) return keyHashes.GetValueOrDefault(account) is { } hash ? Digest.Of(question, hash) : null;
    }

    public bool IsValid(string account, string session)
    {
        lock (gate) return session.Length > 0 && sessions.GetValueOrDefault(account) == session;
    }

    /// <summary>Has been in the lobby, and still has a place there.</summary>
    public bool IsKept(string account)
    {
        lock (gate) return keyHashes.ContainsKey(account) && !unused.Contains(account);
    }

    /// <summary>From now on it is somebody's.</summary>
    /// <returns>The hash of its key.</returns>
    public string Keep(string account)
    {
        lock (gate)
        {
            unused.Remove(account);
            return keyHashes[account];
        }
    }

    public void Forget(string account)
    {
        lock (gate)
        {
            keyHashes.Remove(account);
            sessions.Remove(account);
        }
    }

    public static string Secret() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));

    string FreeAccount()
    {
        while (made.Count > MostUnused)
            if (made.Dequeue() is var oldest && unused.Remove(oldest)) return oldest;
        return $"QR{++lastNumber}";
    }
}
