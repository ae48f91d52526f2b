using System.Text.Json;

namespace Knockabout.Engine.Assets;

/// <summary>The one way to everything that the game reads: files below content/ by their path without the extension, and what makers make of a name.</summary>
public static class Assets
{
    static readonly Lazy<Dictionary<string, List<string>>> files = new(FindFiles);
    static readonly Dictionary<(string Prefix, Type Kind), Func<string, object?>> makers = [];
    static readonly Dictionary<(string Path, Type Kind), object?> made = [];

    /// <summary>The folder content/ of the program or of the checkout that it was built in.</summary>
    public static string Folder { get; } = FindFolder();

    public static bool Exists(string path) => files.Value.ContainsKey(path);

    /// <summary>The file behind a path. Where several differ only in their extension, the wanted one decides.</summary>
    public static string? File(string path, string extension = "")
    {
        if (!files.Value.TryGetValue(path, out var found)) return null;
        return found.Find(f => f.EndsWith(extension, StringComparison.Ordinal));
    }

    /// <summary>All paths in a folder and below.</summary>
    public static IEnumerable<string> Below(string folder) =>
        files.Value.Keys.Where(p => p.StartsWith(folder + "/", StringComparison.Ordinal)).Order(StringComparer.Ordinal);

    public static string? Text(string path, string extension = "") => Read(path, extension, System.IO.File.ReadAllText);

    public static byte[]? Bytes(string path, string extension = "") => Read(path, extension, System.IO.File.ReadAllBytes);

    /// <summary>What a .json file holds. One that can't be read is reported with its line and counts as missing.</summary>
    public static T? Json<T>(string path, JsonSerializerOptions options) where T : class
    {
        try
        {
            return Text(path, ".json") is { } text ? JsonSerializer.Deserialize<T>(text, options) : null;
        }
        catch (JsonException e)
        {
            Log.Fault(path + ".json", (int)(e.LineNumber ?? 0) + 1, e.Message);
            return null;
        }
    }

    /// <summary>Says who makes the things of one kind whose path starts like this: "heads/", or "" for all.</summary>
    public static void Register<T>(string prefix, Func<string, T?> maker) where T : class
    {
        lock (made)
        {
            makers[(prefix, typeof(T))] = maker;
            foreach (var (missing, _) in made.Where(m => m.Value is null).ToList()) made.Remove(missing); // somebody may know it now
        }
    }

    /// <summary>Whether somebody makes such things for paths like this one.</summary>
    public static bool Makes<T>(string path) where T : class
    {
        lock (made) return makers.Keys.Any(maker => maker.Kind == typeof(T) && path.StartsWith(maker.Prefix, StringComparison.Ordinal));
    }

    /// <summary>Makes the thing at first use and keeps it. Null, and one line in the log, where nobody can make it.</summary>
    public static T? Load<T>(string path) where T : class
    {
        lock (made)
        {
            if (made.TryGetValue((path, typeof(T)), out var kept)) return (T?)kept;
            var thing = Make(path, typeof(T));
            if (thing is null) Log.ErrorOnce($"{path}: there is no such {typeof(T).Name}");
            made[(path, typeof(T))] = thing;
            return (T?)thing;
        }
    }

    /// <summary>Forgets what was made, so that it is made afresh when next asked for.</summary>
    public static void Forget()
    {
        lock (made) made.Clear();
    }

    static object? Make(string path, Type kind)
    {
        var maker = makers.Where(m => m.Key.Kind == kind && path.StartsWith(m.Key.Prefix, StringComparison.Ordinal))
            .OrderByDescending(m => m.Key.Prefix.Length).FirstOrDefault().Value;
        try
        {
            return maker?.Invoke(path);
        }
        catch (Exception e)
        {
            Log.Error($"{path}: {e.Message}");
            return null;
        }
    }

    static T? Read<T>(string path, string extension, Func<string, T> read) where T : class
    {
        if (File(path, extension) is { } file)
        {
            try
            {
                return read(file);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.ErrorOnce($"{file}: {e.Message}");
                return null;
            }
        }
        Log.ErrorOnce($"{path}: there is no such file in {Folder}");
        return null;
    }

    static Dictionary<string, List<string>> FindFiles()
    {
        var found = new Dictionary<string, List<string>>();
        if (!Directory.Exists(Folder)) return found;
        foreach (var file in Directory.EnumerateFiles(Folder, "*", SearchOption.AllDirectories))
        {
            var path = Path.ChangeExtension(Path.GetRelativePath(Folder, file), null).Replace('\\', '/');
            if (!found.TryGetValue(path, out var same)) found[path] = same = [];
            same.Add(file);
        }
        return found;
    }

    static string FindFolder()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var content = Path.Combine(folder.FullName, "content");
            if (Directory.Exists(Path.Combine(content, "Scenes"))) return content;
        }
        return Path.Combine(AppContext.BaseDirectory, "content");
    }
}
