using Knockabout.Engine.Assets;

namespace Knockabout.Data.Texts;

/// <summary>Words that players may not write in names and messages.</summary>
public static class SensitiveWordsStaticData
{
    static readonly Lazy<string[]> words = new(() => [.. new[] { "en_US", "zh_CN" }.SelectMany(Read)]);

    /// <summary>Whether one of them is in the text, be it inside another word.</summary>
    public static bool CheckSensitiveWords(string? text) => text is not null && words.Value.Any(word => text.Contains(word, StringComparison.OrdinalIgnoreCase));

    /// <summary>An empty line would be found in every text.</summary>
    static IEnumerable<string> Read(string language) =>
        (Assets.Text($"StaticData/SensitiveWord_{language}") ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
}
