using System.Text.Json;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Assets;

/// <summary>
/// The one way to everything that the game reads: files by their path below content/ without the extension, and what makers
/// make of a name. A second layer may lie over content/; where both have a file, its own counts.
/// </summary>
public static class Assets
{
    static readonly Lazy<Dictionary<string, List<string>>> files = new(() => Index(FindFiles()));
    static volatile Layer? upper;
    static readonly Dictionary<(string Prefix, Type Kind), Func<string, object?>> makers = [];
    static readonly Dictionary<(string Path, Type Kind), object?> made = [];

    /// <summary>The folder content/ of the program or of the checkout that it was built in, unless another one is named before anything is read.</summary>
    public static string Folder { get; set; } = FindFolder();

    /// <summary>Grows with each layer, so that whoever keeps what they have read can tell that it is old.</summary>
    public static int Version { get; private set; }

    /// <summary>Lays files over content/, in place of those that lay there before; null takes them away.</summary>
    public static void Lay(IAssetLayer? layer)
    {
        upper = layer is null ? null : new(layer, Index(layer.Names));
        Version++;
        Templates.Forget();
        Forget();
    }

    public static bool Exists(string path, string extension = "") => Find(upper?.Files, path, extension) is not null || File(path, extension) is not null;

    /// <summary>The file on the disk behind a path of the game's own. Where several differ only in their extension, the wanted one decides.</summary>
    public static string? File(string path, string extension = "") => Find(files.Value, path, extension);

    /// <summary>All paths in a folder and below.</summary>
    public static IEnumerable<string> Below(string folder) =>
        files.Value.Keys.Concat(upper?.Files.Keys.AsEnumerable() ?? []).Distinct().Where(p => p.StartsWith(folder + "/", StringComparison.Ordinal)).Order(StringComparer.Ordinal);

    public static string? Text(string path, string extension = "") => Bytes(path, extension) is { } bytes ? Decode(bytes) : null;

    public static byte[]? Bytes(string path, string extension = "")
    {
        if (!Exists(path, extension)) Log.ErrorOnce($"{path}: there is no such file in {Folder}");
        return ReadUpper(path, extension).LastOrDefault() ?? ReadOwn(path, extension);
    }

    /// <summary>The texts that the layers have under one path, the game's own first. For lists, which are merged and not replaced.</summary>
    public static IEnumerable<(string Text, bool IsAdded)> Texts(string path, string extension = "")
    {
        if (ReadOwn(path, extension) is { } own) yield return (Decode(own), false);
        foreach (var added in ReadUpper(path, extension)) yield return (Decode(added), true);
    }

    /// <summary>What a .json file holds. One that can't be read is reported with its line and counts as missing.</summary>
    public static T? Json<T>(string path, JsonSerializerOptions options) where T : class =>
        Text(path, ".json") is { } text ? Parse<T>(path, text, options) : null;

    /// <summary>The same of each layer, the game's own first.</summary>
    public static IEnumerable<T> Jsons<T>(string path, JsonSerializerOptions options) where T : class =>
        Texts(path, ".json").Select(file => Parse<T>(path, file.Text, options)).OfType<T>();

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

    /// <summary>Whether <see cref="Load"/> would find it, without a word in the log. Where nobody makes such things, nobody can tell, and nothing is missing.</summary>
    public static bool Knows<T>(string path) where T : class
    {
        if (!Makes<T>(path)) return true;
        lock (made)
        {
            if (made.TryGetValue((path, typeof(T)), out var kept)) return kept is not null;
            if (Make(path, typeof(T), out _) is not { } thing) return false;
            made[(path, typeof(T))] = thing;
            return true;
        }
    }

    /// <summary>
    /// Makes the thing at first use and keeps it. Null, and one line in the log, where nobody can make it. Processes that
    /// show nothing have no makers of that kind at all, and nothing to say.
    /// </summary>
    public static T? Load<T>(string path) where T : class
    {
        lock (made)
        {
            if (made.TryGetValue((path, typeof(T)), out var kept)) return (T?)kept;
            var thing = Make(path, typeof(T), out var fault);
            if (thing is null && makers.Keys.Any(maker => maker.Kind == typeof(T))) Log.ErrorOnce($"{path}: {fault ?? $"there is no such {typeof(T).Name}"}");
            made[(path, typeof(T))] = thing;
            return (T?)thing;
        }
    }

    /// <summary>Forgets what was made, so that it is made afresh when next asked for.</summary>
    public static void Forget()
    {
        lock (made) made.Clear();
    }

    static T? Parse<T>(string path, string text, JsonSerializerOptions options) where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(text, options);
        }
        catch (JsonException e)
        {
            Log.Fault(path + ".json", (int)(e.LineNumber ?? 0) + 1, e.Message);
            return null;
        }
    }

    static object? Make(string path, Type kind, out string? fault)
    {
        fault = null;
        var maker = makers.Where(m => m.Key.Kind == kind && path.StartsWith(m.Key.Prefix, StringComparison.Ordinal))
            .OrderByDescending(m => m.Key.Prefix.Length).FirstOrDefault().Value;
        try
        {
            return maker?.Invoke(path);
        }
        catch (Exception e)
        {
            fault = e.Message;
            return null;
        }
    }

    static IReadOnlyList<byte[]> ReadUpper(string path, string extension) =>
        upper is { } layer && Find(layer.Files, path, extension) is { } name ? Try(name, layer.Source.Read) ?? [] : [];

    static byte[]? ReadOwn(string path, string extension) => File(path, extension) is { } file ? Try(file, System.IO.File.ReadAllBytes) : null;

    static T? Try<T>(string file, Func<string, T> read) where T : class
    {
        try
        {
            return read(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.ErrorOnce($"{file}: {e.Message}");
            return null;
        }
    }

    static string Decode(byte[] bytes)
    {
        using var reader = new StreamReader(new MemoryStream(bytes)); // passes over the mark that some editors set
        return reader.ReadToEnd();
    }

    static string? Find(Dictionary<string, List<string>>? index, string path, string extension) =>
        index is not null && index.TryGetValue(path, out var found) ? found.Find(f => f.EndsWith(extension, StringComparison.Ordinal)) : null;

    static IEnumerable<string> FindFiles() => Directory.Exists(Folder) ? Directory.EnumerateFiles(Folder, "*", SearchOption.AllDirectories) : [];

    static Dictionary<string, List<string>> Index(IEnumerable<string> names)
    {
        var index = new Dictionary<string, List<string>>();
        foreach (var name in names)
        {
            var path = Path.ChangeExtension(Path.IsPathRooted(name) ? Path.GetRelativePath(Folder, name) : name, null).Replace('\\', '/');
            if (!index.TryGetValue(path, out var same)) index[path] = same = [];
            same.Add(name);
        }
        return index;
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

    sealed record Layer(IAssetLayer Source, Dictionary<string, List<string>> Files);
}
