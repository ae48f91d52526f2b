using Knockabout.Data.Helpers;

namespace Knockabout.Data.Texts;

/// <summary>What players may be called and say about themselves. Dialogs and the lobby both ask here, so that they agree.</summary>
public static class NameRules
{
    public const int Shortest = 4, Longest = 14, LongestSign = 36;

    public static bool Fits(string name) => Util.GetByteLength(name) is >= Shortest and <= Longest;

    public static bool isLegalNumber(string str) => str.All(letter => char.IsAsciiLetterOrDigit(letter) || letter == '-' || IsChineseLetter(letter));

    public static bool IsChineseLetter(int code) => code is >= 0x4E00 and <= 0x9FFF;

    /// <summary>As much of a name as there is room for.</summary>
    public static string CutName(string text) => Cut(text, text => Util.GetByteLength(text) <= Longest);

    public static string CutSign(string text) => Cut(text, text => text.Length <= LongestSign);

    /// <summary>A letter that takes two signs isn't torn apart.</summary>
    static string Cut(string text, Func<string, bool> fits)
    {
        while (!fits(text)) text = text[..^(text.Length > 1 && char.IsSurrogatePair(text, text.Length - 2) ? 2 : 1)];
        return text;
    }
}
