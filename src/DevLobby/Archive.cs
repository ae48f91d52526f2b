using System.Text.RegularExpressions;
using Knockabout.Engine;
using Knockabout.Engine.Settings;

namespace Knockabout.DevLobby;

/// <summary>
/// The lobby's files, and the only place that writes them. It never gives up: what can't be written now, because the disk is full
/// or the plug is pulled out of it, waits here and is tried again.
/// </summary>
sealed partial class Archive : IDisposable
{
    readonly Lock gate = new(), disk = new();
    readonly Dictionary<string, byte[]> waiting = [];
    readonly string folder;
    readonly FileStream claim;
    Task writing = Task.CompletedTask;

    /// <summary>Two lobbies would overwrite each other's players.</summary>
    /// <exception cref="UnauthorizedAccessException">Somebody else has played here, perhaps as the machine's administrator.</exception>
    public Archive(string folder)
    {
        this.folder = Directory.CreateDirectory(folder).FullName;
        try
        {
            claim = new FileStream(Path.Combine(folder, "in-use"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException)
        {
            throw new FolderInUseException(folder);
        }
        foreach (var file in Directory.EnumerateFiles(folder)) ThrowIfForbidden(file);
    }

    /// <summary>Everybody of whom there is any file, whole or broken.</summary>
    public IEnumerable<string> Accounts =>
        Directory.EnumerateFiles(folder, "QR*").Select(file => AccountPattern.Match(Path.GetFileName(file)).Value).Where(account => account != "").Distinct();

    /// <summary>People put other things into the folder, too.</summary>
    [GeneratedRegex(@"^QR\d{1,9}(?=\.)")]
    private static partial Regex AccountPattern { get; }

    public T? Read<T>(string name, Func<string, T?> read) where T : class => Folders.ReadSafely(Path.Combine(folder, name), read);

    /// <summary>The disk has to take what it has before there is more.</summary>
    public bool IsFull
    {
        get
        {
            const int most = 4 << 20;
            lock (gate) return waiting.Values.Sum(text => text.Length) > most;
        }
    }

    /// <summary>Of several texts for one file the last one counts. <see cref="Flush"/> brings them to the disk.</summary>
    public void Write(string name, byte[] text)
    {
        lock (gate) waiting[name] = text;
    }

    /// <summary>With the version before.</summary>
    public void Discard(string name) => Write(name, []);

    /// <summary>For something new, by who can wait and must know whether it has worked.</summary>
    public bool WriteNow(string name, byte[] bytes)
    {
        var file = Path.Combine(folder, name);
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllBytes(file, bytes);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.ErrorOnce($"{name} can't be kept: {e.Message}");
            return false;
        }
    }

    /// <summary>Where it lies.</summary>
    public string? Find(string name) => Path.Combine(folder, name) is var file && File.Exists(file) ? file : null;

    /// <summary>By the names under which they were written.</summary>
    public string[] FilesIn(string inner) =>
        Directory.Exists(Path.Combine(folder, inner)) ? [.. Directory.GetFiles(Path.Combine(folder, inner)).Select(file => $"{inner}/{Path.GetFileName(file)}")] : [];

    public void Delete(string name) => File.Delete(Path.Combine(folder, name));

    /// <summary>Writes beside the game, which must not wait for a disk.</summary>
    public void Flush()
    {
        if (writing.IsCompleted) writing = Task.Run(WriteAll);
    }

    /// <summary>At the end, on this thread: on a loaded machine a worker may be free only after minutes.</summary>
    public void WriteAll()
    {
        lock (disk)
            if (claim.CanWrite) Write();
    }

    public void Dispose()
    {
        WriteAll();
        if (waiting.Count > 0) Log.Error($"{waiting.Count} players could not be saved; in {folder} they are as they were before");
        lock (disk) claim.Dispose(); // from now on the files may belong to another lobby
    }

    void Write()
    {
        KeyValuePair<string, byte[]>[] texts;
        lock (gate) texts = [.. waiting];
        foreach (var (name, text) in texts)
        {
            if (!(text.Length == 0 ? TryDelete(name) : Folders.TryWriteSafely(Path.Combine(folder, name), text))) continue;
            lock (gate)
                if (ReferenceEquals(waiting[name], text)) waiting.Remove(name);
        }
    }

    /// <summary>Better told now than by players who have lost everything.</summary>
    static void ThrowIfForbidden(string file)
    {
        try
        {
            File.OpenHandle(file, share: FileShare.ReadWrite).Dispose();
        }
        catch (IOException)
        {
            // In use, and soon free again.
        }
    }

    bool TryDelete(string name)
    {
        try
        {
            foreach (var version in (string[])[name + ".old", name]) Delete(version);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.ErrorOnce($"{name} can't be deleted: {e.Message}");
            return false;
        }
    }
}
