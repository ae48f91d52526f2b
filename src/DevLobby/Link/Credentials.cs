using System.Security.Cryptography;
using System.Text;
using Knockabout.Engine.Settings;

namespace Knockabout.DevLobby.Link;

/// <summary>Who may log in. The one thing that the web desk's threads and the lobby's rules share.</summary>
sealed class Credentials
{
    readonly Lock gate = new();
    readonly string file;
    readonly Dictionary<string, string> keyHashes;
    readonly Dictionary<string, string> sessions = [];
    int lastNumber;

    /// <param name="firstNumber">Accounts of people begin here.</param>
    public Credentials(string folder, int firstNumber)
    {
        file = Path.Combine(folder, "keys.txt");
        keyHashes = File.Exists(file) ? File.ReadLines(file).Select(line => line.Split(' ')).Where(line => line.Length == 2).ToDictionary(line => line[0], line => line[1]) : [];
        lastNumber = Directory.EnumerateFiles(folder, "QR*.json").Select(Path.GetFileNameWithoutExtension).Concat(keyHashes.Keys)
            .Select(account => int.TryParse(account![2..], out int number) ? number : 0).Append(firstNumber - 1).Max();
    }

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

    public void Save()
    {
        lock (gate) Folders.WriteSafely(file, string.Join('\n', keyHashes.Select(entry => $"{entry.Key} {entry.Value}")));
    }

    public static string Secret() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));

    static string Hash(string key) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(key)));
}
