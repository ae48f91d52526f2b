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
            var all = Directory.CreateDirectory(Path.Combine(Folders.Cache, kind));
            var own = Path.Combine(all.FullName, maker.ManifestModule.ModuleVersionId.ToString("N"));
            if (Directory.Exists(own)) return own;
            RemoveOld(all);
            return Directory.CreateDirectory(own).FullName;
        }
    }

    /// <summary>What can't be removed now stays, and is in nobody's way.</summary>
    public static void RemoveOld(DirectoryInfo all)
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
