using Knockabout.Engine.Assets;

namespace Knockabout.Data.Texts;

/// <summary>Words that players may not write in names and messages.</summary>
public static class SensitiveWordsStaticData
{
    static readonly Lazy<string[]> entries = new(() => [.. new[] { "en_US", "zh_CN" }.SelectMany(Read)]);

    /// <summary>Whether one of them is in the text, be it inside another word.</summary>
    public static bool CheckSensitiveWords(string? text) => text is not null && entries.Value.Any(word => IsIn(text, word));

    /// <summary>Puts asterisks in their place, for texts that are there already. Tells whether there were any.</summary>
    public static bool InternalCheckSensitiveWords(ref string words)
    {
        bool isRude = false;
        foreach (var word in entries.Value)
        {
            if (!IsIn(words, word)) continue;
            words = words.Replace(word, new string('*', word.Length), StringComparison.OrdinalIgnoreCase);
            isRude = true;
        }
        return isRude;
    }

    static bool IsIn(string text, string word) => text.Contains(word, StringComparison.OrdinalIgnoreCase);

    /// <summary>An empty line would be found in every text.</summary>
    static IEnumerable<string> Read(string language) =>
        (Assets.Text($"StaticData/SensitiveWord_{language}") ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
}
