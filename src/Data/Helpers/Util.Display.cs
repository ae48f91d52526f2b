using System.Globalization;
using Knockabout.Data.Texts;
using Knockabout.Engine.Assets;

namespace Knockabout.Data.Helpers;

public static partial class Util
{
    const int FirstCharacter = 0x4E00, LastCharacter = 0x9FA5;

    /// <summary>For each Chinese character the first letter of its reading.</summary>
    static readonly Lazy<string> readings = new(() => (Assets.Text("Texts/PinyinLetters") ?? "").ReplaceLineEndings(""));

    /// <summary>By which names are sorted.</summary>
    public static char GetFirstCharOfSpell(char character) =>
        IsChinese(character) ? readings.Value.ElementAtOrDefault(character - FirstCharacter) : char.ToUpperInvariant(character);

    /// <summary>How long a text is where the room for names is counted: Chinese characters take two.</summary>
    public static int GetByteLength(string text) => text.Sum(character => IsChinese(character) ? 2 : 1);

    public static string ToStringGMKB(long bytes) => bytes switch
    {
        >= 1 << 30 => Rounded(bytes, 1 << 30) + "GB",
        >= 1 << 20 => Rounded(bytes, 1 << 20) + "MB",
        >= 1 << 10 => Rounded(bytes, 1 << 10) + "KB",
        _ => bytes + "B",
    };

    /// <summary>How far away somebody is, in metres; rounded up, so that nobody can be found by it.</summary>
    public static string ToStringKM(int metres) => metres <= 99
        ? LanguageStaticData.GetInformationByCode("UI_LessThan100")
        : (metres + 999) / 1000 + LanguageStaticData.GetInformationByCode("UI_Kilometer");

    public static bool IsChinese(char character) => character is >= (char)FirstCharacter and <= (char)LastCharacter;

    static string Rounded(long bytes, int unit) => ((double)bytes / unit).ToString("F2", CultureInfo.InvariantCulture);
}
