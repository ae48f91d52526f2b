using System.Text;

namespace Knockabout.Engine.Settings;

/// <summary>Where the game keeps its own files on this machine.</summary>
public static class Folders
{
    /// <summary>Bytes that a player's save takes at least while it is written.</summary>
    const int Save = 1 << 15;

    static readonly Dictionary<string, string> usable = [];
    static string data = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "knockabout");

    /// <summary>Settings and progress. Two clients on one machine get a folder each.</summary>
    public static string Data
    {
        get => Made(data);
        set => (data, Unwritable) = (value, null);
    }

    /// <summary>Where this run should keep its files but can't now: unless that changes, it will have forgotten all when it ends.</summary>
    public static string? Unwritable { get; private set; }

    /// <summary>What can be made again: sounds, meshes, portraits.</summary>
    public static string Cache => Made(Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "knockabout-cache"));

    /// <summary>Keys to accounts lie in some of them, and others may use the machine, too.</summary>
    static FileStreamOptions Private
    {
        get
        {
            var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
            if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            return options;
        }
    }

    /// <summary>
    /// Writes aside and renames when all of it is on the disk, so that neither a crash nor a full disk costs what was there.
    /// The version before stays beside it.
    /// </summary>
    public static void WriteSafely(string file, string text) => WriteSafely(file, Encoding.UTF8.GetBytes(text));

    static void WriteSafely(string file, byte[] text)
    {
        var aside = file + ".new";
        using (var stream = new FileStream(aside, Private))
        {
            stream.Write(text);
            stream.Flush(flushToDisk: true);
        }
        if (File.Exists(file)) File.Move(file, file + ".old", overwrite: true);
        File.Move(aside, file, overwrite: true);
    }

    /// <summary>For who tries again later: a full disk gets space, and a plug is put back in.</summary>
    public static bool TryWriteSafely(string file, string text) => TryWriteSafely(file, Encoding.UTF8.GetBytes(text));

    public static bool TryWriteSafely(string file, byte[] text)
    {
        var folder = Path.GetDirectoryName(file);
        try
        {
            WriteSafely(file, text);
            if (Unwritable == folder) Unwritable = null;
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Unwritable ??= folder;
            Log.ErrorOnce($"Can't save now, and will try again: {e.Message.Split(" : ")[0]}");
            return false;
        }
    }

    /// <summary>
    /// For who reads a file, changes it and writes it again while other games may do the same. That takes a moment: whoever
    /// keeps the others waiting for a second hangs. Where there are no turns, or none for this user, null lets everybody go on.
    /// </summary>
    public static IDisposable? TakeTurn(string file)
    {
        for (int tries = 0; tries < 100; tries++)
        {
            try
            {
                return new FileStream(file + ".turn", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (Exception e) when (e is UnauthorizedAccessException or DirectoryNotFoundException)
            {
                return null;
            }
            catch (IOException)
            {
                Thread.Sleep(10);
            }
        }
        return null;
    }

    /// <summary>What the reader makes of a file that was written safely, or of the version before it. What it can't read is put aside.</summary>
    /// <exception cref="UnauthorizedAccessException">The file is somebody else's, and there is nothing wrong with it.</exception>
    public static T? ReadSafely<T>(string file, Func<string, T?> read) where T : class
    {
        foreach (var version in new[] { file, file + ".old" })
        {
            if (!File.Exists(version)) continue;
            try
            {
                return read(File.ReadAllText(version)) ?? throw new InvalidDataException("There is nothing in it");
            }
            catch (Exception e) when (e is not UnauthorizedAccessException)
            {
                Log.Error($"{version}: {e.Message}");
                PutAside(version);
            }
        }
        return null;
    }

    /// <summary>Beside those that were put there before.</summary>
    static void PutAside(string file)
    {
        try
        {
            File.Move(file, $"{file}.broken-{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error(e.Message);
        }
    }

    static string Made(string folder)
    {
        lock (usable)
        {
            if (!usable.TryGetValue(folder, out var place)) usable[folder] = place = Usable(folder);
            MakeAnew(place);
            return Path.GetFullPath(place);
        }
    }

    /// <summary>Somebody may have removed it. If its stick has been pulled out, whoever writes there hears of it and tries again.</summary>
    static void MakeAnew(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.ErrorOnce($"{folder} is gone: {e.Message}");
        }
    }

    /// <summary>The folder, or a new one for this run where nothing can be written into it: better a forgetful game than none.</summary>
    static string Usable(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            using var probe = File.Create(Path.Combine(folder, Path.GetRandomFileName()), 1, FileOptions.DeleteOnClose);
            if (folder == data && !HasRoom(probe)) Unwritable = folder;
            return folder;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            var spare = Spare(folder);
            Log.Error($"{folder} can't be written, this run keeps its files in {spare}: {e.Message}");
            if (folder == data) Unwritable = folder;
            return spare;
        }
    }

    /// <summary>A full disk still makes files, but none with anything in them. What lies there can be read, so the folder stays.</summary>
    static bool HasRoom(FileStream probe)
    {
        try
        {
            probe.Write(new byte[Save]);
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }

    static string Spare(string folder)
    {
        try
        {
            return Directory.CreateTempSubdirectory("knockabout-").FullName;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new NowhereToWriteException(folder);
        }
    }
}
