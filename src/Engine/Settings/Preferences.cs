using System.Globalization;
using System.Text.Json;

namespace Knockabout.Engine.Settings;

/// <summary>The player's small settings by name, kept in one readable file.</summary>
public static class Preferences
{
    static readonly Lock gate = new(), disk = new();
    static readonly JsonSerializerOptions readable = new() { WriteIndented = true };
    static readonly HashSet<string> changed = [];
    static SortedDictionary<string, string>? kept;

    static string FileName => Path.Combine(Folders.Data, "settings.json");

    static SortedDictionary<string, string> Kept => kept ??= Read();

    public static bool Has(string key)
    {
        lock (gate) return Kept.ContainsKey(key);
    }

    public static string[] KeysFrom(string beginning)
    {
        lock (gate) return [.. Kept.Keys.Where(key => key.StartsWith(beginning, StringComparison.Ordinal))];
    }

    public static string GetText(string key, string otherwise = "")
    {
        lock (gate) return Kept.GetValueOrDefault(key, otherwise);
    }

    public static int GetInt(string key, int otherwise = 0) =>
        int.TryParse(GetText(key), CultureInfo.InvariantCulture, out int value) ? value : otherwise;

    public static float GetFloat(string key, float otherwise = 0) =>
        float.TryParse(GetText(key), CultureInfo.InvariantCulture, out float value) && float.IsFinite(value) ? value : otherwise;

    public static bool IsOn(string key) => GetInt(key) == 1;

    public static void Set(string key, string value)
    {
        lock (gate)
        {
            if (Kept.GetValueOrDefault(key) != value) changed.Add(key);
            Kept[key] = value;
        }
    }

    public static void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public static void Set(string key, bool isOn) => Set(key, isOn ? 1 : 0);

    public static void Set(string key, float value) => Set(key, value.ToString("R", CultureInfo.InvariantCulture));

    public static void Delete(string key)
    {
        lock (gate)
            if (Kept.Remove(key)) changed.Add(key);
    }

    public static void DeleteAll()
    {
        lock (gate)
        {
            changed.UnionWith(Kept.Keys);
            Kept.Clear();
        }
    }

    /// <summary>
    /// From now on whatever changes is on the disk within a second, and all of it when the handle is disposed.
    /// Whoever only reads the player's settings, as the hosts of matches do, never calls this.
    /// </summary>
    public static IDisposable Keep() => new Keeper();

    /// <summary>Reads the file again, after the folder has changed.</summary>
    public static void Reload()
    {
        lock (gate)
        {
            kept = null;
            changed.Clear();
        }
    }

    /// <summary>Not while another game replaces it, which would look like a broken file.</summary>
    static SortedDictionary<string, string> Read()
    {
        using var turn = Folders.TakeTurn(FileName);
        return Folders.ReadSafely(FileName, Parse) ?? [];
    }

    /// <summary>Numbers may stand there without quotes: people edit the file, too.</summary>
    static SortedDictionary<string, string>? Parse(string text)
    {
        var all = JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(text);
        return all is null || all.Values.Any(value => value.ValueKind is not (JsonValueKind.String or JsonValueKind.Number))
            ? null
            : new(all.ToDictionary(entry => entry.Key, entry => entry.Value.ToString()));
    }

    static void SaveChanges()
    {
        SortedDictionary<string, string> all;
        string[] keys;
        lock (gate)
        {
            if (changed.Count == 0) return;
            (all, keys) = (new(Kept), [.. changed]);
            changed.Clear();
        }
        if (Write(all, keys)) return;
        lock (gate) changed.UnionWith(keys);
    }

    /// <summary>Only what has changed here: a second game with this folder has its own changes, and perhaps an account.</summary>
    static bool Write(SortedDictionary<string, string> all, string[] keys)
    {
        using var turn = Folders.TakeTurn(FileName);
        try
        {
            if (Folders.ReadSafely(FileName, Parse) is { } there)
            {
                foreach (var key in keys)
                    if (all.TryGetValue(key, out var value)) there[key] = value;
                    else there.Remove(key);
                all = there;
            }
        }
        catch (UnauthorizedAccessException e)
        {
            Log.ErrorOnce($"The settings can't be saved: {e.Message}");
            return false;
        }
        return Folders.TryWriteSafely(FileName, JsonSerializer.Serialize(all, readable));
    }

    /// <summary>Writes beside the game, which must not wait for a disk.</summary>
    sealed class Keeper : IDisposable
    {
        static readonly TimeSpan second = TimeSpan.FromSeconds(1);

        readonly Timer seconds;
        bool isOver;

        public Keeper() => seconds = new Timer(_ => Save(), null, second, second);

        /// <summary>Writes what is left on this thread: on a loaded machine a worker may be free only after minutes.</summary>
        public void Dispose()
        {
            seconds.Dispose();
            lock (disk)
            {
                SaveChanges();
                isOver = true;
            }
        }

        /// <summary>A slow disk may still have to do with what was saved before.</summary>
        void Save()
        {
            if (!disk.TryEnter()) return;
            try
            {
                if (!isOver) SaveChanges();
            }
            finally
            {
                disk.Exit();
            }
        }
    }
}
