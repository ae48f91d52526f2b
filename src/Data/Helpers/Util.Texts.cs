using System.Text.Json;
using Knockabout.Engine.Assets;

namespace Knockabout.Data.Helpers;

/// <summary>Small helpers that know nothing of the game.</summary>
public static partial class Util
{
    static readonly JsonSerializerOptions members = new() { IncludeFields = true };

    public static string ToJson(object obj) => JsonSerializer.Serialize(obj, obj.GetType(), members);

    /// <summary>Nothing for a text that can't be read as such a thing.</summary>
    public static T? ToObject<T>(string? json)
    {
        if (string.IsNullOrEmpty(json)) return default;
        try
        {
            return JsonSerializer.Deserialize<T>(json, members);
        }
        catch (JsonException)
        {
            return default;
        }
    }

    /// <summary>A file of the content. One that can't be read counts as empty.</summary>
    public static T ReadContent<T>(string path, JsonSerializerOptions? options = null) where T : class, new() => Assets.Json<T>(path, options ?? members) ?? new();

    public static string[] ToArray(string? text, char separator) => string.IsNullOrEmpty(text) ? [] : text.Split(separator);

    /// <summary>The whole numbers of a list like "3,5,8"; whatever else stands there is passed over.</summary>
    public static IEnumerable<int> ToNumbers(string? text)
    {
        foreach (var part in ToArray(text, ','))
            if (int.TryParse(part, out int number)) yield return number;
    }

    /// <summary>The numbers of two such lists, each once.</summary>
    public static string Union(string one, string other) => string.Join(',', ToNumbers(one).Union(ToNumbers(other)));

    public static string ToString<T>(IReadOnlyCollection<T>? list, char separator) =>
        string.Join(separator, (list ?? []).Select(item => item?.ToString() ?? "Null"));

    public static bool CheckBinaryIndex(int resource, int index) => (resource >> index & 1) != 0;

    public static int SetBinaryIndex(int resource, int index, bool flag) => flag ? resource | 1 << index : resource & ~(1 << index);
}
