namespace Knockabout.Engine.Settings;

/// <summary>Where the game keeps its own files on this machine.</summary>
public static class Folders
{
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
        Directory.CreateDirectory(folder);
        return folder;
    }
}
