using System.Buffers;
using System.Text.RegularExpressions;
using Knockabout.Engine.Assets;

namespace Knockabout.Data.Texts;

/// <summary>
/// Words that players may not write in names and messages, one a line. Chinese ones are found anywhere, English ones only as whole
/// words, or "class" would be rude; an asterisk says that letters may go on there: *shithead*, porn*. Beside letters in brackets a word
/// is harmless, as it belongs to others: [电]脑残 leaves a computer in peace.
/// </summary>
public static partial class SensitiveWordsStaticData
{
    const string Latin = "A-Za-z";

    static readonly Lazy<string[]> entries = new(() => [.. new[] { "en_US", "zh_CN" }.SelectMany(Read)]);

    /// <summary>Nearly every text has none of them, not even within a word, and needs no closer look.</summary>
    static readonly Lazy<SearchValues<string>> traces = new(() => SearchValues.Create([.. entries.Value.Select(Word)], StringComparison.OrdinalIgnoreCase));

    static readonly Lazy<Regex> rude = new(() => new(string.Join('|', entries.Value.Select(Pattern)), RegexOptions.IgnoreCase | RegexOptions.CultureInvariant));

    public static bool CheckSensitiveWords(string? text) => text.AsSpan().ContainsAny(traces.Value) && rude.Value.IsMatch(text!);

    /// <summary>Puts asterisks in their place, for texts that are there already. Tells whether there were any.</summary>
    public static bool InternalCheckSensitiveWords(ref string words)
    {
        if (!CheckSensitiveWords(words)) return false;
        words = rude.Value.Replace(words, word => new string('*', word.Length));
        return true;
    }

    static string Word(string entry) => Neighbours().Replace(entry, "").Trim('*');

    static string Pattern(string entry)
    {
        if (Neighbours().IsMatch(entry)) return Neighbours().Replace(entry, letters => letters.Index == 0 ? $"(?<!{letters})" : $"(?!{letters})");
        var word = Word(entry);
        var before = entry[0] != '*' && char.IsAsciiLetter(word[0]) ? $"(?<![{Latin}])" : "";
        var after = entry[^1] != '*' && char.IsAsciiLetter(word[^1]) ? $"(?![{Latin}])" : "";
        return before + Regex.Escape(word) + after;
    }

    [GeneratedRegex(@"\[\w+\]")]
    private static partial Regex Neighbours();

    /// <summary>An empty line would be found in every text.</summary>
    static IEnumerable<string> Read(string language) =>
        (Assets.Text($"StaticData/SensitiveWord_{language}") ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
}
