using System.Globalization;
using System.Text.Json;

namespace Knockabout.Engine.Settings;

/// <summary>The player's small settings by name, kept in one readable file.</summary>
public static class Preferences
{
    static readonly Lock gate = new();
    static readonly JsonSerializerOptions readable = new() { WriteIndented = true };
    static SortedDictionary<string, string>? kept;

    static string FileName => Path.Combine(Folders.Data, "settings.json");

    static SortedDictionary<string, string> Kept => kept ??= Read();

    public static bool Has(string key)
    {
        lock (gate) return Kept.ContainsKey(key);
    }

    public static string GetText(string key, string otherwise = "")
    {
        lock (gate) return Kept.GetValueOrDefault(key, otherwise);
    }

    public static int GetInt(string key, int otherwise = 0) =>
        int.TryParse(GetText(key), CultureInfo.InvariantCulture, out int value) ? value : otherwise;

    public static float GetFloat(string key, float otherwise = 0) =>
        float.TryParse(GetText(key), CultureInfo.InvariantCulture, out float value) ? value : otherwise;

    public static void Set(string key, string value)
    {
        lock (gate) Kept[key] = value;
    }

    public static void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    public static void Set(string key, float value) => Set(key, value.ToString("R", CultureInfo.InvariantCulture));

    public static void Delete(string key)
    {
        lock (gate) Kept.Remove(key);
    }

    public static void DeleteAll()
    {
        lock (gate) Kept.Clear();
    }

    public static void Save()
    {
        lock (gate)
        {
            try
            {
                Folders.WriteSafely(FileName, JsonSerializer.Serialize(Kept, readable));
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Error($"{FileName}: {e.Message}");
            }
        }
    }

    /// <summary>Reads the file again, after the folder has changed.</summary>
    public static void Reload()
    {
        lock (gate) kept = null;
    }

    static SortedDictionary<string, string> Read() =>
        Folders.ReadSafely(FileName, text => JsonSerializer.Deserialize<SortedDictionary<string, string>>(text)) ?? [];
}
