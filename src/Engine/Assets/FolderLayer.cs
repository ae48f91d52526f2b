namespace Knockabout.Engine.Assets;

/// <summary>Folders that are laid out like content/, each over the one before.</summary>
public sealed class FolderLayer(IEnumerable<string> folders, Func<string, byte[], string?>? findFault = null) : IAssetLayer
{
    readonly Dictionary<string, string> files = Find(folders);

    public IEnumerable<string> Names => files.Keys;

    public byte[]? Read(string name)
    {
        if (!files.TryGetValue(name, out var file)) return null;
        var bytes = File.ReadAllBytes(file);
        if (findFault?.Invoke(name, bytes) is not { } fault) return bytes;
        Log.ErrorOnce($"{file}: {fault}");
        return null;
    }

    static Dictionary<string, string> Find(IEnumerable<string> folders)
    {
        var found = new Dictionary<string, string>();
        foreach (var folder in folders)
            foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
                found[Path.GetRelativePath(folder, file).Replace('\\', '/')] = file;
        return found;
    }
}
