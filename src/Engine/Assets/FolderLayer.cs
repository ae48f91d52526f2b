/*
 * Indexes the folders' files once, at construction, by relative path; contents are read from disk
 * anew at each request and pass through findFault, if given.
 */
namespace Knockabout.Engine.Assets;

/// <summary>Folders that are laid out like content/, each over the one before.</summary>
public sealed class FolderLayer(IEnumerable<string> folders, Func<string, byte[], string?>? findFault = null) : IAssetLayer
{
    readonly Dictionary<string, List<string>> files = Find(folders);

    public IEnumerable<string> Names => files.Keys;

    public IReadOnlyList<byte[]> Read(string name) => files.TryGetValue(name, out var same) ? [.. same.Select(file => Read(name, file)).OfType<byte[]>()] : [];

    byte[]? Read(string name, string file)
    {
        var bytes = File.ReadAllBytes(file);
        if (findFault?.Invoke(name, bytes) is not { } fault) return bytes;
        Log.ErrorOnce($"{file}: {fault}");
        return null;
    }

    /// <summary>
    /// GroupBy keeps the order of the folders, so Attic.xml in a and then in b gives [a's, b's],
    /// the last counting most. Backslashes are replaced so that names match on Windows too.
    /// </summary>
    static Dictionary<string, List<string>> Find(IEnumerable<string> folders) => folders
        .SelectMany(folder => Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories), (folder, file) => (Name: Path.GetRelativePath(folder, file).Replace('\\', '/'), file))
        .GroupBy(found => found.Name, found => found.file).ToDictionary(same => same.Key, same => same.ToList());
}
