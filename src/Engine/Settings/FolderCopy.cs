namespace Knockabout.Engine.Settings;

/// <summary>What may change meanwhile, as it is now.</summary>
public static class FolderCopy
{
    /// <summary>In place of what was there. Of a copy that can't be whole nothing stays: on a full disk players' saves need the room.</summary>
    /// <param name="otherwise">What the log says then.</param>
    /// <param name="parts">Folders with everything below them, and their names in the copy. Those that don't exist are left out.</param>
    /// <returns>Whether it is there.</returns>
    public static bool TryMake(string copy, string otherwise, params (string Folder, string Name)[] parts)
    {
        if (Try(Make, otherwise)) return true;
        Try(Clear, $"What there is of {copy} stays");
        return false;

        void Make()
        {
            Clear();
            foreach (var (folder, name) in parts)
                if (Directory.Exists(folder)) Copy(folder, Path.Combine(copy, name));
        }

        void Clear()
        {
            if (Directory.Exists(copy)) Directory.Delete(copy, recursive: true);
        }
    }

    static bool Try(Action step, string otherwise)
    {
        try
        {
            step();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{otherwise}: {e.Message}");
            return false;
        }
    }

    static void Copy(string from, string to)
    {
        // All are found before the first is copied: a copy that lies within the folder would find itself, without end.
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            var place = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(place)!);
            File.Copy(file, place);
        }
    }
}
