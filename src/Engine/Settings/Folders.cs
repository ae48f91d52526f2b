namespace Knockabout.Engine.Settings;

/// <summary>Where the game keeps its own files on this machine.</summary>
public static class Folders
{
    static readonly Dictionary<string, string> usable = [];
    static string data = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "knockabout");

    /// <summary>Settings and progress. Two clients on one machine get a folder each.</summary>
    public static string Data
    {
        get => Made(data);
        set => data = value;
    }

    /// <summary>What can be made again: sounds, meshes, portraits.</summary>
    public static string Cache => Made(Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "knockabout-cache"));

    /// <summary>Writes aside and renames, so that a crash leaves the old file whole.</summary>
    public static void WriteSafely(string file, string text)
    {
        var aside = file + ".new";
        File.WriteAllText(aside, text);
        File.Move(aside, file, overwrite: true);
    }

    static string Made(string folder)
    {
        lock (usable)
        {
            if (!usable.TryGetValue(folder, out var place)) usable[folder] = place = Usable(folder);
            return Directory.CreateDirectory(place).FullName;
        }
    }

    /// <summary>The folder, or a new one for this run where nothing can be written into it: better a forgetful game than none.</summary>
    static string Usable(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            File.Create(Path.Combine(folder, Path.GetRandomFileName()), 1, FileOptions.DeleteOnClose).Dispose();
            return folder;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            var spare = Directory.CreateTempSubdirectory("knockabout-").FullName;
            Log.Error($"{folder} can't be written, this run keeps its files in {spare}: {e.Message}");
            return spare;
        }
    }
}
