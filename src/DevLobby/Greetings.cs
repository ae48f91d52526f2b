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

    /// <summary>One after the other: whoever sends very many waits for themselves.</summary>
    readonly SemaphoreSlim writing = new(1);

    /// <summary>By account: sent, but not yet in the profile.</summary>
    readonly Dictionary<string, (string Id, float Seconds)> fresh = [];

    /// <summary>Before anybody can send one: what nobody's profile has is there for nothing. They were once kept as texts.</summary>
    public void Tidy(IEnumerable<string> inProfiles)
    {
        foreach (var id in inProfiles.Where(IsName))
            if (archive.Read($"greetings/{id}.txt", Convert.FromBase64String) is { } words && !archive.WriteNow(FileOf(id), words)) return;
        var kept = inProfiles.Select(FileOf).ToHashSet();
        foreach (var file in archive.FilesIn("greetings").Where(file => !kept.Contains(file))) archive.Delete(file);
    }

    /// <returns>The name by which others ask for it; null for anything but a greeting.</returns>
    public async Task<string?> Add(string account, byte[] words)
    {
        float seconds = VoiceFile.SecondsOf(words);
        if (seconds is 0 or > VoiceFile.LongestSeconds) return null;
        var id = Credentials.Secret();
        if (!await Write(id, words)) return null;
        lock (gate)
        {
            if (fresh.TryGetValue(account, out var unused)) Drop(unused.Id);
            fresh[account] = (id, seconds);
        }
        return id;
    }

    /// <summary>The file that the web calls so: a player's, or of some who only live here.</summary>
    public string? Find(string path) => path.Split('/') is not ["", "greetings", var id] ? null : IsName(id) ? archive.Find(FileOf(id)) : Assets.File(Neighbours + id, ".dat");

    /// <summary>The player wants it in the profile, in place of the old one.</summary>
    /// <returns>Its length in seconds; 0 if it isn't theirs.</returns>
    public float Take(string account, string id, string old)
    {
        lock (gate)
        {
            var sent = fresh.GetValueOrDefault(account);
            if (id != "" && id != sent.Id) return 0;
            fresh.Remove(account);
            Drop(old);
            if (id != "") return sent.Seconds;
            Drop(sent.Id);
            return 0;
        }
    }

    /// <param name="old">What is in the profile.</param>
    public void Forget(string account, string old = "") => Take(account, "", old);

    async Task<bool> Write(string id, byte[] words)
    {
        await writing.WaitAsync();
        try
        {
            return archive.WriteNow(FileOf(id), words);
        }
        finally
        {
            writing.Release();
        }
    }

    /// <summary>Beside the lobby, whose tick waits for no disk.</summary>
    void Drop(string? id)
    {
        if (id is not null && IsName(id)) _ = Task.Run(() => archive.Delete(FileOf(id)));
    }

    static string FileOf(string id) => $"greetings/{id}.dat";

    static bool IsName(string id) => id.Length == 32 && id.All(char.IsAsciiHexDigitLower);
}
