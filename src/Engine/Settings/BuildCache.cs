using System.Reflection;

namespace Knockabout.Engine.Settings;

/// <summary>Keeps what a build of the game has made. Another build may make it differently and starts with an empty folder.</summary>
public static class BuildCache
{
    static readonly TimeSpan kept = TimeSpan.FromDays(7);
    static readonly Lock gate = new();

    /// <param name="kind">Such as "meshes".</param>
    /// <param name="maker">The library whose build counts.</param>
    public static string Folder(string kind, Assembly maker)
    {
        lock (gate)
        {
            var own = Path.Combine(Folders.Cache, kind, maker.ManifestModule.ModuleVersionId.ToString("N"));
            if (!Directory.Exists(own)) Open(own);
            return own;
        }
    }

    /// <summary>
    /// Makes room for what is kept there. A full disk may have none even for the folder: then nothing is kept, and whoever wants to
    /// read or write there goes on without.
    /// </summary>
    public static void Open(string folder)
    {
        try
        {
            if (Directory.Exists(folder)) Directory.SetLastWriteTimeUtc(folder, DateTime.UtcNow);
            RemoveOld(Directory.CreateDirectory(Path.GetDirectoryName(folder)!));
            Directory.CreateDirectory(folder);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.ErrorOnce($"Nothing new is kept in {folder}: {e.Message}");
        }
    }

    /// <summary>What can't be removed now stays, and is in nobody's way.</summary>
    static void RemoveOld(DirectoryInfo all)
    {
        foreach (var old in all.GetDirectories())
            if (DateTime.UtcNow - old.LastWriteTimeUtc > kept) Remove(old);
    }

    static void Remove(DirectoryInfo folder)
    {
        try
        {
            folder.Delete(recursive: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Info($"{folder} stays: {e.Message}");
        }
    }
}
