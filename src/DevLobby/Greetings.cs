using Knockabout.DevLobby.Link;
using Knockabout.Engine.Assets;

namespace Knockabout.DevLobby;

/// <summary>What players say to those who visit their profile. The web desk's threads and the lobby's rules share it.</summary>
sealed class Greetings(Archive archive)
{
    /// <summary>Where the web desk keeps them.</summary>
    public const string Path = "/greetings";

    /// <summary>Below content/.</summary>
    const string Neighbours = "Sounds/greetings/";

    readonly Lock gate = new();

    /// <summary>By account: sent, but not yet in the profile.</summary>
    readonly Dictionary<string, string> fresh = [];

    /// <returns>The name by which others ask for it; null for anything but a greeting.</returns>
    public string? Add(string account, byte[] words)
    {
        if (VoiceFile.SecondsOf(words) is 0 or > VoiceFile.LongestSeconds) return null;
        var id = Credentials.Secret();
        lock (gate)
        {
            if (fresh.Remove(account, out var unused)) archive.Delete(FileOf(unused));
            if (!archive.WriteNow(FileOf(id), Convert.ToBase64String(words))) return null;
            fresh[account] = id;
        }
        return id;
    }

    public byte[]? Find(string path) => path.Split('/') is ["", "greetings", var id] ? Read(id) : null;

    /// <summary>The player wants it in the profile, in place of the old one.</summary>
    /// <returns>Its length in seconds; 0 if it isn't theirs.</returns>
    public float Take(string account, string id, string old)
    {
        lock (gate)
        {
            if (id != "" && fresh.GetValueOrDefault(account) != id) return 0;
            fresh.Remove(account);
            if (IsName(old)) archive.Delete(FileOf(old));
            return VoiceFile.SecondsOf(Read(id));
        }
    }

    /// <summary>Those of players, and of some who only live here.</summary>
    byte[]? Read(string id) =>
        IsName(id) ? archive.Read(FileOf(id), Convert.FromBase64String) : Assets.Exists(Neighbours + id, ".dat") ? Assets.Bytes(Neighbours + id, ".dat") : null;

    static string FileOf(string id) => $"greetings/{id}.txt";

    static bool IsName(string id) => id.Length == 32 && id.All(char.IsAsciiHexDigitLower);
}
